/*
 * Turns AMF 3 bytes into a Value tree and back. Reading is recursive: value() charges for size and
 * depth, content() chooses by the marker byte, and containers call value() again for what they
 * hold. Texts, shareable values and classes enter numbered tables as they are met, because later
 * bytes refer to them by number, so the order of reading matters. The first error sticks and moves
 * the reader to the end of its input, which makes the loops run out. The writer numbers texts and
 * one class, and writes a repeated list or object out in full.
 */
#include "platform/data/amf3.h"
#include <bit>
#include <charconv>
#include <cmath>
#include <unordered_map>

namespace platform {
namespace {

// The values are the marker bytes in the data, from 0 for Undefined to 17 for Dictionary, so the
// order must stay as it is.
enum Marker : uint8_t {
    Undefined,
    Null,
    False,
    True,
    Integer,
    Double,
    String,
    XmlDocument,
    Date,
    Array,
    ObjectMarker,
    Xml,
    ByteArray,
    VectorInt,
    VectorUint,
    VectorDouble,
    VectorObject,
    Dictionary
};

struct Reader {
    std::string_view in;
    size_t at = 0;
    size_t size = 0;  // of all values so far; what a reference repeats counts again
    int depth = 0;
    const char* error = nullptr;

    struct Word {
        std::string_view text;
        Value value{};  // made when it is first needed, then shared
    };
    // The entry is made before the content is read, so an outer value has a lower number than
    // those inside it. While it is open there is no finished value to share, and a reference to it
    // is refused.
    struct Known {
        Value value;
        size_t size;
        bool open;  // still being read
    };
    struct Traits {
        std::vector<size_t> names;
        bool dynamic;
    };
    // What references refer to, by their numbers.
    std::vector<Word> words{{}};  // the first one is the empty text
    std::vector<Known> known;
    std::vector<Traits> traits;

    size_t left() const { return in.size() - at; }
    // Keeps the first reason only. Afterwards byte() gives 0 and raw() an empty text, so callers
    // need not test every read; marker 0 is Undefined, so a value read after an error is null.
    Value fail(const char* why) {
        if (!error) error = why;
        at = in.size();
        return {};
    }
    // Counts in units of one Value; texts are charged by how many Values would fill their bytes.
    // It is also false after an earlier error, and word() relies on that.
    bool grow(size_t by) {
        size += by;
        if (size > Parsed::largest) fail("is too large");
        return !error;
    }
    uint8_t byte() {
        if (at < in.size()) return uint8_t(in[at++]);
        fail("ends too early");
        return 0;
    }
    // The first three bytes give 7 bits each, and their high bit says that another follows; a
    // fourth byte gives all 8. So 0x81 0x48 is 1 << 7 | 72 = 200.
    uint32_t number() {  // up to 29 bits
        uint32_t v = 0;
        for (int i = 0; i < 3; ++i) {
            const uint8_t b = byte();
            v = v << 7 | (b & 127);
            if (b < 128) return v;
        }
        return v << 8 | byte();
    }
    uint64_t big(int bytes) {
        uint64_t v = 0;
        for (int i = 0; i < bytes; ++i) v = v << 8 | byte();
        return v;
    }
    double real() { return std::bit_cast<double>(big(8)); }
    std::string_view raw(size_t size) {
        if (size > left()) {
            fail("ends too early");
            return {};
        }
        at += size;
        return in.substr(at - size, size);
    }
    // Reads a text, or a reference to one, and returns its place among the words; 0 if something is wrong.
    size_t word() {
        // An odd head holds the length of a text that follows, an even one the number of an
        // earlier text. Numbers are moved up by one because place 0 is the empty text, which the
        // data does not number: head 0 means place 1, head 1 an empty text.
        const uint32_t head = number();
        size_t i = (head >> 1) + 1;
        if (head & 1) {
            const std::string_view text = raw(head >> 1);
            i = text.empty() ? 0 : words.size();
            if (i) words.push_back({text});
        }
        if (i >= words.size()) {
            fail("refers to no text");
            return 0;
        }
        // After an error number() gives 0, which looks like a reference to place 1. grow() is
        // false then and turns it into 0, the empty name that ends the loops over names.
        return grow(words[i].text.size() / sizeof(Value)) ? i : 0;
    }
    Value text() {
        Word& w = words[word()];
        if (w.value.isNull()) w.value = w.text;
        return w.value;
    }

    // Reads the head of a value that may be shared. True: it refers to a known value, which is now in `to`.
    bool reference(uint32_t& head, Value& to) {
        head = number();
        if (head & 1) return false;
        const size_t i = head >> 1;
        if (i >= known.size())
            fail("refers to nothing");
        else if (known[i].open)
            fail("holds itself");
        else if (grow(known[i].size))
            to = known[i].value;
        return true;
    }
    // A value that references may refer to later; read() reads what follows its head.
    template <class F>
    Value shared(F read) {
        uint32_t head;
        Value v;
        if (reference(head, v)) return v;
        // Reading the content may add to `known` and move it, so the entry is found again by
        // index. The difference in size is charged anew at each reference: thirty lists that each
        // hold the one before twice take few bytes but stand for about 2^30 values.
        const size_t self = known.size(), before = size;
        known.push_back({{}, 0, true});
        v = read(head >> 1);
        known[self] = {v, size - before, false};
        return v;
    }

