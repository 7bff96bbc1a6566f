// The game's first screen: who is going to play? It ends with somebody logged in.
#pragma once
#include "tamlings/data/TamlingsAccount.h"
#include "tamlings/ui/accounts/UIWorldAccountsPopup.h"

namespace tamlings {

class UIWorldAccountsBGSplashScreen;

class AccountSelectionManager : public Container {
public:
    AccountSelectionManager();
    Signal<> signalFinished;  // the server knows the player; the screen fades and goes by itself

    // The device's game service knows the player: the server may have accounts of theirs.
    void loadLinkedAccounts();

private:
    static void connect(const std::string& session = {});
    void addCommands();

    // One login at a time: until it ends the chooser takes no clicks, but says so. Whatever ends it without
    // success, the player can choose again.
    void begin();
    void failed(const std::string& why);
    void createAccount(const std::string& game, int slot);
    void loadAccount(const Ref<TamlingsAccount>& account);
    void importAccount();
    void deleteAccount(const Ref<TamlingsAccount>& account);

    void enterNew(const Value& data);  // an account that this device does not know
    void enter(const Ref<TamlingsAccount>& account, const Value& data);

    Ref<UIWorldAccountsBGSplashScreen> splash_;
    Ref<UIWorldAccountsPopup> popup_;
    core::Hold underWay_, music_;
    double began_ = 0;
};

}  // namespace tamlings
