#include "platform/text/markup.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include "platform/text/letters.h"

namespace platform {
namespace {

std::string_view trimmed(std::string_view s) {
    while (!s.empty() && uint8_t(s.front()) <= ' ') s.remove_prefix(1);
    while (!s.empty() && uint8_t(s.back()) <= ' ') s.remove_suffix(1);
    return s;
}
char small(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }
bool same(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return small(x) == small(y); });
}

std::optional<Color> readColor(std::string_view s) {  // #ffcc00, #fc0 or 0xffcc00
    const bool brief = s.size() == 4 && s[0] == '#';
    s.remove_prefix(s.starts_with('#') ? 1 : s.starts_with("0x") ? 2 : 0);
    uint32_t v = 0;
    const auto [end, error] = std::from_chars(s.data(), s.data() + s.size(), v, 16);
    if (error != std::errc() || end == s.data()) return {};
    if (brief) v = ((v & 0xf00) << 8 | (v & 0xf0) << 4 | (v & 0xf)) * 0x11;
    return Color(0xff000000u | (v & 0xffffff));
}
float readSize(std::string_view s) {
    float v = 0;
    std::from_chars(s.data(), s.data() + s.size(), v);
    return std::isfinite(v) ? std::clamp(v, -200.f, 200.f) : 0;
}

struct Tag {
    std::string_view name, rest;
    bool closes;
    explicit Tag(std::string_view s) : closes(s.starts_with('/')) {
        if (closes) s.remove_prefix(1);
        const size_t end = std::min(s.find_first_of(" \t\r\n/"), s.size());
        name = s.substr(0, end);
        rest = s.substr(end);
    }
    bool is(std::initializer_list<std::string_view> names) const {
        return std::any_of(names.begin(), names.end(), [this](auto n) { return same(n, name); });
    }
    // The value of name=value, with any quotes or none.
    std::string_view attribute(std::string_view wanted) const {
        for (std::string_view s = rest;;) {
            const size_t sign = s.find('=');
            if (sign == s.npos) return {};
            const std::string_view key = trimmed(s.substr(0, sign));
            s = s.substr(std::min(s.find_first_not_of(" \t\r\n", sign + 1), s.size()));
            const bool quoted = !s.empty() && (s[0] == '"' || s[0] == '\'');
            const size_t end = std::min(quoted ? s.find(s[0], 1) : s.find_first_of(" \t\r\n"), s.size());
            const std::string_view value = s.substr(quoted, end - quoted);
            if (key.size() >= wanted.size() && same(key.substr(key.size() - wanted.size()), wanted) &&
                (key.size() == wanted.size() || uint8_t(key[key.size() - wanted.size() - 1]) <= ' '))
                return value;
            s = s.substr(std::min(end + quoted, s.size()));
        }
    }
};

// Reads "&lt;" and the like; 0 where there is none.
uint32_t entity(std::string_view s, size_t& length) {
    const size_t end = s.substr(0, 12).find(';');
    if (end == s.npos) return 0;
    length = end + 1;
    const std::string_view name = s.substr(1, end - 1);
    static constexpr std::pair<std::string_view, uint32_t> names[] = {
        {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}, {"nbsp", ' '}};
    for (auto& [n, letter] : names)
        if (n == name) return letter;
    if (name.size() < 2 || name[0] != '#') return 0;
    const bool hex = small(name[1]) == 'x';
    uint32_t u = 0;
    const char *from = name.data() + (hex ? 2 : 1), *to = name.data() + name.size();
    const auto [read, error] = std::from_chars(from, to, u, hex ? 16 : 10);
    const bool good = error == std::errc() && read == to && from != to && u >= ' ' && u < 0x110000 &&
                      (u < 0xd800 || u >= 0xe000);
    return good ? u : 0;
}

