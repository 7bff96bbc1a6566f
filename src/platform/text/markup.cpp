/*
 * Turns a small part of HTML and CSS into text blocks with styled spans. Parser::run() cuts the
 * html into tags, entities and plain text. read() keeps a stack of open tags with the look each
 * has inherited, and add() appends text to the block being built, with spans for what differs from
 * the base style. At the borders of a block, finish() stores the present one and begin() starts
 * the next from the stack, so the stack has to be changed between the two. StyleSheet supplies the
 * rules read() looks up, and markup() joins the blocks into one text.
 */
#include "platform/text/markup.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include "platform/text/letters.h"

namespace platform {
namespace {

// Touches ASCII letters alone, so the bytes of longer UTF-8 letters stay as they are.
char small(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }
bool same(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return small(x) == small(y); });
}

std::optional<Color> readColor(std::string_view text) {  // #ffcc00, #fc0 or 0xffcc00
    // Asked before the # is cut off, since the short form needs it: 0xfc0 is read as the plain
    // number 0x000fc0.
    const bool brief = text.size() == 4 && text[0] == '#';
    if (text.starts_with('#'))
        text.remove_prefix(1);
    else if (text.starts_with("0x"))
        text.remove_prefix(2);
    uint32_t number = 0;
    // Reading stops at the first character that is no hex digit. No digit at the start, or a
    // number beyond 32 bits, gives no color.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
    if (error != std::errc() || end == text.data()) return {};
    // For #fc0 the digits of 0xfc0 are spread to 0x0f0c00, and times 0x11 doubles them to
    // 0xffcc00.
    if (brief) number = ((number & 0xf00) << 8 | (number & 0xf0) << 4 | (number & 0xf)) * 0x11;
    return Color(0xff000000u | (number & 0xffffff));
}
// A unit after the number is ignored, so 12px gives 12. Text that is no number leaves the 0, and
// infinity becomes 0 as well.
float readSize(std::string_view text) {
    float size = 0;
    std::from_chars(text.data(), text.data() + text.size(), size);
    return std::isfinite(size) ? std::clamp(size, -200.f, 200.f) : 0;
}

// Takes what stands between < and >. Its parts are views into that text, which has to outlive the
// tag.
struct Tag {
    std::string_view name, rest;
    bool closes;
    explicit Tag(std::string_view text) : closes(text.starts_with('/')) {
        if (closes) text.remove_prefix(1);
        // A slash ends the name too, so <br/> and <br> have the same name.
        const size_t end = std::min(text.find_first_of(" \t\r\n/"), text.size());
        name = text.substr(0, end);
        rest = text.substr(end);
    }
    bool is(std::initializer_list<std::string_view> names) const {
        return std::any_of(names.begin(), names.end(), [this](auto n) { return same(n, name); });
    }
    // The value of name=value, with any quotes or none.
    std::string_view attribute(std::string_view wanted) const {
        // A key is whatever stands between the last value and the next =, so it may begin with
        // words that have no value.
        for (std::string_view left = rest;;) {
            const size_t sign = left.find('=');
            if (sign == left.npos) return {};
            const std::string_view key = trimmed(left.substr(0, sign));
            left = left.substr(std::min(left.find_first_not_of(" \t\r\n", sign + 1), left.size()));
            const bool quoted = !left.empty() && (left[0] == '"' || left[0] == '\'');
            // A quoted value runs to the same kind of quote, so it may hold blanks, = and the
            // other quote. If the closing quote is absent, it runs to the end of the tag.
            const size_t end =
                std::min(quoted ? left.find(left[0], 1) : left.find_first_of(" \t\r\n"), left.size());
            const std::string_view value = left.substr(quoted, end - quoted);
            // Only the end of the key has to match, after a blank: "big color" answers to color,
            // but "bgcolor" does not.
            if (key.size() >= wanted.size() && same(key.substr(key.size() - wanted.size()), wanted) &&
                (key.size() == wanted.size() || uint8_t(key[key.size() - wanted.size() - 1]) <= ' '))
                return value;
            left = left.substr(std::min(end + quoted, left.size()));
        }
    }
};

