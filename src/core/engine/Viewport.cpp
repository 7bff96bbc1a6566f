/*
 * Shows one zone as the camera sees it and turns presses on it into signals. render() moves time
 * and camera on, gathers the things near the view by layer and depth, and lists in drawn_ what is
 * to be seen, from back to front; paint() only replays that list. The pointer tests read the same
 * list, so they answer for the last rendered frame. Updating a thing may lead to another zone,
 * which empties the lists: the loops therefore hold on to the old zone and stop as soon as zone_
 * differs.
 */
#include "core/engine/Viewport.h"
#include <algorithm>
#include <bit>
#include <cmath>
#include "core/console/Console.h"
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
        resize();
        // A viewport can be added to the stage again; without this, each time would leave one more
        // release handler behind.
        stage()->off(Release, this);
        stage()->on(Release, this, [this] { onRelease(); });  // wherever the pointer is by then
    });
    StageProxy::resized.add(this, [this] { resize(); });
}
Viewport::~Viewport() = default;

// Everything that refers to things of the old zone has to go here. This may run in the middle of
// render(), whose loops notice it by comparing zone_ with the zone they began with.
void Viewport::setWorldZone(Ref<WorldZone> zone) {
    zone_ = std::move(zone);
    additionalUnsortedItems.clear();
    awaited_ = notDrawn;
    drawn_.clear();
    near_.clear();
    hover(nullptr);
    pressed_ = lastInteractedWith = nullptr;
}
const WorldZoneRegion& Viewport::currentZoneRegion() const {
    // Static, because a reference is returned that must outlive the call when there is no zone.
    static const WorldZoneRegion none;
    return zone_ ? zone_->getZoneRegion(camera->cell()) : none;
}

// ---- a frame -----------------------------------------------------------------------------------

Point Viewport::origin() const {
    // Half the size is rounded down, so a view with an odd width doesn't shift everything by half
    // a pixel.
    return camera->screen() - Point{std::floor(scroll.w / 2), std::floor(scroll.h / 2)};
}

void Viewport::resize() {
    const auto whole = [](float length) { return std::to_string(int(length)); };
    Console::logTrace("onResizeEvent - preparing with canvas size " + whole(scroll.w) + "x" +
                      whole(scroll.h) + " and scale " + Value(double(scaleX)).toText());
    // Takes over the new size and fills drawn_ for it, while no time passes for the things.
    render(0);
}
void Viewport::render(float seconds) {
    const float width = width_ ? float(width_) : StageProxy::width() / scaleX;
    const float height = height_ ? float(height_) : StageProxy::height() / scaleY;
    scroll = {0, 0, width, height};
    const Ref<WorldZone> zone = zone_;  // a thing that is updated may lead to another zone
    if (!zone) return;
    const double before = time_;
    time_ += seconds;
    // Counts the thirtieths of a second that are over. At 60 frames a second every other frame
    // gets one tick: 1/60 gives 0.5, so 0, and 2/60 gives 1. The small addend keeps a sum that
    // falls just short of a whole number from losing its tick.
    const auto ticks = [](double time) { return std::floor(time * 30 + 1e-3); };
    const RenderState frame{seconds, int(ticks(time_) - ticks(before)), *camera, *zone};
    // The camera has to move before collect() and origin(), as both start from where it is now.
    shakeCamera(seconds);
    camera->update(seconds);

    collect();
    from_ = origin();
    drawn_.clear();
    awaited_ = 0;
    for (size_t i = 0; i < zone->layers.size() && zone == zone_; ++i) draw(*Ref(zone->layers[i]), frame);
    // The index only moves on when the item stays, since erasing it brings the next one to the
    // same place. The copy of the item keeps it alive meanwhile.
    for (size_t i = 0; i < additionalUnsortedItems.size() && zone == zone_;) {
        const auto item = additionalUnsortedItems[i];
        if (draw(item, frame))
            ++i;
        else
            std::erase(additionalUnsortedItems, item);
    }
    if (zone != zone_) return;
    // Things are only picked out while the pointer is held down. onPress() relies on this: it sets
    // mouseDown first and then renders.
    if (mouseDown) look();
    newTooltip->update(mouse(), scroll.w, scroll.h);
    marks_->update();
    sound(seconds);
}
void Viewport::sound(float seconds) {
    if (zone_) zone_->worldAudioManager->update(seconds, camera->place(), currentZoneRegion().musicWorld);
}
void Viewport::shakeCamera(float seconds) {
    if (!zone_->cameraShake) return;
    auto& shake = *zone_->cameraShake;
    shake.remaining -= seconds;
    if (shake.remaining > 0) return;
    // The interval is in milliseconds, remaining in seconds: 1500 waits 1.5 s. It counts anew from
    // this frame, so a long frame causes one shake and not several.
    shake.remaining = float(shake.interval) / 1000;
    camera->shake(shake.time, shake.hStrength, shake.vStrength);
    if (!shake.sound.empty()) SoundManager::playSFX(shake.sound, 0, 1, shake.volume);
}

