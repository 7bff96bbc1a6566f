// Markup and style sheets as a server or another player might send them.
#include "platform/draw/stage.h"
#include "platform/text/html.h"
#include "fuzz.h"

EXAMPLES("<p class='a'>One &amp; <b>two</b><br/><font color=\"#ff0000\">three</font></p>" +
         std::string(1, '\0') + ".a { color: #123456; font-size: 12 }")
TRY {
    const size_t css =
        std::min(bytes.find('\0'), bytes.size());  // what follows the first zero is a style sheet
    const std::string_view html = bytes.substr(0, css), rest = bytes.substr(css);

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
}
