// What the game asks before the world appears.
#include "sandbox/commands.h"
#include "sandbox/data/player.h"

namespace sandbox {

static Value config(const Call&) { return Value::list({message("GAME_CONFIG", memory()["GAME_CONFIG"])}); }
static Value initial(const Call&) {
    Value all = initialInfo(memory());
    return all.add(result());
}
static Value logger(const Call& call) {
    Value reports = memory()["reports"];
    memory().set("reports", reports.add(call.form));
    return Value::list();
}

static const Commands commands{
    {"/api/config", config}, {"/api/logger", logger}, {"/player_flash/initial_info", initial}};

}  // namespace sandbox
