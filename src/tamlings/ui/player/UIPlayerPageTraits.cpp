/*
 * Shows the player's traits as rows of two buttons with a rank badge between them, and lets the
 * player choose, buy or reset them. load() asks the server for the traits, and its answer leads to
 * fill(), which rebuilds the rows from G::player->talents and puts the reset control below them.
 * Buttons, hints and press() all apply stateOf() to the same shared pair and trait, so that look,
 * wording and action agree. The player's talents change in the callbacks of a purchase or a
 * request, not at the click itself.
 */
#include "tamlings/ui/player/UIPlayerPageTraits.h"
#include "core/console/Console.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/scrollbar/UIScrollbar.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

namespace {

// The order matters: look() uses these values as indexes into its table of frames, so Learned
// takes the first entry and Locked the fourth. A new state needs an entry at the same position
// there.
enum TraitState : uint8_t {
    Learned,
    Open,    // free to choose
    Passed,  // the other trait of this rank has been chosen
    Locked   // the player's rank is too low
};
// Being learned is tested first, because a trait can also be bought below its rank: an assigned
// trait in a pair that is not unlocked still gives Learned. Among the others, an unlocked pair
// with 1 point gives Open, and with 0 points Passed.
TraitState stateOf(const TalentPair& pair, const Talent& trait) {
    if (trait.assigned) return Learned;
    if (!pair.unlocked) return Locked;
    return pair.points > 0 ? Open : Passed;
}
// Looks the trait up in a fixed table, so "heal" gives "/game/assets/items/potion_health_1.png".
// An identifier without an entry gives an empty path, so a new trait needs a row here to get a
// picture.
std::string pictureOf(const std::string& trait) {
    static constexpr std::pair<const char*, const char*> pictures[] = {
        {"speed1", "relic_boots"},  {"heal", "potion_health_1"}, {"teleport", "item_compass"},
        {"virtue", "relic_medal"},  {"gold", "relic_crown"},     {"gems", "relic_prism"},
        {"capture", "relic_glove"}, {"valor", "relic_bracelet"}};
    for (const auto& [name, picture] : pictures)
        if (trait == name) return "/game/assets/items/" + std::string(picture) + ".png";
    return {};
}

// One half of a pair. It keeps references to the pair and the trait instead of a copy of their
// state, and look() works the state out anew at each call.
class UIPlayerTraitButton : public core::UIBitmapButton {
public:
    UIPlayerTraitButton(const Ref<TalentPair>& pair, int which) : pair_(pair), trait_(pair->talents[which]) {
        // The two halves mirror each other across the width of 189: the picture is centered at 30
        // or 159, the text begins at 60 or ends at 129, and the tick sits at 12 or 177. Change
        // both numbers of a pair together.
        const bool left = which == 0;
        face->frame("ContentBGDark", left ? 8 : 137, 7, 44, 42);
        picture_ = face->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 36, .maxHeight = 36}),
                             left ? 30 : 159, 28);
        picture_->path = pictureOf(trait_->identifier);
        const float x = left ? 60 : 129;
        const Align align = left ? Align::Left : Align::Right;
        name_ = face->text(trait_->name, x, 17, 15, White, align);
        name_->maxWidth = 104;
        description_ = face->paragraph(trait_->description, x, 38, 112, 10, Cream, align);
        description_->maxHeight = 26;
        tick_ = face->icon("CheckmarkGreenLarge", left ? 12 : 177, 8, core::Middle, 0.6f);
        // press() has no branch of its own for a learned trait and would go on to the purchase, so
        // this condition has to cover that state.
        offWhile = [this] { return trait_->assigned; };
    }

protected:
    void look(State state) override {
        static constexpr const char* frames[] = {"ButtonBGYellow", "ButtonBGLightGreen",
                                                 "ButtonBGDarkLightBlue", "ContentBGDark"};
        const TraitState now = stateOf(*pair_, *trait_);
        // The frame is replaced only when the state has changed, while the colors below are set at
        // each call. shown_ starts at -1, which equals no state, so the first call sets a frame in
        // any case.
        if (shown_ != now) {
            const auto picture = stretched(frames[now], 189, 58);
            setPicture(picture, nullptr, nullptr, picture);
            shown_ = now;
        }
        // Passed and Locked are dimmed alike, although press() still offers both for sale.
        const bool lit = now == Learned || now == Open;
        picture_->color = lit ? ColorTransform{} : ColorTransform{0.6f, 0.7f, 0.8f};
        name_->style.color = lit ? White : Faint;
        description_->style.color = lit ? Cream : Faint;
        tick_->visible = now == Learned;
        UIBitmapButton::look(state);
    }

