// A fight against a server that sends what the test says.
//     Duel duel;
//     duel.say(players);
//     duel.d.click("BASH");
//     CHECK(duel.heard("GAME_USE_ABILITY"));
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include <chrono>
#include <thread>
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "game.h"
#include "driver.h"
#include "tamlings/battle/BattleMain.h"

// Needs no thread of its own, so it hears the game at once, even on a busy machine.
class FightServer {
public:
    FightServer() {
        sockaddr_in at{};
        at.sin_family = AF_INET;
        at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof at;
        auto* address = reinterpret_cast<sockaddr*>(&at);
        REQUIRE((::bind(door_, address, size) == 0 && ::listen(door_, 1) == 0));
        ::getsockname(door_, address, &size);
        port = ntohs(at.sin_port);
    }
    ~FightServer() {
        if (guest_ >= 0) ::close(guest_);
        ::close(door_);
    }
    void say(const std::string& lines) {  // "" closes the connection
        if (lines.empty())
            ::shutdown(guest_, SHUT_RDWR);
        else
            (void)!::send(guest_, lines.data(), lines.size(), MSG_NOSIGNAL);
    }
    const std::string& heard() {
        if (guest_ < 0) guest_ = ::accept(door_, nullptr, nullptr);
        char some[4096];
        for (ssize_t n; (n = ::recv(guest_, some, sizeof some, MSG_DONTWAIT)) > 0;)
            heard_.append(some, size_t(n));
        return heard_;
    }
    int port = 0;

private:
    const int door_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    int guest_ = -1;
    std::string heard_;
};

struct Duel {
    Driver d;
    Game game;
    FightServer server;
    Ref<battle::BattleMain> fight;
    std::vector<FightEndEvent> ends;

    explicit Duel(int width = 1136, int height = 640) : d(width, height) {
        core::StageProxy::init(d.stage);
        core::PopupWindowManager::init(d.stage);
        battle::EffectManager::manifest = Value::object();
        for (const auto* end : {&FightEndEvent::FIGHT_COMPLETE, &FightEndEvent::FIGHT_TUTORIAL_COMPLETE})
            d.stage.on(*end, &d.stage, [this](FightEndEvent& event) {
                ends.push_back(event);
                d.stage.remove(fight);
            });
        begin();
    }
    ~Duel() {
        fight = nullptr;
        battle::EffectManager::manifest = {};
    }
    void begin() {
        const std::string host = "127.0.0.1:" + std::to_string(server.port);
        fight = d.stage.add(make<battle::BattleMain>(
            FightData(Value().set("host", host).set("game_id", "g1").set("pid", 7))));
        d.until([this] { return heard("JOIN"); });
    }
    bool heard(const std::string& what) { return server.heard().find(what) != std::string::npos; }
    bool neverHeard(const std::string& what) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));  // some bytes may still be on their way
        return !heard(what);
    }
    // Commands without "command" and braces: GAME_TURN_START "pid": 7
    void say(const std::string& lines) { server.say(toLines(lines)); }
    static std::string toLines(const std::string& lines) {
        std::string all;
        for (size_t at = 0, end; at < lines.size(); at = end + 1) {
            end = std::min(lines.find('\n', at), lines.size());
            const std::string line = lines.substr(at, end - at);
            const size_t name = std::min(line.find(' '), line.size());
            if (line.empty()) continue;
            all += R"({"command": ")" + line.substr(0, name) + '"' + (name < line.size() ? ", " : "") +
                   line.substr(std::min(name + 1, line.size())) + "}\r\n";
        }
        return all;
    }
};
