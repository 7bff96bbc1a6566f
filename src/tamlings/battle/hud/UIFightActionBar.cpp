/*
 * Builds the tabbed bar of choices and keeps its look in step with the fight. The constructor
 * fills the pages from the player's data, and init() sets the fighter and opens the first tab.
 * paint() derives from the present state which page shows and which cells are barred, so changes
 * to magicUsed, refused and askedAbout take effect when it next runs. Messages go their own way,
 * through a queue that tell() empties at reading speed.
 */
#include "tamlings/battle/hud/UIFightActionBar.h"
#include <algorithm>

namespace tamlings::battle {

constexpr float lineWidth = 262;  // of a message

namespace {

class UIFightActionTab : public core::UIBitmapButton {
public:
    explicit UIFightActionTab(const char* title) : UIBitmapButton("ButtonBGDarkLightBlue", 94, 56) {
        chosenPicture = stretched("ButtonBGLightBlue", 94, 56);
        label_ = face->text(title, 47, 20, 15, Pale);
        offWhile = [this] { return chosen; };
    }

private:
    void look(State state) override {
        label_->style.color = chosen ? White : Pale;
        UIBitmapButton::look(state);
    }
    Ref<core::Text> label_;
};

}  // namespace

UIFightActionBar::UIFightActionBar(const Ref<TamlingsPlayer>& player)
    : WorldUI({0.5f, 1}, {-342, -109}, {-342, 42}, false), player_(player) {
    frame("ContentBGDark3Corner", 397, -41, 280, 60);
    message_ = text("", 537, -21, 16);
    message_->maxWidth = lineWidth;
    message_->maxHeight = 34;
    // Added before the frames of the bar, which cover the lower ends of the tabs: these reach from
    // -37 down to 19, and the bar begins at 0.
    tabLayer_ = add(make<core::Panel>());
    frame("ButtonBGDarkLightBlue", 0, 0, 684, 105);
    frame("ContentBGDark", 10, 11, 664, 84);
    nothing_ = put(make<core::Panel>(), 20, 23);
    const auto ground = nothing_->add(make<Shape>());
    ground->fill(0xff184e6b).rect(0, 0, 644, 60);
    ground->fill(0xff2a6685).roundRect(0, 0, 644, 60, 4);
    why_ = nothing_->text("", 322, 29, 16, Pale);
    why_->maxWidth = 634;

    abilities_ =
        put(make<UITrainingAbilityButtons>(UITrainingAbilityButtons::Button::TYPE_FIGHT, true), 14, 23);
    magic_ = things(ItemSelectedEvent::SPECIAL_ATTACK_SELECTED, true);
    items_ = things(ItemSelectedEvent::ITEM_SELECTED, false);
    tamlings_ = put(make<PagedView<UIFightTamlingButton>>(4, 1, 165, 0), 14, 14);
    tamlings_->show(player->tamlingsNew.active());

    // Has to be the first tab, because init() addresses it as tabs_[0].
    addTab("Abilities", "No abilities!? How did that happen?", abilities_, true);
    // Without magic there is no such tab, and as paint() shows and hides only the contents of
    // tabs, the page must be hidden here.
    if (magic_->length())
        addTab("Magic", "You are out of Magic. Head to the Magic Shop in town to get more!", magic_, true);
    else
        magic_->visible = false;
    addTab("Items", "You are out of Items. Head to the Item Shop in town to get more!", items_,
           items_->length() > 0);
    addTab("Tamlings", "No Tamlings!? How did that happen?", tamlings_, tamlings_->length() > 0);
    std::vector<Ref<core::UIBitmapButton>> buttons;
    for (const Tab& tab : tabs_) buttons.push_back(tab.button);
    open_ = make<OneOf>(buttons);
    // No tab is open until init(); paint() takes -1 to mean none.
    open_->choose(-1);
    disable();
}

void UIFightActionBar::updateMessageBox(std::string line) {
    if (line.empty()) {
        telling_.stop();
        lines_.clear();
        message_->text = "";
        return;
    }
    lines_.push_back(std::move(line));
    // A running script picks up the new line by itself; a second one would take lines from the
    // same queue. The last line stays in the box until another comes or "" clears it.
    if (!telling_.running()) telling_ = tell();
}
Script UIFightActionBar::tell() {
    while (!lines_.empty()) {
        // For slow readers; but the next line may name a move, and should come before that strikes.
        const double patience = std::clamp(0.055 * double(lines_.front().size()), 0.9, 1.6);
        // A line that would have to shrink too much is broken into two of about equal length.
        const float length = TextLayout(lines_.front(), core::lettering(16)).width();
        message_->style.wrap = 13 * length > 16 * lineWidth ? std::min(0.6f * length, lineWidth) : 0;
        message_->text = std::move(lines_.front());
        lines_.pop_front();
        co_await seconds(patience);
    }
}

// A page of magic, or of all other items. Those for weaker creatures come first.
Ref<UIFightActionBar::Things> UIFightActionBar::things(const ItemSelectedEvent::Type& type, bool magic) {
    std::vector<Ref<InventoryItem>> list;
    for (auto& item : player_->inventory)
        if ((item->category == "special") == magic) list.push_back(item);
    // The stable sort keeps the inventory's order among items for the same level.
    if (!magic)
        std::ranges::stable_sort(list,
                                 [](auto& a, auto& b) { return a->minTamlingLevel < b->minTamlingLevel; });
    // The factory holds type by reference, so the caller must pass something that lasts as long as
    // the view.
    const auto view = put(make<Things>(3, 1, 220, 0, [&type] { return make<UIFightItemButton>(type); }), 14,
                          magic ? 16 : 14);
    if (magic)
        view->addArrows(view->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), -40, 29),
                        view->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 678, 29));
    else
        view->addArrows(view->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), -62, -8),
                        view->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 676, -8));
    view->show(list);
    return view;
}

