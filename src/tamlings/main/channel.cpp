#include "tamlings/main/channel.h"
#include <algorithm>
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/messages.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/world/Zoning.h"

namespace tamlings {

using core::WebCommandEvent;
using core::WebCommandManager;
using namespace TamlingsWebResponseType;

namespace {

// A command whose answer is lost may have been obeyed all the same: paid for, for example. So the player's
// record, team, traits and quests are read anew, as soon as the server answers, and what has changed in the
// zone. Likewise after an answer to a screen that has closed meanwhile, and after one that tells of a record
// although another has overtaken it.
constexpr struct Record {
    std::string_view path, message;
} records[] = {{"/player_flash/info/1", PLAYER},
               {"/player_flash/team", PLAYER_TEAM},
               {"/quests/main", PLAYER_QUEST_LINE},
               {"/talents/get/", PLAYER_TALENTS}};
const Record* recordAt(std::string_view path) {
    const auto* found = std::ranges::find(records, path, &Record::path);
    return found == std::end(records) ? nullptr : found;
}
core::LastWord lastWord;  // about any of them
bool outdated = false, reading = false;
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

// What was heard while a record was under way may be newer: then the record is dropped, and asked for again.
void sendCommand(Object* owner, const std::string& path, const core::WebCommand& how) {
    core::WebCommand command = how;
    if (const Record* const record = recordAt(path)) {
        command.drops = [record](const WebCommandEvent& event) {
            return event.type == record->message && lastWord.overtaken();
        };
        command.onComplete = [=] { lastWord.overtaken() ? sendCommand(owner, path, how) : how.onComplete(); };
    }
    WebCommandManager::sendCommand(owner, path, command);
}

void readFrom(const Record* next) {
    reading = !outdated && next != std::end(records);
    if (outdated) return readPlayer();
    if (!reading) return Zoning::signalDoubted.emit();
    const auto fail = [] {
        reading = false;
        readLater();
    };
    sendCommand(game.get(), std::string(next->path),
                {.onComplete = [next] { readFrom(next + 1); }, .onFail = fail});
}
void readPlayer() {
    if (!outdated || reading || !game) return;
    outdated = false;
    readFrom(records);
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
        if (!recordAt(command.path)) lastWord.tell();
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
    sendCommand(owner, command.path,
                {.onResult =
                     [answer, result](const WebCommandEvent& event) {
                         if (result || !event.success) answer->take(event.success, event.data);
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
    outdated = reading = false;
    game = owner;
    for (const Record& record : records)
        WebCommandManager::listen(record.message, owner, [](const WebCommandEvent&) {
            lastWord.tell();
            if (lastWord.overtaken()) readIn(0);
        });
    TamlingsGlobals::player->signalDoubted.add(owner, [] { readIn(0); });
    fillRecords(owner);
    carryCommands(carry);
    core::WebCommandHandler::answerTo(owner);
}

}  // namespace tamlings