private:
    const Ref<TalentPair> pair_;
    const Ref<Talent> trait_;
    int shown_ = -1;  // the state that the frame shows
    Ref<Picture> tick_;
    Ref<ContentPicture> picture_;
    Ref<core::Text> name_, description_;
};

}  // namespace

UIPlayerPageTraits::UIPlayerPageTraits()
    : UIPlayerPage(478, 428), list_(sheet->put(make<core::Panel>(), 42, 70)) {
    addBadge(241);
    sheet->plain("You may choose ONE Player Trait in each tier.", 241, 53, 10, Slate, Align::Center);
}
// fill() is called only from `ok`, so a failed request leaves the list as it was.
void UIPlayerPageTraits::load() {
    ask(this, "/talents/get/",
        {.lock = sheet.get(),
         .fills = true,
         .failText = "An error occurred when retrieving your traits.",
         .ok = [this](const Value&) { fill(); },
         .answer = TamlingsWebResponseType::PLAYER_TALENTS});
}
// Empties the list first, so that a new answer replaces the rows. y grows by 88 with each pair and
// ends as the place of the reset control: three pairs put it at 264. Without pairs it stays 0 and
// the control is left out.
void UIPlayerPageTraits::fill() {
    list_->removeAll();
    float y = 0;
    for (const Ref<TalentPair>& pair : G::player->talents.sorted()) {
        const auto row = list_->put(make<core::Panel>(), 0, y);
        addTrait(*row, pair, 0);
        addTrait(*row, pair, 1);
        // Put after both buttons so that it lies on top: it starts at 177, while the left button
        // reaches to 189.
        const auto badge = row->put(make<core::Panel>(), 177, 16);
        badge->icon("RankBGSmall", 0, 0, core::Corner);
        badge->text(std::to_string(pair->rank), 13.5f, 15, 12, White)->style.outlineColor = badgeOutline;
        // Holds plain pointers, because this function is stored in the pair's own signal and a Ref
        // to the pair would keep the pair alive through itself. The signal reports later changes
        // only, hence the direct call below for the first color.
        const auto darken = [badge = badge.get(), pair = pair.get()] {
            badge->color = pair->unlocked ? ColorTransform{} : ColorTransform{0.7f, 0.7f, 0.7f, 0.9f};
        };
        pair->signalUpdated.add(badge.get(), darken);
        darken();
        TooltipManager::addTooltip(badge.get(), [pair = pair.get()] {
            return pair->unlocked ? "" : "Tier unlocks at Rank " + std::to_string(pair->rank);
        });
        y += 88;
    }
    if (y > 0) addReset(y);
    sheet->put(make<UIScrollbar>(334), 438, 50)->linkContent(list_, 381, 343);
}
// Each button is 189 wide, so the left one covers 0 to 189 and the right one 192 to 381.
void UIPlayerPageTraits::addTrait(core::Panel& row, const Ref<TalentPair>& pair, int which) {
    const Ref<Talent> trait = pair->talents[which];
    const float x = which ? 192 : 0;
    // Sticks out below the trait under the pointer, and says what a click does.
    const auto hint = row.put(make<core::Panel>(), x + 14, 26);
    hint->frame("ContentBGDark3Corner", 0, 0, 161, 38);
    hint->text(
            [pair = pair.get(), trait = trait.get()] {
                // Passed and Locked share the default text, just as press() sends both to the
                // purchase.
                switch (stateOf(*pair, *trait)) {
                    case Learned:
                        return std::string("Already Learned");
                    case Open:
                        return "Choose " + trait->name;
                    default:
                        return std::string("Tap to Buy for $0.99");
                }
            },
            80, 23, 13, Fresh)
        ->maxWidth = 146;
    // Even at rest the hint reaches below the button, since 26 + 38 is 64 and the button is 58
    // high, so it must be hidden until the pointer comes. Lowered to 46 it ends at 84, still
    // within the 88 of its row.
    hint->visible = false;
    const auto button = row.put(make<UIPlayerTraitButton>(pair, which), x, 0);
    button->on(Over, this, [hint = hint.get()] {
        hint->visible = true;
        tween(hint, 0.15, {.y = 46});
    });
    // The tween in Over names only its target, 46, so the starting place has to be restored here.
    const auto hide = [hint = hint.get()] {
        hint->visible = false;
        hint->y = 26;
    };
    button->on(Out, this, hide);
    pressTwice(*button, this, [this, pair, which, hide] {
        hide();  // the store may take a while
        press(pair, which);
    });
}

