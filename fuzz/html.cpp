// Markup and style sheets as a server or another player might send them.
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include "platform/draw/stage.h"
#include "platform/text/html.h"

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string_view all(reinterpret_cast<const char*>(data), size);
    const size_t css = std::min(all.find('\0'), all.size());  // what follows the first zero is a style sheet
    const std::string_view html = all.substr(0, css), rest = all.substr(css);

    const Markup m = markup(html);
    size_t end = 0;
    for (const TextSpan& s : m.spans) {
        if (s.from < end || s.from >= s.to || s.to > m.text.size()) std::abort();
        end = s.to;
    }
    if (markup(escapeHtml(m.text)).text != m.text) std::abort();

    auto stage = make<Stage>(120, 80);
    auto view = stage->add(make<HtmlView>(100.f, 60.f, TextStyle{}));
    view->styles = StyleSheet(rest);
    view->blockLimit = 8;
    view->setHtml(html);
    view->append(html);
    view->select({0, 0}, {50, 50});
    stage->render();
    if (view->selectedText().size() > view->text().size()) std::abort();
    return 0;
}
