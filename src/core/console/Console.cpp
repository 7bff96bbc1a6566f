#include "core/console/Console.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"

namespace core {

// A server's text may be of any length: a hundred such lines would fill the memory, and take long to lay out.
static constexpr size_t longestLine = 1u << 20, longestBuffer = 4u << 20;  // bytes

std::deque<std::string> Console::htmlBuffers[2];
static Weak<Object> reader;
static Fn<void(int, const std::string&)> recorded;

void Console::attach(Object* window, Fn<void(int, const std::string&)> listener) {
    reader = window;
    recorded = std::move(listener);
}
void Console::detach() { attach(nullptr, nullptr); }

static std::string textOf(const Value& value) {
    if (value.isObject()) return toJson(value);
    if (!value.isList()) return value.toText(value.text());
    std::string all;
    for (const Value& item : value.items())
        all += (&item == &value.items().front() ? "" : ",") + textOf(item);
    return all;
}
static std::string join(std::initializer_list<Value> values, const char* by) {
    std::string all;
    for (const Value& value : values) all += (&value == values.begin() ? "" : by) + textOf(value);
    return all;
}

void Console::write(int buffer, const char* style, std::initializer_list<Value> values, bool trace) {
    std::string line = join(values, ",");
    if (line.empty()) return;
    if (line.size() > longestLine) line.replace(longestLine, line.npos, "...");
    const Ref<Object> keep = reader.lock();
    if (trace || !keep) logLine(markup(trace ? join(values, " ") : line).text);
    if (!keep) return;
    const std::string entry = style ? std::string("<li><span class='") + style + "'>" + line + "</span></li>"
                                    : "<li>" + line + "</li>";
    auto& lines = htmlBuffers[buffer];
    lines.push_back(entry);
    size_t bytes = 0;
    for (const std::string& old : lines) bytes += old.size();
    while (lines.size() > BUFFER_MAX_LENGTH || bytes > longestBuffer) {
        bytes -= lines.front().size();
        lines.pop_front();
    }
    recorded(buffer, entry);
}

}  // namespace core