struct Look {
    TextStyle style;
    float margin = 0;
    bool bold = false, italic = false;
    void apply(const StyleSheet::Rule* r) {
        if (!r) return;
        style.color = r->color.value_or(style.color);
        style.size = r->size.value_or(style.size);
        style.leading = r->leading.value_or(style.leading);
        style.align = r->align.value_or(style.align);
        style.font = r->font.value_or(style.font);
        style.underline = r->underline.value_or(style.underline);
        bold = r->bold.value_or(bold);
        italic = r->italic.value_or(italic);
        margin += r->margin;
    }
};

class Parser {
public:
    Parser(const StyleSheet& sheet, const TextStyle& base) : sheet_(sheet), base_(base) {
        open_.push_back({{}, true, {base}});
        begin(true);
        solid_ = false;
    }
    std::vector<TextBlock> run(std::string_view html) {
        for (size_t i = 0; i < html.size();) {
            const char c = html[i];
            const char next = i + 1 < html.size() ? small(html[i + 1]) : ' ';
            size_t length = 1;
            if (c == '<' && ((next >= 'a' && next <= 'z') || next == '/' || next == '!')) {
                const size_t end = html.find('>', i);
                if (end != html.npos) {
                    read(Tag(html.substr(i + 1, end - i - 1)));
                    i = end + 1;
                    continue;
                }
            } else if (c == '&') {
                if (const uint32_t u = entity(html.substr(i), length)) {
                    std::string letter;
                    writeLetter(letter, u);
                    add(letter);
                    i += length;
                    continue;
                }
            }
            const size_t end = std::min(html.find_first_of("<&", i + 1), html.size());
            add(html.substr(i, end - i));
            i = end;
        }
        finish(false);
        return std::move(blocks_);
    }

private:
    struct Open {
        std::string_view name;
        bool block;
        Look look;
    };

    void read(const Tag& tag) {
        if (tag.is({"br"})) {
            solid_ = true;
            afterBlock_ = false;
            return add("\n");
        }
        const bool block = tag.is({"div", "p", "li"});
        if (!block && !tag.is({"span", "b", "i", "u", "font"})) return;
        if (tag.closes) {
            const auto it = std::find_if(open_.rbegin(), open_.rend() - 1,
                                         [&](const Open& o) { return same(o.name, tag.name); });
            if (it == open_.rend() - 1) return;
            const auto first = it.base() - 1;
            const bool any = std::any_of(first, open_.end(), [](const Open& o) { return o.block; });
            if (any) finish(true);
            open_.erase(first, open_.end());
            if (any) begin(false);
            return;
        }
        if (open_.size() > 64) return;
        Open o{tag.name, block, open_.back().look};
        if (tag.is({"b"})) o.look.bold = true;
        if (tag.is({"i"})) o.look.italic = true;
        if (tag.is({"u"})) o.look.style.underline = true;
        if (tag.is({"font"}))
            o.look.style.color = readColor(tag.attribute("color")).value_or(o.look.style.color);
        o.look.apply(sheet_.tag(tag.name));
        o.look.apply(sheet_.styleClass(tag.attribute("class")));
        if (block) finish(true);
        open_.push_back(o);
        if (block) begin(true);
    }

    void begin(bool own) {
        const auto around = std::find_if(open_.rbegin(), open_.rend(), [](const Open& o) { return o.block; });
        now_ = {{}, {}, around->look.style, around->look.margin};
        now_.style.color = base_.color;  // what differs from the base is in the spans
        now_.style.underline = base_.underline;
        solid_ = own;
        afterBlock_ = !own;
    }
    // White space between blocks is nothing, and a line break before a block's end only ends its last line.
    void finish(bool byTag) {
        std::string& t = now_.text;
        const bool last = !byTag && blocks_.empty();
        if (t.empty() || (!solid_ && !last)) return;
        if (byTag && t.back() == '\n') {
            t.pop_back();
            if (!now_.spans.empty() && now_.spans.back().to > t.size() &&
                --now_.spans.back().to == now_.spans.back().from)
                now_.spans.pop_back();
        }
        blocks_.push_back(std::move(now_));
    }

