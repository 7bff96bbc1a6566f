#include "tamlings/world/Appearance.h"
#include "core/console/Console.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"

namespace tamlings {
using G = TamlingsGlobals;

Appearance::Appearance(World& world) : world_(world), portrait_(make<UIPlayerAvatarPreview>()) {
    for (Signal<>* news : {&G::player->signalUpdated, &G::player->signalAvatarUpdated})
        news->add(this, [this] {
            dress();
            applyTalents();
        });
    G::player->signalTalentAdded.add(this, [this](const std::string&) { applyTalents(); });
    G::player->signalTalentsReset.add(this, [this] {
        core::Console::log("Reset talents");
        applyTalents();
        core::GoogleAnalyticsManager::trackEvent("Talents", "Reset");
    });
    portrait_->signalUpdated.add(this, [this] { keepPortrait(); });
    for (Signal<>* news : {&G::player->signalUpdated, &world.signalShown})
        news->add(this, [this] { keepRank(); });
    dress();
    applyTalents();
}
void Appearance::dress() {
    const AvatarLook look = avatarLook(*G::player);
    if (look == worn_) return;
    worn_ = look;
    world_.avatar->init(look);
    portrait_->init(look);
}
void Appearance::keepPortrait() {
    core::Console::log("Avatar Ready");
    const auto& account = G::accounts->activeAccount;
    if (!account || !G::player->avatarSet) return;  // an account has no portrait before its player has a face
    account->avatar = portrait_->getAccountPortrait(0, 85, 85);
    account->name = G::player->name;
    G::accounts->saveAccounts();
}
void Appearance::keepRank() {
    const auto& account = G::accounts->activeAccount;
    const int32_t rank = G::completedTutorial ? G::player->level : 0;
    if (!account || account->level == rank) return;
    account->level = rank;
    G::accounts->saveAccounts();
}
void Appearance::applyTalents() {
    const bool fast = G::player->knowsTalent("speed1");
    const float speed = AvatarEntity::BASE_TRAVEL_SPEED * (fast ? 1.25f : 1);
    AvatarEntity& avatar = *world_.avatar;
    if (avatar.baseTravelSpeed == speed) return;  // a scene may have slowed the player down
    avatar.baseTravelSpeed = avatar.curTravelSpeed = speed;
    avatar.pace = fast ? 1 / 0.75f : 1;
}

}  // namespace tamlings
