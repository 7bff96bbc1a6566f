#include "platform/data/json.h"
#include <nlohmann/json.hpp>

namespace platform {
namespace {

constexpr int deepest = 200;

// Builds the value as the text is read, so nothing is held twice.
struct Builder : nlohmann::json_sax<nlohmann::json> {
    struct Open {
        bool object;
        std::string key;
        std::vector<Value> items;
        std::vector<Value::Member> members;
    };
    std::vector<Open> open;
    Value result;
    std::string error;

    bool put(Value v) {
        if (open.empty())
            result = std::move(v);
        else if (open.back().object)
            open.back().members.emplace_back(open.back().key, std::move(v));
        else
            open.back().items.push_back(std::move(v));
        return true;
    }
    bool begin(bool object) {
        if (open.size() >= deepest) return error = "nested too deeply", false;
        open.push_back({object, {}, {}, {}});
        return true;
    }
    bool finish() {
        Open o = std::move(open.back());
        open.pop_back();
        return put(o.object ? Value::object(std::move(o.members)) : Value::list(std::move(o.items)));
    }
    bool null() override { return put(nullptr); }
    bool boolean(bool b) override { return put(b); }
    bool number_integer(number_integer_t i) override { return put(int64_t(i)); }
    bool number_unsigned(number_unsigned_t i) override {
        return put(i > INT64_MAX ? Value(double(i)) : Value(int64_t(i)));
    }
    bool number_float(number_float_t d, const string_t&) override { return put(d); }
    bool string(string_t& s) override { return put(std::string_view(s)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return begin(true); }
    bool key(string_t& k) override { return open.back().key = std::move(k), true; }
    bool end_object() override { return finish(); }
    bool start_array(size_t) override { return begin(false); }
    bool end_array() override { return finish(); }
    bool parse_error(size_t at, const std::string&, const nlohmann::detail::exception&) override {
        if (error.empty()) error = "no valid JSON at byte " + std::to_string(at);
        return false;
    }
};

nlohmann::ordered_json convert(const Value& v) {
    using J = nlohmann::ordered_json;
    switch (v.type()) {
        case Value::Type::Null:
            return nullptr;
        case Value::Type::Bool:
            return v.toBool();
        case Value::Type::Int:
            return v.toLong();
        case Value::Type::Double:
            return v.toDouble();
        case Value::Type::Text:
        case Value::Type::Bytes:
            return std::string(v.text());
        case Value::Type::List: {
            J list = J::array();
            for (const Value& i : v.items()) list.push_back(convert(i));
            return list;
        }
        case Value::Type::Object: {
            J object = J::object();
            for (const auto& m : v.members()) object[m.name] = convert(m.value);
            return object;
        }
    }
    return nullptr;
}

}  // namespace

Parsed parseJson(std::string_view text) {
    Builder b;
    if (!nlohmann::json::sax_parse(text.begin(), text.end(), &b) && b.error.empty())
        b.error = "no valid JSON";
    return {b.error.empty() ? std::move(b.result) : Value(), std::move(b.error)};
}
std::string toJson(const Value& v, bool pretty) {
    return convert(v).dump(pretty ? 2 : -1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace platform
