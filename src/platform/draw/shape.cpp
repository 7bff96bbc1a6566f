/*
 * Collects figures, and has cairo measure them, test a point against them and draw them. Choosing
 * a fill or a line affects only figures added later, as each takes the index of its brush and a
 * copy of the pen. Adding one widens the common box, on which hit test, bounds and picture size
 * rely, and drops the cached picture. Painting hands plain rectangles straight to the recorder;
 * all else is drawn into one bitmap, cached with its scale. trace() must come before cairo
 * measures, tests or draws, for it leaves path and pen on the sheet.
 */
#include "platform/draw/shape.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <cairo.h>
#include <cmath>

namespace platform {

// For measuring a figure without drawing it.
static cairo_t* paper() {
    // One sheet serves all shapes and keeps the path and pen of the last trace(), so trace right
    // before asking it anything.
    static cairo_surface_t* none = cairo_image_surface_create(CAIRO_FORMAT_A8, 1, 1);
    static cairo_t* sheet = cairo_create(none);
    if (cairo_status(sheet) != CAIRO_STATUS_SUCCESS) {  // a broken number spoils it for good
        cairo_destroy(sheet);
        sheet = cairo_create(none);
    }
    return sheet;
}

Shape& Shape::clear() {
    brushes_.clear();
    figures_.clear();
    brush_ = -1;
    pen_ = {};
    box_ = {};
    cache_ = {};
    return *this;
}
Shape& Shape::fill(Color color) {
    // A new entry each time, even for the same colour: figures added before refer to brushes_ by
    // index, so entries keep their place until clear().
    brushes_.push_back({color, {}, {}, {}});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::fill(Gradient gradient) {
    brushes_.push_back({0, std::move(gradient), {}, {}});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::tiles(Ref<const Bitmap> picture, const Matrix& matrix) {
    brushes_.push_back({0, {}, std::move(picture), matrix});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::noFill() {
    brush_ = -1;
    return *this;
}
Shape& Shape::line(float width, Color color, Cap cap, Join join) {
    pen_ = {width, color, cap, join};
    return *this;
}
Shape& Shape::add(Figure figure) {
    figure.brush = brush_;
    figure.pen = pen_;
    for (Point point : figure.points) figure.box = figure.box.unite({point.x, point.y, 1e-3f, 1e-3f});
    Rect all = figure.box;
    if (figure.pen.width > 0) {  // sharp corners and square ends reach further than half its width
        double x0, y0, x1, y1;
        trace(paper(), figure);
        cairo_stroke_extents(paper(), &x0, &y0, &x1, &y1);
        all = all.unite({float(x0), float(y0), float(x1 - x0), float(y1 - y0)});
    }
    // Written as a negated "less than" so that a NaN, which fails any such test, is turned away as
    // well. The figure is then not added, and the box and the cached picture stay as they were.
    if (!(std::abs(all.x) + std::abs(all.y) + all.w + all.h < 1e7f)) return *this;  // from a broken number
    box_ = box_.unite(all);
    figures_.push_back(std::move(figure));
    cache_ = {};
    return *this;
}
Shape& Shape::rect(float x, float y, float w, float h) { return roundRect(x, y, w, h, Corners{}); }
Shape& Shape::roundRect(float x, float y, float w, float h, float r) {
    return roundRect(x, y, w, h, {r, r, r, r});
}
Shape& Shape::roundRect(float x, float y, float w, float h, const Corners& r) {
    return add({Figure::RectKind, {x, y, w, h}, r, {}});
}
// The corners become one radius and a ratio: rx 10 and ry 5 give radius 10 with flat 0.5, from
// which trace() gets the height of 5 back. An rx of 0 must not be divided by.
Shape& Shape::roundRect(float x, float y, float w, float h, float rx, float ry) {
    return roundRect(x, y, w, h, {rx, rx, rx, rx, rx > 0 ? ry / rx : 1});
}
Shape& Shape::circle(float x, float y, float r) { return ellipse(x - r, y - r, 2 * r, 2 * r); }
Shape& Shape::ellipse(float x, float y, float w, float h) {
    return add({Figure::Ellipse, {x, y, w, h}, {}, {}});
}
Shape& Shape::path(std::vector<Point> p, bool closed) {
    return add({Figure::Path, {}, {}, std::move(p), closed});
}
Rect Shape::localBounds() const { return box_; }

// Makes the figure's outline the sheet's path, and sets its pen.
void Shape::trace(cairo_t* sheet, const Figure& figure) {
    cairo_new_path(sheet);
    const Rect& box = figure.box;
    if (figure.kind == Figure::Ellipse && !box.empty()) {
        // The arc is a unit circle under a stretched matrix. That matrix is taken back before
        // anything is stroked, or the pen would be stretched with it.
        cairo_save(sheet);
        cairo_translate(sheet, box.x + box.w / 2, box.y + box.h / 2);
        cairo_scale(sheet, box.w / 2, box.h / 2);
        cairo_arc(sheet, 0, 0, 1, 0, 2 * M_PI);
        cairo_restore(sheet);
        cairo_close_path(sheet);
    } else if (figure.kind == Figure::Path) {
        for (Point p : figure.points) cairo_line_to(sheet, p.x, p.y);
        if (figure.closed) cairo_close_path(sheet);
    } else if (figure.kind == Figure::RectKind) {
        const float flat = figure.radii.flat > 0 ? figure.radii.flat : 1;
        // No corner gets more than half the width or half the height. A box of 100 by 8 with flat
        // 0.5 allows min(100, 16) / 2 = 8, so a radius of 10 becomes 8 wide and 4 high.
        const float most = std::max(0.f, std::min(box.w, box.h / flat) / 2);
        // Each corner is a quarter circle about a centre moved inwards by dx and dy, starting at
        // quarter times 90 degrees. The four calls go clockwise from the top right, and cairo
        // joins one arc to the next with a straight line, which makes the sides.
        const auto corner = [&](float x, float y, float radius, float dx, float dy, int quarter) {
            const float own = std::min(radius, most);
            if (!(own > 0)) return cairo_line_to(sheet, x, y);
            cairo_save(sheet);
            cairo_translate(sheet, x + dx * own, y + dy * own * flat);
            cairo_scale(sheet, own, own * flat);
            cairo_arc(sheet, 0, 0, 1, quarter * M_PI / 2, (quarter + 1) * M_PI / 2);
            cairo_restore(sheet);
        };
        corner(box.right(), box.y, figure.radii.topRight, -1, 1, -1);
        corner(box.right(), box.bottom(), figure.radii.bottomRight, -1, -1, 0);
        corner(box.x, box.bottom(), figure.radii.bottomLeft, 1, -1, 1);
        corner(box.x, box.y, figure.radii.topLeft, 1, 1, 2);
        cairo_close_path(sheet);
    }
    // Indexed by Cap, and the next table by Join, so the order must match the enums.
    static constexpr cairo_line_cap_t caps[] = {CAIRO_LINE_CAP_ROUND, CAIRO_LINE_CAP_BUTT,
                                                CAIRO_LINE_CAP_SQUARE};
    static constexpr cairo_line_join_t joins[] = {CAIRO_LINE_JOIN_ROUND, CAIRO_LINE_JOIN_MITER,
                                                  CAIRO_LINE_JOIN_BEVEL};
    cairo_set_line_width(sheet, figure.pen.width);
    cairo_set_line_cap(sheet, caps[int(figure.pen.cap)]);
    cairo_set_line_join(sheet, joins[int(figure.pen.join)]);
    cairo_set_miter_limit(sheet, 3);
}

// Counts what is drawn, also in a transparent colour.
bool Shape::hitsLocal(Point point) const {
    if (!box_.has(point)) return false;
    for (const Figure& figure : figures_) {
        trace(paper(), figure);
        if (figure.brush >= 0 && cairo_in_fill(paper(), point.x, point.y)) return true;
        if (figure.pen.width > 0 && cairo_in_stroke(paper(), point.x, point.y)) return true;
    }
    return false;
}

struct Channels {
    double r, g, b, a;
    Channels(Color c)
        : r((c.argb >> 16 & 255) / 255.),
          g((c.argb >> 8 & 255) / 255.),
          b((c.argb & 255) / 255.),
          a((c.argb >> 24) / 255.) {}
};
// A picture goes before a gradient, and a gradient before the colour. The caller owns the result
// and must destroy it.
cairo_pattern_t* Shape::pattern(const Brush& brush) {
    cairo_matrix_t matrix;
    if (const Bitmap* picture = brush.picture.get()) {
        // The surface uses the bitmap's pixels in place and does not copy them, so the bitmap must
        // outlive the pattern; the brush holds a reference to it.
        cairo_surface_t* surface = cairo_image_surface_create_for_data(
            reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(picture->pixels())), CAIRO_FORMAT_ARGB32,
            picture->width(), picture->height(), picture->stride() * 4);
        cairo_pattern_t* made = cairo_pattern_create_for_surface(surface);
        cairo_surface_destroy(surface);
        cairo_pattern_set_extend(made, CAIRO_EXTEND_REPEAT);
        cairo_pattern_set_filter(made, CAIRO_FILTER_NEAREST);
        const Matrix back = brush.matrix.inverse();
        cairo_matrix_init(&matrix, back.a, back.b, back.c, back.d, back.tx, back.ty);
        cairo_pattern_set_matrix(made, &matrix);
        return made;
    }
    const Gradient& gradient = brush.gradient;
    if (gradient.stops.empty()) {
        const Channels part(brush.color);
        return cairo_pattern_create_rgba(part.r, part.g, part.b, part.a);
    }
    const Point from = gradient.from, to = gradient.to;
    const double radius = std::hypot(to.x - from.x, to.y - from.y);
    cairo_pattern_t* made = gradient.radial
                                ? cairo_pattern_create_radial(from.x, from.y, 0, from.x, from.y, radius)
                                : cairo_pattern_create_linear(from.x, from.y, to.x, to.y);
    for (const GradientStop& stop : gradient.stops) {
        const Channels part(stop.color);
        cairo_pattern_add_color_stop_rgba(made, stop.at, part.r, part.g, part.b, part.a);
    }
    if (gradient.repeat) cairo_pattern_set_extend(made, CAIRO_EXTEND_REPEAT);
    if (gradient.radial && gradient.squash > 0) {
        // Stretches heights about the centre, which itself stays put. With the centre at y 100 and
        // squash 0.5, y 120 is looked up at 120 / 0.5 + 100 - 200 = 140, so the colour for a
        // distance of 40 appears at 20.
        cairo_matrix_init(&matrix, 1, 0, 0, 1 / gradient.squash, 0,
                          gradient.from.y - gradient.from.y / gradient.squash);
        cairo_pattern_set_matrix(made, &matrix);
    }
    return made;
}

// left and top receive where the first pixel lies, in scaled units. A margin is left all around
// for soft edges: a box from 0.5 to 10.2 at scale 1 gives left -1 and a width of 11 + 1 + 2 = 14.
Ref<Bitmap> Shape::raster(float scaleX, float scaleY, float& left, float& top) const {
    left = std::floor(box_.x * scaleX) - 1;
    top = std::floor(box_.y * scaleY) - 1;
    auto bitmap = make<Bitmap>(int(std::ceil(box_.right() * scaleX) - left) + 2,
                               int(std::ceil(box_.bottom() * scaleY) - top) + 2);
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(bitmap->edit()), CAIRO_FORMAT_ARGB32, bitmap->width(),
        bitmap->height(), bitmap->stride() * 4);
    cairo_t* sheet = cairo_create(surface);
    cairo_translate(sheet, -left, -top);
    cairo_scale(sheet, scaleX, scaleY);
    for (const Figure& figure : figures_) {
        trace(sheet, figure);
        if (figure.brush >= 0) {
            cairo_pattern_t* brush = pattern(brushes_[size_t(figure.brush)]);
            cairo_set_source(sheet, brush);
            cairo_pattern_destroy(brush);
            cairo_fill_preserve(sheet);
        }
        if (figure.pen.width > 0) {
            const Channels ink(figure.pen.color);
            cairo_set_source_rgba(sheet, ink.r, ink.g, ink.b, ink.a);
            cairo_stroke(sheet);
        }
    }
    cairo_destroy(sheet);
    cairo_surface_destroy(surface);
    return bitmap;
}

// Plain rectangles, as covers and bars are, need no picture of their own: they may change every frame.
bool Shape::paintPlainly(Recorder& recorder) const {
    // All figures are checked before one is recorded: after a false, paint() draws the whole shape
    // as a picture, and boxes recorded already would be drawn twice.
    for (const Figure& figure : figures_) {
        const Corners& radii = figure.radii;
        if (figure.kind != Figure::RectKind || figure.pen.width > 0 || figure.brush < 0 ||
            radii.topLeft + radii.topRight + radii.bottomRight + radii.bottomLeft > 0)
            return false;
        const Brush& brush = brushes_[size_t(figure.brush)];
        if (brush.picture || !brush.gradient.stops.empty()) return false;
    }
    for (const Figure& figure : figures_) recorder.box(figure.box, brushes_[size_t(figure.brush)].color);
    return true;
}

void Shape::paint(Recorder& recorder) {
    if (figures_.empty() || paintPlainly(recorder)) return;
    const Matrix& matrix = recorder.matrix();
    float scaleX = std::hypot(matrix.a, matrix.b), scaleY = std::hypot(matrix.c, matrix.d);
    if (!(scaleX > 1e-3f && scaleY > 1e-3f)) return;
    // Larger than any screen: from here on the picture is enlarged instead.
    scaleX = std::min(scaleX, 2048 / std::max(box_.w, 1.f));
    scaleY = std::min(scaleY, 2048 / std::max(box_.h, 1.f));
    Cache& cache = cache_;
    // While it grows or shrinks the picture that is there is stretched, up to a third; at rest it is sharp
    // again.
    const auto near = [](float now, float drawn) { return now < drawn * 1.33f && now > drawn * 0.75f; };
    // Drawn at 1 and now at 1.1, the old picture is stretched. If the next frame is at 1.1 too,
    // the scale equals lastX, nothing moves, and it is drawn anew at 1.1. A jump to 1.4 is out of
    // range and redraws at once.
    const bool moves = cache.picture && (cache.lastX != scaleX || cache.lastY != scaleY) &&
                       near(scaleX, cache.sx) && near(scaleY, cache.sy);
    cache.lastX = scaleX;
    cache.lastY = scaleY;
    if (!moves && (!cache.picture || cache.sx != scaleX || cache.sy != scaleY)) {
        if (cache.picture) recorder.keep(cache.picture);  // it may be in this very frame, at another size
        cache.sx = scaleX;
        cache.sy = scaleY;
        cache.picture = raster(scaleX, scaleY, cache.left, cache.top);
    }
    // Undoes the scale the picture was drawn at: with sx 2 and left -1 its first pixel lies at
    // -0.5 in the shape's own coordinates, and each pixel is half a unit wide.
    recorder.picture(*cache.picture,
                     {1 / cache.sx, 0, 0, 1 / cache.sy, cache.left / cache.sx, cache.top / cache.sy}, true,
                     true);
}

}  // namespace platform
