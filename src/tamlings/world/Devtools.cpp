#include "tamlings/world/Devtools.h"
#include <unistd.h>
#include <cmath>
#include <fstream>
#include "core/console/Console.h"
#include "core/console/ConsoleWindow.h"
#include "core/input/QFKeyboard.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/battlearena/ArenaLobby.h"
#include "tamlings/ui/battlearena/MatchClient.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include "tamlings/ui/popups/RewardPopupNew.h"
#include "tamlings/world/EvolveOffer.h"
#include "tamlings/world/Fights.h"
#include "tamlings/world/Harvest.h"
#include "tamlings/world/TamlingsMiniMap.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using namespace core::engine;
using core::Console;
using UI = TamlingsUIEvent;
using G = TamlingsGlobals;

static double number(const std::vector<std::string>& words, size_t i, double otherwise = 0) {
    return i < words.size() ? Value(words[i]).toDouble(otherwise) : otherwise;
}
static std::string text(double number) { return Value(number).toText(); }
static std::string word(const std::vector<std::string>& words, size_t i, const char* otherwise = "") {
    return i < words.size() ? words[i] : otherwise;
}
static void listTree(std::vector<std::string>& lines, DisplayObject& from, int levels,
                     const std::string& indent) {
    lines.push_back(indent + from.name + (from.name.empty() ? "" : " ") + from.className());
    if (auto* const container = dynamic_cast<Container*>(&from); container && levels > 0)
        for (auto& child : container->children()) listTree(lines, *child, levels - 1, indent + "    ");
}
static void showTree(DisplayObject& from, int levels) {
    std::vector<std::string> lines;  // first all of them: each makes the console grow, which is in the tree
    listTree(lines, from, levels, "  ");
    for (const std::string& line : lines) Console::logTrace(escapeHtml(line));
}
static void showSystem() {
    std::ifstream statistics("/proc/self/statm");
    int64_t pages = 0;
    statistics >> pages;
    const auto kilobytes = [](int64_t bytes) { return std::to_string(bytes / 1024) + " kB"; };
    Console::log("Total memory: " + kilobytes(pages * ::sysconf(_SC_PAGESIZE)));
    Console::log("Private memory: " + kilobytes(int64_t(memoryUse())));
    Console::log("Processor time: " + std::to_string(int(processorTime())) + " s");
}

static void tellRefusal(const Value& answer) {
    Console::logError(escapeHtml(answer["msg"].toText("The server has not answered.")));
}

struct Devtools::Command {
    const char *name, *help;
    void (*run)(Devtools& tools, const Words& words);
    bool staff = true, closes = false;
};

static int edition(int brindle, int rookmere) { return G::game == G::GAME_BRINDLE ? brindle : rookmere; }
static constexpr std::pair<std::string_view, Request> screens[] = {
    {"player", request<UI::LOAD_PLAYER_UI>},
    {"training", request<UI::LOAD_TRAINING_UI>},
    {"itemshop", request<UI::LOAD_ITEM_SHOP_UI>},
    {"giftshop", request<UI::LOAD_GIFT_SHOP_UI>},
    {"currencyshop", request<UI::LOAD_CURRENCY_SHOP_UI>},
    {"magicshop", request<UI::LOAD_SPECIAL_SHOP_UI>},
    {"party", request<UI::LOAD_CHANGE_TEAM_UI>},
    {"book", request<UI::LOAD_LORE_BOOK_UI>},
    {"battlearena", request<UI::LOAD_BATTLE_ARENA_UI>},
    {"valorarena", request<UI::LOAD_VALOR_ARENA_UI>},
    {"dailyarena", request<UI::LOAD_DAILY_ARENA_UI>},
    {"trainers", request<UI::LOAD_TRAINERS_UI>}};
static void open(std::string_view screen) {
    for (const auto& [name, request] : screens)
        if (name == screen) request.raise(*app().stage);
}