// Finds the things that may be seen: their places lie in the view, or so near that their pictures may hang
// into it.
void Viewport::collect() {
    // A view of 800 x 600 thus searches 1408 x 1086 pixels. A thing whose place lies outside of
    // that isn't updated either, unless it is one of the additional items.
    constexpr float beside = 304, above = 456, below = 30;  // of the view, in pixels
    near_.resize(zone_->layers.size());
    for (auto& layer : near_) layer.clear();
    const Point corner = origin();
    const float cameraX = camera->screen().x;
    // The stamp must differ for each call: were it counted per viewport, two of them showing the
    // same zone could take each other's stamps for their own and leave things out.
    static int64_t frames = 0;  // also of other viewports
    const int64_t now = ++frames;
    const Rect around{corner.x - beside, corner.y - above, scroll.w + 2 * beside, scroll.h + above + below};
    zone_->grid().each(around, [&](const Ref<WorldEntity>& entity) {
        if (entity->seen == now) return;  // it lies on several cells
        entity->seen = now;
        near_[entity->layer->place].push_back({entity->depth(cameraX), entity});
    });
    // These come neither from the grid nor under its stamp, so they are updated wherever they are.
    // draw() still leaves out those beyond the view.
    auto& items = near_[zone_->layerByName(WorldZone::itemKey)->place];
    for (const auto& entity : zone_->additionalRenderItems) items.push_back({entity->depth(cameraX), entity});
    for (auto& layer : near_) {
        const auto further = [](const Near& a, const Near& b) { return a.depth < b.depth; };
        // The check spares the sort when the order already holds. The sort is stable, so that
        // things of equal depth keep the order in which they were collected.
        if (!std::is_sorted(layer.begin(), layer.end(), further))
            std::stable_sort(layer.begin(), layer.end(), further);
    }
}
void Viewport::draw(const Layer& layer, const RenderState& frame) {
    const size_t place = layer.place;
    ParallaxLayerGroup* parallax = layer.parallax.get();
    const bool seen = layer.visible && !near_[place].empty();
    // A layer shows either its backgrounds or its things. Backgrounds win if the layer isn't
    // sorted or has nothing to show; in the latter case they need alwaysVisible.
    if (parallax && (!seen || !layer.sortBeforeRender)) {
        if (!seen && !parallax->alwaysVisible) return;
        for (const auto& background : parallax->layers)
            if (background->picture())
                drawn_.push_back(
                    {background->picture(), nullptr, background->scroll(time_, camera->screen()), true});
        if (parallax->coming()) ++awaited_;
    } else if (seen)
        for (size_t i = 0; i < near_[place].size(); ++i) {
            // A copy, not a reference: update() may empty near_ by a change of zone, and the thing
            // is still needed after that.
            const Ref<WorldEntity> entity = near_[place][i].entity;
            if (!draw(entity, frame)) {
                // Taken from the frame's zone, since zone_ may be another one by now.
                frame.worldZone.removeEntity(*entity);
                std::erase(frame.worldZone.additionalRenderItems, entity);
            }
            if (zone_ != &frame.worldZone) return;  // it has led to another one
        }
}
// False means that the thing is dead and the caller must remove it from where it came from.
// Whatever merely can't be shown yet returns true and gets its next chance in the next frame.
bool Viewport::draw(const Ref<WorldEntity>& entity, const RenderState& frame) {
    if (!entity->renderable) return true;
    entity->update(frame);
    if (entity->dead) return false;
    if (!entity->sprite) return true;
    // Loading starts here, so only for things that have come near the view. Those still on their
    // way are counted in awaited_.
    entity->sprite->startLoading();
    if (!entity->sprite->loaded()) {
        if (entity->sprite->coming()) ++awaited_;
        return true;
    }
    const auto& picture = entity->frame();
    if (!picture) return true;
    const Point at = entity->corner(*picture) - origin();
    // Plain things can be recorded directly; the others need the detour by colored_ in record().
    const bool asIs = entity->alpha >= 1 && entity->color == ColorTransform{} && entity != hovered_;
    const float right = at.x + float(picture->width()), bottom = at.y + float(picture->height());
    if (at.x < scroll.w && at.y < scroll.h && right > 0 && bottom > 0)
        drawn_.push_back({picture, entity, at, asIs, entity->flipH, entity->flipV, entity->stretch()});
    return true;
}

