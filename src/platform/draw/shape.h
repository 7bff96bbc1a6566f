#pragma once
#include "platform/draw/display.h"

struct _cairo;

namespace platform {

struct GradientStop {
    float at;
    Color color;
};
struct Gradient {
    bool radial = false;
    Point from, to;  // radial: centre, and a point on the rim
    std::vector<GradientStop> stops;
    bool repeat = false;
    float squash = 1;  // radial: height by width
    static Gradient linear(Point a, Point b, std::vector<GradientStop> s) {
        return {false, a, b, std::move(s)};
    }
    static Gradient around(Point c, float radius, std::vector<GradientStop> s, float squash = 1) {
        return {true, c, {c.x + radius, c.y}, std::move(s), false, squash};
    }
};
struct Corners {
    float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;
};
enum class Cap : uint8_t { Round, Butt, Square };

// Vector drawing: choose a fill and a line, then add figures. Kept as a bitmap until it changes.
class Shape : public DisplayObject {
public:
    Shape& clear();
    Shape& fill(Color c);
    Shape& fill(Gradient g);
    Shape& fill(Ref<const Bitmap> picture, const Matrix& m = {});
    Shape& noFill();
    Shape& line(float width, Color c, Cap cap = Cap::Round);  // 0: none
    Shape& rect(float x, float y, float w, float h);
    Shape& roundRect(float x, float y, float w, float h, float radius);
    Shape& roundRect(float x, float y, float w, float h, const Corners& radii);
    Shape& circle(float x, float y, float radius);
    Shape& ellipse(float x, float y, float w, float h);
    Shape& path(std::vector<Point> points, bool closed = false);
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
    bool hitsLocal(Point p) const override;

private:
    struct Brush {
        Color color;
        Gradient gradient;
        Ref<const Bitmap> picture;
        Matrix matrix;
    };
    struct Figure {
        enum Kind : uint8_t { RectKind, Ellipse, Path } kind;
        Rect box;
        Corners radii;
        std::vector<Point> points;
        bool closed = true;
        int brush = -1;
        float width = 0;
        Color ink;
        Cap cap = Cap::Round;
    };
    Shape& add(Figure f);
    static void trace(_cairo*, const Figure&);
    Ref<Bitmap> raster(float sx, float sy, float& ox, float& oy) const;
    std::vector<Brush> brushes_;
    std::vector<Figure> figures_;
    int brush_ = -1;
    float width_ = 0;
    Color ink_;
    Cap cap_ = Cap::Round;
    Rect box_{};
    struct {
        Ref<Bitmap> picture;
        float sx = 0, sy = 0, ox = 0, oy = 0;
    } cache_;
};

}  // namespace platform
