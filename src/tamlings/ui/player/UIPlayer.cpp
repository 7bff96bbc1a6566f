/*
 * Runs the profile window as one column with a set of pages that are built when first shown and
 * then kept. The constructor makes the column, the figure and the tabs, and onEnter() opens the
 * first page. Tabs and the pages' own signals lead to show(), which closes the old page, opens the
 * new one and redraws the column. The appearance page reports each change, which dresses the
 * figure, and its choice goes out through save(). maker_, save_ and nameEntry_ stay null until
 * buildAppearance() has run, and nameEntry_ also after the tutorial.
 */
#include "tamlings/ui/player/UIPlayer.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/player/UIPlayerPageTraits.h"
#include "tamlings/ui/player/pages.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;
using Button = UILabelButtonNew;

// Positions: the left edge of the column, the tops of its body and tab, and where pages slide out.
static constexpr float left = -284, top = -186, tabTop = -226, pageLeft = left + 222;

struct PageTab {
    const char *icon, *tooltip, *title;
    int place;  // from the top
};
// Indexed by UIPlayerPage::Kind, so the rows must keep the order of that enum. The order on the
// screen comes from place instead: Traits is last here but has place 0, the top.
static constexpr PageTab pageTabs[] = {{"TabIconAvatar", "Change Appearance", "Appearance", 1},
                                       {"TabIconRank", "Player Rank", "Player Rank", 2},
                                       {"TabIconTamlings", "Checklist", "Checklist", 3},
                                       {"TabIconTalents", "Traits", "Player Traits", 0}};

namespace {
class UIPlayerTabButton : public core::UIBitmapButton {
public:
    explicit UIPlayerTabButton(const PageTab& tab) : UIBitmapButton("ButtonBGDarkLightBlue", 57, 47) {
        face->icon(tab.icon, 9, 5, core::Corner);
        // Compares addresses, so the button must be given the element of pageTabs itself; a copy
        // would never match.
        if (&tab == &pageTabs[UIPlayerPage::Rank])
            face->text([] { return std::to_string(G::player->level); }, 27, 23, 14, White)
                ->style.outlineColor = Moss;
        TooltipManager::addTooltip(this, tab.tooltip);
    }

protected:
    void look(State state) override {
        // A chosen tab keeps its lit look whatever the pointer does, and sticks out 7 further to
        // the left.
        UIBitmapButton::look(chosen ? State::Over : state);
        body->x = chosen ? -7 : 0;
    }
};
// Dark, not transparent, while it is off: friends' names may lie behind it.
class SaveButton : public Button {
public:
    using Button::Button;

protected:
    void look(State state) override {
        Button::look(state);
        // Set after the base class has applied its own look, so that these values win. The colour
        // is written in each state, or the darkening would remain once the button is on again.
        body->alpha = 1;
        body->color = state == State::Disabled ? ColorTransform{0.5f, 0.6f, 0.65f} : ColorTransform{};
    }
};
}  // namespace

// A page number outside the enum, such as -1 or 4, falls back to Rank. page_ starts as first_
// while pages_ is still empty, so the first show() finds nothing to close.
UIPlayer::UIPlayer(int firstPage, bool onlyThis)
    : first_(firstPage >= 0 && firstPage <= Page::Traits ? Page(firstPage) : Page::Rank),
      behind_(put(make<core::Panel>(), 0, 0)),
      column_(put(make<core::Panel>(), left, top)),
      figure_(add(make<UIPlayerAvatarPreview>())),
      page_(first_) {
    addTabs(!onlyThis);
    random_ = put(make<Button>(Button::LIGHT_BLUE, 198, 34, "Random", 16.f), left + 15, top + 340);
    // The click handler uses maker_ without a check and relies on this condition, as maker_ is
    // null until the appearance page is built.
    random_->offWhile = [this] { return !maker_ || !maker_->ready(); };
    random_->on(Click, this, [this] { maker_->randomize(); });
    // New clothes change the bounds of the figure, so it is scaled and placed again once they are
    // there. Dropping the hold ends the busy sign that dressFigure() began.
    figure_->signalUpdated.add(this, [this] {
        dressing_ = nullptr;
        placeFigure();
    });
    const AvatarLook look = avatarLook(*G::player);
    // "/" stands for no piece. The figure then stays empty until the appearance page dresses it.
    if (look.outfitPath != "/") figure_->init(look);
    showColumn(first_);
    // The answer to askObtained() arrives here, not in a handler of that request.
    core::WebCommandManager::listen(TamlingsWebResponseType::PLAYER_TAMLINGS_OBTAINED, this,
                                    [this](const core::WebCommandEvent& event) {
                                        if (!closed()) G::player->checklist.updateFromArray(event.data);
                                    });
}
void UIPlayer::addTabs(bool all) {
    std::vector<Ref<core::UIBitmapButton>> buttons;
    // All four buttons are made even when only one is shown, so that a button's index in tabs_
    // equals its page. With all tabs, place 2 lies 14 + 108 = 122 below top; a single tab takes
    // the uppermost position.
    for (const PageTab& tab : pageTabs) {
        const auto button = behind_->put(make<UIPlayerTabButton>(tab), left - 45,
                                         top + 14 + (all ? 54 * float(tab.place) : 0));
        button->visible = all || &tab == &pageTabs[first_];
        buttons.push_back(button);
    }
    tabs_ = make<OneOf>(buttons);
    tabs_->signalChosen.add(this, [this](int page) { show(Page(page)); });
    if (!all) return;
    // Both signals below can change whether a trait is free, so each leads here. Assigning null
    // drops the hold and with it the flashing. The call at the end covers a trait that is free
    // already when the window opens.
    const auto flashWhenFree = [this, traits = buttons[Page::Traits].get()] {
        traitsCall_ = G::player->talentAvailable() ? flashing(*traits, 1.7f) : nullptr;
    };
    G::player->signalUpdated.add(this, flashWhenFree);
    G::player->talents.signalUpdated.add(this, flashWhenFree);
    flashWhenFree();
}
void UIPlayer::onEnter() {
    PopupWindow::onEnter();
    show(first_);
}

