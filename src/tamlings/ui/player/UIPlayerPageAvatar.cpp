/*
 * Keeps the choice in look_ and offers the pieces that could replace its parts. load() fetches the
 * options once, and take() sorts them into a wardrobe for each gender and finds the player's
 * present pieces in them. A click on a cell or a random choice then goes through wear(), which
 * redraws the grids and emits signalChanged. outfit() and hair() find the chosen pieces by their
 * picture and give null before the options are there, so whatever uses them must check ready()
 * first.
 */
#include "tamlings/ui/player/UIPlayerPageAvatar.h"
#include <algorithm>
#include <cstdio>
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

static constexpr Color skins[] = {0xfffce7d2, 0xfff7d1c6, 0xfff0ceaf, 0xffe2a971, 0xffc67b47, 0xff7f5027};
// In the order of the gender buttons, whose index picks the word. The same words are the keys of
// the server's options.
static const char* const genders[] = {"male", "female"};

static Ref<core::UIBitmapButton> genderButton(bool male) {
    auto button = make<core::UIBitmapButton>("ButtonBGLightBlue", 54, 47);
    button->bright = {1.1f, 1.1f, 1.1f};
    const auto sign =
        button->face->icon(male ? "ICON_GENDER_MALE" : "ICON_GENDER_FEMALE", -2, 0, core::Corner);
    sign->alpha = 0.3f;
    // The unchosen button has a faded sign; this second picture carries the sign at full strength.
    const auto chosen = stretched("ButtonBGLightBlue", 54, 47);
    chosen->put(*picture(male ? "ICON_GENDER_MALE" : "ICON_GENDER_FEMALE"), -2, 0);
    button->chosenPicture = chosen;
    TooltipManager::addTooltip(button.get(), male ? "Male" : "Female");
    return button;
}

UIPlayerPageAvatar::UIPlayerPageAvatar(bool mayClose)
    : UIPlayerPage(332, 264), shelf_(sheet->add(make<core::Panel>())) {
    cross->visible = mayClose;
    look_ = avatarLook(*G::player);

    std::vector<Ref<core::UIBitmapButton>> buttons;
    for (const char* label : {"Outfit", "Hair", "Skin"}) {
        const auto button = sheet->put(make<core::UIBitmapButton>("ButtonBGDarkLightBlue", 98, 36),
                                       14 + 102 * float(buttons.size()), 10);
        button->chosenPicture = stretched("ButtonBGYellow", 98, 36);
        button->face->text(label, 49, 16, 16, White);
        buttons.push_back(button);
    }
    categories_ = make<OneOf>(buttons);
    categories_->signalChosen.add(this, [this](int which) {
        grids_[size_t(which)]->goTo(0);
        show();
    });
    using Cell = UIPlayerAvatarPanel;
    // In the order of the labels above, because the number of a category picks its grid. The six
    // skins just fill one page of 3 by 2.
    grids_ = {grid(3, 1, Cell::Outfit), grid(3, 2, Cell::Head), grid(3, 2, Cell::Head)};

    buttons = {behind->put(genderButton(true), 18, 262), behind->put(genderButton(false), 76, 262)};
    for (const auto& b : buttons) b->offWhile = [this] { return !ready(); };
    genders_ = make<OneOf>(buttons);
    // Chosen before the listener is added, so that this first setting cannot replace the player's
    // look with a random one.
    genders_->choose(look_.gender == "male" ? 0 : 1);
    genders_->signalChosen.add(this, [this](int which) {
        // wardrobe() now gives the other list, in which the old pieces may be missing, so new ones
        // are drawn at once.
        look_.gender = genders[which];
        randomize();
    });
    show();
}
Ref<UIPlayerPageAvatar::Grid> UIPlayerPageAvatar::grid(int columns, int rows,
                                                       UIPlayerAvatarPanel::Shows what) {
    const bool outfits = what == UIPlayerAvatarPanel::Outfit;
    const auto cells = shelf_->put(make<Grid>(columns, rows, outfits ? 100.f : 105.f, 98.f,
                                              [what] { return make<UIPlayerAvatarPanel>(what); }),
                                   outfits ? 17 : 22, 55);
    // Counted from the grid's own left edge, so that the arrows stand at 318 on the shelf for each
    // grid: 301 for outfits at 17, 296 for the others at 22.
    const float edge = 318 - cells->x;
    cells->addArrows(cells->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), edge, 1),
                     cells->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), edge, 92));
    const auto pages = cells->text(
        [cells = cells.get()] {
            // A single page needs no number. The lambda holds a plain pointer, since a Ref to the
            // grid inside the grid's own text would keep it alive for ever.
            if (cells->pages() < 2) return std::string();
            return std::to_string(cells->page() + 1) + "/" + std::to_string(cells->pages());
        },
        166 - cells->x, 191, 10, White);
    pages->pointer = false;
    cells->signalChosen.add(this, [this](const AvatarChoice& choice) {
        // Once a skin has been picked, it stays marked whatever is chosen afterwards.
        skinChosen_ = skinChosen_ || categories_->chosen() == 2;
        wear(choice.look);
    });
    return cells;
}

// ---- the choice

