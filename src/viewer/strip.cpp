/*
 * Plays battle effects on a real stage, photographs their frames and joins the pictures into one
 * PNG, one effect below the other. strip() reads the list of names and lays out the rows, while a
 * single Studio owns the stage, the two fighters and the effect manager for all of them. Because
 * these are reused, begin() puts fighters and random numbers back before every run. Time moves
 * only through app_.step: a thirtieth of a second for a frame, zero while things load, so waiting
 * for files does not shift the pictures.
 */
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

// A full row of small pictures is 6 * 320 = 1920 pixels wide, and the limit of 24 pictures fills
// four such rows.
constexpr int every = 5, columns = 6, width = 320, height = 180;
constexpr size_t most = 24;  // pictures of an effect: more would be too small to see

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
        core::AssetRetriever::getImageAsset(
            "/game/assets/backgrounds/Forest_1.jpg", stage_.get(),
            [this](Ref<const Bitmap> background) { stage_->backgroundRetrieved(background); });
        // Waits for the manifest and the background, so that the first effect does not start
        // without them.
        settle();
    }
    // Small pictures of every few frames, or a single frame at full size.
    std::vector<Ref<Bitmap>> play(const std::string& package, int only, const Value& words) {
        effects_->loadAssetsForEffect(package);
        std::vector<Ref<Bitmap>> shots;
        std::vector<double> times;  // of each frame: the shortest of five runs
        // Every run starts from the same state, so frame n of one run can be compared with frame n
        // of another, and the minimum leaves out chance delays. Pictures are taken in the first
        // run only.
        for (int run = 0; run < 5; ++run) {
            begin(package, words);
            for (size_t frame = 1; effects_->isRunning(); ++frame) {
                const double time = measure([&] { app_.step(1. / 30); });
                // Grows the list only when a run reaches a frame for the first time, and fills the
                // new place with this time, so that the minimum below has something to compare
                // with.
                times.resize(std::max(times.size(), frame), time);
                times[frame - 1] = std::min(times[frame - 1], time);
                // Without a wanted frame this takes 1, 6, 11 and so on.
                if (!run && (only ? int(frame) == only : frame % every == 1))
                    shots.push_back(only ? app_.stage->screen().clone() : small(package, frame));
            }
        }
        const auto slowest = std::max_element(times.begin(), times.end());
        // Copied in turn, so that they are not in the processor's cache.
        std::vector<Ref<Bitmap>> copies;
        for (int i = 0; i < 6; ++i) copies.push_back(app_.stage->screen().clone());
        double copy = 1e9;
        // The quickest copy is the unit for the line printed below, which makes the figure depend
        // less on the speed of the machine.
        for (size_t i = 0; i < 60; ++i)
            copy = std::min(copy, measure([&] { copies[i % 6]->put(*copies[(i + 3) % 6], 0, 0); }));
        std::printf("%s: %d frames, the slowest (%d) took as long as %.0f copies of the screen\n",
                    package.c_str(), int(times.size()), int(slowest - times.begin()) + 1, *slowest / copy);
        // After an erase the next picture has moved down to i, so ++i skips it and drops the one
        // after. 60 pictures become 30 and then 15, now 20 frames apart.
        while (!only && shots.size() > most)  // drop every second one
            for (size_t i = 1; i < shots.size(); ++i) shots.erase(shots.begin() + ptrdiff_t(i));
        return shots;
    }