// Reads "&lt;" and the like; 0 where there is none.
uint32_t entity(std::string_view text, size_t& length) {
    // The semicolon has to be among the first 12 bytes, so a lone & in a long text costs no long
    // search.
    const size_t end = text.substr(0, 12).find(';');
    if (end == text.npos) return 0;
    length = end + 1;
    const std::string_view name = text.substr(1, end - 1);
    static constexpr std::pair<std::string_view, uint32_t> names[] = {
        {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}, {"nbsp", ' '}};
    for (auto& [known, letter] : names)
        if (known == name) return letter;
    // Numbers come as &#65; or &#x41;, and both give the letter A.
    if (name.size() < 2 || name[0] != '#') return 0;
    const bool hex = small(name[1]) == 'x';
    uint32_t letter = 0;
    const char *from = name.data() + (hex ? 2 : 1), *to = name.data() + name.size();
    const auto [read, error] = std::from_chars(from, to, letter, hex ? 16 : 10);
    // The whole name has to be digits. Control codes, surrogates and numbers past the end of
    // Unicode are refused, and the caller then keeps the & as plain text.
    const bool good = error == std::errc() && read == to && from != to && letter >= ' ' &&
                      letter < 0x110000 && (letter < 0xd800 || letter >= 0xe000);
    return good ? letter : 0;
}

// The look at one depth of the tags. It is copied from the tag around and then changed, so closing
// a tag needs no undoing.
struct Look {
    TextStyle style;
    float margin = 0;
    bool bold = false, italic = false;
    // What the rule leaves open stays as inherited. Margins add up instead: an li of 10 in a div
    // of 5 stands at 15.
    void apply(const StyleSheet::Rule* rule) {
        if (!rule) return;
        style.color = rule->color.value_or(style.color);
        style.size = rule->size.value_or(style.size);
        style.leading = rule->leading.value_or(style.leading);
        style.align = rule->align.value_or(style.align);
        style.font = rule->font.value_or(style.font);
        style.underline = rule->underline.value_or(style.underline);
        bold = rule->bold.value_or(bold);
        italic = rule->italic.value_or(italic);
        margin += rule->margin;
    }
};

// Good for one run: run() moves the blocks out at its end. The sheet, the base style and the html
// are referred to and have to live until then.
class Parser {
public:
    Parser(const StyleSheet& sheet, const TextStyle& base) : sheet_(sheet), base_(base) {
        // The root has no name and counts as a block. It is never closed, so back() and the search
        // in begin() always find something.
        open_.push_back({{}, true, {base}});
        begin(true);
        solid_ = false;
    }
    std::vector<TextBlock> run(std::string_view html) {
        for (size_t i = 0; i < html.size();) {
            const char letter = html[i];
            const char next = i + 1 < html.size() ? small(html[i + 1]) : ' ';
            size_t length = 1;
            // A < before anything else is plain text, as in "a < b", and so is one without a >
            // after it.
            if (letter == '<' && ((next >= 'a' && next <= 'z') || next == '/' || next == '!')) {
                const size_t end = html.find('>', i);
                if (end != html.npos) {
                    read(Tag(html.substr(i + 1, end - i - 1)));
                    i = end + 1;
                    continue;
                }
            } else if (letter == '&') {
                if (const uint32_t code = entity(html.substr(i), length)) {
                    std::string meant;
                    writeLetter(meant, code);
                    add(meant);
                    i += length;
                    continue;
                }
            }
            // The search starts one further on, so a < or & that was not understood goes out as
            // text and the loop still moves on.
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
            // A break counts as content, and its line feed must not be swallowed by add() as the
            // one after a closed block.
            solid_ = true;
            afterBlock_ = false;
            return add("\n");
        }
        const bool block = tag.is({"div", "p", "li"});
        if (!block && !tag.is({"span", "b", "i", "u", "font"})) return;
        if (tag.closes) {
            // The innermost open tag of that name is meant. The root is left out of the search,
            // and a closing tag without a partner does nothing.
            const auto opened = std::find_if(open_.rbegin(), open_.rend() - 1,
                                             [&](const Open& open) { return same(open.name, tag.name); });
            if (opened == open_.rend() - 1) return;
            const auto first = opened.base() - 1;
            // Tags opened inside and still open are closed along with it: in <b><i>x</b>y the y is
            // neither bold nor italic. If one of them is a block, the present block ends too.
            const bool any = std::any_of(first, open_.end(), [](const Open& open) { return open.block; });
            if (any) finish(true);
            open_.erase(first, open_.end());
            if (any) begin(false);
            return;
        }
        // With the root and 64 tags open, a further opening tag is passed over, which keeps the
        // stack short.
        if (open_.size() > 64) return;
        Open open{tag.name, block, open_.back().look};
        if (tag.is({"b"})) open.look.bold = true;
        if (tag.is({"i"})) open.look.italic = true;
        if (tag.is({"u"})) open.look.style.underline = true;
        if (tag.is({"font"}))
            open.look.style.color = readColor(tag.attribute("color")).value_or(open.look.style.color);
        // The order decides who wins: the class over the rule for the tag, and that over the tag's
        // own meaning.
        open.look.apply(sheet_.tag(tag.name));
        open.look.apply(sheet_.styleClass(tag.attribute("class")));
        if (block) finish(true);
        open_.push_back(open);
        if (block) begin(true);
    }

