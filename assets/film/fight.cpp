// A move of a battle, as players see it.
#include "core/managers/AssetRetriever.h"
#include "core/data/GameGlobals.h"
#include "film.h"
#include "tamlings/battle/effects/EffectManager.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace film {
using namespace tamlings::battle;

namespace {

class Fight : public Scene {
public:
    explicit Fight(const Move& move) : move_(move), package_("impact_" + std::string(move.name)) {
        const std::string& server = TamlingsGlobals::effectsBaseURL = core::GameGlobals::cdnURL;
        EffectManager::loadEffectManifestData(server + TamlingsGlobals::assetsJsonPath);
        core::AssetRetriever::getImageAsset("/game/assets/backgrounds/" + std::string(move.land) + ".jpg",
                                            this,
                                            [this](Ref<const Bitmap> b) { stage_->backgroundRetrieved(b); });
        player_->init(creature(move.who));
        enemy_->init(creature(move.against));
        effects_->playSFX.add(this, hear);
    }
    bool ready() override {  // called when the list of all effects is loaded
        if (!std::exchange(asked_, true)) effects_->loadAssetsForEffect(package_);
        return pendingJobs() == 0;
    }
    void begin() override {
        lens.zoom = 1.1f;
        lens.y = 0.52f;
        tween(this, 4 * beat, {{&lens.zoom, 1.25}});
        after(this, move_.late, [this] {
            const auto ability = make<TamlingAbility>();
            ability->attackSWF = package_;
            ability->attackClass = EffectList::find(package_)->className.substr(12);
            effects_->addEffect(*ability, *player_, *enemy_);
        });
    }

private:
    static Ref<Tamling> creature(const char* name) {
        return make<Tamling>(Value().set("sprite_back", portrait(name)));
    }
    const Move move_;
    const std::string package_;
    const Ref<FightLayer> stage_ = add(make<FightLayer>());
    const Ref<BattleSprite> enemy_ = stage_->addFighter(make<BattleSprite>(214, -224)),
                            player_ = stage_->addFighter(make<BattleSprite>(-214, -224, true));
    const Ref<EffectManager> effects_ = make<EffectManager>(stage_);
    bool asked_ = false;
};

}  // namespace

Ref<Scene> fight(const Move& move) { return make<Fight>(move); }

}  // namespace film
