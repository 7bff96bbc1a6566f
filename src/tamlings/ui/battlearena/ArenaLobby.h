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
    // Where a creature of the team stands; earlier ones are drawn above later ones.
    struct Place {
        float x, foot, maxWidth, maxHeight;
        bool looksRight;
    };
    void build(const Rect& floor, const std::string& background, const std::vector<Place>& places);
    void addHeal(float x, float y);
    void addJoin(const Ref<core::UIBitmapButton>& button);
    void onEnter() override;
    virtual void load();
    // Asks for everything again when a new day or week begins.
    void expectReset(double seconds);
    float shown = 0;  // the share of their values that bars show: they fill after the team has walked in

private:
    void take(const Value& data);  // the player's state
    void showTeam();
    std::string whyNot() const;  // why the team may not fight here
    void join();

    const Arena& arena_;
    Ref<core::Panel> floor_;
    std::vector<Ref<AnimatedTamlingSprite>> team_;  // in the order of the team
    std::vector<Place> places_;
    Ref<core::UIBitmapButton> heal_, join_;
    bool offersHeal_ = false;
    int reset_ = 0;
};

}  // namespace tamlings
