// What flies, bursts and burns in an effect. A kind of particle is a constant, told in the order in which it
// lives:
//     static constexpr Kind Snow = Kind("AvalancheSheet", 483, 482).frames("0-8", 3).hits(5).foot(-30, 150);
#pragma once
#include <algorithm>
#include <cmath>
#include "tamlings/tamlings.h"

namespace tamlings::battle {

// Pictures of a sheet, counted from 0: "0-8", "0-4,3-0", "0-3,4*13" (the last one thirteen times).
struct Frames {
    uint8_t picture[64] = {}, count = 0;
    consteval Frames(const char* s) {
        auto number = [&] {
            int n = 0;
            while (*s >= '0' && *s <= '9') n = n * 10 + (*s++ - '0');
            return n;
        };
        while (*s) {
            const int from = number(), to = *s == '-' ? (++s, number()) : from;
            const int step = from < to ? 1 : -1;
            for (int times = *s == '*' ? (++s, number()) : 1; times > 0; --times)
                for (int f = from;; f += step) {
                    picture[count++] = uint8_t(f);
                    if (f == to) break;
                }
            if (*s && *s++ != ',') throw "a list of frames looks like 0-4,3-0";
        }
    }
};

class Particle;
struct Kind {
    constexpr Kind(const char* sheet, int width, int height)
        : sheet(sheet), width(width), height(height), x(-(width / 2)), y(-(height / 2)) {}

    // Its pictures, each for so many updates (the first one may differ). After the last one it dies, unless
    // it loops, holds or fades.
    constexpr Kind& frames(Frames f, int updates, int first = 0) {
        order = f, every = updates, wait = first ? first : updates;
        return *this;
    }
    constexpr Kind& loops() { return past = Loops, *this; }
    constexpr Kind& holds() { return past = Holds, *this; }
    // Or one of them by chance, for good.
    constexpr Kind& oneOf(Frames f) { return order = f, chance = true, *this; }
    // It strikes (particle.hit, for one update) when it comes to this place in the list.
    constexpr Kind& hits(int place) { return strike = place, *this; }

    // Which point of the picture lies on the particle's place: its middle, unless one of these tells another.
    constexpr Kind& foot(int dx = 0, int dy = 0) { return corner(-(width / 2) + dx, -height + dy); }
    constexpr Kind& leftEnd() { return corner(0, -(height / 2)); }
    constexpr Kind& rightEnd() { return corner(-width, -(height / 2)); }
    constexpr Kind& corner(int left, int top) { return x = left, y = top, *this; }  // where this one lies

    constexpr Kind& fadesIn(double step) { return in = step, *this; }
    constexpr Kind& fadesOut(double step, int after) {  // from the update after this one; then it dies
        if (past == Dies) past = Holds;
        return out = step, fadeAfter = after, *this;
    }
    constexpr Kind& falls() { return move = fall, *this; }  // by its vx, vy, gravity and spin
    // To where it was aimed at, so many pixels an update; there it dies.
    constexpr Kind& flies(int pixels) { return speed = pixels, *this; }
    constexpr Kind& moves(void (*how)(Particle&)) { return move = how, *this; }  // otherwise
    constexpr Kind& scenery() { return waitedFor = false, *this; }  // the effect may end before it

    const char* sheet;
    int width, height, x, y;
    Frames order = "0";
    int every = 0, wait = 0, strike = -1, fadeAfter = 0, speed = 0;
    double in = 0, out = 0;
    enum { Dies, Holds, Loops } past = Dies;
    bool chance = false, waitedFor = true;
    void (*move)(Particle&) = nullptr;

private:
    static void fall(Particle& p);
};

// Decimal steps add up exactly: 0.8 less four times 0.2 is 0.
inline float exact(double v) { return float(std::round(v * 1e6) / 1e6); }

class Particle : public Container {
public:
    Particle(const Kind& kind, Ref<const Sheet> sheet);
    const Kind& kind;
    bool is(const Kind& k) const { return &kind == &k; }
    Ref<const Sheet> sheet;
    int frame = 0;                   // its place in the kind's list
    int age = 0;                     // updates
    bool hit = false, done = false;  // done: the last picture has had its time
    bool dead = false;               // goes at the end of the sweep

    double phase = 0;  // an angle or a time, for whoever moves it
    float vx = 0, vy = 0, gravity = 0, spin = 0;
    void fall();                        // one step with these
    Particle& aim(double x, double y);  // turns there; in the coordinates of its layer
    bool fly(double speed);             // one step there; true on arrival
    Particle& scale(double s);
    Particle& mirror(bool yes = true);  // left to right

    void update();
    Rect localBounds() const override;

protected:
    void paint(Recorder& r) override;

private:
    int wait_;
    Point aim_;
};

}  // namespace tamlings::battle
