// Vector drawing: forms in colours, gradients and patterns.
#pragma once
#include "platform/draw/display.h"

struct _cairo;
struct _cairo_pattern;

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
    float squash = 1;  // radial: its height by its width
    static Gradient linear(Point from, Point to, std::vector<GradientStop> stops) {
        return {false, from, to, std::move(stops)};
    }
    static Gradient around(Point center, float radius, std::vector<GradientStop> stops, float squash = 1) {
        return {true, center, {center.x + radius, center.y}, std::move(stops), false, squash};
    }
};
struct Corners {
    float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;
    float flat = 1;  // their height by their width
};
enum class Cap : uint8_t { Round, Butt, Square };
enum class Join : uint8_t { Round, Miter, Bevel };

// Choose a fill and a line, then add figures: shape->fill(blue).line(2, white).circle(40, 40, 30);
// To change it, clear() and draw anew. The pointer hits what is drawn, not its box.
class Shape : public DisplayObject {
public:
    Shape& clear();
    Shape& fill(Color color);
    Shape& fill(Gradient gradient);
    Shape& tiles(Ref<const Bitmap> picture, const Matrix& matrix = {});  // fills with it, again and again
    Shape& noFill();
    Shape& line(float width, Color color, Cap cap = Cap::Round, Join join = Join::Round);  // 0: none
    Shape& rect(float x, float y, float w, float h);
    Shape& roundRect(float x, float y, float w, float h, float radius);
    Shape& roundRect(float x, float y, float w, float h, float radiusX, float radiusY);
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
    struct Pen {
        float width = 0;
        Color color;
        Cap cap = Cap::Round;
        Join join = Join::Round;
    };
    struct Figure {
        enum Kind : uint8_t { RectKind, Ellipse, Path } kind;
        Rect box;
        Corners radii;
        std::vector<Point> points;
        bool closed = true;
        int brush = -1;
        Pen pen;
    };
    Shape& add(Figure figure);
    static void trace(_cairo*, const Figure&);
    static _cairo_pattern* pattern(const Brush&);
    bool paintPlainly(Recorder&) const;
    Ref<Bitmap> raster(float scaleX, float scaleY, float& left, float& top) const;
    std::vector<Brush> brushes_;
    std::vector<Figure> figures_;
    int brush_ = -1;
    Pen pen_;
    Rect box_{};
    struct Cache {
        Ref<Bitmap> picture;
        float sx = 0, sy = 0, left = 0, top = 0;
        float lastX = 0, lastY = 0;  // the scale of the last frame
    } cache_;
};

}  // namespace platform
