// Turns the server's messages into effects on the stage, lines in the message box, and the player's turns.
#include <algorithm>
#include "core/console/Console.h"
#include "core/sound/SoundManager.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/battle/effects/texts.h"

namespace tamlings::battle {

// A line for the message box, queued among the effects.
struct Line : Effect {
    explicit Line(Fn<void()> tell) : tell(std::move(tell)) {}
    // Takes no time on the stage: it speaks and is over at once, so the effects behind it need not
    // wait.
    Script play() override {
        tell();
        over = true;
        return {};
    }
    const Fn<void()> tell;
};
// The line is moved into the function because it is spoken later, when the caller's string is
// gone.
void BattleMain::sayThen(std::string line, BattleSprite& on) {
    effects_->addEffect<Line>(on, Fn<void()>([this, line = std::move(line)] { say(line); }));
}

struct BattleMain::Message {
    std::string_view name;
    using Handler = void (BattleMain::*)(const Value& command);
    // For what must not wait for the stage, such as clocks, loading and the end of a turn. It may
    // run before hud_ exists, so these handlers have to test for it.
    Handler atOnce;   // on arrival
    // For what must match the picture. These run from replay, one after another, in the order of
    // arrival.
    Handler later{};  // after all effects before it
};
// A message may have both handlers. GAME_TURN_START starts the clock on arrival, but gives the
// player the turn only after the effects before it. A name that is not listed here is passed over.
const BattleMain::Message BattleMain::messages[] = {
    {"GAME_PLAYERS", &BattleMain::onGamePlayers},
    {"GAME_PERCENT_LOADED", &BattleMain::onGamePercentLoaded},
    {"GAME_ENTER_TAMLING", nullptr, &BattleMain::onGameEnterTamling},
    {"GAME_EXIT_TAMLING", nullptr, &BattleMain::onGameExitTamling},
    {"GAME_TURN_START", &BattleMain::startTimer, &BattleMain::onGameTurnStart},
    {"GAME_TURN_ENDED", &BattleMain::onGameTurnEnded},
    {"GAME_TURN_EXPIRED", &BattleMain::onGameTurnExpired, &BattleMain::afterExpired},
    {"ACTION_RESULT", nullptr, &BattleMain::onActionResult},
    {"DAMAGE_RESULT", nullptr, &BattleMain::onDamageResult},
    {"GAME_STATUS_EFFECT_EXPIRATION", nullptr, &BattleMain::onGameStatusEffectExpiration},
    {"GAME_TAMLING_STATE", nullptr, &BattleMain::onGameTamlingState},
    {"TAMLING_DIED", nullptr, &BattleMain::onTamlingDeath},
    {"TAMLING_CAPTURED", &BattleMain::logCaptureWaits, &BattleMain::onTamlingCaptured},
    {"TAMLING_NOT_CAPTURED", nullptr, &BattleMain::onTamlingNotCaptured},
    {"GAME_FLEE", nullptr, &BattleMain::onGameFlee},
    {"GAME_OVER", &BattleMain::stopTimers, &BattleMain::onGameOver},
    {"GAME_RESULT", nullptr, &BattleMain::onGameResult},
    {"KILL", &BattleMain::onKillWhileLoading, &BattleMain::onKill},
};

void BattleMain::hear(const Value& command) {
    // Even an unknown command shows that the server is alive. This has to come before the
    // handlers, because startTimer adds the opponent's time to it.
    awaitedSince_ = gameTime();
    if (hangs_ && hud_) {
        say("");
        hud_->letFlee(false);
    }
    hangs_ = false;
    const std::string_view name = command["command"].text();
    if (ending_) return hearAfterwards(command);
    for (const Message& message : messages) {
        if (message.name != name) continue;
        if (message.atOnce) (this->*message.atOnce)(command);
        // Queued after atOnce has run, and even if nothing is playing. The replay below then takes
        // it at once if the stage is free, and older messages still go first.
        if (message.later) held_.emplace_back(&message, command);
    }
    replay();
}
// Without hud_ there is no stage to play on, so everything waits. An open naming popup holds the
// queue as well, and show calls replay when it closes.
bool BattleMain::busy() const { return !hud_ || effects_->isRunning() || namePopup_; }
void BattleMain::replay() {
    // Asked again before each message, since the last one may have started an effect, opened the
    // naming popup or ended the fight.
    while (!busy() && !held_.empty() && !ending_) {
        const auto [message, command] = std::move(held_.front());
        // Taken out before the handler runs, so that a replay started from within it would not
        // find the same message again.
        held_.pop_front();
        (this->*message->later)(command);
    }
    // A lost connection is told after everything already received has been played. While still
    // loading, it is told at once, unless the end of the fight is among the waiting messages and
    // will be shown anyway.
    if (!lost_.empty() && !ending_ && (hud_ ? !busy() : !endHasCome())) tellOfLoss();
}
bool BattleMain::endHasCome() const {
    return std::ranges::any_of(held_, [](auto& held) {
        return held.first->name == "GAME_RESULT" || held.first->name == "GAME_FLEE";
    });
}

// ---- entering and leaving -----------------------------------------------------------------------

// The final boss has three phases, a creature each: -1, -2 and any other ID.
static std::string phase(const Value& command, const char* how) {
    // So -1 gives "action_zir1_enter", -2 gives "action_zir2_enter", and 57 gives
    // "action_zir3_enter".
    const int id = command["player_tamling_id"].toInt();
    const int number = id == -1 || id == -2 ? -id : 3;
    return "action_zir" + std::to_string(number) + how;
}

void BattleMain::onGameEnterTamling(const Value& command) {
    // The next creature is here, so the music of the capture may end.
    captureMusic_ = nullptr;
    Side& s = side(command["pid"]);
    const Ref<Tamling> tamling = s.who->tamlingsNew.tamlingByPMID(command["player_tamling_id"].toInt());
    // Returns before anything is changed, so the side keeps the creature it had.
    if (!tamling)
        return core::Console::logError("Neither team has the creature " +
                                       command["player_tamling_id"].toText() + " that enters the fight");
    // Must come before the new one is made active. When afterExpired brings the same creature
    // back, both are one object, and the other order would leave it inactive.
    if (s.who->currentTamling) s.who->currentTamling->isActive = false;
    s.who->currentTamling = tamling;
    tamling->isActive = true;
    FightHud::Side& around = panels(s);
    around.queue->switchTamlings(tamling);
    around.relics->init(tamling);
    // Panels and fighter take on the new creature first, so the effect queued below already shows
    // the right one.
    s.fighter->init(tamling);
    if (s.isPlayer) {
        left_ = false;
        hud_->actionBar->init(tamling);
    }
    const bool boss = config_.isZir() && !s.isPlayer;
    effects_->addEffect(boss ? phase(command, "_enter") : "action_spawn", *s.fighter);
}
void BattleMain::onGameExitTamling(const Value& command) {
    Side& s = side(command["pid"]);
    if (!s.isPlayer) effects_->addEffect("action_exit", *s.fighter);  // the player's has left already
}
void BattleMain::onTamlingDeath(const Value& command) {
    Side& s = side(command["pid"]);
    const bool boss = config_.isZir() && !s.isPlayer;
    effects_->addEffect(boss ? phase(command, "_exit") : "action_death", *s.fighter);
}

// ---- turns --------------------------------------------------------------------------------------

void BattleMain::startTimer(const Value& command) {
    Side& s = side(command["pid"]);
    const int seconds = command["seconds"].toInt();
    // The added time is at most ten minutes, so a wrong number cannot keep watch quiet for longer,
    // and a negative one does not shorten the wait.
    if (!s.isPlayer)
        awaitedSince_ += std::clamp(seconds, 0, 600);  // the server is silent while the opponent thinks
    if (hud_ && config_.battleArena) panels(s).startTimer(seconds);
}
void BattleMain::onGameTurnStart(const Value& command) {
    Side& s = side(command["pid"]);
    // The clock has been running since the message arrived and is only shown now, so the effects
    // in between have used up some of the time.
    if (config_.battleArena) panels(s).showTimer();
    if (!s.isPlayer) {
        // A computer opponent decides without a word, except one that passes for a person.
        if (!enemy_.who->isNPC || config_.fakeNPC) say(enemy_.who->name + " is deciding what to do.");
        return;
    }
    // Choices read the creature's name without a test, so the turn must not open without one.
    if (!player_.who->currentTamling)
        return core::Console::logError("The player's turn begins, but no creature of theirs has entered");
    choosing_ = true;
    hud_->enable();
    tellOfRefusal();
    say("It's your turn!");
    offerCapture(command["capture_chance"]);
    // After enable and offerCapture, because the tutorial switches off most of what they switched
    // on.
    if (config_.tutorial) progressTutorial();
    // Last, because it makes the choice for this turn and closes it again.
    if (std::exchange(purchasedCaptureWaits_, false)) capturePurchased();
}
void BattleMain::offerCapture(const Value& chance) {
    const bool isNew = enemy_.who->currentTamling && config_.isUnknown(enemy_.who->currentTamling->tamlingID);
    if (isNew) hud_->captureButton->startFlashing();
    // The chance is shown only against an open computer opponent, and only if the server has sent
    // one.
    if (!chance.isNull() && enemy_.who->isNPC && !config_.fakeNPC)
        hud_->captureButton->setCaptureChance(chance.toText(), isNew);
}

// A turn's start that still waits for effects must be dropped, or it would bring back a turn that is over.
void BattleMain::onGameTurnEnded(const Value& command) {
    Side& s = side(command["pid"]);
    // Drops the start of this side's turn only; one that waits for the other side is still to
    // come.
    std::erase_if(held_, [&](auto& held) {
        return held.first->name == "GAME_TURN_START" && &side(held.second["pid"]) == &s;
    });
    // During loading there are no panels to update, and dropping the start was enough.
    if (!hud_) return;
    panels(s).hideTimer();
    if (s.isPlayer) {
        // Reached with an offer only if the server took it, since an expired turn has cleared the
        // offers before.
        countChoice();
        // If nothing was chosen, "It's your turn!" must go. After a choice, the line that tells of
        // it stays.
        if (choosing_) say("");
        choosing_ = false;
        hud_->disable();
        // If the player is just paying for it, the capture counts in the next turn.
        const Ref<core::PopupWindow> offer = capturePopup_.lock();
        if (offer && offer->pointerChildren) offer->close();
    }
    for (Side* one : {&player_, &enemy_})
        if (one->tamling()) panels(*one).queue->refreshStatusIcons();
}
void BattleMain::onGameTurnExpired(const Value& command) {
    // Has to happen before onGameTurnEnded, which would take a charge or an item for a choice that
    // did not count.
    offeredMove_ = nullptr;  // the choice came too late
    offeredItem_ = nullptr;
    onGameTurnEnded(command);
    // A yes would come too late. This follows the end of the turn, so choosing_ is already off
    // when the popup closes.
    if (const Ref<core::PopupWindow> question = switchPopup_.lock()) question->close();
}

void BattleMain::afterExpired(const Value& command) {
    Side& s = side(command["pid"]);
    // Only switchTo sets left_, and it leaves currentTamling pointing to the old creature. That
    // one can therefore enter again through a message made up here, with its own ID, as if the
    // server had sent it.
    if (s.isPlayer && left_) {  // switched too late: the old creature comes back
        const int32_t id = s.who->currentTamling->playerTamlingID;
        return onGameEnterTamling(Value().set("pid", fight_.pid).set("player_tamling_id", id));
    }
    // Shows why a sleeping side has lost its turn.
    if (s.tamling() && s.tamling()->rounds.sleep > 0)
        effects_->addEffect<EffectTextGeneral>(*s.fighter, std::string("Sleep"));
}

// ---- actions ------------------------------------------------------------------------------------

void BattleMain::onActionResult(const Value& command) {
    const ActionResult result(command);
    // Remembered for onDamageResult, which needs to know whether the side that is hurt has just
    // made a move.
    acted_ = &side(result.pid);
    if (config_.battleArena && result.pid != fight_.pid) hud_->enemy.hideTimer();
    // Charges given back go to every move of the actor, up to its maximum: with 3 left of 6, a
    // gift of 5 gives 6.
    if (const Ref<Tamling>& actor = side(result.pid).tamling(); actor && result.charges)
        for (auto& ability : actor->abilitiesCollection.sorted())
            ability->charges = std::min(ability->charges + result.charges, ability->maxCharges);
    std::string move;
    // One move may have several hits. The first brings the line and the move's effect, and later
    // ones only their results. A hit without a name leaves this on, so the next one is treated as
    // a first hit too.
    bool unnamed = true;  // no hit so far had a name for the move
    for (const ActionResult::Details& hit : result.details) {
        BattleSprite &caster = *side(hit.fromPID).fighter, &target = *side(hit.targetPID).fighter;
        if (unnamed) {
            // An item goes by its own name, not by that of the ability behind it.
            move = result.item.empty() ? hit.ability->name : result.item;
            if (result.pid != fight_.pid) announce(hit, move);
            // The player's cast is left out, because useAbility has shown it without waiting for
            // the server.
            if (!caster.isPlayer && hit.ability->elementID)
                effects_->addEffect(EffectManager::castOf(hit.ability->elementID), caster);
            effects_->addEffect(*hit.ability, caster, target);
        }
        unnamed = hit.ability->name.empty();
        showHit(hit, move, target);
    }
}
static std::string enchanted(const TamlingAbility& ability, const std::string& move) {
    return (ability.enchanted ? "Enchanted " : "") + move;
}
static const char confusion[] = " is completely confused.";
// Own creatures and the final boss go by their names, others by their kind, as in "The ...". Reads
// currentTamling without a test, so callers must make sure there is one.
std::string BattleMain::titleOf(const Side& side) const {
    const Tamling& tamling = *side.who->currentTamling;
    return side.isPlayer || config_.isZir() ? tamling.name : "The " + tamling.evolutionName;
}
void BattleMain::announce(const ActionResult::Details& first, const std::string& move) {
    const Ref<Tamling>& actor = enemy_.who->currentTamling;
    if (!actor) return;
    // Being confused is not enough: the creature must also have hurt itself. With -12 points on
    // itself it is confused; with +12 it has healed itself, and the move is named as usual.
    const bool confused =
        actor->rounds.confuse > 0 && first.targetPID == first.fromPID && first.hitPoints < 0;
    say(titleOf(enemy_) + (confused ? confusion : " uses " + enchanted(*first.ability, move) + "."));
}
// The first case that fits decides. A miss or a message hides everything else, and a status effect
// is shown instead of hit points, even if there are some.
void BattleMain::showHit(const ActionResult::Details& hit, const std::string& move, BattleSprite& target) {
    if (!hit.hit || hit.hasMessage()) {
        effects_->addEffect<EffectTextGeneral>(target, hit.message);
    } else if (hit.statusEffect && hit.statusEffect->type == "buff") {
        effects_->addEffect<EffectTextBuff>(target, hit.statusEffect->attributes);
    } else if (hit.statusEffect) {
        effects_->addEffect<EffectTextStatus>(target, hit.statusEffect->type, hit.statusEffect->rounds);
    } else if (!hit.hitPoints) {
        // Queued and not said at once, so the line comes after the move has been seen.
        sayThen(enchanted(*hit.ability, move) + " has no effect.", target);
        effects_->addEffect<EffectTextGeneral>(target, std::string("No effect"));
    } else {
        effects_->addEffect<EffectTextHitpoints>(target, hit.hitPoints);
        if (!hit.elementalBonus) return;
        sayThen(enchanted(*hit.ability, move) + " does " + (hit.elementalPositive ? "extra" : "reduced") +
                    " elemental damage!",
                target);
        effects_->addEffect<EffectTextGeneral>(target,
                                               std::string(hit.elementalPositive ? "critical" : "weak"));
    }
}
void BattleMain::onDamageResult(const Value& command) {
    Side& s = side(command["target_pid"]);
    // Must be read before acted_ changes. If this side has just moved, the damage follows from
    // that move; if not, and it comes from itself while confused, the confusion has taken the
    // move's place and is told.
    const bool instead = acted_ != &s;  // it happens instead of a chosen move
    acted_ = &s;
    const bool itself = &side(command["from_pid"]) == &s;
    if (instead && itself && s.tamling() && s.tamling()->rounds.confuse > 0) say(titleOf(s) + confusion);
    effects_->addEffect<EffectTextHitpoints>(*s.fighter, command["hp"].toInt());
}

// ---- the state of creatures ---------------------------------------------------------------------

void BattleMain::onGameStatusEffectExpiration(const Value& command) {
    if (const Ref<Tamling>& tamling = side(command["pid"]).tamling())
        tamling->updateStatusEffects(command["status_effects"], true);
    else
        core::Console::logError("There is no creature whose status could end");
}
void BattleMain::onGameTamlingState(const Value& command) {
    if (gameOver_) return;
    for (const Value& state : command["players"].items()) {
        const Ref<Tamling>& tamling = side(state["pid"]).tamling();
        if (!tamling) {
            core::Console::logError("There is no creature for this status");
            // One missing creature must not keep the other side from its update.
            continue;
        }
        tamling->update(state["tamling"]);
        tamling->updateStatusEffects(state["status_effects"]);
    }
    // The update above may have brought another name from the server, so the shown one is set
    // again.
    nameFinalBoss();
}
void BattleMain::nameFinalBoss() {
    if (!config_.isZir()) return;
    for (auto& tamling : enemy_.who->tamlingsNew.active()) tamling->name = "Verava Zad";
}

// ---- capture and flight -------------------------------------------------------------------------

void BattleMain::logCaptureWaits(const Value&) {
    if (busy()) core::Console::log("Effect Manager running");
}
void BattleMain::onTamlingCaptured(const Value&) {
    const Ref<Tamling> captured = enemy_.tamling();
    if (!captured) return core::Console::logError("There is no creature to capture");
    core::Console::logError("Tamling captured!");  // no error, but in red it is easy to find
    // The popup is not opened here, but when the creature signals its capture. The listener comes
    // before the effect, so that a signal sent during it is heard.
    captured->signalBattle.add(this, [this, captured = captured.get()](BattleTamlingEvent event) {
        if (event == BattleTamlingEvent::TAMLING_CAPTURED) nameTamling(captured);
    });
    effects_->addEffect("action_capture", *player_.fighter, *enemy_.fighter);
}
void BattleMain::onTamlingNotCaptured(const Value&) {
    effects_->addEffect("action_capture_fail", *player_.fighter, *enemy_.fighter);
}
void BattleMain::onGameFlee(const Value& command) {
    // A failed attempt shows this text and changes nothing else; the fight goes on.
    if (!command["success"].toBool())
        return effects_->addEffect<EffectTextGeneral>(*player_.fighter, std::string("Couldn't run away!"),
                                                      30.f);
    beginEnd();
    // breakOff is then called through the fighter's tamlingFlee, which setupScreen has connected.
    // Without a creature there is nothing to play, so the fight breaks off directly.
    if (player_.tamling()) return effects_->addEffect("action_flee", *player_.fighter);  // then tells it
    breakOff();
}

}  // namespace tamlings::battle
