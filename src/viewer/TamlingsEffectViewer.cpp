/*
 * Fetches the server's list of files, fills the choices from it and plays the chosen effect
 * between two fighters. The selection goes to showTamling and showBackground, which load pictures;
 * cast loads an effect's assets, queues it and records its file as viewed. Loading and playing
 * share the buttons: showTamling and cast switch them off, and the signals for a ready sprite and
 * a finished queue switch them on when loading_ allows it. open must prepare the stage before it
 * makes the viewer, whose constructor already lays itself out.
 */
#include "viewer/TamlingsEffectViewer.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/console/ConsoleWindow.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/input/QFKeyboard.h"
#include "core/managers/AssetRetriever.h"
#include "core/sound/SoundManager.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/main/stageSizing.h"
#include "viewer/viewer.h"

namespace viewer {

using namespace tamlings;
using namespace tamlings::battle;

static constexpr const char *effectFile = ".swf", *newMark = "--NEW-- ";

// The last part of a path, without its extension.
static std::string nameOf(const std::string& path, std::string_view ending) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is kept.
    // "/pets/fox_back.png" with the ending "_back.png" becomes "fox"; an empty ending removes
    // nothing.
    std::string name = path.substr(path.rfind('/') + 1);
    if (const size_t at = name.find(ending); at != name.npos) name.erase(at, ending.size());
    return name;
}
// Sorts by the given member without regard to case. Equal items keep their order, which matters
// for the effects without a file: their data is empty, so they stay together at the front.
static void sortItems(DropList& list, std::string DropList::Item::*by) {
    std::ranges::stable_sort(list.items,
                             [by](auto& a, auto& b) { return lowerCase(a.*by) < lowerCase(b.*by); });
}

