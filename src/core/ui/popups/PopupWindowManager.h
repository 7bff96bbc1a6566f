// Shows popups one at a time over a dark cover:
//   PopupWindowManager::addPopups(make<Confirmation>("Sell it?", ...));
//   PopupWindowManager::addPopups({levelUp, evolved}, this, [this] { load(); });
// What is added together is a group, shown one after the other. The newest group comes first; what it covers
// stays as it is and goes on afterwards. A popup lives until it has closed.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/popups/PopupWindow.h"

namespace core {

class PopupWindowManager {
public:
    static void init(Stage& stage);

    template <class P>
    static void addPopups(Ref<P> popup) {
        addPopups(std::vector<Ref<PopupWindow>>{std::move(popup)});
    }
    static void addPopups(std::vector<Ref<PopupWindow>> group) { addPopups(std::move(group), nullptr, {}); }
    // `done` runs after the last of them, before an older group goes on; at once if there is none.
    static void addPopups(std::vector<Ref<PopupWindow>> group, Object* owner, Fn<void()> done);

    // What is open or waits now stays away until this ends; newer ones are shown as ever.
    [[nodiscard]] static Hold keepAway();

    static PopupWindow* top();  // what the player has before them, or waits for
    static void forceCloseTopPopup();
    static bool isOnScreen();  // also while the cover still fades out
    static inline Signal<> signalPopupOn, signalPopupOff;
};

}  // namespace core
