// Every message and popup of the game.
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "gallery/gallery.h"
#include "tamlings/ui/ask.h"

namespace gallery {
using namespace tamlings;

void popups(Container& page) {
    core::StageProxy::init(*app().stage);
    core::PopupWindowManager::init(*app().stage);
    auto all = page.add(make<core::Panel>());
    float x = 0, y = 0;
    const auto open = [&](const char* label, Fn<void()> f) {
        all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 170, 40, label), x, y)
            ->on(Click, &page, [f] { f(); });
        if ((x += 180) > 1000) x = 0, y += 50;
    };
    open("Notice", [] { notice("You do not have any Tamlings that can be trained.", "Sorry"); });
    open("Question", [&page] {
        question(&page, "Are you sure you want to switch Tamlings?", "Switch?",
                 [] { notice("Done.", "Switched"); });
    });
}

}  // namespace gallery
