// Fights: the moves with their own pictures, the panels around the stage, and the results.
#include <cmath>
#include <filesystem>
#include <fstream>
#include <memory>
#include "frames.h"
#include "pixman.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/battle/effects/EffectManager.h"
#include "tamlings/battle/hud/FightHud.h"
#include "tamlings/battle/hud/UIFightResults.h"
#include "tamlings/data/TamlingsGlobals.h"

using namespace tamlings;
using namespace tamlings::battle;

namespace {

Ref<const Bitmap> load(const std::string& path) {
    std::ifstream in(CONTENT "/game/assets/" + path, std::ios::binary);
    const std::string file{std::istreambuf_iterator<char>(in), {}};
    return decodePicture(file);
}

struct Fight : Scene {
    Ref<FightLayer> stage = root->add(make<FightLayer>());
    Ref<BattleSprite> player = fighter("cinderam", -214), enemy = fighter("mossnout", 214);
    Ref<EffectManager> effects = make<EffectManager>(stage);

    explicit Fight(const Screen& screen = screens[0]) : Scene(screen) {
        stage->backgroundRetrieved(load("backgrounds/Forest_1.jpg"));
        EffectManager::manifest = Value::object();
    }
    Ref<BattleSprite> fighter(const char* name, float x) {
        auto fighter = stage->addFighter(make<BattleSprite>(x, -224.f, x < 0));
        fighter->init(make<Tamling>());
        fighter->tamlingSprite->mainSpriteLoaded(load("tamlings/" + std::string(name) + "_back.png"));
        return fighter;
    }
    void loadPictures(const std::string& package) {
        const auto pictures = make<EffectPictures>();
        std::error_code none;  // some moves need no pictures
        for (auto& file :
             std::filesystem::directory_iterator(CONTENT "/game/assets/effects/" + package, none))
            pictures->all[file.path().stem()] =
                load("effects/" + package + "/" + file.path().filename().string());
        effects->setAssets(package, pictures);
    }
    void begin(const std::string& package) {
        dice() = Random(1);
        effects->addEffect(package, *player, *enemy);
    }
};

struct Played {
    std::string package;
    double worst = 0;  // processor time of the slowest frame, in seconds
    int frames = 0;    // at 30 a second
};
// The moves with the slowest frames, each played once. Only this program's own work counts.
std::vector<Played> heaviest(size_t count) {
    Fight fight;
    std::vector<Played> all;
    for (const EffectList::Entry& entry : EffectList::all()) {
        if (!entry.row.make || !entry.package.starts_with("impact_")) continue;
        Played move{entry.package};
        fight.loadPictures(move.package);
        for (fight.begin(move.package); fight.effects->isRunning(); ++move.frames) {
            const double start = processorTime();
            fight.app.step(1 / 30.);
            move.worst = std::max(move.worst, processorTime() - start);
        }
        fight.effects->setAssets(move.package, nullptr);
        all.push_back(move);
    }
    std::sort(all.begin(), all.end(), [](const Played& a, const Played& b) { return a.worst > b.worst; });
    all.resize(std::min(all.size(), count));
    return all;
}

struct Drawn {
    Ref<const Bitmap> bitmap;
    Matrix place;
    float alpha;
};
// The pictures in a display tree, without colours, masks and filters.
void collect(const DisplayObject& object, Matrix matrix, float alpha, std::vector<Drawn>& to) {
    if (!object.visible || object.alpha <= 0) return;
    matrix = matrix * object.matrix();
    alpha *= std::min(object.alpha, 1.f);
    Ref<const Bitmap> bitmap;
    Point at;
    if (auto* part = dynamic_cast<const Picture*>(&object)) bitmap = part->bitmap;
    if (auto* part = dynamic_cast<const Particle*>(&object); part && part->pictures) {
        bitmap = &part->pictures->at(part->kind.order.picture[part->frame]);
        at = {float(part->kind.x), float(part->kind.y)};
    }
    const Rect view = object.scroll;
    if (bitmap && object.clipped) bitmap = bitmap->part({int(view.x), int(view.y), int(view.w), int(view.h)});
    if (bitmap) to.push_back({bitmap, matrix * Matrix::shift(at.x, at.y), alpha});
    if (auto* container = dynamic_cast<const Container*>(&object))
        for (auto& child : container->children()) collect(*child, matrix, alpha, to);
}
void drawByPixman(const std::vector<Drawn>& all, const Image& to) {
    for (const Drawn& drawn : all) {
        const Image from(drawn.bitmap);
        const Rect box =
            drawn.place * Rect{0, 0, float(drawn.bitmap->width()), float(drawn.bitmap->height())};
        const int x = std::max(0, int(box.x)), y = std::max(0, int(box.y));
        const int w = std::min(1280, int(box.right()) + 1) - x, h = std::min(720, int(box.bottom()) + 1) - y;
        if (w <= 0 || h <= 0) continue;
        const Matrix back = drawn.place.inverse();
        const bool plain = back.a == 1 && back.b == 0 && back.c == 0 && back.d == 1;
        if (!plain) from.turn(back);
        const pixman_color_t fades{0, 0, 0, uint16_t(drawn.alpha * 0xffff)};
        pixman_image_t* const mask = drawn.alpha < 1 ? pixman_image_create_solid_fill(&fades) : nullptr;
        const int fromX = plain ? x - int(box.x) : x;
        const int fromY = plain ? y - int(box.y) : y;
        pixman_image_composite32(PIXMAN_OP_OVER, from.image, mask, to.image, fromX, fromY, 0, 0, x, y, w, h);
        if (mask) pixman_image_unref(mask);
    }
}

}  // namespace

