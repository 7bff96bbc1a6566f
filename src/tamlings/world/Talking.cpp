/*
 * Runs the conversations with people in the world, one at a time. The action "startConversation"
 * notes the speaker and starts the script talk(), which waits for the last conversation to close
 * before it opens the next. While they talk, notices are held back; end() frees them and shows a
 * zone that the talk has unlocked. Leaving the zone closes the conversation too.
 */
#include "tamlings/world/Talking.h"
#include "core/engine/movingEntities.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RPGAlert.h"

namespace tamlings {
using namespace core::engine;

Talking::Talking(World& world, ZoneShop& zones) : world_(world), zones_(zones) {
    world.actions["startConversation"] = [this](const Ref<WorldEntity>& somebody,
                                                const EntityTrigger& trigger) {
        const Value& speaker = trigger.actionData;
        npc_ = TamlingsNPC(speaker["id"].toInt(), speaker["name"].toText());
        npc_.headPath = speaker["headPath"].toText("/noURL");
        // Two quick clicks could leave an earlier script waiting, and both would then start a
        // conversation.
        talk_.stop();
        talk_ = talk(somebody);
        core::GoogleAnalyticsManager::trackEvent("Conversation", "Start " + std::to_string(npc_.id));
    };
    ConversationManager::signalClosed.add(this, [this] { end(); });
    world.signalLeaving.add(this, [] { ConversationManager::forceClose(); });
    world.on(AddedToStage, this, [this] {
        world_.stage()->on(TamlingsWorldEvent::DISAPPEAR_TRIGGER_ENTITY, this, [this] { vanish(); });
    });
}

Script Talking::talk(Ref<WorldEntity> somebody) {
    ConversationManager::forceClose();
    co_await until([] { return !ConversationManager::currentNPC(); });  // the last speaker says goodbye first
    // Set after the wait, because closing the last conversation calls end(), which clears these
    // same members.
    partner_ = somebody;
    // The number of unlocks before the talk; end() sees by it whether one was added.
    unlocks_ = TamlingsGlobals::player->unlocks.size();
    news_ = NoticeQueue::hold();
    RPGAlert::remove();  // it would be half covered by the bubble
    ConversationManager::startConversation(npc_);
}

// Some people open a locked zone for the player.
void Talking::end() {
    partner_ = {};
    news_ = {};
    // Resets the count, so it serves for one closing.
    const size_t before = std::exchange(unlocks_, NoTalk);
    const std::vector<std::string>& unlocks = TamlingsGlobals::player->unlocks;
    constexpr std::string_view gate = "zone.";
    // Looks at the newest unlock: "zone.12" opens zone 12, and other kinds are left alone.
    if (unlocks.size() > before && unlocks.back().starts_with(gate))
        zones_.showOpening(Value(unlocks.back().substr(gate.size())).toInt());
}

// Puts a VanishingEntity with the same look, place and layer where the partner stood. The layer's
// name is needed for that, so the partner is removed last.
void Talking::vanish() {
    const Ref<WorldEntity> somebody = partner_.lock();
    const Ref<WorldZone> zone = world_.zone();
    if (!somebody || !zone || !somebody->layer) return;
    const auto ghost = make<VanishingEntity>(Value().set("gsid", somebody->spriteId));
    ghost->flipH = somebody->flipH;
    ghost->flipV = somebody->flipV;
    ghost->regX = somebody->regX;
    ghost->regY = somebody->regY;
    ghost->put(somebody->place());
    zone->addEntity(ghost, somebody->layer->name);
    zone->removeEntity(*somebody);
}

}  // namespace tamlings
