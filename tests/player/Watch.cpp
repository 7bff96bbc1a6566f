#include "Watch.h"
#include <malloc.h>
#include <ctime>
#include <algorithm>
#include <cstdio>
#include <sstream>
#include "core/console/Console.h"
#include "core/engine/Viewport.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/world/UIWorldQuestLine.h"

using namespace tamlings;

// Measures only this thread, because other programs may be running.
static double worked() {
    timespec t{};
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) + double(t.tv_nsec) * 1e-9;
}
Watch::~Watch() { leave(); }

void Watch::follow(Driver& game) {
    game_ = &game;
    frameBegan_ = looked_ = 0;
    game.app->frame.add(this, [this] { frame(); });
    core::Console::attach(this, [this](int buffer, const std::string& line) {
        if (buffer == core::Console::BUFFER_MAIN) hear(line);
    });
}
void Watch::leave() {
    if (!game_) return;
    core::Console::detach();
    game_->app->frame.remove(this);
    game_ = nullptr;
}

void Watch::did(const std::string& what) {
    if (!deeds_.empty() && deeds_.back().what == what) return void(++deeds_.back().times);
    if (deeds_.size() == 12) deeds_.pop_front();
    deeds_.push_back({gameTime(), what});
}

// "Cannot load 17.png" and "Cannot load 18.png" are the same fault.
static std::string withoutNumbers(const std::string& what) {
    std::string kind;
    for (const char c : what)
        if (c < '0' || c > '9')
            kind += c;
        else if (kind.empty() || kind.back() != '#')
            kind += '#';
    return kind;
}
void Watch::fault(const std::string& what, bool drawn) {
    if (counts_[withoutNumbers(what)]++) return;
    std::string told =
        "FAULT (seed " + std::to_string(seed_) + ", second " + std::to_string(int(gameTime())) + "): " + what;
    for (const Done& deed : deeds_) {
        told += "\n    " + std::to_string(int(deed.at)) + " s: " + deed.what;
        if (deed.times > 1) told += ", " + std::to_string(deed.times) + " times";
    }
    if (drawn && game_)
        told +=
            "\n    " + game_->shot("player-" + std::to_string(seed_) + "-" + std::to_string(counts_.size()));
    std::printf("%s\n", told.c_str());
    std::fflush(stdout);  // what follows may be a crash
}

void Watch::look(const std::set<std::string>& odd) {
    if (gameTime() < looked_ + 0.2) return;
    looked_ = gameTime();
    for (const std::string& what : odd)
        if (odd_.contains(what)) fault(what);
    odd_ = odd;
}

// Messages that are no faults: missing pictures, and what the player has caused.
static const char* const expected[] = {"_anim.png",         "/radivo1_eyes.png", "/radivo2_eyes.png",
                                       "/radivo3_eyes.png", "PURCHASE ERROR",    "There is no social network",
                                       "Tamling captured!"};

void Watch::trouble(double seconds) { troubleUntil_ = std::max(troubleUntil_, gameTime() + seconds); }
void Watch::hear(const std::string& line) {
    if (line.find("class='error'") == line.npos || !calm()) return;
    for (const char* const known : expected)
        if (line.find(known) != line.npos) return;
    fault("in the log: " + markup(line).text, false);
}

static constexpr size_t MostMegabytes = sanitized ? 2000 : 400;
static constexpr double LongestFrame = sanitized ? 3 : 0.5;

void Watch::frame() {
    const double now = worked();
    if (frameBegan_ > 0) {
        const double took = now - frameBegan_;
        if (took > slowest_.seconds) slowest_ = {took, deeds_.empty() ? "" : deeds_.back().what};
        if (took > LongestFrame) fault("a frame of " + std::to_string(int(took * 1000)) + " ms", false);
    }
    frameBegan_ = now;
    if (++frames_ % 15) return;
    const size_t memory = memoryUse() >> 20;
    if (memory > mostMemory_.first) mostMemory_ = {memory, deeds_.empty() ? "" : deeds_.back().what};
}

// ---- comparing with the server

