// The program's log: its last lines in two buffers, for the console window. While there is no window, lines
// go to the debug output instead.
//   Console::log("Entering zone " + name);    Console::logError("No such zone: ", id);
// A line is HTML: escape what comes from outside (escapeHtml in platform/text/markup.h).
#pragma once
#include <deque>
#include <initializer_list>
#include "core/core.h"

namespace core {

class Console {
public:
    static constexpr int BUFFER_MAIN = 0, BUFFER_MESSAGES = 1, BUFFER_MAX_LENGTH = 100;
    static constexpr const char *STYLE_ERROR = "error", *STYLE_FIXED = "fixed", *STYLE_STRONG = "strong",
                                *STYLE_YELLOW = "yellow", *STYLE_GREEN = "green",
                                *STYLE_LIGHT_BLUE = "light-blue", *STYLE_ORANGE = "orange",
                                *STYLE_INPUT = "input", *STYLE_WHITE = "white", *STYLE_CYAN = "cyan",
                                *STYLE_MAGENTA = "magenta";

    // Several values become one line, with commas between them. An empty line is dropped.
    template <class... A>
    static void log(const A&... values) {
        write(BUFFER_MAIN, nullptr, {value(values)...});
    }
    template <class... A>
    static void log2(const char* style, const A&... values) {
        write(BUFFER_MAIN, style, {value(values)...});
    }
    template <class... A>
    static void log3(int buffer, const A&... values) {
        write(buffer, nullptr, {value(values)...});
    }
    template <class... A>
    static void logError(const A&... values) {
        write(BUFFER_MAIN, STYLE_ERROR, {value(values)...});
    }
    // These two go to the debug output in any case.
    static void logTrace(std::string_view line) { write(BUFFER_MAIN, nullptr, {line}, true); }
    template <class... A>
    static void logErrorTrace(const A&... values) {
        write(BUFFER_MAIN, STYLE_ERROR, {value(values)...}, true);
    }

    // For the console window: while it is attached, every line is kept as a "<li>" and passed to it.
    static void attach(Object* window, Fn<void(int buffer, const std::string& line)> recorded);
    static void detach();  // the lines stay
    static std::deque<std::string> htmlBuffers[2];

private:
    template <class T>
    static Value value(const T& v) {
        if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>)
            return int64_t(v);
        else
            return v;
    }
    static void write(int buffer, const char* style, std::initializer_list<Value> values, bool trace = false);
};

}  // namespace core
