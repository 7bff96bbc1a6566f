/*
 * Turns a share of time into a share of the way from one In formula per family. Out is that
 * formula mirrored in time and value, and InOut joins a half-size In to a half-size Out.
 */
#include "platform/motion/ease.h"
#include <cmath>

namespace platform {

namespace {

enum Family { Sine, Quad, Circular, Quart, Strong, Expo, Back, Elastic, Bounce };

// The In curve of a family, from which the others are made. Back swings wider and Elastic longer where it
// serves both halves of an InOut curve.
double in(Family family, double t, bool both) {
    switch (family) {
        case Sine:
            return 1 - std::cos(t * M_PI / 2);
        case Quad:
            return t * t;
        case Circular:
            return 1 - std::sqrt(1 - t * t);
        case Quart:
            return t * t * t * t;
        case Strong:
            return t * t * t * t * t;
        case Expo:
            // At t = 0 this is 2^-10, not 0; the early returns in ease() make the ends exact.
            return std::pow(2, 10 * (t - 1));
        case Back: {
            const double s = both ? 1.70158 * 1.525 : 1.70158;
            return t * t * ((s + 1) * t - s);
        }
        case Elastic: {
            const double period = both ? 0.45 : 0.3;
            if (t <= 0) return 0;
            return -std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * M_PI / period);
        }
        case Bounce: {
            double u = 1 - t;
            const double lands[] = {0, 1.5, 2.25, 2.625}, heights[] = {0, 0.75, 0.9375, 0.984375};
            // At t = 0.5, u = 0.5 lies past 1 / 2.75 only, so leap is 1 and the result is 1 -
            // (0.0156 + 0.75) = 0.234.
            const int leap = (u >= 1 / 2.75) + (u >= 2 / 2.75) + (u >= 2.5 / 2.75);
            u -= lands[leap] / 2.75;
            return 1 - (7.5625 * u * u + heights[leap]);
        }
    }
    return t;
}

}  // namespace

float ease(Ease curve, float time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (curve == Ease::Linear) return time;
    // Relies on Ease listing In, Out, InOut per family, in the order of Family: ElasticOut is 23,
    // so 22 / 3 = 7 is Elastic and 22 % 3 = 1 is Out.
    const Family family = Family((int(curve) - 1) / 3);
    const int way = (int(curve) - 1) % 3;
    const double t = double(time);
    if (way == 0) return float(in(family, t, false));
    if (way == 1) return float(1 - in(family, 1 - t, false));
    return float(t < 0.5 ? in(family, 2 * t, true) / 2 : 1 - in(family, 2 - 2 * t, true) / 2);
}

}  // namespace platform
