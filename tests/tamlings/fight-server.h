// A fight against a server that says what the test tells it to say.
//     Duel duel;
//     duel.say(players);
//     duel.d.click("Bash");
//     CHECK(duel.heard("GAME_USE_ABILITY"));
#pragma once
#include <mutex>
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "game.h"
#include "driver.h"
#include "peer.h"
#include "tamlings/battle/BattleMain.h"

class FightServer {
public:
    void say(const std::string& lines) {  // "" ends the connection
        std::lock_guard lock(mutex_);
        if (lines.empty())
            Peer::Line{fd_}.end();
        else
            Peer::Line{fd_}.write(lines);
    }
    std::string heard() {
        std::lock_guard lock(mutex_);
        return heard_;
    }
    int port() const { return peer_.port; }

private:
    std::mutex mutex_;
    std::string heard_;
    int fd_ = -1;
    Peer peer_{[this](const Peer::Line& line) {
        {
            std::lock_guard lock(mutex_);
            fd_ = line.fd;
        }
        for (std::string said; !(said = line.read()).empty();) {
            std::lock_guard lock(mutex_);
            heard_ += said;
        }
    }};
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
            d.stage.on(*end, &d.stage, [this](FightEndEvent& e) {
                ends.push_back(e);
                d.stage.remove(fight);
            });
        begin();
    }
    ~Duel() {
        fight = nullptr;
        battle::EffectManager::manifest = {};
    }
    void begin() {
        const std::string host = "127.0.0.1:" + std::to_string(server.port());
        fight = d.stage.add(make<battle::BattleMain>(
            FightData(Value().set("host", host).set("game_id", "g1").set("pid", 7))));
        d.until([this] { return heard("JOIN"); });
    }
    bool heard(const std::string& what) { return server.heard().find(what) != std::string::npos; }
    // Lines without their "command" and braces: GAME_TURN_START "pid": 7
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
