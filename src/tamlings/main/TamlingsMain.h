// The game, from its first picture to the world. It lies on the stage, and everything begins and ends with
// it:
//   app.stage->add(make<TamlingsMain>(Value().set("base_url", "https://127.0.0.1:4433")));
#pragma once
#include "core/console/Stats.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/main/DevtoolsManager.h"
#include "tamlings/services/Services.h"

namespace tamlings {

class AccountSelectionManager;
class NoticeQueue;

class TamlingsMain : public Container {
public:
    // Parameters: see GameEnvironmentManager. Offered: by the device, beyond what every one has.
    explicit TamlingsMain(const Value& parameters = {}, const DeviceServices& offered = {});
    ~TamlingsMain() override;
    static TamlingsMain* instance();

    const Ref<Container> mainLayer;  // what the game shows below its popups, in the screens' units
    Ref<DevtoolsManager> devtools;
    void toggleStats();  // the frame rate

    // Ends the game of whoever is playing. It begins anew with the account chooser, and with nothing left of
    // the former player; the reason, HTML as the server writes it, is shown there.
    void backToChooser(const std::string& why = {});

    // The device's game service knows its player now; "": nobody any more.
    void gameServicePlayer(const std::string& id, const std::string& alias = {});

private:
    void prepare();
    void startServices();
    void playerKnown();
    void applySettings();
    void offerUpdate();
    Wait<bool> initialInfo();
    Wait<> tryAgain();
    void sessionExpired(const std::string& why = {});  // in the server's words, if it has any
    Script play();
    Script playInWorldOnly();
    static Wait<> woods();
    void enterWorld();

    Value parameters_;
    const DeviceServices offered_;
    const TamlingsGlobals globals_;
    const Ref<core::Stats> stats_ = make<core::Stats>(false);
    Ref<NoticeQueue> notices_;
    Ref<Services> services_;
    Weak<AccountSelectionManager> chooser_;
    std::string refusal_;  // why the server does not let the player in
    bool leaving_ = false;
};

}  // namespace tamlings
