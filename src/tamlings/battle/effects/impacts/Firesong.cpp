/*
 * Lets notes glide across the target from its left edge, and lights the tint when one hits.
 * frame() puts a note and hands it to adorn(), which is virtual: the burning note gets a flame,
 * the soft ones a random size. The variants pass their picture and colour down the constructors.
 */
#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Burning notes glide over the target.
struct EffectImpactFiresong : Effect {
    static constexpr auto gliding = [](const char* sheet, int width, int height) {
        return Kind(sheet, width, height).oneOf("0-6").fadesIn(0.2).moves([](Particle& p) {
            p.x += 4;
            p.bob(3);
            // Comes after the step in x, so it sees the new place. On a target 120 wide a note
            // starts at -60 and reaches 0 after 15 updates.
            p.passes(0);
        });
    };
    static constexpr Kind Burning = gliding("FiresongNoteSheet", 51, 91);
    static constexpr Kind Flame = flickering<35>("FiresongFireSheet", 50, 40);
    const Kind& note;
    Tint tint;
    Spawns notes{20, 3};

    explicit EffectImpactFiresong(const Kind& note = Burning, Shade colour = 0xFF0000)
        : note(note), tint(colour, 0.1) {}
    // The flame is put into the note itself, so 0, 68 counts from the note and the flame travels
    // with it.
    virtual void adorn(Particle& p) { put(Flame, p, 0, 68); }
    void frame() override {
        onHit([&] { tint.alpha = 0.6; });
        if (notes.due())
            adorn(put(note, coin() ? target.front : target.back, -target.width / 2,
                      -real(0, 1) * target.height));
    }
};

// Soft notes, large and small.
struct EffectImpactLullabywind : EffectImpactFiresong {
    static constexpr Kind Note = gliding("LullabywindNoteSheet", 51, 91);
    explicit EffectImpactLullabywind(const Kind& note = Note, Shade colour = {0xFF0000, 0x000066})
        : EffectImpactFiresong(note, colour) {}
    // Does not call the base adorn(), so these notes carry no flame.
    void adorn(Particle& p) override { p.scale(real(0.3, 0.8)); }
};
// Hearts.
struct EffectImpactLovehurts : EffectImpactLullabywind {
    static constexpr Kind Heart = gliding("LovehurtsNoteSheet", 50, 90);
    EffectImpactLovehurts() : EffectImpactLullabywind(Heart) {}
};

// Sweeter hearts: the target turns blue.
struct EffectImpactSweetlullaby : EffectImpactLullabywind {
    static constexpr Kind Sign = gliding("SweetlullabySheet", 51, 91);
    EffectImpactSweetlullaby() : EffectImpactLullabywind(Sign, 0x00CCFF) {}
};

static const Moves here{
    {"Firesong", cast<EffectImpactFiresong>},
    {"Lullabywind", cast<EffectImpactLullabywind>},
    {"Lovehurts", cast<EffectImpactLovehurts>},
    {"Sweetlullaby", cast<EffectImpactSweetlullaby>},
};

}  // namespace tamlings::battle
