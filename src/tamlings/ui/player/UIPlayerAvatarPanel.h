// A cell of the avatar maker: the player as they would look. Hair is shown on the player's own shoulders, in
// the clothes that are chosen.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

struct AvatarChoice {
    AvatarLook look;
    std::string name;  // of the piece that it changes: the tooltip tells it where the picture is missing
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