static void collectQuests(DisplayObject& o, std::set<std::string>& to) {
    if (auto* icon = dynamic_cast<UIWorldQuestIcon*>(&o))
        to.insert(std::to_string(icon->achievement().aid) + " " + icon->achievement().progressText);
    else if (auto* all = dynamic_cast<Container*>(&o))
        for (auto& child : all->children()) collectQuests(*child, to);
}
static std::string list(const std::set<std::string>& all) {
    std::string words;
    for (const std::string& one : all) words += one + ", ";
    return words;
}
// What the server has changed in a zone, and what the game shows instead.
static std::pair<std::string, std::string> changes(const core::engine::WorldZone& zone,
                                                   const Value& decorations) {
    std::string here, there;
    for (const Value& one : decorations.items()) {
        const Value& data = one["data"];
        const bool removed = one["type"].text() == "removeEntity";
        if (!removed && !data.has("propertyName")) continue;
        const std::string name = data["entityName"].toText();
        const std::string property = removed ? "exists" : data["propertyName"].toText();
        const Ref<core::engine::WorldEntity> thing = zone.getEntityByName(name);
        const bool wanted = data["value"].toBool();
        bool shown = wanted;
        if (removed) shown = thing && thing->layer;
        if (thing && property == "renderable") shown = thing->renderable;
        if (thing && property == "interactable") shown = thing->interactable;
        if (shown == wanted) continue;
        here += name + " " + property + " " + std::to_string(shown) + ", ";
        there += std::to_string(wanted) + ", ";
    }
    return {here, there};
}
std::map<std::string, std::string> differences(DisplayObject& stage, const Value& server) {
    const TamlingsPlayer& player = *TamlingsGlobals::player;
    std::map<std::string, std::string> different;
    const auto same = [&](const std::string& what, const std::string& here, const std::string& there) {
        if (here != there) different[what] = "the game says " + here + ", the server " + there;
    };
    const auto number = [&](const char* what, int32_t here, const char* there) {
        same(what, std::to_string(here), std::to_string(server.at(there).toInt()));
    };
    number("Gold", player.balance(Currency::Gold), "minor_currency");
    number("Gems", player.balance(Currency::Gems), "alt_currency");
    number("Platinum", player.balance(Currency::Platinum), "valor");
    number("Tamling gems", player.balance(Currency::TamlingGems), "tamling_gems");
    number("Training points", player.balance(Currency::TrainingPoints), "training_currency");
    // The game begins to count after the last blow of a fight has been shown, and the server before.
    const bool due = player.timeUntilNextVirtue > 0 && player.timeUntilNextVirtue < 30'000;
    if (!due || server["virtue"].toInt() != player.balance(Currency::Virtue) + player.virtueRegen)
        number("Virtue", player.balance(Currency::Virtue), "virtue");
    number("Ranks", player.level, "level");
    number("Rank points", player.xp, "xp");

    std::set<std::string> here, there;
    for (const auto& tamling : player.tamlingsNew.sorted())
        here.insert(std::to_string(tamling->playerTamlingID) + " at " + std::to_string(tamling->order) +
                    " of level " + std::to_string(tamling->level));
    for (const auto& [id, hash, tamling] : server["tamlings"].members())
        there.insert(id + " at " + tamling["order"].toText() + " of level " + tamling["level"].toText());
    same("Tamlings", list(here), list(there));

    here.clear();
    there.clear();
    collectQuests(stage, here);
    for (const Value& quest : server["quest_line"].values())
        there.insert(quest["aid"].toText() + " " + quest["progress_text"].toText());
    same("Quests", list(here), list(there));

    const auto* const view = first<core::engine::Viewport>(stage);
    const Ref<core::engine::WorldZone> zone = view ? view->currentWorldZone() : nullptr;
    if (zone && zone->mapId == server["zone"].toInt()) {
        const auto [land, changed] = changes(*zone, server["decorations"]);
        same("Things in the land", land, changed);
    }
    return different;
}
// Values may differ for a moment, such as those of loot on the ground.
void Watch::compare(const Value& server) {
    const auto different = differences(game_->stage, server);
    for (const auto& [what, words] : different)
        if (different_.contains(what)) fault(what + " differ: " + words, false);
    different_ = different;
}

void Watch::rest(const Value& server) {
    if (calm()) compare(server);
    rests_.push_back({Object::alive(), Object::census(), memoryUse()});
    const size_t all = memoryUse() >> 20, used = (::mallinfo2().uordblks + ::mallinfo2().hblkhd) >> 20;
    if (all > MostMegabytes)
        fault("it takes " + std::to_string(all) + " MB and uses " + std::to_string(used) + " of them", false);
}

// The classes with the greatest growth, the worst first.
static std::string growth(const std::string& before, const std::string& after) {
    std::map<std::string, int> more;
    for (const auto& [text, sign] : {std::pair(&before, -1), std::pair(&after, 1)}) {
        std::istringstream lines(*text);
        int count = 0;
        for (std::string name; lines >> count >> name;) more[name] += sign * count;
    }
    std::vector<std::pair<int, std::string>> worst;
    for (const auto& [name, count] : more)
        if (count > 0) worst.emplace_back(count, name);
    std::sort(worst.rbegin(), worst.rend());
    std::string told;
    for (size_t i = 0; i < worst.size() && i < 8; ++i)
        told += " " + worst[i].second + " +" + std::to_string(worst[i].first);
    return told;
}
std::string Watch::report() const {
    std::ostringstream told;
    told << frames_ << " frames, the slowest " << int(slowest_.seconds * 1000) << " ms (" << slowest_.when
         << "); at most " << mostMemory_.first << " MB (" << mostMemory_.second << ")";
    if (rests_.size() >= 4) {
        const auto least = [](const Census& a, const Census& b) { return a.alive < b.alive; };
        const auto half = rests_.begin() + int(rests_.size() / 2);
        const Census &early = *std::min_element(rests_.begin(), half, least),
                     &late = *std::min_element(half, rests_.end(), least);
        told << "; at rest " << early.alive << ", later " << late.alive << " objects, "
             << (early.memory >> 20) << ", later " << (late.memory >> 20) << " MB;"
             << growth(early.classes, late.classes);
    }
    told << "\n  seen:";
    for (const auto& [what, times] : seen_) told << " " << what << " " << times;
    for (const auto& [what, count] : counts_) told << "\n  " << count << " times: " << what;
    return told.str();
}
