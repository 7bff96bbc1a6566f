// Scrolls something that is taller than its window. Where everything fits there is no scrollbar.
//   auto bar = put(make<UIScrollbar>(334), 460, 60);
//   bar->linkContent(list, 440, 334);  // again when the list has changed: it starts at its top
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIScrollbar : public core::Panel {
public:
    explicit UIScrollbar(int height = 100);  // of its track; the arrows come above and below it
    void linkContent(Ref<Container> content, float width = 0, float height = 0);  // none: unlinks

private:
    void arrow(const char* name, float y, float step);
    void scrollTo(float offset);  // between the top and the end
    void drag();
    const float track_;
    const Ref<core::UIBitmapButton> thumb_;
    Ref<Container> content_;
    float farthest_ = 0;  // offset
    float way_ = 1;       // that the thumb can go
    float grip_ = 0;      // where the pointer holds it
    int repeating_ = 0;   // timer of the pressed arrow
};

}  // namespace tamlings
