// Absurd data from outside, for any place of an example.
#pragma once
#include <cmath>
#include "platform/data/json.h"
#include "test.h"

// Covers nothing at all, wrong types, numbers beyond int or not finite, broken UTF-8, very long
// text and objects with unexpected members.
inline std::vector<Value> absurdities() {
    Value deep;
    // Wraps the value into a list 500 times, for code that walks through values by recursion.
    for (int i = 0; i < 500; ++i) deep = Value::list({deep});
    return {{},
            true,
            false,
            0,
            -1,
            INT64_MAX,
            INT64_MIN,
            1e308,
            -1e308,
            2147483648.0,
            NAN,
            INFINITY,
            "",
            "0",
            "nonsense",
            "-99999999999999999999",
            "\xff\xfe,,,/",
            std::string(100'000, 'a'),
            deep,
            Value::list(),
            Value::object(),
            Value::bytes("x"),
            parseJson(R"([null,"text",[],{}])").value,
            parseJson(R"({"":null,"slot":99,"p":-7,"player_tamling_id":[],"id":{},"amount":"much"})").value};
}

// Calls the test with every place of the example missing once, and once with every absurdity.
inline void spoil(const Value& example, const Fn<void(const Value&)>& take) {
    // Built once, since spoil() calls itself for every object and filled list inside the example.
    static const std::vector<Value> absurd = absurdities();
    for (const Value& bad : absurd) take(bad);
    for (const auto& [name, hash, good] : example.members()) {
        Value without = example;
        without.remove(name);
        take(without);
        // Puts the bad value into a copy of the whole, so take gets a complete example with one
        // place spoiled. For {"a":{"b":1}} the inner call first replaces a as a whole, then leaves
        // out b, then spoils b.
        const auto spoiled = [&, name = name](const Value& bad) { take(Value(example).set(name, bad)); };
        if (good.isObject() || (good.isList() && good.size()))
            spoil(good, spoiled);
        else
            for (const Value& bad : absurd) spoiled(bad);
    }
    for (size_t i = 0; i < example.items().size() && i < 2; ++i)  // the first decides, the others follow
        spoil(example.at(i), [&](const Value& bad) {
            // Works on a copy, so the other items stay good.
            std::vector<Value> items = example.items();
            items[i] = bad;
            take(Value::list(items));
        });
}
