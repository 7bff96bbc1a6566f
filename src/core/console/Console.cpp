#include "core/console/Console.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"

namespace core {

std::deque<std::string> Console::htmlBuffers[2];
static Weak<Object> window;
static Fn<void(int, const std::string&)> recorded;

void Console::attach(Object* w, Fn<void(int, const std::string&)> f) {
    window = w;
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
    const std::string line = join(values, ",");
    if (line.empty()) return;
    const Ref<Object> keep = window.lock();
    if (trace || !keep) logLine(markup(trace ? join(values, " ") : line).text);
    if (!keep) return;
    const std::string entry = style ? std::string("<li><span class='") + style + "'>" + line + "</span></li>"
                                    : "<li>" + line + "</li>";
    auto& lines = htmlBuffers[buffer];
    if (lines.size() == BUFFER_MAX_LENGTH) lines.pop_front();
    lines.push_back(entry);
    recorded(buffer, entry);
}

}  // namespace core
