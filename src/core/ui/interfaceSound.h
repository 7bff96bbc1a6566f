// The sounds of windows and buttons. The program installs the function that plays them, once, at its start.
#pragma once
#include "core/core.h"

namespace core {

// "menu_expand", "menu_contract", "button_roll" or "button_click"
void playInterfaceSound(std::string_view name);
inline Fn<void(const std::string& url, int start)> interfaceSoundPlayer;  // start: ms into it

}  // namespace core
