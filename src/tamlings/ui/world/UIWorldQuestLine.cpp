/*
 * Keeps a column of quest icons in step with the last quest line the server sent. Each successful
 * reply is stored, but during the tutorial it is not shown. refreshQuestIcons() drops the slots
 * that have become null, fills the others and lays out the column. An icon with a new quest stays
 * hidden until its picture has settled, pops in, and then signals its arrow to appear. A click
 * hides the arrow and opens the quest.
 */
#include "tamlings/ui/world/UIWorldQuestLine.h"
#include <algorithm>
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/popups/QuestPopup.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

constexpr float resting = 0.8f;  // size of icons that are not under the pointer
constexpr float iconX = 32, arrowX = 75;
// The quest id for which open() calls a script instead of showing a QuestPopup.
constexpr int32_t sendsGifts = -1;

// ---- a quest ------------------------------------------------------------------------------------

UIWorldQuestIcon::UIWorldQuestIcon() : picture_(make<core::RemotePicture>()) {
    name = "quest";
    body->rotation = -10;
    const auto tile = face->add(make<Shape>());
    tile->fill(0xff1d3347).roundRect(-32, -32, 64, 64, 5);
    face->add(picture_);
    picture_->settled.add(this, [this] {
        if (!visible) popIn();  // else only the picture was late
    });
    on(Over, this, [this] { tween(body, 0.1, {.scale = 1}); });
    on(Out, this, [this] { tween(body, 0.1, {.scale = resting}); });
    TooltipManager::addTooltip(this,
                               [this] { return markup(quest_.name + "  ( " + quest_.progressText + " )"); });
}
// Runs for each filled slot on every refresh. With the same aid only the stored data changes,
// which is enough for the tooltip to show new progress; another aid hides the icon and starts the
// entrance again.
void UIWorldQuestIcon::init(const Achievement& quest) {
    const bool same = quest_.aid == quest.aid;
    quest_ = quest;
    if (same) return;
    // A quest replaced within 0.85 seconds of popping in must not call the arrow for its
    // successor, which is still hidden.
    cancel(popping_);
    visible = false;
    picture_->load(quest.spriteBook);
    // This path does not wait for the picture. Since popIn() makes the icon visible, a settled
    // signal that comes later does not start it a second time.
    if (quest.spriteBook == "/") popIn();
}
void UIWorldQuestIcon::popIn() {
    visible = true;
    body->scaleX = body->scaleY = 0.5f;
    tween(body, 0.25, {.scale = 1.5f}, {.ease = Ease::StrongOut});
    // Grows from 0.5 to 1.5 in the first 0.25 seconds, then springs back to the resting size for
    // 0.6. Together that is the 0.85 after which the signal goes out, so change these times
    // together.
    tween(body, 0.6, {.scale = resting}, {.ease = Ease::ElasticOut, .delay = 0.25f, .alongside = true});
    popping_ = after(this, 0.85, [this] { signalNewQuest.emit(); });
}

// ---- the arrow beside it ------------------------------------------------------------------------

UIWorldQuestArrow::UIWorldQuestArrow(bool firstUpdate)
    : sign_(add(make<core::Panel>())), firstUpdate_(firstUpdate) {
    pointer = pointerChildren = false;
    sign_->icon("QuestArrow", 0, -2, {0, 0.5f});
    const auto words = sign_->text("New Quest", 49, -2, 10, White);
    words->style.outlineColor = 0xff8d0303;
    words->maxWidth = 67;
    sign_->visible = false;
    sign_->alpha = 0;
}
Script UIWorldQuestArrow::greet() {
    sign_->x = 40;
    tween(sign_, 0.25, {.x = 0}, {.ease = Ease::SineOut, .alongside = true});
    // The check comes before each second, and a popup pauses the count without resetting it: after
    // two seconds and a long popup, three are still to go.
    for (int seen = 0; seen < 5; ++seen) {  // seconds without a popup in front of it
        co_await until([] { return !core::PopupWindowManager::isOnScreen(); });
        co_await seconds(1);
    }
    hide();
}
void UIWorldQuestArrow::show() {
    greeting_.stop();
    tween(sign_, 0.25, {.fade = 1});
    // True at most once per arrow, and only for arrows made in the first refresh. Every later call
    // ends in the swinging below, which lasts until hide().
    if (std::exchange(firstUpdate_, false)) {
        greeting_ = greet();
        return;
    }
    sign_->x = 0;
    tween(sign_, 0.6, {.x = 10}, {.ease = Ease::SineOut, .repeat = -1, .back = true, .alongside = true});
}
void UIWorldQuestArrow::hide() {
    greeting_.stop();
    tween(sign_, 0.25, {.fade = 0});
}

