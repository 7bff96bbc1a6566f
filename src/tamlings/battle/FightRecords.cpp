/*
 * Turns the parsed messages of a fight into plain structs. The constructors nest: an ActionResult
 * builds one Details per hit, which builds its ability and, if there is one, its StatusEffect.
 * FightResult keeps the experience data as it came and looks a creature up only when xpGained() is
 * asked.
 */
#include "tamlings/battle/FightRecords.h"
#include <algorithm>

namespace tamlings::battle {

FightConfig::FightConfig(const Value& data) : returned(data["return"]) {
    data.read("battle_arena", battleArena);
    data.read("duel", duel);
    data.read("boss", boss);
    data.read("boss_element", bossElement);
    data.read("boss_id", bossID);
    data.read("magicite", magicite);
    data.read("fake_npc", fakeNPC);
    tutorial = data["tutorial"].toInt() != 0;  // unlike the flags above it is a number: "0" is no
    for (const Value& id : data["not_obtained"].items()) notObtained.push_back(id.toInt());
}
bool FightConfig::isUnknown(int32_t tamlingID) const {
    return std::ranges::find(notObtained, tamlingID) != notObtained.end();
}

StatusEffect::StatusEffect(const Value& data)
    : type(data["type"].toText("none")), attributes(data["ability"]["attributes"]) {
    data.read("rounds", rounds);
}

ActionResult::Details::Details(const Value& data) : ability(make<TamlingAbility>(data["ability"])) {
    data.read("from_pid", fromPID);
    data.read("target_pid", targetPID);
    data.read("hit", hit);
    data.read("hp", hitPoints);
    data.read("elemental_bonus", elementalBonus);
    data.read("elemental_positive", elementalPositive);
    data.read("message", message);
    if (data["status_effect"].isObject()) statusEffect.emplace(data["status_effect"]);
}
ActionResult::ActionResult(const Value& data) {
    data.read("pid", pid);
    // For a move the name stays empty, so a nameless item gets "n/a" to be told from one.
    if (data["type"] == "item") item = data["item"]["name"].toText("n/a");
    data["item"]["does"].read("charges", charges);
    for (const Value& detail : data["details"].items()) details.emplace_back(detail);
}

FightResult::FightResult(const Value& data) : code(data["code"].toText()), xp_(data["xp"]) {
    for (const Value& reward : data["rewards"].items()) rewards.emplace_back(reward);
}
// The message holds the new total, so the gain is its difference from what the creature still has:
// 130 against 100 gives 30. Call this before tamling.xp is updated, or the result is 0.
int32_t FightResult::xpGained(const Tamling& tamling) const {
    const Value& now = xp_.at(std::to_string(tamling.playerTamlingID))["xp"];
    return now.isNull() ? 0 : std::max(now.toInt() - tamling.xp, 0);
}

}  // namespace tamlings::battle
