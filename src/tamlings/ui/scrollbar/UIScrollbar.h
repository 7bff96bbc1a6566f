// Scrolls something that is taller than its window. Where everything fits there is no scrollbar.
//   auto bar = put(make<UIScrollbar>(334), 460, 60);
//   bar->linkContent(list, 440, 334);
// It follows the list's height. Linked again, the list starts at its top.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIScrollbar : public core::Panel {
public:
    explicit UIScrollbar(int height = 100);  // of its track; the arrows come above and below it
    void linkContent(Ref<Container> content, float width = 0, float height = 0);  // none: unlinks
    bool needed() const { return parts_->visible; }                               // not everything fits

protected:
    void paint(Recorder& recorder) override;

private:
    void arrow(const char* name, float y, float step);
    void scrollTo(float offset);  // between the top and the end
    void drag();
    void measure();
    const float track_;
    const Ref<core::Panel> parts_;
    const Ref<core::UIBitmapButton> thumb_;
    Ref<Container> content_;
    float width_ = 0, height_ = 0;  // of the window on it
    float whole_ = 0;               // height of the content
    float farthest_ = 0;            // offset
    float way_ = 1;                 // that the thumb can go
    float grip_ = 0;                // where the pointer holds it
    core::Hold still_;              // the content takes no clicks while the bar is pressed
};

}  // namespace tamlings
