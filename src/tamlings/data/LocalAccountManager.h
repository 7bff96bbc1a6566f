// The accounts that have been played on this device, as TamlingsGlobals::accounts. They lie in a store that
// only this device can read. Change a record, then save:
//   accounts->activeAccount->avatar = portrait;  // 85 x 85
//   accounts->saveAccounts();
#pragma once
#include <map>
#include <optional>
#include "platform/data/store.h"
#include "tamlings/data/TamlingsAccount.h"

namespace tamlings {

class LocalAccountManager : public Object {
public:
    using Accounts = std::vector<Ref<TamlingsAccount>>;
    Accounts accounts;
    Ref<TamlingsAccount> activeAccount;  // the one that is played; none before the login

    // The development environment has accounts of its own. What is saved later goes where this came from.
    void loadAccounts(bool dev = false);
    bool unreadable() const { return store_ && store_->damaged(); }  // their file, which is kept
    Signal<> signalLate;  // the accounts come only now: the system has just given their key
    // Saves the accounts that have no token; the server lists the others at every start. Merges what other
    // windows of the game have saved meanwhile.
    void saveAccounts();
    bool saved() const { return saved_; }  // false: it failed, and is tried again from time to time

    // The record of an account that the server has opened; also in place of an older one.
    Ref<TamlingsAccount> storeNewAccount(const Value& data);
    void deleteAccount(Ref<TamlingsAccount> account);
    void resetAccounts();                                   // of both environments
    void reviveAccountsFromArrayAppend(const Value& list);  // adds those that are not here; saves nothing

    Accounts getEnabledAccounts() const;
    int numFacebookConnectedAccounts() const;
    bool hasFacebookUID(std::string_view id) const;

private:
    Accounts stored();
    void takeOver(const Accounts& others);
    Value read(const char* item);
    void putAside(const char* item);
    void tryAgain();
    std::string name(const char* item) const { return environment_ + item; }
    std::optional<Store> store_;
    std::string environment_ = "live_";
    bool saved_ = true;
    int again_ = 0;
    std::map<std::string, Value> known_;  // by uid: what was stored when this one last looked
    Value deleted_ = Value::list();       // since the start: uids, for the log
};

}  // namespace tamlings
