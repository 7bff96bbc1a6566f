// Plays the story: goes where its quest leads, and trains for opponents that are still too strong.
#include "story.h"
#include <algorithm>
#include <deque>
#include "sandbox/data/creatures.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/world/UIWorldQuestLine.h"

using namespace core::engine;
using sandbox::gameData;
using UI = TamlingsUIEvent;

namespace {

// ---- travelling

// Zones, and the character who takes the player there if no road does.
struct Way {
    int from, to;
    int person = 0;
    const char* says = "";
};
constexpr Way ways[] = {{3, 2},
                        {3, 100},
                        {3, 200, 21, "flash_js_SwitchApp"},
                        {3, 451, 22, "flash_zone,451"},
                        {2, 3},
                        {2, 44},
                        {44, 2},
                        {44, 100},
                        {100, 3},
                        {100, 44},
                        {200, 3, 67, "flash_js_SwitchApp"},
                        {200, 300},
                        {300, 200},
                        {451, 3}};

int here(Player& p) { return p.world()->zone()->mapId; }

// The first step of the shortest way, and the number of steps.
std::pair<const Way*, int> wayTo(int from, int target) {
    std::map<int, std::pair<const Way*, int>> onwards{{target, {nullptr, 0}}};
    for (std::deque<int> next{target}; !next.empty(); next.pop_front())
        for (const Way& way : ways)
            if (way.to == next.front())
                if (onwards.try_emplace(way.from, &way, onwards[way.to].second + 1).second)
                    next.push_back(way.from);
    return onwards[from];
}

std::vector<Ref<WorldEntity>> things(Player& p, const std::string& action,
                                     const Fn<bool(const Value&)>& fits) {
    std::vector<Ref<WorldEntity>> found;
    p.world()->zone()->grid().each({-1e5f, -1e5f, 2e5f, 2e5f}, [&](const Ref<WorldEntity>& thing) {
        if (thing->interactable && thing->trigger && thing->trigger->actionType == action &&
            fits(thing->trigger->actionData))
            found.push_back(thing);
    });
    return found;
}
void talk(Player& p, int person, const std::string& about) {
    const auto who =
        things(p, "startConversation", [&](const Value& data) { return data["id"].toInt() == person; });
    if (who.empty()) return p.watch.fault("person " + std::to_string(person) + " is not there");
    p.lookingFor = about;
    p.use(who.front());
}

// Goes one zone further. Returns true on arrival.
bool goTo(Player& p, int target) {
    if (here(p) == target) return true;
    const Way* const way = wayTo(here(p), target).first;
    if (!way)
        return p.watch.fault("no way from " + std::to_string(here(p)) + " to " + std::to_string(target)),
               false;
    if (way->person) return talk(p, way->person, way->says), false;
    const auto leads = [&](const Value& data) { return data["id"].toInt() == way->to; };
    if (const auto gates = things(p, "zone", leads); !gates.empty()) return p.use(gates.front()), false;
    for (const auto& place : p.world()->zone()->worldTriggerManager->worldTriggers)
        for (const Value& action : place->actions)
            if (action["type"].text() == "zone" && leads(action["data"])) {
                p.say("goes to the place " + place->name);
                AvatarEntity& avatar = *p.world()->avatar;
                avatar.travelPath(
                    p.world()->zone()->pathfinder.findPath(avatar.cell(), middle(place->topLeft), 0).path);
                p.arrive();
                return false;
            }
    p.watch.fault("nothing leads from " + std::to_string(way->from) + " to " + std::to_string(way->to));
    // A zone is rebuilt when the player comes back.
    const int aside = here(p) == 3 ? 2 : 3;
    if (aside != way->to) goTo(p, aside);
    return false;
}

// ---- the team

const auto& team() { return G::player->tamlingsNew.active(); }

double level() {
    double sum = 0;
    for (const auto& tamling : team()) sum += tamling->level;
    return sum / 4;  // including empty places
}
double wounds() {
    double sum = 0;
    for (const auto& t : team()) sum += 1 - double(t->currentHealth) / std::max(1, t->maxHealth());
    return sum / double(std::max<size_t>(1, team().size()));
}

// ---- the story

Value quest(Player& p) {
    if (auto* const line = first<UIWorldQuestLine>(p.stage))
        for (const auto& part : line->children())
            if (auto* const note = dynamic_cast<UIWorldQuestIcon*>(part.get()))
                for (const Value& quest : gameData("world/quests")["story"].items())
                    if (quest["aid"].toInt() == note->achievement().aid) return quest;
    return {};
}

// A zone with wild creatures of the right strength.
int huntingGround(Player& p, int done) {
    struct Ground {
        int zone, opensWith;
    };
    static constexpr Ground grounds[] = {{2, 0},     {100, 0},   {3, 0},    {44, 205},
                                         {200, 209}, {300, 209}, {451, 216}};
    const auto fits = [&](const Ground& ground) {
        const Value& levels = gameData("world/search")["levels"].at(std::to_string(ground.zone));
        return ground.opensWith <= done && levels.at(0).toInt() <= level() + 1 &&
               levels.at(1).toInt() >= level() - 1;
    };
    std::vector<int> near;
    for (const Ground& ground : grounds)
        if (fits(ground) && ground.zone != here(p)) near.push_back(ground.zone);
    if (near.empty()) return 2;
    const auto steps = [&p](int a, int b) { return wayTo(here(p), a).second < wayTo(here(p), b).second; };
    return *std::min_element(near.begin(), near.end(), steps);
}
void search(Player& p, int done) {
    const Value& levels = gameData("world/search")["levels"].at(std::to_string(here(p)));
    const auto places = things(p, "harvest", [](const Value&) { return true; });
    const bool worthIt = levels.at(1).toInt() >= level() - 1 && levels.at(0).toInt() <= level() + 1;
    if (p.goal == here(p)) p.goal = 0;
    if (p.goal || places.size() < 3 || !worthIt) {  // searched spots recover meanwhile
        if (!p.goal) p.goal = huntingGround(p, done);
        return void(goTo(p, p.goal));
    }
    p.use(places[size_t(p.among(places.size()))]);
    p.waitFor([&p] { return p.scene() != Player::Waiting; }, 10);
}

void challenge(Player& p, const std::string& boss, int aid) {
    static const std::map<std::string, int> shrines{{"earth", 44},  {"nature", 2},      {"wind", 200},
                                                    {"water", 100}, {"lightning", 200}, {"fire", 44},
                                                    {"zir", 451}};
    const Value& bosses = gameData("fight/bosses");
    const int strength = (boss == "zir" ? bosses["final"] : bosses["bosses"].at(boss))["level"].toInt();
    const int tries = p.tries[boss];
    p.challenged.clear();
    if (level() < strength + tries / 2. || wounds() > 0.05) {
        if (level() >= strength + tries / 2.) return heal(p);
        return search(p, aid);
    }
    if (!goTo(p, shrines.at(boss))) return;
    const auto lairs =
        things(p, "bossFight", [&](const Value& data) { return data["element"].text() == boss; });
    p.challenged = boss;
    if (boss == "zir")
        talk(p, 131, "flash_zir");
    else if (lairs.empty())
        return p.watch.fault("nobody sits at the shrine of " + boss);
    else
        p.use(lairs.front());
    p.waitFor([&p] { return p.scene() == Player::Fight; }, boss == "zir" ? 0 : 20);
}

}  // namespace

