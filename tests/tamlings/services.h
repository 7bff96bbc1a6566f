// A device whose store, game service and messages do what the test says, and the game on it. The device keeps
// its state when the game restarts.
#pragma once
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/facebook/FacebookAuth.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "driver.h"
#include "game.h"
#include "sandbox.h"
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/main/channel.h"
#include "tamlings/services/Services.h"
#include "tamlings/ui/popups/NoticeQueue.h"

// A store that reacts within the call itself and writes down what it was asked. A paid purchase
// stays in open until it is finished as used up, which is how it survives a restart of the game.
struct TestStore : AppStore {
    std::string next;            // of a purchase: "" is paid; "cancel", "late", or an error
    std::vector<Purchase> open;  // paid, but not finished
    std::string told;
    int payments = 0;

    bool isSupported() const override { return true; }
    // next is not reset here, so it holds for later purchases too. A late or failed one never gets
    // into open.
    void buy(const std::string& product, int) override {
        told += "buy " + product + " ";
        if (next == "late") return;
        if (!next.empty()) return failed.emit({product, next, next == "cancel"});
        open.push_back(paid(product));
        // The purchase is in open before it is announced, because a listener may finish it at
        // once. It gets a copy, as finishing can erase the original.
        bought.emit(Purchase(open.back()));
    }
    // Makes a purchase without opening or announcing it, so a test can place it where it likes.
    // The first has the id P-1 and a receipt with a&b=P-1, whose signs must be encoded on their
    // way to the server.
    Purchase paid(const std::string& product) {
        ++payments;
        const std::string id = "P-" + std::to_string(payments);
        return {id, product, R"({"productId":")" + product + R"(","receipt":"a&b=)" + id + "\"}"};
    }
    // A kept purchase stays in open, and loadOpen() will report it again at the next start.
    void finish(const Purchase& purchase, bool usedUp) override {
        told += (usedUp ? "use " : "keep ") + purchase.product + " ";
        if (usedUp) std::erase_if(open, [&](auto& o) { return o.id == purchase.id; });
    }
    void loadOpen(Fn<void(const std::vector<Purchase>&)> f) override {
        // A copy, because f may finish purchases and so change open during the call.
        const auto now = open;
        f(now);
    }
    void restore() override { told += "restore "; }
    // Empties the record too, so each check sees only what came after the one before.
    std::string heard() { return std::exchange(told, ""); }
};

// Signing in is answered at once, but the other requests are only noted. The test itself emits
// their results, and so decides when they come and whether they succeed.
struct TestGameService : GameService {
    Player who;  // "": signing in fails
    bool in = false;
    std::string told;
    bool isSupported() const override { return true; }
    Player player() const override { return in ? who : Player(); }
    void signIn() override {
        in = !who.id.empty();
        (in ? signedIn : signInFailed).emit();
    }
    void loadFriends() override { told += "friends "; }
    void submitScore(const std::string& board, int32_t score) override {
        told += board + "=" + std::to_string(score) + " ";
    }
    void loadAchievements() override { told += "achievements "; }
    void report(const std::string& id, double value) override {
        told += id + ":" + Value(value).toText() + " ";
    }
    void increment(const std::string& id, int steps) override {
        told += id + "+" + std::to_string(steps) + " ";
    }
    void unlock(const std::string& id) override { told += id + "! "; }
    void show(View view) override { told += view == FriendRequests ? "friend requests " : "view "; }
    std::string heard() { return std::exchange(told, ""); }
};

// Calls back before the request returns. The session is open exactly when the last outcome was a
// success.
struct TestNetwork : core::SocialNetwork {
    Outcome next{.success = true};
    bool isSupported() const override { return true; }
    std::string accessToken() const override { return "t0ken"; }
    bool open = false;
    bool isSessionOpen() const override { return open; }
    void openSession(Kind, const Permissions&, Fn<void(const Outcome&)> f) override {
        open = next.success;
        f(next);
    }
    void requestGraph(const std::string&, Fn<void(const Value&)> f) override {
        f(Value().set("id", 77).set("name", "Mira"));
    }
};

// Has no token until registerDevice() is called, and then one with brackets, a space and mixed
// case.
struct TestPush : PushService {
    std::string address;
    bool isSupported() const override { return true; }
    void registerDevice() override { address = "<AB12 cd>"; }
    std::string token() const override { return address; }
};

// Each conversion passes on the same objects, so a second Program finds the purchases and the
// login of the first. A const device still lets a test change what the Refs point to.
struct TestDevice {
    // Two separate stores: purchases are heard in store, restoring in products.
    Ref<TestStore> store = make<TestStore>(), products = make<TestStore>();
    Ref<TestGameService> game = make<TestGameService>();
    Ref<TestPush> push = make<TestPush>();
    std::vector<std::string> names;  // of achievements
    operator DeviceServices() const { return {store, products, game, {"ranks", names}, push}; }
};

// The program from its start to its end, with a player.
struct Program : Driver {
    G globals;
    Ref<NoticeQueue> notices;
    Ref<Services> services;
    int rewards = 0;
    Program(Sandbox& box, const DeviceServices& device) {
        core::StageProxy::init(stage);
        core::PopupWindowManager::init(stage);
        core::GameGlobals::cdnURL = box.url;
        G::phpSessionID = box.enter("advanced", "s e");
        core::WebCommandManager::init(box.url, {"PHPSESSID=" + encodeSegment(G::phpSessionID)});
        openChannel();
        notices = make<NoticeQueue>();
        services = make<Services>(device);
        // Has to listen before the first command is sent, since rewards come with the server's
        // answers.
        core::WebCommandManager::listen("REWARD", services.get(), [this](auto& e) {
            ++rewards;
            processReward(TamlingsReward(e.data["reward"]));
        });
        core::WebCommandManager::sendCommand("/player_flash/initial_info");
        // The answer to initial_info sets the pid, so a finished constructor means a player who is
        // logged in.
        until([] { return G::player->pid > 0; });
    }
    ~Program() { carryCommands(nullptr); }
    void settle() {  // finishes everything that is under way
        until([] { return pendingJobs() == 0; });
        // With no job left, the game still gets a moment to act on the last answers.
        run(0.1);
    }
    int platinum() { return G::player->balance(Currency::Platinum); }
};