// ---- pages

void UIPlayer::showColumn(Page page) {
    // Title and frame sizes depend on the page, so the column is emptied and drawn anew. The
    // figure and the two buttons are not its children and survive this; they are only shown,
    // hidden or moved.
    const bool maker = page == Page::Appearance;
    page_ = page;
    column_->removeAll();
    // tabTop - top is -40, so the title's frame begins 40 above the body of the column.
    column_->frame("ButtonBGDarkGreen", 5, tabTop - top, 162, 62);
    const auto title = column_->text(pageTabs[page].title, 86, tabTop - top + 20, 20, White);
    title->maxWidth = 151;
    title->style.outlineColor = Moss;
    column_->frame("MainBG2Corner", 0, 0, 228, maker ? 382 : 336);
    column_->frame(maker ? "ContentBG1Corner" : "ContentBG2Corner", 10, 10, 208, maker ? 322 : 314);
    const auto light = column_->put(make<Shape>(), 114, 166);
    light->fill(Gradient::around({0, 0}, 100, {{0, 0x8062cdf2}, {1, 0x0062cdf2}}, 1.4f))
        .ellipse(-100, -140, 200, 280);
    random_->visible = maker;
    if (save_) save_->visible = maker;
    placeFigure();
}
void UIPlayer::show(Page page) {
    tabs_->choose(page);
    // page_ still names the old page here, because only showColumn() below changes it. Closing
    // must therefore come first. Pages are hidden, not destroyed, so an unsaved choice of clothes
    // outlives a change of tabs.
    if (pages_[page_] && page != page_) pages_[page_]->close();
    if (!pages_[page]) {
        // The sheet lies UIPlayerPage::above below the page's origin. Raising the page by the same
        // amount brings the sheet's upper edge level with the column's.
        pages_[page] = behind_->put(build(page), pageLeft, top - UIPlayerPage::above);
        pages_[page]->signalClose.add(this, [this] { leave(); });
        pages_[page]->signalOpenPage.add(this, [this](Page next) { show(next); });
    }
    behind_->addAt(pages_[page], 0);  // the page that leaves slides above it
    pages_[page]->open();
    // Comes after build(), so that a save button made just now gets its visibility too.
    showColumn(page);
    if (page == Page::Rank || page == Page::Checklist) askObtained(*pages_[page]);
}
Ref<UIPlayerPage> UIPlayer::build(Page page) {
    switch (page) {
        case Page::Appearance:
            return buildAppearance();
        case Page::Rank:
            return make<UIPlayerPageRank>();
        case Page::Checklist:
            return make<UIPlayerPageTamlings>();
        default:
            return make<UIPlayerPageTraits>();
    }
}
// Asks which species the player has owned, once for both pages that show them.
void UIPlayer::askObtained(const UIPlayerPage& page) {
    // The flag is set before the answer is there, so switching between the two pages meanwhile
    // sends no second request. A failure clears it, and the next visit to either page asks again.
    if (std::exchange(knowsObtained_, true)) return;
    ask(this, "/player_flash/obtained",
        {.lock = page.sheet.get(),
         .fills = true,
         .failText = "An error occurred when retrieving your Tamlings.",
         .failed = [this](const Value&) { knowsObtained_ = false; },
         .answer = TamlingsWebResponseType::PLAYER_TAMLINGS_OBTAINED});
}

// ---- appearance

