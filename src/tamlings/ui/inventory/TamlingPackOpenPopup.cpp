/*
 * Plays the opening of a pack: a box waits for a click, bursts, and the creatures won appear one
 * after the other. The constructor first has take() pick them out of the server's messages, then
 * loads the box and the background, after which arrange() sets up the popup. A click on the box
 * starts open(), which calls reveal() for each creature and at last shows the text and the buttons
 * for closing. box_ is null once the box has burst.
 */
#include "tamlings/ui/inventory/TamlingPackOpenPopup.h"
#include "core/managers/AssetRetriever.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/ui/interfaceSound.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

constexpr Color black = 0xff000000;
// The place in this table is the tier, 0 to 5.
static constexpr Color tierColors[] = {black, 0xff626262, 0xff417fe5, 0xff57a708, White, 0xffd124e6};

TamlingPackOpenPopup::TamlingPackOpenPopup(const Value& data) {
    // Comes before the loading, because the answer for the sheet goes through revealed_ and may
    // come at once.
    take(data);
    core::AssetRetriever::getImageAsset(
        contentPath(data["box_sheet"].toText()), this, [this](Ref<const Bitmap> sheet) {
            // The sheet may come after the box has burst.
            if (box_) box_->boxImageLoaded(sheet);
            // The creatures' pictures come while the box hops, or only their names would leap out of it.
            for (const auto& [tamling, tierName] : revealed_)
                core::AssetRetriever::getImageAsset(contentPath(tamling->spriteBack), this, [](auto) {});
        });
    load(data["popup_bg"].toText(), [this](const Rect& ground) { arrange(ground); });
}

void TamlingPackOpenPopup::take(const Value& data) {
    Value others = Value::list();
    for (const Value& m : data["messages"].items()) {
        const Value& reward = m.at(2)["reward"];
        // A message is a list: its type, a flag and its data. Rewards of creatures with a true
        // flag are kept for this popup; the others go on to WebCommandManager in their old order.
        const bool creature = m.at(0).text() == TamlingsWebResponseType::REWARD && m.at(1).toBool() &&
                              reward["type"].text() == "tamling";
        if (!creature) {
            others.add(m);
            continue;
        }
        const Value& about = data["tamlings"].at(reward["id"].toText());
        revealed_.push_back(
            {make<Tamling>(Value()
                               .set("sprite_back", about["evo1_sprite"])
                               .set("evolution_name", about["evo1_name"].toText(reward["name"].toText()))
                               .set("tier", about["tier"])),
             reward["tier_name"].toText()});
    }
    core::WebCommandManager::processMessages(others);
}

void TamlingPackOpenPopup::arrange(const Rect& ground) {
    const auto button = hang(ground, "Close");
    button->on(Click, this, [this] { close(); });
    const auto words =
        text("These Tamlings have been added to your inventory!", 0, ground.bottom() - 30, 16, White);
    words->style.outlineColor = black;
    atLast_ = {button, words, cross(ground)};
    // Hidden until open() has finished, so the popup's own buttons cannot close it halfway.
    for (auto& o : atLast_) o->visible = false;

    add(box_);
    const auto lid =
        put(make<core::UIInvisibleButton>(283, 268), -141, -134);  // even without a picture of the box
    lid->hand = true;
    // Holds a plain pointer, since a Ref to the button inside its own handler would keep it alive
    // for good. It is removed before open(), so that a second click cannot start the script again.
    lid->on(Click, this, [this, lid = lid.get()] {
        lid->removeFromParent();
        open();
    });
}

Script TamlingPackOpenPopup::open() {
    box_->stopAnimation();
    box_->drawBoxFrame(1);
    tween(box_, 0.15, {.scale = 0.8f}, {.ease = Ease::Linear});
    // Starts the sound a little after the box has shrunk and 0.03 seconds before it bursts.
    co_await seconds(0.17);
    core::playInterfaceSound("trainer_rank");
    co_await seconds(0.03);
    co_await tween(box_, 0.7, {.scale = 4, .alpha = 0}, {.ease = Ease::StrongOut});
    remove(box_);
    // Tells the answer for the sheet that there is no box left to fill.
    box_ = nullptr;
    for (int i = 0; i < int(revealed_.size()); ++i) {
        reveal(i);
        // Also waits after the last creature, so with three of them the music and the buttons come
        // 2.4 seconds after the first.
        co_await seconds(0.8);
    }
    core::SoundManager::playSFX("/game/assets/music/arena_achievement.mp3");
    for (auto& o : atLast_) o->visible = true;
}

void TamlingPackOpenPopup::reveal(int place) {
    const int column = place % 3, row = place / 3;
    // Three to a row, with the second row moved right by 130: place 4 is column 1 of row 1 and
    // stands at (130, 160).
    const float x = float(-238 + 238 * column + (row == 1 ? 130 : 0)), y = float(-30 + 190 * row);
    const auto& [tamling, tierName] = revealed_[size_t(place)];
    const auto sprite = put(make<AnimatedTamlingSprite>(228.f, 170.f), x, y);
    sprite->glowIn = sprite->showDead = true;
    // The flag is false for the places right of the middle: column 2, and the one at x = 130.
    sprite->init(tamling, column != 2 && !(column == 1 && row == 1));

    const auto line = [&](const std::string& what, Color color, float down) {
        const Color edge = color == White ? Ink : White;  // white letters would vanish in white
        put(make<core::Text>(
                what,
                TextStyle{
                    .size = 14, .color = color, .outline = 2, .outlineColor = edge, .align = Align::Center}),
            x, y + down)
            ->maxWidth = 228;
    };
    // A tier outside the table gets black letters; the test for negative ones must come before the
    // cast to size_t.
    const bool known = tamling->tier >= 0 && size_t(tamling->tier) < std::size(tierColors);
    line(tamling->evolutionName, black, 10);
    line(tierName, known ? tierColors[tamling->tier] : black, 30);
}

}  // namespace tamlings
