// The match server of the arenas: whoever seeks alone meets a trainer after a moment.
#include "sandbox/commands.h"
#include "sandbox/lines/fights.h"
#include "sandbox/lines/seeker.h"

namespace sandbox {

namespace {

// Looks for an opponent who wants the same arena and game, and settles for a trainer if nobody
// turns up in time.
struct Challenger final : Seeker {
    using Seeker::Seeker;
    void find(const Value& player, const Value& command) override {
        const std::string arena = command["arena"].toText(), game = command["game"].toText("brindle");
        if (gameData("world/economy")["arenas"].at(arena).isNull())
            return apologise("There is no such arena.");
        // arenaFight() does not ask whether the team can still stand, so a beaten one has to be
        // turned away here.
        if (!canFight(player)) return apologise("Your Tamlings are too tired to fight.");
        if (const Ref<Seeker> other = wait(arena + " " + game)) {
            const std::string id = arenaFight(*playerOf(other->pid()), player, arena, game);
            other->meet(id);
            return meet(id);
        }
        // Between 3 and 7 seconds may pass, so the player is looked up afresh and waits() is asked
        // again: another seeker may have been paired with this one meanwhile, and a trainer must
        // not come on top.
        after(this, dice().real(3, 7), [this, arena, game] {
            if (const Value* alone = playerOf(pid()); alone && waits()) meet(arenaFight(*alone, arena, game));
        });
    }
    void noSession() override { apologise("Please log in again."); }
    void apologise(const char* why) {
        stop("SERVER_MESSAGE", {{"message", why}, {"time", 5}, {"abort", true}});
    }
};

const LineServer server("arena", [](int fd) -> Ref<Guest> { return make<Challenger>("arena", fd); });

const Commands commands{{"/battle_arena/server/", [](const Call& call) {
                             call.player();
                             return answer({{"host", address("arena")}});
                         }}};

}  // namespace
}  // namespace sandbox
