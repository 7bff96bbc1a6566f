// Somebody who plays the game by themselves: sees what can be done now, and does it with a pointer and keys.
// What they may do, and how gladly, is the table in deeds.cpp.
#pragma once
#include "Watch.h"
#include "sandbox.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/start.h"
#include "tamlings/world/TamlingsWorldMain.h"

class Player : public Start {
public:
    enum Mood : uint8_t {
        Curious,    // tries everything
        Determined  // wants to know how the story ends
    };
    Player(Sandbox& box, Watch& watch, Random& luck, int width, int height, Mood mood = Curious);
    ~Player();
    bool act();  // one deed; false: they have had enough for now

    // What is before them.
    enum Scene : uint8_t {
        Waiting,  // nothing that they could do
        Chooser,
        Popup,
        Fight,
        Talk,
        Land  // the world, and they are free to go
    };
    Scene scene();
    bool atRest();  // on the land, where no loot lies that the server counts already
    World* world();
    core::engine::Viewport& view() { return *world()->viewport; }
    using Things = std::vector<DisplayObject*>;
    Things pressable();                            // where the pointer reaches it
    DisplayObject* button(std::string_view says);  // its name, or how what is written on it begins

    // What they do.
    void pass(double seconds);
    void click(Point at) {
        watch.thinks();
        Driver::click(at);
    }
    void press(DisplayObject& thing);
    void use(const Ref<core::engine::WorldEntity>& thing);  // of the land
    void arrive();
    void pressSomething(const Things& things);  // rather what is new to them
    bool waitFor(const Fn<bool()>& condition, double patience);
    void loseNetwork();
    bool troubled() const { return troubleEnds_ < 1e9; }  // the network is still lost
    int among(size_t count) { return luck.whole(0, int(count) - 1); }
    Value onServer() { return box.ask("/sandbox/player?PHPSESSID=" + G::phpSessionID); }
    void say(const std::string& deed) { watch.did(deed); }

    Sandbox& box;
    Watch& watch;
    Random& luck;
    const Mood mood;
    bool enough = false;
    int fights = 0;

    // What they have in mind.
    std::string lookingFor;  // an answer, or a button
    int goal = 0;            // the zone that they are on the way to
    double healedAt = -1e9;
    const void* captured = nullptr;           // whom they have tried to catch last
    std::string challenged;                   // the boss that the next fight will be with
    static std::map<std::string, int> tries;  // at each boss

private:
    void look(Scene now);
    void leavePopup();
    bool wait();
    TamlingsWorldMain* main_ = nullptr;
    static std::map<std::string, int> known_;  // what they have pressed, and how often
    const void* before_ = nullptr;             // the popup or fight that they are in
    const void* fight_ = nullptr;              // the one that they are in, or have just left
    int zone_ = -1;
    int inPopups_ = 0;  // deeds since they last saw the world or a fight
    int tries_ = 0;     // since it came
    double since_ = 0, waitingSince_ = -1, troubleEnds_ = 1e9;
};

struct Deed {
    Player::Scene scene;
    const char* name;
    double weight[2];  // in each mood
    void (*act)(Player&);
    bool (*sense)(Player&) = nullptr;  // none: always
};
extern const std::vector<Deed> deeds;
