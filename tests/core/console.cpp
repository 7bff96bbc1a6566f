/*
 * Checks how logged values become text, both as plain lines for onLogLine and as HTML items for a
 * window. Without a window Console::log writes plain lines; with one, only the calls with Trace in
 * their names still do. The buffers are static, so the second test empties them first.
 */
#include "core/console/Console.h"
#include "core/console/Debug.h"
#include "log.h"
#include "platform/data/json.h"

using namespace core;

TEST_CASE("console: values become one line in the right buffer and colour") {
    auto debug = make<Listener>();
    std::string traced;
    onLogLine(debug.get(), [&](std::string_view line) { traced += std::string(line) + "/"; });
    Console::log("<b>early</b> &amp; ", 1);  // before there is a window
    Console::logTrace("seen");
    CHECK(traced == "early & ,1/seen/");

    // Texts from outside must not control a terminal, not even with control characters in UTF-8.
    traced.clear();
    // Each control character becomes one question mark, while tab and newline stay. The filter has
    // to look at whole characters: U+00C2 is a letter, but the second of its UTF-8 bytes, 82,
    // would look like a control character alone.
    logLine("a\x1b]52;c\x07 \u009b2J\x7f \u00e9\t\n\u00c2\u0080");
    CHECK(traced == "a?]52;c? ?2J? \u00e9\t\n\u00c2?/");

    traced.clear();
    Log log;
    Console::log("a", 1, true, 0.5, nullptr, size_t(7));
    Console::log("");
    Console::log(nullptr);
    Console::log(parseJson(R"([1,[2,"x"],{"k":null}])").value);
    Console::log2(Console::STYLE_YELLOW, "x");
    Console::log3(Console::BUFFER_MESSAGES, "Sending command:", "JOIN", "{}");
    CHECK(traced == "");
    Console::logErrorTrace("a", "b");
    CHECK(traced == "a b/");
    // A null among other values leaves an empty place, but an empty text or a null alone gives no
    // line. Lists are flattened, and objects stay JSON.
    CHECK(log.text ==
          "<li>a,1,true,0.5,,7</li>\n<li>1,2,x,{\"k\":null}</li>\n<li><span class='yellow'>x</span></li>\n"
          "<li>Sending command:,JOIN,{}</li>\n<li><span class='error'>a,b</span></li>\n");
}

TEST_CASE("console: each buffer keeps its last hundred lines") {
    for (auto& b : Console::htmlBuffers) b.clear();
    auto window = make<Listener>();
    // Logging from within the callback must not upset the buffer. It makes 121 lines in all, so
    // the first 21, from 0 to 20, are gone.
    Console::attach(window.get(), [](int, const std::string& line) {
        if (line == "<li>50</li>") Console::log("logged by the window");
    });
    Console::log3(Console::BUFFER_MESSAGES, "other");
    for (int i = 0; i < 120; ++i) Console::log(i);
    CHECK(Console::htmlBuffers[0].size() == 100);
    CHECK(Console::htmlBuffers[0].front() == "<li>21</li>");
    CHECK(Console::htmlBuffers[0].back() == "<li>119</li>");
    CHECK(Console::htmlBuffers[1].size() == 1);

    // These are 60 MB in only twenty lines, so the limit on lines does not help: old ones must
    // also go by size, while the newest stays.
    for (int i = 0; i < 20; ++i) Console::log(std::string(3'000'000, 'x'));  // a server may send anything
    size_t bytes = 0;
    for (const std::string& line : Console::htmlBuffers[0]) bytes += line.size();
    CHECK(bytes < 10'000'000);
    CHECK(Console::htmlBuffers[0].back().starts_with("<li>xxx"));
    Console::log(119);
    // With its listener gone, logging leaves the buffer as it was.
    window = nullptr;
    Console::log("late");
    CHECK(Console::htmlBuffers[0].back() == "<li>119</li>");
    CHECK(Debug::getCapabilitiesObjectFull().size() == 33);
}
