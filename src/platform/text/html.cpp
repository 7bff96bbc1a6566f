#include "platform/text/html.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include "platform/draw/stage.h"

namespace platform {
namespace {

using Rule = HtmlView::Rule;

std::string_view trimmed(std::string_view s) {
    while (!s.empty() && uint8_t(s.front()) <= ' ') s.remove_prefix(1);
    while (!s.empty() && uint8_t(s.back()) <= ' ') s.remove_suffix(1);
    return s;
}
bool readColor(std::string_view s, Color& to) {
    if (!s.empty() && s[0] == '#') s.remove_prefix(1);
    if (s.starts_with("0x")) s.remove_prefix(2);
    uint32_t v = 0;
    if (auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), v, 16);
        error != std::errc() || end == s.data())
        return false;
    to = 0xff000000u | (v & 0xffffff);
    return true;
}
float readSize(std::string_view s) {
    float v = 0;
    std::from_chars(s.data(), s.data() + s.size(), v);
    return std::isfinite(v) ? std::clamp(v, -200.f, 200.f) : 0;
}
// The value of a tag's attribute, with any quotes or none.
std::string_view attribute(std::string_view tag, std::string_view name) {
    for (size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
        std::string_view rest = trimmed(tag.substr(at + name.size()));
        if (at == 0 || tag[at - 1] > ' ' || rest.empty() || rest[0] != '=') continue;
        rest = trimmed(rest.substr(1));
        if (!rest.empty() && (rest[0] == '"' || rest[0] == '\''))
            return rest.substr(1, rest.find(rest[0], 1) - 1);
        return rest.substr(0, rest.find_first_of(" \t/"));
    }
    return {};
}

struct Block {
    std::string text;
    std::vector<TextSpan> spans;
    TextStyle style;
    float margin = 0;
};

// Splits HTML into blocks of lines. Broken markup shows as well as it can; nothing in it can do harm.
std::vector<Block> parse(std::string_view html, const std::vector<Rule>& rules, const TextStyle& base) {
    std::vector<Block> blocks;
    struct Open {
        char kind;
        size_t from;
        Color color;
        bool underline;
    };
    std::vector<Open> open;
    Block now{{}, {}, base};
    auto find = [&](std::string_view name) -> const Rule* {
        for (const Rule& r : rules)
            if (!name.empty() && r.name == name) return &r;
        return nullptr;
    };
    auto color = [&] { return open.empty() ? now.style.color : open.back().color; };
    auto mark = [&](const Open& o) {
        if (now.text.size() > o.from) now.spans.push_back({o.from, now.text.size(), o.color, o.underline});
    };
    auto flush = [&](bool evenEmpty) {
        for (Open& o : open) {  // what stays open goes on in the next block
            mark(o);
            o.from = 0;
        }
        if (!now.text.empty() || evenEmpty) blocks.push_back(std::move(now));
        now = {{}, {}, base};
    };
    auto apply = [&](const Rule* r) {
        if (!r) return;
        if (r->hasColor) now.style.color = r->color;
        if (r->size > 0) now.style.size = r->size;
        if (r->hasAlign) now.style.align = r->align;
        if (r->mono) now.style.font = Font::Mono;
        now.style.underline |= r->underline;
        now.style.leading += r->leading;
        now.margin += r->margin;
    };
    for (size_t i = 0; i < html.size();) {
        if (html[i] == '<') {
            const size_t end = html.find('>', i);
            if (end == html.npos) {
                now.text += html.substr(i);
                break;
            }
            const std::string_view tag = trimmed(html.substr(i + 1, end - i - 1));
            const std::string_view name = tag.substr(0, tag.find_first_of(" \t\n/", 1));
            i = end + 1;
            const Rule* own = find(attribute(tag, "class"));
            if (name == "div" || name == "p" || name == "li" || name == "body") {
                flush(false);
                apply(find(name));
                apply(own);
            } else if (name == "/div" || name == "/p" || name == "/li")
                flush(false);
            else if (name == "br")
                flush(true);
            else if (name == "span" || name == "b" || name == "i" || name == "u" || name == "font") {
                Open o{name == "font" ? 'f' : name[0], now.text.size(), color(),
                       !open.empty() && open.back().underline};
                if (name == "u") o.underline = true;
                readColor(attribute(tag, "color"), o.color);
                if (own && own->hasColor) o.color = own->color;
                if (own) o.underline |= own->underline;
                if (open.size() < 64) open.push_back(o);
            } else if (name.size() > 1 && name[0] == '/') {
                const char kind = name == "/font" ? 'f' : name[1];
                auto o =
                    std::find_if(open.rbegin(), open.rend(), [&](const Open& o) { return o.kind == kind; });
                if (o == open.rend() || (name != "/span" && name != "/font" && name.size() != 2)) continue;
                for (auto k = open.end(); k != o.base() - 1;) mark(*--k);
                open.erase(o.base() - 1, open.end());
            }
        } else if (html[i] == '&') {
            static constexpr std::pair<std::string_view, std::string_view> names[] = {
                {"&lt;", "<"},   {"&gt;", ">"},  {"&amp;", "&"}, {"&quot;", "\""},
                {"&apos;", "'"}, {"&#39;", "'"}, {"&nbsp;", " "}};
            std::string_view letter = "&";
            size_t n = 1;
            for (auto& [k, v] : names)
                if (html.substr(i).starts_with(k)) letter = v, n = k.size();
            now.text += letter;
            i += n;
        } else if (html[i] == '\n' || html[i] == '\r') {
            if (html[i] == '\n') flush(true);
            ++i;
        } else
            now.text += html[i++];
    }
    flush(false);
    // The later span wins, so outer ones go in front; they were closed after the inner ones.
    for (Block& b : blocks) {
        std::reverse(b.spans.begin(), b.spans.end());
        std::stable_sort(b.spans.begin(), b.spans.end(),
                         [](const TextSpan& a, const TextSpan& b) { return a.to - a.from > b.to - b.from; });
    }
    return blocks;
}

}  // namespace

