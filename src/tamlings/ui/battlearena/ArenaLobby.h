// What the three arenas have in common: the player's team on the arena's floor, healing at once, and the way
// into a fight. What differs between them is told in a table in ArenaLobby.cpp.
#pragma once
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

struct Arena;
struct FightData;
extern const Arena weeklyArena, platinumArena, dailyArena;
std::string realmName();  // of the edition played now
// A match has been found: the world is to begin the fight, with the arena's music.
void startFight(const Arena& arena, const FightData& match);

class ArenaLobby : public ScreenWindow {
protected:
    ArenaLobby(const Arena& arena, const std::string& title, float width, float height);
    // A creature of the team; the first ones are seen on top of the later ones.
    struct Place {
        float x, foot, maxWidth, maxHeight;
        bool looksRight;
    };
    void build(const Rect& floor, const std::string& background, const std::vector<Place>& places);
    void addHeal(float x, float y);
    void addJoin(const Ref<core::UIBitmapButton>& button);
    void onEnter() override;
    virtual void take(const Value& data);  // how the player stands
    // A new day or week begins then: all that is shown is asked for anew.
    void expectReset(double seconds);
    float shown = 0;  // the part of their numbers that bars show: they fill when the team has come in

private:
    void load();
    void showTeam();
    std::string whyNot() const;  // the team may not fight here
    void join();

    const Arena& arena_;
    Ref<core::Panel> floor_;
    std::vector<Ref<AnimatedTamlingSprite>> team_;  // by their places in it
    std::vector<Place> places_;
    Ref<core::UIBitmapButton> heal_, join_;
    bool offersHeal_ = false;
    int reset_ = 0;
};

}  // namespace tamlings
