/*
 * Builds the panels that lie over the world and lets them come and go with the world's holds.
 * Panels sit in groups, each with a mask of holds that sends it away; follow() runs at every
 * change of the holds, settles whether the whole is visible and then compares each group with its
 * mask. Signals about journeys hide the minimap on leaving, and on arrival rebuild it for the new
 * zone and tell the visiting panel who the host is.
 */
#include "tamlings/world/Hud.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/world/UIWorldButtons.h"
#include "tamlings/ui/world/UIWorldCurrencies.h"
#include "tamlings/ui/world/UIWorldNeighbors.h"
#include "tamlings/ui/world/UIWorldNews.h"
#include "tamlings/ui/world/UIWorldQuestLine.h"
#include "tamlings/ui/world/UIWorldTamlingsBar.h"
#include "tamlings/ui/world/UIWorldVirtue.h"
#include "tamlings/ui/world/UIWorldVisiting.h"
#include "tamlings/ui/world/UIWorldWarp.h"
#include "tamlings/ui/world/options/UIWorldOptionsNew.h"

namespace tamlings {
using G = TamlingsGlobals;

static std::vector<Option> options() {
    std::vector<Option> all{Option::Quality, Option::Sound, Option::Music, Option::Interface};
    if (G::isQuillfen)
        for (Option o : {Option::FrameRate, Option::Footsteps, Option::Console}) all.push_back(o);
    if (!G::accounts->numFacebookConnectedAccounts()) all.push_back(Option::Facebook);
    all.push_back(Option::RestorePurchases);
    all.push_back(Option::Help);  // appears under the pointer, where the gear was
    return all;
}

// The reference is to the container and not to the entry in groups_, so it stays valid when later
// groups make the list grow.
Container& Hud::group(uint32_t need) {
    groups_.push_back({add(make<Container>()), need});
    return *groups_.back().panels;
}

Hud::Hud(World& world) : world_(world) {
    // Later panels lie above earlier ones.
    group(World::Panels).add(make<UIWorldTamlingsBar>());
    Container& basics = group(World::Panels | World::Basics);
    basics.add(make<UIWorldVirtue>());
    basics.add(make<UIWorldTamlipedia>());
    Container& extras = group(World::Panels | World::Extras);
    extras.add(make<UIWorldInventory>());
    mapButton_ = extras.add(make<UIWorldMinimap>());
    extras.add(make<UIWorldInviteNeighbors>());
    extras.add(make<UIWorldNeighbors>(G::friends));
    const auto visiting = extras.add(make<UIWorldVisiting>());
    extras.add(make<UIWorldOptionsNew>(options()));
    if (!G::earlyRelease.empty()) extras.add(make<UIEarlyReleaseButton>(G::earlyRelease));
    extras.add(make<UIWorldWarp>());
    group(World::Panels | World::Basics).add(make<UIWorldCurrencies>());
    Container& news = group(World::Panels | World::Extras);
    news.add(make<UIWorldQuestLine>());
    if (G::game == G::GAME_BRINDLE) news.add(make<UIWorldTP>());
    if (G::newsButtonInfo) news_ = news.add(make<UIWorldNews>());

    world.signalHolds().add(this, [this] { follow(); });
    world.signalLeaving.add(this, [this, visiting = visiting.get()](bool toFriend) {
        if (minimap_) minimap_->visible = false;
        // On the way to a friend the panel is left as it is until the arrival names the new host.
        if (!toFriend) visiting->init(nullptr);
    });
    world.signalEntered.add(this, [this, visiting = visiting.get()] {
        loadMiniMap();
        visiting->init(world_.host);
    });
    // A journey that failed has led back.
    world.signalShown.add(this, [this, visiting = visiting.get()] { visiting->init(world_.host); });
    on(AddedToStage, this, [this] {
        stage()->on(TamlingsUIEvent::TOGGLE_MINIMAP_UI, this, [this] {
            if (!minimap_) return;
            minimap_->toggle();
            if (minimap_->visible) core::SoundManager::playSFX(TamlingsAssetPaths::SFX_MAP_OPEN, 100);
        });
    });
    G::runOnEnterFrame.add(this, [this] {
        if (minimap_) minimap_->setMarkerPos(world_.avatar->place());
    });
    // Holds that began before this object was listening sent it no signal, so the first state is
    // taken over here.
    follow();
}
void Hud::showNews() {
    if (news_) news_->show();
}
void Hud::follow() {
    // Read before visible changes below: it tells whether the panels could be seen up to now.
    const bool unseen = !stage() || !visible;
    visible = !world_.held(World::View) || world_.held(World::Panels);  // for a scene they fade away
    pointerChildren = !world_.held(World::Input | World::Extras);
    if (minimap_ && world_.held(World::Panels)) minimap_->visible = false;
    // When the extras have just been released, the flag is still true from the previous call and
    // the groups below slide in. The last line then clears it, so later returns only fade.
    beginner_ |= world_.held(World::Extras);  // still, if they have just been given free
    for (Group& group : groups_) follow(group, unseen);
    beginner_ = world_.held(World::Extras);
}
void Hud::follow(Group& group, bool unseen) {
    // A change of holds that makes no difference to this group ends here, so a running fade is not
    // started again.
    if (group.away == world_.held(group.need)) return;
    group.away = !group.away;
    // A group that leaves does so without a fade if nobody could see it anyway. A group that
    // returns skips the fade only for beginners, who get the slide instead.
    const bool atOnce = group.away ? unseen : beginner_;
    if (!atOnce) {
        tween(group.panels, 0.5, {.fade = group.away ? 0.f : 1.f});
        return;
    }
    // A fade still running would go on changing the values set next.
    stopTweens(group.panels);
    group.panels->alpha = group.away ? 0 : 1;
    group.panels->visible = !group.away;
    if (group.away) return;
    // Beginners see them come in from the edges.
    for (const auto& panel : group.panels->children())
        if (auto* own = dynamic_cast<WorldUI*>(panel.get())) own->slideIn();
}

void Hud::loadMiniMap() {
    // The old map shows the previous zone. If the new zone has no record for one, minimap_ stays
    // null, which is why its other users test it first, and the button is disabled.
    if (minimap_) remove(minimap_);
    minimap_ = nullptr;
    const Value& record = world_.zone()->minimap;
    mapButton_->setDisabled(!record.isObject());
    if (record.isObject()) minimap_ = add(make<TamlingsMiniMap>(record));
}

}  // namespace tamlings
