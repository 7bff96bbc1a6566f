// Particles of effects: all that flies, bursts and burns. A kind of particle is a constant, described in the
// order of its life:
//     static constexpr Kind Snow = Kind("AvalancheSheet", 483, 482).frames("0-8", 3).hits(5).foot(-30, 150);
#pragma once
#include <algorithm>
#include <cmath>
#include <map>
#include "tamlings/tamlings.h"

namespace tamlings::battle {

// A list of pictures of a sheet, counted from 0: "0-8", "0-4,3-0", "0-3,4*13" (the last one thirteen times).
struct Frames {
    uint8_t picture[64] = {}, count = 0;
    consteval Frames(const char* text) {
        auto number = [&] {
            int n = 0;
            for (; *text >= '0' && *text <= '9'; ++text) n = n * 10 + (*text - '0');
            return n;
        };
        auto numberAfter = [&](char sign, int otherwise) {
            if (*text != sign) return otherwise;
            ++text;
            return number();
        };
        while (*text) {
            const int from = number();
            const int to = numberAfter('-', from);
            const int times = numberAfter('*', 1);
            const int step = from < to ? 1 : -1;
            for (int time = 0; time < times; ++time)
                for (int f = from;; f += step) {
                    picture[count] = uint8_t(f);
                    ++count;
                    if (f == to) break;
                }
            if (!*text) break;
            if (*text != ',') throw "a list of frames looks like 0-4,3-0";
            ++text;
        }
    }
};

class Particle;
struct Kind {
    constexpr Kind(const char* sheet, int width, int height)
        : sheet(sheet), width(width), height(height), x(-(width / 2)), y(-(height / 2)) {}
    constexpr Kind() = default;  // without a picture of its own: for children
    // The same from another sheet.
    constexpr Kind& of(const char* otherSheet) { return sheet = otherSheet, *this; }
    // Its pictures begin at this point of the sheet, which holds other pictures, too.
    constexpr Kind& cut(int left, int top) { return cutX = left, cutY = top, *this; }
    // Its pictures, one below the other, fill the sheet, which other content servers have in other sizes.
    constexpr Kind& whole() { return anySize = true, *this; }

    // Its pictures, each for so many updates (the first one may differ). After the last one it dies, unless
    // it loops, holds or fades.
    constexpr Kind& frames(Frames list, int updates, int first = 0) {
        order = list;
        every = updates;
        wait = first ? first : updates;
        return *this;
    }
    constexpr Kind& loops(int back = 0) { return past = Loops, again = back, *this; }  // to this place
    constexpr Kind& holds() { return past = Holds, *this; }
    // Shows one picture of the list, chosen at random.
    constexpr Kind& oneOf(Frames list) { return order = list, chance = true, *this; }
    // When it strikes, that is when particle.hit is true for one update: at this place of the list, at these
    // places, or in the update in which it dies.
    constexpr Kind& hits(int place) { return strikes |= uint64_t(1) << place, *this; }
    constexpr Kind& hits(Frames places) {
        for (int i = 0; i < places.count; ++i) hits(places.picture[i]);
        return *this;
    }
    constexpr Kind& hits() { return lastStrikes = true, *this; }

    // Which point of the picture lies on the particle's place; by default its middle.
    constexpr Kind& foot(int dx = 0, int dy = 0) { return corner(-(width / 2) + dx, -height + dy); }
    constexpr Kind& leftEnd() { return corner(0, -(height / 2)); }
    constexpr Kind& rightEnd() { return corner(-width, -(height / 2)); }
    constexpr Kind& corner(int left, int top) { return x = left, y = top, *this; }  // where this one lies

    // Draws it with filters that never change, so that each picture is filtered only once.
    constexpr Kind& through(std::vector<Filter> (*all)()) { return filters = all, *this; }
    // The same with filters that change in steps: particle.filterStep counts them.
    constexpr Kind& through(std::vector<Filter> (*all)(int step)) { return changing = all, *this; }
    constexpr bool filtered() const { return filters || changing; }
    static constexpr int margin = 48;  // how far filters can reach

    constexpr Kind& fadesIn(double step, double most = 1) { return in = step, full = most, unseen(); }
    constexpr Kind& unseen() { return faint = true, *this; }  // at first; its moves() must show it
    constexpr Kind& fadesOut(double step, int after) {        // from the update after this one; then it dies
        if (past == Dies) past = Holds;
        return out = step, fadeAfter = after, *this;
    }
    constexpr Kind& grows(double by) { return growth = by, *this; }       // each update
    constexpr Kind& lives(int updates) { return life = updates, *this; }  // and dies in the last one
    constexpr Kind& scenery() { return waitedFor = false, *this; }        // the effect may end before it

