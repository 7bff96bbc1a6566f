/*
 * Implements a value whose numbers lie in the object itself, while texts, bytes, lists and objects
 * lie in a counted block that copies share. Writers go through own(), which first makes the block
 * theirs alone; readers get references into it, or to constant empty values when there is nothing.
 * Conversions never fail, but fall back to what the caller passed. The type decides which kind of
 * block the pointer means, so the two must always change together.
 */
#include "platform/data/value.h"
#include <algorithm>
#include <atomic>
#include <charconv>
#include <cmath>
#include <cstring>
#include <new>

namespace platform {

// What copies share. Nothing at all stands for an empty text, list or object.
struct Value::Shared {
    // Starts at one, for the value that creates the block.
    std::atomic<uint32_t> refs{1};
    Shared() = default;
    Shared(const Shared&) {}  // a copy counts its own users
};
// The characters follow directly behind this struct in the same allocation. They are not changed
// after make(), so texts can be shared without ever being copied for writing.
struct Value::Text : Shared {
    size_t size;
    char* data() { return reinterpret_cast<char*>(this + 1); }
    static Text* make(std::string_view from) {
        if (from.empty()) return nullptr;
        auto* text = new (::operator new(sizeof(Text) + from.size())) Text;
        text->size = from.size();
        std::memcpy(text->data(), from.data(), from.size());
        return text;
    }
};
struct Value::List : Shared {
    std::vector<Value> items;
};
struct Value::Members : Shared {
    std::vector<Member> members;
};

// These live as long as the program, so that the reading methods can return references even for
// what is not there.
static const Value null;
static const std::vector<Value> noItems;
static const std::vector<Value::Member> noMembers;

Value::Value(std::string_view s) : type_(Type::Text) { u_.s = Text::make(s); }
Value Value::bytes(std::string_view data) {
    Value v(data);
    // Bytes use the same block as a text; only the type differs.
    v.type_ = Type::Bytes;
    return v;
}
Value Value::list(std::vector<Value> items) {
    Value v;
    v.type_ = Type::List;
    if (!items.empty()) v.own<List>()->items = std::move(items);
    return v;
}
Value Value::object(std::vector<Member> members) {
    Value v;
    v.type_ = Type::Object;
    if (!members.empty()) v.own<Members>()->members = std::move(members);
    return v;
}
Value Value::object() { return object({}); }
// Relaxed order is enough, as the caller already holds a share that keeps the block alive.
void Value::share() const noexcept { u_.s->refs.fetch_add(1, std::memory_order_relaxed); }
void Value::drop() noexcept {
    // The last user needs no atomic subtraction: nobody else can take a share meanwhile.
    if (u_.s->refs.load(std::memory_order_acquire) != 1 &&
        u_.s->refs.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    // Shared has no virtual destructor, so the type must pick the right one. A text came from
    // plain operator new and goes back the same way.
    if (type_ == Type::List)
        delete static_cast<List*>(u_.s);
    else if (type_ == Type::Object)
        delete static_cast<Members*>(u_.s);
    else
        ::operator delete(u_.s);
}
// The type must already match T, both for the cast and for drop(). Copying a list copies only its
// top level: the items inside go on sharing their blocks until they are written to themselves.
template <class T>
T* Value::own() {
    if (!u_.s) u_.s = new T;
    if (u_.s->refs.load(std::memory_order_acquire) != 1) {
        auto* copy = new T(static_cast<T&>(*u_.s));
        drop();
        u_.s = copy;
    }
    return static_cast<T*>(u_.s);
}

const Value* Value::find(const Key& key) const {
    const auto& all = members();
    for (size_t i = all.size(); i-- > 0;)  // of several with one name the last one holds
        if (all[i].hash == key.hash && all[i].name == key.text) return &all[i].value;
    return nullptr;
}
const Value& Value::operator[](const Key& key) const& {
    const Value* value = find(key);
    return value ? *value : null;
}
// at(-1) turns into a huge index and so gives null as well.
const Value& Value::at(size_t i) const& { return i < items().size() ? items()[i] : null; }
// At least one of the two is empty, so the sum is the size of the other.
size_t Value::size() const { return items().size() + members().size(); }
const std::vector<Value>& Value::items() const& {
    return type_ == Type::List && u_.s ? static_cast<List*>(u_.s)->items : noItems;
}
const std::vector<Value::Member>& Value::members() const& {
    return type_ == Type::Object && u_.s ? static_cast<Members*>(u_.s)->members : noMembers;
}
// Here this is an lvalue, so the call picks the const& version and its result is copied. The copy
// is needed because the block may go away with the temporary.
std::vector<Value::Member> Value::members() && { return this->members(); }
std::vector<Value> Value::values() const {
    std::vector<Value> all = items();
    for (const Member& m : members()) all.push_back(m.value);
    return all;
}

Value& Value::set(std::string_view name, Value value) {
    // Whatever is no object is replaced, not only a null: a list or number is lost here.
    if (type_ != Type::Object) *this = object();
    auto& all = own<Members>()->members;
    // own() has made the members this value's alone.
    if (const Value* there = find(Key(name)))
        const_cast<Value&>(*there) = std::move(value);
    else
        all.emplace_back(name, std::move(value));
    return *this;
}
Value& Value::add(Value item) {
    if (type_ != Type::List) *this = list();
    own<List>()->items.push_back(std::move(item));
    return *this;
}
void Value::remove(std::string_view name) {
    if (type_ == Type::Object)
        std::erase_if(own<Members>()->members, [&](const Member& m) { return m.name == name; });
}

// Accepts a number with blanks around it and a leading plus, which from_chars() itself refuses: "
// +12.5 " gives 12.5. The whole text must be used up, so "12px" fails, and so do "inf" and "nan".
static bool number(std::string_view text, double& to) {
    constexpr std::string_view blanks = " \t\n\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    // For a text of blanks the search gives npos, and npos + 1 is 0. The text is empty by then, so
    // nothing more is removed.
    text.remove_suffix(text.size() - (text.find_last_not_of(blanks) + 1));
    if (!text.empty() && text.front() == '+') text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), to);
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(to);
}
static int64_t cut(double number) {  // towards zero
    constexpr double far = 9.2e18;   // nearly as far as an int64_t reaches
    // Converting a double beyond the range of int64_t is undefined, so it is limited first. 2.9
    // becomes 2 and -2.9 becomes -2.
    return int64_t(std::clamp(number, -far, far));
}
int64_t Value::toLong(int64_t otherwise) const {
    switch (type_) {
        case Type::Bool:
        case Type::Int:
            return u_.i;
        case Type::Double:
            return std::isfinite(u_.d) ? cut(u_.d) : otherwise;
        case Type::Text: {
            const std::string_view digits = text();
            int64_t whole = 0;
            // Whole numbers are tried first, because a double would round long ones:
            // "9007199254740993" would end in 2. Only what is left over, such as "3.7" or "1e3",
            // goes through number() and gives 3 or 1000.
            auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), whole);
            if (error == std::errc() && end == digits.data() + digits.size()) return whole;
            double real = 0;
            return number(digits, real) ? cut(real) : otherwise;
        }
        default:
            return otherwise;
    }
}
// Keeps the low 32 bits: 4294967295 becomes -1, and 4294967301 becomes 5.
int32_t Value::toInt(int32_t otherwise) const { return int32_t(uint32_t(uint64_t(toLong(otherwise)))); }
double Value::toDouble(double otherwise) const {
    double real = 0;
    switch (type_) {
        case Type::Bool:
        case Type::Int:
            return double(u_.i);
        case Type::Double:
            return std::isfinite(u_.d) ? u_.d : otherwise;
        case Type::Text:
            return number(text(), real) ? real : otherwise;
        default:
            return otherwise;
    }
}
bool Value::toBool() const {
    switch (type_) {
        case Type::Null:
            return false;
        case Type::Bool:
        case Type::Int:
            return u_.i != 0;
        case Type::Double:
            return u_.d != 0 && !std::isnan(u_.d);
        case Type::Text:
            return !text().empty();
        default:
            // Lists, objects and bytes are true even when they are empty.
            return true;
    }
}
bool Value::toFlag() const { return text() == "yes"; }
std::string Value::toText(std::string_view otherwise) const {
    char digits[40];
    switch (type_) {
        case Type::Bool:
            return u_.i ? "true" : "false";
        case Type::Int:
            return std::to_string(u_.i);
        case Type::Double: {
            const double size = std::fabs(u_.d);
            // Also turns a negative zero into "0".
            if (size == 0) return "0";
            if (!std::isfinite(size)) return std::string(otherwise);
            // The same limits at which JavaScript changes to exponents: 0.5 gives "0.5", 1e21
            // gives "1e+21". Within them the shortest form needs at most 25 characters, so the
            // buffer is large enough.
            const bool plain = size >= 1e-6 && size < 1e21;
            const auto form = plain ? std::chars_format::fixed : std::chars_format::scientific;
            return {digits, std::to_chars(digits, digits + sizeof digits, u_.d, form).ptr};
        }
        case Type::Text:
            return std::string(text());
        default:
            return std::string(otherwise);
    }
}
// The view points into the shared block and must not outlive the last value that uses it.
std::string_view Value::text() const {
    if ((type_ != Type::Text && type_ != Type::Bytes) || !u_.s) return {};
    auto* text = static_cast<Text*>(u_.s);
    return {text->data(), text->size};
}

