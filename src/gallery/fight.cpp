/*
 * Runs fights against the sandbox server, one after another, in a container that fills in for the
 * rest of the game. Once the container is on the stage it prepares the global state, the window
 * layers and the command channel, and then asks for a fight. The server's answer becomes the
 * battle on screen, and the event that ends it removes the battle and asks for the next.
 * Preparation has to come first, because the requests and the battle rely on what it sets up.
 */
#include "gallery/fight.h"
#include "core/console/ConsoleWindow.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/input/QFKeyboard.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/main/GameEnvironmentManager.h"
#include "tamlings/main/channel.h"
#include "tamlings/main/stageSizing.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"

namespace gallery {
using namespace tamlings;
using core::WebCommandManager;

namespace {

class Fights : public Container {
public:
    explicit Fights(const Value& words) {
        name = "fights";
        const std::string what = words["fight"].toText();
        // A bare value counts as a zone: "2" gives "/sandbox/fight?zone=2", while "npc=32" already
        // has its "=" and is passed on as it is.
        asked_ = "/sandbox/fight?" + (what.find('=') == what.npos ? "zone=" + what : what);
        // Waits for the stage because prepare dereferences it. words is copied, since the caller's
        // value may be gone by then.
        on(AddedToStage, this, [this, words] {
            prepare(words);
            fight();
        });
    }
    // Members are destroyed before the base class, so without this the children would outlive
    // globals_.
    ~Fights() override { removeAll(); }  // before the game's state goes

private:
    void prepare(const Value& words) {
        Stage& stage = *this->stage();
        GameEnvironmentManager::initializeStateFromObject(words);
        GameEnvironmentManager::initGameGlobals(TamlingsGlobals::GAME_BRINDLE, false);
        WebCommandManager::init(core::GameGlobals::commandURL, {"PHPSESSID=fighter"});
        GameEnvironmentManager::initializeTutorial();
        TamlingsGlobals::animateTamlings = true;
        core::StageProxy::init(stage);
        const auto size = [this, &stage] {
            prepareAndScaleStageForDevice(float(stage.width()), float(stage.height()));
            scaleX = scaleY = core::StageProxy::scale();
        };
        stage.resized.add(this, size);
        // The signal covers later changes of size, so the first sizing is done by hand, before the
        // managers below start.
        size();
        core::PopupWindowManager::init(stage);
        ConversationManager::init(stage, false);
        UITutorialArrowManager::init(stage);
        core::QFKeyboard::init(stage);
        stage.add(make<core::AlwaysOnTopLayer>())->add(make<core::ConsoleWindow>());
        openChannel(this);
        notices_ = make<NoticeQueue>();
        GameEnvironmentManager::keepFirstMessages(this);
        for (const auto* end : {&FightEndEvent::FIGHT_COMPLETE, &FightEndEvent::FIGHT_TUTORIAL_COMPLETE})
            stage.on(*end, this, [this](FightEndEvent& event) {
                logLine(std::string("The fight is over: ") + (event.victory ? "won" : "not won"));
                remove(fight_);
                fight();
            });
    }
    // Turns a command with two callbacks into something a script can wait for. Failure resumes the
    // script as well, with false, and fight goes on either way.
    static Wait<bool> ask(std::string path) {
        return {[path](Object* owner, Fn<void(bool)> go) {
            WebCommandManager::sendCommand(owner, path,
                                           {.onComplete = [go] { go(true); }, .onFail = [go] { go(false); }});
        }};
    }
    Script fight() {
        co_await ask("/sandbox/enter?as=advanced");
        co_await ask("/player_flash/initial_info");
        WebCommandManager::sendCommand(this, asked_, {.onResult = [this](const core::WebCommandEvent& event) {
                                           // A refusal is only logged and no battle is made.
                                           if (!event.success) return logLine(event.data["msg"].toText());
                                           fight_ = add(make<battle::BattleMain>(FightData(event.data)));
                                       }});
    }
    TamlingsGlobals globals_;
    std::string asked_;
    Ref<NoticeQueue> notices_;
    Ref<battle::BattleMain> fight_;
};

}  // namespace

void openFight(App& app, const Value& words) { app.stage->add(make<Fights>(words)); }

}  // namespace gallery