// ---- drawing -----------------------------------------------------------------------------------

void Viewport::paint(Recorder& recorder) {
    const Matrix& matrix = recorder.matrix();
    const bool upright = matrix.b == 0 && matrix.c == 0 && matrix.a == matrix.d;
    // At these scales each picture is put on whole pixels by itself, which keeps it sharp.
    if (upright && (matrix.a == 1 || (matrix.a > 1 && matrix.a == StageProxy::scale())))
        record(recorder, matrix.a);
    else {  // in its own size, and then scaled as a whole: else there would be gaps between the cells
        const Still& still =
            recorder.still({}, {0, 0, int(scroll.w), int(scroll.h)}, [&] { record(recorder, 1); });
        if (still.picture) recorder.picture(*still.picture, Matrix::shift(float(still.x), float(still.y)));
    }
    Container::paint(recorder);
}
// The picture of a thing, mirrored and enlarged to whole pixels. It is kept as long as it is drawn, and only
// copied then.
const Bitmap& Viewport::ready(Recorder& recorder, const Drawn& drawn, float scale) {
    const Bitmap& picture = *drawn.picture;
    if (scale == 1 && !drawn.flipH && !drawn.flipV) return picture;
    // The key is made of the picture's content, the scale and both flips, so equal things share
    // one copy. Anything else that changes the copy has to go in here as well.
    const uint64_t key =
        mix(mix(scatter(picture.content()), std::bit_cast<uint32_t>(scale)), drawn.flipH, drawn.flipV);
    const Still& still = recorder.still(key, [&] {
        const float width = float(picture.width()), height = float(picture.height());
        // An even width, so that the middle lies between two pixels, too: there the next cell's edge begins.
        const float wide = scale == 1 ? width : 2 * std::ceil(width * scale / 2);
        const float high = std::ceil(height * scale);
        // Stretches a little beyond the scale to fill the whole pixels: at 1.5 a width of 65
        // becomes 98 instead of 97.5.
        Matrix matrix = Matrix::scale(wide / width, high / height);
        // Mirroring turns 0..wide into -wide..0; the shift brings it back into the copy.
        if (drawn.flipH) matrix = Matrix{-1, 0, 0, 1, wide, 0} * matrix;
        if (drawn.flipV) matrix = Matrix{1, 0, 0, -1, 0, high} * matrix;
        const auto copy = make<Bitmap>(int(wide), int(high));
        copy->draw(picture, {.matrix = matrix});
        return Still{copy};
    });
    return *still.picture;
}
void Viewport::record(Recorder& recorder, float scale) {
    // Places are rounded as seen from the land's corner, not the view's, so that nothing trembles while the
    // camera moves.
    const auto onPixel = [scale](float at, float from) {
        // With scale 1.5, a place of 3 and a view that begins at 1, this is (6 - 2) / 1.5: four
        // whole pixels on the screen.
        return scale == 1 ? at : (std::round((at + from) * scale) - std::round(from * scale)) / scale;
    };
    recorder.box(localBounds(), zone_ ? zone_->bgColor : 0xff000000);
    for (const Drawn& drawn : drawn_) {
        const Bitmap& picture = ready(recorder, drawn, scale);
        // Back to the viewport's own units, as the recorder's matrix enlarges everything again.
        const float width = float(picture.width()) / scale, height = float(picture.height()) / scale;
        // Stretching keeps the middle of the lower edge in place, so a thing stays on its ground:
        // at half size, one of 40 x 60 moves 10 to the right and 30 down.
        const Point at{onPixel(drawn.at.x, from_.x) + (1 - drawn.stretch.x) / 2 * width,
                       onPixel(drawn.at.y, from_.y) + (1 - drawn.stretch.y) * height};
        const bool still = drawn.stretch.x == 1 && drawn.stretch.y == 1;
        if (!drawn.entity) {
            // scroll() gives a place within the first picture, so the rows and columns begin one
            // picture earlier to fill the gap at the left and at the top.
            for (float y = drawn.at.y - height; y < scroll.h; y += height)
                for (float x = drawn.at.x - width; x < scroll.w; x += width)
                    recorder.picture(picture, {1 / scale, 0, 0, 1 / scale, x, y});
        } else if (drawn.asIs)
            recorder.picture(picture, {drawn.stretch.x / scale, 0, 0, drawn.stretch.y / scale, at.x, at.y},
                             true, still);
        else {
            static constexpr ColorTransform lit{1.17f, 1.17f, 1.17f, 1, 11, 11, 11, 0};
            // One object serves all coloured things in turn. Each field that can differ has to be
            // set every time, or the previous thing's value would stay.
            colored_->bitmap = Ref<const Bitmap>(&picture);
            colored_->x = at.x;
            colored_->y = at.y;
            colored_->scaleX = drawn.stretch.x / scale;
            colored_->scaleY = drawn.stretch.y / scale;
            colored_->snap = still;
            colored_->alpha = drawn.entity->alpha;
            colored_->color = drawn.entity == hovered_ ? lit * drawn.entity->color : drawn.entity->color;
            recorder.object(*colored_);
        }
    }
}
Ref<Bitmap> Viewport::getCanvas() {
    auto canvas = make<Bitmap>(int(scroll.w), int(scroll.h));
    canvas->draw(*this);
    return canvas;
}

