// The game, from its first picture to the world. It lies on the stage, and everything begins and ends with
// it:
//   app.stage->add(make<TamlingsMain>(Value().set("base_url", "https://127.0.0.1:4433")));
#pragma once
#include "core/console/Stats.h"
#include "tamlings/main/TamlingsGlobals.h"

namespace tamlings {

class AccountSelectionManager;

class TamlingsMain : public Container {
public:
    explicit TamlingsMain(const Value& parameters = {});  // see GameEnvironmentManager
    ~TamlingsMain() override;
    static TamlingsMain* instance();

    const Ref<Container> mainLayer;  // what the game shows below its popups, in the screens' units
    void toggleStats();              // the frame rate

    // The device's game service knows its player now; "": nobody any more.
    void gameServicePlayer(const std::string& id, const std::string& alias = {});

private:
    void prepare(const Value& parameters);
    void startServices(), playerKnown();
    void applySettings();
    void offerUpdate();
    Script play();

    const TamlingsGlobals globals_;
    const Ref<core::Stats> stats_ = make<core::Stats>(false);
    Weak<AccountSelectionManager> chooser_;
};

}  // namespace tamlings
