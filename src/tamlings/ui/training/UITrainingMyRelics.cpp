/*
 * Shows a creature's relic slots and a scrolling list of the player's relics to fill them from.
 * Picking a slot only records its index and signals, and the list only emits the relic that was
 * clicked, so neither changes the creature itself. Both work on the creature handed to init(), and
 * the slots read it afresh at each paint. The rows ask the list for an objection through a
 * callback, so their look, tooltip and clicks all follow one rule. A picked slot stays selected
 * until returnToNormal() is called.
 */
#include "tamlings/ui/training/UITrainingMyRelics.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/utils/format.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;
using core::Corner;

// ---- the creature's slots

UITrainingRelicSlots::UITrainingRelicSlots(float step) : step_(step) {
    light_ = put(make<Rays>(73.f, 1.f), 31, 31);
    // The configured number is held to 0..4: a setting of 6 gives four slots, and a negative one
    // gives none.
    const int count = std::clamp(G::config->tamlingMaxRelics, 0, 4);
    core::Console::log("Max Relics: " + std::to_string(count));
    for (int i = 0; i < count; ++i) {
        const auto slot = put(make<UITrainingRelicSlot>(i), 0, step_ * float(i));
        slot->on(Click, this, [this, i] { choose(*slots_[size_t(i)]); });
        slots_.push_back(slot);
    }
}
// The index is stored before the signal goes out, so a listener can already read it from
// selectedSlot(). A locked slot changes nothing.
void UITrainingRelicSlots::choose(const UITrainingRelicSlot& slot) {
    if (slot.locked) return;
    selected_ = slot.slot;
    signalEquip.emit();
}
void UITrainingRelicSlots::paint(Recorder& recorder) {
    light_->visible = selected_ >= 0;
    // With a step of 60 and slot 2 selected, the light lands at 31 + 120 = 151. At -1 the position
    // is meaningless, but the light is hidden then.
    light_->y = 31 + step_ * float(selected_);
    for (const auto& slot : slots_) {
        // Set before the check for a creature, so that without one the slots are hidden and not
        // left as they were.
        slot->visible = tamling_ && tamling_->relicSlots > 0;
        if (!tamling_) continue;
        // With relicSlots at 2, slots 0 and 1 are open while 2 and 3 are locked. A locked slot
        // gets null, so relics is indexed only below relicSlots and must have that many entries.
        slot->locked = slot->slot >= tamling_->relicSlots;
        slot->init(slot->locked ? nullptr : tamling_->relics[size_t(slot->slot)]);
        // One selection disables all the slots, the selected one included, until the selection is
        // reset.
        slot->setDisabled(selected_ >= 0);
        slot->faded = slot->slot == selected_ ? 1 : 0.6f;
    }
    Panel::paint(recorder);
}

// ---- relics to choose from

class UITrainingRelicPanel : public core::UIBitmapButton {
public:
    using WhyNot = Fn<std::string(const TamlingsRelic&)>;
    // whyNot is kept as a function and asked again for each look, tooltip and click check, so a
    // row follows a change of creature without being told.
    explicit UITrainingRelicPanel(WhyNot whyNot)
        : UIBitmapButton("ButtonBGLightBlue", 222, 96), whyNot_(std::move(whyNot)) {
        slot_ = face->icon("RelicSlotEquipped", 42, 48);
        icon_ = face->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 44, .maxHeight = 44}), 42,
                          48);
        count_ = face->text("", 66, 74, 14, White);
        name_ = face->text("", 82, 25, 16, White, Align::Left);
        effect_ = face->text("", 82, 48, 13, Cream, Align::Left);
        level_ = face->text("", 82, 71, 13, Gold, Align::Left);
        name_->maxWidth = effect_->maxWidth = level_->maxWidth = 132;
        faded = 1;
        // isShop() must come first: it is true for a null relic, which whyNot_ would otherwise
        // dereference. The shop row is never switched off here.
        offWhile = [this] { return !isShop() && !whyNot_(*relic_).empty(); };
        TooltipManager::addTooltip(this, [this] { return tooltip(); });
    }
    void init(const Ref<TamlingsRelic>& relic) { relic_ = relic; }

protected:
    void look(State state) override {
        const bool shop = isShop(), can = shop || whyNot_(*relic_).empty();
        setPicture(stretched(can ? "ButtonBGLightBlue" : "ContentBGDark", 222, 96));
        slot_->bitmap = picture(shop || !can ? "RelicSlotEmpty" : "RelicSlotEquipped");
        icon_->path = shop ? "" : relic_->sprite;
        icon_->color = can ? ColorTransform{} : ColorTransform{0.6f, 0.7f, 0.8f};
        // Only a stack shows its size: three of a relic give "x3", a single one gives no text.
        count_->text = !shop && relic_->count > 1 ? "x" + std::to_string(relic_->count) : "";
        name_->text = shop ? "Get more Relics" : relic_->name;
        effect_->text = "";
        // Only the first effect fits on the row, and a relic may have none. The tooltip lists them
        // all.
        if (shop)
            effect_->text = "Visit the shop";
        else if (!relic_->effects.empty())
            effect_->text = relic_->effects[0];
        level_->text = shop ? "" : "Level " + std::to_string(relic_->level);
        name_->style.color = can ? White : Faint;
        effect_->style.color = can ? Cream : Faint;
        level_->style.color = can ? Gold : Salmon;
        UIBitmapButton::look(state);
    }

