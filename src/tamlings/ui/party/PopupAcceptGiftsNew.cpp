/*
 * Turns a list of gift channels into a column of rows, adding an empty row for each usual kind
 * that the list lacks. A row finds its wording and icon by channel name in one table, and gets a
 * button only if its count is above zero. Pressing the button redraws the row as empty and reports
 * the channel through a JavaScript call. Closing the window tells the rest of the game that the
 * player's data is in doubt.
 */
#include "tamlings/ui/party/PopupAcceptGiftsNew.h"
#include <algorithm>
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/Purchaser.h"

namespace tamlings {
namespace {

struct Kind {
    std::string_view channel;
    const char *description, *label, *icon;
};
// The first five are always listed, the others only if there are such gifts.
constexpr Kind kinds[] = {{"neighbor", "Teammate Request", "Accept", "AcceptGiftsIconNeighbor"},
                          {"heal", "Heal", "Accept", "AcceptGiftsIconHeal"},
                          {"virtue", "Virtue", "Accept", "WorldVirtueIcon"},
                          {"daily_chest", "Item Chest", "Open", "AcceptGiftsIconItemChest"},
                          {"daily_item", "Item", "Accept", "AcceptGiftsIconItem"},
                          {"daily_gems", "Gem Chest", "Open", "AcceptGiftsIconGemChest"}};
// Counts from the start of kinds, so the order of that table matters: a new kind that should
// always have a row must stand among the first ones, and this number must grow with it.
constexpr size_t always = 5;
constexpr float pale = 0.3f;  // alpha of rows that brought nothing, or are accepted

const Kind& kindOf(std::string_view channel) {
    // Static, because a reference to it is returned.
    static constexpr Kind unknown{"", "Gift", "Accept", "AcceptGiftsIconItem"};
    const auto* found = std::find_if(std::begin(kinds), std::end(kinds),
                                     [&](const Kind& kind) { return kind.channel == channel; });
    return found == std::end(kinds) ? unknown : *found;
}

// "Heals!", "Item Chest", "Virtue"
std::string inWords(const Value& channel, int count) {
    const std::string name = channel["channel"].toText();
    std::string words = channel["description"].toText(kindOf(name).description);
    // Zero takes the plural too: 0 and 2 heals give "Heals!", 1 gives "Heal!".
    if (count != 1 && name != "virtue") words += "s";
    if (name == "heal") words += "!";
    return words;
}

// Each creature takes 56 pixels, and the text gets what is left: three creatures move x from 17 to
// 185, so the text starts at 193 and may be 225 wide.
Ref<core::Panel> healed(const Value& tamlings) {
    auto strip = make<core::Panel>();
    strip->frame("ContentBGDark", 7, 0, 417, 62);
    float x = 17;
    for (const Value& tamling : tamlings.items()) {
        strip->frame("TamlingBG", x, 6, 46, 46);
        strip
            ->put(
                make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner, .width = 40, .height = 40}),
                x + 3, 9)
            ->path = Tamling(tamling).spriteAvatar;
        strip->icon("IconHealthHigh", x + 32, 35, core::Corner, 0.9f);
        x += 56;
    }
    strip->text("are well again!", x + 8, 29, 16, Fresh, Align::Left)->maxWidth = 410 - x;
    return strip;
}

}  // namespace

PopupAcceptGiftsPanel::PopupAcceptGiftsPanel(const Value& channel)
    : channel_(channel), name_(channel["channel"].toText()) {
    const bool any = channel["count"].toInt() > 0;
    // Lies above the row's own origin; above() makes the window leave these 58 pixels free.
    if (name_ == "heal") frame("ContentBGDark", 7, -58, 417, 62)->alpha = pale;  // also while nobody is in it
    if (any && channel["tamlings"].size() > 0) healed_ = put(healed(channel["tamlings"]), 0, -58);
    row_ = add(make<core::Panel>());
    draw(std::max(0, channel["count"].toInt()));
    if (!any) {
        row_->alpha = pale;
        return;
    }
    // A child of the panel and not of row_, so that draw() can empty row_ without losing the
    // button.
    button_ = put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 124, 30, kindOf(name_).label, 15.f),
                  299, 9);
    button_->on(Click, this, [this] { accept(); });
}
void PopupAcceptGiftsPanel::draw(int count) {
    row_->removeAll();
    row_->frame("ButtonBGLightBlue", 0, 0, 431, 49);
    row_->icon(kindOf(name_).icon, 28, 23, core::Middle, 0.92f);
    float x = 58;
    // Each piece of text starts where the one before it ends, and the last is limited so that it
    // stays left of the button at 299.
    if (name_ != "neighbor") x += row_->plain("You've received", x, 23, 14)->width() + 8;
    x += row_->text(std::to_string(count), x, 23, 18, White, Align::Left)->width() + 8;
    row_->plain(inWords(channel_, count), x, 23, 16)->maxWidth = 292 - x;
}
void PopupAcceptGiftsPanel::accept() {
    // Hidden first, so that the same gift cannot be accepted twice from this row.
    button_->visible = false;
    draw(0);
    tween(row_, 0.2, {.alpha = pale});
    if (healed_) tween(healed_, 0.2, {.fade = 0});
    Purchaser::callJavascript("AcceptChannel", {name_});
}

PopupAcceptGiftsNew::PopupAcceptGiftsNew(const Value& channels)
    : ScreenWindow("Welcome Back", 458, 516, {.letters = 22}) {
    text("Here's what happened while you were away:", 229, 71, 15, White);
    // A copy, since rows are added to it. Added ones hold only a channel name and follow the given
    // ones in table order.
    std::vector<Value> told = channels.items();
    for (size_t i = 0; i < always; ++i) {
        const auto same = [&](const Value& row) { return row["channel"].text() == kinds[i].channel; };
        if (std::ranges::none_of(told, same))
            told.push_back(Value().set("channel", std::string(kinds[i].channel)));
    }
    float y = 98;
    for (const Value& channel : told) {
        const auto row = make<PopupAcceptGiftsPanel>(channel);
        // The gap comes before the row: if the heal row is first, y goes from 98 to 156, and the
        // next row stands at 215.
        y += row->above();
        put(row, 13, y);
        y += 59;
    }
}
// Only the server knows what the gifts have changed, even if none was accepted.
void PopupAcceptGiftsNew::onClosed() {
    TamlingsGlobals::player->signalDoubted.emit();
    ScreenWindow::onClosed();
}

}  // namespace tamlings
