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
    std::atomic<uint32_t> refs{1};
    Shared() = default;
    Shared(const Shared&) {}  // a copy has its own users
};
struct Value::Text : Shared {
    size_t size;
    char* data() { return reinterpret_cast<char*>(this + 1); }
    static Text* make(std::string_view s) {
        if (s.empty()) return nullptr;
        auto* t = new (::operator new(sizeof(Text) + s.size())) Text;
        t->size = s.size();
        std::memcpy(t->data(), s.data(), s.size());
        return t;
    }
};
struct Value::List : Shared {
    std::vector<Value> items;
};
struct Value::Members : Shared {
    std::vector<Member> members;
};

static const Value null;
static const std::vector<Value> noItems;
static const std::vector<Value::Member> noMembers;

Value::Value(std::string_view s) : type_(Type::Text) { u_.s = Text::make(s); }
Value Value::bytes(std::string_view data) {
    Value v(data);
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
void Value::share() const noexcept { u_.s->refs.fetch_add(1, std::memory_order_relaxed); }
void Value::drop() noexcept {
    // Who is alone needs no lock: nobody else can take a share meanwhile.
    if (u_.s->refs.load(std::memory_order_acquire) != 1 &&
        u_.s->refs.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    if (type_ == Type::List)
        delete static_cast<List*>(u_.s);
    else if (type_ == Type::Object)
        delete static_cast<Members*>(u_.s);
    else
        ::operator delete(u_.s);
}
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

const Value* Value::find(const Key& k) const {
    const auto& all = members();
    for (size_t i = all.size(); i-- > 0;)  // of several with one name the last one holds
        if (all[i].hash == k.hash && all[i].name == k.text) return &all[i].value;
    return nullptr;
}
const Value& Value::operator[](const Key& k) const& {
    const Value* v = find(k);
    return v ? *v : null;
}
const Value& Value::at(size_t i) const& { return i < items().size() ? items()[i] : null; }
size_t Value::size() const { return items().size() + members().size(); }
const std::vector<Value>& Value::items() const& {
    return type_ == Type::List && u_.s ? static_cast<List*>(u_.s)->items : noItems;
}
const std::vector<Value::Member>& Value::members() const& {
    return type_ == Type::Object && u_.s ? static_cast<Members*>(u_.s)->members : noMembers;
}
std::vector<Value::Member> Value::members() && { return this->members(); }
std::vector<Value> Value::values() const {
    std::vector<Value> all = items();
    for (const Member& m : members()) all.push_back(m.value);
    return all;
}

Value& Value::set(std::string_view name, Value v) {
    if (type_ != Type::Object) *this = object();
    auto& all = own<Members>()->members;
    if (const Value* there = find(Key(name)))
        const_cast<Value&>(*there) = std::move(v);  // alone in using it since the line above
    else
        all.emplace_back(name, std::move(v));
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

static bool number(std::string_view s, double& out) {
    while (!s.empty() && (s.front() == ' ' || s.front() == '\t' || s.front() == '\n' || s.front() == '\r'))
        s.remove_prefix(1);
    while (!s.empty() && (s.back() == ' ' || s.back() == '\t' || s.back() == '\n' || s.back() == '\r'))
        s.remove_suffix(1);
    if (!s.empty() && s.front() == '+') s.remove_prefix(1);
    auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), out);
    return error == std::errc() && end == s.data() + s.size() && std::isfinite(out);
}
static int64_t cut(double d) {  // towards zero; the far away ends stay whole
    constexpr double far = 9.2e18;
    return int64_t(d > far ? far : d < -far ? -far : d);
}
int64_t Value::toLong(int64_t otherwise) const {
    switch (type_) {
        case Type::Bool:
        case Type::Int:
            return u_.i;
        case Type::Double:
            return std::isfinite(u_.d) ? cut(u_.d) : otherwise;
        case Type::Text: {
            const std::string_view s = text();
            int64_t i = 0;
            auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), i);
            if (error == std::errc() && end == s.data() + s.size()) return i;
            double d = 0;
            return number(s, d) ? cut(d) : otherwise;
        }
        default:
            return otherwise;
    }
}
int32_t Value::toInt(int32_t otherwise) const { return int32_t(uint32_t(uint64_t(toLong(otherwise)))); }
double Value::toDouble(double otherwise) const {
    double d = 0;
    switch (type_) {
        case Type::Bool:
        case Type::Int:
            return double(u_.i);
        case Type::Double:
            return std::isfinite(u_.d) ? u_.d : otherwise;
        case Type::Text:
            return number(text(), d) ? d : otherwise;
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
            return true;
    }
}
bool Value::toFlag() const { return text() == "yes"; }
std::string Value::toText(std::string_view otherwise) const {
    char b[40];
    switch (type_) {
        case Type::Bool:
            return u_.i ? "true" : "false";
        case Type::Int:
            return std::to_string(u_.i);
        case Type::Double: {
            const double size = std::fabs(u_.d);
            if (size == 0) return "0";
            if (!std::isfinite(size)) return std::string(otherwise);
            const bool plain = size >= 1e-6 && size < 1e21;
            return {b, std::to_chars(b, b + sizeof b, u_.d,
                                     plain ? std::chars_format::fixed : std::chars_format::scientific)
                           .ptr};
        }
        case Type::Text:
            return std::string(text());
        default:
            return std::string(otherwise);
    }
}
std::string_view Value::text() const {
    if ((type_ != Type::Text && type_ != Type::Bytes) || !u_.s) return {};
    auto* t = static_cast<Text*>(u_.s);
    return {t->data(), t->size};
}

bool Value::read(const Key& k, int32_t& to) const {
    const Value& v = (*this)[k];
    return v.isNull() ? false : (to = v.toInt(), true);
}
bool Value::read(const Key& k, int64_t& to) const {
    const Value& v = (*this)[k];
    return v.isNull() ? false : (to = v.toLong(), true);
}
bool Value::read(const Key& k, float& to) const {
    const Value& v = (*this)[k];
    return v.isNull() ? false : (to = float(v.toDouble()), true);
}
bool Value::read(const Key& k, double& to) const {
    const Value& v = (*this)[k];
    return v.isNull() ? false : (to = v.toDouble(), true);
}
bool Value::read(const Key& k, bool& to) const {
    const Value& v = (*this)[k];
    return v.isNull() ? false : (to = v.toBool(), true);
}
bool Value::read(const Key& k, std::string& to) const {
    const Value& v = (*this)[k];
    return v.isNull() ? false : (to = v.toText(), true);
}
bool Value::read(const Key& k, std::vector<std::string>& to) const {
    const Value& v = (*this)[k];
    if (!v.isList()) return false;
    to.clear();
    for (const Value& item : v.items()) to.push_back(item.toText());
    return true;
}
bool Value::readFilled(const Key& k, std::string& to) const {
    std::string s = (*this)[k].toText();
    return s.empty() ? false : (to = std::move(s), true);
}

bool Value::operator==(const Value& o) const {
    if (isNumber() && o.isNumber() && type_ != o.type_) return toDouble() == o.toDouble();
    if (type_ != o.type_) return false;
    switch (type_) {
        case Type::Null:
            return true;
        case Type::Bool:
        case Type::Int:
            return u_.i == o.u_.i;
        case Type::Double:
            return u_.d == o.u_.d;
        case Type::Text:
        case Type::Bytes:
            return text() == o.text();
        case Type::List:
            return u_.s == o.u_.s || items() == o.items();
        case Type::Object:
            return u_.s == o.u_.s || members() == o.members();
    }
    return false;
}

}  // namespace platform
