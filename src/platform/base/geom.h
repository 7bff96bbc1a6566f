// Points, areas, matrices and colours, as everything that is drawn counts them.
#pragma once
#include <algorithm>
#include <cstdint>

namespace platform {

inline constexpr float degree = 3.14159265f / 180;  // in radians: std::cos(45 * degree)

struct Point {
    float x = 0, y = 0;
    Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    Point operator-(Point o) const { return {x - o.x, y - o.y}; }
};

struct Rect {
    float x = 0, y = 0, w = 0, h = 0;
    float right() const { return x + w; }
    float bottom() const { return y + h; }
    bool empty() const { return w <= 0 || h <= 0; }
    bool has(Point p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
    Rect unite(const Rect& other) const;
    Rect intersect(const Rect& other) const;
};

struct IRect {  // inside the platform; x1 and y1 are the first ones outside
    int x0 = 0, y0 = 0, x1 = 0, y1 = 0;
    int w() const { return x1 - x0; }
    int h() const { return y1 - y0; }
    bool empty() const { return x1 <= x0 || y1 <= y0; }
    IRect operator&(const IRect& o) const {
        return {x0 > o.x0 ? x0 : o.x0, y0 > o.y0 ? y0 : o.y0, x1 < o.x1 ? x1 : o.x1, y1 < o.y1 ? y1 : o.y1};
    }
    IRect operator|(const IRect& o) const {
        if (empty()) return o;
        if (o.empty()) return *this;
        return {x0 < o.x0 ? x0 : o.x0, y0 < o.y0 ? y0 : o.y0, x1 > o.x1 ? x1 : o.x1, y1 > o.y1 ? y1 : o.y1};
    }
    bool has(const IRect& o) const { return x0 <= o.x0 && y0 <= o.y0 && x1 >= o.x1 && y1 >= o.y1; }
    bool meets(const IRect& o) const { return x0 < o.x1 && y0 < o.y1 && x1 > o.x0 && y1 > o.y0; }
    bool operator==(const IRect&) const = default;
};

struct Area {  // whole pixels; the form the public interface takes
    int x = 0, y = 0, w = 0, h = 0;
    operator IRect() const { return {x, y, sum(x, w), sum(y, h)}; }

private:
    static int sum(int a, int b) {  // held within the range of an int, however absurd the numbers are
        const int64_t sum = int64_t(a) + b;
        if (sum > INT32_MAX) return INT32_MAX;
        return sum < INT32_MIN ? INT32_MIN : int(sum);
    }
};

struct Matrix {  // x' = a x + c y + tx,  y' = b x + d y + ty
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    static Matrix shift(float x, float y) { return {1, 0, 0, 1, x, y}; }
    static Matrix scale(float x, float y) { return {x, 0, 0, y, 0, 0}; }
    Matrix operator*(const Matrix& m) const {  // first m, then this
        return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
                b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
    }
    Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Rect operator*(const Rect& r) const;  // bounding box
    Matrix inverse() const;
    bool operator==(const Matrix&) const = default;
};

struct Color {  // straight 0xAARRGGBB
    uint32_t argb = 0;
    constexpr Color() = default;
    constexpr Color(uint32_t v) : argb(v) {}
    static constexpr Color rgb(uint32_t v, float alpha = 1) {
        return Color((v & 0xffffff) | (uint32_t(std::clamp(alpha, 0.f, 1.f) * 255 + 0.5f) << 24));
    }
    bool operator==(const Color&) const = default;
};

struct ColorTransform {  // per channel: value * mul + add (add in 0..255)
    float r = 1, g = 1, b = 1, a = 1, addR = 0, addG = 0, addB = 0, addA = 0;
    static ColorTransform tint(Color c, float amount);         // 0 as it is, 1 nothing but the colour
    ColorTransform operator*(const ColorTransform& in) const;  // first in, then this
    bool operator==(const ColorTransform&) const = default;
};

struct ColorMatrix {
    // A row for each of red, green, blue and alpha: its shares of all four, and what is added, in 0..255.
    float m[20] = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
};

enum class Blend : uint8_t { Normal, Add, Multiply, Screen, Overlay };

}  // namespace platform
