#include "platform/draw/shape.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <cairo.h>
#include <cmath>

namespace platform {

// Somewhere to lay a figure down without drawing it.
static cairo_t* paper() {
    static cairo_surface_t* none = cairo_image_surface_create(CAIRO_FORMAT_A8, 1, 1);
    static cairo_t* c = cairo_create(none);
    if (cairo_status(c) != CAIRO_STATUS_SUCCESS) {  // a broken number spoils it for good
        cairo_destroy(c);
        c = cairo_create(none);
    }
    return c;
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
Shape& Shape::fill(Color c) {
    brushes_.push_back({c, {}, {}, {}});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::fill(Gradient g) {
    brushes_.push_back({0, std::move(g), {}, {}});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::tiles(Ref<const Bitmap> p, const Matrix& m) {
    brushes_.push_back({0, {}, std::move(p), m});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::noFill() {
    brush_ = -1;
    return *this;
}
Shape& Shape::line(float w, Color c, Cap cap, Join join) {
    pen_ = {w, c, cap, join};
    return *this;
}
Shape& Shape::add(Figure f) {
    f.brush = brush_;
    f.pen = pen_;
    if (f.kind == Figure::Path)
        for (Point p : f.points)
            f.box = &p == &f.points[0] ? Rect{p.x, p.y, 1e-3f, 1e-3f} : f.box.unite({p.x, p.y, 1e-3f, 1e-3f});
    Rect all = f.box;
    if (f.pen.width > 0) {  // sharp corners and square ends reach further than half its width
        double x0, y0, x1, y1;
        trace(paper(), f);
        cairo_stroke_extents(paper(), &x0, &y0, &x1, &y1);
        all = all.unite({float(x0), float(y0), float(x1 - x0), float(y1 - y0)});
    }
    if (!(std::abs(all.x) + std::abs(all.y) + all.w + all.h < 1e7f)) return *this;  // from a broken number
    box_ = box_.unite(all);
    figures_.push_back(std::move(f));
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

// The figure's outline becomes the path of c, its pen the pen.
void Shape::trace(cairo_t* c, const Figure& f) {
    cairo_new_path(c);
    const Rect& r = f.box;
    if (f.kind == Figure::Ellipse && !r.empty()) {
        cairo_save(c);
        cairo_translate(c, r.x + r.w / 2, r.y + r.h / 2);
        cairo_scale(c, r.w / 2, r.h / 2);
        cairo_arc(c, 0, 0, 1, 0, 2 * M_PI);
        cairo_restore(c);
        cairo_close_path(c);
    } else if (f.kind == Figure::Path) {
        for (Point p : f.points) cairo_line_to(c, p.x, p.y);
        if (f.closed) cairo_close_path(c);
    } else if (f.kind == Figure::RectKind) {
        const float flat = f.radii.flat > 0 ? f.radii.flat : 1,
                    most = std::max(0.f, std::min(r.w, r.h / flat) / 2);
        const auto corner = [&](float x, float y, float radius, float dx, float dy, int quarter) {
            const float k = std::min(radius, most);
            if (!(k > 0)) return cairo_line_to(c, x, y);
            cairo_save(c);
            cairo_translate(c, x + dx * k, y + dy * k * flat);
            cairo_scale(c, k, k * flat);
            cairo_arc(c, 0, 0, 1, quarter * M_PI / 2, (quarter + 1) * M_PI / 2);
            cairo_restore(c);
        };
        corner(r.right(), r.y, f.radii.topRight, -1, 1, -1);
        corner(r.right(), r.bottom(), f.radii.bottomRight, -1, -1, 0);
        corner(r.x, r.bottom(), f.radii.bottomLeft, 1, -1, 1);
        corner(r.x, r.y, f.radii.topLeft, 1, 1, 2);
        cairo_close_path(c);
    }
    static constexpr cairo_line_cap_t caps[] = {CAIRO_LINE_CAP_ROUND, CAIRO_LINE_CAP_BUTT,
                                                CAIRO_LINE_CAP_SQUARE};
    static constexpr cairo_line_join_t joins[] = {CAIRO_LINE_JOIN_ROUND, CAIRO_LINE_JOIN_MITER,
                                                  CAIRO_LINE_JOIN_BEVEL};
    cairo_set_line_width(c, f.pen.width);
    cairo_set_line_cap(c, caps[int(f.pen.cap)]);
    cairo_set_line_join(c, joins[int(f.pen.join)]);
    cairo_set_miter_limit(c, 3);
}

// By the drawn form, also where it is drawn in a colour that nobody sees.
bool Shape::hitsLocal(Point p) const {
    if (!box_.has(p)) return false;
    for (const Figure& f : figures_) {
        trace(paper(), f);
        if (f.brush >= 0 && cairo_in_fill(paper(), p.x, p.y)) return true;
        if (f.pen.width > 0 && cairo_in_stroke(paper(), p.x, p.y)) return true;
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
cairo_pattern_t* Shape::pattern(const Brush& brush) {
    cairo_matrix_t m;
    if (const Bitmap* b = brush.picture.get()) {
        cairo_surface_t* s = cairo_image_surface_create_for_data(
            reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(b->pixels())), CAIRO_FORMAT_ARGB32,
            b->width(), b->height(), b->stride() * 4);
        cairo_pattern_t* p = cairo_pattern_create_for_surface(s);
        cairo_surface_destroy(s);
        cairo_pattern_set_extend(p, CAIRO_EXTEND_REPEAT);
        cairo_pattern_set_filter(p, CAIRO_FILTER_NEAREST);
        const Matrix i = brush.matrix.inverse();
        cairo_matrix_init(&m, i.a, i.b, i.c, i.d, i.tx, i.ty);
        cairo_pattern_set_matrix(p, &m);
        return p;
    }
    const Gradient& g = brush.gradient;
    if (g.stops.empty()) {
        const Channels c(brush.color);
        return cairo_pattern_create_rgba(c.r, c.g, c.b, c.a);
    }
    cairo_pattern_t* p = g.radial
                             ? cairo_pattern_create_radial(g.from.x, g.from.y, 0, g.from.x, g.from.y,
                                                           std::hypot(g.to.x - g.from.x, g.to.y - g.from.y))
                             : cairo_pattern_create_linear(g.from.x, g.from.y, g.to.x, g.to.y);
    for (const GradientStop& s : g.stops) {
        const Channels c(s.color);
        cairo_pattern_add_color_stop_rgba(p, s.at, c.r, c.g, c.b, c.a);
    }
    if (g.repeat) cairo_pattern_set_extend(p, CAIRO_EXTEND_REPEAT);
    if (g.radial && g.squash > 0) {
        cairo_matrix_init(&m, 1, 0, 0, 1 / g.squash, 0, g.from.y - g.from.y / g.squash);
        cairo_pattern_set_matrix(p, &m);
    }
    return p;
}

Ref<Bitmap> Shape::raster(float sx, float sy, float& left, float& top) const {
    left = std::floor(box_.x * sx) - 1;
    top = std::floor(box_.y * sy) - 1;
    auto b = make<Bitmap>(int(std::ceil(box_.right() * sx) - left) + 2,
                          int(std::ceil(box_.bottom() * sy) - top) + 2);
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(b->edit()), CAIRO_FORMAT_ARGB32,
                                            b->width(), b->height(), b->stride() * 4);
    cairo_t* c = cairo_create(surface);
    cairo_translate(c, -left, -top);
    cairo_scale(c, sx, sy);
    for (const Figure& f : figures_) {
        trace(c, f);
        if (f.brush >= 0) {
            cairo_pattern_t* p = pattern(brushes_[size_t(f.brush)]);
            cairo_set_source(c, p);
            cairo_pattern_destroy(p);
            cairo_fill_preserve(c);
        }
        if (f.pen.width > 0) {
            const Channels ink(f.pen.color);
            cairo_set_source_rgba(c, ink.r, ink.g, ink.b, ink.a);
            cairo_stroke(c);
        }
    }
    cairo_destroy(c);
    cairo_surface_destroy(surface);
    return b;
}

// Plain rectangles, as covers and bars are, need no picture of their own: they may change every frame.
bool Shape::paintPlainly(Recorder& r) const {
    for (const Figure& f : figures_) {
        const Corners& k = f.radii;
        if (f.kind != Figure::RectKind || f.pen.width > 0 || f.brush < 0 ||
            k.topLeft + k.topRight + k.bottomRight + k.bottomLeft > 0)
            return false;
        const Brush& b = brushes_[size_t(f.brush)];
        if (b.picture || !b.gradient.stops.empty()) return false;
    }
    for (const Figure& f : figures_) r.box(f.box, brushes_[size_t(f.brush)].color);
    return true;
}

void Shape::paint(Recorder& r) {
    if (figures_.empty() || paintPlainly(r)) return;
    const Matrix& m = r.matrix();
    float sx = std::hypot(m.a, m.b), sy = std::hypot(m.c, m.d);
    if (!(sx > 1e-3f && sy > 1e-3f)) return;
    // Larger than any screen: from here on the picture is enlarged instead.
    sx = std::min(sx, 2048 / std::max(box_.w, 1.f));
    sy = std::min(sy, 2048 / std::max(box_.h, 1.f));
    Cache& k = cache_;
    // While it grows or shrinks the picture that is there is stretched, up to a third; at rest it is sharp
    // again.
    const auto near = [](float now, float drawn) { return now < drawn * 1.33f && now > drawn * 0.75f; };
    const bool moves = k.picture && (k.lastX != sx || k.lastY != sy) && near(sx, k.sx) && near(sy, k.sy);
    k.lastX = sx;
    k.lastY = sy;
    if (!moves && (!k.picture || k.sx != sx || k.sy != sy)) {
        if (k.picture) r.keep(k.picture);  // it may be in this very frame, at another size
        k.sx = sx;
        k.sy = sy;
        k.picture = raster(sx, sy, k.left, k.top);
    }
    r.picture(*k.picture, {1 / k.sx, 0, 0, 1 / k.sy, k.left / k.sx, k.top / k.sy}, true, true);
}

}  // namespace platform