// The fighters stand in the order of Side, because its values serve as their index: the player at
// -214, the enemy at 214. Members are initialized in the order of their declaration, so BASE_URL
// and fightLayer_ have to stay declared before music_ and effects_, which use them.
TamlingsEffectViewer::TamlingsEffectViewer(std::string baseURL)
    : BASE_URL(std::move(baseURL)),
      fighters_{make<BattleSprite>(-214.f, -224.f, true), make<BattleSprite>(214.f, -224.f)},
      effects_(make<EffectManager>(fightLayer_)),
      music_(make<MusicPanel>(BASE_URL)),
      message_(make<Text>("", 14, White, Align::Left)) {
    GameGlobals::cdnURL = TamlingsGlobals::effectsBaseURL = BASE_URL;
    // The time in the address makes it a new one at each start, so that no cached manifest is
    // used.
    EffectManager::loadEffectManifestData(
        BASE_URL + TamlingsGlobals::assetsJsonPath + "?" + std::to_string(wallTime()), true);

    add(fightLayer_);
    for (Side side : {Enemy, Player}) fightLayer_->addFighter(fighters_[side]);  // the player's is in front
    add(tools_);
    add(music_);
    add(make<ConsoleWindow>());
    add(message_);

    ToolPanel& tools = *tools_;
    tools.effectList->items = {{"action_spawn"}, {"action_death"}, {"action_exit"}};
    tools.effectList->selected = 0;
    // They stay off until both creatures have their sprites.
    tools.enableButtons(false);
    tools.playerTamlingList->changed.add(this, [this] { showTamling(Player); });
    tools.enemyTamlingList->changed.add(this, [this] { showTamling(Enemy); });
    tools.backgroundList->changed.add(this, [this] { showBackground(); });
    tools.castPlayer->on(Click, this, [this] { cast(Player, false); });
    tools.castEnemy->on(Click, this, [this] { cast(Enemy, false); });
    tools.selfCastPlayer->on(Click, this, [this] { cast(Player, true); });
    tools.selfCastEnemy->on(Click, this, [this] { cast(Enemy, true); });
    tools.randomCast->on(Click, this, [this] {
        DropList& list = *tools_->effectList;
        const int others = int(list.items.size()) - 1;
        // Picks another effect than the selected one. With 4 items and 2 selected, 1 to 3 is
        // added, and the remainder by 4 gives 3, 0 or 1. Without a selection it counts from 0.
        if (others > 0) list.selected = (std::max(list.selected, 0) + dice().whole(1, others)) % (others + 1);
        cast(dice().whole(0, 1) ? Player : Enemy, self_);
    });
    tools.setViewed->on(Click, this, [this] {
        for (auto& item : tools_->effectList->items) viewed(item.data);
        relabel();
    });
    tools.fullscreenToggle->on(Click, this, [] { app().setFullscreen(!app().fullscreen()); });
    // Either stepper of a pair applies both values. The player's x is mirrored, so the same number
    // moves the two fighters in opposite directions. The captured references point to the steppers
    // themselves, which tools_ holds.
    const auto offset = [this](Side side, Stepper& x, Stepper& y) {
        for (Stepper* stepper : {&x, &y})
            stepper->changed.add(this, [this, side, &x, &y] {
                fighters_[side]->offsetX = side == Player ? -x.value : x.value;
                fighters_[side]->offsetY = y.value;
                fighters_[side]->rest();
            });
    };
    offset(Player, *tools.offsetXStepper, *tools.offsetYStepper);
    offset(Enemy, *tools.enemyOffsetXStepper, *tools.enemyOffsetYStepper);
    for (Side side : {Player, Enemy})
        fighters_[side]->tamlingSprite->mainSpriteReady.add(this, [this, side] {
            loading_[side] = false;
            // The first creature to be ready must not release the buttons while the other still
            // loads or an effect runs.
            tools_->enableButtons(!loading_[Player] && !loading_[Enemy] && !effects_->isRunning());
        });

    effects_->playSFX.add(this, [this](const std::string& path, int) { say(path); });
    // Just a note for now: the creature is replaced when the queue is complete, not in the middle
    // of an effect.
    for (Side side : {Player, Enemy})
        fighters_[side]->tamlingFlee.add(this, [this, side] { fled_[side] = true; });
    effects_->queueComplete.add(this, [this] {
        for (Side side : {Player, Enemy}) {
            // A creature can be gone in two ways: it fled, or an effect took its sprite off the
            // display.
            const bool gone = fled_[side] || !fighters_[side]->tamlingSprite->parent();
            fled_[side] = false;
            if (gone) showTamling(side);
        }
        // Comes after the loop on purpose: showTamling sets loading_, so the buttons stay off
        // until a replaced creature is ready.
        tools_->enableButtons(!loading_[Player] && !loading_[Enemy]);
    });
    message_->on(Click, this, [this] {
        // A click tries again as long as no creatures are listed; later clicks on the message do
        // nothing.
        if (tools_->playerTamlingList->items.empty()) loadListing();
    });
    StageProxy::resized.add(this, [this] { layOut(); });
    // The signal reports later changes of size; the first layout has to be called for.
    layOut();
    loadListing();
}

void TamlingsEffectViewer::layOut() {
    scaleX = scaleY = StageProxy::scale();
    tools_->x = music_->x = StageProxy::width() / 2;
    tools_->y = StageProxy::height();
    message_->x = tools_->x - 535;
    // Puts the message just above the tool panel, whose frame begins 115 above the lower edge.
    message_->y = tools_->y - 130;
}
void TamlingsEffectViewer::say(std::string line) { message_->text = std::move(line); }

void open(App& app, const std::string& baseURL) {
    Stage& stage = *app.stage;
    const auto size = [&stage] {
        prepareAndScaleStageForDevice(float(stage.width()), float(stage.height()));
    };
    StageProxy::init(stage);
    core::QFKeyboard::init(stage);
    // Sets the scale before the viewer exists, because its constructor reads it in layOut.
    size();
    const auto viewer = stage.add(make<TamlingsEffectViewer>(baseURL));
    stage.resized.add(viewer.get(), size);
}

// ---- lists of what the server has ---------------------------------------------------------------