bool Value::read(const Key& key, std::vector<std::string>& to) const {
    const Value& list = (*this)[key];
    if (!list.isList()) return false;
    // The target is emptied only once a list is certain. Items without a text form, such as null,
    // become "" and keep their place.
    to.clear();
    for (const Value& item : list.items()) to.push_back(item.toText());
    return true;
}
bool Value::readFilled(const Key& key, std::string& to) const {
    std::string text = (*this)[key].toText();
    // A number 0 counts as filled, since its text is "0"; a list or an object does not.
    if (text.empty()) return false;
    to = std::move(text);
    return true;
}

bool Value::operator==(const Value& other) const {
    // An Int 1 equals a Double 1.0, but a text "1" equals neither.
    if (isNumber() && other.isNumber() && type_ != other.type_) return toDouble() == other.toDouble();
    if (type_ != other.type_) return false;
    switch (type_) {
        case Type::Null:
            return true;
        case Type::Bool:
        case Type::Int:
            return u_.i == other.u_.i;
        case Type::Double:
            return u_.d == other.u_.d;
        case Type::Text:
        case Type::Bytes:
            return text() == other.text();
        case Type::List:
            return u_.s == other.u_.s || items() == other.items();
        case Type::Object:
            // The same block needs no comparison. Otherwise order counts: equal members in another
            // order make different objects.
            return u_.s == other.u_.s || members() == other.members();
    }
    return false;
}

}  // namespace platform
