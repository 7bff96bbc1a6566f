/*
 * Turns the server's answers into a player's state, tells listeners, and keeps the balances.
 * update() takes whatever part of a record has come and hands the nested parts on to the counters,
 * the roster and the inventory. Balances that the server sends, and those that change() alters,
 * must first pass believe(), which refuses an answer that was overtaken and raises signalDoubted.
 * change() returns an object that keeps the difference out of balance() for as long as somebody
 * holds it.
 */
#include "tamlings/data/TamlingsPlayer.h"
#include <algorithm>
#include <set>
#include "core/console/Console.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/send.h"

namespace tamlings {

TamlingsPlayer::TamlingsPlayer(const Value& data) {
    // Another edition, or another configuration, can change which creatures admits() lets through,
    // so the roster must be listed anew in both cases.
    TamlingsGlobals::gameChanged.add(this, [this] { tamlingsNew.followEdition(); });
    if (TamlingsGlobals::config)
        TamlingsGlobals::config->signalUpdated.add(this, [this] { tamlingsNew.followEdition(); });
    // Without data the defaults of the header stand and no signal goes out.
    if (!data.isNull()) update(data);
}

// Whole seconds, as milliseconds.
static void readSeconds(const Value& data, const Value::Key& key, int64_t& ms) {
    // Multiplied in 64 bits: from 2,147,484 seconds on, the product no longer fits an int32_t. A
    // missing key leaves the countdown running.
    if (data.has(key)) ms = data[key].toInt() * int64_t(1000);
}
// The same in update() and in updateAvatar().
static void readFigureOf(TamlingsPlayer& player, const Value& data) {
    data.readFilled("avatar", player.avatar);
    data.read("gender", player.gender);
    data.readFilled("color", player.skinColor);
    readFigure(data, "hair_sprite", player.hairSprite);
    readFigure(data, "body_sprite", player.bodySprite);
}

void TamlingsPlayer::readBalance(const Value& data, const Value::Key& key, Currency currency) {
    // The key is tested first, because believe() counts as news of the balance and may raise
    // signalDoubted. Only held is replaced; loot still hidden stays hidden: with 25 hidden and 130
    // sent, balance() is 105.
    if (data.has(key) && believe(currency)) data.read(key, purses_[size_t(currency)].held);
}
void TamlingsPlayer::update(const Value& data) {
    data.read("npc", isNPC);
    data.read("pid", pid);
    data.read("fbid", fbid);
    data.read("name", name);
    data.read("first_name", firstName);
    data.read("last_name", lastName);
    data.read("level", level);
    data.read("xp", xp);
    data.read("xp_needed", xpNeeded);
    data.read("xp_previous_level", xpPreviousLevel);
    readBalance(data, "minor_currency", Currency::Gold);
    readBalance(data, "major_currency", Currency::Major);
    readBalance(data, "training_currency", Currency::TrainingPoints);
    readBalance(data, "alt_currency", Currency::Gems);
    readBalance(data, "credits", Currency::Credits);
    data.read("capture_charges", captureCharges);
    data.read("last_activity", lastActivity);
    data.read("last_login", lastLogin);
    data.read("last_healed", lastHealed);
    data.read("last_well", lastWell);
    weeklyStats.update(data["weekly"]);
    dailyStats.update(data["daily"]);
    // updateVirtue() emits signalUpdated itself, so listeners are called here once already, while
    // the fields read further down still have their old values.
    if (data.has("virtue")) updateVirtue(data["virtue"]);
    readBalance(data["valor"], "amount", Currency::Platinum);
    data["valor"].read("cap", valorCap);
    if (data["valor"].has("caps")) valorCaps = data["valor"]["caps"];
    readBalance(data["tamling_gems"], "amount", Currency::TamlingGems);
    data.read("talents", knownTalents);
    readSeconds(data, "seconds_until_heal", timeUntilHeal);
    readSeconds(data, "seconds_until_well", timeUntilWell);
    readSeconds(data, "seconds_until_trait_reset", timeUntilTraitReset);
    data.read("banned", banned);
    data.read("ban_reason", banReason);
    stats.update(data["stats"]);
    data.read("unlocks", unlocks);
    xpBonus.update(data["xp_bonus"]);  // "false" when none runs: the last one stays
    data.read("total_tamlings", totalTamlings);

    readFigureOf(*this, data);
    data.read("hair_id", hairID);
    data.read("body_id", bodyID);
    data.read("face_id", faceID);
    // If the server doesn't say, the sprites decide, and both must be there. That is why
    // readFigureOf() has to run before this line.
    if (!data.read("avatar_set", avatarSet)) avatarSet = bodySprite != "/" && hairSprite != "/";
    // The server's part of it is over before the scene is.
    runMiniTutorial = runMiniTutorial || data["run_mini_tutorial"].toBool();
    data.read("purchase_count", purchaseCount);
    data.read("gifted", gifted);

    // The edition decides which creatures count: it must be known before they come.
    if (data["daily_opponent"].toBool()) {
        // Nothing here resets the flag: from now on this roster follows dailyOpponentGame and no
        // longer the edition being played.
        tamlingsNew.isDailyArenaOpponent = true;
        tamlingsNew.dailyOpponentGame = data["game"].toText();
    }
    // Without a total the count is -1, which no list can match, so creatures missing from the list
    // are kept.
    tamlingsNew.updateFromArray(data["tamlings"], data["total_tamlings"].toInt(-1));
    for (const Value& item : data["inventory"].items()) {
        int32_t id = 0;
        // The id may come under any of these names; an item with none of them is filed under 0.
        // Items that the answer doesn't mention stay in the inventory.
        item.read("item_id", "id", "i", id);
        updateOrAdd(inventory, &InventoryItem::itemID, id, item);
    }
    data.read("gem_cap", gemCap);
    // At least 30 seconds lie between two checks: 10,000 becomes 30,000, while 45,000 stays.
    if (data.read("duel_check_interval", duelCheckInterval))
        duelCheckInterval = std::max(duelCheckInterval, 30'000);
    data.read("adt", appleDeviceTokens);
    signalUpdated.emit();
}

void TamlingsPlayer::updateVirtue(const Value& data) {
    // If the balance is refused as overtaken, the limit, the pace and the countdown below are read
    // all the same.
    readBalance(data, "virtue", Currency::Virtue);
    data.read("regen", virtueRegen);
    data.read("limit", virtueLimit);
    data.read("time", virtueTime);
    data.read("last_awarded", virtueLastAwarded);
    readSeconds(data, "seconds_until_next_virtue", timeUntilNextVirtue);
    signalUpdated.emit();
}

void TamlingsPlayer::updateAvatar(const Value& data) {
    // Raises signalAvatarUpdated instead of signalUpdated, and leaves avatarSet as it is.
    readFigureOf(*this, data);
    signalAvatarUpdated.emit();
}

// Unlike update(), this overwrites all three fields whatever data contains, so it needs the whole
// answer. It emits no signal.
void TamlingsPlayer::updateSpin(const Value& data) {
    spinCost = data["valor"].toInt();
    spinEnabled = data["free_spin"].toBool();
    spinRewards = data["rewards"];
}

// ---- balances

// Nobody here knows whether a balance holds already what an overtaken answer tells.
bool TamlingsPlayer::believe(Currency currency) {
    // Each purse has its own record, so a late answer about gold throws no doubt on gems. Call
    // this once for each piece of news, and write the balance only if it returns true.
    core::LastWord& told = purses_[size_t(currency)].told;
    told.tell();
    const bool overtaken = told.overtaken();
    if (overtaken) signalDoubted.emit();
    return !overtaken;
}

// Takes an amount out of balance() during its own lifetime. With 100 held, a gain of 25 makes held
// 125 and hidden 25, so balance() stays 100 until this object goes and then shows 125. A price
// works likewise with a negative amount; a caller who drops the result of change() sees the new
// balance at once.
struct TamlingsPlayer::Hidden : Object {
    Hidden(TamlingsPlayer* player, Currency currency, int32_t amount)
        : player(player), currency(currency), amount(amount) {
        player->purses_[size_t(currency)].hidden += amount;
    }
    ~Hidden() override {
        // The loot may outlive its player, and then there is nothing left to correct. Otherwise
        // this reference keeps the player alive until the listeners have been called.
        const Ref<TamlingsPlayer> still = player.lock();
        if (!still) return;
        // Must come before the signal, so that listeners read the new balance.
        still->purses_[size_t(currency)].hidden -= amount;
        still->signalUpdated.emit();
    }
    const Weak<TamlingsPlayer> player;
    const Currency currency;
    const int32_t amount;
};

static int32_t sum(int32_t a, int32_t b) {
    // Added in 64 bits and then clamped, since overflow of a signed int is undefined:
    // 2,147,483,640 + 100 gives 2,147,483,647.
    return int32_t(std::clamp<int64_t>(int64_t(a) + b, INT32_MIN, INT32_MAX));
}
// Null means that nothing was changed: the currency isn't held here, the balance is in doubt, or
// the gems are at their cap. This method emits no signalUpdated of its own; that comes when the
// returned object goes.
Ref<Object> TamlingsPlayer::change(Currency currency, int32_t by) {
    if (currency >= Currency::Dollars || !believe(currency)) return nullptr;  // nobody holds the former
    int32_t& held = purses_[size_t(currency)].held;
    const int32_t before = held;
    int32_t now = sum(before, by);
    if (currency == Currency::Gems && by > 0) {
        // A balance above the cap is legitimate, as bought gems may exceed it, and must not be cut
        // down by a win. With a cap of 500, 490 + 25 ends at 500, while 600 + 25 stays at 600 and
        // returns null.
        if (before >= gemCap) return nullptr;
        now = std::min(now, gemCap);
    }
    // These two stop at zero, so 3 - 5 gives 0; the other currencies may go negative here.
    if (currency == Currency::Credits || currency == Currency::Virtue) now = std::max(now, 0);
    if (currency == Currency::Virtue) {
        // The countdown to the next piece rests while there is enough.
        if (before < virtueLimit && now >= virtueLimit) timeUntilNextVirtue = 0;
        // Starts the countdown only on crossing the limit. With a limit of 10 and a virtueTime of
        // 360, going from 10 to 8 sets 360,000 ms; going on from 8 to 7 leaves the running
        // countdown alone.
        if (before >= virtueLimit && now < virtueLimit) timeUntilNextVirtue = virtueTime * int64_t(1000);
    }
    held = now;
    // Hides what was really added after the limits above, not what was asked for. Otherwise
    // balance() would jump now and be wrong until the object goes.
    return make<Hidden>(this, currency, now - before);
}
// Writes held directly: neither believe() nor gemCap has a say, and nothing is hidden, so the gems
// show at once.
void TamlingsPlayer::addPurchasedGems(int32_t amount) {
    int32_t& gems = purses_[size_t(Currency::Gems)].held;
    gems = sum(gems, amount);
    signalUpdated.emit();
}

void TamlingsPlayer::refreshCredits() {
    send(this, {.path = "/player_flash/credits",
                .ok =
                    [this](const Value& data) {
                        // Goes through update() so that the count is subject to believe() and
                        // listeners hear of it. A negative count is taken as 0, and an answer
                        // without one changes nothing.
                        if (data.has("credits"))
                            update(Value().set("credits", std::max(0, data["credits"].toInt())));
                    },
                .failed = [] { core::Console::logError("Retrieving player's credit count failed"); }});
}

void TamlingsPlayer::healMe(bool resetTimer) {
    // Heals all creatures listed for the edition, not just the team.
    const auto all = tamlingsNew.sorted();  // a listener may change the roster
    for (const Ref<Tamling>& tamling : all) tamling->healMe();
    captureCharges = 4;
    // 3600 seconds make 3,600,000 ms. With resetTimer false the countdown goes on as it was.
    if (resetTimer) timeUntilHeal = SECONDS_BETWEEN_HEALS * int64_t(1000);
    signalUpdated.emit();
}
bool TamlingsPlayer::isTamlingDead() const {
    return std::ranges::any_of(tamlingsNew.active(), [](auto& t) { return t->isDead; });
}
bool TamlingsPlayer::allTamlingsDead() const {
    return std::ranges::all_of(tamlingsNew.active(), [](auto& t) { return t->isDead; });
}
// Reads the level cap from the configuration, which must be loaded by the time there is a team.
bool TamlingsPlayer::allTamlingsMaxed() const {
    return std::ranges::all_of(tamlingsNew.active(),
                               [](auto& t) { return t->level >= TamlingsGlobals::config->tamlingLevelCap; });
}
bool TamlingsPlayer::allTamlingsUnique() const {
    std::set<int32_t> kinds;
    // insert() reports false for a kind that is in the set already: a team of kinds 5, 7, 5 fails
    // at its third member.
    for (const auto& t : tamlingsNew.active())
        if (!kinds.insert(t->tamlingID).second) return false;
    return true;
}
bool TamlingsPlayer::activeTeamInjured() const {
    return std::ranges::any_of(tamlingsNew.active(),
                               [](auto& t) { return t->currentHealth < t->maxHealth(); });
}

static bool holds(const std::vector<std::string>& list, std::string_view text) {
    return std::ranges::find(list, text) != list.end();
}
bool TamlingsPlayer::hasUnlocked(std::string_view key) const { return holds(unlocks, key); }
void TamlingsPlayer::unlock(const std::string& key) {
    // Keeps the list free of duplicates. No signal goes out, and the server isn't told from here.
    if (!hasUnlocked(key)) unlocks.push_back(key);
}
bool TamlingsPlayer::knowsTalent(std::string_view identifier) const {
    return holds(knownTalents, identifier);
}
void TamlingsPlayer::addTalent(const std::string& identifier) {
    // A talent that is known already raises no second signalTalentAdded.
    if (knowsTalent(identifier)) return;
    knownTalents.push_back(identifier);
    signalTalentAdded.emit(identifier);
}
// Empties the learned identifiers only. The assigned flags that talentAvailable() goes by stay
// until the talents are updated.
void TamlingsPlayer::resetTalents() {
    knownTalents.clear();
    signalTalentsReset.emit();
}
bool TamlingsPlayer::talentAvailable() const {
    for (const Ref<TalentPair>& pair : talents.sorted()) {
        // Relies on pairs in ascending rank, as the first one above the player's level ends the
        // search. At level 12 with pairs at 5, 10 and 15, the answer is true if 5 or 10 has no
        // choice made; 15 is never considered.
        if (pair->rank > level) return false;
        if (!pair->talents[0]->assigned && !pair->talents[1]->assigned) return true;
    }
    return false;
}

}  // namespace tamlings
