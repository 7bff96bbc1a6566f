// Every way out of a fight: a result, a flight, a command of the server, a lost connection. All lead to
// finish(), which runs once.
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/battle/hud/UIFightResults.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/ask.h"

namespace tamlings::battle {

using core::PopupWindow, core::PopupWindowManager, core::SoundManager, core::StageProxy;

// ---- reasons to end -----------------------------------------------------------------------------

void BattleMain::stopTimers(const Value&) {
    // Before the fight has a hud there are no timers to hide.
    if (!hud_) return;
    hud_->player.hideTimer();
    hud_->enemy.hideTimer();
    hud_->options->pointerChildren = false;
}
// Makes onKill() ignore later commands, but a result still gets through, as onGameResult() does
// not ask for this flag.
void BattleMain::onGameOver(const Value&) { gameOver_ = true; }

void BattleMain::onGameResult(const Value& command) {
    // Has to come before flow_ is set below, because it stops whatever script flow_ holds.
    beginEnd();
    resultCame_ = true;
    // A command without a winner reads as -1 and so counts as a defeat for an ordinary pid.
    victory_ = command["winner_pid"].toInt(-1) == fight_.pid;
    core::WebCommandManager::processMessages(
        command["messages"], this,
        {.onResult = [this](const core::WebCommandEvent& e) { result_ = FightResult(e.data); }});
    flow_ = showResults();
}
void BattleMain::onKillWhileLoading(const Value& command) {
    if (!hud_ && !endHasCome()) onKill(command);
}
void BattleMain::onKill(const Value& command) {
    // beginEnd() sets this flag too, so a kill after a result or another kill opens no second
    // notice.
    if (gameOver_) return;
    beginEnd();
    endWith(notice(command["message"].toText(), ""));
}

// Commands that came before the loss are played first: the last of them may be the end of the fight.
void BattleMain::onConnectionError(const std::string& why) {
    // Once the end has begun, a lost connection changes nothing. Otherwise the reason is kept for
    // tellOfLoss(), and the player can make no more choices during the replay.
    if (ending_) return;
    lost_ = why;
    choosing_ = false;
    if (hud_) hud_->disable();
    replay();
}
void BattleMain::tellOfLoss() {
    beginEnd();
    endWith(notice(lost_));
}

void BattleMain::hearAfterwards(const Value& command) {
    if (command["command"].text() != "GAME_RESULT") return;
    // Only the messages are processed: victory_ and result_ keep their values. The flag tells
    // dump() that a result did arrive.
    resultCame_ = true;
    core::WebCommandManager::processMessages(command["messages"]);
}
// From here on only rewards and the like count of what the server sends.
void BattleMain::beginEnd() {
    // May run twice in one fight, first for a result or notice and again from finish(), so each
    // step here must bear repeating.
    ending_ = gameOver_ = true;
    choosing_ = false;
    // Emptied before the loop, so a second run finds nothing held and gives no reward twice.
    const auto held = std::exchange(held_, {});
    for (const auto& [message, command] : held) hearAfterwards(command);
    flow_.stop();
    endTutorialStep();
    if (const Ref<TamlingsLoadScreen> screen = loadScreen_.lock()) screen->stop();
    if (arena_)
        arena_->remove();
    else
        messageWindowLayer_->removeAll();
    // The places are weak references: a popup that is already gone gives null and is passed over.
    for (auto* place : {&switchPopup_, &capturePopup_, &namePopup_})
        if (const Ref<PopupWindow> popup = place->lock()) popup->forceClose();
}
// Ends the fight when the player has closed the popup.
void BattleMain::endWith(const Ref<PopupWindow>& popup) {
    if (hud_) hud_->slideOut();
    popup->signalClosed.once(this, [this] { finish(); });
}

// ---- results ------------------------------------------------------------------------------------

core::Hold BattleMain::resultMusic() const {
    using namespace TamlingsAssetPaths;
    // A lost boss fight must be sorted out first, as the next case takes every remaining boss
    // fight for a win.
    if (config_.boss && !victory_) return SoundManager::interruptMusic(MUSIC_BATTLE_LOSS, 0, true);
    if (config_.boss)
        return SoundManager::interruptMusic(contentPath(fight_.defeatedPath), config_.isZir() ? 1 : 0);
    auto music = SoundManager::interruptMusic(victory_ ? MUSIC_BATTLE_VICTORY : MUSIC_BATTLE_LOSS, 0);
    SoundManager::queueUpMusic(MUSIC_BATTLE_RESULTS);
    return music;
}
Script BattleMain::showResults() {
    // Kept in a member, since the hold has to outlast this function; leave() puts another in its
    // place when the picture falls apart.
    music_ = resultMusic();
    hud_->slideOut();
    co_await seconds(0.8);
    if (config_.duel) {
        const auto popup = make<UIDuelResults>(*player_.who, *enemy_.who, victory_);
        // Copied for outcome(). There is time for it, as every branch of leave() waits before
        // dump() reads the answer.
        popup->signalClosed.once(this, [this, popup = popup.get()] { rematch_ = popup->rematch; });
        PopupWindowManager::addPopups({popup}, this, [this] { finish(); });
    } else {
        std::vector<Ref<PopupWindow>> popups = NoticeQueue::take(NoticeQueue::Rank);
        // The result goes in front of the rank notices that were waiting.
        popups.insert(popups.begin(),
                      make<UIFightResults>(*player_.who, *enemy_.who, victory_, result_, config_));
        PopupWindowManager::addPopups(popups, this, [this] { finish(); });
    }
}

// ---- the way back to the world ------------------------------------------------------------------

void BattleMain::breakOff() {
    if (hud_) hud_->slideOut();
    finish();
}
void BattleMain::finish() {
    // Several ways out can meet here; only the first call passes.
    if (std::exchange(finished_, true)) return;
    // Needed for breakOff(), which comes here without having begun the end. It also stops the old
    // flow_ before leave() takes its place.
    beginEnd();
    flow_ = leave();
}
// Picks one of three exits: a cover that fades in, a stage that fades out if there was no hud yet,
// or the falling tiles. All of them end in dump().
Script BattleMain::leave() {
    if (plainly_) {
        screenCover_->visible = true;
        add(screenCover_);
        co_await tween(screenCover_, 1.2, {.alpha = 1}, {.ease = Ease::StrongOut});
    } else if (!hud_) {
        tween(stage_, 1, {.alpha = 0});  // an arena's ground is there already
        co_await seconds(1);
    } else {
        for (Side* s : {&player_, &enemy_}) s->fighter->tamlingSprite->pauseBreathing();
        co_await seconds(0.4);
        music_ = SoundManager::interruptMusic("", 1);
        fallApart();
        // Longer than the tiles need: the last starts before 0.6 seconds and takes 0.4.
        co_await seconds(1.5);
    }
    dump();
}

// Breaks the last picture into tiles, which turn away to the right, the leftmost first.
void BattleMain::fallApart() {
    constexpr float size = 164, middle = size / 2, away = 300;
    const float scale = StageProxy::scale(), width = StageProxy::width(), height = StageProxy::height();
    // Drawn in real pixels: at scale 2 a stage of 800 by 600 gives 1600 by 1200. The shift is
    // there because the stage has its origin at the bottom middle.
    const auto last = make<Bitmap>(int(std::ceil(width * scale)), int(std::ceil(height * scale)), 0xff000000);
    last->draw(*stage_,
               {.matrix = Matrix::scale(scale, scale) * Matrix::shift(std::floor(width / 2), height)});
    // Only after the drawing, and needed so that the live stage does not show behind the tiles.
    stage_->visible = false;

    const int columns = int(std::ceil(width / size)), rows = int(std::ceil(height / size));
    const auto tiles = add(make<Container>());
    for (int n = 0; n < columns * rows; ++n) {
        // Counts down each column before going right: with 5 rows, tile 7 is in column 1, row 2.
        // The delay grows with n, so the left side goes first.
        const float x = float(n / rows) * size, y = float(n % rows) * size;
        const int pixels = int(std::ceil(size * scale));
        const auto tile =
            tiles->add(make<Picture>(last->part({int(x * scale), int(y * scale), pixels, pixels})));
        tile->x = x;
        tile->y = y;
        tile->scaleX = tile->scaleY = 1 / scale;
        const float shear = n % 2 ? -0.5f : 0.5f;
        // Flattens the tile to an upright line, as if seen edge-on. Its width of 164 becomes a
        // height of 82, centred on the old middle and 300 to the right; the sign of the shear
        // alternates from tile to tile.
        const Matrix gone{0, shear / scale, 0, 0, x + middle + away, y + middle - shear * middle};
        tween(tile, 0.4, {.matrix = gone},
              {.ease = Ease::SineIn, .delay = 0.6f * float(n) / float(columns * rows)});
    }
}

void BattleMain::dump() {
    server_->close();
    // Without a result here, the server may know one all the same. One that came while the machine slept was
    // read late: since then virtue has grown, for example.
    const bool slept = behind() - behind_ > 5;
    if (!resultCame_ || slept) TamlingsGlobals::player->signalDoubted.emit();
    // Keeps this object alive to the end of the function, even if a listener lets go of the fight
    // during emit().
    const Ref<BattleMain> whole(this);
    removeAll();
    hud_ = nullptr;
    emit(config_.tutorial ? FightEndEvent::FIGHT_TUTORIAL_COMPLETE : FightEndEvent::FIGHT_COMPLETE,
         outcome());
}
FightEndEvent BattleMain::outcome() const {
    FightEndEvent end;
    end.victory = victory_;
    end.code = result_.code;
    end.bossID = config_.bossID;
    // Later lines win: a fight that is both Boss and Zir is reported as Zir.
    if (config_.boss) end.kind = FightEndEvent::Boss;
    if (config_.duel) end.kind = FightEndEvent::Duel;
    if (config_.isZir()) end.kind = FightEndEvent::Zir;
    if (config_.battleArena && !config_.duel) end.arena = config_.returned["arena"].toText("normal");
    end.rematch = rematch_;
    // Must return before the lines below, which read enemy_.who.
    if (!enemy_.who) {  // it never began
        end.arena = fight_.arena;
        return end;
    }
    const auto& team = enemy_.who->tamlingsNew.active();
    if (!team.empty()) end.bossName = team[0]->name;
    end.opponent = make<TamlingsFriend>(Value().set("name", enemy_.who->name).set("pid", enemy_.who->pid));
    return end;
}

}  // namespace tamlings::battle
