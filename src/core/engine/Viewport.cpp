#include "core/engine/Viewport.h"
#include <algorithm>
#include <bit>
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/engine/ViewportMarks.h"
#include "core/sound/SoundManager.h"
#include "platform/draw/render.h"

namespace core::engine {

Viewport::Viewport(int width, int height)
    : width_(width), height_(height), marks_(make<ViewportMarks>(*this)) {
    clipped = true;
    pointerChildren = false;
    add(marks_);
    add(newTooltip);
    on(Press, this, [this] { onPress(); });
    on(AddedToStage, this, [this] {
        render(0);
        stage()->off(Release, this);
        stage()->on(Release, this, [this] { onRelease(); });  // wherever the pointer is by then
    });
    StageProxy::resized.add(this, [this] { render(0); });
}
Viewport::~Viewport() = default;

void Viewport::setWorldZone(Ref<WorldZone> zone) {
    zone_ = std::move(zone);
    additionalUnsortedItems.clear();
    complete_ = false;
    drawn_.clear();
    near_.clear();
    hover(nullptr);
    pressed_ = lastInteractedWith = nullptr;
}
const WorldZoneRegion& Viewport::currentZoneRegion() const {
    static const WorldZoneRegion none;
    return zone_ ? zone_->getZoneRegion(camera->cell()) : none;
}

// ---- a frame -----------------------------------------------------------------------------------

Point Viewport::origin() const {
    return camera->screen() - Point{std::floor(scroll.w / 2), std::floor(scroll.h / 2)};
}

void Viewport::render(float seconds) {
    scroll = {0, 0, width_ ? float(width_) : StageProxy::width() / scaleX,
              height_ ? float(height_) : StageProxy::height() / scaleY};
    const Ref<WorldZone> zone = zone_;  // whoever is updated may lead to another one
    if (!zone) return;
    const double before = time_;
    time_ += seconds;
    const auto ticks = [](double time) { return std::floor(time * 30 + 1e-3); };
    const RenderState frame{seconds, int(ticks(time_) - ticks(before)), *camera, *zone};
    shakeCamera(seconds);
    camera->update(seconds);

    collect();
    from_ = origin();
    drawn_.clear();
    complete_ = true;
    for (size_t i = 0; i < zone->layers.size() && zone == zone_; ++i) draw(*Ref(zone->layers[i]), frame);
    for (size_t i = 0; i < additionalUnsortedItems.size() && zone == zone_;) {
        const auto e = additionalUnsortedItems[i];
        if (draw(e, frame))
            ++i;
        else
            std::erase(additionalUnsortedItems, e);
    }
    if (zone != zone_) return;
    if (inside_) look();
    newTooltip->update(mouse(), scroll.w, scroll.h);
    marks_->update();
    zone->worldAudioManager->update(seconds, camera->place(), currentZoneRegion().musicWorld);
}
void Viewport::shakeCamera(float seconds) {
    if (!zone_->cameraShake) return;
    auto& s = *zone_->cameraShake;
    if ((s.remaining -= seconds) > 0) return;
    s.remaining = float(s.interval) / 1000;
    camera->shake(s.time, s.hStrength, s.vStrength);
    if (!s.sound.empty()) SoundManager::playSFX(s.sound, 0, 1, s.volume);
}

// Who may be seen: those whose place is in the picture, or so near that theirs may hang into it.
void Viewport::collect() {
    near_.resize(zone_->layers.size());
    for (auto& l : near_) l.clear();
    const Point o = origin();
    const float cameraX = camera->screen().x;
    static int64_t frames = 0;  // also of other viewports
    const int64_t now = ++frames;
    zone_->grid().each({o.x - 304, o.y - 456, scroll.w + 608, scroll.h + 486},
                       [&](const Ref<WorldEntity>& e) {
                           if (std::exchange(e->seen, now) != now)
                               near_[e->layer->place].push_back({e->depth(cameraX), e});
                       });
    auto& items = near_[zone_->layerByName(WorldZone::itemKey)->place];
    for (const auto& e : zone_->additionalRenderItems) items.push_back({e->depth(cameraX), e});
    for (auto& l : near_) {
        const auto further = [](const Near& a, const Near& b) { return a.depth < b.depth; };
        if (!std::is_sorted(l.begin(), l.end(), further)) std::stable_sort(l.begin(), l.end(), further);
    }
}
void Viewport::draw(const Layer& layer, const RenderState& frame) {
    const size_t place = layer.place;
    ParallaxLayerGroup* p = layer.parallax.get();
    const bool seen = layer.visible && !near_[place].empty();
    if (p && (!seen || !layer.sortBeforeRender)) {
        if (!seen && !p->alwaysVisible) return;
        for (const auto& l : p->layers)
            if (l->picture())
                drawn_.push_back({l->picture(), nullptr, l->scroll(time_, camera->screen()), true});
        if (p->coming()) complete_ = false;
    } else if (seen)
        for (size_t i = 0; i < near_[place].size(); ++i) {
            const Ref<WorldEntity> e = near_[place][i].entity;
            if (!draw(e, frame)) {
                frame.worldZone.removeEntity(*e);
                std::erase(frame.worldZone.additionalRenderItems, e);
            }
            if (zone_ != &frame.worldZone) return;  // it has led to another one
        }
}
bool Viewport::draw(const Ref<WorldEntity>& e, const RenderState& frame) {
    if (!e->renderable) return true;
    e->update(frame);
    if (e->dead) return false;
    if (!e->sprite) return true;
    e->sprite->startLoading();
    if (!e->sprite->loaded()) {
        if (e->sprite->coming()) complete_ = false;
        return true;
    }
    const auto& p = e->frame();
    if (!p) return true;
    const Point at = e->corner(*p) - origin();
    if (at.x < scroll.w && at.y < scroll.h && at.x + float(p->width()) > 0 && at.y + float(p->height()) > 0)
        drawn_.push_back({p, e, at, e->alpha >= 1 && e->color == ColorTransform{} && e != hovered_, e->flipH,
                          e->flipV, e->size()});
    return true;
}

// ---- drawing -----------------------------------------------------------------------------------

void Viewport::paint(Recorder& r) {
    const Matrix& m = r.matrix();
    const bool upright = m.b == 0 && m.c == 0 && m.a == m.d;
    if (upright && (m.a == 1 || (m.a > 1 && m.a == StageProxy::scale())))
        record(r, m.a);
    else {  // in its own size, and then scaled as a whole: else there would be gaps between the cells
        const Still& s = r.still({}, {0, 0, int(scroll.w), int(scroll.h)}, [&] { record(r, 1); });
        if (s.picture) r.picture(*s.picture, Matrix::shift(float(s.x), float(s.y)));
    }
    Container::paint(r);
}
// Its picture mirrored, and enlarged to whole pixels: then it is only copied, for as long as it is in view.
const Bitmap& Viewport::ready(Recorder& r, const Drawn& d, float scale) {
    const Bitmap& picture = *d.picture;
    if (scale == 1 && !d.flipH && !d.flipV) return picture;
    const uint64_t key =
        mix(mix(scatter(picture.content()), std::bit_cast<uint32_t>(scale)), d.flipH, d.flipV);
    const Still& still = r.still(key, [&] {
        const float width = float(picture.width()), height = float(picture.height());
        // In its middle, too, it is cut between two pixels: there the next brink of the land begins.
        const float wide = scale == 1 ? width : 2 * std::ceil(width * scale / 2),
                    high = std::ceil(height * scale);
        Matrix m = Matrix::scale(wide / width, high / height);
        if (d.flipH) m = Matrix{-1, 0, 0, 1, wide, 0} * m;
        if (d.flipV) m = Matrix{1, 0, 0, -1, 0, high} * m;
        const auto b = make<Bitmap>(int(wide), int(high));
        b->draw(picture, {.matrix = m});
        return Still{b};
    });
    return *still.picture;
}
void Viewport::record(Recorder& r, float scale) {
    // Pixels count from the land's corner, not from the view's: so nothing trembles while the camera moves.
    const auto onPixel = [scale](float at, float from) {
        return scale == 1 ? at : (std::round((at + from) * scale) - std::round(from * scale)) / scale;
    };
    r.box(localBounds(), zone_ ? zone_->bgColor : 0xff000000);
    for (const Drawn& d : drawn_) {
        const Bitmap& picture = ready(r, d, scale);
        const float width = float(picture.width()) / scale, height = float(picture.height()) / scale;
        const Point at{onPixel(d.at.x, from_.x) + (1 - d.size.x) / 2 * width,
                       onPixel(d.at.y, from_.y) + (1 - d.size.y) * height};
        const bool still = d.size.x == 1 && d.size.y == 1;
        if (!d.entity) {
            for (float y = d.at.y - height; y < scroll.h; y += height)
                for (float x = d.at.x - width; x < scroll.w; x += width)
                    r.picture(picture, {1 / scale, 0, 0, 1 / scale, x, y});
        } else if (d.asIs)
            r.picture(picture, {d.size.x / scale, 0, 0, d.size.y / scale, at.x, at.y}, true, still);
        else {
            static constexpr ColorTransform lit{1.17f, 1.17f, 1.17f, 1, 11, 11, 11, 0};
            colored_->bitmap = Ref<const Bitmap>(&picture);
            colored_->x = at.x;
            colored_->y = at.y;
            colored_->scaleX = d.size.x / scale;
            colored_->scaleY = d.size.y / scale;
            colored_->snap = still;
            colored_->alpha = d.entity->alpha;
            colored_->color = d.entity == hovered_ ? lit * d.entity->color : d.entity->color;
            r.object(*colored_);
        }
    }
}
Ref<Bitmap> Viewport::getCanvas() {
    auto b = make<Bitmap>(int(scroll.w), int(scroll.h));
    b->draw(*this);
    return b;
}

// ---- the player --------------------------------------------------------------------------------

Point Viewport::mouse() const { return stage() ? toLocal(stage()->pointer()) : Point{}; }

Ref<WorldEntity> Viewport::entityAt(Point p, bool any) const {
    for (size_t i = drawn_.size(); i-- > 0;) {
        const Drawn& d = drawn_[i];
        if (d.entity && (any || d.entity->interactable) && d.covers(p)) return d.entity;
    }
    return nullptr;
}
bool Viewport::Drawn::covers(Point p) const {
    int x = int(std::floor(p.x - at.x)), y = int(std::floor(p.y - at.y));
    if (flipH) x = picture->width() - 1 - x;
    if (flipV) y = picture->height() - 1 - y;
    return picture->pixel(x, y).argb >> 24;
}
bool Viewport::hides(Cell c) const {
    const Point foot = worldToStage(middle(c));
    const auto covers = [&](const Drawn& d, Point p) {
        const bool thing = d.entity && d.entity->layer && d.entity->layer->name == WorldZone::itemKey;
        return thing && worldToStage(d.entity->anchor()).y > foot.y && d.covers(p);
    };
    int covered = 0;
    for (const Point part : {Point{0, -85}, {-15, -70}, {15, -70}, {0, -55}, {-10, -30}, {10, -30}})
        covered +=
            std::any_of(drawn_.begin(), drawn_.end(), [&](const Drawn& d) { return covers(d, foot + part); });
    return covered > 1;
}
void Viewport::look() {
    const Ref<WorldEntity> e = entityAt(mouse());
    const bool free = !debug && (tutorialEntityName.empty() || (e && e->name == tutorialEntityName));
    hover(free ? e : nullptr);
}
void Viewport::hover(const Ref<WorldEntity>& e) {
    if (e == hovered_) return;
    hovered_ = e;
    hand = e && e->trigger;
    newTooltip->message = e ? e->tooltip : "";
    if (!e) newTooltip->visible = false;  // also while nobody renders
    if (!e || !e->trigger || !e->rolloverTrigger) return;
    objectClicked.emit(e);
    lastInteractedWith = e;
}
void Viewport::enableMouseInteraction(bool on) {
    pointer = on;
    if (on) return;
    mouseDown = mouseDownOnObject = inside_ = false;
    pressed_ = nullptr;
    hover(nullptr);
}

void Viewport::onPress() {
    if (!zone_) return;
    inside_ = mouseDown = true;
    look();
    pressed_ = hovered_;
    mouseDownOnObject = bool(pressed_);
    if (pressed_)
        objectPressed.emit(pressed_);
    else
        tilePressed.emit();
}
void Viewport::onRelease() {
    if (!std::exchange(mouseDown, false)) return;
    const Ref<WorldEntity> began = std::exchange(pressed_, nullptr), over = hovered_;
    const Cell cell = stageToTile(mouse());
    mouseDownOnObject = inside_ = false;
    hover(nullptr);
    if (!began) {
        lastInteractedWith = nullptr;
        tileClicked.emit(cell);
    } else if (began == over && began->interactable && !began->rolloverTrigger) {
        objectClicked.emit(began);
        lastInteractedWith = began;
    }
}

}  // namespace core::engine