    // With own the block comes from an opening tag and is kept even if it holds just blanks;
    // otherwise it collects what follows a closed one. Size, font, leading, alignment and margin
    // come from the innermost block, not from inline tags.
    void begin(bool own) {
        const auto around = std::find_if(open_.rbegin(), open_.rend(), [](const Open& o) { return o.block; });
        now_ = {{}, {}, around->look.style, around->look.margin};
        now_.style.color = base_.color;  // what differs from the base is in the spans
        now_.style.underline = base_.underline;
        solid_ = own;
        afterBlock_ = !own;
    }
    // White space between blocks makes no block, and a line break before a block's end makes no further line.
    void finish(bool byTag) {
        std::string& text = now_.text;
        // At the end of a text without any blocks even blanks are kept, so markup(" ") still gives
        // a blank.
        const bool last = !byTag && blocks_.empty();
        if (text.empty() || (!solid_ && !last)) return;
        if (byTag && text.back() == '\n') {
            text.pop_back();
            // The last span may have covered the dropped line feed. It is shortened with the text,
            // and removed if nothing is left of it.
            if (!now_.spans.empty() && now_.spans.back().to > text.size()) {
                now_.spans.back().to = text.size();
                if (now_.spans.back().from == text.size()) now_.spans.pop_back();
            }
        }
        blocks_.push_back(std::move(now_));
    }

