#include "core/console/Console.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"

namespace core {

// A server may say anything. A hundred lines of its longest would fill the memory, and the window lays them
// out.
static constexpr size_t longestLine = 1u << 20, longestBuffer = 4u << 20;  // bytes

std::deque<std::string> Console::htmlBuffers[2];
static Weak<Object> reader;
static Fn<void(int, const std::string&)> recorded;

void Console::attach(Object* w, Fn<void(int, const std::string&)> f) {
    reader = w;
    recorded = std::move(f);
}
void Console::detach() { attach(nullptr, nullptr); }

static std::string textOf(const Value& v) {
    if (v.isObject()) return toJson(v);
    if (!v.isList()) return v.toText(v.text());
    std::string all;
    for (const Value& item : v.items()) all += (&item == &v.items().front() ? "" : ",") + textOf(item);
    return all;
}
static std::string join(std::initializer_list<Value> values, const char* by) {
    std::string all;
    for (const Value& v : values) all += (&v == values.begin() ? "" : by) + textOf(v);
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
    for (const std::string& l : lines) bytes += l.size();
    for (; lines.size() > BUFFER_MAX_LENGTH || bytes > longestBuffer; lines.pop_front())
        bytes -= lines.front().size();
    recorded(buffer, entry);
}

}  // namespace core