Ref<UIPlayerPage> UIPlayer::buildAppearance() {
    const bool beginning = !G::completedTutorial;
    maker_ = make<UIPlayerPageAvatar>(!beginning);
    maker_->signalChanged.add(this, [this] { dressFigure(); });
    save_ = behind_->put(
        make<SaveButton>(Button::DARK_GREEN_NO_CORNER, 190, 41, beginning ? "Save & Play" : "Save Changes"),
        left + 19, top + 379);
    // With a name to enter, saving is allowed even if the clothes are unchanged. ready() is
    // required in both cases, because saveCommand() needs a chosen outfit and hair.
    save_->offWhile = [this] { return !maker_->ready() || (!nameEntry_ && !maker_->changed()); };
    save_->on(Click, this, [this] { pressSave(); });
    if (!beginning) return maker_;

    nameEntry_ = maker_->put(make<UIPlayerAvatarNameEntry>(), 28, UIPlayerPage::above + 326);
    nameEntry_->signalEntered.add(this, [this] { pressSave(); });
    // A bad name only dims the button and does not turn it off, so a press still reaches
    // pressSave(), which asks for a name. The alpha left by the last call tells whether the name
    // has just become valid, and only then the button flashes.
    const auto judge = [this] {
        const bool valid = nameEntry_->isValidPlayerName();
        if (valid && save_->alpha < 1) flash(*save_);
        save_->alpha = valid ? 1 : 0.6f;
    };
    nameEntry_->signalNameUpdated.add(this, judge);
    judge();  // the game service may have given a name
    maker_->signalOpened.once(this, [this] { nameEntry_->setSelection(); });
    return maker_;
}
void UIPlayer::dressFigure() {
    // Held before init(), since the figure's update signal is what releases it; the other way
    // round, an update during init() would leave the column busy.
    dressing_ = busy(column_.get());
    figure_->init(maker_->look());
    flash(*figure_);
}
void UIPlayer::placeFigure() {
    const Rect all = figure_->localBounds();
    // Without pictures the bounds are empty, and the division below would fail. Otherwise the
    // figure is made 282 high: bounds of height 141 give scale 2. Its middle goes to 114, half the
    // column's width of 228, and its lower edge to the field's.
    if (all.h <= 0) return;
    const float scale = 282 / all.h;
    figure_->scaleX = figure_->scaleY = scale;
    figure_->x = left + 114 - (all.x + all.w / 2) * scale;
    figure_->y = top + (page_ == Page::Appearance ? 322.f : 314.f) - all.bottom() * scale;
}

// ---- saving

void UIPlayer::pressSave() {
    if (!nameEntry_ || nameEntry_->isValidPlayerName()) return save(false);
    notice("Please enter your name, adventurer.", "Enter name")->signalClosed.once(this, [this] {
        nameEntry_->setSelection();
    });
}
void UIPlayer::save(bool leaving) {
    // Checked here as well because Enter in the name field gets here without passing the save
    // button and its offWhile.
    if (!maker_->ready()) return;
    const std::string name = nameEntry_ ? nameEntry_->nameText() : "";
    std::string path = maker_->saveCommand();
    if (nameEntry_) path = commandPath(path, {name});
    ask(this, path,
        {.lock = this,
         .failText = "An error occurred when attempting to save your avatar.",
         .ok =
             [this, name](const Value& look) {
                 // The name is stored only if one was asked for. The look is taken from the
                 // server's answer, not from the maker.
                 TamlingsPlayer& player = *G::player;
                 if (!name.empty()) player.update(Value().set("name", name));
                 player.avatarSet = true;
                 player.updateAvatar(look);
                 close();
             },
         .told =
             [this, leaving] {
                 // A player without a figure must choose one first.
                 if (leaving && G::player->avatarSet) return close();
                 if (nameEntry_) nameEntry_->goOn();
             }});
}
void UIPlayer::leave() {
    // needed means that the player cannot go on without a saved figure. Then the question comes
    // even for an unchanged look, and refusing it leaves the window open. Otherwise it comes only
    // after a change, and "No" closes without saving. The cross of another page leads here too, so
    // changes left on the appearance page are still asked about.
    const bool needed = !G::completedTutorial || !G::player->avatarSet;
    // Only the appearance page has something to save.
    if (!maker_ || (!needed && !maker_->changed())) return close();
    core::PopupWindowManager::addPopups(make<Confirmation>(
        "Would you like to save the changes you made to your appearance before closing?", this,
        Confirmation::Choice{.title = "Save",
                             .confirm = "Yes",
                             .cancel = needed ? "Cancel" : "No",
                             .confirmed = [this] { save(true); },
                             .canceled =
                                 [this, needed] {
                                     if (!needed) close();
                                 }}));
}

}  // namespace tamlings
