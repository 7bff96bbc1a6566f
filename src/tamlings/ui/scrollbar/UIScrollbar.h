// Scrolls content that is taller than its window; hidden if everything fits.
//   auto bar = put(make<UIScrollbar>(334), 460, 60);
//   bar->linkContent(list, 440, 334);
// It adapts when the content grows. linkContent() scrolls to the top.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIScrollbar : public core::Panel {
public:
    explicit UIScrollbar(int height = 100);  // of the track; the arrows are added to it
    void linkContent(Ref<Container> content, float width = 0, float height = 0);  // null: unlinks
    bool needed() const { return parts_->visible; }                               // not everything fits

protected:
    void paint(Recorder& recorder) override;

private:
    void arrow(const char* name, float y, float step);
    void scrollTo(float offset);  // clamped to the content
    void drag();
    void measure();
    const float track_;
    const Ref<core::Panel> parts_;
    const Ref<core::UIBitmapButton> thumb_;
    Ref<Container> content_;
    float width_ = 0, height_ = 0;  // of the window
    float whole_ = 0;               // height of the content
    float farthest_ = 0;            // greatest offset
    float way_ = 1;                 // how far the thumb can move
    float grip_ = 0;                // where the pointer grabbed the thumb
    core::Hold still_;              // the content takes no clicks while the bar is pressed
};

}  // namespace tamlings
