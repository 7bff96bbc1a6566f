#include "platform/data/json.h"
#include <simdjson.h>
#include <algorithm>
#include <charconv>
#include <cmath>

namespace platform {
namespace {

Value build(const simdjson::dom::element& e, size_t& room) {
    using Type = simdjson::dom::element_type;
    if (room == 0) return {};
    --room;
    switch (e.type()) {
        case Type::NULL_VALUE:
            return nullptr;
        case Type::BOOL:
            return e.get_bool().value_unsafe();
        case Type::INT64:
            return e.get_int64().value_unsafe();
        case Type::UINT64:
            return double(e.get_uint64().value_unsafe());
        case Type::DOUBLE:
            return e.get_double().value_unsafe();
        case Type::STRING:
            return e.get_string().value_unsafe();
        case Type::ARRAY: {
            const auto array = e.get_array().value_unsafe();
            std::vector<Value> items;
            items.reserve(std::min(array.size(), room));
            for (const auto item : array) items.push_back(build(item, room));
            return Value::list(std::move(items));
        }
        case Type::OBJECT: {
            const auto object = e.get_object().value_unsafe();
            std::vector<Value::Member> members;
            members.reserve(std::min(object.size(), room));
            for (const auto& [name, value] : object) members.emplace_back(name, build(value, room));
            return Value::object(std::move(members));
        }
    }
    return nullptr;
}

// What is no letter at all would make the whole text unreadable.
std::string mended(std::string_view s) {
    std::string out;
    while (!s.empty()) {
        const auto c = uint8_t(s[0]);
        const std::string_view letter = s.substr(0, c < 0x80 ? 1 : c < 0xe0 ? 2 : c < 0xf0 ? 3 : 4);
        const bool good = simdjson::validate_utf8(letter);
        out += good ? letter : "\uFFFD";
        s.remove_prefix(good ? letter.size() : 1);
    }
    return out;
}
void quote(std::string& out, std::string_view s) {
    if (!simdjson::validate_utf8(s)) return quote(out, mended(s));
    out += '"';
    size_t from = 0;
    for (size_t i = 0; i < s.size(); ++i) {
        const auto c = uint8_t(s[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        out.append(s, from, i - from);
        from = i + 1;
        const size_t known = std::string_view("\"\\\b\f\n\r\t").find(char(c));
        if (known != std::string_view::npos)
            out += {'\\', "\"\\bfnrt"[known]};
        else
            (out += "\\u00") += {"0123456789abcdef"[c >> 4], "0123456789abcdef"[c & 15]};
    }
    out.append(s, from);
    out += '"';
}
void write(std::string& out, const Value& v, int indent) {
    char b[40];
    const auto line = [&](int by) {
        if (indent >= 0) out.append("\n").append(size_t(indent + by) * 2, ' ');
    };
    switch (v.type()) {
        case Value::Type::Null:
            out += "null";
            break;
        case Value::Type::Bool:
            out += v.toBool() ? "true" : "false";
            break;
        case Value::Type::Int:
            out.append(b, std::to_chars(b, b + sizeof b, v.toLong()).ptr);
            break;
        case Value::Type::Double:
            if (const double d = v.toDouble(NAN) + 0.;  // 0 has no sign
                !std::isfinite(d))
                out += "null";
            else if (std::fabs(d) < 1e15)
                out.append(b, std::to_chars(b, b + sizeof b, d).ptr);
            else  // its digits would be read as a whole number, which has 64 bits at most
                out.append(b, std::to_chars(b, b + sizeof b, d, std::chars_format::scientific).ptr);
            break;
        case Value::Type::Text:
        case Value::Type::Bytes:
            quote(out, v.text());
            break;
        case Value::Type::List: {
            out += '[';
            const char* comma = "";
            for (const Value& i : v.items()) {
                out += std::exchange(comma, ",");
                line(1);
                write(out, i, indent < 0 ? -1 : indent + 1);
            }
            if (v.size()) line(0);
            out += ']';
            break;
        }
        case Value::Type::Object: {
            out += '{';
            const char* comma = "";
            for (const auto& m : v.members()) {
                out += std::exchange(comma, ",");
                line(1);
                quote(out, m.name);
                out += indent < 0 ? ":" : ": ";
                write(out, m.value, indent < 0 ? -1 : indent + 1);
            }
            if (v.size()) line(0);
            out += '}';
            break;
        }
    }
}

}  // namespace

Parsed parseJson(std::string_view text) {
    if (!text.data()) text = "";  // of a value that is missing
    if (text.starts_with("\uFEFF")) text.remove_prefix(3);  // some editors begin every file with it
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    auto error = parser.allocate(std::max<size_t>(text.size(), 64), Parsed::deepest);
    if (!error) error = parser.parse(text.data(), text.size()).get(root);
    if (error) return {{}, std::string("no valid JSON: ") + simdjson::error_message(error)};
    size_t room = Parsed::largest;
    Value v = build(root, room);
    if (room == 0) return {{}, "the JSON text is too large"};
    return {std::move(v), {}};
}
std::string toJson(const Value& v, bool pretty) {
    std::string out;
    write(out, v, pretty ? 0 : -1);
    return out;
}

}  // namespace platform
