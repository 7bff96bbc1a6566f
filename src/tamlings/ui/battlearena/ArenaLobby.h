// The common part of the three arenas: the player's team on the arena's floor, instant healing, and the way
// into a fight. A table in ArenaLobby.cpp lists the differences.
#pragma once
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

struct Arena;
struct FightData;
extern const Arena weeklyArena, platinumArena, dailyArena;
std::string realmName();  // of the edition played now
// Starts the fight of a match that has been found, with the arena's music.
void startFight(const Arena& arena, const FightData& match);

class ArenaLobby : public ScreenWindow {
protected:
    ArenaLobby(const Arena& arena, const std::string& title, float width, float height);
    // Where a creature of the team stands. Nearer ones hide those behind them, and of two side by side the first
    // one hides the other.
    struct Place {
        float x, foot, maxWidth, maxHeight;
        bool looksRight = false;
    };
    void build(const Rect& floor, const std::string& background, const std::vector<Place>& places);
    // Both buttons lie in one place, and slide apart while the team can be healed.
    struct Way {
        Point rest, apart;
    };
    void addButtons(const Way& heal, const Ref<core::UIBitmapButton>& join, const Way& joins);
    void onEnter() override;
    virtual void load();
    // Asks for everything again when a new day or week begins.
    void expectReset(double seconds);

private:
    void take(const Value& data);  // the player's state
    void showTeam();
    void offerHeal(bool yes);
    std::string whyNot() const;  // why the team may not fight here
    void join();

    const Arena& arena_;
    Ref<core::Panel> floor_;
    std::vector<Ref<AnimatedTamlingSprite>> team_;  // in the order of the team
    std::vector<Place> places_;
    Ref<core::UIBitmapButton> heal_, join_;
    Way healWay_, joinWay_;
    bool offersHeal_ = false;
    int reset_ = 0;
};

}  // namespace tamlings
