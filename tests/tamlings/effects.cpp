// Plays every effect without a window:   ./check effects
#include <fstream>
#include <optional>
#include <sstream>
#include "fight.h"
#include "platform/data/file.h"
#include "sandbox/data/creatures.h"

using namespace tamlings;
using namespace tamlings::battle;

namespace {

// Transparent sheets of the right size.
Ref<EffectPictures> blankPictures(const std::string& package) {
    static const Value moves = sandbox::readJson("assets/effects/sheets.json");
    // Finds a sheet by name among all moves. A "like" entry only renames the search: break leaves
    // the inner loop, and the outer one starts again from the first move with the twin's name. The
    // name must therefore exist somewhere, or the search goes on for ever.
    const auto sheet = [](std::string name) {  // a dark sheet has the size of its twin
        for (;;)
            for (auto& [move, hash, data] : moves.members())
                if (const Value& s = data["sheets"].at(name); s.isObject()) {
                    if (!s.has("like")) return s;
                    name = s["like"].toText();
                    break;
                }
    };
    const auto pictures = make<EffectPictures>();
    for (auto& [name, hash, own] : moves.at(package)["sheets"].members()) {
        // A sheet's own grid wins over that of its twin, while the frame size comes from the twin.
        // A frame of 100 x 80 in a grid of 4 x 2 gives a bitmap of 400 x 160.
        const Value s = sheet(name), &frame = s["frame"], &grid = own.has("grid") ? own["grid"] : s["grid"];
        pictures->all[name] = make<Bitmap>(frame.at(0).toInt() * grid.at(0).toInt(1),
                                           frame.at(1).toInt() * grid.at(1).toInt(1));
    }
    static const Value others = sandbox::readJson("assets/content/effects_manifest.json");
    // For single images the size is taken from the built file itself, which has to exist and
    // decode.
    for (const Value& file : others.at(package)["images"].items()) {
        const std::string name = file.toText();
        std::string bytes;
        readFile("build/content/game/assets/effects/" + package + "/" + name, bytes);
        const Ref<const Bitmap> drawn = decodePicture(bytes);
        REQUIRE(drawn);
        pictures->all[name.substr(0, name.find('.'))] = make<Bitmap>(drawn->width(), drawn->height());
    }
    return pictures;
}

// How much the whole screen is brightened.
double brightness(const Container& layer) {
    // Takes the strongest box, not the sum. The box's alpha and the top byte of its fill multiply:
    // alpha 0.5 with a fill alpha of 128 gives 0.5 * 128 / 255, about 0.25.
    double most = 0;
    for (auto& child : layer.children())
        if (auto* box = dynamic_cast<const Box*>(child.get()); box && box->visible)
            most = std::max(most, double(box->alpha) * (box->fill.argb >> 24) / 255);
    return most;
}

// The visible state in a few numbers.
struct Look {
    double place = 0, size = 0, light = 0;
    int count = 0;
    explicit Look(const DisplayObject& o) { add(o); }
    // Weighs each visible object by its number in the walk through the tree, so that two objects
    // changing places alter the sums: x = 10 adds 10 for the first object and 30 for the third. A
    // hidden object is left out with its children, and one that appears shifts the weight of those
    // after it.
    void add(const DisplayObject& object) {
        if (!object.visible || object.alpha < 0.001) return;
        ++count;
        place += count * (object.x + 3 * object.y + object.rotation + object.scroll.x);
        size += count * (object.scaleX + 3 * object.scaleY);
        light += count * (object.alpha + object.color.r + object.color.addR);
        for (const Filter& f : object.filters) light += count * f.alpha;
        if (auto* c = dynamic_cast<const Container*>(&object))
            for (auto& child : c->children()) add(*child);
    }
    bool operator==(const Look& look) const {
        return count == look.count && std::abs(place - look.place) < 0.1 &&
               std::abs(size - look.size) < 0.01 && std::abs(light - look.light) < 0.01;
    }
};
// The complete state, also of invisible objects, to compare before and after.
std::vector<double> everything(const DisplayObject& object) {
    // Lists 14 numbers per object, parents before children. An object left behind on the stage
    // makes the list longer, which a comparison of both ranges notices.
    const ColorTransform& c = object.color;
    std::vector<double> all{object.x,
                            object.y,
                            object.rotation,
                            object.scaleX,
                            object.scaleY,
                            object.alpha,
                            double(object.visible),
                            c.r,
                            c.g,
                            c.b,
                            c.addR,
                            c.addG,
                            c.addB,
                            double(object.filters.size())};
    if (auto* box = dynamic_cast<const Container*>(&object))
        for (auto& child : box->children()) {
            const auto more = everything(*child);
            all.insert(all.end(), more.begin(), more.end());
        }
    return all;
}
// Plays an effect frame by frame. The stage is not drawn, because that would take most of the time.
std::vector<Look> play(Fight& fight, const std::string& package, BattleSprite& caster, BattleSprite& target) {
    // The same seed before each play makes the random choices repeat, so that two plays can be
    // compared frame by frame.
    dice() = Random(7);
    std::vector<Look> frames;
    fight.effects->addEffect(package, caster, target);
    const double frame = 1. / fight.d.app->framesPerSecond;
    std::vector<double> flashes;  // when each flash began
    double light = 0;
    bool rises = false;
    while (fight.effects->isRunning()) {
        fight.d.app->step(frame);
        frames.emplace_back(*fight.stage);
        const double now = brightness(*fight.stage->frontEffectLayer);
        // A flash begins when the light grows by more than 0.01 in a frame and no rise is under
        // way. From 0 to 0.2 to 0.4 is one flash; after a drop to 0.1, a return to 0.4 is the
        // second.
        if (now > light + 0.01 && !rises) flashes.push_back(gameTime());
        if (now > light + 0.01) rises = true;
        if (now < light) rises = false;  // brightening in steps is a single flash
        light = now;
    }
    // Compares each flash with the third one before it, so four may not begin within 0.99 seconds.
    // Flashes at 0, 0.3, 0.6 and 0.9 fail, since 0.9 - 0 is too short.
    for (size_t i = 3; i < flashes.size(); ++i) CHECK(flashes[i] - flashes[i - 3] > 0.99);
    for (double t = 0; t < 0.4; t += frame) fight.d.app->step(frame);  // creatures come to rest
    return frames;
}

struct Way {
    bool fromPlayer, toPlayer;
    int rate, width, height;
    bool boss = false;
};
// The ways mix directions, frame rates and sizes, down to 0 x 0. With no width nothing has to be
// visible, yet the effect must still end and restore the stage.
constexpr Way ways[] = {{true, false, 30, 260, 260},      {false, true, 60, 260, 341},
                        {false, false, 60, 90, 71},       {true, true, 30, 736, 560},
                        {true, false, 60, 300, 31, true}, {false, true, 30, 12, 9},
                        {true, false, 60, 0, 0}};

}  // namespace

