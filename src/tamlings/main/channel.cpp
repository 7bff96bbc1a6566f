#include "tamlings/main/channel.h"
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/messages.h"
#include "tamlings/remote/send.h"
#include "tamlings/world/Zoning.h"

namespace tamlings {

using core::WebCommandEvent;
using core::WebCommandManager;

namespace {

// A command whose answer is lost may have been obeyed all the same: paid for, for example. So the player's
// record, team, traits and quests are read anew, as soon as the server answers, and what has changed in the
// zone. Likewise after an answer to a screen that has closed meanwhile.
bool outdated = false;
Weak<Object> game;
int again = 0;
void readPlayer();
void readIn(double seconds) {
    if (!game) return;
    outdated = true;
    cancel(again);
    again = after(game.get(), seconds, readPlayer);
}
void readLater() { readIn(10); }
void readPlayer() {
    if (!outdated || !game) return;
    outdated = false;
    const auto readOthers = [] {
        for (const char* record : {"/player_flash/team", "/quests/main", "/talents/get/"})
            WebCommandManager::sendCommand(game.get(), record, {.onFail = readLater});
        Zoning::signalDoubted.emit();
    };
    WebCommandManager::sendCommand(game.get(), "/player_flash/info/1",
                                   {.onComplete = readOthers, .onFail = readLater});
}

struct Answer : Object {  // lives as long as its command is under way
    explicit Answer(const Command& sent) : command(sent) {}
    ~Answer() override {
        if (!came) readLater();
    }
    const Command command;
    bool came = false;
    void take(bool success, const Value& data) {
        if (std::exchange(came, true)) return;
        const auto& outcome = success ? command.ok : command.failed;
        if (outcome) outcome(data);
        readPlayer();
    }
    void lost() {
        if (came) return;
        outdated = true;
        take(false, {});
    }
};

void carry(Object* owner, const Command& command) {
    const auto answer = make<Answer>(command);
    if (command.old) {
        const auto read = [answer](const Value& reply) {
            const bool reason = reply["data"].has("msg");
            const bool success = reply["success"].toBool();
            if (reply.has("success"))
                answer->take(success, success || reason ? reply["data"] : reply);
            else
                answer->lost();  // it answers nothing, as "[]"
            if (answer->command.done) answer->command.done();
        };
        return core::WebCommandHandler::sendCommand(owner, command.path,
                                                    {.onComplete = read,
                                                     .onFail = [answer] { answer->lost(); },
                                                     .requireSuccess = false,
                                                     .logResponse = command.logged});
    }
    const bool result = command.answer == "RESULT";
    if (!result)
        WebCommandManager::listen(
            command.answer, answer.get(),
            [answer = answer.get(), asking = Weak(owner)](const WebCommandEvent& event) {
                const Ref<Object> keep = asking.lock();
                if (keep) answer->take(event.success, event.data);
            });
    WebCommandManager::sendCommand(owner, command.path,
                                   {.onResult =
                                        [answer, result](const WebCommandEvent& event) {
                                            if (result || !event.success)
                                                answer->take(event.success, event.data);
                                        },
                                    .onComplete =
                                        [answer] {
                                            answer->lost();  // unless it was in the list
                                            if (answer->command.done) answer->command.done();
                                        },
                                    .onFail = [answer] { answer->lost(); },
                                    .form = command.form,
                                    .logResponse = command.logged});
}

}  // namespace

void openChannel(Object* owner) {
    outdated = false;
    game = owner;
    TamlingsGlobals::player->signalDoubted.add(owner, [] { readIn(0); });
    fillRecords(owner);
    carryCommands(carry);
    core::WebCommandHandler::answerTo(owner);
}

}  // namespace tamlings
