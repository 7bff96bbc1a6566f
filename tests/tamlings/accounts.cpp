/*
 * Stores, changes and deletes local accounts, then loads them again and compares the outcome with
 * a short line of text. Memory and disk are separate here: loadAccounts replaces the list with
 * what was saved, so a check right after it tells what reached the disk. storeNewAccount and
 * deleteAccount save by themselves, while a change made directly to an account needs saveAccounts.
 * The first tests work on the managers alone; the last one fills the store, then starts the game
 * and clicks through its account chooser.
 */
#include <filesystem>
#include <fstream>
#include "core/log.h"
#include "platform/data/amf3.h"
#include "platform/data/json.h"
#include "platform/data/store.h"
#include "start.h"

// Lists the accounts in memory, in order. A portrait is told by the blue byte of its pixel at 1,1:
// the colour 0xff000002 turns bob into "bob(2)", and an account without a portrait is just its
// name.
static std::string stored() {
    std::string all;
    for (const auto& a : G::accounts->accounts)
        all += a->name + (a->avatar ? "(" + std::to_string(a->avatar->pixel(1, 1).argb & 255) + ") " : " ");
    return all;
}
// The name doubles as the uid, so storing the same name twice means the same account. Callers
// override single fields with further calls of set.
static Value account(const char* name) {
    return Value().set("uid", name).set("name", name).set("password", "swordfish");
}

TEST_CASE("accounts: portraits stay with their accounts when others come and go") {
    G globals;
    LocalAccountManager& all = *G::accounts;
    all.loadAccounts();
    // The account with a token takes index 0 but isn't written to disk, so the list in memory and
    // the saved one differ by one place from the start.
    all.reviveAccountsFromArrayAppend(Value::list({account("linked").set("token", "t0ken")}));
    for (const char* name : {"ann", "bob", "cid", "dot"}) all.storeNewAccount(account(name));
    // Index 1, ann, gets no portrait. After saving, linked is gone and ann must still have none;
    // portraits matched by place alone would shift here.
    for (int i : {0, 2, 3, 4})
        all.accounts[size_t(i)]->avatar = make<Bitmap>(3, 2, Color(0xff000000u + uint32_t(i)));
    all.saveAccounts();
    all.loadAccounts();
    CHECK(stored() == "ann bob(2) cid(3) dot(4) ");
    // Index 1 is bob now, because the reload has dropped linked.
    all.deleteAccount(all.accounts[1]);
    // The uid is still "cid", so the entry is renamed in its place and keeps portrait 3.
    all.storeNewAccount(account("cid").set("name", "Cid"));  // the same account again
    all.loadAccounts();
    CHECK(stored() == "ann Cid(3) dot(4) ");

    // Loading with true gives a separate list, which is still empty.
    all.loadAccounts(true);
    CHECK(stored() == "");
    all.storeNewAccount(account("eve"));
    G::dev = false;  // the account is saved where it came from
    all.saveAccounts();
    all.loadAccounts();
    CHECK(stored() == "ann Cid(3) dot(4) ");
    // Called while the ordinary list is loaded, yet eve must vanish from the other list as well.
    all.resetAccounts();
    all.loadAccounts(true);
    CHECK(stored() == "");
}

TEST_CASE("accounts: the file is unreadable for others, and damage loses nothing") {
    Log log;
    G globals;
    LocalAccountManager& all = *G::accounts;
    all.loadAccounts();
    all.storeNewAccount(account("ann"));
    const std::string path = storeFolder() + "/accounts.secret", bytes = fileText(path);
    // Without this, an empty or tiny file would pass the search for readable words below.
    REQUIRE(bytes.size() > 100);
    for (const char* word : {"ann", "swordfish", "password"}) CHECK(bytes.find(word) == bytes.npos);

    Store store("accounts", Store::Secret);
    const Value item = store.get("live_accounts_data");
    CHECK(
        toJson(parseAmf3(item.text()).value) ==
        R"([{"uid":"ann","password":"swordfish","facebook_uid":null,"game":null,"gamecenter_id":null,)"
        R"("googleplay_id":null,"name":"ann","level":0,"device_id":null,"slot":0,"disabled":false,"token":""}])");
    // Half of the file is missing, and the portraits are damaged: the game starts anew, but keeps the damaged
    // file.
    const Value half = Value::bytes(std::string(item.text().substr(0, 40))),
                rubbish = Value::bytes("rubbish");
    // Only the first 40 bytes remain, so the list can't be parsed to its end.
    store.set("live_accounts_data", half);
    store.set("live_accounts_avatars", rubbish);
    store.save();
    all.loadAccounts();
    CHECK(stored() == "");
    all.storeNewAccount(account("bob"));
    all.loadAccounts();
    CHECK(stored() == "bob ");
    // Opened afresh to read what the manager has written since `store` was loaded.
    Store later("accounts", Store::Secret);
    CHECK(later.get("live_accounts_data_unreadable") == half);
    CHECK(later.get("live_accounts_avatars_unreadable") == rubbish);

    // The system refuses the key for once.
    const std::string folder = storeFolder(), key = folder + "/device.key";
    std::filesystem::rename(key, key + ".away");
    std::ofstream(key + "-is-in-the-secret-service");
    setStoreFolder(folder);
    all.loadAccounts();
    // While the key is away, eve can be stored in memory but must not replace the file: bob is
    // still there once the key is back.
    all.storeNewAccount(account("eve"));
    std::filesystem::rename(key + ".away", key);
    setStoreFolder(folder);
    all.loadAccounts();
    CHECK(stored() == "bob ");

    // The temporary stream closes at the end of this statement, so the damage is on disk before
    // the next load.
    std::ofstream(path, std::ios::binary) << "rubbish";  // now the whole file is damaged
    all.loadAccounts();
    all.storeNewAccount(account("cid"));
    all.loadAccounts();
    CHECK(stored() == "cid ");
    CHECK(std::filesystem::exists(path + ".unreadable"));
    CHECK_FALSE(log.has("swordfish"));
}

