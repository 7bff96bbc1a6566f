#include "platform/base/geom.h"
#include <algorithm>

namespace platform {

Rect Rect::unite(const Rect& o) const {
    if (empty()) return o;
    if (o.empty()) return *this;
    float l = std::min(x, o.x), t = std::min(y, o.y);
    return {l, t, std::max(right(), o.right()) - l, std::max(bottom(), o.bottom()) - t};
}
Rect Rect::intersect(const Rect& o) const {
    float l = std::max(x, o.x), t = std::max(y, o.y);
    return {l, t, std::max(0.f, std::min(right(), o.right()) - l),
            std::max(0.f, std::min(bottom(), o.bottom()) - t)};
}
Rect Matrix::operator*(const Rect& r) const {
    Point p[4] = {*this * Point{r.x, r.y}, *this * Point{r.right(), r.y}, *this * Point{r.x, r.bottom()},
                  *this * Point{r.right(), r.bottom()}};
    float l = p[0].x, t = p[0].y, e = l, b = t;
    for (auto& q : p) {
        l = std::min(l, q.x);
        t = std::min(t, q.y);
        e = std::max(e, q.x);
        b = std::max(b, q.y);
    }
    return {l, t, e - l, b - t};
}
Matrix Matrix::inverse() const {
    float k = a * d - b * c;
    if (k == 0) return {0, 0, 0, 0, 0, 0};
    k = 1 / k;
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}
ColorTransform ColorTransform::tint(Color c, float amount) {
    const auto part = [&](int shift) { return float(c.argb >> shift & 255) * amount; };
    return {1 - amount, 1 - amount, 1 - amount, 1, part(16), part(8), part(0), 0};
}
ColorTransform ColorTransform::operator*(const ColorTransform& i) const {
    return {r * i.r,           g * i.g,           b * i.b,           a * i.a,
            r * i.addR + addR, g * i.addG + addG, b * i.addB + addB, a * i.addA + addA};
}

}  // namespace platform