void TamlingsEffectViewer::loadListing() {
    say("Loading the list of files...");
    httpGet(this, BASE_URL + "/game/backend.php?" + std::to_string(wallTime()), [this](HttpReply& reply) {
        if (reply.ok()) readListing(reply.body);
        // Tests the list and not the reply, so a reply without creatures also gets the message, as
        // a failed one does.
        if (tools_->playerTamlingList->items.empty())
            say("No list of files has come from " + BASE_URL + ". Click here to try again.");
    });
}
void TamlingsEffectViewer::readListing(const std::string& xml) {
    Console::log("XML Loaded");
    // Reads <effect>PATH</effect> and the like. Paths that lead away from the server's own address are
    // ignored.
    const auto each = [&](const std::string& tag, std::string_view must, DropList& list,
                          std::string_view ending) {
        // A path is taken if it contains the text in must, which sorts out the files of one tag:
        // of the "tamling" entries those with "_back" are listed. "fire.swf" as an effect becomes
        // the label "fire" with the data "/fire.swf".
        const std::string begin = "<" + tag + ">", end = "</" + tag + ">";
        for (size_t at = xml.find(begin); at != xml.npos; at = xml.find(begin, at)) {
            at += begin.size();
            const size_t to = xml.find(end, at);
            // An entry without its closing tag ends the reading; those before it are kept.
            if (to == xml.npos) return;
            std::string path = xml.substr(at, to - at);
            if (path.empty() || path.find("..") != path.npos || path.find(must) == path.npos) continue;
            if (path.find("@2x.") != path.npos) continue;  // the same picture for large screens
            if (path == "impact_buff.swf") continue;       // it shows what a move changes; here is no move
            // The paths are appended to BASE_URL, so they need the slash in front.
            if (path[0] != '/') path.insert(0, "/");
            list.items.push_back({nameOf(path, ending), path});
        }
    };
    ToolPanel& tools = *tools_;
    // These three are still in front after a sort by data, where their empty paths come first.
    tools.effectList->items.resize(3);  // keep those without a file; the rest is listed anew
    for (DropList* list :
         {tools.playerTamlingList.get(), tools.backgroundList.get(), music_->musicList.get()})
        list->items.clear();
    each("effect", effectFile, *tools.effectList, effectFile);
    // Sorted by path, since relabel puts a mark before some labels and would split the order.
    sortItems(*tools.effectList, &DropList::Item::data);
    relabel();
    each("tamling", "_back", *tools.playerTamlingList, "_back.png");
    for (auto& item : tools.playerTamlingList->items) item.label[0] = upperCase(item.label.substr(0, 1))[0];
    sortItems(*tools.playerTamlingList, &DropList::Item::label);
    // Copied after sorting, so both lists have the same order but selections of their own.
    tools.enemyTamlingList->items = tools.playerTamlingList->items;
    each("background", ".jpg", *tools.backgroundList, ".jpg");
    each("background", ".png", *tools.backgroundList, ".png");
    sortItems(*tools.backgroundList, &DropList::Item::label);
    for (DropList* list :
         {tools.playerTamlingList.get(), tools.enemyTamlingList.get(), tools.backgroundList.get()})
        list->selected = list->items.empty() ? -1 : dice().whole(0, int(list->items.size()) - 1);
    // The empty ending keeps ".mp3" in the label. The address registered below is the same text
    // that MusicPanel::play puts together.
    each("music", ".mp3", *music_->musicList, "");
    for (auto& item : music_->musicList->items) SoundManager::addSound(BASE_URL + item.data);
    sortItems(*music_->musicList, &DropList::Item::label);
    music_->musicList->selected = music_->musicList->items.empty() ? -1 : 0;
    say("");
    // Setting selected directly does not emit changed, so the new choices have to be shown from
    // here.
    showTamling(Player);
    showTamling(Enemy);
    showBackground();
}