    void add(std::string_view text) {
        const Look& look = open_.back().look;
        // The line feed that follows a closing block tag in the source would otherwise begin the
        // next block with an empty line.
        if (afterBlock_ && now_.text.empty() && text.starts_with('\n')) text.remove_prefix(1);
        const size_t from = now_.text.size();
        for (char c : text)
            if (c != '\r') now_.text += c;
        solid_ = solid_ || text.find_first_not_of(" \t\r\n") != text.npos;
        if (from == now_.text.size()) return;
        // Offsets are bytes in the text of this block, counted after carriage returns are dropped.
        // A color equal to that of the base is written as 0.
        const TextSpan span{from,
                            now_.text.size(),
                            look.style.color == base_.color ? Color(0) : look.style.color,
                            look.style.underline && !base_.underline,
                            look.bold,
                            look.italic};
        // A span that differs from the base in nothing is not stored.
        if (span == TextSpan{span.from, span.to}) return;
        if (!now_.spans.empty() && now_.spans.back().to == span.from) {
            // The copy gets the new range so that the comparison sees the look alone. Bold a&amp;b
            // arrives in three pieces and ends as one span from 0 to 3.
            TextSpan before = now_.spans.back();
            before.from = span.from;
            before.to = span.to;
            if (before == span) {  // they look the same: one span for both
                now_.spans.back().to = span.to;
                return;
            }
        }
        now_.spans.push_back(span);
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

// Reads each character of the input once, so the & of an entity just written is not escaped again.
// Quotes are replaced too, so that the text cannot end a quoted attribute.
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

// Keeps text and spans; the style and margin of the blocks are dropped.
Markup markup(std::string_view html) {
    Markup all;
    bool first = true;
    TextStyle plain;
    // Colors read from html are opaque and so never equal 0. Each color named there therefore gets
    // into a span, even if it happens to be that of the label.
    plain.color = 0;
    for (TextBlock& block : textBlocks(html, {}, plain)) {
        if (!first) all.text += '\n';
        first = false;
        for (TextSpan span : block.spans) {
            // Has to happen before the block's text is appended. With "ab" and a bold "cd" the
            // span 0 to 2 becomes 3 to 5, past the line feed.
            span.from += all.text.size();
            span.to += all.text.size();
            all.spans.push_back(span);
        }
        all.text += block.text;
    }
    return all;
}

StyleSheet::StyleSheet(std::string_view css) {
    for (;;) {
        // Without a { the search for } starts at the end and finds nothing, so one test ends the
        // loop for both. A rule that is not closed is dropped.
        const size_t open = css.find('{'), close = css.find('}', std::min(open, css.size()));
        if (close == css.npos) return;
        Rule rule;
        rule.name = trimmed(css.substr(0, open));
        for (std::string_view body = css.substr(open + 1, close - open - 1); !body.empty();) {
            const size_t end = std::min(body.find(';'), body.size());
            const std::string_view line = body.substr(0, end);
            // A line without a colon becomes a key with an empty value, and the last declaration
            // needs no semicolon.
            const size_t colon = std::min(line.find(':'), line.size());
            const std::string_view key = trimmed(line.substr(0, colon));
            const std::string_view value = trimmed(line.substr(std::min(colon + 1, line.size())));
            if (key == "color") rule.color = readColor(value);
            // Any other value sets false rather than nothing, so "normal" switches off an
            // inherited bold. Italic and underline work alike.
            if (key == "font-weight") rule.bold = value == "bold";
            if (key == "font-style") rule.italic = value == "italic";
            if (key == "text-decoration") rule.underline = value == "underline";
            if (key == "font-size") rule.size = std::max(1.f, readSize(value));
            if (key == "leading") rule.leading = readSize(value);
            if (key == "margin-left") rule.margin = readSize(value);
            if (key == "font-family") {
                rule.font = Font::Display;
                if (value == "monospace") rule.font = Font::Mono;
                if (value == "sans-serif") rule.font = Font::Sans;
            }
            if (key == "text-align") {
                rule.align = Align::Left;
                if (value == "center") rule.align = Align::Center;
                if (value == "right") rule.align = Align::Right;
            }
            body.remove_prefix(std::min(end + 1, body.size()));
        }
        rules_.push_back(std::move(rule));
        css.remove_prefix(close + 1);
    }
}
// The first rule of that name wins, and later ones are not merged into it. The pointer leads into
// the sheet and lives no longer than it.
const StyleSheet::Rule* StyleSheet::tag(std::string_view name) const {
    for (const Rule& rule : rules_)
        if (same(rule.name, name)) return &rule;
    return nullptr;
}
// Unlike tags, classes are compared with their case. The whole attribute is taken as one name, so
// class="a b" does not find .a.
const StyleSheet::Rule* StyleSheet::styleClass(std::string_view name) const {
    for (const Rule& rule : rules_)
        if (rule.name.starts_with('.') && !name.empty() && rule.name.compare(1, rule.name.npos, name) == 0)
            return &rule;
    return nullptr;
}

}  // namespace platform
