/*
 * Takes the player from the list of accounts to a running session. The popup's events start a
 * login: begin() blocks the popup, a command goes to the server, and the answer leads either to
 * failed(), which gives the popup back, or to enter(), directly for a stored account or by way of
 * enterNew(), which stores it first. enter() publishes the account and its session in
 * TamlingsGlobals, lets the screen fade and emits signalFinished. underWay_ marks a login in
 * progress, and connect() has to run again whenever the server or the session changes.
 */
#include "tamlings/main/AccountSelectionManager.h"
#include "core/console/Console.h"
#include "core/console/ConsoleWindow.h"
#include "core/data/GameGlobals.h"
#include "core/sound/SoundManager.h"
#include "platform/text/markup.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/main/GameEnvironmentManager.h"
#include "tamlings/main/TamlingsMain.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/services/accounts.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/ui/accounts/UIWorldAccountsBGSplashScreen.h"
#include "tamlings/ui/world/options/UIWorldOptionsNew.h"
#include "tamlings/ui/world/options/linkAccount.h"

namespace tamlings {
using core::Console;
using core::SoundManager;
using core::WebCommandEvent;
using G = TamlingsGlobals;
using Event = TamlingsAccountEvent;
using namespace TamlingsWebResponseType;

// popup_ is added to splash_, so splash_ must be initialised first. Members are initialised in the
// order of their declaration, which is why the class has to declare them in this order too.
AccountSelectionManager::AccountSelectionManager()
    : splash_(add(make<UIWorldAccountsBGSplashScreen>())),
      popup_(splash_->add(make<UIWorldAccountsPopup>())) {
    // connect() reads GameGlobals::commandURL at the moment it is called, so the environment is
    // set up before it. createAccount() and the environment commands keep the same order.
    GameEnvironmentManager::initGameGlobals(G::GAME_BRINDLE, G::dev);
    connect();
    music_ = SoundManager::interruptMusic(TamlingsAssetPaths::MUSIC_TUTORIAL, 0);
    // Or the first click would be heard only when its sound has arrived.
    for (const char* sound : {"button_roll", "button_click", "menu_expand", "menu_contract"})
        SoundManager::addSound(std::string("/game/assets/sfx/interface/") + sound + ".mp3");

    G::accounts->signalLate.add(this, [this] { popup_->initAccounts(); });
    popup_->on(Event::CREATE_NEW_ACOUNT, this, [this](Event& e) { createAccount(e.game, e.slot); });
    popup_->on(Event::LOAD_ACCOUNT, this, [this](Event& e) { loadAccount(e.account); });
    popup_->on(Event::IMPORT_EXISTING_ACCOUNT, this, [this] { importAccount(); });
    popup_->on(Event::DELETE_ACCOUNT, this, [this](Event& e) { deleteAccount(e.account); });
    popup_->on(Event::CONNECT_ACCOUNT_TO_FB, this, [this](Event& event) {
        linkAccount(popup_.get(), event.account, [this] { popup_->initAccounts(); });
    });
    popup_->on(Click, this, [this](PointerEvent& event) {  // its rows take none during a login
        // The second half of a double click can arrive when the login has just begun. With began_
        // at 12.0, clicks before 12.5 are passed over; one at 13.0 brings the notice if underWay_
        // is still held.
        const bool doubled = gameTime() < began_ + 0.5;
        if (underWay_ && event.target == popup_ && !doubled)
            notice("Still trying to load a previous account", "Sorry");
    });
    if (G::isQuillfen) {
        std::vector<Option> all;
        // Counts through the enum from 0 up to and including Help, so the options need consecutive
        // values, and one placed after Help would be left out.
        for (int i = 0; i <= int(Option::Help); ++i) all.push_back(Option(i));
        add(make<UIWorldOptionsNew>(all));
    }
    addCommands();
    const std::string kept = "Their file has been kept: it is \"accounts.secret\" in " + storeFolder() + ".";
    if (G::accounts->unreadable()) notice("The accounts on this device cannot be read. " + kept, "Alert");
}
void AccountSelectionManager::connect(const std::string& session) {
    // An empty session means that nobody has logged in yet: PHPSESSID is then left out of the
    // variables, and the environment commands test phpSessionID for this before they connect
    // again.
    G::phpSessionID = session;
    std::vector<std::string> variables{"cb=" + std::to_string(wallTime())};
    if (!session.empty()) variables.push_back("PHPSESSID=" + encodeSegment(session));
    core::WebCommandManager::init(core::GameGlobals::commandURL, variables);
}

// They stay when the chooser has gone.
void AccountSelectionManager::addCommands() {
    using core::ConsoleWindow;
    // The commands belong to the game object, so their functions may run when this screen no
    // longer exists. They must not capture this: the popup is held weakly, and connect() can be
    // called because it is static.
    TamlingsMain* const game = TamlingsMain::instance();
    const auto refresh = [chooser = Weak<UIWorldAccountsPopup>(popup_)] {
        if (chooser) chooser.get()->initAccounts();
    };
    ConsoleWindow::attachCommand(
        "resetaccounts", game,
        [refresh] {
            Console::log("Resetting accounts");
            G::accounts->resetAccounts();
            refresh();
        },
        "Reset accounts on local device");
    const auto environment = [game, refresh](const char* name, bool dev) {
        ConsoleWindow::attachCommand(
            name, game,
            [=] {
                Console::log(std::string("Switching to ") + name + " environment");
                G::dev = dev;
                GameEnvironmentManager::initGameGlobals(G::game, dev);
                if (G::phpSessionID.empty()) connect();  // whoever plays stays with their server
                G::accounts->loadAccounts(dev);
                refresh();
            },
            std::string("Switch to ") + name + " environment");
    };
    environment("dev", true);
    environment("live", false);
}

// ---- logging in

void AccountSelectionManager::begin() {
    // underWay_ holds the popup's busy state, and setting it to nullptr gives that up. Each way
    // out of a login has to do so: failed() after an error, enter() and the imported step after a
    // success.
    underWay_ = busy(popup_.get());
    began_ = gameTime();
}
void AccountSelectionManager::failed(const std::string& why) {
    underWay_ = nullptr;
    // An empty reason ends the login without a notice; the player is simply back at the chooser.
    if (!why.empty()) notice(markup(why), "Alert");
}

void AccountSelectionManager::createAccount(const std::string& game, int slot) {
    begin();
    Console::log("Creating new account at slot " + std::to_string(slot));
    GameEnvironmentManager::initGameGlobals(game, G::dev);
    connect();
    askAccount(
        this,
        {"/auth/create_account",
         {{"game", game},
          {"slot", std::to_string(slot)},
          {"gamecenter_id", G::playerGameCenterId},
          {"googleplay_id", G::playerGooglePlayId}},
         AUTH_CREATE_ACCOUNT},
        [this](auto& e) { enterNew(e.data); }, [this](auto& why) { failed(why); });
}

// An account with a token logs in with that, and the answer is stored by enterNew() as for a new
// one. Without a token, uid and password are sent, and the account goes on to enter() as it is.
void AccountSelectionManager::loadAccount(const Ref<TamlingsAccount>& account) {
    begin();
    if (!account->token.empty())
        return askAccount(
            this,
            {"/auth/uid_token",
             {{"uid", account->uid}, {"token", account->token}, {"slot", std::to_string(account->slot)}},
             AUTH_UID_TOKEN},
            [this](auto& e) { enterNew(e.data); }, [this](auto& why) { failed(why); });
    askAccount(
        this,
        {"/auth/uid_password", {{"uid", account->uid}, {"password", account->password}}, AUTH_UID_PASSWORD},
        [this, account](const WebCommandEvent& event) {
            // The answer must name the uid that was asked for, or the session of one account would
            // be entered under another. If 501 was asked for and 502 comes back, the login ends in
            // failed().
            if (event.data["uid"].toText() == account->uid) return enter(account, event.data);
            Console::logError("account mismatch");
            failed("There was a problem logging you in: Account mismatch");
        },
        [this](auto& why) { failed(why); });
}

void AccountSelectionManager::importAccount() {
    begin();
    // The steps run in the order socialLogin, ask, imported. The answer's data is copied into the
    // function for the Play button, since the event is only a reference and the button is pressed
    // later.
    const auto imported = [this](const WebCommandEvent& event) {
        underWay_ = nullptr;
        noticeThen(this, "Your Facebook account was successfully imported!", "Success", "Play",
                   [this, data = event.data] { enterNew(data); });
    };
    const auto ask = [this, imported] {
        // An account that this device already has is refused here, before any import command is
        // sent.
        if (G::accounts->hasFacebookUID(G::facebookUid))
            return failed("This account has already been connected.");
        const bool android = device().android();
        askAccount(this,
                   {"/auth/import_fb_account_to_mobile",
                    {{"access_token", G::facebookAccessToken},
                     {"slot", std::to_string(int(G::accounts->accounts.size()) - 1)},
                     {android ? "googleplay_id" : "gamecenter_id",
                      android ? G::playerGooglePlayId : G::playerGameCenterId}},
                    AUTH_IMPORT_FB_ACCOUNT},
                   imported, [this](auto& why) { failed(why); });
    };
    socialLogin(this, ask, [this](auto& why) { failed(why); });
}

void AccountSelectionManager::enterNew(const Value& data) {
    Value stored;
    for (const char* name : {"uid", "password", "game", "name", "facebook_uid", "device_id", "slot"})
        stored.set(name, data.at(name));
    // The level is stored only when tutorial is not 0; otherwise the stored value has no level
    // set.
    if (data["tutorial"].toInt()) stored.set("level", data["level"]);
    stored.set("googleplay_id", G::playerGooglePlayId);
    stored.set("gamecenter_id", G::playerGameCenterId);
    const auto account = G::accounts->storeNewAccount(stored);
    Console::log("Account created! " +
                 escapeHtml(account->uid + " " + account->facebookUid + " " + account->game + " " +
                            account->deviceId) +
                 " " + std::to_string(account->slot));
    // A failed save does not stop the login: the player is warned and goes on with the account in
    // memory.
    if (!G::accounts->saved())
        notice(
            "This device cannot save your account right now: its disk may be full, or it may be waiting for "
            "your password. If you close the game before it can, you will not find this account again.",
            "Alert");
    // Where the answer lacks game or dev, the present value stays. Both are set before
    // initGameGlobals(), and that runs before enter(), whose connect() reads the command URL.
    G::setGame(data["game"].toText(G::game));
    G::dev = data["dev"].toInt(G::dev);
    GameEnvironmentManager::initGameGlobals(G::game, G::dev);
    enter(account, data);
}
void AccountSelectionManager::enter(const Ref<TamlingsAccount>& account, const Value& data) {
    underWay_ = nullptr;
    G::accounts->activeAccount = account;
    G::facebookUid = data["facebook_uid"].toText();
    G::completedTutorial = data["tutorial"].toInt();
    connect(data["PHPSESSID"].toText());
    // The player may have sailed to the other edition. Commands still go to the server of the login.
    G::setGame(data["game"].toText(G::game));

    music_ = SoundManager::interruptMusic("", 1);
    pointer = pointerChildren = false;  // what comes next lies below
    // The listener is added before close(), so it also hears a popup that closes at once.
    // signalFinished comes after the account, the session and the game have been set, so its
    // listeners can read them, and it does not wait for the fade.
    popup_->signalClosed.add(this, [this] {
        tween(splash_, 0.8, {.alpha = 0}, {.ease = Ease::StrongOut})->then(this, [this] {
            removeFromParent();
        });
    });
    popup_->close();
    signalFinished.emit();
}

// ---- all the rest

void AccountSelectionManager::deleteAccount(const Ref<TamlingsAccount>& account) {
    // The device forgets the account without waiting for the server's answer. The captured Ref
    // keeps uid and password readable after the store has dropped the account, and the command is
    // sent on behalf of app(), not of this screen.
    const auto confirmed = [this, account] {
        G::accounts->deleteAccount(account);
        popup_->initAccounts();
        core::WebCommandManager::sendCommand(
            &app(), "/auth/delete_account",
            {.form = {{"uid", account->uid}, {"password", account->password}, {"device_id", G::deviceId}},
             .https = true});
    };
    question(popup_.get(), "Are you sure you want to remove this account? There is no undo.",
             "REMOVE ACCOUNT", confirmed, "Yes, I'm sure", "Cancel");
}

// Runs beside the chooser without begin(), so the player may log in while the answer is still on
// its way. A list that arrives after the popup has closed is dropped.
void AccountSelectionManager::loadLinkedAccounts() {
    const auto sorry = [](auto&) { notice("Sorry, something went wrong. Please try again later.", "Sorry"); };
    const bool android = device().android();
    const AccountCommand command =
        android ? AccountCommand{"/auth/get_googleplay_accounts", {{"googleplay_id", G::playerGooglePlayId}}}
                : AccountCommand{"/auth/get_gamecenter_accounts", {{"gamecenter_id", G::playerGameCenterId}}};
    askAccount(
        this, command,
        [this, sorry](const WebCommandEvent& event) {
            if (!event.success) return sorry("");
            if (popup_->closed()) return;
            G::accounts->reviveAccountsFromArrayAppend(event.data["accounts"]);
            popup_->initAccounts();
        },
        sorry);
}

}  // namespace tamlings
