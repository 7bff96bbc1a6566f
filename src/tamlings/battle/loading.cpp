// The beginning of a fight: both sides, their pictures, the stage, and the way onto it.
#include <algorithm>
#include <cmath>
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"
#include "core/sound/SoundManager.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings::battle {

using core::GameGlobals, core::SoundManager;
using G = TamlingsGlobals;

// The fighters stand at equal distances on both sides of x = 0, on the same height.
constexpr float PLAYER_X = -214, ENEMY_X = 214, HOME_Y = -224;

void BattleMain::connect() {
    server_ = make<FightCommandManager>(fight_);
    server_->signalError.add(this, [this](const std::string& why) { onConnectionError(why); });
    server_->commandReceived.add(this, [this](const Value& command) { hear(command); });
    every(this, 1, [this] { watch(); });
    // A server that answers within 1.5 seconds spares the player this line. If it does appear,
    // onGamePlayers removes it with the rest of the layer.
    after(this, 1.5, [this] {
        if (!player_.who && !ending_)
            messageWindowLayer_->add(make<core::Text>("Looking for the other side...", 24));
    });
}
// Measures how long the server has owed an answer, once a second. After 10 seconds the player may
// run away; after 60 the fight is given up as a connection error.
void BattleMain::watch() {
    constexpr double patience = 60, moment = 10;
    // Once the panels exist, the server may be silent while the player chooses, effects run or a
    // creature is being named. Before that, it may be silent as soon as both sides are known and
    // loading has begun.
    const bool ours = hud_ ? choosing_ || busy() : bool(player_.who);  // the server need not say anything now
    // The later of the two times is kept, because startTimer may have moved awaitedSince_ into the
    // future. If a turn of 30 seconds for the opponent is announced at 100, the wait counts from
    // 130: the way out opens at about 140, and the error comes at about 190.
    if (ours || !server_->connected()) awaitedSince_ = std::max(awaitedSince_, gameTime());
    const double silence = gameTime() - awaitedSince_;
    if (silence >= patience) return onConnectionError("The fight server does not answer.");
    if (silence < moment || hangs_ || ending_) return;
    // Keeps the way out from being offered again each second; hear resets it with the next
    // command.
    hangs_ = true;
    if (hud_) {
        say("Waiting for the fight server...");
        hud_->letFlee(true);
    } else {
        // This can happen only before GAME_PLAYERS has come, since afterwards the wait counts as
        // ours until hud_ exists. The removeAll in onGamePlayers takes the button away again.
        const auto button = messageWindowLayer_->add(
            make<UILabelButtonNew>(UILabelButtonNew::RED, 140, 46, "Run Away", 18.f));
        button->x = -70;
        button->y = 40;
        button->on(Click, this, [this] { flee(); });
    }
}

void BattleMain::onGamePlayers(const Value& command) {
    // A repeated message must not replace the sides while the script and the panels use them.
    if (player_.who) return;
    config_ = FightConfig(command["config"]);
    // The server may list the player in either place. Whoever is not player1 is taken to be
    // player2, also when the ID is missing and reads as -1.
    const bool first = command["player1"]["pid"].toInt(-1) == fight_.pid;
    const Value& ours = first ? command["player1"] : command["player2"];
    // A copy, unlike ours, because a key is added to it below.
    Value theirs = first ? command["player2"] : command["player1"];
    theirs.set("daily_opponent", true);  // or creatures of the opponent's own edition would be left out
    player_.who = make<TamlingsPlayer>(ours);
    enemy_.who = make<TamlingsPlayer>(theirs);
    if (ours.has("valor")) G::player->update(Value().set("valor", ours["valor"]));
    nameFinalBoss();
    messageWindowLayer_->removeAll();
    flow_ = start();
}

// The order matters: the stage needs both teams, and the server hears that we are ready only after
// the panels have come in. Commands that arrive before setupScreen has made hud_ stay in held_,
// because busy() is true without it.
Script BattleMain::start() {
    if (config_.battleArena)
        co_await loadArena();
    else
        co_await load();
    setupScreen();
    co_await enter();
    server_->ready();
    replay();  // commands that came too early
}

// ---- pictures and sounds ------------------------------------------------------------------------

