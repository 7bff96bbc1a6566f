// Windows and buttons. shelter.cpp has a whole screen.
#include "core/console/ConsoleWindow.h"
#include "core/console/Stats.h"
#include "core/input/QFKeyboard.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "gallery/gallery.h"

namespace gallery {
using namespace core;

namespace {

Ref<UIBitmapButton> button(Panel& to, const char* frame, float x, float y, float width, float height,
                           std::string label, float size) {
    auto button = to.put(make<UIBitmapButton>(frame, int(width), int(height)), x, y);
    button->face->text(std::move(label), width / 2, height / 2 - 2, size, White);
    return button;
}

struct Notice : PopupWindow {
    Notice(std::string title, std::string message) {
        frame("ButtonBGDarkGreen", -162, -86, 170, 60);
        text(title, -77, -67, 18, White);
        frame("ButtonBGDarkLightBlue3Corner", -166, -50, 332, 140);
        frame("ContentBGDark3Corner", -159, -42, 318, 74);
        paragraph(message, 0, -6, 290, 15);
        button(*this, "ButtonBGLightGreen", -60, 42, 120, 36, "Okay", 16)->on(Click, this, [this] {
            close();
        });
    }
};

struct NewAbility : PopupWindow {
    bool learns = false;
    NewAbility() {
        frame("ButtonBGDarkLightBlue3Corner", -280, -195, 262, 80);
        text("New ability!", -149, -171, 28, Gold);
        frame("ButtonBGDarkLightBlue3Corner", -280, -153, 560, 306);
        frame("ContentBGDark", -264, -135, 528, 196);
        frame("ContentBGLight", -254, -125, 176, 176);
        icon("DefaultTamlingBack", -167, 43, Foot, 0.74f);
        text("Cinderam wants to learn", 92, -103, 18);
        text("Ember Dance", 16, -69, 26, 0xffffb45a, Align::Left);
        text("It will forget Spark Kick.", 92, -34, 15, Pale);
        text("You can change this in the dojo.", 92, -14, 12, Pale);
        frame("ContentBGDarker", 20, 7, 146, 34);
        icon("IconCurrencyGold", 42, 24);
        text("250", 108, 24, 20, Gold);
        button(*this, "ButtonBGRed", -220, 77, 200, 56, "Not now", 26)->on(Click, this, [this] { close(); });
        button(*this, "ButtonBGLightGreen", 20, 77, 200, 56, "Learn it!", 26)->on(Click, this, [this] {
            learns = true;
            close();
        });
        put(make<UIBitmapButton>(picture("closeButtonLarge")), 248, -161)->on(Click, this, [this] {
            close();
        });
    }
    void onClosed() override {
        if (learns)
            PopupWindowManager::addPopups(make<Notice>("Well done!", "Cinderam has learned Ember Dance."));
        PopupWindow::onClosed();
    }
};

void developerLayer() {
    Stage& stage = *app().stage;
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
            std::string message;
            for (auto& word : words) message += word + " ";
            PopupWindowManager::addPopups(make<Notice>("Message", message));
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
    open(0, "A question", [] { PopupWindowManager::addPopups(make<NewAbility>()); });
    open(180, "Two in turn", [] {
        PopupWindowManager::addPopups({make<Notice>("First", "Another one waits behind this."),
                                       make<Notice>("Second", "That was all.")});
    });
    open(360, "One over the other", [] {
        PopupWindowManager::addPopups(make<NewAbility>());
        after(&app(), 1.5, [] {
            PopupWindowManager::addPopups(make<Notice>("Wait!", "This one came later and is shown first."));
        });
    });
    open(540, "Closed on its way", [] {
        PopupWindowManager::addPopups(make<NewAbility>());
        after(&app(), 0.45, [] { PopupWindowManager::top()->close(); });
    });
    float x = 0;
    for (const char* frame :
         {"ButtonBGLightGreen", "ButtonBGRed", "ButtonBGOrange", "ButtonBGYellow", "ButtonBGDarkLightBlue"}) {
        button(*all, frame, x, 70, 150, 44, "Press me", 18);
        button(*all, frame, x, 124, 150, 44, "Not now", 18)->setDisabled(true);
        x += 160;
    }
    gallery::caption(page, 0, 230, "F12 opens the console: try help, Tab, popup Hello");
    all->put(make<UITextButton>("Rename", lettering(15), Gold), 0, 190);
    all->put(make<UIBitmapButton>(picture("closeButtonLarge")), 90, 182);
}

}  // namespace gallery
