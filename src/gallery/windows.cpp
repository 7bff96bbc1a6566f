// Windows and buttons. For a whole screen see shelter.cpp.
#include "core/console/ConsoleWindow.h"
#include "core/console/Stats.h"
#include "core/input/QFKeyboard.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "gallery/gallery.h"
#include "tamlings/ui/popups/Confirmation.h"

namespace gallery {
using namespace core;

namespace {

// Returns the button so that the caller can add a click or disable it. The label is centred and
// then raised by 2: on 170 by 40 it stands at 85, 18.
Ref<UIBitmapButton> button(Panel& to, const char* frame, float x, float y, float width, float height,
                           std::string label, float size) {
    auto button = to.put(make<UIBitmapButton>(frame, int(width), int(height)), x, y);
    button->face->text(std::move(label), width / 2, height / 2 - 2, size, White);
    return button;
}

// Makes a window that only informs: no action is passed, and of the choice only the title is set.
Ref<PopupWindow> message(std::string title, std::string words) {
    return make<tamlings::Confirmation>(std::move(words), nullptr,
                                        tamlings::Confirmation::Choice{.title = std::move(title)});
}

void developerLayer() {
    Stage& stage = *app().stage;
    // The layer belongs to the stage and outlives the page, so a second visit must not build
    // another one. The test relies on the layer carrying this name.
    if (stage.find("AlwaysOnTopLayer")) return;
    QFKeyboard::init(stage);
    auto top = stage.add(make<AlwaysOnTopLayer>());
    auto stats = top->add(make<Stats>());
    stats->x = float(stage.width()) - 90;
    stats->y = 120;
    auto console = top->add(make<ConsoleWindow>());
    ConsoleWindow::enableSelectable();
    ConsoleWindow::attachCommand(
        "popup", console.get(),
        [](auto& words) {
            std::string line;
            // A space follows each word, the last one included.
            for (auto& word : words) line += word + " ";
            PopupWindowManager::addPopups(message("Message", line));
        },
        "Shows your words in a window", true);
    ConsoleWindow::attachCommand(
        "stats", console.get(), [stats = Weak<Stats>(stats)] { stats.get()->visible ^= true; },
        "Shows or hides the frame rate");
}

}  // namespace

void windows(Container& page) {
    developerLayer();
    auto all = page.add(make<Panel>());
    auto open = [&](float x, const char* label, Fn<void()> run) {
        button(*all, "ButtonBGLightBlue", x, 0, 170, 40, label, 15)->on(Click, &page, run);
    };
    // Captures nothing, so both handlers below can carry a copy.
    const auto showFirst = [] {
        PopupWindowManager::addPopups(message("First", "There was nothing before."));
    };
    open(0, "Two in turn", [] {
        // Both windows go in with one call, and the second has to wait for the first.
        PopupWindowManager::addPopups(
            {message("First", "Another one waits behind this."), message("Second", "That was all.")});
    });
    open(180, "One over the other", [showFirst] {
        showFirst();
        // The pause lets the first window settle, and the second comes by a call of its own, which
        // puts it in front instead of behind. The timer belongs to the app, so it also fires when
        // the page has been left.
        after(&app(), 1.5, [] {
            PopupWindowManager::addPopups(message("Wait!", "This one came later and is shown first."));
        });
    });
    open(360, "Closed on its way", [showFirst] {
        showFirst();
        // The short delay is the point: the window is told to close while it is still coming in.
        // It acts on whichever popup is on top at that moment.
        after(&app(), 0.45, [] { PopupWindowManager::top()->close(); });
    });
    float x = 0;
    for (const char* frame :
         {"ButtonBGLightGreen", "ButtonBGRed", "ButtonBGOrange", "ButtonBGYellow", "ButtonBGDarkLightBlue"}) {
        button(*all, frame, x, 70, 150, 44, "Press me", 18);
        // Each frame is shown a second time, disabled, right below the live one.
        button(*all, frame, x, 124, 150, 44, "Not now", 18)->setDisabled(true);
        x += 160;
    }
    gallery::caption(page, 0, 230, "F12 opens the console: try help, Tab, popup Hello");
    all->put(make<UITextButton>("Rename", lettering(15), Gold), 0, 190);
    all->put(make<UIBitmapButton>(picture("closeButtonLarge")), 90, 182);
}

}  // namespace gallery
