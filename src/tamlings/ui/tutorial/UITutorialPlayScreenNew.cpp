/*
 * Holds one picture at the middle of the stage, fades it in when it has loaded, and on a click
 * fades it out together with the music. signalOffScreen then tells the owner that the screen is
 * done; it is also sent at once if there is no picture to show.
 */
#include "tamlings/ui/tutorial/UITutorialPlayScreenNew.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/managers/AssetRetriever.h"
#include "core/sound/SoundManager.h"

namespace tamlings {

UITutorialPlayScreenNew::UITutorialPlayScreenNew() {
    const auto place = [this] {
        // Rounded down to whole units: a stage 1025 wide gives 512, not 512.5.
        x = std::floor(core::StageProxy::width() / 2);
        y = std::floor(core::StageProxy::height() / 2);
    };
    core::StageProxy::resized.add(this, place);
    place();

    auto button = add(make<core::RemotePicture>());
    button->alpha = 0;
    // Deaf to the pointer until the picture has faded in, and again from the click on, so a second
    // click cannot start the ending twice.
    button->pointer = false;
    button->hand = true;
    const auto glow = [button = button.get()](double seconds, float size, float strength) {
        tween(button, seconds, {.filter = Filter::glow(0xff990000, size, strength)}, {.alongside = true});
    };
    button->on(Over, this, [glow] { glow(0.4, 4, 2); });
    button->on(Out, this, [glow] { glow(1, 0, 0); });
    button->on(Click, this, [this, button = button.get()] {
        button->pointer = false;
        core::SoundManager::fadeOutMusic(1);
        tween(button, 1, {.fade = 0})->then(this, [this] { signalOffScreen.emit(); });
    });
    button->settled.add(this, [this, button = button.get()] {
        if (!button->bitmap()) return signalOffScreen.emit();  // do not wait without a picture
        tween(button, 0.5, {.alpha = 1})->then(button, [button] { button->pointer = true; });
    });
    button->load("/game/assets/ui/tutorial/click_to_play.png");
}

}  // namespace tamlings
