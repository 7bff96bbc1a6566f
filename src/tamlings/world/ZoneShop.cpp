/*
 * Sells locked zones and plays the opening of their gates. An offer on the stage starts a payment;
 * that payment, or the callback zonePurchased, ends in purchased(), which unlocks the zone before
 * it starts the scene and tells the world. The scene holds input and covers the world while Zoning
 * reloads the decorations.
 */
#include "tamlings/world/ZoneShop.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using G = TamlingsGlobals;

ZoneShop::ZoneShop(World& world, Zoning& zoning) : world_(world), zoning_(zoning) {
    world.on(AddedToStage, this, [this] {
        world_.stage()->on(TamlingsUIEvent::CREDITS_PURCHASE_ZONE, this,
                           [this](TamlingsUIEvent::ZoneOffer& event) {
                               // The zone's number is copied into the callback, since the payment
                               // can end long after the event is gone.
                               Purchaser::inAppPurchase("zone" + std::to_string(event.zone), this,
                                                        [this, id = event.zone] { purchased(id); });
                           });
    });
    Purchaser::addCallback("zonePurchased", this,
                           [this](const Value& zone) { purchased(zone.at(0).toInt()); });
}

void ZoneShop::purchased(int zone) {
    G::player->unlock("zone." + std::to_string(zone));
    showOpening(zone);
    if (G::player->knowsTalent("teleport")) core::WebCommandManager::sendCommand("/player_flash/teleport");
    world_.emit(TamlingsWorldEvent::ZONE_PURCHASED, TamlingsWorldEvent{.id = zone});
}

void ZoneShop::showOpening(int zone) {
    // A second opening ends the running one first, so two scripts do not cover and uncover the
    // same world.
    reveal_.stop();
    reveal_ = reveal(zone);
}

Script ZoneShop::reveal(int zone) {
    const auto still = world_.hold(World::Input);
    co_await until([this] { return !zoning_.underWay(); });  // the payment may be older than this journey
    co_await world_.cover(0.6, 0xff000000, Ease::Linear);
    zoning_.redecorate();
    if (zone == TamlingsZones::MAP_ID_CAVE_OF_MISTS) {  // a stone in front of it rolls aside
        const Ref<Voice> rolling = core::SoundManager::playSFX(TamlingsAssetPaths::SFX_CAVE_OPEN);
        co_await seconds(2);
        // A missing or muted sound ends the wait as well, or the world could stay black.
        co_await until(
            [&rolling] { return !rolling || !rolling->playing() || core::SoundManager::sfxMuted(); });
    }
    // Ends when the answer has come or when Zoning's time limit for the cover has passed.
    co_await until([this] { return !zoning_.redecorating(); });
    co_await world_.uncover(0.6, Ease::Linear);
}

}  // namespace tamlings