// ---- the quest line -----------------------------------------------------------------------------

UIWorldQuestLine::UIWorldQuestLine() : WorldUI({0, 0.5f}, {10, -180}, {10, -180}) {
    name = "quest line";
    canToggle = false;
    core::WebCommandManager::listen(TamlingsWebResponseType::PLAYER_QUEST_LINE, this,
                                    [this](const core::WebCommandEvent& event) {
                                        if (!event.success) return;
                                        latestQuestLine_ = event.data;
                                        if (G::completedTutorial) refreshQuestIcons();
                                    });
}

// Works from the stored reply and asks the server for nothing. Before the first reply it does
// nothing and leaves firstUpdate_ set.
void UIWorldQuestLine::refreshQuestIcons() {
    if (latestQuestLine_.isNull()) return;
    std::erase_if(quests_, [this](const Quest& quest) {
        if (!latestQuestLine_.at(quest.slot).isNull()) return false;
        remove(quest.icon);
        remove(quest.arrow);
        return true;
    });
    for (const char* slot : {"creature", "story", "item", "battle", "special"})
        if (const Value& quest = latestQuestLine_.at(slot); !quest.isNull())
            of(slot).icon->init(Achievement(quest));
    layOut();
    // Cleared only after the loop, because of() hands the flag to each arrow it creates there.
    firstUpdate_ = false;
}
// Finds the entry of a slot or appends one. New entries go to the bottom: with "creature" and
// "item" on show, a new "story" comes below "item". Use the reference at once, as the next new
// entry may move the vector's contents.
UIWorldQuestLine::Quest& UIWorldQuestLine::of(const std::string& slot) {
    const auto known = std::ranges::find_if(quests_, [&](const Quest& quest) { return quest.slot == slot; });
    if (known != quests_.end()) return *known;
    const auto icon = make<UIWorldQuestIcon>();
    const auto arrow = make<UIWorldQuestArrow>(firstUpdate_);
    icon->signalNewQuest.add(this, [arrow = arrow.get()] { arrow->show(); });
    // Plain pointers, so that the icon does not own itself through its own handler. The entry in
    // quests_ keeps both objects.
    icon->on(Click, this, [this, icon = icon.get(), arrow = arrow.get()] {
        arrow->hide();
        open(*icon);
    });
    return quests_.emplace_back(Quest{slot, icon, arrow});
}
// Entries already on screen glide to their new height, while new ones are placed there directly.
// The step of 66 is a 64 high tile and a gap of 2, giving 32, 98, 164 and so on.
void UIWorldQuestLine::layOut() {
    float at = 32;
    for (const Quest& quest : quests_) {
        if (quest.icon->parent()) {
            tween(quest.icon, 0.15, {.y = at});
            tween(quest.arrow, 0.15, {.y = at});
        } else {
            put(quest.icon, iconX, at);
            put(quest.arrow, arrowX, at);
        }
        at += 66;
    }
}
void UIWorldQuestLine::open(const UIWorldQuestIcon& icon) {
    if (icon.achievement().aid != sendsGifts)
        return core::PopupWindowManager::addPopups(make<QuestPopup>(icon.achievement()));
    Purchaser::callJavascript("SendGifts");
    G::player->gifted = true;
    refreshQuestIcons();
}

}  // namespace tamlings