const Devtools::Command Devtools::commands[] = {
    {"dld", "", [](auto&, auto& words) { showTree(*app().stage, int(number(words, 0, 10))); }, false},
    {"dld2", "",
     [](auto& tools, auto& words) {
         if (DisplayObject* part = tools.world_.parent()->find(word(words, 0)))
             showTree(*part, int(number(words, 1, 10)));
         else
             Console::logError("Not found: " + escapeHtml(word(words, 0)));
     },
     false},
    {"smooth", "", [](auto&, auto&) {}, false},  // nothing to do: the party bar's pictures are always smooth
    {"sys", "dump system stats", [](auto&, auto&) { showSystem(); }, false},

    {"packs", "Packs Cheat",
     [](auto& tools, auto&) {
         tools.cheat("item", "59");
         tools.cheat("item", "60");
     }},
    {"gems", "Gems Cheat", [](auto& tools, auto&) { tools.cheat("tamling_gems"); }},
    {"valor", "Platinum Cheat",
     [](auto& tools, auto& words) { tools.cheat(word(words, 0, "valor"), word(words, 1)); }},
    {"talented", "Talents Cheat",
     [](auto& tools, auto&) {
         const char* tune = "/game/assets/music/victory_02.mp3";
         send(&tools, {.path = "/admin/give_all_talents/",
                       .ok = [tune](const Value&) { core::SoundManager::playSFX(tune); },
                       .failed = tellRefusal});
     }},
    {"boss", "Spawn boss encounter: fire | water | nature | earth | wind | lightning",
     [](auto& tools, auto& words) { tools.fights_.spawn("boss", word(words, 0)); }, true, true},
    {"miniboss", "Spawn a miniboss (magicite) battle",
     [](auto& tools, auto& words) { tools.fights_.spawn("miniboss", word(words, 0)); }, true, true},
    {"zir", "Spawn Verava Zad boss encounter", [](auto& tools, auto&) { tools.fights_.spawn("zir"); }, true,
     true},
    {"js", "Call a javascript function",
     [](auto&, auto& words) { Purchaser::callJavascript(word(words, 0)); }},
    {"shake", "shake(time, hStrength, vStrength)",
     [](auto& tools, auto& words) {
         tools.world_.viewport->camera->shake(int(number(words, 0)), float(number(words, 1, 4)),
                                              float(number(words, 2, 4)));
     }},
    {"harvest", "harvest(gridx:Number, gridy:Number):void",
     [](auto& tools, auto& words) { tools.harvest_.search({int(number(words, 0)), int(number(words, 1))}); }},
    {"smr", "Set minimap ratio",
     [](auto& tools, auto& words) {
         if (TamlingsMiniMap* map = tools.minimap()) map->ratio = number(words, 0, map->ratio);
     }},
    {"gmr", "Get minimap ratio",
     [](auto& tools, auto&) {
         if (const TamlingsMiniMap* map = tools.minimap())
             Console::log("Minimap ratio: " + text(map->ratio));
     }},
    {"smt", "minimap.setTop(x:int, y:int):void",
     [](auto& tools, auto& words) {
         if (TamlingsMiniMap* map = tools.minimap())
             map->top = {std::trunc(float(number(words, 0))), std::trunc(float(number(words, 1)))};
     }},
    {"onaboat", "Move to tile (x,y)",
     [](auto& tools, auto& words) {
         tools.world_.avatar->put(middle({int(number(words, 0)), int(number(words, 1))}));
     }},
    {"rk", "Go to Rookmere",
     [](auto& tools, auto&) { tools.zoning_.go({.id = TamlingsZones::MAP_ID_ROOKMERE_VILLAGE}); }},
    {"movespeed", "Movement speed of avatar (Default: 281.25)",
     [](auto& tools, auto& words) {
         AvatarEntity& avatar = *tools.world_.avatar;
         avatar.curTravelSpeed = float(number(words, 0, avatar.baseTravelSpeed));
         Console::log2(Console::STYLE_YELLOW, "Move speed set to " + text(avatar.curTravelSpeed));
     }},
    {"powerwalk", "Run (walk) very fast",
     [](auto& tools, auto&) {
         tools.world_.avatar->curTravelSpeed = 3 * AvatarEntity::BASE_TRAVEL_SPEED;
         tools.world_.avatar->pace = 3;
     }},
    {"zone", "Travel to zone (zone_id)",
     [](auto& tools, auto& words) {
         if (!words.empty()) tools.zoning_.go({.id = int(number(words, 0))});
     }},
    {"flash", "Run flash command",
     [](auto&, auto& words) {
         if (!words.empty()) ConversationFlashHandler::initiateFlash(words[0]);
     }},
    {"fc", "Initiate Flash Command",
     [](auto&, auto& words) { ConversationFlashHandler::initiateFlash(word(words, 0)); }},
    {"visit", "Visit house (neighbor_pid)",
     [](auto&, auto& words) {
         const auto host = G::friends->friendByPID(int(number(words, 0)));
         if (!host || host->neighbor != TamlingsFriend::Neighbor::Yes) return;
         Console::log("Visiting " + escapeHtml(host->firstName) + "'s domain");
         app().stage->emit(TamlingsWorldEvent::VISIT_NEIGHBOR, TamlingsWorldEvent{.pid = host->pid});
     }},
    {"footsteps", "Toggle Footstep Sound Effects",
     [](auto&, auto&) {
         G::settings->enable(TamlingsSettings::Footsteps, !G::useFootsteps);
         Console::log(G::useFootsteps ? "I think I hear somethin'" : "Silence is golden");
     }},
    {"ba", "Load Battle Arena UI", [](auto&, auto&) { open("battlearena"); }},
    {"pa", "Load Platinum Arena UI", [](auto&, auto&) { open("valorarena"); }},
    {"da", "Load Daily Arena UI", [](auto&, auto&) { open("dailyarena"); }},
    {"ui",
     "Open UI ( player | training | itemshop | giftshop | currencyshop | magicshop | party | book | "
     "battlearena | valorarena | dailyarena | trainers )",
     [](auto&, auto& words) { open(word(words, 0)); }},
    {"camera", "Get camera coords",
     [](auto& tools, auto&) {
         const Point p = tools.world_.viewport->camera->place();
         Console::log("Current Camera Coordinates: " + text(p.x) + "," + text(p.y));
     }},
    {"daily", "Launch daily battle", [](auto& tools, auto&) { tools.seekDailyFight(); }},
    {"evo", "", [](auto& tools, auto&) { tools.offer_.askForOne(); }},
    {"home", "Go home",
     [](auto& tools, auto&) { tools.zoning_.go({.id = edition(TamlingsZones::MAP_ID_BRINDLE_HOUSE, 204)}); },
     true, true},
    {"arena", "Go to arena",
     [](auto& tools, auto&) {
         tools.zoning_.go({.id = edition(TamlingsZones::MAP_ID_BRINDLE_STADIUM, 209)});
     },
     true, true},
    {"wild", "Go to wild",
     [](auto& tools, auto&) {
         tools.zoning_.go({.id = edition(TamlingsZones::MAP_ID_TAMLIAN_FOREST,
                                         TamlingsZones::MAP_ID_TAMLIAN_JUNGLE)});
     },
     true, true},
    {"killfight", "Kill current fight",
     [](auto&, auto&) { app().stage->emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent()); }, true, true},
};

