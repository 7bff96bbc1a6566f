// A creature's health: a heart and a green, yellow or red bar, with numbers on request.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/screens/ProgressBar.h"

namespace tamlings {

class UIFightResultsTamlingHealthBar : public core::Panel {
public:
    explicit UIFightResultsTamlingHealthBar(float width = 100, bool showText = false, int uiScale = 1);
    void init(const Ref<Tamling>& creature) { tamling_ = creature; }  // null: an empty bar
    bool showText;

protected:
    void paint(Recorder& recorder) override;

private:
    const int scale_;
    Ref<ProgressBar> bar_;
    Ref<Picture> heart_;
    Ref<core::Text> numbers_;
    Ref<Tamling> tamling_;
};

}  // namespace tamlings