private:
    // A row with no relic yet counts as the shop link too, so the other methods may use relic_
    // freely once this is false.
    bool isShop() const { return !relic_ || !relic_->relicID; }
    std::string tooltip() const {
        if (isShop()) return "Don't take chances in the arena. Get the best relics for your team.";
        const std::string objection = whyNot_(*relic_);
        return objection.empty() ? core::asLines(relic_->effects) : objection;
    }
    const WhyNot whyNot_;
    Ref<Picture> slot_;
    Ref<ContentPicture> icon_;
    Ref<core::Text> count_, name_, effect_, level_;
    Ref<TamlingsRelic> relic_;
};

UITrainingMyRelics::UITrainingMyRelics() : SlidingPane(246, 634) {
    const auto cancel = make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 76, 30, "Cancel", 14);
    cancel->on(Click, this, [this] { signalCancel.emit(); });
    if (!G::condenseVerticalUI) put(cancel, 84, 594);  // hangs below the list
    frame("ButtonBGDarkGreen", 4, 0, 136, 60);
    text("My Relics", 72, 19, 18, White)->style.outlineColor = Moss;
    icon("TrainingRelicTamlingBG", 0, 37, Corner);
    const auto whose = put(make<core::Panel>(), 5, 52);
    whose->pointer = whose->pointerChildren = false;  // nothing to choose here
    header_ = whose->put(make<UITrainingTamlingPanel>(), 0, 0);
    icon("TrainingRelicsBG", 0, 113, Corner);
    text("Choose a Relic to Equip:", 122, 131, 13, White)->style.letterSpacing = 0.5f;
    // Four rows, 108 apart from 146: the last starts at 470 and, being 96 high, ends at 566, where
    // the arrows begin.
    list_ = put(make<PagedView<UITrainingRelicPanel, Ref<TamlingsRelic>>>(
                    1, 4, 0.f, 108.f,
                    [this] {
                        return make<UITrainingRelicPanel>(
                            [this](const TamlingsRelic& relic) { return whyNot(relic); });
                    }),
                11, 146);
    list_->step = 1;
    const auto up = put(make<UINavigationButton>(UINavigationButton::UP), 92, 566);
    const auto down = put(make<UINavigationButton>(UINavigationButton::DOWN), 128, 566);
    list_->addArrows(up, down);
    if (G::condenseVerticalUI) put(cancel, 157, 567);  // no room below
    list_->signalChosen.add(this, [this](const Ref<TamlingsRelic>& relic) {
        // The shop link is sorted out first, as its placeholder must never be emitted as a relic
        // to equip.
        if (!relic->relicID) return signalShop.emit();
        if (whyNot(*relic).empty()) signalEquipRelic.emit(relic);
    });
    G::player->relics.signalUpdate.add(this, [this] { show(); });
    show();
}
// The rows need no refill here, because whyNot() reads tamling_ at the moment it is asked.
void UITrainingMyRelics::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    header_->init(creature);
}
Container* UITrainingMyRelics::list() const { return list_.get(); }
void UITrainingMyRelics::show() {
    auto relics = G::player->relics.sorted();
    // The placeholder goes into a local copy, so the player's own collection is untouched. Three
    // relics make four rows with the link; four or more get no link.
    if (relics.size() < 4) {  // room for a link to the shop
        relics.push_back(make<TamlingsRelic>());
        relics.back()->relicID = 0;
    }
    // Keeps the scroll position when the relics change, but not past the end: with six entries the
    // top row is at most 2, and with four or fewer it is 0.
    list_->goTo(std::clamp(list_->top(), 0, std::max(0, int(relics.size()) - 4)));
    list_->show(relics);
}
std::string UITrainingMyRelics::whyNot(const TamlingsRelic& relic) const {
    if (!tamling_) return "";
    // An equal level is enough. The level is checked before uniqueness, so a relic that fails both
    // reports the level.
    if (tamling_->level < relic.level)
        return tamling_->name + " does not meet the level requirement needed to equip this Relic";
    if (relic.unique && tamling_->hasRelic(relic.relicID))
        return relic.name + " is a unique relic, and " + tamling_->name + " already has one equipped";
    return "";
}

}  // namespace tamlings
