// The pictures of spikes that break out of the ground and burst.
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// One spike, whole and burst, each in a frame of the kind's size whose lower edge is the ground. In the sheet
// spikes lie on their side, beside each what is laid over it when it bursts. Turned only once, they are cheap to
// draw. `down` is the way back into the ground.
inline Ref<const KindPictures> spikePictures(const Kind& kind, const Bitmap& lying, int row,
                                             Point down = {0, 1}) {
    constexpr int length = 488, thickness = 258, buried = 30;
    const auto both = make<Bitmap>(kind.width, 2 * kind.height);
    const auto lay = [&](int column, int ground) {
        const Matrix turn{-down.x, -down.y, down.y, -down.x, float(kind.width) / 2, float(ground)};
        both->draw(*lying.part({column * length, row * thickness, length, thickness}),
                   {.matrix = turn * Matrix::shift(-buried, -thickness / 2.f)});
    };
    lay(0, kind.height);
    both->set(*both, {0, 0, kind.width, kind.height}, 0, kind.height);
    lay(1, 2 * kind.height);
    const auto pictures = make<Sheet>(both, kind.width, kind.height);
    pictures->at(1)->trim(true);  // many burst at once: measured now, they are drawn faster then
    return make<KindPictures>(kind, pictures);
}

}  // namespace tamlings::battle
