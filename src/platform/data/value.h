// The one dynamic type: what servers, map files and stores say. JSON, AMF 3 and the stores read and write it.
#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

// Copies are cheap: lists, objects and long texts are shared until one side changes. Asking for what is not
// there gives null, never an error.
class Value {
public:
    enum class Type : uint8_t { Null, Bool, Int, Double, Text, List, Object, Bytes };
    struct Member;

    // The name of a member, with its hash worked out at compile time: data["level"].
    struct Key {
        std::string_view text;
        uint32_t hash;
        static constexpr uint32_t hashOf(std::string_view s) {
            uint32_t h = 2166136261u;
            for (char c : s) h = (h ^ uint8_t(c)) * 16777619u;
            return h;
        }
        template <size_t N>
        consteval Key(const char (&s)[N]) : text(s, N - 1), hash(hashOf(text)) {}
        constexpr explicit Key(std::string_view s) : text(s), hash(hashOf(s)) {}
    };

    Value() noexcept = default;
    Value(std::nullptr_t) noexcept {}
    template <std::same_as<bool> B>  // no pointer by mistake
    Value(B b) noexcept : type_(Type::Bool) {
        u_.i = b;
    }
    Value(int i) noexcept : Value(int64_t(i)) {}
    Value(int64_t i) noexcept : type_(Type::Int) { u_.i = i; }
    Value(double d) noexcept : type_(Type::Double) { u_.d = d; }
    Value(std::string_view s);
    Value(const char* s) : Value(std::string_view(s)) {}
    Value(const std::string& s) : Value(std::string_view(s)) {}
    static Value bytes(std::string_view data);
    static Value list(std::vector<Value> items = {});
    static Value object(std::vector<Member> members);
    static Value object();
    Value(const Value& o) noexcept : u_(o.u_), type_(o.type_) {
        if (shares()) share();
    }
    Value(Value&& o) noexcept : u_(o.u_), type_(std::exchange(o.type_, Type::Null)) {}
    ~Value() {
        if (shares()) drop();
    }
    Value& operator=(Value o) noexcept {
        std::swap(u_, o.u_);
        std::swap(type_, o.type_);
        return *this;
    }

    Type type() const { return type_; }
    bool isNull() const { return type_ == Type::Null; }
    bool isText() const { return type_ == Type::Text; }
    bool isList() const { return type_ == Type::List; }
    bool isObject() const { return type_ == Type::Object; }
    bool isNumber() const { return type_ == Type::Int || type_ == Type::Double; }

    // Reading. Objects keep the order in which their members came.
    const Value& operator[](const Key& key) const&;
    const Value* find(const Key& key) const;  // nullptr if there is no such member, not even a null
    const Value& at(std::string_view name) const& { return (*this)[Key(name)]; }
    const Value& at(size_t i) const&;
    const Value& at(int i) const& { return at(size_t(i)); }
    bool has(const Key& key) const { return !(*this)[key].isNull(); }  // there, and not null
    size_t size() const;                                               // of a list or an object
    const std::vector<Value>& items() const&;                          // of a list; else none
    const std::vector<Member>& members() const&;                       // of an object; else none
    std::vector<Value> values() const;  // the items, or what the members hold: servers send lists as both
    // What is taken from a temporary outlives it: for (... : answer()["list"].items())
    Value operator[](const Key& key) && { return this->operator[](key); }
    Value at(std::string_view name) && { return this->at(name); }
    Value at(size_t i) && { return this->at(i); }
    Value at(int i) && { return this->at(i); }
    std::vector<Value> items() && { return this->items(); }
    std::vector<Member> members() &&;

    // Writing. A null becomes an object or a list by itself.
    Value& set(std::string_view name, Value v);  // returns this value
    Value& add(Value item);
    void remove(std::string_view name);

    // Servers are careless about types, so everything converts: numbers may come as text, toInt() drops
    // fractions and wraps at 32 bits, every text but "" is true, even "0". What cannot be converted gives
    // `otherwise`.
    int32_t toInt(int32_t otherwise = 0) const;
    int64_t toLong(int64_t otherwise = 0) const;
    double toDouble(double otherwise = 0) const;
    bool toBool() const;
    bool toFlag() const;                                        // "yes" and nothing else
    std::string toText(std::string_view otherwise = {}) const;  // numbers in their shortest form
    std::string_view text() const;                              // a text's or bytes' own data; else ""

    // data.read("level", level) leaves the target alone when the member is missing or null.
    template <class T>
    bool read(const Key& key, T& to) const {
        const Value& value = (*this)[key];
        if (!value.isNull()) value.copyTo(to);
        return !value.isNull();
    }
    bool read(const Key& key, std::vector<std::string>& to) const;  // only from a list
    // The long name first, the short one of compact lists second.
    template <class T>
    bool read(const Key& key, const Key& brief, T& to) const {
        return read(key, to) || read(brief, to);
    }
    template <class T>
    bool read(const Key& key, const Key& second, const Key& third, T& to) const {
        return read(key, to) || read(second, third, to);
    }
    bool readFilled(const Key& key, std::string& to) const;  // an empty text is as good as none
    // As read(), but a null counts, too: as 0, false or "".
    template <class T>
    bool readEvenNull(const Key& key, T& to) const {
        if (read(key, to)) return true;
        if (!find(key)) return false;
        to = T();
        return true;
    }
    template <class T>
    bool readEvenNull(const Key& key, const Key& brief, T& to) const {
        return read(key, brief, to) || readEvenNull(key, to) || readEvenNull(brief, to);
    }

    bool operator==(const Value& o) const;

private:
    void copyTo(int32_t& to) const { to = toInt(); }
    void copyTo(int64_t& to) const { to = toLong(); }
    void copyTo(float& to) const { to = float(toDouble()); }
    void copyTo(double& to) const { to = toDouble(); }
    void copyTo(bool& to) const { to = toBool(); }
    void copyTo(std::string& to) const { to = toText(); }
    struct Shared;
    struct Text;
    struct List;
    struct Members;
    bool shares() const noexcept { return type_ >= Type::Text && u_.s; }
    void share() const noexcept;
    void drop() noexcept;
    template <class T>
    T* own();  // for writing: what others share is copied first
    union {
        int64_t i;
        double d;
        Shared* s;
    } u_{};
    Type type_ = Type::Null;
};

struct Value::Member {
    Member(std::string_view name, Value value)
        : name(name), hash(Value::Key::hashOf(name)), value(std::move(value)) {}
    std::string name;
    uint32_t hash;
    Value value;
    bool operator==(const Member& o) const { return name == o.name && value == o.value; }
};

}  // namespace platform
