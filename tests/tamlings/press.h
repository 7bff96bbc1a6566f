// Plays fights by clicking anything that can be clicked.
#pragma once
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/battle/BattleMain.h"
#include "driver.h"
#include "test.h"

using Buttons = std::vector<core::UIBitmapButton*>;

// Walks the tree depth first. A hidden or fully transparent object is skipped with everything
// inside it, and a usable button ends its branch.
inline void collect(DisplayObject& object, Buttons& to) {
    if (!object.visible || object.alpha <= 0) return;
    if (auto* button = dynamic_cast<core::UIBitmapButton*>(&object);
        button && !button->disabled() && button->hand)
        return to.push_back(button);
    if (auto* all = dynamic_cast<Container*>(&object); all && all->pointerChildren)
        for (auto& child : all->children()) collect(*child, to);
}
// A popup on top goes before the fight. Without one, about nine presses in ten are drawn from the
// action bar and the rest from the whole hud.
inline void pressAny(DisplayObject& fight) {
    using tamlings::battle::FightHud;
    Buttons buttons;
    if (auto* popup = core::PopupWindowManager::top()) {
        if (popup->stage()) collect(*popup, buttons);  // or it has not opened yet
    } else if (auto* hud = first<FightHud>(fight))
        collect(dice().real() < 0.9 ? static_cast<DisplayObject&>(*hud->actionBar) : *hud, buttons);
    if (buttons.empty()) return;
    // The Ref keeps the button alive for the second click if the first one removes it.
    const Ref<core::UIBitmapButton> button = buttons[size_t(dice().whole(0, int(buttons.size()) - 1))];
    for (int i = 0; i < 2; ++i) button->emit(Click, PointerEvent{});
}