    void add(std::string_view text) {
        const Look& l = open_.back().look;
        if (afterBlock_ && now_.text.empty() && text.starts_with('\n')) text.remove_prefix(1);
        const size_t from = now_.text.size();
        for (char c : text)
            if (c != '\r') now_.text += c;
        solid_ = solid_ || text.find_first_not_of(" \t\r\n") != text.npos;
        if (from == now_.text.size()) return;
        const TextSpan s{from,
                         now_.text.size(),
                         l.style.color == base_.color ? Color(0) : l.style.color,
                         l.style.underline && !base_.underline,
                         l.bold,
                         l.italic};
        if (s == TextSpan{s.from, s.to}) return;
        if (!now_.spans.empty() && now_.spans.back().to == s.from) {
            TextSpan on = now_.spans.back();
            on.from = s.from;
            on.to = s.to;
            if (on == s) {
                now_.spans.back().to = s.to;
                return;
            }
        }
        now_.spans.push_back(s);
    }

    const StyleSheet& sheet_;
    const TextStyle& base_;
    std::vector<Open> open_;
    std::vector<TextBlock> blocks_;
    TextBlock now_;
    bool solid_ = false;       // now_ holds more than the white space between tags
    bool afterBlock_ = false;  // now_ began because a block ended
};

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
        else if (c == '"')
            out += "&quot;";
        else if (c == '\'')
            out += "&#39;";
        else
            out += c;
    return out;
}

std::vector<TextBlock> textBlocks(std::string_view html, const StyleSheet& sheet, const TextStyle& base) {
    return Parser(sheet, base).run(html);
}

Markup markup(std::string_view html) {
    Markup m;
    bool first = true;
    TextStyle plain;
    plain.color = 0;
    for (TextBlock& b : textBlocks(html, {}, plain)) {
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

StyleSheet::StyleSheet(std::string_view css) {
    for (;;) {
        const size_t open = css.find('{'), close = css.find('}', std::min(open, css.size()));
        if (close == css.npos) return;
        Rule r;
        r.name = trimmed(css.substr(0, open));
        for (std::string_view body = css.substr(open + 1, close - open - 1); !body.empty();) {
            const size_t end = std::min(body.find(';'), body.size());
            const std::string_view line = body.substr(0, end);
            const size_t colon = std::min(line.find(':'), line.size());
            const std::string_view key = trimmed(line.substr(0, colon)),
                                   v = trimmed(line.substr(std::min(colon + 1, line.size())));
            if (key == "color") r.color = readColor(v);
            if (key == "font-weight") r.bold = v == "bold";
            if (key == "font-style") r.italic = v == "italic";
            if (key == "text-decoration") r.underline = v == "underline";
            if (key == "font-size") r.size = std::max(1.f, readSize(v));
            if (key == "leading") r.leading = readSize(v);
            if (key == "margin-left") r.margin = readSize(v);
            if (key == "font-family")
                r.font = v == "monospace" ? Font::Mono : v == "sans-serif" ? Font::Sans : Font::Display;
            if (key == "text-align")
                r.align = v == "center" ? Align::Center : v == "right" ? Align::Right : Align::Left;
            body.remove_prefix(std::min(end + 1, body.size()));
        }
        rules_.push_back(std::move(r));
        css.remove_prefix(close + 1);
    }
}
const StyleSheet::Rule* StyleSheet::tag(std::string_view name) const {
    for (const Rule& r : rules_)
        if (same(r.name, name)) return &r;
    return nullptr;
}
const StyleSheet::Rule* StyleSheet::styleClass(std::string_view name) const {
    for (const Rule& r : rules_)
        if (r.name.starts_with('.') && !name.empty() && r.name.compare(1, r.name.npos, name) == 0) return &r;
    return nullptr;
}

}  // namespace platform