Devtools::Devtools(World& world, Zoning& zoning, Fights& fights, Harvest& harvest, EvolveOffer& offer)
    : world_(world), zoning_(zoning), fights_(fights), harvest_(harvest), offer_(offer) {
    const bool staff = G::isQuillfen || G::dev;
    for (const Command& command : commands)
        if (staff || !command.staff)
            core::ConsoleWindow::attachCommand(
                command.name, this, [this, &command](const Words& words) { command.run(*this, words); },
                command.help, command.closes);
    if (staff) addKeys();
}

TamlingsMiniMap* Devtools::minimap() const {
    return dynamic_cast<TamlingsMiniMap*>(world_.parent()->find("minimap"));
}
void Devtools::seekDailyFight() {
    search_ = make<MatchClient>("/battle_arena/server/daily", Search{{"arena", "daily"}});
    search_->matched.add(this, [](const FightData& match) { startFight(dailyArena, match); });
}
void Devtools::cheat(const std::string& kind, const std::string& amount) {
    std::string path = commandPath("/player_flash/cheat", {kind});
    if (!amount.empty()) path = commandPath(path, {amount});
    const auto celebrate = [](const Value& data) {
        if (!data.has("reward")) return;
        core::PopupWindowManager::addPopups(make<RewardPopupNew>(TamlingsReward(data["reward"]), "Enjoy"));
        core::SoundManager::playSFX("/game/assets/sfx/world/wishing_well.mp3");
    };
    send(this, {.path = path, .ok = celebrate, .failed = tellRefusal});
}

void Devtools::addKeys() {
    using core::QFKeyboard;
    Viewport& view = *world_.viewport;
    QFKeyboard::onKeyPress("o", this, [&view] { view.showObstructions = !view.showObstructions; },
                           {.help = "Toggle obstructions visibility"});
    QFKeyboard::onKeyPress("u", this, [] { app().stage->emit(UI::TOGGLE_WORLD_UI, UI()); },
                           {.help = "Toggles the visibility of top and bottom UIs"});
    QFKeyboard::onKeyPress("d", this,
                           [this, &view] {
                               view.debug = !view.debug;
                               panelsAway_ = view.debug ? world_.hold(World::Panels) : nullptr;
                           },
                           {.help = "Toggle viewport debug mode"});
    QFKeyboard::onKeyPress("space", this,
                           [this, &view] {
                               world_.avatar->killWalking();
                               world_.avatar->put(middle(view.stageToTile(view.mouse())));
                           },
                           {.help = "Moves the player"});
    QFKeyboard::onKeyPress("z", this,
                           [this] {
                               if (world_.zone()) zoning_.go({.id = world_.zone()->mapId});
                           },
                           {.help = "Re-zone to current zone"});
    QFKeyboard::onKeyPress("z", this,
                           [this] {
                               if (!world_.zone()) return;
                               Console::log("SHIFT Z BABY");
                               const AvatarEntity& player = *world_.avatar;
                               zoning_.go({.id = world_.zone()->mapId,
                                           .otherwise = EntryPoint{player.cell(), player.direction}});
                           },
                           {.shift = true, .help = "Re-zone to current zone preserving location"});
    QFKeyboard::onKeyPress("r", this, [this] { zoning_.redecorate(); }, {.help = "Redecorate zone"});
}

}  // namespace tamlings