// Marks the effects that have not been viewed yet as new, also in the next run.
void TamlingsEffectViewer::relabel() {
    Value files = history_.get("effectFiles");
    bool any = false;
    for (auto& item : tools_->effectList->items) {
        // Effects without a file have no path to remember them by.
        if (item.data.empty()) continue;
        const bool seen = files.at(item.data).toBool();
        if (!seen) files.set(item.data, 0);
        any = any || !seen;
        // Builds the label from the path again, so that marks do not pile up with repeated calls.
        item.label = (seen ? "" : newMark) + nameOf(item.data, effectFile);
    }
    history_.set("effectFiles", files);
    tools_->setViewed->setDisabled(!any);
}
void TamlingsEffectViewer::viewed(const std::string& path) {
    Value files = history_.get("effectFiles");
    // The store is written at the first viewing of a file, not at each repetition.
    if (path.empty() || files.at(path).toBool()) return;
    history_.set("effectFiles", files.set(path, 1));
    history_.save();
}

// ---- the stage ----------------------------------------------------------------------------------

void TamlingsEffectViewer::showTamling(Side side) {
    ToolPanel& tools = *tools_;
    const auto* chosen = (side == Player ? tools.playerTamlingList : tools.enemyTamlingList)->chosen();
    // Must come before loading_ is set: with nothing to load, no sprite would report ready and
    // clear it.
    if (!chosen) return;
    // Set before init, so that a sprite which is ready at once can clear it again.
    loading_[side] = true;
    tools.enableButtons(false);
    (side == Player ? tools.offsetXStepper : tools.enemyOffsetXStepper)->value = 0;
    (side == Player ? tools.offsetYStepper : tools.enemyOffsetYStepper)->value = 0;
    // The listing takes in back pictures alone, so the enemy is shown from behind too.
    fighters_[side]->init(make<Tamling>(Value().set("sprite_back", chosen->data)));
}
void TamlingsEffectViewer::showBackground() {
    const auto* chosen = tools_->backgroundList->chosen();
    if (!chosen) return;
    // The picture may arrive after another background was chosen. The path is copied into the
    // callback and compared then, so a late picture does not replace the newer choice.
    AssetRetriever::getImageAsset(chosen->data, this,
                                  [this, path = chosen->data](Ref<const Bitmap> background) {
                                      const auto* now = tools_->backgroundList->chosen();
                                      if (now && now->data == path)
                                          fightLayer_->backgroundRetrieved(background);
                                  });
}

// Plays the selected effect at the fighter on the side at; with self that fighter is its own
// caster, otherwise the opposite one casts.
void TamlingsEffectViewer::cast(Side at, bool self) {
    const auto* chosen = tools_->effectList->chosen();
    // Returns before the buttons go off, since no effect would follow to switch them on again.
    if (!chosen) return;
    tools_->enableButtons(false);
    self_ = self;
    BattleSprite &target = *fighters_[at], &other = *fighters_[at == Player ? Enemy : Player];
    BattleSprite& caster = self ? target : other;
    // An entry without a file carries the action's own name as its label and needs no download.
    if (chosen->data.empty()) return effects_->addEffect(chosen->label, target);
    const std::string path = chosen->data, package = nameOf(path, effectFile);
    if (!tools_->useCachedToggle->on) {
        TamlingsGlobals::swfRevisionAbilities = std::to_string(wallTime());  // else they come from the disk
        // Drops the assets already held for this effect as well as changing the revision.
        effects_->setAssets(package, nullptr);
    }
    say("Downloading effect file: " + path);
    effects_->loadAssetsForEffect(package, this, [this, package, path, &caster, &target] {
        // Queued before the checks, which decide just the message and whether the file counts as
        // viewed. The references stay valid: the fighters live as long as the viewer.
        effects_->addEffect(package, caster, target);
        const EffectList::Entry* const effect = EffectList::find(package);
        if (!effect || !effect->row.make) return say(package + " has no scene yet");
        if (!EffectManager::manifest.isObject()) return say("The list of pictures has not come");
        viewed(path);
        relabel();
    });
}

}  // namespace viewer