// Both managers share one store, and each must take in the other's changes when it saves.
TEST_CASE("accounts: two windows of the game lose no account") {
    G globals;
    LocalAccountManager here, there;
    const auto names = [](const LocalAccountManager& all) {
        std::string list;
        for (const auto& a : all.accounts) list += a->name + (a->avatar ? "* " : " ");
        return list;
    };
    here.loadAccounts();
    here.storeNewAccount(account("ann"));
    here.storeNewAccount(account("bob"));
    there.loadAccounts();
    here.storeNewAccount(account("cid"));
    there.storeNewAccount(account("dot"));
    // A manager's own accounts come first, then those it finds on disk, so cid follows dot.
    CHECK(names(there) == "ann bob dot cid ");
    there.accounts[0]->name = "Ann";
    there.accounts[1]->avatar = make<Bitmap>(3, 2, 0xff123456);
    there.saveAccounts();
    // Deleting cid also brings in the new name, the portrait and dot, which the other window has
    // saved.
    here.deleteAccount(here.accounts[2]);  // cid
    CHECK(names(here) == "Ann bob* dot ");
    // Marks bob as playing in one window before the other deletes him; cid, deleted but not
    // playing, stays gone.
    there.activeAccount = there.accounts[1];
    here.deleteAccount(here.accounts[1]);
    there.saveAccounts();
    CHECK(names(there) == "Ann bob* dot ");  // the account that is playing stays
    here.loadAccounts();
    CHECK(names(here) == "Ann bob* dot ");
}

TEST_CASE("accounts: the chooser's pages, signs and menu") {
    Sandbox box;
    {
        G globals;
        G::accounts->loadAccounts();
        int i = 0;
        // The account without a name gets uid 5 and is shown as "5 rk"; Tobin's level 0 reads "In
        // Tutorial".
        for (const char* name : {"Mira", "Tobin", "Ann", "Bob", ""}) {
            ++i;
            G::accounts->storeNewAccount(account(name)
                                             .set("uid", i)
                                             .set("game", "rk")
                                             .set("level", i == 2 ? 0 : 9)
                                             .set("gamecenter_id", i < 3 ? "g" : "")
                                             .set("googleplay_id", "p"));
        }
    }
    Start d(box);
    const auto rows = [&] {
        std::string all;
        for (const char* name : {"Mira", "Tobin", "Ann", "Bob", "5 rk", "New Game"})
            if (d.shows(name)) all += std::string(name) + " ";
        return all;
    };
    const auto turn = [&](float x) { d.click(Point{x, 583}); };
    d.until([&] { return d.shows("Rank 9"); });
    d.run(0.5);
    // Already at the top, so turning back changes nothing.
    turn(868);
    CHECK(rows() == "Mira Tobin Ann ");
    CHECK(d.shows("In Tutorial"));
    // Three rows are visible and each turn moves by one, so with six entries the third turn
    // reaches the end and the fourth has no effect.
    for (const char* page : {"Tobin Ann Bob ", "Ann Bob 5 rk ", "Bob 5 rk New Game ", "Bob 5 rk New Game "}) {
        turn(928);
        CHECK(rows() == page);
    }
    for (int i = 0; i < 3; ++i) turn(868);

    const auto cog = [&](int row) { d.click(Point{936, 283 + 105 * float(row)}); };
    cog(0);
    d.shot("account-menu");
    CHECK(d.shows("Connect"));
    cog(1);
    // The first click moved the menu to this row; the second closes it.
    cog(1);
    CHECK_FALSE(d.shows("Remove Account"));
    cog(0);
    d.click("Remove Account");
    CHECK_FALSE(d.shows("Remove Account"));
    d.click("Cancel");
    d.until([] { return !core::PopupWindowManager::isOnScreen(); });
    cog(0);
    d.click("Remove Account");
    d.click("Yes, I'm sure");
    d.until([&] { return rows() == "Tobin Ann Bob "; });
    G::accounts->loadAccounts();
    CHECK(G::accounts->accounts.size() == 4);
    CHECK(G::accounts->activeAccount == nullptr);  // no click has reached a row
}