TEST_CASE("effects: each shows something, ends, and restores the stage and the fighters") {
    for (const Way& way : ways) {
        Fight fight(way.width, way.height, way.boss);
        fight.d.app->framesPerSecond = way.rate;
        int ends = 0;
        fight.effects->queueComplete.add(fight.effects.get(), [&] { ++ends; });
        BattleSprite &caster = way.fromPlayer ? *fight.player : *fight.enemy,
                     &target = way.toPlayer ? *fight.player : *fight.enemy;
        for (const EffectList::Entry& e : EffectList::all()) {
            if (!e.row.make || e.package.starts_with("text")) continue;
            const std::string from = way.fromPlayer ? "player" : "enemy",
                              at = way.toPlayer ? "player" : "enemy";
            INFO(e.className << " from the " << from << " at the " << at << ", " << way.rate
                             << " frames a second, " << way.width << " x " << way.height);
            fight.effects->setAssets(e.package, blankPictures(e.package));
            // Both snapshots are taken after the pictures are set and before the first cast: rest
            // tells whether a frame shows something, before whether everything returned.
            const Look rest(*fight.stage);
            const auto before = everything(*fight.stage);
            const int health = target.tamling()->currentHealth;
            ends = 0;
            const auto cast = [&] {
                auto frames = play(fight, e.package, caster, target);
                if (e.row.rest.after) fight.enter(target);  // the last one has left
                return frames;
            };
            // The second cast starts from what the first left behind, with the same seed. A
            // different number of frames or a different look means that something was not restored
            // or depends on more than the dice.
            const auto first = cast(), second = cast();
            CHECK(ends == 2);
            for (const char* line : {"projectile dead", "explosion dead"})  // Fireball tells these
                std::erase(fight.log, line);
            const bool seen = std::any_of(first.begin(), first.end(), [&](auto& l) { return !(l == rest); });
            const bool silent = e.package == "magic_fire2" || e.package == "magic_nature2" ||
                                e.package == "magic_water3";  // these have only a sound
            CHECK((seen || !way.width || silent));
            CHECK(first.size() == second.size());
            CHECK(std::equal(first.begin(), first.end(), second.begin(), second.end()));
            const auto now = everything(*fight.stage);
            CHECK(std::equal(now.begin(), now.end(), before.begin(), before.end(),
                             [](double a, double b) { return std::abs(a - b) < 0.01; }));
            CHECK(target.tamling()->currentHealth == health);
            // Nose Glow tells an evolution, and Superpower how far its explosions are.
            std::erase(fight.log, "caster.tamling.evolution 0");
            // Drops lines made up of digits and minus signs: "-120" goes, "12 hits" stays.
            std::erase_if(fight.log,
                          [](auto& line) { return line.find_first_not_of("-0123456789") == line.npos; });
            for (const std::string& line : fight.log) FAIL_CHECK(line);
            fight.log.clear();
            fight.effects->setAssets(e.package, nullptr);
        }
    }
}