// ---- the player --------------------------------------------------------------------------------

Point Viewport::mouse() const { return stage() ? toLocal(stage()->pointer()) : Point{}; }

Ref<WorldEntity> Viewport::entityAt(Point point, bool any) const {
    // From the end, because what was drawn last lies on top.
    for (size_t i = drawn_.size(); i-- > 0;) {
        const Drawn& drawn = drawn_[i];
        if (drawn.entity && (any || drawn.entity->interactable) && drawn.covers(point)) return drawn.entity;
    }
    return nullptr;
}
// Counts pixels, not the box: where the picture is fully transparent, the pointer reaches what
// lies behind. The place is mirrored back first: with a width of 40, column 3 of a flipped picture
// is 36.
bool Viewport::Drawn::covers(Point point) const {
    int x = int(std::floor(point.x - at.x)), y = int(std::floor(point.y - at.y));
    if (flipH) x = picture->width() - 1 - x;
    if (flipV) y = picture->height() - 1 - y;
    return picture->pixel(x, y).argb >> 24;
}
// Tests six points where a figure on that cell would be. Only things of the item layer that stand
// further down the screen count, and two points must be covered, though not by the same thing.
bool Viewport::hides(Cell cell) const {
    const Point foot = worldToStage(middle(cell));
    const auto covers = [&](const Drawn& drawn, Point point) {
        const bool thing =
            drawn.entity && drawn.entity->layer && drawn.entity->layer->name == WorldZone::itemKey;
        return thing && worldToStage(drawn.entity->anchor()).y > foot.y && drawn.covers(point);
    };
    int covered = 0;
    for (const Point part : {Point{0, -85}, {-15, -70}, {15, -70}, {0, -55}, {-10, -30}, {10, -30}})
        covered += std::any_of(drawn_.begin(), drawn_.end(),
                               [&](const Drawn& drawn) { return covers(drawn, foot + part); });
    return covered > 1;
}
void Viewport::look() {
    const Ref<WorldEntity> entity = entityAt(mouse());
    // While a tutorial names a thing, no other can be picked out; in debug mode none can.
    const bool free =
        !debug && (tutorialEntityName.empty() || (entity && entity->name == tutorialEntityName));
    hover(free ? entity : nullptr);
}
void Viewport::hover(const Ref<WorldEntity>& entity) {
    if (entity == hovered_) return;
    // Set before the signal goes out, so that a listener that leads back here with the same thing
    // doesn't emit it again.
    hovered_ = entity;
    hand = entity && entity->trigger;
    newTooltip->message = entity ? entity->tooltip : "";
    if (!entity) newTooltip->visible = false;  // also while nobody renders
    if (!entity || !entity->trigger || !entity->rolloverTrigger) return;
    objectClicked.emit(entity);
    lastInteractedWith = entity;
}
void Viewport::enableMouseInteraction(bool on) {
    pointer = on;
    if (on) return;
    // Forgets a press that has begun, so its release does nothing.
    mouseDown = mouseDownOnObject = false;
    pressed_ = nullptr;
    hover(nullptr);
}

