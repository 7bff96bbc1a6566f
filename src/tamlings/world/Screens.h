// Opens the screens that the world, a panel or the server asks for.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class Screens : public Object {
public:
    Screens(World& world, Zoning& zoning);
    void showRequests();  // of friends, if a social network has started the game with some

private:
    void openOnRequest();  // one line for each screen
    static void show(const Ref<core::PopupWindow>& screen);
    void showSinging(const Ref<core::PopupWindow>& screen);  // for screens with their own music
    core::Hold silence();                                    // of the world
    bool isAtHome() const;
    // teamIsSeen: this zone shows the player's Tamlings, and must be redrawn if the team changes.
    void showTeam(const Ref<core::PopupWindow>& screen, bool teamIsSeen);
    bool mayShowGifts() const;
    void showGifts();  // what has come while the player was away
    void listenToPage();
    World& world_;
    Zoning& zoning_;
    core::Hold silence_;  // a panel asked for it
};

}  // namespace tamlings
