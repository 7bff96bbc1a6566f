/*
 * Builds the two pages for one species: its picture and evolutions on the left, its name, story,
 * places and strengths on the right. The constructor lays out what holds for the whole species,
 * and show() fills in what differs between evolutions. A click on an evolution's button calls
 * show() with its index, which also marks that button as chosen. The arrows only emit a signal, so
 * whoever listens decides which species comes next.
 */
#include "tamlings/ui/lorebook/UILoreBookPageSpecies.h"
#include <algorithm>
#include "tamlings/data/Element.h"
#include "tamlings/data/Stat.h"
#include "tamlings/ui/screens/ProgressBar.h"
#include "tamlings/ui/screens/Rays.h"

namespace tamlings {

using Fit = core::RemotePicture::Fit;

static constexpr Color DarkBrown = 0xff2e1804;  // can be read when half transparent, too

TamlingEvolutionPanel::TamlingEvolutionPanel(const TamlingsSpecies::Evolution& evolution, int number)
    : seen_(evolution.seen), edge_(face->add(make<Shape>())), about_(face->add(make<core::Panel>())) {
    setPicture(picture("TamlingEvolutionPanelMC"));
    edge_->noFill().line(3.5f, 0xfff7962b).roundRect(1, 1, 178, 48, 7);
    // An evolution that has not been seen keeps its place and number, but neither its picture nor
    // its name is given away.
    if (seen_)
        about_->put(make<ContentPicture>(Fit{.at = core::Corner, .width = 36, .height = 36}), 8, 7)->path =
            evolution.avatar;
    else
        about_->icon("TamlingUnknown", 8, 7, core::Corner, 0.72f);
    name_ = about_->plain(seen_ ? evolution.name : "?????", 54, 17, 16, DarkBrown);
    name_->maxWidth = 116;
    about_->plain("Evolution " + std::to_string(number), 54, 35, 11, DarkBrown);
    resetOnRemoved = false;
    // Neither an unseen evolution nor the one already on show can be clicked.
    offWhile = [this] { return !seen_ || chosen; };
}
void TamlingEvolutionPanel::look(State state) {
    UIBasicButton::look(state);
    edge_->visible = chosen;
    // Set after the base class has applied its own look, so the background stays opaque and only
    // the contents are dimmed while the button is not chosen.
    body->alpha = 1;
    about_->alpha = chosen ? 1 : 0.5f;
    name_->style.color = chosen ? White : DarkBrown;
    name_->style.outline = chosen ? 2 : 0;
    name_->style.outlineColor = Brown;
}

// The colour for an element's name; pairs of elements use that of the first.
static Color inkOf(const ElementInfo& element) {
    // Indexed directly by the first element's id, which therefore has to lie between 0 and 6. A
    // new element needs a new entry here.
    static constexpr Color inks[] = {Brown,      0xff2272b8, 0xffc23a30, 0xff3c8430,
                                     0xff2f8a86, 0xff8a5a2e, 0xffb06f0c};
    return inks[element.elements.id[0]];
}

UILoreBookPageSpecies::UILoreBookPageSpecies(const Ref<TamlingsSpecies>& species, std::string place)
    : species_(species) {
    addPicture();
    for (int i = 0; i < int(species->evolutions.size()); ++i) {
        // Two buttons to a row: i = 3 lands at x = 219, y = 438. The label counts from 1, while
        // show() takes the index from 0.
        const auto shape = put(make<TamlingEvolutionPanel>(species->evolutions[size_t(i)], i + 1),
                               37 + 182 * float(i % 2), 382 + 56 * float(i / 2));
        shape->on(Click, this, [this, i] { show(i); });
        shapes_.push_back(shape);
    }

    frame("TamlingBG", 460, 62, 42, 42);
    avatar_ = put(make<ContentPicture>(Fit{.at = core::Corner, .width = 36, .height = 36}), 463, 65);
    name_ = plain("", 514, 72, 32, Brown);
    name_->maxWidth = 270;
    const ElementInfo& element = elementInfo(species->elementID);
    plain(std::string(element.display) + " Tamling", 514, 99, 16, inkOf(element));
    add(make<Shape>())->fill(PageEdge).roundRect(460, 124, 330, 3, 1.5f);
    // The y of 0 is only a start, since the right place depends on the height of the text; show()
    // sets it.
    story_ = plain("", 460, 0, 15, Brown, Align::Left, 332);
    story_->maxHeight = 60;
    plain("Found in", 460, 214, 12, PaleInk);
    plain(species->placesFound, 460, 232, 15, Brown)->maxWidth = 332;
    addStrengths();

    put(pageArrow(false), 458, 476)->on(Click, this, [this] { signalStep.emit(-1); });
    put(pageArrow(true), 766, 476)->on(Click, this, [this] { signalStep.emit(1); });
    plain(std::move(place), 624, 492, 13, PaleInk, Align::Center);
    // Comes last, because show() writes to the figure, the avatar, the texts and the buttons made
    // above.
    show(species->firstSeen());
}
void UILoreBookPageSpecies::addPicture() {
    const auto view = put(make<core::Panel>(), 37, 52);
    view->clipped = true;
    view->scroll = {0, 0, 362, 316};
    // Children are added from back to front: scenery, rays, shadow, figure. The scenery is larger
    // than the view, and its foot lies 64 below the lower edge, so the clipping cuts it to the
    // frame.
    view->put(make<ContentPicture>(Fit{.at = core::Foot, .width = 396, .height = 456, .fadeIn = true}), 181,
              380)
        ->path = "/game/assets/ui/training/backgrounds/" + std::to_string(species_->elementID) + ".jpg";
    view->put(make<Rays>(170.f, 0.5f), 181, 160);
    view->add(make<Shape>())->fill(0x551c4440).ellipse(102, 265, 158, 37);
    figure_ = view->put(
        make<ContentPicture>(Fit{.at = core::Foot, .maxWidth = 270, .maxHeight = 220, .mirrored = true}), 181,
        293);
    // Drawn on the page and not in the view, so that the clipping does not cut the line in half.
    add(make<Shape>())->noFill().line(4, 0xff8a5734).roundRect(37, 52, 362, 316, 8);
    put(make<ContentPicture>(Fit{.at = core::Corner, .width = 36, .height = 37}), 45, 60)->path =
        elementSign(species_->elementID, "large");
}

// How far the server's word for a strength fills its bar; unknown words leave it empty.
static float partOf(std::string_view strength) {
    // The order of the words is the scale, and the position counted from 1 is divided by 5:
    // "feeble" gives 0.2, "decent" 0.6, "mighty" 1.
    static constexpr std::string_view words[] = {"feeble", "modest", "decent", "strong", "mighty"};
    const auto* found = std::find(std::begin(words), std::end(words), strength);
    return found == std::end(words) ? 0 : float(found - words + 1) / float(std::size(words));
}
static BarColors colorsOf(float part) {
    // With the five words above, "feeble" is red, "modest" and "decent" are yellow, and the two
    // strongest are green.
    if (part < 0.3f) return ProgressBar::Red;
    return part < 0.7f ? ProgressBar::Yellow : ProgressBar::Green;
}
void UILoreBookPageSpecies::addStrengths() {
    for (int i = 0; i < Stat::Count; ++i) {
        const float y = 270 + 34 * float(i);
        std::string word = species_->strengths[size_t(i)];
        icon(STATS[i].icon, 472, y);
        plain(STATS[i].name, 492, y, 14, Brown);
        // An unknown word gets no bar at all but is still printed. The lookup needs the word in
        // lower case, so it comes before the capital letter is put in.
        if (const float part = partOf(word); part > 0) {
            const auto bar = put(make<ProgressBar>(92.f, 14.f), 628, y - 7);
            bar->part = part;
            bar->fill = colorsOf(part);
        }
        // The cast matters because toupper() is undefined for negative values, which a plain char
        // may hold.
        if (!word.empty()) word[0] = char(std::toupper(uint8_t(word[0])));
        plain(word, 728, y, 13, Brown)->maxWidth = 66;
    }
}

void UILoreBookPageSpecies::show(int evolution) {
    const auto& shape = species_->evolutions[size_t(evolution)];
    figure_->path = shape.sprite;
    avatar_->path = shape.avatar;
    name_->text = shape.name;
    story_->text = shape.description;
    // Keeps the top of the story at 135 whatever its length: a height of 60 gives y = 165. The
    // text must already be set.
    story_->y = 135 + story_->height() / 2;
    for (int i = 0; i < int(shapes_.size()); ++i) shapes_[size_t(i)]->chosen = i == evolution;
}

}  // namespace tamlings