private:
    void begin(const std::string& package, const Value& words) {
        player_->init(creature("cinderam"));  // again, since an effect may have removed them
        enemy_->init(creature("mossnout"));
        settle();
        // The same seed gives each run the same random choices, so the runs stay comparable.
        dice() = Random(1);
        const std::string_view at = words["at"].text();
        // Any word but "player" makes the enemy the target. With "self" that is the enemy too, and
        // it is passed as its own caster below.
        BattleSprite &target = at == "player" ? *player_ : *enemy_,
                     &caster = at == "player" ? *enemy_ : *player_;
        const auto move = make<TamlingAbility>();
        move->attackSWF = package;
        move->attributes = parseJson(words["move"].text()).value;
        const EffectList::Entry* const effect = EffectList::find(package);
        constexpr std::string_view moves = "EffectImpact";
        if (effect && effect->className.starts_with(moves))
            move->attackClass = effect->className.substr(moves.size());
        // This way needs no move: neither the caster nor the attributes reach the effect.
        if (move->attackClass == "n/a")
            effects_->addEffect(package, target);
        else
            effects_->addEffect(*move, at == "self" ? target : caster, target);
        settle();  // until its pictures are unpacked
    }
    // The width alone sets the scale, so nothing is distorted; a screen taller than 16:9 loses its
    // lower edge.
    Ref<Bitmap> small(const std::string& package, size_t frame) const {
        const Bitmap& screen = app_.stage->screen();
        const float scale = float(width) / float(screen.width());
        const auto shot = make<Bitmap>(width, height);
        shot->draw(screen, {.matrix = Matrix::scale(scale, scale)});
        TextLayout(package + " " + std::to_string(frame), lettering(12)).drawTo(*shot, 4, 2);
        return shot;
    }
    // As long as a player waits, in seconds.
    static double measure(const Fn<void()>& run) {
        const auto start = std::chrono::steady_clock::now();
        run();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }
    static Ref<Tamling> creature(const std::string& name) {
        return make<Tamling>(Value().set("sprite_back", "/game/assets/tamlings/" + name + "_back.png"));
    }
    void settle() {  // loads everything that has been asked for; time stands still
        do {
            // Runs at least once, so a step of zero length follows even if no job is pending.
            awaitJob(0.01);
            app_.step(0);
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
    // At the last name find() gives npos, which min() turns into the end of the text; from then
    // passes the end and the loop stops.
    for (size_t from = 0, to; from < names.size(); from = to + 1) {
        to = std::min(names.find(',', from), names.size());
        // "avalanche@16" gives the plain name "avalanche" and the package "impact_avalanche";
        // "cast_fire" has an underscore and stays as it is.
        const std::string name = names.substr(from, to - from), plain = name.substr(0, name.find('@'));
        const std::string package = plain.find('_') == plain.npos ? "impact_" + plain : plain;
        // One unknown name ends the whole call with nothing saved, even if effects before it have
        // been played.
        if (!EffectList::find(package)) {
            std::fprintf(stderr, "There is no effect %s: EffectList.cpp lists them\n", package.c_str());
            return "";
        }
        // Text after the @ that is no number gives 0, which means small pictures again.
        const int only = plain == name ? 0 : std::atoi(name.c_str() + plain.size() + 1);
        const auto shots = studio.play(package, only, words);
        // Every sixth small picture opens a new row, so 14 pictures take three rows. A single
        // frame gets a row of its own size.
        for (size_t i = 0; i < shots.size(); ++i) {
            if (only || i % columns == 0)
                rows.push_back(make<Bitmap>(only ? shots[i]->width() : columns * width, shots[i]->height()));
            rows.back()->put(*shots[i], only ? 0 : int(i % columns) * width, 0);
        }
    }
    // Starting at 1, and raising the height to 1 below, keeps the bitmap from having an empty side
    // when there are no rows.
    int wide = 1, high = 0;
    for (auto& row : rows) {
        wide = std::max(wide, row->width());
        high += row->height();
    }
    const auto all = make<Bitmap>(wide, std::max(high, 1));
    int y = 0;
    for (auto& row : rows) {
        all->put(*row, 0, y);
        y += row->height();
    }
    const std::string file = words.has("to") ? words["to"].toText() : "build/strip.png";
    if (all->savePng(file.c_str())) return file;
    std::fprintf(stderr, "%s cannot be written\n", file.c_str());
    return "";
}

}  // namespace viewer
