#include "tamlings/world/TamlingsWorldMain.h"
#include "core/console/Console.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/world/Appearance.h"
#include "tamlings/world/Companion.h"
#include "tamlings/world/Devtools.h"
#include "tamlings/world/EvolveOffer.h"
#include "tamlings/world/Fights.h"
#include "tamlings/world/Harvest.h"
#include "tamlings/world/Healing.h"
#include "tamlings/world/Hud.h"
#include "tamlings/world/LootDropEntity.h"
#include "tamlings/world/Neighbours.h"
#include "tamlings/world/Talking.h"
#include "tamlings/world/Walking.h"
#include "tamlings/world/ZoneShop.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/Rewards.h"
#include "tamlings/world/Screens.h"
#include "tamlings/world/worldDecorations.h"
#include "tamlings/world/tutorials/MiniTutorial.h"
#include "tamlings/world/tutorials/NewPlayer.h"
#include "tamlings/world/tutorials/Story.h"
#include "tamlings/world/worldSprites.h"

namespace tamlings {
using core::PopupWindowManager;
using G = TamlingsGlobals;

struct TamlingsWorldMain::Parts {
    Ref<Appearance> appearance;
    Ref<Zoning> zoning;
    Ref<Walking> walking;
    Ref<ZoneShop> zoneShop;
    Ref<Talking> talking;
    Ref<Healing> healing;
    Ref<Fights> fights;
    Ref<Harvest> harvest;
    Ref<Neighbours> neighbours;
    Ref<Rewards> rewards;
    Ref<Screens> screens;
    Ref<Hud> hud;
    Ref<Companion> companion;
    Ref<EvolveOffer> offer;
    Ref<NewPlayer> newPlayer;
    Ref<MiniTutorial> miniTutorial;
    Ref<Story> story;
    Ref<Devtools> devtools;
};

TamlingsWorldMain::TamlingsWorldMain() : world(add(make<World>())), parts_(new Parts) {
    registerWorldSprites();
    registerWorldDecorations();
    LootDropEntity::init(*world);

    Parts& p = *parts_;
    p.appearance = make<Appearance>(*world);
    p.zoning = make<Zoning>(*world);
    p.walking = make<Walking>(*world);
    p.zoneShop = make<ZoneShop>(*world, *p.zoning);
    p.talking = make<Talking>(*world, *p.zoneShop);
    p.healing = make<Healing>(*world);
    p.fights = make<Fights>(*world, *p.zoning, *p.healing);
    p.harvest = make<Harvest>(*world, *p.fights);
    p.neighbours = make<Neighbours>(*world, *p.zoning, *p.harvest);
    p.rewards = make<Rewards>(*world, *p.zoning);
    p.screens = make<Screens>(*world, *p.zoning);
    p.hud = add(make<Hud>(*world));
    p.companion = make<Companion>(*world);
    p.offer = make<EvolveOffer>(*world);
    p.newPlayer = make<NewPlayer>(*world, *p.zoning, *p.harvest, *p.fights);
    p.miniTutorial = make<MiniTutorial>(*world, *p.zoning);
    p.story = make<Story>(*world, *p.zoning, *p.fights, *p.healing);
    p.devtools = make<Devtools>(*world, *p.zoning, *p.fights, *p.harvest, *p.offer);

    core::Console::log2(core::Console::STYLE_YELLOW, "Welcome to Tamlings " + std::string(version()));
    core::GoogleAnalyticsManager::trackEvent("World", "Load");
    world->signalShown.add(this, [this] { greet(); });
    PopupWindowManager::signalPopupOn.add(this, [this] { popup_ = world->hold(World::Picture); });
    PopupWindowManager::signalPopupOff.add(this, [this] { popup_ = nullptr; });
    app().deactivated.add(this, [this] { background_ = world->hold(World::Picture | World::Sound); });
    app().activated.add(this, [this] { background_ = nullptr; });
    app().frame.add(this, [this](float seconds) { frame(seconds); });
}
TamlingsWorldMain::~TamlingsWorldMain() = default;

void TamlingsWorldMain::frame(float seconds) {
    countDown();
    G::runOnEnterFrame.emit();
    // A new zone is drawn under its cover, whatever popup lies above.
    const bool zoning = parts_->zoning->underWay();
    if (!world->zone() || (world->held(World::Picture) && !zoning)) return;
    if (!world->held(World::Input)) parts_->walking->step();
    world->step(seconds);
    if (!zoning && world->zone()) world->zone()->worldTriggerManager->update(world->avatar->cell());
}
// Also while nothing moves, and by the time that has really passed.
void TamlingsWorldMain::countDown() {
    const int64_t now = wallTime(), passed = now - std::exchange(last_, now);
    for (int64_t* left :
         {&G::player->xpBonus.timeLeft, &G::player->timeUntilHeal, &G::player->timeUntilNextVirtue})
        if (*left > 0) *left -= passed;
    parts_->neighbours->wait(passed);
}

// The first time that the player can act.
void TamlingsWorldMain::greet() {
    if (world->held(World::Notices) || std::exchange(greeted_, true)) return;
    parts_->rewards->checkInitialPopups();
}

}  // namespace tamlings
