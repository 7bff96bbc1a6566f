// Opens a pack of creatures: the player clicks the box, it bursts, and the creatures appear one by one.
//   ask(this, commandPath("/inventory/consume", {item.id}), {.ok = [](const Value& data) {
//       PopupWindowManager::addPopups(make<TamlingPackOpenPopup>(data)); }});
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/display/AnimatedTamlingPackSprite.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/PictureWindow.h"

namespace tamlings {

class TamlingPackOpenPopup : public PictureWindow {
public:
    explicit TamlingPackOpenPopup(const Value& data);  // the player owns the contents from now on

private:
    struct Revealed {
        Ref<Tamling> tamling;
        std::string tierName;
    };
    void take(const Value& data);
    void arrange(const Rect& ground);
    Script open();
    void reveal(int place);
    const core::Hold later_ = NoticeQueue::hold();  // the pack may also bring news of ranks and quests
    std::vector<Revealed> revealed_;
    Ref<AnimatedTamlingPackSprite> box_ = make<AnimatedTamlingPackSprite>();
    std::vector<Ref<DisplayObject>> atLast_;  // shown when all creatures are there
};

}  // namespace tamlings