    static std::vector<Value> room(size_t count) {  // little at first: the data may lie about its count
        std::vector<Value> items;
        items.reserve(std::min<size_t>(count, 1000));
        return items;
    }
    // Named items come first, up to an empty name, then `count` plain ones. The result is a list
    // if the names can serve as places in it, otherwise an object.
    Value array(size_t count) {
        std::vector<Value::Member> named;  // a list with holes names its items by their places
        bool numbered = true;
        size_t end = count;
        while (const size_t key = word()) {
            const std::string_view name = words[key].text;
            size_t i = 0;
            std::from_chars(name.data(), name.data() + name.size(), i);
            // Only the usual spelling of a number is a place: "7" is, but "07" comes back from
            // to_string() as "7", and "x" leaves i at 0 and comes back as "0".
            numbered &= i < Parsed::largest && std::to_string(i) == name;
            end = std::max(end, i + 1);
            named.emplace_back(name, value());
        }
        std::vector<Value> items = room(count);
        for (size_t i = 0; i < count && !error; ++i) items.push_back(value());
        if (named.empty()) return Value::list(std::move(items));
        // Limits the holes, which become nulls. A single item named "1000" needs 1001 places, and
        // 64 * 1 + 1024 = 1088 are allowed, so it gives a list; one named "2000" gives an object.
        if (numbered && end <= 64 * (count + named.size()) + 1024 && grow(end)) {
            items.resize(end);
            for (auto& m : named) items[std::stoul(m.name)] = std::move(m.value);
            return Value::list(std::move(items));
        }
        // The plain items follow the named ones under their places as names: "a" and two plain
        // items become a, 0 and 1.
        for (size_t i = 0; i < items.size(); ++i) named.emplace_back(std::to_string(i), std::move(items[i]));
        return Value::object(std::move(named));
    }

    void member(std::vector<Value::Member>& to, size_t name) {
        const std::string_view text = words[name].text;  // reading the value may move the words
        to.emplace_back(text, value());
    }
    // Bit 0 of the head says that the class is described here; without it, the rest is the number
    // of an earlier class. Then bit 1 marks a format of the class's own, bit 2 allows more named
    // members after the listed ones, and the bits from 3 up count the listed names.
    Value object(size_t head) {
        size_t kind = head >> 1;  // a class is described once
        if (head & 1) {
            if (head & 2) return fail("holds an object that only its own program can read");
            word();  // the class's name
            kind = traits.size();
            traits.push_back({{}, bool(head & 4)});
            for (size_t n = head >> 3; n > 0 && !error; --n) traits[kind].names.push_back(word());
        }
        if (kind >= traits.size()) return fail("refers to no class");
        std::vector<Value::Member> members;
        const size_t count = traits[kind].names.size();
        // Objects among the members may add classes and move the table, so `traits` is indexed
        // afresh each time. The names are charged for every object, since a short class reference
        // repeats them all.
        for (size_t i = 0; i < count && !error; ++i) {
            const size_t name = traits[kind].names[i];
            grow(words[name].text.size() / sizeof(Value));
            member(members, name);
        }
        if (traits[kind].dynamic)
            while (const size_t name = word()) member(members, name);
        return Value::object(std::move(members));
    }

    Value vector(uint8_t marker, size_t count) {
        byte();                              // whether its length is fixed
        if (marker == VectorObject) word();  // the items' class
        size_t smallest = 4;                 // bytes that an item takes
        if (marker == VectorDouble) smallest = 8;
        if (marker == VectorObject) smallest = 1;
        // Tested before any room is made: 10 bytes can hold two ints but not three. Numbers do not
        // pass through value() and are charged together on the next line, while the items of a
        // VectorObject charge themselves.
        if (count > left() / smallest) return fail("ends too early");
        if (marker != VectorObject && !grow(count)) return {};
        std::vector<Value> items = room(count);
        for (size_t i = 0; i < count && !error; ++i) switch (marker) {
                case VectorInt:
                    items.push_back(int64_t(int32_t(uint32_t(big(4)))));
                    break;
                case VectorUint:
                    items.push_back(int64_t(big(4)));
                    break;
                case VectorDouble:
                    items.push_back(real());
                    break;
                default:
                    items.push_back(value());
            }
        return Value::list(std::move(items));
    }

    Value dictionary(size_t count) {
        byte();  // whether its keys are held weakly
        std::vector<Value::Member> members;
        for (; count > 0 && !error; --count) {
            // The key stands before its value in the data, and C++ does not fix the order in which
            // arguments are evaluated, so it is read in a statement of its own.
            const std::string key = value().toText();
            members.emplace_back(key, value());
        }
        return Value::object(std::move(members));
    }

