#include "platform/draw/shape.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <cairo.h>
#include <cmath>

namespace platform {

Shape& Shape::clear() {
    brushes_.clear();
    figures_.clear();
    brush_ = -1;
    width_ = 0;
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
Shape& Shape::fill(Ref<const Bitmap> p, const Matrix& m) {
    brushes_.push_back({0, {}, std::move(p), m});
    brush_ = int(brushes_.size()) - 1;
    return *this;
}
Shape& Shape::noFill() {
    brush_ = -1;
    return *this;
}
Shape& Shape::line(float w, Color c, Cap cap) {
    width_ = w;
    ink_ = c;
    cap_ = cap;
    return *this;
}
Shape& Shape::add(Figure f) {
    f.brush = brush_;
    f.width = width_;
    f.ink = ink_;
    f.cap = cap_;
    if (f.kind == Figure::Path)
        for (Point p : f.points)
            f.box = &p == &f.points[0] ? Rect{p.x, p.y, 1e-3f, 1e-3f} : f.box.unite({p.x, p.y, 1e-3f, 1e-3f});
    float g = width_ / 2;
    box_ = box_.unite({f.box.x - g, f.box.y - g, f.box.w + 2 * g, f.box.h + 2 * g});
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
Shape& Shape::circle(float x, float y, float r) { return ellipse(x - r, y - r, 2 * r, 2 * r); }
Shape& Shape::ellipse(float x, float y, float w, float h) {
    return add({Figure::Ellipse, {x, y, w, h}, {}, {}});
}
Shape& Shape::path(std::vector<Point> p, bool closed) {
    return add({Figure::Path, {}, {}, std::move(p), closed});
}
Rect Shape::localBounds() const { return box_; }

static void setColor(cairo_t* c, Color k) {
    cairo_set_source_rgba(c, (k.argb >> 16 & 255) / 255., (k.argb >> 8 & 255) / 255., (k.argb & 255) / 255.,
                          (k.argb >> 24) / 255.);
}

void Shape::trace(cairo_t* c, const Figure& f) {
    cairo_new_path(c);
    const Rect& r = f.box;
    if (f.kind == Figure::Ellipse) {
        if (r.w <= 0 || r.h <= 0) return;
        cairo_save(c);
        cairo_translate(c, r.x + r.w / 2, r.y + r.h / 2);
        cairo_scale(c, r.w / 2, r.h / 2);
        cairo_arc(c, 0, 0, 1, 0, 2 * M_PI);
        cairo_restore(c);
        cairo_close_path(c);
    } else if (f.kind == Figure::Path) {
        for (Point p : f.points) cairo_line_to(c, p.x, p.y);
        if (f.closed) cairo_close_path(c);
    } else {
        const double most = std::max(0.f, std::min(r.w, r.h) / 2);
        auto corner = [&](float x, float y, float radius, float dx, float dy, int quarter) {
            const double k = std::min(double(radius), most);
            if (k > 0)
                cairo_arc(c, x + dx * k, y + dy * k, k, quarter * M_PI / 2, (quarter + 1) * M_PI / 2);
            else
                cairo_line_to(c, x, y);
        };
        corner(r.right(), r.y, f.radii.topRight, -1, 1, -1);
        corner(r.right(), r.bottom(), f.radii.bottomRight, -1, -1, 0);
        corner(r.x, r.bottom(), f.radii.bottomLeft, 1, -1, 1);
        corner(r.x, r.y, f.radii.topLeft, 1, 1, 2);
        cairo_close_path(c);
    }
}

// By the drawn form, also where it is drawn in a colour that nobody sees.
bool Shape::hitsLocal(Point p) const {
    if (!box_.has(p)) return false;
    static cairo_surface_t* none = cairo_image_surface_create(CAIRO_FORMAT_A8, 1, 1);
    static cairo_t* c = cairo_create(none);
    for (const Figure& f : figures_) {
        trace(c, f);
        if (f.brush >= 0 && cairo_in_fill(c, p.x, p.y)) return true;
        cairo_set_line_width(c, f.width);
        if (f.width > 0 && cairo_in_stroke(c, p.x, p.y)) return true;
    }
    return false;
}

Ref<Bitmap> Shape::raster(float sx, float sy, float& ox, float& oy) const {
    float l = std::floor(box_.x * sx) - 1, t = std::floor(box_.y * sy) - 1;
    int w = int(std::ceil(box_.right() * sx) - l) + 2, h = int(std::ceil(box_.bottom() * sy) - t) + 2;
    auto b = make<Bitmap>(w, h);
    auto* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(b->edit()),
                                                        CAIRO_FORMAT_ARGB32, w, h, b->stride() * 4);
    cairo_t* c = cairo_create(surface);
    cairo_translate(c, -l, -t);
    cairo_scale(c, sx, sy);
    for (auto& f : figures_) {
        trace(c, f);
        if (f.brush >= 0) {
            const Brush& br = brushes_[size_t(f.brush)];
            cairo_pattern_t* p = nullptr;
            cairo_surface_t* ps = nullptr;
            if (br.picture) {
                ps = cairo_image_surface_create_for_data(
                    reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(br.picture->pixels())),
                    CAIRO_FORMAT_ARGB32, br.picture->width(), br.picture->height(), br.picture->stride() * 4);
                p = cairo_pattern_create_for_surface(ps);
                cairo_pattern_set_extend(p, CAIRO_EXTEND_REPEAT);
                cairo_pattern_set_filter(p, CAIRO_FILTER_NEAREST);
                Matrix i = br.matrix.inverse();
                cairo_matrix_t cm;
                cairo_matrix_init(&cm, i.a, i.b, i.c, i.d, i.tx, i.ty);
                cairo_pattern_set_matrix(p, &cm);
            } else if (!br.gradient.stops.empty()) {
                auto& g = br.gradient;
                p = g.radial ? cairo_pattern_create_radial(g.from.x, g.from.y, 0, g.from.x, g.from.y,
                                                           std::hypot(g.to.x - g.from.x, g.to.y - g.from.y))
                             : cairo_pattern_create_linear(g.from.x, g.from.y, g.to.x, g.to.y);
                for (auto& s : g.stops)
                    cairo_pattern_add_color_stop_rgba(
                        p, s.at, (s.color.argb >> 16 & 255) / 255., (s.color.argb >> 8 & 255) / 255.,
                        (s.color.argb & 255) / 255., (s.color.argb >> 24) / 255.);
                if (g.repeat) cairo_pattern_set_extend(p, CAIRO_EXTEND_REPEAT);
                if (g.radial && g.squash > 0) {
                    cairo_matrix_t flat;
                    cairo_matrix_init(&flat, 1, 0, 0, 1 / g.squash, 0, g.from.y - g.from.y / g.squash);
                    cairo_pattern_set_matrix(p, &flat);
                }
            }
            if (p)
                cairo_set_source(c, p);
            else
                setColor(c, br.color);
            cairo_fill_preserve(c);
            if (p) cairo_pattern_destroy(p);
            if (ps) cairo_surface_destroy(ps);
        }
        if (f.width > 0) {
            cairo_set_line_width(c, f.width);
            cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
            cairo_set_line_cap(c, f.cap == Cap::Round  ? CAIRO_LINE_CAP_ROUND
                                  : f.cap == Cap::Butt ? CAIRO_LINE_CAP_BUTT
                                                       : CAIRO_LINE_CAP_SQUARE);
            setColor(c, f.ink);
            cairo_stroke(c);
        }
    }
    cairo_destroy(c);
    cairo_surface_flush(surface);
    cairo_surface_destroy(surface);
    ox = l;
    oy = t;
    return b;
}

void Shape::paint(Recorder& r) {
    if (figures_.empty()) return;
    const Matrix& m = r.matrix();
    float sx = std::hypot(m.a, m.b), sy = std::hypot(m.c, m.d);
    if (sx < 1e-3f || sy < 1e-3f) return;
    // Larger than any screen: from here on the picture is enlarged instead.
    sx = std::min(sx, 2048 / std::max(box_.w, 1.f));
    sy = std::min(sy, 2048 / std::max(box_.h, 1.f));
    // A kept raster serves while the size stays within a fifth; a resting shape gets its exact size.
    bool exact = cache_.sx == sx && cache_.sy == sy, near = cache_.picture && sx / cache_.sx < 1.2f &&
                                                            sx / cache_.sx > 0.8f && sy / cache_.sy < 1.2f &&
                                                            sy / cache_.sy > 0.8f;
    if (!exact && !near) {
        if (cache_.picture) r.keep(cache_.picture);  // it may be in this very frame, at another size
        cache_.sx = sx;
        cache_.sy = sy;
        cache_.picture = raster(sx, sy, cache_.ox, cache_.oy);
    }
    r.picture(*cache_.picture,
              {1 / cache_.sx, 0, 0, 1 / cache_.sy, cache_.ox / cache_.sx, cache_.oy / cache_.sy}, true, true);
}

}  // namespace platform
