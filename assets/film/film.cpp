// Films the opening. See make.
//   film SANDBOX SOUNDS
// SANDBOX is the line that the sandbox prints about itself, SOUNDS the file for the sound. The pictures go to
// the standard output: 900 x 640, 30 a second, as bytes B G R A.
#include "film.h"
#include <cstdio>
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/engine/WorldAudio.h"
#include "core/managers/AssetRetriever.h"
#include "core/sound/SoundManager.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/world/worldSprites.h"

namespace film {

// The story: the Tamlings' six notes are stolen, and somebody sets out with three friends to bring them back.
struct Cut {
    double bars;
    float scale;  // of the stage: 3 is as large as in the game, 1 a third of that
    Fn<Ref<Scene>()> make;
    double fade = 0;  // beats that the scene before takes to fade
};
static std::vector<Cut> cuts() {
    const auto move = [](const Move& m) { return [m] { return fight(m); }; };
    return {{2, 1, isle, 1.5},
            {3, 3, choir, 0.5},
            {1, 3, theft, 0.5},
            {2, 3, wood, 0.5},
            {1, 3, move({"tidalwave", "beach_1", "narlet", "stoad", 0.13f})},
            {1, 3, move({"hellfire", "volcano1", "cinderam", "geodelver"})},
            {1, 3, move({"floralfury", "moon", "mossnout", "thistlecrow"})},
            {1, 3, showdown},
            {2.75, 3, title, 0.5}};
}

// ---- the camera

static constexpr int width = 900, height = 640;                        // of the picture
static constexpr int stageWidth = 1136, stageHeight = 640, finer = 3;  // it is drawn so many times as large
static constexpr double frame = 1. / 30;

static Ref<Bitmap> photograph(const Bitmap& stage) {
    const auto picture = make<Bitmap>(width, height);
    const float scale = lens.zoom / finer;
    const float left = width / 2 - lens.x * float(stage.width()) * scale;
    const float top = height / 2 - lens.y * float(stage.height()) * scale;
    picture->draw(stage, {.matrix = {scale, 0, 0, scale, left, top}});
    return picture;
}

static std::vector<int16_t> shoot(App& app) {
    std::vector<int16_t> heard;
    Ref<Bitmap> last = make<Bitmap>(width, height, Color(0xff000000));
    for (const Cut& cut : cuts()) {
        lens = {};
        core::StageProxy::resize(stageWidth * finer / cut.scale, stageHeight * finer / cut.scale, cut.scale);
        const auto scene = app.stage->add(cut.make());
        scene->scaleX = scene->scaleY = cut.scale;
        do {
            awaitJob(0.01);
            app.step(frame);
        } while (pendingJobs() > 0 || !scene->ready());
        scene->begin();
        recordSounds(&heard);
        const Ref<Bitmap> before = last;
        const int frames = int(cut.bars * 4 * beat / frame + 0.5);
        for (int i = 0; i < frames; ++i) {
            app.step(frame);
            last = photograph(app.stage->screen());
            const double old = 1 - i * frame / (cut.fade * beat);
            if (cut.fade > 0 && old > 0) last->draw(*before, {.color = {1, 1, 1, float(old)}});
            for (int y = 0; y < height; ++y)
                std::fwrite(last->pixels() + y * last->stride(), 4, width, stdout);
        }
        recordSounds(nullptr);
        app.stage->removeAll();
    }
    return heard;
}

// ---- shared by several scenes

Ref<Shape> note(Color color) {
    const auto n = make<Shape>();
    const std::vector<Point> flag{{8, -38}, {22, -27}, {24, -14}, {19, -5}, {18, -16}, {8, -24}};
    for (const bool outline : {true, false}) {
        const Color c = outline ? Color(0xff12263a) : color;
        n->fill(c).line(outline ? 7 : 1, c);
        n->ellipse(-11, -8, 19, 14).rect(4, -38, 4, 38).path(flag, true);
    }
    return n;
}
std::string portrait(const std::string& name) { return "/game/assets/tamlings/" + name + "_back.png"; }
AvatarLook hero() {
    const std::string sprites = "/game/assets/avatars/sprites/female/";
    return {"female", 0xffe2a971, sprites + "body/ranger.png", sprites + "hair/ponytail.png"};
}
void show(const Ref<Picture>& on, const std::string& path) {
    core::AssetRetriever::getImageAsset(path, on.get(),
                                        [on = on.get()](Ref<const Bitmap> b) { on->bitmap = b; });
}
void hear(const std::string& path, int start) {
    core::SoundManager::playSFX(core::GameGlobals::cdnURL + path, start);
}

}  // namespace film

int main(int count, char** words) {
    using namespace film;
    if (count < 3) return 1;
    const Value sandbox = parseJson(words[1]).value;
    httpTrust(sandbox["authority"].toText());
    core::GameGlobals::cdnURL = "https://127.0.0.1:" + sandbox["web"].toText();
    for (const char* folder : {"avatars", "backgrounds", "tamlings", "world"})
        core::AssetRetriever::doubleSize.push_back("/game/assets/" + std::string(folder) + "/");

    App app({.width = stageWidth * finer, .height = stageHeight * finer, .threads = 4});
    const TamlingsGlobals globals;
    TamlingsGlobals::animateTamlings = true;
    core::StageProxy::init(*app.stage);
    const auto speakers = make<core::SoundManager>();
    core::engine::WorldAudioManager::musicEnabled = false;
    registerWorldSprites();

    const std::vector<int16_t> heard = shoot(app);
    FILE* const file = std::fopen(words[2], "wb");
    if (!file) return 1;
    std::fwrite(heard.data(), sizeof heard[0], heard.size(), file);
    return std::fclose(file);
}
