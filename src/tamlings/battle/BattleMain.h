// One fight, from the connection to its server to the event that tells how it ended:
//     fight_ = add(make<battle::BattleMain>(fightData));
//     stage()->on(FightEndEvent::FIGHT_COMPLETE, this, [this](FightEndEvent& e) { ... });
// It begins when it comes to the stage. The event comes exactly once, however the fight ends (a tutorial's is
// FIGHT_TUTORIAL_COMPLETE); then its owner removes it.
//
// The server decides everything, and sends it at once. Most of its messages wait here until the effects
// before them have played.
#pragma once
#include <deque>
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/battle/FightCommandManager.h"
#include "tamlings/battle/FightRecords.h"
#include "tamlings/battle/PictureBatch.h"
#include "tamlings/battle/effects/EffectManager.h"
#include "tamlings/battle/hud/BattleArenaLoadScreen.h"
#include "tamlings/battle/hud/FightHud.h"
#include "tamlings/battle/hud/TamlingsLoadScreen.h"

namespace tamlings::battle {

class BattleMain : public Container {
public:
    // plainly: it ends in a fade to black, instead of falling apart in tiles.
    explicit BattleMain(const FightData& fight, bool plainly = false);
    ~BattleMain() override;

private:
    struct Side {
        const bool isPlayer;
        Ref<TamlingsPlayer> who;  // as the fight's server describes them
        Ref<BattleSprite> fighter;
        const Ref<Tamling>& tamling() const { return fighter->tamling(); }  // the fighter's creature, if any
    };
    Side& side(const Value& pid) { return pid.toInt(-1) == fight_.pid ? player_ : enemy_; }
    FightHud::Side& panels(const Side& side) { return side.isPlayer ? hud_->player : hud_->enemy; }

    // ---- connect and load: loading.cpp
    void connect();
    void watch();  // for a server that has gone silent
    void onGamePlayers(const Value& command);
    void onGamePercentLoaded(const Value& command);
    Script start();  // from the loaded sides to the player's first turn
    Script load();
    Script loadArena();
    void reportProgress(float progress);
    Ref<PictureBatch> necessaryPictures() const;
    void preloadEffects();
    Script preloadMoves();
    void showBackground();
    void setupScreen();
    Script enter();

    // ---- play what comes: playback.cpp
    struct Message;
    static const Message messages[];
    void hear(const Value& command);
    bool busy() const;
    void replay();
    bool endHasCome() const;  // the end has come, but not been played yet
    void onGameEnterTamling(const Value& command);
    void onGameExitTamling(const Value& command);
    void startTimer(const Value& command);
    void onGameTurnStart(const Value& command);
    void offerCapture(const Value& chance);
    void onGameTurnEnded(const Value& command);
    void onGameTurnExpired(const Value& command);
    void afterExpired(const Value& command);
    void onActionResult(const Value& command);
    std::string titleOf(const Side& side) const;  // the side's creature as the message box names it
    void announce(const ActionResult::Details& first, const std::string& move);
    void showHit(const ActionResult::Details& hit, const std::string& move, BattleSprite& target);
    void onDamageResult(const Value& command);
    void onGameStatusEffectExpiration(const Value& command);
    void onGameTamlingState(const Value& command);
    void nameFinalBoss();
    void onTamlingDeath(const Value& command);
    void logCaptureWaits(const Value& command);
    void onTamlingCaptured(const Value& command);
    void onTamlingNotCaptured(const Value& command);
    void onGameFlee(const Value& command);
    void sayThen(std::string line, BattleSprite& on);  // after all effects that are queued now
    void say(std::string line) { hud_->actionBar->updateMessageBox(std::move(line)); }

    // ---- take the player's choices: input.cpp
    void listenToHud();
    void choose();  // ends the player's turn
    void useAbility(TamlingAbility& ability);
    void useItem(InventoryItem& item);
    void countChoice(), tellOfRefusal();
    void askToSwitch(const Ref<Tamling>& tamling);
    void switchTo(const Tamling& tamling);
    void capture();
    void capturePurchased();
    void nameTamling(const Ref<Tamling>& captured);
    void flee();
    void progressTutorial();
    void endTutorialStep();
    void show(Weak<core::PopupWindow>& place, const Ref<core::PopupWindow>& popup);

    // ---- end: ending.cpp
    void stopTimers(const Value& command);
    void onGameOver(const Value& command);
    void onGameResult(const Value& command);
    void onKill(const Value& command);
    void onKillWhileLoading(const Value& command);
    void onConnectionError(const std::string& why);
    void tellOfLoss();
    void hearAfterwards(const Value& command);
    void beginEnd();
    void endWith(const Ref<core::PopupWindow>& popup);
    core::Hold resultMusic() const;
    Script showResults();
    void breakOff();  // without results
    void finish();
    Script leave();
    void fallApart();
    void dump();
    FightEndEvent outcome() const;

    const FightData fight_;
    const bool plainly_;
    Ref<FightCommandManager> server_;
    FightConfig config_;
    Side player_{true}, enemy_{false};
    FightResult result_;

    // From back to front.
    const Ref<FightLayer> stage_ = add(make<FightLayer>());
    const Ref<Container> messageWindowLayer_ = add(make<Container>());  // its origin is the middle
    const Ref<Box> screenCover_ = add(make<Box>(0.f, 0.f, Color(0xff000000)));
    Ref<FightHud> hud_;  // none until everything is loaded

    const Ref<EffectManager> effects_ = make<EffectManager>(stage_);
    std::deque<std::pair<const Message*, Value>> held_;
    Ref<PictureBatch> pictures_;  // kept for creatures that enter the fight later
    Script flow_;                 // the start, and later the end; never both at once
    Weak<TamlingsLoadScreen> loadScreen_;
    Ref<BattleArenaLoadScreen> arena_;
    int playerLastPercent_ = 0;
    bool enemyLoaded_ = false;

    bool choosing_ = false;  // it is the player's turn, and nothing has been chosen
    // Chosen, but the server has not accepted it yet.
    Ref<TamlingAbility> offeredMove_;
    Ref<InventoryItem> offeredItem_;
    const Side* acted_ = nullptr;  // the side that acted last
    bool left_ = false;            // the player's creature has left, and the next has not entered
    Weak<core::PopupWindow> switchPopup_, capturePopup_, namePopup_;
    int tutorialStep_ = 0;
    bool captureAttempted_ = false, purchasedCaptureWaits_ = false;
    core::Hold music_, captureMusic_;

    // How far the game is behind the time of day, in seconds: it stands still while the machine sleeps.
    static double behind() { return double(wallTime()) / 1000 - gameTime(); }
    const double behind_ = behind();
    double awaitedSince_ = gameTime();  // since when it has waited for the server
    bool hangs_ = false;                // the server has been silent for too long: the player may leave
    std::string lost_;                  // why the connection was lost
    bool gameOver_ = false, resultCame_ = false, ending_ = false, finished_ = false;
    bool victory_ = false, rematch_ = false;
};

}  // namespace tamlings::battle