void UIPlayerPageAvatar::load() {
    ask(this, "/player_flash/avatars/",
        {.lock = shelf_.get(),  // the player can already choose a category
         .fills = true,
         .failText = "An error occurred when retrieving avatar info.",
         .ok = [this](const Value& options) { take(options); }});
}
void UIPlayerPageAvatar::take(const Value& options) {
    for (const char* gender : genders) {
        Wardrobe& all = gender == genders[0] ? male_ : female_;
        for (const Value& one : options.at(gender)["hair"].items()) all.hairs.emplace_back(one);
        for (const Value& one : options.at(gender)["body"].items()) all.outfits.emplace_back(one);
        // The player's data name a piece by its sprite, while look_ and the cells use its maker
        // picture. Finding the sprite translates one into the other.
        for (const AvatarOption& option : all.hairs)
            if (option.sprite == G::player->hairSprite) look_.headPath = option.maker;
        for (const AvatarOption& option : all.outfits)
            if (option.sprite == G::player->bodySprite) look_.outfitPath = option.maker;
    }
    // Reached when the player's outfit or hair is not in the wardrobe of their gender. A skin
    // outside the list is replaced by the fourth one, so the figure has a colour, but it is not
    // marked as chosen. randomize() ends in show(), hence the return.
    if (!ready()) {
        // A player who has never chosen a skin has no valid colour.
        skinChosen_ = std::ranges::find(skins, look_.skinColor) != std::end(skins);
        if (!skinChosen_) look_.skinColor = skins[3];
        return randomize();
    }
    show();
}

// The pointer leads into the vector and is good only until that grows, so it is fetched anew for
// each use.
static const AvatarOption* byPicture(const std::vector<AvatarOption>& all, const std::string& maker) {
    const auto found = std::ranges::find(all, maker, &AvatarOption::maker);
    return found == all.end() ? nullptr : &*found;
}
const AvatarOption* UIPlayerPageAvatar::outfit() const {
    return byPicture(wardrobe().outfits, look_.outfitPath);
}
const AvatarOption* UIPlayerPageAvatar::hair() const { return byPicture(wardrobe().hairs, look_.headPath); }

// ---- the chosen look

void UIPlayerPageAvatar::wear(const AvatarLook& look) {
    look_ = look;
    // The grids are redrawn for each change, because their cells show the whole look and not just
    // the piece they offer.
    show();
    signalChanged.emit();
}
void UIPlayerPageAvatar::randomize() {
    const auto any = [](const std::vector<AvatarOption>& all) {
        // An empty list gives "/", which matches no option, so ready() stays false.
        return all.empty() ? std::string("/") : all[size_t(dice().whole(0, int(all.size()) - 1))].maker;
    };
    AvatarLook look = look_;
    look.outfitPath = any(wardrobe().outfits);
    look.headPath = any(wardrobe().hairs);
    grids_[size_t(categories_->chosen())]->goTo(0);
    wear(look);
}
void UIPlayerPageAvatar::show() {
    const int category = categories_->chosen();
    for (int i = 0; i < int(grids_.size()); ++i) grids_[size_t(i)]->visible = i == category;
    std::vector<AvatarChoice> choices;
    // Each choice is the present look with one part exchanged. For hair, a cell keeps the chosen
    // outfit and skin and gets the option's picture as headPath. The cell whose piece is already
    // worn thus equals look_ itself, which is how select() below can find it.
    const auto offer = [&](auto AvatarLook::*part, const auto& value, const std::string& name) {
        choices.push_back({look_, name});
        choices.back().look.*part = value;
    };
    const auto label = [](const AvatarOption& o) { return o.name + "\n" + o.filename; };
    if (category == 0)
        for (const AvatarOption& option : wardrobe().outfits)
            offer(&AvatarLook::outfitPath, option.maker, label(option));
    if (category == 1)
        for (const AvatarOption& option : wardrobe().hairs)
            offer(&AvatarLook::headPath, option.maker, label(option));
    // Skins are shown on a dressed figure, so none are offered before there are an outfit and
    // hair.
    if (category == 2 && ready())
        for (const Color skin : skins) offer(&AvatarLook::skinColor, skin, "");
    Grid& grid = *grids_[size_t(category)];
    grid.show(choices);
    // An empty choice equals none of the cells, which leaves the skins unmarked.
    grid.select(category == 2 && !skinChosen_ ? AvatarChoice() : AvatarChoice{look_, ""});
}

bool UIPlayerPageAvatar::changed() const {
    // Guards the pointers used below. Before the options are there, nothing counts as changed, so
    // nothing is offered for saving.
    if (!ready()) return false;
    const TamlingsPlayer& player = *G::player;
    return outfit()->sprite != player.bodySprite || hair()->sprite != player.hairSprite ||
           look_.gender != player.gender || look_.skinColor != avatarLook(player).skinColor;
}
std::string UIPlayerPageAvatar::saveCommand() const {
    char skin[8];
    // The mask drops the alpha: 0xffe2a971 becomes "E2A971". Six digits and the final zero fit
    // into the eight characters.
    std::snprintf(skin, sizeof skin, "%X", look_.skinColor.argb & 0xffffff);
    return commandPath("/player_flash/setavatar",
                       {look_.gender, outfit()->avatarID, hair()->avatarID, std::string(skin)});
}

}  // namespace tamlings
