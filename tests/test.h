// Included by every test: the checks, and helpers for many tests.
#pragma once
#include <doctest/doctest.h>
#include <memory>
#include "platform/data/file.h"
#include "platform/data/json.h"
#include "platform/platform.h"

using namespace platform;

// How a failed check prints a Value.
template <>
struct doctest::StringMaker<Value> {
    static String convert(const Value& value) { return toJson(value).c_str(); }
};

inline Value json(std::string_view text) {
    const Parsed parsed = parseJson(text);
    REQUIRE_MESSAGE(parsed, parsed.error << ": " << std::string(text));
    return parsed.value;
}
inline std::string fileText(const std::string& path) {
    std::string text;
    INFO(path);
    REQUIRE(readFile(path, text));
    return text;
}

// Moves the game's time for timers, tweens and scripts only. For a whole program see driver.h.
inline void pass(double seconds, double rate = 30) {
    for (int frames = int(seconds * rate + 0.5); frames > 0; --frames) {
        moveClock(1 / rate);
        stepTimers();
        stepTweens();
    }
}