// Only an Open trait is free. The callbacks hold their own references to pair and trait, because
// they may run after this page and its buttons are gone.
void UIPlayerPageTraits::press(const Ref<TalentPair>& pair, int which) {
    const Ref<Talent> trait = pair->talents[which];
    if (stateOf(*pair, *trait) != Open) {
        // The purchase belongs to the player, so it counts even if this page is closed.
        return Purchaser::inAppPurchase("trait_" + trait->identifier, G::player.get(), [pair, trait] {
            G::player->addTalent(trait->identifier);
            trait->update(Value().set("assigned", true));
            pair->signalUpdated.emit();
        });
    }
    question(this, "Are you sure you want to choose " + trait->name + "?", "Confirm", [this, trait] {
        // The player learns it even if the profile is closed meanwhile.
        ask(G::player.get(), commandPath("/player_flash/talents", {trait->identifier}),
            {.lock = this,
             .failText = "An error occurred when attempting to choose this trait.",
             .ok = [trait] { G::player->addTalent(trait->identifier); }});
    });
}

// ---- the reset

static std::string untilReset() {
    // The time comes in milliseconds and is cut down to whole hours: 183,600,000 gives 183,600
    // seconds, which is 2 days with 10,800 seconds left, so "2 days and 3 hours". Parts that are
    // zero are dropped, so 86,400,000 reads "1 day".
    const int64_t seconds = G::player->timeUntilTraitReset / 1000;
    const int64_t days = seconds / 86'400, hours = seconds % 86'400 / 3600;
    std::string text = "You may reset Traits again in ";
    if (days) text += std::to_string(days) + (days == 1 ? " day" : " days");
    if (days && hours) text += " and ";
    if (hours) text += std::to_string(hours) + (hours == 1 ? " hour" : " hours");
    return days || hours ? text : text + "less than an hour";
}
// While there is time to wait, a text takes the place of the button. It is worked out once for
// each fill() and does not count down.
void UIPlayerPageTraits::addReset(float y) {
    if (G::player->timeUntilTraitReset > 0) {
        list_->plain(untilReset(), 190, y + 15, 13, Slate, Align::Center);
        return;
    }
    const auto button = list_->put(
        make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 90, 30, "Reset Traits", 13.f), 145, y);
    button->inverted = true;
    button->on(Click, this, [this, button = button.get()] {
        core::PopupWindowManager::addPopups(make<Confirmation>(
            "Are you sure you want to reset your traits? Purchased traits will NOT be refunded.", this,
            Confirmation::Choice{.title = "Reset?",
                                 .confirm = "Yes",
                                 .cancel = "No",
                                 .confirmed =
                                     [this, button] {
                                         // `instant` makes this run with the click, so the button
                                         // is hidden before the request goes out and cannot be
                                         // pressed again meanwhile.
                                         button->visible = false;
                                         reset();
                                     },
                                 .instant = true}));
    });
}
// Asked on behalf of the player, as in press(), so the talents are reset even if the page closes
// before the answer. A failure leaves them untouched.
void UIPlayerPageTraits::reset() {
    ask(G::player.get(), "/talents/reset",
        {.lock = this,
         .failText = "Sorry, something went wrong. Your traits were not reset.",
         .failTitle = "Reset Error",
         .ok = [](const Value& answer) {
             core::Console::log("Success: " + escapeHtml(toJson(answer)));
             G::player->resetTalents();
             notice("Your traits were reset!", "Reset Success");
         }});
}

}  // namespace tamlings
