/*
 * Turns a tree of display objects into a flat list of draw commands. object() walks the tree with
 * matrix, clip and colour in state_, leaves append commands that refer to sources_ and colors_ by
 * index, and group() wraps what was added since a given position if it shares an alpha, a blend or
 * a mask. finish() then links the layers, works out the tints and hashes the commands, which must
 * happen before they are drawn. Masks and filters go through still(), which draws a stretch of
 * commands into a picture and keeps it across frames under a key made from their hashes.
 */
#include "platform/draw/render.h"
#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace platform {

static bool plain(const ColorTransform& color) {
    static constexpr ColorTransform none;
    return std::memcmp(&color, &none, sizeof color) == 0;
}

Ref<Bitmap> Recorder::canvas(int width, int height) {
    for (size_t i = 0; i < spare_.size(); ++i)
        if (spare_[i]->width() == width && spare_[i]->height() == height) {
            const Ref<Bitmap> found = spare_[i];
            spare_.erase(spare_.begin() + ptrdiff_t(i));
            found->clear();
            return found;
        }
    return make<Bitmap>(width, height);
}

// Starts a new frame. The last list stays in before, but its indices into sources_, colors_ and
// tints_ mean nothing from here on; its boxes and hashes still do.
void Recorder::reset(IRect view) {
    before.swap(commands);
    commands.clear();
    sources_.clear();
    colors_.clear();
    tints_.clear();
    kept_.clear();
    for (auto still = stills_.begin(); still != stills_.end();) {
        // Use sets the age back to 0, so a still goes on the fifth reset in a row without use.
        ++still->second.age;
        if (still->second.age <= 4) {  // an object that blinks needs it again soon
            ++still;
            continue;
        }
        const auto& picture = still->second.picture;
        // Two stills may share one picture.
        const bool known = std::find(spare_.begin(), spare_.end(), picture) != spare_.end();
        if (picture && picture->width() * picture->height() > 500'000 && spare_.size() < 2 && !known)
            spare_.push_back(picture);
        still = stills_.erase(still);
    }
    state_ = {{}, view, -1};
}

// ---- what objects paint ------------------------------------------------------------------------

void Recorder::leaf(IRect box) {  // for the source that was placed last
    DrawCommand& command = commands.emplace_back();
    command.box = box;
    command.color = state_.color;
    command.source = int(sources_.size()) - 1;
}
void Recorder::leaf(const Source& source) {
    const IRect box = source.box & state_.clip;
    if (box.empty()) return;
    sources_.push_back(source);
    leaf(box);
}
void Recorder::part(const Bitmap& bitmap, IRect area, const Matrix& local, bool smooth, bool snap) {
    leaf(place(bitmap, area, state_.matrix * local, smooth && !rough, snap));
}
void Recorder::picture(const Bitmap& bitmap, const Matrix& local, bool smooth, bool snap) {
    if (!Bitmap::useFiner) bitmap.forgetFiner();
    Matrix matrix = state_.matrix * local;
    // The short way for nearly all pictures: neither scaled nor turned, at whole pixels.
    if (matrix.a == 1 && matrix.b == 0 && matrix.c == 0 && matrix.d == 1 && (snap || !smooth)) {
        const int x = down(matrix.tx + 0.5f), y = down(matrix.ty + 0.5f);
        const IRect box = state_.clip & IRect{x, y, x + bitmap.width(), y + bitmap.height()};
        if (box.empty()) return;
        Source& source = sources_.emplace_back();
        source.px = bitmap.pixels();
        source.stride = bitmap.stride();
        source.w = bitmap.width();
        source.h = bitmap.height();
        source.trim = bitmap.trim();
        source.box = box;
        source.x0 = x;
        source.y0 = y;
        // The position counts too: a picture larger than the clip can move while its box stays the
        // same.
        source.hash = mix(scatter(bitmap.content()), x, y);
        return leaf(box);
    }
    const Bitmap* from = &bitmap;
    const auto take = [&](const Bitmap& other) {
        // Keeps the same place on the target: a copy of half the width gets its x scale doubled.
        // This needs the old size, so from changes last.
        matrix = matrix * Matrix::scale(float(from->width()) / float(other.width()),
                                        float(from->height()) / float(other.height()));
        from = &other;
    };
    // How much larger the area gets. A size of 0.05 becomes 0.2 and then 0.8, so such a picture is
    // halved twice unless it gets too small.
    float size = std::abs(matrix.a * matrix.d - matrix.b * matrix.c);
    if (const Bitmap* finer = smooth && !rough && size > 1.05f ? bitmap.finer() : nullptr) take(*finer);
    if (smooth)  // much smaller: from a halved copy, or it would flicker
        for (; size < 0.3f && from->width() > 8 && from->height() > 8; size *= 4) take(from->half());
    leaf(place(*from, {0, 0, from->width(), from->height()}, matrix, smooth && !rough, snap));
}
// An upright rectangle becomes a Fill, a turned one needs a source. The colour transform of a Fill
// waits for finish().
void Recorder::box(Rect rect, Color color) {
    const Matrix& matrix = state_.matrix;
    if (matrix.b != 0 || matrix.c != 0) return leaf(place(rect, color, matrix));
    DrawCommand command;
    command.op = DrawCommand::Fill;
    command.fill = premul(color);
    command.box = nearest(matrix * rect) & state_.clip;
    command.color = state_.color;
    if (!command.box.empty() && command.fill) commands.push_back(command);
}

// ---- objects -----------------------------------------------------------------------------------

void Recorder::tree(DisplayObject& object, const Matrix& matrix, const ColorTransform& color, Blend blend) {
    state_.matrix = matrix;
    if (!plain(color)) {
        state_.color = int(colors_.size());
        colors_.push_back(color);
    }
    const size_t first = commands.size();
    // Goes past object(), so the root's own placement, alpha, mask and visible flag are not looked
    // at here: matrix, color and blend stand in for them.
    content(object, matrix);
    group(first, 1, blend, -1);
}
// Filters grow with the parent's scale but not with the object's own: under a parent scaled by 2,
// an object scaled by 3 has its blur scaled by 2.
void Recorder::content(DisplayObject& object, const Matrix& parent) {
    if (object.filters.empty())
        object.paint(*this);
    else
        filtered(object, std::hypot(parent.a, parent.b), std::hypot(parent.c, parent.d));
}

// An object with masks_ above 0 serves as a mask and isn't drawn for itself; masked() sets that
// count aside while it records the shape.
void Recorder::object(DisplayObject& object) {
    if (!object.visible || object.alpha <= 0 || object.masks_ > 0) return;
    if (object.rotation > 180 || object.rotation < -180)
        object.rotation = std::remainder(object.rotation, 360.f);
    const State saved = state_;
    int mask = -1, window = -1;
    // Comes before the matrix changes, as masked() works from the parent's. It may narrow
    // state_.clip, which going back to saved undoes below.
    if (object.mask && !masked(object, mask)) return;
    state_.matrix = saved.matrix * object.matrix();
    // The window stays put and what is in it scrolls, so the clip is taken before the shift.
    if (object.clipped) {
        const Rect frame{0, 0, object.scroll.w, object.scroll.h};
        if (state_.matrix.b == 0 && state_.matrix.c == 0)
            state_.clip = state_.clip & nearest(state_.matrix * frame);
        else {  // turned: the window's own edges cut, not its bounding box
            window = int(sources_.size());
            sources_.push_back(place(frame, 0xffffffff, state_.matrix));
            state_.clip = state_.clip & sources_.back().box;
        }
        state_.matrix = state_.matrix * Matrix::shift(-object.scroll.x, -object.scroll.y);
    }
    if (!plain(object.color)) {
        colors_.push_back(state_.color < 0 ? object.color : colors_[size_t(state_.color)] * object.color);
        state_.color = int(colors_.size()) - 1;
    }
    const size_t first = commands.size();
    if (!state_.clip.empty()) content(object, saved.matrix);
    state_ = saved;
    if (commands.size() == first) return;
    // The window goes first, in a group of its own, because a command holds a single mask.
    if (window >= 0) group(first, 1, Blend::Normal, window);
    if (object.alpha < 1 || object.blend != Blend::Normal || mask >= 0)
        group(first, std::min(object.alpha, 1.f), object.blend, mask);
}

// All that was recorded since first counts as one picture.
void Recorder::group(size_t first, float alpha, Blend blend, int mask) {
    const size_t count = commands.size() - first;
    if (count == 0 || (alpha >= 1 && blend == Blend::Normal && mask < 0)) return;
    // Half transparent boxes that overlap would show through each other, so they need a layer;
    // separate ones can take the alpha one by one. The limit keeps the comparison to 496 pairs at
    // most.
    bool apart = count <= 32;  // what does not lie over each other needs no layer
    for (size_t i = first; apart && i < commands.size(); ++i) {
        apart = commands[i].op <= DrawCommand::Fill && (mask < 0 || commands[i].mask < 0);
        for (size_t j = first; apart && j < i; ++j) apart = (commands[i].box & commands[j].box).empty();
    }
    if (mask >= 0) {
        for (size_t i = first; i < commands.size(); ++i)
            commands[i].box = commands[i].box & sources_[size_t(mask)].box;
        // A Push always goes with its Pop: both have the same box.
        const auto hidden = [](const DrawCommand& command) { return command.box.empty(); };
        commands.erase(std::remove_if(commands.begin() + ptrdiff_t(first), commands.end(), hidden),
                       commands.end());
        if (commands.size() == first) return;
    }
    if (apart) {
        for (size_t i = first; i < commands.size(); ++i) {
            DrawCommand& command = commands[i];
            command.alpha *= alpha;
            if (blend != Blend::Normal) command.blend = blend;
            if (mask >= 0) command.mask = mask;
        }
        return;
    }
    DrawCommand push, pop;
    // Push starts from a copy of what is below, so blends inside the group still see it. PushAlone
    // starts empty, as the group is to be blended as one picture.
    push.op = blend == Blend::Normal ? DrawCommand::Push : DrawCommand::PushAlone;
    push.box = extent(first);
    pop.op = DrawCommand::Pop;
    pop.box = push.box;
    pop.alpha = alpha;
    pop.blend = blend;
    pop.mask = mask;
    // The commands behind it move by one, which no index notices: match is set later, in finish().
    commands.insert(commands.begin() + ptrdiff_t(first), push);
    commands.push_back(pop);
}

// False if the mask shows nothing. An upright, solid rectangle only narrows the clip.
bool Recorder::masked(DisplayObject& target, int& mask) {
    const State saved = state_;
    const size_t first = commands.size();
    const Ref<DisplayObject> keep = target.mask.get();
    target.mask = nullptr;  // it may hold the target itself
    DisplayObject& shape = *keep;
    const int others = std::exchange(shape.masks_, 0);
    state_.color = -1;
    // Without a parent the shape lies in the target's own coordinates and scrolls with its
    // content. If both have the same parent, the matrix fits already.
    if (!shape.parent_) {
        state_.matrix = state_.matrix * target.matrix();
        if (target.clipped) state_.matrix = state_.matrix * Matrix::shift(-target.scroll.x, -target.scroll.y);
    } else if (shape.parent_ != target.parent_) {  // placed elsewhere: go through common ground
        const Matrix up = target.parent_ ? target.parent_->worldMatrix() : Matrix{};
        state_.matrix = state_.matrix * up.inverse() * shape.parent_->worldMatrix();
    }
    // A mask counts even when it is not shown, and without its glow.
    const bool visible = std::exchange(shape.visible, true);
    auto filters = std::exchange(shape.filters, {});
    object(shape);
    shape.visible = visible;
    shape.filters = std::move(filters);
    shape.masks_ = others;
    target.mask = keep;
    state_ = saved;

    if (commands.size() == first) return false;
    const DrawCommand only = commands[first];
    if (commands.size() == first + 1 && only.alpha >= 1 && only.mask < 0 && only.color < 0) {
        if (only.op == DrawCommand::Fill && only.fill >> 24 == 255) {
            commands.pop_back();
            state_.clip = state_.clip & only.box;
            return true;
        }
        if (only.op == DrawCommand::Image) {
            commands.pop_back();
            mask = only.source;
            // The command may have been cut by a clip, and the mask must not show more than that.
            sources_[size_t(mask)].box = only.box;
            return true;
        }
    }
    // Anything else is drawn into a picture first, which also takes its commands off the list. No
    // picture means a mask that is empty or too large to make, and then the target is left out.
    const Still& drawn = still(first);
    if (!drawn.picture) return false;
    mask = int(sources_.size());
    sources_.push_back(place(*drawn.picture, {0, 0, drawn.picture->width(), drawn.picture->height()},
                             Matrix::shift(float(drawn.x), float(drawn.y)), true, true));
    return true;
}

// ---- pictures of parts of the tree -------------------------------------------------------------

// Takes all that was recorded since first.
const Still& Recorder::still(size_t first) {
    // The same commands in the same order give the same key, so an unchanged part is not drawn
    // again.
    finish(first);
    uint64_t key = 1;
    for (size_t i = first; i < commands.size(); ++i) key = mix(key, commands[i].hash);
    const Still& found = still(key, [&] {
        const IRect area = extent(first);
        if (area.empty()) return Still{};
        auto bitmap = canvas(area.w(), area.h());
        // A bitmap can come out smaller than asked. The empty Still is kept under its key too, so
        // this isn't tried again while it stays in use.
        const bool tooLarge = bitmap->width() < area.w() || bitmap->height() < area.h();
        if (tooLarge) return Still{};
        draw(*this, {bitmap->edit(), bitmap->stride(), area}, {area}, first);
        return Still{bitmap, area.x0, area.y0};
    });
    // Has to come after the drawing, which reads these commands.
    commands.resize(first);
    return found;
}
// Records in a space of its own and without the inherited colour, which comes in when the picture
// is placed. The position in the Still belongs to that space.
const Still& Recorder::still(const Matrix& matrix, IRect clip, const Fn<void()>& content) {
    const State saved = std::exchange(state_, {matrix, clip, -1});
    const size_t first = commands.size();
    content();
    state_ = saved;
    return still(first);
}
// Callers hold the reference while more stills are added, so the entries of stills_ must stay
// where they are.
const Still& Recorder::still(uint64_t key, const Fn<Still()>& make) {
    auto found = stills_.find(key);
    if (found == stills_.end()) {
        Still made = make();
        made.key = key;
        found = stills_.emplace(key, std::move(made)).first;
    }
    found->second.age = 0;
    return found->second;
}

// A shadow falls the same way however its object turns. In steps of five degrees, or each one would be a new
// picture.
static float turnedBack(float angle, const Matrix& turn) {
    // For an object turned by 30 degrees, a shadow at 45 is drawn at 15 in the upright picture.
    // Adding tx and ty cancels the shift in the matrix.
    const float way = angle * degree;
    const Point point = turn.inverse() * Point{turn.tx + std::cos(way), turn.ty + std::sin(way)};
    return std::round(std::atan2(point.y, point.x) / degree / 5) * 5;
}

// An upright object looks as without the filter, to the pixel. A turned one is drawn upright first, so that
// turning costs nothing. scaleX and scaleY: how large a pixel of the filter is on the target.
void Recorder::filtered(DisplayObject& object, float scaleX, float scaleY) {
    const Matrix matrix = state_.matrix;
    // Written this way round so that NaN is turned away as well.
    if (!(std::abs(matrix.a) + std::abs(matrix.b) + std::abs(matrix.c) + std::abs(matrix.d) < 1e4f)) return;
    const bool upright = matrix.b == 0 && matrix.c == 0;
    // A blurred object is drawn at a whole pixel, and its picture moved by the rest at the end: so it need
    // not be blurred again while it drifts.
    const auto blurs = [](const Filter& filter) {
        return filter.kind == Filter::Blur && filter.blurX > 2 && filter.blurY > 2;
    };
    const bool blurred = std::any_of(object.filters.begin(), object.filters.end(), blurs);
    float left = 0, top = 0;
    // At x 10.3 an unblurred object is drawn at 0.3 and its picture moved by 10. A blurred one is
    // drawn at 0 and its picture moved by 10.3.
    if (upright) {
        left = blurred ? matrix.tx : std::floor(matrix.tx);
        top = blurred ? matrix.ty : std::floor(matrix.ty);
    }
    const Matrix own = upright
                           ? Matrix{matrix.a, 0, 0, matrix.d, matrix.tx - left, matrix.ty - top}
                           : Matrix::scale(std::hypot(matrix.a, matrix.b), std::hypot(matrix.c, matrix.d));
    const Matrix rest = upright ? Matrix::shift(left, top) : matrix * own.inverse();
    // Only what can be seen, in steps, so that moving on does not change it every frame.
    float reach = 2;
    for (const Filter& filter : object.filters) reach += filterReach(filter, scaleX, scaleY);
    const IRect view = state_.clip;
    const IRect seen = cover(rest.inverse() * Rect{float(view.x0) - reach, float(view.y0) - reach,
                                                   float(view.w()) + 2 * reach, float(view.h()) + 2 * reach});
    // Outwards to multiples of 256: 300 to 700 becomes 256 to 768, and a left edge of -10 becomes
    // -256.
    const IRect clip{seen.x0 & ~255, seen.y0 & ~255, (seen.x1 + 255) & ~255, (seen.y1 + 255) & ~255};

    const Still* latest = &still(own, clip, [&] { object.paint(*this); });
    if (!latest->picture) return;
    for (Filter filter : object.filters) {
        if (filter.kind == Filter::Shadow && !upright) filter.angle = turnedBack(filter.angle, rest);
        // The key builds on that of the still the filter starts from, so a change early in the
        // chain gives the later steps new keys too.
        uint64_t key = mix(mix(latest->key, uint64_t(filter.kind)), uint64_t(filter.quality));
        for (float number :
             {filter.blurX, filter.blurY, filter.strength, filter.distance, filter.angle, scaleX, scaleY})
            key = mix(key, std::bit_cast<uint32_t>(number));
        if (filter.kind == Filter::Colors)
            for (float number : filter.matrix.m) key = mix(key, std::bit_cast<uint32_t>(number));
        const Still& before = *latest;
        // A shade and its colour have separate keys: when just color or alpha changes, the shade
        // is used again and applyShade() alone has to run.
        if (isShade(filter)) {
            const Still& shade = still(key, [&] { return shadeOf(before, filter, scaleX, scaleY); });
            key = mix(mix(key, filter.color.argb), std::bit_cast<uint32_t>(filter.alpha));
            latest = &still(key, [&] { return applyShade(before, shade, filter); });
        } else {
            latest = &still(key, [&] { return applyFilter(before, filter, scaleX, scaleY); });
        }
    }
    state_.matrix = rest;
    // For an upright object without blur, rest is a shift by whole pixels, so this takes the short
    // way in picture(). The inherited colour comes in here.
    picture(*latest->picture, Matrix::shift(float(latest->x), float(latest->y)), true, upright && !blurred);
    state_.matrix = matrix;
}

// ---- finishing ---------------------------------------------------------------------------------

void Recorder::finish(size_t first) {
    int open = -1;  // the innermost Push. In `match` each keeps the one around it until its Pop comes
    for (size_t i = first; i < commands.size(); ++i) {
        DrawCommand& command = commands[i];
        uint64_t hash =
            mix(scatter(uint64_t(command.op) << 8 | uint64_t(command.blend)), command.box.x0, command.box.y0);
        hash = mix(hash, command.box.x1, command.box.y1);
        if (command.op == DrawCommand::Push || command.op == DrawCommand::PushAlone) {
            // With Push at 3 and 5 and Pop at 7 and 9, 5 holds 3 until 7 comes; then 5 and 7 point
            // at each other and 3 is open again.
            command.match = open;
            open = int(i);
        } else if (command.op == DrawCommand::Pop) {
            command.match = open;
            DrawCommand& push = commands[size_t(open)];
            open = push.match;
            push.match = int(i);
        }
        if (command.alpha != 1 || command.color >= 0) {
            ColorTransform color = command.color < 0 ? ColorTransform{} : colors_[size_t(command.color)];
            // With an added alpha, the command's alpha has to scale that too, so it goes in as a
            // transform of its own.
            if (color.addA == 0)
                color.a *= command.alpha;
            else
                color = ColorTransform{1, 1, 1, command.alpha} * color;
            const Tint tint = Tint::from(color);
            if (command.op == DrawCommand::Fill) {
                px->tint(&command.fill, 1, tint);
                command.color = -1;
                command.alpha = 1;
            } else if (tint.kind) {
                command.tint = int(tints_.size());
                tints_.push_back(tint);
                hash = mix(mix(mix(mix(hash, tint.ma, tint.mr), tint.mg, tint.mb), tint.r, tint.g), tint.b,
                           tint.a);
            }
        }
        hash = mix(hash, command.source >= 0 ? sources_[size_t(command.source)].hash : command.fill);
        if (command.mask >= 0) hash = mix(hash, sources_[size_t(command.mask)].hash);
        command.hash = hash;
    }
}
IRect Recorder::extent(size_t first) const {
    IRect all;
    for (size_t i = first; i < commands.size(); ++i) all = all | commands[i].box;
    return all;
}

}  // namespace platform