// ---- effects-told.txt lists what each move does, frame by frame ----------------------------------

namespace {

// One line of the list, read word by word. In "name at both 24+ hits ~5 12 ..." the number before
// "hits" is the end, 24 frames after the last tint; those behind it are strikes, the first
// anywhere from 3 to 7, the second exactly on 12. The dots allow strikes that are not listed.
struct Told {
    struct Frame {
        int at = 0;
        bool about = false;
        bool is(int n) const { return std::abs(n - at) <= (about ? 2 : 0); }
    };
    std::string package;
    bool self = false, afterLast = false, more = false;  // more: there may be further strikes
    std::optional<Frame> end;
    std::string at;
    std::vector<Frame> hits;
    explicit Told(const std::string& line) {
        std::istringstream in(line);
        in >> package;
        bool strikes = false;  // what follows are frames on which it strikes
        for (std::string word; in >> word;) {
            if (word == "self")
                self = true;
            else if (word == "at")
                in >> at;
            else if (word == "...")
                more = true;
            else if (word == "hits")
                strikes = true;
            else {
                // Reading starts at the first digit, so "~5" and "24+" both parse; a word without
                // a digit throws.
                const Frame f{std::stoi(word.substr(word.find_first_of("0123456789"))), word[0] == '~'};
                if (strikes) {
                    hits.push_back(f);
                } else {
                    end = f;
                    afterLast = word.find('+') != word.npos;
                }
            }
        }
    }
};
// The strongest colour that the effect wants over a whole layer, even if its flash comes too soon to show.
double shade(const Container& layer) {
    // Unlike brightness, this leaves out the alpha of the fill, so a box counts by its own alpha
    // alone.
    double most = 0;
    for (auto& child : layer.children())
        if (auto* box = dynamic_cast<const Box*>(child.get()); box && box->visible)
            most = std::max(most, double(box->alpha));
    return most;
}
// The state of a creature, without effects around it.
std::vector<double> body(const BattleSprite& s) {
    // These numbers are compared exactly, so the slightest move, turn or fade counts as a touch.
    // The number of children in the masked layer also gives away a tint box.
    const Container &all = *s.tamlingContainer, &sprite = *s.tamlingSprite;
    const Picture& picture = *s.tamlingSprite->bitmap;
    return {s.x,
            s.y,
            all.x,
            all.y,
            all.rotation,
            all.scaleX,
            all.alpha,
            sprite.scaleX,
            sprite.scaleY,
            picture.alpha,
            picture.scaleY,
            double(picture.filters.size()),
            double(s.tamlingSprite->maskedLayer->children().size())};
}

}  // namespace

