// The avatar maker: a choice of clothes, hair and skin. Nothing changes until the player saves it.
#pragma once
#include "tamlings/data/AvatarOption.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/player/UIPlayerAvatarPanel.h"
#include "tamlings/ui/player/UIPlayerPage.h"
#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

class UIPlayerPageAvatar : public UIPlayerPage {
public:
    explicit UIPlayerPageAvatar(bool mayClose);
    bool ready() const { return outfit() && hair(); }
    bool changed() const;  // differs from the player's present look
    const AvatarLook& look() const { return look_; }
    Signal<> signalChanged;
    void randomize();                 // only clothes and hair
    std::string saveCommand() const;  // for the present choice, if ready()

private:
    struct Wardrobe {
        std::vector<AvatarOption> outfits, hairs;
    };
    const Wardrobe& wardrobe() const { return look_.gender == "male" ? male_ : female_; }
    const AvatarOption* outfit() const;  // the chosen one, or null
    const AvatarOption* hair() const;

    void load() override;
    void take(const Value& options);
    void wear(const AvatarLook& look);
    void show();
    using Grid = PagedView<UIPlayerAvatarPanel>;
    Ref<Grid> grid(int columns, int rows, UIPlayerAvatarPanel::Shows what);

    Wardrobe male_, female_;
    AvatarLook look_;
    bool skinChosen_ = true;  // else the figure's skin is not marked
    Ref<OneOf> categories_, genders_;
    const Ref<core::Panel> shelf_;  // of the grids
    std::vector<Ref<Grid>> grids_;  // outfits, hair, skin
};

}  // namespace tamlings
