// A program that plays the game: it sees what can be done, and does it with pointer and keys. The table in
// deeds.cpp lists all that it may do, and how often.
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
        Determined  // follows the story
    };
    Player(Sandbox& box, Watch& watch, Random& luck, int width, int height, Mood mood = Curious);
    ~Player();
    bool act();  // does one thing; false: enough for now

    // What is on the screen.
    enum Scene : uint8_t {
        Waiting,  // nothing to do
        Chooser,
        Popup,
        Fight,
        Talk,
        Land  // the world, free to act
    };
    Scene scene();
    bool atRest();  // in the world, without loot that the server has counted already
    World* world();
    core::engine::Viewport& view() { return *world()->viewport; }
    using Things = std::vector<DisplayObject*>;
    Things pressable();                            // things that can be clicked
    DisplayObject* button(std::string_view says);  // by name, or by the beginning of its text

    // Actions.
    void pass(double seconds);
    void click(Point at) {
        watch.thinks();
        Driver::click(at);
    }
    void press(DisplayObject& thing);
    void use(const Ref<core::engine::WorldEntity>& thing);  // a thing in the world
    void arrive();
    void pressSomething(const Things& things);  // prefers new ones
    bool waitFor(const Fn<bool()>& condition, double patience);
    void loseNetwork();
    bool troubled() const { return troubleEnds_ < 1e9; }  // the network still fails
    int among(size_t count) { return luck.whole(0, int(count) - 1); }
    Value onServer() { return box.ask("/sandbox/player?PHPSESSID=" + G::phpSessionID); }
    void say(const std::string& deed) { watch.did(deed); }

    Sandbox& box;
    Watch& watch;
    Random& luck;
    const Mood mood;
    bool enough = false;
    int fights = 0;

    // Plans.
    std::string lookingFor;  // an answer, or a button
    int goal = 0;            // the zone to travel to
    double healedAt = -1e9;
    const void* captured = nullptr;           // the last creature that it tried to capture
    std::string challenged;                   // the boss of the next fight
    static std::map<std::string, int> tries;  // fights against each boss

private:
    void look(Scene now);
    void leavePopup();
    bool wait();
    TamlingsWorldMain* main_ = nullptr;
    static std::map<std::string, int> known_;  // what it has clicked, and how often
    const void* before_ = nullptr;             // the present popup or fight
    const void* fight_ = nullptr;              // the present or last fight
    int zone_ = -1;
    int inPopups_ = 0;  // deeds since the last sight of the world or a fight
    int tries_ = 0;     // since it opened
    double since_ = 0, waitingSince_ = -1, troubleEnds_ = 1e9;
};

struct Deed {
    Player::Scene scene;
    const char* name;
    double weight[2];  // in each mood
    void (*act)(Player&);
    bool (*sense)(Player&) = nullptr;  // null: always makes sense
};
extern const std::vector<Deed> deeds;
