/*
 * Gives the console its tools for inspecting and changing the running game. One table holds the
 * commands, each with its help text, its function and a staff flag; the constructor attaches the
 * general ones, and initDevFeatures() decides from the player and the global flags whether the
 * staff's commands and the shortcut keys follow. A typed line arrives as words, loses its empty
 * ones and goes to the function in the table, which checks its own arguments. Most results are
 * lines in the console or changed values in TamlingsGlobals. initDevFeatures() and whoami read
 * G::player, so a player must exist before they run.
 */
#include "tamlings/main/DevtoolsManager.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/console/ConsoleWindow.h"
#include "core/console/Debug.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/facebook/FacebookAuth.h"
#include "core/input/QFKeyboard.h"
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/GameEnvironmentManager.h"
#include "tamlings/main/TamlingsMain.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/ui/Purchaser.h"

namespace tamlings {

using core::Console;
using core::StageProxy;
using G = TamlingsGlobals;
using Words = core::ConsoleWindow::Words;

namespace {

std::string text(double number) { return Value(number).toText(); }
std::string size(double width, double height) { return text(width) + "x" + text(height); }
// A missing word counts as 0. The callers' ranges all exclude 0, so one check rejects both a
// missing argument and a bad one.
double number(const Words& words, size_t i) { return i < words.size() ? Value(words[i]).toDouble() : 0; }

// The lines are collected first and escaped in one place, because names and URLs may hold
// characters that mean something in markup.
void info() {
    const Value machine = core::Debug::getCapabilitiesObjectFull();
    const Stage& stage = *app().stage;
    const Device& device = platform::device();
    for (const std::string& line :
         {std::string("MOBILE VERSION ACTIVATE!"), "Sandbox Type: " + device.system,
          "Player Type: " + machine["playerType"].toText(), "Screen DPI: " + text(double(device.dotsPerInch)),
          "Screen Res: " + size(device.screenWidth, device.screenHeight),
          "Stage.stageWidth/stageHeight: " + size(stage.width(), stage.height()),
          "Stage.fullScreenWidth/fullScreenHeight: " + size(device.screenWidth, device.screenHeight),
          "Build date: " + whenBuilt(), "AppID: " + G::appID, "CDN URL: " + core::GameGlobals::cdnURL,
          "Command URL: " + core::GameGlobals::commandURL,
          std::string("(these values may change when the user switches games")})
        Console::log(escapeHtml(line));
}

void setScale(const Words& words) {
    const double scale = number(words, 0);
    // Written as a negated range so that NaN, for which each comparison is false, is refused as
    // well. Scales above 0 and up to 10 pass, and the stage keeps its width and height.
    if (!(scale > 0 && scale <= 10)) return Console::logError("setscale SCALE");
    StageProxy::resize(StageProxy::width(), StageProxy::height(), float(scale));
    for (const char* what : {"TamlingsGlobals.mainScale", "mainLayer scale", "PopupWindowManager scale"})
        Console::log(std::string("Setting ") + what + " " + text(scale));
}
// "1024x600", or two words
void setStage(const Words& words) {
    // Without arguments only the flag changes; the size and condenseVerticalUI stay as the last
    // call left them.
    if (words.empty()) {
        G::enableClassicStageBehavior = true;
        return Console::log("Enabling classic stage behavior");
    }
    Words sides = words;
    // Splits a single word at its first x: in "1024x600" that is position 4, which gives "1024"
    // and "600". Two separate words are used as they are. A single number without an x leaves the
    // height at 0 and fails the check below.
    if (const size_t x = words[0].find('x'); words.size() == 1 && x != std::string::npos)
        sides = {words[0].substr(0, x), words[0].substr(x + 1)};
    const double width = number(sides, 0), height = number(sides, 1);
    // Both sides must lie between 1 and 10000. As in setScale(), the negation also refuses NaN, so
    // the conversion to float below gets an ordinary number.
    if (!(width >= 1 && height >= 1 && width <= 1e4 && height <= 1e4))
        return Console::logError("setstage WIDTH HEIGHT");
    G::enableClassicStageBehavior = false;
    StageProxy::resize(float(width), float(height), StageProxy::scale());
    // The limit belongs to the condensed layout: a height of 600 turns it on, 601 turns it off.
    G::condenseVerticalUI = height <= 600;
    Console::log("Setting fixed stage size: " + size(width, height));
}
void setViewport(const Words& words) {
    const double pixels = number(words, 0), container = number(words, 1);
    if (!(pixels > 0 && container > 0)) return Console::logError("setvp PIXELS CONTAINER");
    G::viewportContainerScale = container;
    Console::log("Setting viewport parameters: " + text(pixels) + "," + text(container));
}

void whoAmI() {
    Console::log2(Console::STYLE_CYAN, "We are the imagination of ourselves.");
    const auto line = [](const std::string& s) { Console::log2(Console::STYLE_WHITE, escapeHtml(s)); };
    line("FBID:    " + G::facebookUid);
    line("DeviceID:" + G::deviceId);
    line("PID/UID: " + std::to_string(G::player->pid));
    // Before a login there is no active account, and this line is left out.
    if (const auto& account = G::accounts->activeAccount) {
        Value shown = account->asObject();
        // Password and token are removed before the account becomes text, so neither is printed in
        // the console. Any other secret field that asObject() may gain has to be added to this
        // list.
        for (const char* secret : {"password", "token"}) shown.remove(secret);
        line("Account: " + toJson(shown));
    }
}

void toggleStats() {
    // There may be no game object yet; the command and the key then do nothing.
    if (auto* main = TamlingsMain::instance()) main->toggleStats();
}
Services& services() { return *Services::instance(); }  // made before these tools

void testErrorReports() {
    Console::log("Testing the error reports");
    services().errors->report("This is a test");
}

}  // namespace

// run is a plain function pointer, so the functions in the table cannot capture anything: what
// they need comes in as tools and words, or from globals. staff is false unless an entry says
// otherwise, so a new entry without it is open to everybody.
struct DevtoolsManager::Command {
    const char *name, *help;
    void (*run)(DevtoolsManager& tools, const Words& words);
    bool staff = false;
};
const DevtoolsManager::Command DevtoolsManager::commands[] = {
    {"info", "Device, screen and servers", [](auto&, auto&) { info(); }},
    {"setscale", "Set main scale", [](auto&, auto& words) { setScale(words); }},
    {"forceCloseTopPopup", "Kill popup",
     [](auto&, auto&) {
         Console::log("Killing top popup");
         core::PopupWindowManager::forceCloseTopPopup();
     }},
    {"testgc", "Show friend requests of the game service",
     [](auto&, auto&) { services().gameService->show(GameService::FriendRequests); }},
    {"testps", "Can things be bought on this device?",
     [](auto&, auto&) {
         Console::log(services().store->isSupported() ? "Purchases are supported"
                                                      : "Purchases are not supported");
     }},
    {"purch", "Toggle Purchaser",
     [](auto&, auto&) {
         Console::log("Switching purchaser");
         services().store->useAltPurchaser = !services().store->useAltPurchaser;
     }},
    {"fbme", "Who is logged in with the social network",
     [](auto& tools, auto&) { tools.askSocialNetwork(); }},
    {"fbme2", "The same as fbme", [](auto& tools, auto&) { tools.askSocialNetwork(); }},
    {"resetfb", "Forget the social network's session",
     [](auto&, auto&) {
         Console::log("Resetting FB state");
         // The session is reset only after initialize() has been given the app and a label made of
         // the game and its environment, such as G::game followed by " live".
         core::FacebookAuth::initialize(G::appID, G::game + (G::dev ? " dev" : " live"));
         core::FacebookAuth::resetFBState();
     }},
    {"trans", "Toggle the simple way into fights",
     [](auto&, auto&) {
         G::useSimpleFightTransition = !G::useSimpleFightTransition;
         Console::log(G::useSimpleFightTransition ? "Enabled simple fight transition"
                                                  : "Disabled simple fight transition");
     }},
    {"gcimp", "Import accounts of the game service",
     [](auto&, auto&) {
         core::WebCommandManager::sendCommand(
             &app(), "/auth/get_gamecenter_accounts",
             {.form = {{"gamecenter_id", G::playerGameCenterId}, {"device_id", G::deviceId}}, .https = true});
     }},
    {"gcrank", "Submit a rank of 9 to the game service",
     [](auto&, auto&) {
         Console::log("Attempting to submit player_rank");
         services().gameService->submitScore(9);
     }},
    {"pntest", "Ask for push messages again", [](auto&, auto&) { services().push->init(G::player); }},

    {"stats", "Toggle stats display", [](auto&, auto&) { toggleStats(); }, true},
    {"fs", "Most recent fight server",
     [](auto&, auto&) {
         Console::log("Most recent fight server connection: " + escapeHtml(G::recentFightServer));
     },
     true},
    {"ft", "Dialogs at full speed",
     [](auto&, auto&) {
         Console::log("Dialog speed to the max");
         G::dialogSpeed = 1000;
     },
     true},
    {"socket", "Connect to a line server: host port [attempts]",
     [](auto& tools, auto& words) { tools.trySocket(words); }, true},
    {"wc", "Send a web command",
     [](auto&, auto& words) {
         // The test for no words must come first, since words[0] does not exist in an empty list.
         // The path has to begin with a slash.
         if (words.empty() || !words[0].starts_with('/')) return Console::logError("wc /PATH");
         core::WebCommandHandler::sendCommand(&app(), words[0],
                                              {.requireSuccess = false, .logResponse = true});
     },
     true},
    {"rollbar1", "Send a test to the error reports", [](auto&, auto&) { testErrorReports(); }, true},
    {"rollbar2", "Start the error reports, and send them a test",
     [](auto&, auto&) {
         // The reports are started before the test is sent; rollbar1 sends the same test without
         // this step.
         GameEnvironmentManager::initRollbar();
         testErrorReports();
     },
     true},
    {"whoami", "Show player info", [](auto&, auto&) { whoAmI(); }, true},
    {"setstage", "Set stage size (w,h)", [](auto&, auto& words) { setStage(words); }, true},
    {"setvp", "Set viewport parameters: pixel scale, container scale",
     [](auto&, auto& words) { setViewport(words); }, true},
};

DevtoolsManager::DevtoolsManager() { addCommands(false); }
// Attaches just the entries whose flag equals staff. The constructor passes false and
// addDeveloperCommands() passes true, so the two calls share out the table with no entry in both.
void DevtoolsManager::addCommands(bool staff) {
    for (const Command& command : commands) {
        if (command.staff != staff) continue;
        // The reference to command may outlive the loop, because the table is static. words is a
        // copy that can be changed: "setstage 1024", two blanks and "600" would otherwise have an
        // empty second word, and the height would be read from the wrong place.
        const auto run = [this, &command](Words words) {
            std::erase(words, "");  // between two blanks
            command.run(*this, words);
        };
        core::ConsoleWindow::attachCommand(command.name, this, run, command.help);
    }
}

// The flags build on each other, so the order matters. A listed pid sets adminFeaturesAuthorized,
// that sets isQuillfen and showConsole, and isQuillfen brings the staff's commands and keys. With
// showConsole alone, the console becomes selectable but gets no staff commands. Nothing here
// clears a flag, so features that were authorised at the start stay so for a player who is not in
// the list.
void DevtoolsManager::initDevFeatures() {
    if (std::ranges::find(developers, G::player->pid) != developers.end()) G::adminFeaturesAuthorized = true;
    if (G::adminFeaturesAuthorized) G::isQuillfen = G::showConsole = true;
    if (G::isQuillfen || G::showConsole) core::ConsoleWindow::enableSelectable();
    if (G::isQuillfen) addDeveloperCommands();
    if (G::adminFeaturesAuthorized)
        Console::logErrorTrace("Dev features enabled");
    else
        Console::log("Dev features disabled");
}
void DevtoolsManager::addDeveloperCommands() {
    using core::QFKeyboard;
    addCommands(true);
    QFKeyboard::onKeyPress("f5", this, [] { Purchaser::callJavascript("reload_page"); }, {.always = true});
    // toggleStats can be passed as it is, because it checks for the game object itself.
    QFKeyboard::onKeyPress("s", this, toggleStats);
    QFKeyboard::onKeyPress("f", this, [] { app().setFullscreen(!app().fullscreen()); });
}

// The answer comes later, through the callback; fbme and fbme2 both end here.
void DevtoolsManager::askSocialNetwork() {
    core::FacebookAuth::getGraphUserInfo(
        this, [](const Value& user) { Console::log("Got graph response: " + escapeHtml(toJson(user))); });
}
void DevtoolsManager::trySocket(const Words& words) {
    // With fewer than two words the port is 0 and the check fails, so words[0] is known to exist
    // afterwards. Ports from 1 to 65535 pass, and int() cuts off a fraction: 8080.5 becomes 8080.
    const double port = number(words, 1);
    if (!(port >= 1 && port <= 65535)) return Console::logError("socket HOST PORT [ATTEMPTS]");
    // The new socket takes the place of the one tried before. Retries are set up before
    // tryConnect(), so that they already apply to the first attempt.
    socket_ = make<core::QFSocket>(words[0], int(port));
    if (words.size() > 2) socket_->retryOnFailedConnect(3, Value(words[2]).toInt());
    socket_->tryConnect();
}

}  // namespace tamlings
