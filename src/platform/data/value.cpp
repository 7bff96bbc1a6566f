#include "platform/data/value.h"
#include <atomic>
#include <charconv>
#include <cmath>

namespace platform {

struct Value::Shared {
    std::atomic<uint32_t> refs{1};
    std::string text;
    std::vector<Value> items;
    std::vector<Member> members;
};

static const Value null;

Value::Value(std::string_view s) : type_(Type::Text) {
    u_.s = new Shared;
    u_.s->text = s;
}
Value Value::bytes(std::string data) {
    Value v;
    v.u_.s = new Shared;
    v.u_.s->text = std::move(data);
    v.type_ = Type::Bytes;
    return v;
}
Value Value::list(std::vector<Value> items) {
    Value v;
    v.u_.s = new Shared;
    v.u_.s->items = std::move(items);
    v.type_ = Type::List;
    return v;
}
Value Value::object(std::vector<Member> members) {
    Value v;
    v.u_.s = new Shared;
    v.u_.s->members = std::move(members);
    v.type_ = Type::Object;
    return v;
}
Value Value::object() { return object({}); }
Value::Value(const Value& o) noexcept : u_(o.u_), type_(o.type_) {
    if (type_ >= Type::Text) u_.s->refs.fetch_add(1, std::memory_order_relaxed);
}
void Value::drop() noexcept {
    if (type_ >= Type::Text && u_.s->refs.fetch_sub(1, std::memory_order_acq_rel) == 1) delete u_.s;
}
Value::Shared* Value::own() {
    if (u_.s->refs.load(std::memory_order_acquire) != 1) {
        auto* copy = new Shared;
        copy->text = u_.s->text;
        copy->items = u_.s->items;
        copy->members = u_.s->members;
        drop();
        u_.s = copy;
    }
    return u_.s;
}

const Value* Value::find(const Key& k) const {
    if (type_ == Type::Object)
        for (const Member& m : u_.s->members)
            if (m.hash == k.hash && m.name == k.text) return &m.value;
    return nullptr;
}
const Value& Value::operator[](const Key& k) const {
    const Value* v = find(k);
    return v ? *v : null;
}
const Value& Value::at(size_t i) const {
    return type_ == Type::List && i < u_.s->items.size() ? u_.s->items[i] : null;
}
size_t Value::size() const {
    return type_ == Type::List ? u_.s->items.size() : type_ == Type::Object ? u_.s->members.size() : 0;
}
const std::vector<Value>& Value::items() const& {
    static const std::vector<Value> none;
    return type_ == Type::List ? u_.s->items : none;
}
const std::vector<Value::Member>& Value::members() const& {
    static const std::vector<Member> none;
    return type_ == Type::Object ? u_.s->members : none;
}
std::vector<Value::Member> Value::members() && { return this->members(); }
std::vector<Value> Value::values() const {
    std::vector<Value> all = items();
    for (const Member& m : members()) all.push_back(m.value);
    return all;
}

Value& Value::set(std::string_view name, Value v) {
    if (type_ != Type::Object) *this = object();
    const uint32_t hash = Key::hashOf(name);
    auto& all = own()->members;
    for (Member& m : all)
        if (m.hash == hash && m.name == name) {
            m.value = std::move(v);
            return *this;
        }
    all.emplace_back(name, std::move(v));
    return *this;
}
Value& Value::add(Value item) {
    if (type_ != Type::List) *this = list();
    own()->items.push_back(std::move(item));
    return *this;
}
void Value::remove(std::string_view name) {
    if (type_ == Type::Object) std::erase_if(own()->members, [&](const Member& m) { return m.name == name; });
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
            const std::string& s = u_.s->text;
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
            return number(u_.s->text, d) ? d : otherwise;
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
            return !u_.s->text.empty();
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
            if (u_.d == std::trunc(u_.d) && std::fabs(u_.d) < 1e15) return std::to_string(int64_t(u_.d));
            auto end = std::to_chars(b, b + sizeof b, u_.d).ptr;
            return {b, end};
        }
        case Type::Text:
            return u_.s->text;
        default:
            return std::string(otherwise);
    }
}
std::string_view Value::text() const {
    return type_ == Type::Text || type_ == Type::Bytes ? std::string_view(u_.s->text) : std::string_view();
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
            return u_.s->text == o.u_.s->text;
        case Type::List:
            return u_.s == o.u_.s || u_.s->items == o.u_.s->items;
        case Type::Object:
            return u_.s == o.u_.s || u_.s->members == o.u_.s->members;
    }
    return false;
}

}  // namespace platform