// Tabs are 94 wide and 97 apart, at 9, 106, 203 and 300. The place in tabs_ is also the number
// that open_ reports.
void UIFightActionBar::addTab(const char* title, const char* empty, Ref<DisplayObject> content, bool filled) {
    const int n = int(tabs_.size());
    const auto button = tabLayer_->put(make<UIFightActionTab>(title), 9 + 97 * float(n), -37);
    content->visible = false;
    tabs_.push_back({title, empty, std::move(content), filled, button});
}

// The fighter must not be null. Whether the first tab shows moves or its notice is decided anew
// for each one.
void UIFightActionBar::init(const Ref<Tamling>& fighter) {
    fighter_ = fighter;
    abilities_->init(fighter);
    tabs_[0].filled = !fighter->abilitiesCollection.sorted().empty();
    open_->choose(0);
}
// The moves change at once, while the other pages read enabled_ in paint().
void UIFightActionBar::enable() {
    enabled_ = true;
    abilities_->enable();
}
void UIFightActionBar::disable() {
    enabled_ = false;
    abilities_->disable();
}
// The first move is the last of those on a page of four: 3 moves give 2, 6 give 3, and none gives
// 0. With 3 moves tutorialMoveX() is thus -228 + 320 = 92.
int UIFightActionBar::firstMove() const {
    const int moves = fighter_ ? int(fighter_->abilitiesCollection.sorted().size()) : 0;
    return std::clamp(moves, 1, 4) - 1;
}
float UIFightActionBar::tutorialMoveX() const { return -228 + 160 * float(firstMove()); }
void UIFightActionBar::disableForTutorial() {
    tabLayer_->pointerChildren = false;
    const bool known = fighter_ && !fighter_->abilitiesCollection.sorted().empty();
    abilities_->enableOnlyOneButtonBySlot(
        known ? fighter_->abilitiesCollection.sorted()[size_t(firstMove())]->slot : 0);
}

// The first reason that applies is the one shown, and "" means that the item can be used. Before
// init() there is no fighter, so level and element are not checked. An item for level 10 refuses a
// fighter of level 8 but accepts one of level 10.
std::string UIFightActionBar::refusal(const InventoryItem& item) const {
    constexpr int noPairs = 46;  // an item that does nothing for creatures of two elements
    if (item.usedInBattle) return "Used up";
    if (refused.lock().get() == &item) return "Not needed now";
    if (!fighter_) return "";
    if (fighter_->level < item.minTamlingLevel) return "Needs level " + std::to_string(item.minTamlingLevel);
    if (item.itemID == noPairs && fighter_->element.elementID >= 9) return "Not for two elements";
    return "";
}
void UIFightActionBar::paint(Recorder& recorder) {
    for (int i = 0; i < int(tabs_.size()); ++i)
        tabs_[size_t(i)].content->visible = i == open_->chosen() && tabs_[size_t(i)].filled;
    const Tab* const open = open_->chosen() < 0 ? nullptr : &tabs_[size_t(open_->chosen())];
    nothing_->visible = open && !open->filled;
    if (nothing_->visible) why_->text = open->empty;

    for (auto& cell : magic_->cells) cell->refusal = magicUsed ? "Once per fight" : "";
    for (auto& cell : items_->cells) cell->refusal = cell->item() ? refusal(*cell->item()) : "";
    for (const auto& things : {magic_, items_})
        for (auto& cell : things->cells) cell->setDisabled(!enabled_ || !cell->refusal.empty(), enabled_);
    for (auto& cell : tamlings_->cells) {
        cell->setDisabled(!enabled_);
        // An empty cell and an unset fighter_ or askedAbout are all null and would match each
        // other without the first test.
        cell->fights = cell->tamling() && cell->tamling() == fighter_;
        cell->chosen = cell->tamling() && cell->tamling() == askedAbout.lock();
    }
    // Comes last, so that the base class paints with what was set above.
    WorldUI::paint(recorder);
}

}  // namespace tamlings::battle