std::string escapeHtml(std::string_view text) {
    std::string out;
    for (char c : text)
        if (c == '<')
            out += "&lt;";
        else if (c == '>')
            out += "&gt;";
        else if (c == '&')
            out += "&amp;";
        else
            out += c;
    return out;
}

Markup markup(std::string_view html, Color base) {
    TextStyle style;
    style.color = base;
    Markup m;
    bool first = true;
    for (Block& b : parse(html, {}, style)) {
        if (!std::exchange(first, false)) m.text += '\n';
        for (TextSpan s : b.spans) {
            s.from += m.text.size();
            s.to += m.text.size();
            m.spans.push_back(s);
        }
        m.text += b.text;
    }
    return m;
}

HtmlView::HtmlView(float w, float h, const TextStyle& base) : height_(h), base_(base) {
    base_.wrap = w;
    body_ = add(make<Container>());
    marks_ = body_->add(make<Container>());
    lines_ = body_->add(make<Container>());
    body_->clipped = true;
    pointerChildren = false;
    resize(w, h);
    on(Wheel, this, [this](PointerEvent& e) { scrollTo(scrollTop() - e.wheel * 40); });
    on(Press, this, [this](PointerEvent& e) {
        selecting_ = true;
        stage()->focus(this);
        select(content(e), content(e));
    });
    on(Move, this, [this](PointerEvent& e) {
        if (selecting_) select(selectFrom_, content(e));
    });
    on(AddedToStage, this, [this] { stage()->on(Release, this, [this] { selecting_ = false; }); });
    on(KeyDown, this, [this](KeyEvent& e) {
        if (e.ctrl && e.key == 'c') stage()->writeClipboard(selectedText());
    });
}
void HtmlView::resize(float w, float h) {
    const bool atEnd = scrollTop() + height_ >= bottom_ - 1;
    height_ = h;
    base_.wrap = w;
    body_->scroll.w = w;
    body_->scroll.h = h;
    hitArea = make<Box>(w, h, Color(0));
    for (auto& c : lines_->children()) static_cast<Label&>(*c).style.wrap = w - c->x;
    place();
    scrollTo(atEnd ? bottom_ : scrollTop());
}

