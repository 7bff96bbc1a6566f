// A player is one Value. Its members have the names of the messages; data/players.json has the players to
// begin with:
//   {"pid": 1001, "name": "Robin", "minor_currency": 120, "tamlings": {"1001001": {"tamling_id": 1, "level":
//   3}}, ...}
// It contains only what belongs to the player. Facts and prices of things are read from data/ each time.
#pragma once
#include "platform/base/object.h"
#include "sandbox/data/creatures.h"

namespace sandbox {

// Thrown when a command cannot be carried out. The player reads why; all changes are undone.
struct Refusal {
    std::string why;
    const char* message = "RESULT";  // the type of the message that tells it
};

Value newPlayer(std::string_view how, int pid);  // "new", or "advanced": has played for some evenings

// One entry of a list that is kept by id: "tamlings", "relics", ... An unknown id is refused. An entry that
// edit() makes null is removed.
const Value& entry(const Value& player, std::string_view list, std::string_view id);
void change(Value& player, std::string_view list, std::string_view id,
            const platform::Fn<void(Value&)>& edit);
void change(Value& player, std::string_view list, int id, const platform::Fn<void(Value&)>& edit);

// Lists of what the player has once and for all: "unlocks", "talents", ...
bool has(const Value& player, std::string_view list, const Value& what);
bool addOnce(Value& player, std::string_view list, const Value& what);  // false: it was there

void learn(Value& player, const Value& talent);  // a trait
// What the player's traits change (economy.json: "does"): traitEffect(player, "gold", 1) is 1.2 for a Golden
// Nose.
double traitEffect(const Value& player, std::string_view what, double otherwise);

// Currencies go by any name that messages and commands have for them: "gold", "minor", "minor_currency".
int balance(const Value& player, std::string_view currency);
void pay(Value& player, std::string_view currency, int price);  // refused when there is not enough
void earn(Value& player, std::string_view currency, int amount);

void healTamlings(Value& player);              // all of them
int addTamling(Value& player, Value tamling);  // its player_tamling_id; it joins the team if there is room

// For things that need time in between: stamp() notes that one is done now, since() tells how many seconds
// ago it was, and secondsLeft() how long until it is possible again.
int64_t since(const Value& player, std::string_view what);
int secondsLeft(const Value& player, std::string_view what, int every);
void stamp(Value& player, std::string_view what);
void refresh(Value& player);  // adds the virtue that has grown meanwhile

// Messages are [type, success, data]. These tell of the player.
Value message(std::string_view type, Value data, bool success = true);
Value virtueData(const Value& player);
Value playerData(const Value& player);
Value teamData(const Value& player);
Value tamlingData(const Value& player, std::string_view id);  // one of them; refused if there is none
Value talentsData(const Value& player);
Value placesData(const Value& player);   // to which the player can warp
Value appearance(const Value& player);   // name, rank and figure, as others see them
Value friendData(Value person);          // of a person from data/world/neighbours.json, or of another player
Value friendsData(const Value& player);  // all those of neighbours.json
// The whole answer to "/player_flash/initial_info", but for the map.
Value initialInfo(Value& player);
Value initialInfo();  // of an "advanced" player

}  // namespace sandbox
