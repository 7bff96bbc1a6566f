/*
 * Runs the book window: two tabs and one page at a time, which is the list of species, a single
 * species or the feats. The species are fetched when they are first needed and then kept for as
 * long as the window lives, while the pages are made anew at each turn. Pages only send signals;
 * this window answers them, opening a species by its index or stepping to a neighbour.
 */
#include "tamlings/ui/lorebook/UILoreBookPopupMain.h"
#include <algorithm>
#include "core/console/Console.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/lorebook/UILoreBookPageMyFeats.h"
#include "tamlings/ui/lorebook/UILoreBookPageSpecies.h"
#include "tamlings/ui/lorebook/UILoreBookPageTamlipedia.h"

namespace tamlings {

// The values are the positions of the tabs in tabs_, so both have to keep the same order.
enum Tab { Tamlipedia, Feats };

namespace {
class BookTab : public core::UIBitmapButton {
public:
    explicit BookTab(const char* label)
        : before_(face->add(make<core::Panel>())), behind_(face->add(make<core::Panel>())) {
        hitArea = body;  // the same for both looks, so that a click can begin on one and end on the other
        faded = 1;
        before_->icon("UILoreBookTabOn", 0, 0, core::Corner);
        before_->plain(label, 75, 24, 18, Brown, Align::Center);
        behind_->icon("UILoreBookTabOff", 0, 6, core::Corner);
        behind_->plain(label, 75, 28, 18, 0xfffbe7c4, Align::Center);
    }

private:
    void look(State state) override {
        UIBitmapButton::look(state);
        sounds = true;  // also while it is chosen: it leads from a species back to all
        // The front look also serves as the highlight under the pointer; exactly one of the two
        // looks is visible at a time.
        before_->visible = chosen || state == State::Over || state == State::Down;
        behind_->visible = !before_->visible;
    }
    const Ref<core::Panel> before_, behind_;
};
}  // namespace

UILoreBookPopupMain::UILoreBookPopupMain(bool feats) {
    home = {-420, -266};
    const auto tamlipediaTab = put(make<BookTab>("Tamlipedia"), 60, -38);
    const auto featsTab = put(make<BookTab>("Feats"), 220, -38);
    tabs_ = make<OneOf>(std::vector{tamlipediaTab, featsTab});
    tabs_->choose(feats ? Feats : Tamlipedia);
    // Added after the tabs and so in front of them: the book covers whatever part of a tab reaches
    // into it.
    icon("UILoreBookPopupMainMC", 0, 0, core::Corner);
    const auto cross = put(make<UIBasicButton>(), 826, 14);
    cross->name = "Close";
    cross->face->icon("closeButtonLargeBrown", 0, 0);
    cross->pressShift = 1;
    cross->on(Click, this, [this] { close(); });

    tamlipediaTab->on(Click, this, [this] { openTamlipedia(); });  // also leads from a species back to all
    featsTab->on(Click, this, [this] { openMyFeats(); });
    // The tab keeps this function itself, so it captures a plain pointer; a Ref would make the tab
    // keep itself alive.
    featsTab->offWhile = [tab = featsTab.get()] { return tab->chosen; };
}
void UILoreBookPopupMain::onAdded() {
    PopupWindow::onAdded();
    // The constructor only marks the tab. Its page is opened here, which for the species also
    // starts the request.
    tabs_->chosen() == Feats ? openMyFeats() : openTamlipedia();
}
void UILoreBookPopupMain::turnTo(const Ref<core::Panel>& page) {
    if (page_) remove(page_);
    page_ = add(page);
    page_->alpha = 0;
    tween(page_, 0.2, {.alpha = 1});
}

// An empty page of the usual size, so that the sign of waiting appears in its middle.
struct BlankPage : core::Panel {
    Rect localBounds() const override { return {40, 50, 760, 420}; }
};
void UILoreBookPopupMain::load() {
    const auto page = make<BlankPage>();
    if (page_) remove(page_);
    page_ = add(page);
    ask(this, "/book/tamlings",
        {.lock = page.get(), .fills = true, .failText = unreadable, .ok = [this](const Value& data) {
             // Leaving and coming back before the answer arrives sends a second request. Only the
             // first answer fills the list; without this check each species would be in it twice.
             if (std::exchange(loaded_, true)) return;  // a second visit to this page asks again
             core::Console::log("Tamlipedia loaded");
             core::Console::log("Loading the species list");
             for (const Value& kind : data["tamlings"].items())
                 species_.push_back(make<TamlingsSpecies>(kind));
             // The player may have gone over to the feats in the meantime, and then the answer
             // must not turn the page.
             if (tabs_->chosen() == Tamlipedia) openTamlipedia();
         }});
}
void UILoreBookPopupMain::openTamlipedia() {
    // load() calls this method again once the species are there.
    if (!loaded_) return load();
    auto page = make<UILoreBookPageTamlipedia>(species_);
    page->signalSpecies.add(this, [this](const Ref<TamlingsSpecies>& kind) {
        // Finds the species by identity, not by content. The position in the full list is what
        // step() needs later, whatever filter was active.
        openSpeciesPage(int(std::ranges::find(species_, kind) - species_.begin()));
    });
    turnTo(page);
}
void UILoreBookPopupMain::openMyFeats() { turnTo(make<UILoreBookPageMyFeats>()); }

void UILoreBookPopupMain::openSpeciesPage(int index) {
    shown_ = index;
    const auto seen = [](const Ref<TamlingsSpecies>& kind) { return kind->seen; };
    // Counts the seen species up to and including this one, so that unseen ones leave no gaps: if
    // the first, third and fourth are seen, the third shows "2 / 3".
    const auto place = std::count_if(species_.begin(), species_.begin() + index + 1, seen);
    const auto all = std::ranges::count_if(species_, seen);
    auto page = make<UILoreBookPageSpecies>(species_[size_t(index)],
                                            std::to_string(place) + " / " + std::to_string(all));
    page->signalStep.add(this, [this](int by) { step(by); });
    turnTo(page);
}
void UILoreBookPopupMain::step(int by) {
    const int all = int(species_.size());
    int next = shown_;
    do {
        // Adding all keeps the remainder from turning negative: from 0 back by one among 14 gives
        // 13. Unseen species are skipped, and the loop ends at the starting point if no other has
        // been seen, which opens the same species again.
        next = (next + by + all) % all;
    } while (next != shown_ && !species_[size_t(next)]->seen);
    openSpeciesPage(next);
}

}  // namespace tamlings