void HtmlView::setStyleSheet(std::string_view css) {
    rules_.clear();
    for (;;) {
        const size_t open = css.find('{'), close = css.find('}');
        if (open == css.npos || close == css.npos) break;
        if (close > open) {
            Rule r;
            std::string_view name = trimmed(css.substr(0, open));
            if (!name.empty() && name[0] == '.') name.remove_prefix(1);
            r.name = name;
            for (std::string_view body = css.substr(open + 1, close - open - 1); !body.empty();) {
                const size_t end = std::min(body.find(';'), body.size()), colon = body.find(':');
                if (colon < end) {
                    const auto key = trimmed(body.substr(0, colon)),
                               v = trimmed(body.substr(colon + 1, end - colon - 1));
                    if (key == "color") r.hasColor = readColor(v, r.color);
                    if (key == "font-size") r.size = readSize(v);
                    if (key == "margin-left") r.margin = readSize(v);
                    if (key == "leading") r.leading = readSize(v);
                    if (key == "font-family") r.mono = v == "monospace" || v == "_typewriter";
                    if (key == "text-decoration") r.underline = v == "underline";
                    if (key == "text-align") {
                        r.hasAlign = true;
                        r.align = v == "center" ? Align::Center : v == "right" ? Align::Right : Align::Left;
                    }
                }
                body.remove_prefix(std::min(end + 1, body.size()));
            }
            rules_.push_back(std::move(r));
        }
        css.remove_prefix(close + 1);
    }
}

void HtmlView::append(std::string_view html) {
    const bool atEnd = scrollTop() + height_ >= bottom_ - 1;
    for (Block& b : parse(html, rules_, base_)) {
        auto l = lines_->add(make<Label>(std::move(b.text), b.style));
        l->spans = std::move(b.spans);
        l->x = std::max(b.margin, 0.f);
        l->style.wrap = std::max(1.f, base_.wrap - l->x);
        l->y = bottom_;
        bottom_ += l->layout().height() + 2;
    }
    if (lineLimit && lines_->count() > lineLimit) {
        while (lines_->count() > lineLimit) lines_->remove(lines_->at(0).get());
        place();
    }
    if (atEnd) scrollTo(bottom_);
}
void HtmlView::place() {
    bottom_ = 0;
    for (auto& c : lines_->children()) {
        c->y = bottom_;
        bottom_ += c->localBounds().h + 2;
    }
}
void HtmlView::setHtml(std::string_view h) {
    lines_->removeAll();
    marks_->removeAll();
    bottom_ = 0;
    append(h);
}
void HtmlView::scrollTo(float y) { body_->scroll.y = std::max(0.f, std::min(y, bottom_ - height_)); }

static bool later(Point a, Point b) { return a.y > b.y || (a.y == b.y && a.x > b.x); }

void HtmlView::select(Point a, Point b) {
    selectFrom_ = a;
    selectTo_ = b;
    if (later(a, b)) std::swap(a, b);
    marks_->removeAll();
    if (a.x == b.x && a.y == b.y) return;
    for (auto& c : lines_->children()) {
        auto& l = static_cast<Label&>(*c);
        const TextLayout& t = l.layout();
        const float h = t.lineHeight() + l.style.leading;
        for (int i = 0; i < t.lineCount(); ++i) {
            const float y = l.y + float(i) * h;
            if (y + h <= a.y || y > b.y) continue;
            const size_t from = size_t(t.line(i).data() - t.line(0).data()), to = from + t.line(i).size();
            const float x0 = a.y >= y ? t.caret(t.byteAt({a.x - l.x, a.y - l.y})).x : t.caret(from).x,
                        x1 = b.y < y + h ? t.caret(t.byteAt({b.x - l.x, b.y - l.y})).x : t.caret(to).x;
            auto m = marks_->add(make<Box>(std::max(1.f, x1 - x0), h, Color(0xff335a88)));
            m->x = l.x + x0;
            m->y = y;
        }
    }
}
std::string HtmlView::selectedText() const {
    Point a = selectFrom_, b = selectTo_;
    if (later(a, b)) std::swap(a, b);
    std::string out;
    for (auto& c : lines_->children()) {
        auto& l = static_cast<Label&>(*c);
        const TextLayout& t = l.layout();
        if (l.y + t.height() <= a.y || l.y > b.y) continue;
        const size_t from = a.y >= l.y ? t.byteAt({a.x - l.x, a.y - l.y}) : 0,
                     to = b.y < l.y + t.height() ? t.byteAt({b.x - l.x, b.y - l.y}) : l.text.size();
        if (!out.empty()) out += '\n';
        if (to > from) out += l.text.substr(from, to - from);
    }
    return out;
}

}  // namespace platform
