#include "core/facebook/FacebookAuth.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "log.h"

using namespace core;

namespace {

struct Network : SocialNetwork {
    std::string asked;
    Outcome next;
    bool open = false;
    bool isSupported() const override { return true; }
    void init(const std::string& id) override { asked += "init " + id + ";"; }
    bool isSessionOpen() const override { return open; }
    std::string accessToken() const override { return "t0ken"; }
    void openSession(Kind, const Permissions& p, Fn<void(const Outcome&)> f) override {
        asked += "open " + std::to_string(p.size()) + ";";
        open = next.success;
        f(next);
    }
    void requestPublishPermissions(const Permissions& p, Fn<void(const Outcome&)>) override {
        asked += "permit";
        for (auto& one : p) asked += " " + one;
        asked += ";";
    }
    void requestGraph(const std::string& path, Fn<void(const Value&)> f) override {
        f(Value().set("id", path));
    }
    void closeSession() override { open = false; }
};

}  // namespace

TEST_CASE("social login: a token, or the reason in the log") {
    Log log;
    auto owner = make<Listener>();
    std::string heard;
    const auto got = [&](const std::string& token) { heard += token; };
    FacebookAuth::useNetwork(make<SocialNetwork>());  // a device without one
    FacebookAuth::initialize("1", "live");
    const auto failed = [&] { heard += "failed"; };
    FacebookAuth::openSessionReadPermissions(owner.get(), got, failed);
    CHECK(heard == "failed");
    CHECK(!FacebookAuth::isSessionOpen());
    CHECK(log.has("Facebook.isSupported: false"));

    auto network = make<Network>();
    FacebookAuth::useNetwork(network);
    FacebookAuth::initialize("7", "live");
    FacebookAuth::initialize("8", "live");
    struct Row {
        SocialNetwork::Outcome outcome;
        const char *heard, *logged;
    };
    const Row rows[] = {{{.cancelled = true}, "failed", "[userCancelled] Please try again: <"},
                        {{.error = "APPLICATION_TURNED_OFF"}, "failed", "[app off] Please try again: APP"},
                        {{.error = "<x>"}, "failed", "[???] Please try again: &lt;x&gt;"},
                        {{.success = true}, "t0ken", "Opened session with read permissions!"}};
    for (const Row& r : rows) {
        heard.clear();
        network->next = r.outcome;
        FacebookAuth::openSessionReadPermissions(owner.get(), got, failed);
        CHECK(heard == r.heard);
        CHECK_MESSAGE(log.has(r.logged), log.text);
    }
    CHECK(!log.has("t0ken"));
    CHECK(FacebookAuth::isSessionOpen());
    FacebookAuth::openSessionWritePermissions(owner.get(), nullptr);
    network->permissionNeeded.emit({"email", "publish_actions", "friends"});
    FacebookAuth::getGraphUserInfo(owner.get(), [&](const Value& user) { heard = user["id"].toText(); });
    CHECK(heard == "/me");
    CHECK(network->asked == "init 7;open 0;open 0;open 0;open 0;open 1;permit publish_actions;");
    FacebookAuth::resetFBState();
    CHECK(!FacebookAuth::isSessionOpen());
    FacebookAuth::useNetwork(nullptr);
}

TEST_CASE("analytics: events are sent if there is a service, and dropped otherwise") {
    struct Service : AnalyticsService {
        std::string& told;
        explicit Service(std::string& t) : told(t) {}
        bool init(const std::string& account) override { return account == "good"; }
        void event(const std::string& c, const std::string& a, const std::string& l, double v) override {
            told += c + "/" + a + "/" + l + (std::isnan(v) ? "" : "=" + Value(v).toText()) + " ";
        }
    };
    using G = GoogleAnalyticsManager;
    std::string told;
    G::useService(std::make_unique<Service>(told));
    G::trackEvent("early", "x");
    G::init("bad");
    G::trackEvent("failed", "x");
    G::init("good");
    G::trackEvent("Tutorial", "Begin");
    G::trackEvent("Tutorial", "Level", "fire", 3);
    G::trackEvent("Tutorial", "Level", "", 3);
    CHECK(told == "Tutorial/Begin/ Tutorial/Level/fire=3 Tutorial/Level/ ");
    G::useService(std::make_unique<AnalyticsService>());
}
