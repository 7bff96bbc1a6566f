/*
 * Shows two bands, the player's and the opponent's, that slide in from opposite sides while a
 * fight loads. Each panel builds its picture once in its constructor; after that update() passes
 * progress to the right panel, which moves its bar and turns to READY at 1. The cancel button only
 * emits an event, and the screen stays until its owner calls remove(), which plays the way out and
 * takes it off the stage. Positions count from the middle of the screen.
 */
#include "tamlings/battle/hud/BattleArenaLoadScreen.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/display/TamlingSprite.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/screens/ProgressBar.h"

namespace tamlings::battle {

using core::StageProxy;

constexpr float far = 4000, home = 658;  // where the bands start, and where they stop, from the middle
constexpr float beyond = 1000;           // how far they go on, for the widest screens

// A band with a slanted end: the creature, the name, and how far its side has loaded.
class BattleArenaPanel : public core::Panel {
public:
    // When known is false, the creature, name and portrait are replaced by blanks. The level and
    // the team are shown only for our own side.
    BattleArenaPanel(const TamlingsPlayer& who, bool ours, bool known) {
        const auto& team = who.tamlingsNew.active();
        const auto band = icon(ours ? "BALoadPlayerPanel" : "BALoadFoePanel", 0, 0, core::Corner)->bitmap;
        const int wide = band->width(), high = band->height();
        // Stretches the outermost column of pixels, 1 wide, to 1000, so the band goes on past its
        // picture: to the left for ours, to the right for the other.
        const auto further = put(make<Picture>(band->part({ours ? 0 : wide - 1, 0, 1, high})),
                                 ours ? -beyond : float(wide), 0);
        further->scaleX = beyond;
        further->smooth = false;
        if (known && !team.empty()) {
            const auto first = put(make<TamlingSprite>(0.f, 232.f), ours ? 238 : 430, 168);
            first->init(team[0], ours);
        } else
            icon("DefaultTamlingBack", 430, 168, core::Foot, 0.9f)->color =
                ColorTransform{0.55f, 0.45f, 0.6f};

        const float left = ours ? 350 : 152;
        const auto name = text(known ? who.name : "???????", left, ours ? 34 : 66, 32, White, Align::Left);
        name->maxWidth = ours ? 250 : 164;  // beside the creature
        if (ours) {
            // Measured after maxWidth is set, so that the badge follows the name as it is really
            // shown.
            const float badge = left + name->width() + 18;
            icon("RankBGSmall", badge, 34);
            text(std::to_string(who.level), badge, 35, 13, White);
            for (size_t i = 0; i < team.size() && i < size_t(TamlingsPlayer::teamSlots); ++i)
                put(make<UIFightResultsTamlingAvatar>(), 350 + 48 * float(i), 62)->init(team[i]);
        } else {
            const auto friendly = put(make<Portrait>(), 80, 37);
            friendly->init(known ? who.avatar : "unknown");
        }
        bar_ = put(make<ProgressBar>(236.f, 28.f), ours ? 350 : 80, 118);
        status_ = text("LOADING", bar_->x + 118, 132, 17, White);
        // An NPC has nothing to wait for and is READY at once. This stands last because update()
        // needs bar_ and status_.
        if (!who.isNPC)
            bob_ = tween(status_, 0.4, {.x = status_->x + 15},
                         {.ease = Ease::SineOut, .repeat = -1, .back = true});
        else
            update(1);
    }
    void update(float progress) {
        // Progress only goes up. A lower or repeated value is dropped, so the change to READY
        // happens once.
        if (progress <= progress_) return;
        progress_ = progress;
        tween(bar_, progress < 1 ? 0.2 : 0, {{&bar_->part, progress}});
        if (progress < 1) return;
        status_->text = "READY";
        bar_->fill = ProgressBar::Green;
        // Brings the text back from wherever the bobbing had taken it. For an NPC it never moved.
        if (bob_) tween(status_, 0.5, {.x = bar_->x + 118});
    }

private:
    struct Portrait : AvatarTile {  // a person's, or a blank one
        Portrait() : AvatarTile("TamlingBG", 56, 57, {3, 3, 50, 50}) {}
        void init(std::string url) { url_ = std::move(url); }
        void show() override { setPortrait(url_, url_ != "unknown"); }
        std::string url_;
    };
    Ref<ProgressBar> bar_;
    Ref<core::Text> status_;
    Ref<Tween> bob_;
    float progress_ = 0;  // the bar follows it
};

BattleArenaLoadScreen::BattleArenaLoadScreen(const TamlingsPlayer& player, const TamlingsPlayer& enemy,
                                             bool duel)
    : dark_(add(make<Box>(0.f, 0.f, Color(0xff000000)))) {
    // Keeps the box over the whole screen, with its corner half a screen up and left of the
    // middle: a width of 1000 puts x at -500.
    const auto cover = [this] {
        dark_->w = StageProxy::width();
        dark_->h = StageProxy::height();
        dark_->x = -std::floor(dark_->w / 2);
        dark_->y = -std::floor(dark_->h / 2);
    };
    StageProxy::resized.add(this, cover);
    // The signal tells only of later changes, so the first size is set by hand.
    cover();
    // Ours starts on the right and the other on the left, so they cross on the way to their
    // places, ours above.
    player_ = put(make<BattleArenaPanel>(player, true, true), far, -188);
    enemy_ = put(make<BattleArenaPanel>(enemy, false, duel), -far, 12);
    cancel_ = put(make<UILabelButtonNew>(UILabelButtonNew::RED, 140, 40, "CANCEL", 20), -70, 250);
    cancel_->label->y -= 1;
    cancel_->on(Click, this, [this] {
        TamlingsFightEvent event;
        emit(TamlingsFightEvent::BATTLE_ARENA_MATCH_CANCELED, event);
    });
    versus_ = put(make<core::Panel>(), 0, 0);
    versus_->icon("VSIcon", 0, 0, core::Middle, 1.25f);

    dark_->alpha = 0;
    // The entrance goes in steps: our band at 0 seconds, the other at 0.25, the versus sign at
    // 0.75 and the cancel button at 1.25.
    tween(dark_, 0.2, {.alpha = 0.7f}, {.ease = Ease::Linear});
    tween(player_, 0.5, {.x = -home}, {.ease = Ease::StrongOut});
    tween(enemy_, 0.5, {.x = -2}, {.ease = Ease::StrongOut, .delay = 0.25f});
    versus_->alpha = cancel_->alpha = 0;
    // Hidden as well as transparent, so that it takes no clicks before its fade begins.
    cancel_->visible = false;
    tween(cancel_, 0.5, {.fade = 1}, {.ease = Ease::Linear, .delay = 1.25f});
    versus_->scaleX = versus_->scaleY = 3;
    tween(versus_, 0.5, {.scale = 1, .alpha = 1}, {.ease = Ease::StrongOut, .delay = 0.75f});
}
void BattleArenaLoadScreen::update(float progress, bool isPlayer) {
    (isPlayer ? player_ : enemy_)->update(progress);
}
void BattleArenaLoadScreen::remove() {
    // Further calls do nothing, so the way out plays once.
    if (!std::exchange(leaving_, true)) leave();
}
Script BattleArenaLoadScreen::leave() {
    // Keeps the cancel button from being clicked while it fades.
    pointerChildren = false;
    tween(player_, 0.5, {.x = far}, {.ease = Ease::StrongIn});
    tween(enemy_, 0.5, {.x = -far}, {.ease = Ease::StrongIn});
    tween(versus_, 0.5, {.scale = 3, .alpha = 0}, {.ease = Ease::Linear});
    tween(cancel_, 0.5, {.fade = 0}, {.ease = Ease::Linear});
    tween(dark_, 0.5, {.alpha = 0}, {.ease = Ease::Linear});
    // As long as the tweens above, which all take 0.5; change them together, or the screen goes
    // too early or lingers.
    co_await seconds(0.5);
    removeFromParent();
}

}  // namespace tamlings::battle
