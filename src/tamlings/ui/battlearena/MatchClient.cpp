/*
 * Runs one search in stages: a web request names a match server, a connection to it carries the
 * FIND command, and the server's commands come back as signals. The first outcome, or cancel(),
 * sets over_, which silences the outcomes that arrive later. seeking_ tells whether FIND has been
 * sent, and so how a failure is reported.
 */
#include "tamlings/ui/battlearena/MatchClient.h"
#include "core/console/Console.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/send.h"

namespace tamlings {
using G = TamlingsGlobals;

MatchClient::MatchClient(std::string command, Search search) : search_(std::move(search)) {
    send(this, {.path = std::move(command),
                .ok = [this](const Value& data) { connect(data["host"]); },
                .failed =
                    [this](const Value& data) {
                        // Tests and sets the flag in one step, so a failure that arrives after
                        // cancel() emits nothing.
                        if (std::exchange(over_, true)) return;
                        refused.emit(data);
                    }});
}

void MatchClient::connect(const Value& host) {
    if (over_) return;
    const FightData place(Value().set("host", host.toText()));
    if (place.host.empty() || place.port <= 0) {
        over_ = true;
        return refused.emit(Value());
    }
    server_ = make<core::CommandHandler>(place.host, place.port);
    server_->opened.add(this, [this] { seek(); });
    server_->commandReceived.add(this, [this](const Value& command) { hear(command); });
    server_->closed.add(this, [this] { lose(); });
    server_->failed.add(this, [this](std::string_view why) {
        // Once FIND has been sent, a failure counts as a lost connection; before that, the server
        // was never reached.
        if (seeking_) return lose();
        if (std::exchange(over_, true)) return;
        core::Console::logError("MatchClient::onIOErrorEvent");
        unreachable.emit("Error: " + server_->host + ":" + std::to_string(server_->port) +
                         "\nFight Server\n" + std::string(why));
    });
    server_->retryOnFailedConnect(3, 5);
    server_->tryConnect();
}
void MatchClient::seek() {
    core::Console::log("WE'VE CONNECTED");
    Search all{{"session", G::phpSessionID}, {"game", G::game}};
    all.insert(all.end(), search_.begin(), search_.end());
    seeking_ = true;
    server_->send("FIND", std::move(all));
    core::Console::log("Searching for match...");
}
void MatchClient::lose() {
    seeking_ = false;
    if (std::exchange(over_, true)) return;
    core::Console::log("You have lost your connection.");
    lost.emit();
}

void MatchClient::hear(const Value& command) {
    if (over_) return;
    // A receiver of the signals below may let go of the last reference, so this one keeps the
    // client alive until the method returns.
    const Ref<MatchClient> keep(this);
    if (command["command"].toText() != "MATCH_FOUND") return told.emit(command);
    // Sets over_ before the connection is closed, so that lose() stays silent when the closing is
    // reported.
    cancel();
    FightData fight(command);
    fight.pid = G::player->pid;
    fight.backgroundPath = G::game == G::GAME_BRINDLE ? "/game/assets/backgrounds/battle_1.jpg"
                                                      : "/game/assets/backgrounds/rk_battle_arena.jpg";
    if (fight.host.empty() || fight.port <= 0) return refused.emit(Value());
    matched.emit(fight);
}

void MatchClient::cancel() {
    seeking_ = false;
    // Without a server the flag is still set, and connect() then ignores a web answer that comes
    // late.
    if (std::exchange(over_, true) || !server_) return;
    const bool connected = server_->connected();
    core::Console::log(connected ? "DISCONNECTING" : "CANCELING CONNECTION");
    if (connected) server_->send("DISCONNECT");
    server_->close();
}

}  // namespace tamlings
