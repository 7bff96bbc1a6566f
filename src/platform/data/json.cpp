/*
 * Converts between JSON text and Value trees. simdjson parses the text into its own tree, which
 * build() copies into Values while counting them; write() goes the other way and appends to one
 * string as it descends. Both are recursive, and the depth of reading is limited by what the
 * parser is allowed.
 */
#include "platform/data/json.h"
#include <simdjson.h>
#include <algorithm>
#include <charconv>
#include <cmath>

namespace platform {
namespace {

// `room` is shared by the whole recursion and falls by one for each value. At 0 the rest becomes
// null, and parseJson() refuses the result, so these nulls are not seen outside.
Value build(const simdjson::dom::element& element, size_t& room) {
    using Type = simdjson::dom::element_type;
    if (room == 0) return {};
    --room;
    switch (element.type()) {
        case Type::BOOL:
            return element.get_bool().value_unsafe();
        case Type::INT64:
            return element.get_int64().value_unsafe();
        case Type::UINT64:
            // simdjson uses this type only for whole numbers above the range of int64_t, so a
            // double keeps their size but may round them.
            return double(element.get_uint64().value_unsafe());
        case Type::DOUBLE:
            return element.get_double().value_unsafe();
        case Type::STRING:
            return element.get_string().value_unsafe();
        case Type::ARRAY: {
            const auto array = element.get_array().value_unsafe();
            std::vector<Value> items;
            items.reserve(std::min(array.size(), room));
            for (const auto item : array) items.push_back(build(item, room));
            return Value::list(std::move(items));
        }
        case Type::OBJECT: {
            const auto object = element.get_object().value_unsafe();
            std::vector<Value::Member> members;
            members.reserve(std::min(object.size(), room));
            for (const auto& [name, value] : object) members.emplace_back(name, build(value, room));
            return Value::object(std::move(members));
        }
        default:  // null
            return nullptr;
    }
}

// Replaces invalid UTF-8 by U+FFFD: a reader would refuse the whole text.
std::string mended(std::string_view text) {
    std::string out;
    while (!text.empty()) {
        const auto first = uint8_t(text[0]);
        // The first byte tells the length: 0x41 gives 1, 0xC3 gives 2, 0xE2 gives 3 and 0xF0 gives
        // 4. At the end of the text substr() takes what is left, which then fails the check.
        const std::string_view letter =
            text.substr(0, 1 + (first >= 0x80) + (first >= 0xe0) + (first >= 0xf0));
        const bool good = simdjson::validate_utf8(letter);
        out += good ? letter : "\uFFFD";
        // After a bad byte only that byte is skipped, so a good letter right behind it survives:
        // a, 0xFF, b becomes a, U+FFFD, b.
        text.remove_prefix(good ? letter.size() : 1);
    }
    return out;
}
void quote(std::string& out, std::string_view text) {
    // Recurses once at most, because mended() returns valid UTF-8.
    if (!simdjson::validate_utf8(text)) return quote(out, mended(text));
    out += '"';
    size_t from = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto letter = uint8_t(text[i]);
        if (letter >= 0x20 && letter != '"' && letter != '\\') continue;
        // Letters that need no escape are copied in runs; `from` is where the present run began.
        out.append(text, from, i - from);
        from = i + 1;
        const size_t known = std::string_view("\"\\\b\f\n\r\t").find(char(letter));
        if (known != std::string_view::npos)
            out += {'\\', "\"\\bfnrt"[known]};
        else
            out += {'\\', 'u', '0', '0', "0123456789abcdef"[letter >> 4], "0123456789abcdef"[letter & 15]};
    }
    out.append(text, from);
    out += '"';
}
void write(std::string& out, const Value& value, int indent) {
    const auto add = [&out](auto number, auto... form) {
        char digits[40];
        out.append(digits, std::to_chars(digits, std::end(digits), number, form...).ptr);
    };
    // A negative indent means compact output, and it is passed down as -1 so that the whole tree
    // stays on one line.
    const auto line = [&](int by) {
        if (indent >= 0) out.append("\n").append(size_t(indent + by) * 2, ' ');
    };
    switch (value.type()) {
        case Value::Type::Null:
            out += "null";
            break;
        case Value::Type::Bool:
            out += value.toBool() ? "true" : "false";
            break;
        case Value::Type::Int:
            add(value.toLong());
            break;
        case Value::Type::Double: {
            const double number = value.toDouble(NAN) + 0.;  // turns -0 into 0
            // JSON has no notation for infinity or NaN. Below 1e15 a whole double is written
            // without a point, so 3.0 becomes 3 and is read back as an Int.
            if (!std::isfinite(number))
                out += "null";
            else if (std::fabs(number) < 1e15)
                add(number);
            else  // digits alone would be read as a whole number, which has 64 bits at most
                add(number, std::chars_format::scientific);
            break;
        }
        case Value::Type::Text:
        case Value::Type::Bytes:
            // Bytes are treated as text too, so those that are not valid UTF-8 come out as U+FFFD
            // and cannot be recovered.
            quote(out, value.text());
            break;
        case Value::Type::List: {
            out += '[';
            const char* comma = "";
            for (const Value& item : value.items()) {
                // Gives the empty text before the first item and a comma before every later one.
                out += std::exchange(comma, ",");
                line(1);
                write(out, item, indent < 0 ? -1 : indent + 1);
            }
            // An empty list stays [] even in pretty output.
            if (value.size()) line(0);
            out += ']';
            break;
        }
        case Value::Type::Object: {
            out += '{';
            const char* comma = "";
            for (const auto& member : value.members()) {
                out += std::exchange(comma, ",");
                line(1);
                quote(out, member.name);
                out += indent < 0 ? ":" : ": ";
                write(out, member.value, indent < 0 ? -1 : indent + 1);
            }
            if (value.size()) line(0);
            out += '}';
            break;
        }
    }
}

}  // namespace

Parsed parseJson(std::string_view text) {
    if (!text.data()) text = "";                            // as from a value that is missing
    if (text.starts_with("\uFEFF")) text.remove_prefix(3);  // some editors begin every file with it
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    // Sets the greatest depth as well, so deeper nesting is an error of the parser and build()
    // does not meet it.
    auto error = parser.allocate(std::max<size_t>(text.size(), 64), Parsed::deepest);
    if (!error) error = parser.parse(text.data(), text.size()).get(root);
    if (error) return {{}, std::string("no valid JSON: ") + simdjson::error_message(error)};
    size_t room = Parsed::largest;
    // The elements point into `parser`, so the tree has to be built while it exists.
    Value value = build(root, room);
    // A text with exactly Parsed::largest values also ends at 0 and is refused.
    if (room == 0) return {{}, "the JSON text is too large"};
    return {std::move(value), {}};
}
std::string toJson(const Value& value, bool pretty) {
    std::string out;
    write(out, value, pretty ? 0 : -1);
    return out;
}

}  // namespace platform
