/*
 * Shows all species in a grid, with a count of those found and a row of filters by element. A
 * filter passes its type to show(), which picks the matching species from the full list and hands
 * them to the grid. The grid reports the chosen cell, and the page passes it on only if that
 * species has been seen. It opens nothing itself; the listener does that.
 */
#include "tamlings/ui/lorebook/UILoreBookPageTamlipedia.h"
#include <algorithm>
#include "tamlings/data/Element.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/screens/ProgressBar.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

using Fit = core::RemotePicture::Fit;

// ---- a species

UILoreBookSpeciesSummary::UILoreBookSpeciesSummary()
    : UIBitmapButton(picture("UILoreBookSpeciesCell")),
      figure_(face->put(
          make<ContentPicture>(Fit{.at = core::Foot, .maxWidth = 78, .maxHeight = 78, .mirrored = true}), 56,
          91)),
      element_(face->put(make<ContentPicture>(Fit{.width = 27, .height = 27}), 95, 15)),
      question_(face->text("?", 56, 54, 34, White)),
      name_(face->plain("", 56, 111, 15, Brown, Align::Center)) {
    name_->maxWidth = 100;
    faded = 1;
    // An empty text means that the cell can be used. The species is looked up at each call, since
    // init() changes it, and it is null until the first one arrives.
    TooltipManager::offWhile(
        *this, [this] { return species_ && !species_->seen ? "You have not found this one yet." : ""; });
}
void UILoreBookSpeciesSummary::init(const Ref<TamlingsSpecies>& species) {
    species_ = species;
    if (!species) return;
    // An unseen species is drawn as well, as a silhouette, so firstSeen() has to give a valid
    // index for it too.
    const auto& shape = species->evolutions[size_t(species->firstSeen())];
    // The factors of 0 wipe out red, green and blue, and the added values put one flat colour in
    // their place. Alpha keeps its factor of 1, so the outline of the figure remains.
    constexpr ColorTransform silhouette{0, 0, 0, 1, 0x8f, 0xa8, 0x86, 0};
    figure_->path = shape.sprite;
    // A seen species needs the neutral transform set explicitly, because the cell may have held a
    // silhouette before.
    figure_->color = species->seen ? ColorTransform{} : silhouette;
    element_->path = elementSign(species->elementID);
    element_->visible = species->seen;
    question_->visible = !species->seen;
    name_->text = species->seen ? shape.name : "?????";
    name_->style.color = species->seen ? Brown : PaleInk;
}

// ---- the filters

namespace {

class Chip : public PageButton {
public:
    Chip(const char* label, int element)
        : rim_(face->add(make<Shape>())), label_(face->plain(label, 32, 14, 12, Brown)) {
        face->put(make<ContentPicture>(Fit{.width = 24, .height = 24}), 15, 14)->path = elementSign(element);
        label_->maxWidth = 48;
    }

private:
    void look(State state) override {
        UIBasicButton::look(state);
        hand = !chosen;
        body->alpha = 1;
        // Shapes add up, so the old rim has to go before the new one is drawn. The inner shape is
        // inset by 1.5 on each side, and what is left of the outer one forms the rim.
        rim_->clear();
        rim_->fill(chosen ? Color(0xff8a5734) : PageEdge).roundRect(0, 0, 84, 28, 14);
        rim_->fill(chosen ? 0xfff7962b : 0xfff6e6c0).roundRect(1.5f, 1.5f, 81, 25, 12.5f);
        label_->style = chosen ? lettering(13, White) : TextStyle{.size = 12, .color = Brown};
    }
    const Ref<Shape> rim_;
    const Ref<core::Text> label_;
};

}  // namespace

void UILoreBookPageTamlipedia::addFilters() {
    struct Filter {
        const char* label;
        int type;  // as passesFilter() takes it
    };
    // Position and type are not the same: "Dual" stands eighth but has type 9. The chosen position
    // is therefore translated through this table, which is static so that the listener can still
    // read it later.
    static constexpr Filter filters[] = {{"All", 0},  {"Water", 1}, {"Fire", 2},      {"Nature", 3},
                                         {"Wind", 4}, {"Earth", 5}, {"Lightning", 6}, {"Dual", 9}};
    std::vector<Ref<Chip>> chips;
    for (const Filter& filter : filters) {
        // Four chips to a row: the sixth has at = 5 and lands at x = 538, y = 82.
        const auto at = int(chips.size());
        chips.push_back(
            put(make<Chip>(filter.label, filter.type), 449 + 89 * float(at % 4), 50 + 32 * float(at / 4)));
    }
    make<OneOf>(chips)->signalChosen.add(this, [this](int which) { show(filters[which].type); });
}

UILoreBookPageTamlipedia::UILoreBookPageTamlipedia(std::vector<Ref<TamlingsSpecies>> all)
    : all_(std::move(all)) {
    const auto found = std::ranges::count_if(all_, [](const auto& kind) { return kind->seen; });
    plain("Tamlipedia", 44, 72, 30, Brown);
    plain(std::to_string(found) + " of " + std::to_string(all_.size()) + " found", 44, 100, 14, PaleInk);
    // The divisor is at least 1, so an empty list gives an empty bar instead of a division by
    // zero. 7 of 28 fill a quarter.
    put(make<ProgressBar>(238.f, 14.f), 154, 93)->part =
        float(found) / float(std::max<size_t>(1, all_.size()));
    addFilters();

    grid_ = put(make<PagedView<UILoreBookSpeciesSummary>>(6, 2, 119.f, 156.f), 42, 132);
    grid_->gap(3, 50);  // the fold of the book
    grid_->addArrows(grid_->put(pageArrow(false), 4, 332), grid_->put(pageArrow(true), 726, 332));
    grid_->signalChosen.add(this, [this](const Ref<TamlingsSpecies>& kind) {
        if (kind->seen) signalSpecies.emit(kind);
    });
    // Each page of the grid covers two pages of the book, so grid page 0 carries the numbers 1 and
    // 2, and grid page 2 carries 5 and 6. The numbers are computed live and follow the arrows and
    // filters.
    for (int side = 0; side < 2; ++side)
        plain("", side ? 624 : 218, 478, 14, PaleInk, Align::Center)->live = [this, side] {
            return std::to_string(2 * grid_->page() + side + 1);
        };
    show(0);
}
void UILoreBookPageTamlipedia::show(int filter) {
    std::vector<Ref<TamlingsSpecies>> some;
    for (const auto& kind : all_)
        if (passesFilter(filter, kind->elementID)) some.push_back(kind);
    // Starts at the first page again, since the page shown before may not exist in a shorter
    // selection.
    grid_->showFromStart(some);
}

}  // namespace tamlings
