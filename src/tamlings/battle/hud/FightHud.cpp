/*
 * Builds the panels and buttons around a fight and moves them on and off the screen. The
 * constructor leaves the controls disabled and most panels hidden; slideIn() reveals them,
 * enable() and disable() bracket a choice, and slideOut() puts them away again. Horizontal places
 * come from layOut(), which follows the width of the stage, while the slides change only y, so the
 * two do not get in each other's way.
 */
#include "tamlings/battle/hud/FightHud.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings::battle {

using core::StageProxy;

constexpr float away = -150;  // where the panels at the top start, off the screen

static std::vector<Option> fightOptions() {
    std::vector<Option> all{Option::Quality, Option::Sound, Option::Music};
    if (TamlingsGlobals::adminFeaturesAuthorized) all.push_back(Option::Console);
    all.push_back(Option::Help);
    return all;
}

FightHud::FightHud(const Ref<TamlingsPlayer>& mine, const Ref<TamlingsPlayer>& theirs,
                   const FightConfig& config, FightLayer& stage)
    : player(makeSide(*mine, config, stage, {-374, -514})),
      enemy(makeSide(*theirs, config, stage, {317, -514})),
      actionBar(add(make<UIFightActionBar>(mine))),
      tamlipedia(add(make<UIWorldTamlipedia>(-38.f, false))),
      captureButton(make<UIFightCaptureButton>()),
      fleeButton(make<UIFightFleeButton>()),
      options(make<UIWorldOptionsNew>(fightOptions())),
      mayFlee_(!config.battleArena && !config.isZir()),
      playerX_(config.hasSummaries() ? -251 : -292),
      enemyX_(config.hasSummaries() ? 177 : 136) {
    // Both buttons exist even when they are not added, so the tweens, enable() and disable() can
    // use them in any fight without a null check.
    if (!config.battleArena && !config.boss) add(captureButton);
    if (mayFlee_) add(fleeButton);
    add(options);
    for (DisplayObject* panel :
         std::initializer_list<DisplayObject*>{captureButton.get(), fleeButton.get(), options.get()}) {
        panel->alpha = 0;
        panel->visible = false;
    }
    // The bar has no fighter yet, so disableForTutorial() finds no moves and falls back to slot 0.
    if (config.tutorial) {
        actionBar->disableForTutorial();
        tamlipedia->pointerChildren = false;
    }
    disable();
    StageProxy::resized.add(this, [this] { layOut(); });
    layOut();
}
// The relic slots become children of the stage's layer, not of this container, which is why
// slideOut() has to remove them itself.
FightHud::Side FightHud::makeSide(const TamlingsPlayer& who, const FightConfig& config, FightLayer& stage,
                                  Point relics) {
    Side side;
    side.relics = stage.tamlingLayer->add(make<UIFightRelicSlots>());
    side.relics->x = relics.x;
    side.relics->y = relics.y;
    if (config.hasSummaries()) side.summary = add(make<UIFightPlayerSummary>(who));
    side.queue = add(make<UIFightTamlingsQueue>(who, config));
    for (DisplayObject* panel : std::initializer_list<DisplayObject*>{side.summary.get(), side.queue.get()}) {
        if (!panel) continue;
        panel->y = away;
        panel->visible = false;
    }
    return side;
}
// On a stage 1001 wide the middle is 500, a whole pixel. With summaries the queues stand at 249
// and 677, and the summaries 82 further left, at 167 and 595.
void FightHud::layOut() {
    const float middle = std::floor(StageProxy::width() / 2);
    player.queue->x = middle + playerX_;
    enemy.queue->x = middle + enemyX_;
    for (Side* side : {&player, &enemy})
        if (side->summary) side->summary->x = side->queue->x - 82;
}

void FightHud::slideIn() {
    // toggle() would close a panel that is already open, hence the test.
    if (!actionBar->isOpen()) actionBar->toggle();
    if (!tamlipedia->isOpen()) tamlipedia->toggle();
    for (Side* side : {&player, &enemy}) {
        side->queue->visible = true;
        tween(side->queue, 0.4, {.y = 4}, {.ease = Ease::StrongOut, .whole = true});
        if (!side->summary) continue;
        side->summary->visible = true;
        tween(side->summary, 0.4, {.y = 6}, {.ease = Ease::StrongOut, .whole = true});
    }
    tween(fleeButton, 0.25, {.fade = 1});
    tween(captureButton, 0.4, {.fade = 1});
    tween(options, 0.4, {.fade = 1});
}
void FightHud::slideOut() {
    disable();
    options->pointerChildren = false;
    if (actionBar->isOpen()) actionBar->toggle();
    if (tamlipedia->isOpen()) tamlipedia->toggle();
    for (Side* side : {&player, &enemy}) {
        side->relics->removeFromParent();
        for (DisplayObject* panel :
             std::initializer_list<DisplayObject*>{side->queue.get(), side->summary.get()})
            if (panel)
                tween(panel, 0.4, {.y = away}, {.ease = Ease::StrongIn, .whole = true})->then(panel, [panel] {
                    panel->visible = false;
                });
    }
    tween(captureButton, 0.4, {.fade = 0});
    for (DisplayObject* panel : std::initializer_list<DisplayObject*>{fleeButton.get(), options.get()}) {
        // A fade from slideIn() may still be running and must not go on working on a hidden
        // button.
        stopTweens(panel);
        panel->visible = false;
    }
}

// This also frees the flee button after an earlier letFlee(false), so a ban on fleeing has to be
// set again after each enable().
void FightHud::enable() {
    actionBar->enable();
    captureButton->setDisabled(false);
    fleeButton->setDisabled(false);
}
// Adds the button even where the constructor left it out. With false, it is taken out only in
// those fights; elsewhere it stays in its place, disabled.
void FightHud::letFlee(bool yes) {
    if (yes)
        add(fleeButton);
    else if (!mayFlee_)
        remove(fleeButton);
    fleeButton->setDisabled(!yes);
}
void FightHud::disable() {
    actionBar->disable();
    captureButton->setDisabled(true);
    captureButton->stopFlashing();
    fleeButton->setDisabled(true);
}

}  // namespace tamlings::battle