FRAMES("the worst frame of any move", 20, 20) {
    static const std::vector<Played> moves = heaviest(12);
    double worst = 0;
    std::string where;
    Fight fight(screen);
    for (const Played& move : moves) {
        fight.loadPictures(move.package);
        for (const int rate : {30, 60}) {
            const double copies = fight.slowest(
                move.frames * rate / 30 + 2, rate,
                [&](int frame) {
                    if (frame > 0) return;
                    while (fight.effects->isRunning()) fight.app.step(1. / rate);
                    fight.begin(move.package);
                },
                5);
            if (copies <= worst) continue;
            worst = copies;
            where = move.package + " at " + std::to_string(rate) + " frames a second, " + remark;
        }
        fight.effects->setAssets(move.package, nullptr);
    }
    remark = where;
    return worst;
}

// The stage with everything around it: a heavy move first, then the results in front of it.
struct WholeFight : Fight {
    TamlingsGlobals globals;
    Ref<TamlingsPlayer> side;
    explicit WholeFight(const Screen& screen) : Fight(screen) {
        Value team = Value::list();
        for (int i = 0; i < 4; ++i)
            team.add(Value()
                         .set("player_tamling_id", i + 1)
                         .set("order", i)
                         .set("relic_slots", 3)
                         .set("element", 1)
                         .set("max_health", 90));
        side = make<TamlingsPlayer>(Value().set("name", "Mira").set("tamlings", team));
        const auto hud = root->add(make<FightHud>(side, side, FightConfig(), *stage));
        hud->actionBar->init(side->tamlingsNew.active()[0]);
        hud->slideIn();
        core::PopupWindowManager::init(*app.stage);
        settle();
    }
};
FRAMES("a fight with everything around it, in a heavy move", 20, 20) {
    WholeFight fight(screen);
    fight.loadPictures("impact_gemstrike");
    return fight.slowest(123, 30, [&](int frame) {
        if (frame > 0) return;
        while (fight.effects->isRunning()) fight.app.step(1 / 30.);
        fight.begin("impact_gemstrike");
    });
}
FRAMES("a fight's results open", 20, 20) {
    using core::PopupWindowManager;
    WholeFight fight(screen);
    const FightResult result(Value().set("xp", Value().set("1", Value().set("xp", 40))));
    return fight.slowest(60, 30, [&](int frame) {
        if (frame > 0) return;
        while (PopupWindowManager::top()) PopupWindowManager::forceCloseTopPopup();
        fight.settle();
        PopupWindowManager::addPopups(
            make<UIFightResults>(*fight.side, *fight.side, true, result, FightConfig()));
    });
}

// Fifteen frames in a row with seven large glittering gems, while everything shakes.
BUDGET("battle: whole frames of the heaviest effect", 0.5, "of pixman's time for its pictures") {
    Fight fight;
    auto target = make<Bitmap>(1280, 720);
    const Image to(target);
    std::vector<double> ours, theirs;
    fight.loadPictures("impact_gemstrike");
    for (int round = 0; round < 9; ++round) {
        fight.begin("impact_gemstrike");
        for (int i = 1; fight.effects->isRunning(); ++i) {
            const double ms = milliseconds([&] { fight.app.step(1. / 30); });
            if (i < 89 || i > 102) continue;
            ours.push_back(ms);
            std::vector<Drawn> all;
            collect(*fight.stage, {}, 1, all);
            theirs.push_back(milliseconds([&] { drawByPixman(all, to); }));
        }
    }
    remark = Value(std::round(quantile(ours, 0.5) * 100) / 100).toText() + " ms";
    return quantile(ours, 0.5) / quantile(theirs, 0.5);
}