TEST_CASE("effects: each has the timing, strikes and targets of its design") {
    Fight fight;
    fight.d.app->framesPerSecond = 30;
    std::ifstream file("tests/tamlings/effects-told.txt");
    for (std::string line; std::getline(file, line);) {
        if (line.starts_with('#')) continue;
        const Told told(line);
        const auto* entry = EffectList::find(told.package);
        REQUIRE(entry);
        if (!entry->row.make) continue;
        INFO(line);
        fight.effects->setAssets(told.package, blankPictures(told.package));
        BattleSprite &caster = told.self ? *fight.enemy : *fight.player, &target = *fight.enemy;
        const auto casterAtRest = body(caster), targetAtRest = body(target);
        bool casterTouched = false, targetTouched = false, shaking = false;
        double tint = 0, flash = 0;
        int frame = 0, renewed = 0;
        std::vector<int> strikes, shakes;
        dice() = Random(7);
        fight.effects->addEffect(told.package, caster, target);
        for (;;) {
            fight.d.app->step(1. / 30);
            // Counted before the check for the end, so frame also includes the step on which the
            // effect stops.
            ++frame;
            if (!fight.effects->isRunning()) break;
            const double newTint = shade(*target.tamlingSprite->maskedLayer),
                         newFlash = shade(*fight.stage->frontEffectLayer);
            if (newTint > tint + 1e-4 || newFlash > flash + 1e-4) strikes.push_back(frame);
            // Remembers the last frame on which the tint did not fade. For 0.8, 0.8, 0.6, 0.4 on
            // frames 5 to 8 that is 6.
            if (newTint > 0 && newTint > tint - 1e-4) renewed = frame;
            tint = newTint, flash = newFlash;
            casterTouched |= body(caster) != casterAtRest;
            targetTouched |= body(target) != targetAtRest;
            // Notes just the first frame of a shake: shaking stays true until the creature is back
            // home in x and y.
            if (!shaking && target.x != target.homeX) shakes.push_back(frame);
            shaking = target.x != target.homeX || target.y != target.homeY;
        }
        if (entry->row.rest.after) fight.enter(target);  // the last one has left
        // With "24+", an effect that ends on frame 40 must have had its last tint on 16.
        if (told.end)
            CHECK_MESSAGE(told.end->is(told.afterLast ? frame - renewed : frame), "ends on ", frame,
                          ", last tint on ", renewed);
        for (int i = 0; i < 12; ++i) fight.d.app->step(1. / 30);  // wait until it is at rest
        fight.effects->setAssets(told.package, nullptr);
        // Here caster and target are the same creature, so touches cannot be told apart; the
        // strikes are not compared either.
        if (told.self) continue;
        if (told.at == "target") CHECK(!casterTouched);
        if (told.at == "caster") CHECK(!targetTouched);
        if (told.at == "both") CHECK((casterTouched && targetTouched));
        // Shakes stand in for strikes only when nothing grew brighter.
        if (strikes.empty()) strikes = shakes;
        for (const Told::Frame& f : told.hits)
            CHECK_MESSAGE(std::any_of(strikes.begin(), strikes.end(), [&](int n) { return f.is(n); }),
                          "no strike on ", f.at);
        if (told.hits.empty() || told.more) continue;
        for (const int n : strikes)
            CHECK_MESSAGE(std::any_of(told.hits.begin(), told.hits.end(), [&](auto& f) { return f.is(n); }),
                          "strikes on ", n);
    }
}

TEST_CASE("effects: every name that a server may use has an effect") {
    const auto& all = EffectList::all();
    // The tests above skip entries without make, so this is where a missing one is found.
    const auto missing = std::count_if(all.begin(), all.end(), [](auto& e) { return !e.row.make; });
    CHECK(missing == 0);
    const Value moves = sandbox::readJson("build/moves.json");
    for (size_t i = 0; i < moves.size(); ++i) {
        // From "impact_bash.swf" with the class "Bash" the entry impact_bash is looked up, and its
        // className must be EffectImpactBash.
        const std::string file = moves.at(i)["attack_swf"].toText();
        const auto* entry = EffectList::find(file.substr(0, file.find('.')));
        CHECK_MESSAGE((entry && entry->className == "EffectImpact" + moves.at(i)["attack_class"].toText()),
                      file);
    }
}