    Value value() {
        if (!grow(1)) return {};
        // No return is needed here: fail() has used up the input, so content() finds marker 0 and
        // goes no deeper.
        if (++depth > Parsed::deepest) fail("is nested too deeply");
        Value v = content();
        --depth;
        return v;
    }
    Value content() {
        const uint8_t marker = byte();
        switch (marker) {
            case Undefined:
            case Null:
                return {};
            case False:
                return false;
            case True:
                return true;
            case Integer:
                // Moves the sign from bit 28 to bit 31 and back down: 0x1fffffff becomes
                // 0xfffffff8, which is -8, and then -1.
                return int64_t(int32_t(number() << 3) >> 3);
            case Double:
                return real();
            case String:
                return text();
            case Date:
                return shared([&](size_t) { return Value(real()); });
            case Array:
                return shared([&](size_t n) { return array(n); });
            case ObjectMarker:
                return shared([&](size_t head) { return object(head); });
            case VectorInt:
            case VectorUint:
            case VectorDouble:
            case VectorObject:
                return shared([&](size_t n) { return vector(marker, n); });
            case Dictionary:
                return shared([&](size_t n) { return dictionary(n); });
            case XmlDocument:
            case Xml:
            case ByteArray:
                return shared([&](size_t n) {
                    const std::string_view data = raw(n);
                    grow(data.size() / sizeof(Value));
                    return marker == ByteArray ? Value::bytes(data) : Value(data);
                });
            default:
                return fail("holds a kind of value that nobody knows");
        }
    }
};

struct Writer {
    std::string out;
    std::unordered_map<std::string, uint32_t> strings;
    bool classKnown = false;

    void byte(uint32_t bits) { out += char(bits); }
    // The counterpart of Reader::number(), for values below 2^29. From 2^21 on, the last byte
    // carries 8 bits, so the shifts change from 7 and 14 to 8, 15 and 22: 2^21 itself becomes 0x80
    // 0xC0 0x80 0x00.
    void number(uint32_t value) {
        if (value >= 1u << 21) {
            byte(128 | value >> 22);
            byte(128 | (value >> 15 & 127));
            byte(128 | (value >> 8 & 127));
            return byte(value & 255);
        }
        if (value >= 1u << 14) byte(128 | value >> 14);
        if (value >= 1u << 7) byte(128 | (value >> 7 & 127));
        byte(value & 127);
    }
    void real(double number) {
        const uint64_t bits = std::bit_cast<uint64_t>(number);
        for (int shift = 56; shift >= 0; shift -= 8) byte(uint32_t(bits >> shift & 255));
    }
    void text(std::string_view text) {
        if (!text.empty()) {
            // A new text's number is the count of texts before it. The empty text stays out,
            // because the reader does not number it either, and one extra entry would shift all
            // later references.
            auto [known, fresh] = strings.try_emplace(std::string(text), uint32_t(strings.size()));
            if (!fresh) return number(known->second << 1);
        }
        number(uint32_t(text.size()) << 1 | 1);
        out += text;
    }
    void write(const Value& value) {
        switch (value.type()) {
            case Value::Type::Null:
                return byte(Null);
            case Value::Type::Bool:
                return byte(value.toBool() ? True : False);
            case Value::Type::Int: {
                const int64_t whole = value.toLong();
                // The range of 29 bits with a sign. The mask cuts -1 to 0x1fffffff, which the
                // reader extends again.
                if (whole >= -(1 << 28) && whole < 1 << 28) {
                    byte(Integer);
                    return number(uint32_t(whole) & 0x1fffffff);
                }
                if (whole > -(1LL << 53) && whole < 1LL << 53) {
                    byte(Double);
                    return real(double(whole));
                }
                byte(String);  // a double would round it
                return text(std::to_string(whole));
            }
            case Value::Type::Double:
                byte(Double);
                return real(value.toDouble());
            case Value::Type::Text:
                byte(String);
                return text(value.text());
            case Value::Type::Bytes:
                byte(ByteArray);
                number(uint32_t(value.text().size()) << 1 | 1);
                out += value.text();
                return;
            case Value::Type::List:
                byte(Array);
                number(uint32_t(value.size()) << 1 | 1);
                // The empty name closes the part with named items, so the reader takes all that
                // follows as plain ones.
                text("");
                for (const Value& item : value.items()) write(item);
                return;
            case Value::Type::Object:
                // In bits, 11 is 1011: the value and its class are both here, any named members
                // may follow, and none are listed. A later 1 means a value here whose class is
                // number 0.
                byte(ObjectMarker);
                // One nameless class is described once for all objects.
                number(classKnown ? 1 : 11);
                if (!classKnown) text("");
                // Set before the members are written, because an object among them already refers
                // to this class; the reader, too, adds it to its table before it reads members.
                classKnown = true;
                for (const auto& member : value.members()) {
                    // An empty name would end the object early when it is read.
                    if (member.name.empty()) continue;
                    text(member.name);
                    write(member.value);
                }
                return text("");
        }
    }
};

}  // namespace

Parsed parseAmf3(std::string_view bytes) {
    Reader r{bytes};
    Value v = r.value();
    if (r.error) return {{}, std::string("the object ") + r.error};
    return {std::move(v), {}};
}
std::string toAmf3(const Value& v) {
    Writer w;
    w.write(v);
    return std::move(w.out);
}

}  // namespace platform
