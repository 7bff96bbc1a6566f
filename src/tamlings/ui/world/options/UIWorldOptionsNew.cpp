/*
 * Builds a panel at the right edge whose gear slides a grid of option buttons in and out. A table
 * gives each Option its tooltip, pictures and click function. The buttons keep no on or off state;
 * look() asks the settings or the app which picture fits. open_ decides the position that place()
 * returns, for a slide as well as for a resize. The panel is no WorldUI, so hiding the interface
 * leaves it on the screen.
 */
#include "tamlings/ui/world/options/UIWorldOptionsNew.h"
#include "core/console/ConsoleWindow.h"
#include "core/display/StageProxy.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/world/options/linkAccount.h"

namespace tamlings {
namespace {

using Panel = UIWorldOptionsNew;

// A template, like flip(), so that each option yields plain functions for the pointers in Row,
// which have no argument for the option.
template <TamlingsSettings::Option o>
bool enabled(const Panel&) {
    return TamlingsGlobals::settings->enabled(o);
}
template <TamlingsSettings::Option o>
void flip(Panel& panel) {
    TamlingsGlobals::settings->enable(o, !enabled<o>(panel));
}
// A rate other than 60 counts as slow, so the next click sets 60.
bool fast(const Panel&) { return app().framesPerSecond == 60; }

struct Row {
    const char *tooltip, *picture;
    void (*click)(Panel&);
    // This and isOn stay null in rows with a single picture; look() checks isOn before it calls
    // it.
    const char* off = nullptr;             // picture while isOn() is false
    bool (*isOn)(const Panel&) = nullptr;  // read in every frame, so that all panels agree
};
// The order has to follow the Option enum, since a button finds its row by rows[size_t(o)]. A row
// in the wrong place would give an option the picture and action of another.
const Row rows[] = {
    {"Toggle Quality", "ICON_UI_QUALITY_ON_LARGE", flip<TamlingsSettings::Quality>,
     "ICON_UI_QUALITY_OFF_LARGE", enabled<TamlingsSettings::Quality>},
    {"Toggle SFX", "ICON_UI_SFX_ON_LARGE", flip<TamlingsSettings::Sound>, "ICON_UI_SFX_OFF_LARGE",
     enabled<TamlingsSettings::Sound>},
    {"Toggle Music", "ICON_UI_MUSIC_ON_LARGE", flip<TamlingsSettings::Music>, "ICON_UI_MUSIC_OFF_LARGE",
     enabled<TamlingsSettings::Music>},
    {"Toggle Fullscreen Mode", "ICON_UI_FULLSCREEN",
     [](Panel&) { app().setFullscreen(!app().fullscreen()); }},
    {"Toggle User Interface", "ICON_UI_HIDE_UI_LARGE",
     [](Panel& p) { p.stage()->emit(TamlingsUIEvent::TOGGLE_WORLD_UI, {}); }},
    {"Toggle FPS", "ICON_UI_FPS60", [](Panel& p) { app().framesPerSecond = fast(p) ? 30 : 60; },
     "ICON_UI_FPS30", fast},
    {"Toggle Footsteps", "ICON_UI_FOOTSTEPS_ON_LARGE", flip<TamlingsSettings::Footsteps>,
     "ICON_UI_FOOTSTEPS_OFF_LARGE", enabled<TamlingsSettings::Footsteps>},
    {"Toggle Console", "ICON_UI_CONSOLE_BUTTON_LARGE", [](Panel&) { core::ConsoleWindow::toggle(); }},
    {"Connect to Facebook", "ICON_UI_CONNECT_FACEBOOK",
     [](Panel& p) { linkAccount(&p, TamlingsGlobals::accounts->activeAccount); }},
    {"Restore Purchases", "ICON_UI_RESTORE_BUTTON_LARGE", [](Panel&) { Purchaser::restorePurchases(); }},
    {"Get Help", "ICON_UI_HELP_BUTTON_LARGE",
     [](Panel&) {
         core::PopupWindowManager::addPopups(
             make<GenericPopup>("/game/assets/popups/mobile_support.png", "Close", ""));
     }},
};

class OptionButton : public core::UIBitmapButton {
public:
    OptionButton(Panel& panel, Option o) : row_(rows[size_t(o)]), panel_(panel), option_(o) {
        sounds = false;
        faded = 1;
        TooltipManager::addTooltip(this, row_.tooltip);
        on(Click, this, [this] { row_.click(panel_); });
    }

protected:
    void look(State state) override {
        const bool off = row_.isOn && !row_.isOn(panel_);
        setPicture(picture(off ? row_.off : row_.picture));
        // Linking needs an active account; without one the button is disabled.
        if (option_ == Option::Facebook) setDisabled(!TamlingsGlobals::accounts->activeAccount);
        UIBitmapButton::look(state);
        body->color = state == State::Disabled ? ColorTransform{0.75f, 0.75f, 0.75f} : ColorTransform{};
    }

private:
    const Row& row_;
    Panel& panel_;  // the parent
    const Option option_;
};

constexpr int inColumn = 6;

}  // namespace

// The number of columns is rounded up: 6 options give 11 / 6 = 1 column, 7 give 12 / 6 = 2.
UIWorldOptionsNew::UIWorldOptionsNew(const std::vector<Option>& options)
    : columns_((int(options.size()) + inColumn - 1) / inColumn) {
    const int rows = std::min(int(options.size()), inColumn);
    // Catches clicks between the buttons, which would otherwise reach the world.
    put(make<core::UIInvisibleButton>(49.f, 50.f), 0, 10);
    put(make<core::UIInvisibleButton>(50 * float(columns_) + 1, 48 * float(rows) + 2), 49, -2);

    auto gear = put(make<core::UIBitmapButton>(picture("ICON_UI_OPTIONS")), 0, 12);
    gear->sounds = false;
    TooltipManager::addTooltip(gear.get(), "Game Options");
    gear->on(Click, this, [this] {
        // place() reads open_, so the change comes before the slide.
        open_ = !open_;
        if (slide_) slide_->stop();  // but not the panel's fade at the beginning of a fight
        slide_ = tween(this, 0.3, {.x = place()}, {.ease = Ease::StrongOut, .alongside = true});
    });
    // Fills the columns from top to bottom: the option at index 7 lands in the second column and
    // second row, at 100, 48.
    for (int i = 0; i < int(options.size()); ++i)
        put(make<OptionButton>(*this, options[size_t(i)]), 50 + 50 * float(i / inColumn),
            48 * float(i % inColumn));

    y = 120;
    const auto settle = [this] {
        // A resize during a slide moves its target; otherwise the panel jumps to its place.
        if (slide_ && slide_->running()) return slide_->retarget({.x = place()});
        x = place();
    };
    core::StageProxy::resized.add(this, settle);
    settle();
}
// Closed, only the 49 units of the gear are on the screen. Open with two columns, the panel starts
// 151 units before the edge, at 649 on a screen 800 wide.
float UIWorldOptionsNew::place() const {
    return core::StageProxy::width() - (open_ ? 51 + 50 * float(columns_) : 49);
}

}  // namespace tamlings