void Viewport::onPress() {
    if (!zone_) return;
    mouseDown = true;
    pressedAt_ = mouse();
    Console::log("Trying to re-render");
    // hovered_ may be empty or out of date until this has run, so pressed_ can only be taken
    // afterwards.
    render(0);  // it looks what is under the pointer
    pressed_ = hovered_;
    mouseDownOnObject = bool(pressed_);
    if (pressed_)
        objectPressed.emit(pressed_);
    else
        tilePressed.emit();
}
void Viewport::onRelease() {
    if (!mouseDown) return;
    // Both are kept before hover(nullptr) clears them. All state is reset before a signal goes
    // out, since listeners may change the zone. A press on the ground clicks the cell under the
    // release; one that began on a thing and ended elsewhere clicks nothing.
    const Ref<WorldEntity> began = pressed_, over = hovered_;
    pressed_ = nullptr;
    const Cell cell = stageToTile(mouse());
    // A hand trembles, and while the player walks the land moves under a pointer that rests.
    constexpr float tremble = 8;
    const Point way = mouse() - pressedAt_;
    // Moving by (6, 5) is 7.8 pixels and still counts as resting, (6, 6) is 8.5 and doesn't. The
    // thing must also be in the last frame's list, or a click could reach one that is gone.
    const bool rests = std::hypot(way.x, way.y) <= tremble;
    const bool there = std::ranges::any_of(drawn_, [&](const Drawn& drawn) { return drawn.entity == began; });
    mouseDown = mouseDownOnObject = false;
    hover(nullptr);
    if (!began) {
        lastInteractedWith = nullptr;
        tileClicked.emit(cell);
    } else if ((began == over || (rests && there)) && began->interactable && !began->rolloverTrigger) {
        objectClicked.emit(began);
        lastInteractedWith = began;
    }
}

}  // namespace core::engine
