// Whole frames of the most usual scenes: the world, popups, and screens that wait for the player.
#include <cmath>
#include "core/engine/Viewport.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/format.h"
#include "frames.h"
#include "gallery/world.h"
#include "tamlings/ui/ask.h"

using namespace core::engine;

namespace {

// The village with its people, as the world shows it.
struct Village : Scene {
    Ref<Viewport> viewport;
    std::vector<Ref<WorldEntity>> walkers;
    Point middle;

    explicit Village(const Screen& screen) : Scene(screen) {
        const auto world = root->add(
            gallery::world("village", int(core::StageProxy::width()), int(core::StageProxy::height())));
        viewport = dynamic_cast<Viewport*>(world->at(0).get());
        settle();
        middle = viewport->camera->place();
        viewport->camera->follow(nullptr);
    }
    void addWalkers(int count) {
        static constexpr const char* people[] = {"Child",  "Explorer", "Farmer", "Fisher",
                                                 "Girl",   "Grandma",  "Guard",  "Miner",
                                                 "Sailor", "Smith",    "Wizard", "Trainer"};
        for (int i = 0; i < count; ++i) {
            const auto who = make<WorldEntity>();
            const std::string path = std::string("/game/assets/world/people/World") +
                                     people[size_t(i) % std::size(people)] + ".png";
            who->sprite = make<WorldSprite>(Value().set("path", path));
            who->regY = 93;
            who->drawOffsetY = -93;
            walkers.push_back(who);
            viewport->currentWorldZone()->additionalRenderItems.push_back(who);
        }
        walk(0);
        settle();
    }
    // Everybody walks to and fro, and the camera in a circle. After so many frames all are back where they began,
    // so that the next run does not begin with a jump.
    static constexpr int round = 60;
    void walk(int frame) {
        const float phase = 6.2832f * float(frame) / round;
        for (size_t i = 0; i < walkers.size(); ++i) {
            const float turn = 0.2f * std::sin(phase) + float(i) * 2.4f, far = 60 + 9 * float(i);
            walkers[i]->put(middle + Point{far * std::cos(turn), far * std::sin(turn)});
            walkers[i]->flipH = std::sin(turn) > 0;
        }
        viewport->camera->put(middle + Point{64 * std::cos(phase), 64 * std::sin(phase)});
    }
};

}  // namespace

FRAMES("a village, 60 figures walking, the camera moving", 8, 10) {
    Village village(screen);
    village.addWalkers(60);
    return village.slowest(Village::round, 30, [&](int frame) { village.walk(frame); });
}

FRAMES("a popup full of text opens over the village", 20, 20) {
    using core::PopupWindowManager;
    Village village(screen);
    PopupWindowManager::init(*village.app.stage);
    std::string words;
    for (int i = 0; i < 25; ++i) words += "This is a long story that somebody has to read to its end. ";
    return village.slowest(30, 30, [&](int frame) {
        if (frame > 0) return;
        while (PopupWindowManager::top()) PopupWindowManager::forceCloseTopPopup();
        village.settle();
        tamlings::notice(words, "News");
    });
}

FRAMES("a screen of 60 buttons stands still, 12 countdowns run", 0.3, 0.3) {
    Scene scene(screen);
    const auto face = stretched("ButtonBGLightBlue", 120, 30);
    for (int i = 0; i < 60; ++i) {
        const auto button = scene.root->add(make<Container>());
        button->x = float(i % 9 * 130 + 20);
        button->y = float(i / 9 * 40 + 20);
        button->add(make<Picture>(face));
        button->add(make<Picture>(picture("IconCurrencyGold")));
        button->add(make<Label>("Button " + std::to_string(i), lettering(14)))->x = 34;
    }
    std::vector<Ref<Label>> countdowns;
    for (int i = 0; i < 12; ++i) {
        countdowns.push_back(scene.root->add(make<Label>("", lettering(18))));
        countdowns.back()->x = float(i % 6 * 200 + 20);
        countdowns.back()->y = float(i / 6 * 40 + 400);
    }
    const double start = gameTime();
    scene.app.frame.add(&scene.app, [&] {
        for (size_t i = 0; i < countdowns.size(); ++i)
            countdowns[i]->text = core::formatTime(int64_t(5000 + 700 * double(i) - (gameTime() - start)));
    });
    // Lets every figure be drawn everywhere once, so that only the cost of a still screen remains.
    for (int second = 0; second < 600; ++second) scene.app.step(1);
    return scene.average(
        30, 30, [](int) {}, 40);
}