    // How it moves. flies() and crosses() go together with spins() or moves().
    // By its vx, vy, gravity and spin; below this line it dies.
    constexpr Kind& falls(int line = 1 << 20) { return move = fall, floor = line, *this; }
    // Falls until it is as low as its goal: there it lies, strikes and dies.
    constexpr Kind& drops() { return move = drop, *this; }
    // The same, but no faster than this, and until it is below its goal.
    constexpr Kind& plunges(int most = 1 << 20) { return move = plunge, fastest = most, *this; }
    // Rises until it is higher than its goal; there it strikes and dies.
    constexpr Kind& rises() { return move = rise, *this; }
    // Falls, and fades below its goal, so much in each update.
    constexpr Kind& sinks(double fading) { return move = sink, fadesOut(fading, 1 << 20); }
    // Straight to its goal, so many pixels in each update; there it strikes and dies.
    constexpr Kind& flies(int pixels) { return speed = pixels, *this; }
    // The same by its vx, ever faster.
    constexpr Kind& races() { return move = race, *this; }
    // Level by its vx until it has passed its goal; there it strikes and dies. The speed grows by this
    // factor, in whole pixels.
    constexpr Kind& crosses(double faster = 1) { return level = faster, *this; }
    constexpr Kind& spins() { return move = spin, *this; }                       // only turns, by its spin
    constexpr Kind& moves(void (*how)(Particle&)) { return move = how, *this; }  // otherwise

    const char* sheet = nullptr;
    int width = 0, height = 0, x = 0, y = 0, cutX = -1, cutY = 0;
    Frames order = "0";
    int every = 0, wait = 0, fadeAfter = 0, speed = 0, fastest = 0, life = 0, floor = 1 << 20, again = 0;
    double level = 0;
    uint64_t strikes = 0;  // a bit for each place
    std::vector<Filter> (*filters)() = nullptr;
    std::vector<Filter> (*changing)(int) = nullptr;
    double in = 0, full = 1, out = 0, growth = 0;
    enum { Dies, Holds, Loops } past = Dies;
    bool chance = false, waitedFor = true, faint = false, lastStrikes = false, anySize = false;
    void (*move)(Particle&) = nullptr;

private:
    static void fall(Particle& p);
    static void drop(Particle& p);
    static void plunge(Particle& p);
    static void rise(Particle& p);
    static void sink(Particle& p);
    static void spin(Particle& p);
    static void race(Particle& p);
};

// Rounds, so that decimal steps add up: 0.8 less four times 0.2 is exactly 0.
inline float exact(double value) { return float(std::round(value * 1e6) / 1e6); }

// The pictures of a kind. Each is drawn through its filters when it is first shown: all at once would take too
// long for one frame.
class KindPictures : public Object {
public:
    KindPictures(const Kind& kind, Ref<const Sheet> sheet) : kind_(kind), sheet_(std::move(sheet)) {}
    const Bitmap& at(int i, int filterStep = 0) const;
    Rect place() const;  // from the particle's

private:
    const Kind& kind_;
    const Ref<const Sheet> sheet_;
    mutable std::map<std::pair<int, int>, Ref<const Bitmap>> filtered_;  // in the middle of larger ones
};

class Particle : public Container {
public:
    Particle(const Kind& kind, Ref<const KindPictures> pictures);
    const Kind& kind;
    bool is(const Kind& other) const { return &kind == &other; }
    Ref<const KindPictures> pictures;
    int frame = 0;                   // its place in the kind's list
    int age = 0;                     // updates
    int filterStep = 0;              // of filters that change
    bool hit = false, done = false;  // done: the last picture has had its time
    bool dead = false;               // is removed at the end of the sweep

    int life, fadeAfter;  // the kind's, unless the effect sets others
    float vx = 0, vy = 0, gravity = 0, spin = 0;
    float wave = 0;    // it sways as wide as this while it falls
    double phase = 0;  // of its waves; or an angle or a time, for a function that moves it
    Point home{};      // where it was put
    Point goal{};      // where it was sent
    Point at() const { return {x, y}; }
    Particle& fling(double vx, double vy, double gravity = 0.8, double spin = 0);  // sets them all
    Particle& scatter(double spin = 5);  // up and away, as splinters fly
    void fall();                         // one step with these
    bool land();                         // the same; true when it is as low as its goal, and lies there
    void sway(double width, double turn = 0.2);  // one step of a wave, sideways
    void bob(double height, double turn = 0.2);  // the same, up and down
    Particle& stopAt(Point to);                  // sends it there, to a whole pixel of its layer
    Particle& aim(Point to);                     // and turns it there
    Particle& aim(double x, double y) { return aim({float(x), float(y)}); }
    bool fly(double speed);  // one step there; true on arrival
    bool cross();            // one step by its vx; true when it has got there
    bool pass();             // the same; true only the first time
    bool passed = false;
    void passes(double x);   // strikes and fades out once it is beyond this line
    void fade(double step);  // dies when no alpha is left
    Particle& scale(double factor);
    Particle& mirror(bool yes = true);  // left to right
    Particle& under(int others = 0);    // moves it down in its layer, to so many above the lowest
    Point slide{};                      // moves the picture within its frame, which cuts it off

    void update();
    Rect localBounds() const override;

protected:
    void paint(Recorder& r) override;

private:
    void nextPicture();
    int wait_;  // updates until then
};

}  // namespace tamlings::battle