Ref<PictureBatch> BattleMain::necessaryPictures() const {
    const auto pictures = make<PictureBatch>();
    pictures->add(contentPath(fight_.backgroundPath), 600'000);
    for (const Side* s : {&player_, &enemy_}) pictures->add(portraitPath(s->who->avatar), 3'000);
    for (const Side* s : {&player_, &enemy_}) {
        // Only the player's own side has spriteHouse, and only against an element boss. In all
        // other cases spriteBack is fetched.
        const bool house = s->isPlayer && config_.isElementBoss();
        for (auto& tamling : s->who->tamlingsNew.active()) {
            pictures->add(contentPath(tamling->spriteAvatar), 6'000);
            pictures->add(contentPath(house ? tamling->spriteHouse : tamling->spriteBack), 50'000);
        }
    }
    return pictures;
}
static void addMoves(const Tamling& tamling, std::vector<std::string>& packages) {
    for (auto& ability : tamling.abilitiesCollection.sorted()) {
        if (ability->elementID) packages.push_back(EffectManager::castOf(ability->elementID));
        packages.push_back(EffectManager::packageOf(*ability));
    }
}
// In the order in which the creatures come into the fight: on a slow line each move takes some seconds.
Script BattleMain::preloadMoves() {
    std::vector<std::string> packages;
    if (!config_.battleArena && !config_.boss) packages = {"action_capture", "action_capture_fail"};
    // These replace the list instead of joining it, and go to the front, because the boss enters
    // with one of them. The names must match those that phase() builds.
    if (config_.isZir())
        packages = {"action_zir1_enter", "action_zir1_exit",  "action_zir2_enter",
                    "action_zir2_exit",  "action_zir3_enter", "action_zir3_exit"};
    // These are copies, so the sorting below leaves the order of the real teams alone.
    std::vector<Ref<Tamling>> teams[]{player_.who->tamlingsNew.active(), enemy_.who->tamlingsNew.active()};
    for (auto& team : teams)
        std::ranges::stable_partition(team, [](auto& tamling) { return tamling->currentHealth > 0; });
    // The teams take turns. With three creatures against one, the order is our first, their first,
    // our second, our third.
    for (size_t place = 0; place < std::max(teams[0].size(), teams[1].size()); ++place)
        for (const auto& team : teams)
            if (place < team.size()) addMoves(*team[place], packages);
    for (const Side* s : {&player_, &enemy_})
        for (auto& item : s->who->inventory)
            if (item->ability->attackSWF.ends_with(".swf"))
                packages.push_back(EffectManager::packageOf(*item->ability));
    for (int element = 1; element <= 8; ++element) packages.push_back(EffectManager::castOf(element));

    for (const std::string& package : packages) {
        // Checked before each package, so the list is fed in bit by bit while the fight goes on,
        // and what the fight needs now is not stuck behind all of it.
        co_await until([this] { return !effects_->loadsEnough(); });
        effects_->loadAssetsForEffect(package);
    }
}
void BattleMain::preloadEffects() {
    // The revision is part of the address, so a new revision is not answered with an older copy
    // from a cache.
    EffectManager::loadEffectManifestData(GameGlobals::cdnURL + G::assetsJsonPath +
                                          "?rev=" + encodeSegment(G::config->effectsDataRevision));
    // Not awaited: it goes on alongside the loading and the fight.
    preloadMoves();
    // The player's moves begin the fight with full charges; countChoice takes them away one by
    // one.
    for (auto& tamling : player_.who->tamlingsNew.active())
        for (auto& ability : tamling->abilitiesCollection.sorted()) ability->charges = ability->maxCharges;

    using namespace TamlingsAssetPaths;
    for (Path sound : {SFX_BATTLE_EFFECT_SPAWN, SFX_BATTLE_EFFECT_DEATH, SFX_BATTLE_EFFECT_EXIT,
                       MUSIC_BATTLE_CAPTURE, MUSIC_BATTLE_RESULTS, MUSIC_BATTLE_VICTORY, MUSIC_BATTLE_LOSS,
                       SFX_XP_ROLL, SFX_TAMLING_XP, SFX_TIMER_TICK})
        SoundManager::addSound(sound);
}

Script BattleMain::load() {
    pictures_ = necessaryPictures();
    constexpr int doa = 771;  // the zone with a picture of its own
    auto type =
        G::player->currentZoneID == doa ? TamlingsLoadScreen::DOA_SCREEN : TamlingsLoadScreen::FIGHT_SCREEN;
    // Comes after the choice by zone, so this fight has its own screen in any zone.
    if (config_.isZir()) type = TamlingsLoadScreen::ZIR_SCREEN;
    loadScreen_ = add(make<TamlingsLoadScreen>(type, pictures_));
    returnMemory();  // the screens before may have left much of it unused
    co_await until([this] { return pictures_->done(); });
    preloadEffects();  // hundreds of pictures, which would hold up those that the fight waits for
    co_await seconds(0.5);
}

// Both sides load at the same time, and show each other how far they are.
Script BattleMain::loadArena() {
    // A computer opponent sends no progress, so it counts as loaded, or the wait below would not
    // end. A report that came before this line is kept.
    enemyLoaded_ = enemyLoaded_ || enemy_.who->isNPC;
    arena_ = messageWindowLayer_->add(make<BattleArenaLoadScreen>(*player_.who, *enemy_.who, config_.duel));
    arena_->on(TamlingsFightEvent::BATTLE_ARENA_MATCH_CANCELED, this, [this](TamlingsFightEvent& event) {
        event.stop();
        server_->cancelMatch();
        beginEnd();
        after(this, 0.5, [this] { finish(); });
    });
    tweenFrom(stage_, 0.5, {.alpha = 0});  // at once it would flash until those panels darken it
    // Done here to be seen behind the arena's panels; setupScreen therefore leaves it out for an
    // arena.
    showBackground();
    co_await seconds(1.25);
    pictures_ = necessaryPictures();
    pictures_->start();
    while (!pictures_->done()) {
        reportProgress(pictures_->progress());
        co_await frames(1);
    }
    // The loop ends without reporting the last step, so the full 100 is sent here.
    reportProgress(1);
    // Begun before the wait for the other side, to use that time.
    preloadEffects();
    co_await until([this] { return enemyLoaded_; });
    // From here on the match can no longer be canceled by a click.
    arena_->pointerChildren = false;
    co_await seconds(0.5);
    arena_->remove();
    // onGamePercentLoaded tests this, so a late report does not reach the removed screen.
    arena_ = nullptr;
}
// Called every frame, but the server hears of a new whole percent only: 0.452 and 0.458 both give
// 45, which is sent once.
void BattleMain::reportProgress(float progress) {
    arena_->update(progress);
    const int percent = int(progress * 100);
    if (percent != playerLastPercent_) server_->loaded(percent);
    playerLastPercent_ = percent;
}
void BattleMain::onGamePercentLoaded(const Value& command) {
    const double percent = command["percent"].toDouble();
    // The server counts to 100 and the screen to 1, so 45 becomes 0.45. The flag below is set even
    // if the screen is not there yet.
    if (arena_) arena_->update(float(percent / 100), false);
    enemyLoaded_ = enemyLoaded_ || percent >= 100;
}

// ---- the stage ----------------------------------------------------------------------------------

void BattleMain::showBackground() {
    core::AssetRetriever::getImageAsset(
        contentPath(fight_.backgroundPath), this,
        [this](Ref<const Bitmap> picture) { stage_->backgroundRetrieved(std::move(picture)); });
}
void BattleMain::setupScreen() {
    if (!config_.battleArena) showBackground();
    const bool boss = config_.isElementBoss();
    player_.fighter = make<BattleSprite>(PLAYER_X, HOME_Y, true, boss);
    enemy_.fighter = make<BattleSprite>(ENEMY_X, HOME_Y, false, boss);
    // This is how a successful flight ends: onGameFlee queues the effect, and the creature's
    // signal then breaks off the fight.
    player_.fighter->tamlingFlee.once(this, [this] { breakOff(); });
    // The fighter that is added last stands in front.
    stage_->addFighter(config_.isZir() ? enemy_.fighter : player_.fighter);
    stage_->addFighter(config_.isZir() ? player_.fighter : enemy_.fighter);
    // Until this is set, busy() holds all queued commands back. It comes after the fighters, which
    // the handlers of those commands use.
    hud_ = add(make<FightHud>(player_.who, enemy_.who, config_, *stage_));
    listenToHud();
}

Script BattleMain::enter() {
    const bool zir = config_.isZir(), arena = config_.battleArena;
    if (!arena) {
        const float silence = zir ? 1.5f : 0.5f, fade = zir ? 2 : 1;
        music_ = SoundManager::interruptMusic(contentPath(fight_.musicPath), silence);
        screenCover_->alpha = 1;
        screenCover_->visible = true;
        // The cover waits until the old music has faded. In an ordinary fight it is gone after 0.5
        // + 1 = 1.5 seconds, and before the final boss after 1.5 + 2 = 3.5, which is just when the
        // panels slide in.
        tween(screenCover_, fade, {.fade = 0}, {.ease = Ease::StrongOut, .delay = silence});
        // The layers move from 50 to 0 in whole pixels.
        if (zir)  // only its layers: its own position follows the size of the screen
            tween(stage_, fade, 50, 0, [this](float y) { stage_->offsetLayers(0, std::round(y)); },
                  {.ease = Ease::StrongOut, .delay = silence});
    }
    // Both kinds of ordinary fight take 2 seconds in all: 0.5 + 1.5 in an arena, where the loading
    // screen has already shown the background, and 1.5 + 0.5 elsewhere.
    double alone = arena ? 0.5 : 1.5, together = 2 - alone;  // seconds: the empty stage; then the panels, too
    if (zir) {
        alone = 3.5;
        together = 1;
    }
    co_await seconds(alone);
    hud_->slideIn();
    co_await seconds(together);
}

}  // namespace tamlings::battle
