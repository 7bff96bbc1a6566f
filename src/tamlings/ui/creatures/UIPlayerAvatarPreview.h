// A player's figure, put together from skin, clothes and hair. It blinks while it is on the stage.
//   avatar->signalUpdated.add(this, [this] { ... });  // may come at once
//   avatar->init(avatarLook(*person));
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsFriend;
class TamlingsPlayer;

struct AvatarLook {
    std::string gender = "male";  // any other text is drawn as "female"
    Color skinColor = 0xffe2a971;
    std::string outfitPath = "/", headPath = "/";  // on the content server; "/": none
    bool operator==(const AvatarLook&) const = default;
};
AvatarLook avatarLook(const TamlingsPlayer& player);
AvatarLook avatarLook(const TamlingsFriend& person);

// Called with both pictures of a look once they are loaded or have failed, and again if finer ones arrive.
using Clothes = Fn<void(const Ref<const Bitmap>& outfit, const Ref<const Bitmap>& hair)>;
void loadClothes(const AvatarLook& look, Object* owner, Clothes done);

class UIPlayerAvatarPreview : public Container {
public:
    UIPlayerAvatarPreview();
    void init(const AvatarLook& look);  // shows the last figure until the new pictures are loaded
    const AvatarLook& look() const { return look_; }
    bool ready() const { return ready_; }  // shows the present look
    bool whole() const { return whole_; }  // no picture of it is missing
    Signal<> signalUpdated;                // the new look is shown
    void reset();                          // shows no figure

    // Head and shoulders, with open eyes.
    Ref<Bitmap> getAccountPortrait(Color background = 0xffffffff, int width = 50, int height = 50);

private:
    void build(const Ref<const Bitmap>& outfit, const Ref<const Bitmap>& hair);
    void shut(bool yes);
    Script blink();
    AvatarLook look_;
    bool ready_ = false, whole_ = true;
    uint64_t newest_ = 0;
    Ref<Picture> openEyes_, shutEyes_;
    Script blinking_;
};

}  // namespace tamlings
