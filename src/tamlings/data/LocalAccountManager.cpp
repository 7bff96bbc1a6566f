/*
 * Keeps the player's accounts on this device, in a store that several windows of the game may
 * share. loadAccounts comes first: it chooses the environment, opens the store and fills the list.
 * Changes go into the list, and saveAccounts merges it with what the store holds now before
 * writing. The merge relies on known_, a snapshot of the accounts as last loaded or saved, which
 * tells a change made here from one made elsewhere. A locked store or a failed save is tried again
 * later.
 */
#include "tamlings/data/LocalAccountManager.h"
#include <algorithm>
#include "core/console/Console.h"
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"
#include "platform/text/markup.h"

namespace tamlings {
using core::Console;

// The stored items, each with its environment before it. Earlier versions of the game have written them, too.
static constexpr const char *ACCOUNTS = "accounts_data", *DELETED = "accounts_deleted_data",
                            *AVATARS = "accounts_avatars";

// An account with a token lives only in memory: it is not written, and merging neither removes nor
// updates it.
static bool isStored(const Ref<TamlingsAccount>& a) { return a->token.empty(); }

// ---- portraits: one after the other, each as the number of its account among the stored ones, width,
// height, and the bytes alpha, red, green, blue of its pixels; numbers have four bytes, the highest first

static void addNumber(std::string& to, uint32_t n) {
    // 258 becomes the bytes 0, 0, 1, 2.
    for (int shift = 24; shift >= 0; shift -= 8) to += char(n >> shift);
}
static bool takeNumber(std::string_view& from, uint32_t& n) {
    if (from.size() < 4) return false;
    n = 0;
    // char may be signed; without the cast a byte of 128 or more would set all the higher bits of
    // n.
    for (char c : from.substr(0, 4)) n = n << 8 | uint8_t(c);
    from.remove_prefix(4);
    return true;
}

static std::string packPortraits(const LocalAccountManager::Accounts& stored) {
    std::string all;
    for (size_t i = 0; i < stored.size(); ++i) {
        const auto& avatar = stored[i]->avatar;
        if (!avatar) continue;
        // The index counts accounts without a portrait too: if only the first and third have one,
        // 0 and 2 are written.
        addNumber(all, uint32_t(i));
        addNumber(all, uint32_t(avatar->width()));
        addNumber(all, uint32_t(avatar->height()));
        all += avatar->straight();
    }
    return deflate(all, Wrapping::Zlib);
}
static bool unpackPortraits(std::string_view packed, const LocalAccountManager::Accounts& stored) {
    std::string all;
    // No portraits stored is not an error.
    if (packed.empty()) return true;
    if (!inflate(packed, all, 64u << 20, Wrapping::Zlib)) return false;
    for (std::string_view rest = all; !rest.empty();) {
        uint32_t i, w, h;
        if (!takeNumber(rest, i) || !takeNumber(rest, w) || !takeNumber(rest, h)) return false;
        // With the sides limited to 4096 the product is at most 67,108,864 bytes, and the size
        // check makes sure that the pixels are really there.
        if (w < 1 || h < 1 || w > 4096 || h > 4096 || rest.size() < size_t(w) * h * 4) return false;
        // A portrait for an account that does not exist is skipped, but its bytes must still be
        // consumed to reach the next.
        if (i < stored.size()) {
            auto avatar = make<Bitmap>(int(w), int(h));
            avatar->setStraight(rest.substr(0, size_t(w) * h * 4));
            stored[i]->avatar = avatar;
        }
        rest.remove_prefix(size_t(w) * h * 4);
    }
    return true;
}

// ---- the store

void LocalAccountManager::loadAccounts(bool dev) {
    environment_ = dev ? "dev_" : "live_";
    store_.emplace("accounts", Store::Secret);
    accounts = stored();
    known_.clear();
    // The first snapshot for later merges.
    for (const auto& a : accounts) known_[a->uid] = a->asObject();
    if (const Value gone = read(DELETED); gone.size())
        Console::log("Deleted accounts: " + escapeHtml(toJson(gone)));
    if (store_->locked()) tryAgain();
}
LocalAccountManager::Accounts LocalAccountManager::stored() {
    Accounts all;
    const Value objects = read(ACCOUNTS);
    for (const Value& object : objects.items())
        if (!object.isNull()) all.push_back(make<TamlingsAccount>(object));
    // Comes after all accounts are made, as portraits find theirs by position. If this fails, the
    // accounts and the portraits read so far remain.
    if (!unpackPortraits(store_->get(name(AVATARS)).text(), all)) {
        Console::logError("Error loading bitmaps: some portraits of accounts cannot be read");
        putAside(AVATARS);
    }
    return all;
}
Value LocalAccountManager::read(const char* item) {
    const Value& stored = store_->get(name(item));
    // The caller gets an empty Value for a missing item as for an unreadable one; only the latter
    // is logged and put aside.
    if (stored.isNull()) return {};
    Parsed parsed = parseAmf3(stored.text());
    if (!parsed) {
        Console::logError(std::string("The stored ") + item + " cannot be read: " + parsed.error);
        putAside(item);
    }
    return parsed ? std::move(parsed.value) : Value();
}
// The next save writes anew what could not be read; somebody may still need it.
void LocalAccountManager::putAside(const char* item) {
    std::string kept = name(item) + "_unreadable";
    // Looks for a free name by adding underscores, and stops if an earlier copy already has the
    // same content, so repeated failures do not pile up copies.
    for (; !store_->get(kept).isNull(); kept += "_")
        if (store_->get(kept) == store_->get(name(item))) return;
    store_->set(kept, store_->get(name(item)));
}

void LocalAccountManager::saveAccounts() {
    if (!store_) return;
    Console::log("Save accounts");
    saved_ = store_->save([this] {
        // Must precede the writing: the lists below replace the stored ones, and accounts added by
        // another window would be lost.
        takeOver(stored());
        Accounts mine;
        // Both the objects and the portraits are made from this one list, which keeps the
        // portraits' positions right.
        std::ranges::copy_if(accounts, std::back_inserter(mine), isStored);
        Value objects = Value::list();
        known_.clear();
        for (const auto& a : mine) {
            objects.add(a->asObject());
            // What is written now is the snapshot for the next merge.
            known_[a->uid] = a->asObject();
        }
        store_->set(name(ACCOUNTS), Value::bytes(toAmf3(objects)));
        store_->set(name(DELETED), Value::bytes(toAmf3(deleted_)));
        store_->set(name(AVATARS), Value::bytes(packPortraits(mine)));
    });
    if (!saved_) tryAgain();
}
void LocalAccountManager::tryAgain() {
    // At most one retry is waiting at a time.
    cancel(again_);
    again_ = after(this, store_->locked() ? 5 : 60, [this] {
        // Remembered before the store is opened anew, since signalLate depends on the earlier
        // state.
        const bool late = store_->locked();
        if (late) store_.emplace("accounts", Store::Secret);
        if (store_->locked()) return tryAgain();
        // Also brings in the accounts of a store that opened late: they are not in known_, so
        // takeOver adds them as new.
        saveAccounts();
        if (late) signalLate.emit();
    });
}
// Takes over what other windows have stored since this one last read the file.
void LocalAccountManager::takeOver(const Accounts& others) {
    const auto find = [](const Accounts& all, const std::string& uid) {
        return std::ranges::find_if(all, [&](auto& a) { return a->uid == uid && isStored(a); });
    };
    if (others.empty()) return;  // forgotten or unreadable: nobody was deleted one by one
    // An account that was in the snapshot but is no longer in the store was deleted by another
    // window. One not in the snapshot is new here and stays, and so does the active one.
    std::erase_if(accounts, [&](const Ref<TamlingsAccount>& account) {
        return isStored(account) && account != activeAccount && known_.count(account->uid) &&
               find(others, account->uid) == others.end();
    });
    for (const auto& theirs : others) {
        const auto known = known_.find(theirs->uid);
        const auto mine = find(accounts, theirs->uid);
        if (mine == accounts.end()) {
            if (known == known_.end()) accounts.push_back(theirs);  // else it was deleted here
            continue;
        }
        // A change made here wins. With A in the snapshot and B in the store, an account still at
        // A becomes B, but one changed to C here stays C and is written over B.
        const bool changedHere = known == known_.end() || (*mine)->asObject() != known->second;
        if (!changedHere && theirs->asObject() != known->second) (*mine)->read(theirs->asObject());
        // Portraits are not compared; theirs only fills a gap.
        if (!(*mine)->avatar) (*mine)->avatar = theirs->avatar;
    }
}

// ---- changes

Ref<TamlingsAccount> LocalAccountManager::storeNewAccount(const Value& data) {
    auto account = make<TamlingsAccount>(data);
    // Empty uids never match, so accounts without one are appended and do not replace each other.
    const auto old =
        std::ranges::find_if(accounts, [&](auto& a) { return !a->uid.empty() && a->uid == account->uid; });
    if (old == accounts.end())
        accounts.push_back(account);
    else {
        // The new object is made from data alone, so the portrait is carried over from the one it
        // replaces.
        account->avatar = (*old)->avatar;
        *old = account;
    }
    saveAccounts();
    return account;
}
void LocalAccountManager::deleteAccount(const Ref<TamlingsAccount> account) {
    // The parameter is a Ref by value because the caller may pass an element of accounts itself,
    // and uid is read after the erasing. The uid stays in known_, so the merge in saveAccounts
    // does not bring the account back.
    if (std::erase(accounts, account)) deleted_.add(account->uid);
    saveAccounts();
}
void LocalAccountManager::resetAccounts() {
    accounts.clear();
    // An old snapshot must not count in later merges.
    known_.clear();
    if (!store_) return;
    store_->clear();
    store_->save();
}
void LocalAccountManager::reviveAccountsFromArrayAppend(const Value& list) {
    for (const Value& data : list.values()) {
        const auto account = make<TamlingsAccount>(data);
        // The account already here wins. As the list grows during the loop, duplicates within the
        // input are skipped too. Nothing is stored until the next saveAccounts.
        if (std::ranges::any_of(accounts, [&](auto& a) { return a->uid == account->uid; }))
            Console::log("Skipping " + escapeHtml(account->uid));
        else
            accounts.push_back(account);
    }
}

// ---- questions

LocalAccountManager::Accounts LocalAccountManager::getEnabledAccounts() const {
    Accounts enabled;
    std::ranges::copy_if(accounts, std::back_inserter(enabled), [](auto& a) { return !a->disabled; });
    return enabled;
}
int LocalAccountManager::numFacebookConnectedAccounts() const {
    return int(std::ranges::count_if(accounts, [](auto& a) { return !a->facebookUid.empty(); }));
}
bool LocalAccountManager::hasFacebookUID(std::string_view id) const {
    // Accounts without Facebook have an empty facebookUid, which an empty id would otherwise
    // match.
    return std::ranges::any_of(accounts, [&](auto& a) { return !id.empty() && a->facebookUid == id; });
}

}  // namespace tamlings
