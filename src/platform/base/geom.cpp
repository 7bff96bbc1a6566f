#include "platform/base/geom.h"
#include <algorithm>

namespace platform {

Rect Rect::unite(const Rect& other) const {
    if (empty()) return other;
    if (other.empty()) return *this;
    float left = std::min(x, other.x), top = std::min(y, other.y);
    return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
}
Rect Rect::intersect(const Rect& other) const {
    float left = std::max(x, other.x), top = std::max(y, other.y);
    return {left, top, std::max(0.f, std::min(right(), other.right()) - left),
            std::max(0.f, std::min(bottom(), other.bottom()) - top)};
}
Rect Matrix::operator*(const Rect& rect) const {
    Point corners[4] = {*this * Point{rect.x, rect.y}, *this * Point{rect.right(), rect.y},
                        *this * Point{rect.x, rect.bottom()}, *this * Point{rect.right(), rect.bottom()}};
    float left = corners[0].x, top = corners[0].y, right = left, bottom = top;
    for (auto& corner : corners) {
        left = std::min(left, corner.x);
        top = std::min(top, corner.y);
        right = std::max(right, corner.x);
        bottom = std::max(bottom, corner.y);
    }
    return {left, top, right - left, bottom - top};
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
ColorTransform ColorTransform::operator*(const ColorTransform& in) const {
    return {r * in.r,           g * in.g,           b * in.b,           a * in.a,
            r * in.addR + addR, g * in.addG + addG, b * in.addB + addB, a * in.addA + addA};
}

}  // namespace platform