bool hasStory(Player& p) { return G::completedTutorial && !p.world()->host && !quest(p).isNull(); }

void followStory(Player& p) {
    const Value next = quest(p);
    const int aid = next["aid"].toInt();
    const std::string what = next["counts"].toText(), word = what.substr(0, what.find('.')),
                      rest = what.substr(word.size() + 1);
    p.watch.sees("quest-" + std::to_string(aid));
    if (word == "zone") return void(goTo(p, std::stoi(rest)));
    if (word == "boss") return challenge(p, rest, aid);
    // "topic.41.echo" is heard from person 41. "open.44" is done by a topic that unlocks this zone.
    for (const Value& person : gameData("world/people").items())
        for (const auto& [topic, hash, said] : person["topics"].members()) {
            const int who = person["id"].toInt();
            const bool opens = word == "open" && said["unlocks"].text() == "zone." + rest;
            if (!opens && what != "topic." + std::to_string(who) + "." + std::string(topic)) continue;
            if (goTo(p, person["zone"].toInt())) talk(p, who, std::string(topic));
            return;
        }
    p.watch.fault("nobody knows how to do quest " + std::to_string(aid));
}

// ---- after fights

bool needsHealing(Player& p) { return !p.world()->host && gameTime() > p.healedAt + 240 && wounds() > 0.5; }
void heal(Player& p) {
    static constexpr std::pair<int, int> healers[] = {{3, 11}, {100, 55}, {200, 62}};  // zone, healer
    const auto nearest = std::min_element(std::begin(healers), std::end(healers), [&p](auto& a, auto& b) {
        return wayTo(here(p), a.first).second < wayTo(here(p), b.first).second;
    });
    if (!goTo(p, nearest->first)) return;
    p.healedAt = gameTime();
    talk(p, nearest->second, "flash_heal");
}

static const Tamling* pupil() {
    for (const auto& tamling : team())
        if (tamling->readyToLevel) return tamling.get();
    return nullptr;
}
bool canTrain(Player&) { return G::completedTutorial && pupil(); }
void train(Player& p) {
    const Tamling& who = *pupil();
    p.say("trains " + who.name + ", level " + std::to_string(who.level));
    p.stage.emit(UI::LOAD_TRAINING_UI, {.tamling = who.playerTamlingID});
    p.lookingFor = "Train Now";
    p.pass(1);
}
