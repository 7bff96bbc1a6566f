#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten billows bob across the stage and turn to clouds on the target.
struct EffectImpactBillowingbash : Effect {
    static constexpr Kind Billow = Kind("BillowingbashProjectileSheet", 148, 97)
                                       .frames("0-4", 3)
                                       .loops()
                                       .crosses()
                                       .moves([](Particle& p) {
                                           p.y += 3 * std::sin(p.phase);
                                           p.phase += 0.2;
                                       });
    static constexpr Kind Cloud = Kind("BillowingbashCloudSheet", 175, 174).frames("0-8", 3);
    Tint tint{0x37ADBD};
    Shake shaken{target};
    Spawns billows{10, 4};

    void frame() override {
        tint.fade(0.05);
        shaken.step();
        sweep([&](Particle& p) {
            if (!p.hit) return;
            tint.alpha = 1;
            shaken.start(25);
            put(Cloud, stage.front, p.x, p.y);
        });
        if (billows.due()) {
            Particle& billow = send(Billow, 0, whole(8, 12)).scale(1);  // also when it flies to the left
            billow.phase = real(0, 3);
        }
    }
};

static const Moves moves{
    {"Billowingbash", cast<EffectImpactBillowingbash>},
};

}  // namespace tamlings::battle
