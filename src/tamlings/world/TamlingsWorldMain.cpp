/*
 * Creates the parts of the game around one shared World, which they use to reach the zone, the
 * player and the Holds, and then drives them from the frame signal. A frame first counts down the
 * real-time timers, then lets the held pointer steer the player, moves and draws the world, and
 * last checks the cell where the player now stands. Holds decide how far a frame gets. Popups, an
 * app in the background and a pending tutorial each take one here, and setting the member to null
 * releases it.
 */
#include "tamlings/world/TamlingsWorldMain.h"
#include "core/console/Console.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/world/Appearance.h"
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

// A part stands below the parts that it refers to. Members are destroyed from the last to the
// first, so a part is released before those it uses. The world is declared before parts_ and
// outlasts them in the same way.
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
    Ref<EvolveOffer> offer;
    Ref<NewPlayer> newPlayer;
    Ref<MiniTutorial> miniTutorial;
    Ref<Story> story;
    Ref<Devtools> devtools;
};

// A player counts as a beginner while the main tutorial is open, or while the avatar is not set
// and no mini tutorial is due. With the tutorial completed, no avatar and a mini tutorial to run,
// beginner_ is false.
TamlingsWorldMain::TamlingsWorldMain()
    : world(add(make<World>())),
      parts_(new Parts),
      beginner_(!G::completedTutorial || (!G::player->avatarSet && !G::player->runMiniTutorial)) {
    registerWorldSprites();
    registerWorldDecorations();
    LootDropEntity::init(*world);

    // The order matters: a constructor takes references to parts made earlier, so a part that is
    // moved above one of its arguments would dereference a null Ref.
    Parts& parts = *parts_;
    parts.appearance = make<Appearance>(*world);
    parts.zoning = make<Zoning>(*world);
    parts.walking = make<Walking>(*world);
    parts.zoneShop = make<ZoneShop>(*world, *parts.zoning);
    parts.talking = make<Talking>(*world, *parts.zoneShop);
    parts.healing = make<Healing>(*world);
    parts.fights = make<Fights>(*world, *parts.zoning, *parts.healing);
    parts.harvest = make<Harvest>(*world, *parts.fights);
    parts.neighbours = make<Neighbours>(*world, *parts.zoning, *parts.harvest);
    parts.rewards = make<Rewards>(*world, *parts.zoning);
    parts.screens = make<Screens>(*world, *parts.zoning);
    parts.hud = add(make<Hud>(*world));
    parts.offer = make<EvolveOffer>(*world);
    parts.story = make<Story>(*world, *parts.zoning, *parts.fights, *parts.healing);
    parts.devtools = make<Devtools>(*world, *parts.zoning, *parts.fights, *parts.harvest, *parts.offer);
    // For a development player newPlayer and miniTutorial stay null, nobody is greeted, and popups
    // do not stop the picture.
    if (!G::developmentPlayer) {  // lessons and greetings
        parts.newPlayer = make<NewPlayer>(*world, *parts.zoning, *parts.harvest, *parts.fights);
        parts.miniTutorial = make<MiniTutorial>(*world, *parts.zoning);
        // Clearing both flags lets the next signalShown greet once more, this time with the news
        // and requests that beginners do not get.
        parts.miniTutorial->signalEnded.add(this, [this] { greeted_ = beginner_ = false; });
        world->signalShown.add(this, [this] { greet(); });
        // In the first lesson the land goes on behind a popup, unless the scene stops it.
        PopupWindowManager::signalPopupOn.add(this, [this] {
            if (G::completedTutorial) popup_ = world->hold(World::Picture);
        });
        PopupWindowManager::signalPopupOff.add(this, [this] { popup_ = nullptr; });
    }

    // Before a tutorial there are no panels, however long the first zone takes to come.
    if (!G::completedTutorial || !G::player->avatarSet || G::player->runMiniTutorial)
        noPanels_ = world->hold(World::Panels);
    world->signalEntered.once(this, [this] { noPanels_ = nullptr; });

    using core::Console;
    Console::log2(Console::STYLE_YELLOW, "[WORLD] Modified: " + whenBuilt());
    Console::log2(Console::STYLE_YELLOW, "Welcome to Tamlings " + std::string(version()));
    core::GoogleAnalyticsManager::trackEvent("World", "Load");
    // Remembers that the sound was held at some time, even after that Hold is gone. Only a frame
    // that moves the world clears it.
    world->signalHolds().add(this, [this] { heardAgain_ = heardAgain_ || world->held(World::Sound); });
    const auto rest = [this] { background_ = world->hold(World::Picture | World::Sound); };
    // The deactivated signal was sent before anyone here listened, so the state is asked for once.
    if (app().isAway()) rest();  // the player left during the login
    app().deactivated.add(this, rest);
    app().activated.add(this, [this] { background_ = nullptr; });
    app().frame.add(this, [this](float seconds) { frame(seconds); });
}
TamlingsWorldMain::~TamlingsWorldMain() = default;

void TamlingsWorldMain::frame(float seconds) {
    countDown();
    G::runOnEnterFrame.emit();
    // A new zone is drawn even if a popup holds the picture: its cover hides it.
    const bool zoning = parts_->zoning->underWay();
    if (!world->zone()) return;
    // With the picture held nothing walks and no trigger fires. The sounds alone go on, if they
    // were silenced before and the view is not hidden.
    if (world->held(World::Picture) && !zoning) {
        if (heardAgain_ && !world->held(World::View)) world->viewport->sound(seconds);
        return;
    }
    heardAgain_ = false;
    // Holding Input stops only the steering by the pointer. Figures still move, which forced walks
    // rely on.
    if (!world->held(World::Input)) parts_->walking->step();
    world->step(seconds);
    // The zone is asked for again, because it may have changed during the step.
    if (!zoning && world->zone()) world->zone()->worldTriggerManager->update(world->avatar->cell());
}
// Goes on while the world stands still, and uses real time.
void TamlingsWorldMain::countDown() {
    const int64_t now = wallTime(), passed = now - last_;
    last_ = now;
    // A timer stops at the first value that is not positive, which can be below zero: 10 left and
    // 16 passed gives -6, and later calls leave it there. Readers must take any value up to 0 as
    // finished.
    for (int64_t* left :
         {&G::player->xpBonus.timeLeft, &G::player->timeUntilHeal, &G::player->timeUntilNextVirtue})
        if (*left > 0) *left -= passed;
    parts_->neighbours->wait(passed);
}

// Runs when the player can act for the first time, and once more in the other edition.
void TamlingsWorldMain::greet() {
    // signalShown also comes after fights, so greeted_ keeps the greeting from repeating. A return
    // because of held Notices leaves the flag unset, and the next signal tries again.
    if (world->held(World::Notices) || greeted_ || G::player->runMiniTutorial) return;
    greeted_ = true;
    parts_->rewards->checkInitialPopups(beginner_);
    if (beginner_) return;
    parts_->hud->showNews();
    parts_->screens->showRequests();
}

}  // namespace tamlings
