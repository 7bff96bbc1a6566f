// A cell of the avatar maker: shows the player with this piece. Hair is shown on the player's shoulders, with
// the chosen clothes.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

struct AvatarChoice {
    AvatarLook look;
    std::string name;  // of the piece; the tooltip for a missing picture
    bool operator==(const AvatarChoice& other) const { return look == other.look; }
};

class UIPlayerAvatarPanel : public core::UIBitmapButton {
public:
    enum Shows : uint8_t { Outfit, Head };
    explicit UIPlayerAvatarPanel(Shows what);
    void init(const AvatarChoice& choice);

protected:
    void look(State state) override;

private:
    const Shows what_;
    AvatarChoice shown_;
    Ref<Shape> rim_;
    Ref<UIPlayerAvatarPreview> figure_;
    Ref<Picture> tick_;
    Ref<core::Text> missing_;
};

}  // namespace tamlings
