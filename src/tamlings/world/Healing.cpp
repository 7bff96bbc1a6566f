/*
 * Heals the team on a stage event and looks after it when a fight is over. The script heal() sends
 * the request, plays a tune with sparkles around the avatar, and waits for both the tune and the
 * server; the reply handlers tell it the result through answer_. Separately, refreshTeam()
 * contacts the server and then starts lookAtTeam(), which waits for a quiet moment before the
 * guard or a popup offers help.
 */
#include "tamlings/world/Healing.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/FallenTamlingsPopup.h"
#include "tamlings/ui/screens/busy.h"

namespace tamlings {
using namespace core::engine;
using core::SoundManager;
using G = TamlingsGlobals;

Healing::Healing(World& world) : world_(world) {
    world.on(AddedToStage, this, [this] {
        Stage& stage = *world_.stage();
        using UI = TamlingsUIEvent;
        const auto begin = [this](bool forPlatinum) {
            // A request during a running heal is dropped, so the two kinds of healing cannot
            // overlap.
            if (!heal_.running()) heal_ = heal(forPlatinum);
        };
        stage.on(UI::HEAL_PLAYER, this, [begin] { begin(false); });
        stage.on(UI::CREDITS_HEAL_PLAYER, this, [begin] { begin(true); });
        using E = TamlingsWorldEvent;
        stage.on(E::ADD_HEAL_SPARKLES, this, [this](E& e) { sparkle(world_, world_.avatar, e.seconds); });
    });
}

// ---- the healer

Script Healing::heal(bool forPlatinum) {
    {
        const auto still = world_.hold(World::Input | World::Notices);
        // Holds the result of the last heal until now. It must be reset before sending, because
        // the reply handlers write to it.
        answer_ = Asked;
        core::Hold music = SoundManager::interruptMusic();
        co_await seconds(0.5);
        send(this, {.path = forPlatinum ? "/player_flash/heal_platinum" : "/player_flash/heal",
                    .ok = [this, forPlatinum](const Value& data) { healed(forPlatinum, data); },
                    .failed =
                        [this](const Value& data) {
                            why_ = reason(data, "Something went awry and the heal failed. Please try again.");
                            answer_ = Refused;
                        }});
        // Counted from the request. An answer after 2 seconds lets the tune play to its end at 7;
        // one after 9 seconds leaves the busy sign up from 7 to 9. A refusal after 0.2 seconds
        // means that neither tune nor sparkles begin.
        const double end = gameTime() + 7;  // when the tune ends
        // A refusal comes soon, and would cut off its first note.
        co_await until([this, latest = gameTime() + 0.3] { return answer_ != Asked || reached(latest); });
        if (answer_ != Refused) {
            music = SoundManager::interruptMusic(TamlingsAssetPaths::MUSIC_HEAL, 0);
            sparkle(world_, world_.avatar, 5.5f);
        }
        co_await until([this, end] { return answer_ == Refused || reached(end); });
        music = nullptr;  // the tune is over, even if the answer is late
        const core::Hold waiting = busy(&world_);
        co_await until([this] { return answer_ != Asked; });
    }
    // Comes after the braces, when input and notices are free again.
    world_.signalShown.emit();
    answer_ == Done ? notice("Your Tamlings have been healed!", "Healed") : notice(why_);
}
void Healing::healed(bool forPlatinum, const Value& data) {
    answer_ = Done;
    G::player->healMe();
    if (data.has("virtue")) G::player->updateVirtue(data["virtue"]);
    // The server's figure counts, and the known price only stands in when it is absent. The sign
    // is turned because change() takes a difference: 5 spent becomes -5.
    if (forPlatinum)
        G::player->change(Currency::Platinum, -data["spent_platinum"].toInt(G::purchasePrices->completeHeal));
}

// ---- sparkles

HealSparkleEntity::HealSparkleEntity(Point near)
    : WorldEntity(Value()
                      .set("special", "healSparkle")
                      .set("hflip", dice().whole(0, 1))
                      .set("vflip", dice().whole(0, 1))),
      rise_(float(dice().real(0, 0.6))),
      faster_(float(dice().real(0.2, 0.6))) {
    regX = regY = 11;
    // Each axis is moved by 1 to 25 in either direction, so no sparkle starts exactly on the
    // anchor.
    const auto aside = [] { return float(dice().real(1, 25)) * (dice().whole(0, 1) ? 1.f : -1.f); };
    put(near + Point{aside(), aside()});
}
void HealSparkleEntity::update(const RenderState& frame) {
    WorldEntity::update(frame);
    // One step for each tick, so that a slow frame catches up. With rise_ at 0 and faster_ at 0.5,
    // z gains 0, 0.5, 1 and 1.5, which makes 3 after four ticks. The life of 40 drops below zero
    // on the 41st tick.
    for (int i = 0; i < frame.ticks; ++i) {
        dead = --life_ < 0;
        z += rise_;
        rise_ += faster_;
    }
}

Script sparkle(World& world, Ref<WorldEntity> from, float length, bool waits) {
    constexpr float pause = 1 / 15.f;
    while (length > 0) {
        co_await seconds(pause);
        // Skips the subtraction below, so time during which the picture is held does not use up
        // the length. One second of free time gives about 15 sparkles.
        if (waits && world.held(World::Picture)) continue;
        length -= pause;
        world.drop(make<HealSparkleEntity>(from->anchor()));
    }
}

// ---- the team after a fight

void Healing::refreshTeam() {
    send(this, {.path = "/player_flash/team", .done = [this] {
                    // A look from an earlier fight may still be waiting, and two of them could
                    // offer help twice.
                    look_.stop();
                    look_ = lookAtTeam();
                }});
}
Script Healing::lookAtTeam() {
    if (!G::completedTutorial) co_return;  // the guard has other things to say in the tutorial
    // The scene around a fight plays to its end first, and so does what the player has begun since.
    co_await until([this] { return !world_.held(World::Notices) && !ConversationManager::currentNPC(); });
    // The first fallen Tamling brings the guard even if the whole team is down; the popup is for
    // later occasions.
    if (!G::player->stats.sawTamlingDie && G::player->isTamlingDead())
        co_await comfort();
    else if (G::player->allTamlingsDead())
        core::PopupWindowManager::addPopups(make<FallenTamlingsPopup>());
}
Script Healing::comfort() {
    // The popups after the fight come first. One may be an arena's lobby, which leads to the next fight.
    co_await until(
        [this] { return !core::PopupWindowManager::isOnScreen() && !world_.held(World::Notices); });
    const auto still = world_.hold(World::Input | World::Notices);  // news would cover the guard
    world_.avatar->killWalking();  // or the next search would cut the guard short
    const bool brindle = G::game == G::GAME_BRINDLE;
    ConversationManager::startConversation(TamlingsNPC::guard(brindle ? 31 : 160, brindle));
    co_await ConversationManager::ended();
    // Set here as well as reported, so that the next look does not start the same conversation
    // again.
    G::player->stats.sawTamlingDie = 1;
    send(this, {.path = "/tutorial/saw_tamling_die", .old = true});
}

}  // namespace tamlings
