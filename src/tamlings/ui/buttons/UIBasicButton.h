// A button around any artwork, which lies on its face and glows under the pointer:
//   book->face->icon("WorldTamlipediaBook", 0, 0, Corner);
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIBasicButton : public core::UIBitmapButton {
public:
    UIBasicButton() { faded = 0.5f; }
    float pressShift = 0;     // pixels that it moves right and down while pressed
    Color glow = 0xffffffff;  // on light ground it needs another one

protected:
    void look(State state) override;
};

}  // namespace tamlings
