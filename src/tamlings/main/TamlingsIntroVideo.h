// The film that tells how the story begins, and a button to skip it. It covers the whole stage.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UITextButton.h"
#include "platform/video/video.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsIntroVideo : public Container {
public:
    TamlingsIntroVideo();
    Signal<> signalDone;  // once: it was skipped or paused, or there is nothing to be seen

private:
    void start();
    void skip();
    void finish();
    void layOut();
    const Ref<Box> dark_;
    const Ref<core::UITextButton> skipButton_;
    Ref<VideoPlayer> player_;
    core::Hold silence_;  // of the game's music, as long as the film plays
    bool loaderDone_ = false, done_ = false;
};

// Shows it above everything else there. It goes when it is done; then the game can go on.
void addIntroVideo(Container& over, Fn<void()> then = {});

}  // namespace tamlings
