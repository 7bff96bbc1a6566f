// A cell of the avatar maker: the player as they would look. Whoever chooses a head sees it on their own
// shoulders, in the clothes that they wear.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

struct AvatarChoice {
    AvatarLook look;
    std::string name;  // of the piece that is chosen with it, for whoever cannot see it
    bool operator==(const AvatarChoice& other) const { return look == other.look; }
};

class UIPlayerAvatarPanel : public core::UIBitmapButton {
public:
    enum Shows : uint8_t { Outfit, Head };
    explicit UIPlayerAvatarPanel(Shows what);
    void init(const AvatarChoice& choice);

protected:
    void look(State s) override;

private:
    const Shows what_;
    AvatarChoice shown_;
    Ref<Shape> rim_;
    Ref<UIPlayerAvatarPreview> figure_;
    Ref<Picture> tick_;
    Ref<core::Text> missing_;
};

}  // namespace tamlings
