#include <chrono>
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/managers/AssetRetriever.h"
#include "platform/data/json.h"
#include "platform/text/text.h"
#include "tamlings/battle/effects/EffectManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "viewer/viewer.h"

namespace viewer {

using namespace tamlings;
using namespace tamlings::battle;

namespace {

constexpr int every = 5, columns = 6, width = 320, height = 180;
constexpr size_t most = 24;  // of one effect: more would be too small to see

class Studio {
public:
    explicit Studio(App& app) : app_(app) {
        core::StageProxy::init(*app.stage);
        stage_ = app.stage->add(make<FightLayer>());
        enemy_ = stage_->addFighter(make<BattleSprite>(214, -224));
        player_ = stage_->addFighter(make<BattleSprite>(-214, -224, true));
        effects_ = make<EffectManager>(stage_);
        TamlingsGlobals::effectsBaseURL = core::GameGlobals::cdnURL;
        EffectManager::loadEffectManifestData(core::GameGlobals::cdnURL + TamlingsGlobals::assetsJsonPath);
        core::AssetRetriever::getImageAsset("/game/assets/backgrounds/Forest_1.jpg", stage_.get(),
                                            [this](Ref<const Bitmap> b) { stage_->backgroundRetrieved(b); });
        settle();
    }
    // Every so many frames as a small picture, or one of them as it is.
    std::vector<Ref<Bitmap>> play(const std::string& package, int only, const Value& words) {
        player_->init(creature("cinderam"));  // anew: they may have gone
        enemy_->init(creature("mossnout"));
        effects_->loadAssetsForEffect(package);
        settle();
        dice() = Random(1);
        const std::string_view at = words["at"].text();
        BattleSprite &target = at == "player" ? *player_ : *enemy_,
                     &caster = at == "player" ? *enemy_ : *player_;
        const auto move = make<TamlingAbility>();
        move->attackSWF = package;
        move->attributes = parseJson(words["move"].text()).value;
        const EffectList::Entry* const e = EffectList::find(package);
        if (e && package.starts_with("impact_")) move->attackClass = e->className.substr(12);
        if (move->attackClass == "n/a")
            effects_->addEffect(package, target);
        else
            effects_->addEffect(*move, at == "self" ? target : caster, target);

        std::vector<Ref<Bitmap>> shots;
        double slowest = 0;
        int frame = 1;
        for (; effects_->isRunning(); ++frame) {
            const auto start = std::chrono::steady_clock::now();
            app_.step(1. / 30);
            slowest = std::max(
                slowest,
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
            if (only ? frame != only : frame % every != 1) continue;
            const Bitmap& screen = app_.stage->screen();
            if (only) {
                shots.push_back(screen.clone());
                continue;
            }
            const float k = float(width) / float(screen.width());
            const auto shot = shots.emplace_back(make<Bitmap>(width, height));
            shot->draw(screen, {.matrix = Matrix::scale(k, k)});
            TextLayout(package + " " + std::to_string(frame), lettering(12)).drawTo(*shot, 4, 2);
        }
        std::printf("%s: %d frames, the slowest took %.0f ms\n", package.c_str(), frame - 1, slowest);
        while (!only && shots.size() > most)  // every second one is enough
            for (size_t i = 1; i < shots.size(); ++i) shots.erase(shots.begin() + ptrdiff_t(i));
        return shots;
    }

private:
    static Ref<Tamling> creature(const std::string& name) {
        return make<Tamling>(Value().set("sprite_back", "/game/assets/tamlings/" + name + "_back.png"));
    }
    void settle() {  // until everything has come that was asked for
        do {
            awaitJob(0.01);
            app_.step(1. / 30);
        } while (pendingJobs() > 0);
    }
    App& app_;
    Ref<FightLayer> stage_;
    Ref<BattleSprite> player_, enemy_;
    Ref<EffectManager> effects_;
};

}  // namespace

std::string strip(App& app, const Value& words) {
    Studio studio(app);
    const std::string names = words["strip"].toText();
    std::vector<Ref<Bitmap>> rows;
    for (size_t from = 0, to; from < names.size(); from = to + 1) {
        to = std::min(names.find(',', from), names.size());
        const std::string name = names.substr(from, to - from), plain = name.substr(0, name.find('@'));
        const int only = plain == name ? 0 : std::atoi(name.c_str() + plain.size() + 1);
        const auto shots =
            studio.play(plain.find('_') == plain.npos ? "impact_" + plain : plain, only, words);
        for (size_t i = 0; i < shots.size(); ++i) {
            if (only || i % columns == 0)
                rows.push_back(make<Bitmap>(only ? shots[i]->width() : columns * width, shots[i]->height()));
            rows.back()->put(*shots[i], only ? 0 : int(i % columns) * width, 0);
        }
    }
    int wide = 1, high = 0;
    for (auto& row : rows) wide = std::max(wide, row->width()), high += row->height();
    const auto all = make<Bitmap>(wide, std::max(high, 1));
    int y = 0;
    for (auto& row : rows) all->put(*row, 0, std::exchange(y, y + row->height()));
    const std::string file = words.has("to") ? words["to"].toText() : "build/strip.png";
    return all->savePng(file.c_str()) ? file : "";
}

}  // namespace viewer
