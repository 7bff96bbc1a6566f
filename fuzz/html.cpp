// Markup, then a zero and a style sheet, as from a server or another player.
#include "platform/draw/stage.h"
#include "platform/text/html.h"
#include "fuzz.h"

EXAMPLES("<p class='a'>One &amp; <b>two</b><br/><font color=\"#ff0000\">three</font></p>" +
         std::string(1, '\0') + ".a { color: #123456; font-size: 12 }")
TRY {
    const size_t end = std::min(bytes.find('\0'), bytes.size());
    const std::string_view html = bytes.substr(0, end), css = bytes.substr(end);

    const Markup marked = markup(html);
    size_t last = 0;
    for (const TextSpan& span : marked.spans) {
        if (span.from < last || span.from >= span.to || span.to > marked.text.size()) std::abort();
        last = span.to;
    }
    if (markup(escapeHtml(marked.text)).text != marked.text) std::abort();

    auto stage = make<Stage>(120, 80);
    auto view = stage->add(make<HtmlView>(100.f, 60.f, TextStyle{}));
    view->styles = StyleSheet(css);
    view->blockLimit = 8;
    view->setHtml(html);
    view->append(html);
    view->select({0, 0}, {50, 50});
    stage->render();
    if (view->selectedText().size() > view->text().size()) std::abort();
}
