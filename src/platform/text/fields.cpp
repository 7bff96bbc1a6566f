#include "platform/device/app.h"
#include "platform/text/text.h"
#include <algorithm>
#include <cstdlib>

namespace platform {

// ---- input field ---------------------------------------------------------------------------------

InputField::InputField(float w, const TextStyle& s) : width_(w), style_(s) {
    auto back = add(make<Box>(w, s.size * 1.6f, Color(0x01000000)));
    mark_ = add(make<Box>(0.f, s.size * 1.4f, Color(0xff3377cc)));
    label_ = add(make<Label>("", s));
    line_ = add(make<Box>(1.f, s.size * 1.4f, s.color));
    line_->visible = false;
    clipped = true;
    scroll = {0, 0, w, s.size * 1.6f};
    pointerChildren = false;
    on(Press, this, [this](PointerEvent& e) {
        stage()->focus(this);
        line_->visible = true;
        caret_ = anchor_ = label_->layout().byteAt({e.local().x, 0});
        refresh();
    });
    on(KeyDown, this, [this](KeyEvent& e) { key(e); });
    on(AddedToStage, this, [this] {
        stage()->typed.add(this, [this](std::string_view t) {
            if (stage() && stage()->focused() == this) type(t);
        });
    });
    on(RemovedFromStage, this, [this] { line_->visible = false; });
}
void InputField::setText(std::string_view t) {
    text_ = t;
    caret_ = anchor_ = text_.size();
    refresh();
}
size_t InputField::next(size_t i, int dir) const {
    auto inside = [&] { return i > 0 && i < text_.size() && (text_[i] & 0xc0) == 0x80; };
    if (dir > 0 && i < text_.size()) {
        ++i;
        while (inside()) ++i;
    }
    if (dir < 0 && i > 0) {
        --i;
        while (inside()) --i;
    }
    return i;
}
static bool permits(std::string_view set, char c) {
    if (set.empty()) return true;
    for (size_t i = 0; i < set.size(); ++i) {
        if (i + 2 < set.size() && set[i + 1] == '-') {
            if (c >= set[i] && c <= set[i + 2]) return true;
            i += 2;
        } else if (set[i] == c)
            return true;
    }
    return false;
}
void InputField::type(std::string_view t) {
    std::string in;
    for (char c : t)
        if (permits(allowed, c)) in += c;
    size_t a = std::min(caret_, anchor_), b = std::max(caret_, anchor_);
    if (maxLength && text_.size() - (b - a) + in.size() > size_t(maxLength)) return;
    if (in.empty() && a == b) return;
    text_.replace(a, b - a, in);
    caret_ = anchor_ = a + in.size();
    refresh();
    emit(Changed, Event{});
}
void InputField::key(KeyEvent& e) {
    size_t to = caret_;
    switch (e.key) {
        case Key::Left:
            to = next(caret_, -1);
            break;
        case Key::Right:
            to = next(caret_, 1);
            break;
        case Key::Home:
            to = 0;
            break;
        case Key::End:
            to = text_.size();
            break;
        case Key::Backspace:
            if (caret_ == anchor_) anchor_ = next(caret_, -1);
            if (caret_ != anchor_) type("");
            return;
        case Key::Delete:
            if (caret_ == anchor_) anchor_ = next(caret_, 1);
            if (caret_ != anchor_) type("");
            return;
        case Key::Enter:
            emit(Submitted, Event{});
            return;
        case 'a':
            if (e.ctrl) {
                anchor_ = 0;
                caret_ = text_.size();
                refresh();
            }
            return;
        case 'c':
            if (e.ctrl)
                setClipboard(std::string_view(text_).substr(
                    std::min(caret_, anchor_), std::max(caret_, anchor_) - std::min(caret_, anchor_)));
            return;
        case 'v':
            if (e.ctrl) type(clipboard());
            return;
        default:
            return;
    }
    caret_ = to;
    if (!e.shift) anchor_ = to;
    refresh();
}
void InputField::refresh() {
    label_->text = password ? std::string(text_.size(), '*') : text_;
    auto& l = label_->layout();
    float a = l.caret(std::min(caret_, anchor_)).x, b = l.caret(std::max(caret_, anchor_)).x;
    line_->x = l.caret(caret_).x;
    mark_->x = a;
    mark_->w = b - a;
    scroll.x = std::max(0.f, line_->x - width_ + 2);
}

// ---- html ----------------------------------------------------------------------------------------

HtmlView::HtmlView(float w, float h, const TextStyle& base) : height_(h), base_(base) {
    base_.wrap = w;
    body_ = add(make<Container>());
    marks_ = body_->add(make<Container>());
    lines_ = body_->add(make<Container>());
    body_->clipped = true;
    body_->scroll = {0, 0, w, h};
    pointerChildren = false;
    hitArea = make<Box>(w, h, Color(0));
    on(Wheel, this, [this](PointerEvent& e) { scrollTo(scrollTop() - e.wheel * 40); });
    on(Press, this, [this](PointerEvent& e) {
        selecting_ = true;
        Point p = e.local();
        p.y += scrollTop();
        select(p, p);
    });
    on(Move, this, [this](PointerEvent& e) {
        if (selecting_) {
            Point p = e.local();
            p.y += scrollTop();
            select(selectFrom_, p);
        }
    });
    on(Release, this, [this] { selecting_ = false; });
}
static std::string_view trimmed(std::string_view s) {
    while (!s.empty() && uint8_t(s.front()) <= ' ') s.remove_prefix(1);
    while (!s.empty() && uint8_t(s.back()) <= ' ') s.remove_suffix(1);
    return s;
}
void HtmlView::setStyleSheet(std::string_view css) {
    rules_.clear();
    while (true) {
        size_t o = css.find('{'), c = css.find('}');
        if (o == css.npos || c == css.npos) break;
        Rule r;
        auto n = trimmed(css.substr(0, o));
        if (!n.empty() && n[0] == '.') n.remove_prefix(1);
        r.name = n;
        auto body = css.substr(o + 1, c - o - 1);
        while (!body.empty()) {
            size_t e = std::min(body.find(';'), body.size()), k = body.find(':');
            if (k < e) {
                auto key = trimmed(body.substr(0, k)), v = trimmed(body.substr(k + 1, e - k - 1));
                std::string val(v);
                if (key == "color") {
                    r.hasColor = true;
                    r.color = 0xff000000u | uint32_t(std::strtoul(val.c_str() + 1, nullptr, 16));
                } else if (key == "font-size")
                    r.size = std::strtof(val.c_str(), nullptr);
                else if (key == "text-decoration")
                    r.underline = v == "underline";
                else if (key == "text-align") {
                    r.hasAlign = true;
                    r.align = v == "center" ? Align::Center : v == "right" ? Align::Right : Align::Left;
                }
            }
            body.remove_prefix(std::min(e + 1, body.size()));
        }
        rules_.push_back(r);
        css.remove_prefix(c + 1);
    }
}
const HtmlView::Rule* HtmlView::rule(std::string_view c) const {
    for (auto& r : rules_)
        if (r.name == c) return &r;
    return nullptr;
}

void HtmlView::append(std::string_view html) {
    bool atEnd = scrollTop() + height_ >= bottom_ - 1;
    TextStyle style = base_;
    std::string text;
    std::vector<TextSpan> spans;
    struct Open {
        size_t from;
        const Rule* rule;
    };
    std::vector<Open> open;
    auto flush = [&] {
        if (text.empty()) return;
        auto l = lines_->add(make<Label>(std::move(text), style));
        l->spans = std::move(spans);
        l->y = bottom_;
        bottom_ += l->layout().height() + 2;
        text.clear();
        spans.clear();
        style = base_;
    };
    for (size_t i = 0; i < html.size();) {
        if (html[i] == '<') {
            size_t e = html.find('>', i);
            if (e == html.npos) break;
            auto tag = html.substr(i + 1, e - i - 1);
            i = e + 1;
            const Rule* r = nullptr;
            if (size_t c = tag.find("class="); c != tag.npos && c + 7 < tag.size()) {
                char q = tag[c + 6];
                auto rest = tag.substr(c + 7);
                r = rule(rest.substr(0, rest.find(q)));
            }
            if (tag.starts_with("div")) {
                flush();
                if (r) {
                    if (r->hasColor) style.color = r->color;
                    if (r->size) style.size = r->size;
                    style.underline |= r->underline;
                    if (r->hasAlign) style.align = r->align;
                }
            } else if (tag == "/div" || tag.starts_with("br"))
                flush();
            else if (tag.starts_with("span"))
                open.push_back({text.size(), r});
            else if (tag == "/span" && !open.empty()) {
                if (auto* r = open.back().rule)
                    spans.push_back(
                        {open.back().from, text.size(), r->hasColor ? r->color : style.color, r->underline});
                open.pop_back();
            }
        } else if (html[i] == '&') {
            static constexpr std::pair<std::string_view, char> names[] = {
                {"&lt;", '<'}, {"&gt;", '>'}, {"&amp;", '&'}, {"&quot;", '"'}, {"&nbsp;", ' '}};
            char c = '&';
            size_t n = 1;
            for (auto& [k, v] : names)
                if (html.substr(i).starts_with(k)) {
                    c = v;
                    n = k.size();
                }
            text += c;
            i += n;
        } else
            text += html[i++];
    }
    flush();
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
    bottom_ = 0;
    append(h);
}
void HtmlView::scrollTo(float y) { body_->scroll.y = std::max(0.f, std::min(y, bottom_ - height_)); }
void HtmlView::select(Point a, Point b) {
    selectFrom_ = a;
    selectTo_ = b;
    if (a.y > b.y || (a.y == b.y && a.x > b.x)) std::swap(a, b);
    marks_->removeAll();
    if (a.x == b.x && a.y == b.y) return;
    for (auto& c : lines_->children()) {
        auto& l = static_cast<Label&>(*c);
        float h = l.layout().lineHeight();
        for (int i = 0; i < l.layout().lineCount(); ++i) {
            float y = l.y + float(i) * h;
            if (y + h <= a.y || y > b.y) continue;
            auto line = l.layout().line(i);
            size_t from = size_t(line.data() - l.layout().line(0).data());
            float x0 = l.layout().caret(a.y >= y ? l.layout().byteAt({a.x, a.y - l.y}) : from).x,
                  x1 = l.layout()
                           .caret(b.y < y + h ? l.layout().byteAt({b.x, b.y - l.y}) : from + line.size())
                           .x;
            auto m = marks_->add(make<Box>(std::max(1.f, x1 - x0), h, Color(0xff335a88)));
            m->x = x0;
            m->y = y;
        }
    }
}
std::string HtmlView::selectedText() const {
    Point a = selectFrom_, b = selectTo_;
    std::string out;
    if (a.y > b.y || (a.y == b.y && a.x > b.x)) std::swap(a, b);
    for (auto& c : lines_->children()) {
        auto& l = static_cast<Label&>(*c);
        float h = l.layout().height();
        if (l.y + h <= a.y || l.y > b.y) continue;
        size_t from = a.y >= l.y ? l.layout().byteAt({a.x, a.y - l.y}) : 0,
               to = b.y < l.y + h ? l.layout().byteAt({b.x, b.y - l.y}) : l.text.size();
        if (!out.empty()) out += '\n';
        if (to > from) out += l.text.substr(from, to - from);
    }
    return out;
}

}  // namespace platform
