#include "platform/draw/stage.h"
#include "platform/draw/render.h"
#include <algorithm>

namespace platform {

static constexpr int tile = 64;  // pixels along each side

Stage::Stage(int width, int height)
    : screen_(make<Bitmap>(width, height)), list_(new Recorder({0, 0, width, height})) {
    readClipboard = [this] { return clipboard_; };
    writeClipboard = [this](std::string_view text) { clipboard_ = text; };
}
Stage::~Stage() { delete list_; }
void Stage::resize(int newWidth, int newHeight) {
    if (newWidth == width() && newHeight == height()) return;
    screen_ = make<Bitmap>(newWidth, newHeight);
    old_.clear();
    resized.emit();
}

// Areas that make one larger rectangle become one, first those side by side, then those below each other.
static void join(std::vector<IRect>& areas) {
    size_t rows = 0;
    for (const IRect& area : areas) {
        IRect* const left = rows ? &areas[rows - 1] : nullptr;
        if (left && left->x1 == area.x0 && left->y0 == area.y0 && left->y1 == area.y1)
            left->x1 = area.x1;
        else
            areas[rows++] = area;
    }
    size_t count = 0;
    for (size_t i = 0; i < rows; ++i) {
        const IRect area = areas[i];
        const auto end = areas.begin() + ptrdiff_t(count);
        const auto above = std::find_if(areas.begin(), end, [&](const IRect& a) {
            return a.x0 == area.x0 && a.x1 == area.x1 && a.y1 == area.y0;
        });
        if (above != end)
            above->y1 = area.y1;
        else
            areas[count++] = area;
    }
    areas.resize(count);
}

// The parts of the tiles that commands touch which were not the same in the last frame.
std::vector<IRect> Stage::differences(int across, int count) const {
    std::vector<IRect> parts(static_cast<size_t>(count));
    const auto add = [&](const IRect& box) {
        for (int y = box.y0 / tile; y * tile < box.y1; ++y)
            for (int x = box.x0 / tile; x * tile < box.x1; ++x) {
                IRect& part = parts[size_t(y * across + x)];
                part = part | (box & IRect{x * tile, y * tile, (x + 1) * tile, (y + 1) * tile});
            }
    };
    const std::vector<DrawCommand>&old = list_->before, &now = list_->commands;
    size_t first = 0, oldEnd = old.size(), nowEnd = now.size();
    while (first < oldEnd && first < nowEnd && old[first].hash == now[first].hash) ++first;
    while (first < oldEnd && first < nowEnd && old[oldEnd - 1].hash == now[nowEnd - 1].hash) {
        --oldEnd;
        --nowEnd;
    }
    const bool pairs = oldEnd == nowEnd;
    for (size_t i = first; i < std::max(oldEnd, nowEnd); ++i) {
        if (pairs && old[i].hash == now[i].hash) continue;
        if (i < oldEnd) add(old[i].box);
        if (i < nowEnd) add(now[i].box);
    }
    return parts;
}

// Every tile keeps a hash of the commands that touch it. Only tiles whose hash changed are drawn again, and
// of them only what differs.
const std::vector<IRect>& Stage::render(bool everything) {
    const int fullWidth = width(), fullHeight = height();
    const int across = (fullWidth + tile - 1) / tile, down = (fullHeight + tile - 1) / tile;
    Recorder& list = *list_;
    list.reset({0, 0, fullWidth, fullHeight});
    list.rough = rough;
    // Never transparent, or the last frame would shine through.
    list.box({0, 0, float(fullWidth), float(fullHeight)}, background.argb | 0xff000000);
    paint(list);
    list.finish();
    tiles_.assign(size_t(across * down), 0);
    for (const DrawCommand& command : list.commands) {
        const int x0 = command.box.x0 / tile, x1 = (command.box.x1 + tile - 1) / tile,
                  y1 = (command.box.y1 + tile - 1) / tile;
        for (int y = command.box.y0 / tile; y < y1; ++y)
            for (uint64_t *sum = &tiles_[size_t(y * across)] + x0, *end = sum + (x1 - x0); sum < end; ++sum)
                *sum = (*sum ^ command.hash) * 0x9e3779b97f4a7c15u;
    }
    changed_.clear();
    if (everything || old_.size() != tiles_.size()) {
        changed_.push_back({0, 0, fullWidth, fullHeight});
    } else if (old_ != tiles_) {
        const std::vector<IRect> parts = differences(across, across * down);
        for (size_t at = 0; at < tiles_.size(); ++at)
            if (tiles_[at] != old_[at]) changed_.push_back(parts[at]);
        join(changed_);
    }
    old_.swap(tiles_);
    if (!changed_.empty())
        draw(list, {screen_->edit(), screen_->stride(), {0, 0, fullWidth, fullHeight}}, changed_);
    return changed_;
}

// ---- pointer -----------------------------------------------------------------------------------

// The object that takes the pointer at a point, given in the parent's coordinates. A picture, box or shape
// without listeners stands for its container, so that a button with a face and a label is one thing to press.
DisplayObject* Stage::pick(DisplayObject& object, Point point) {
    Container* const container = object.asContainer();
    if (!object.visible || !(object.pointer || (container && object.pointerChildren)) || !object.shows(point))
        return nullptr;
    if (object.hitArea && object.pointer) {
        const bool own = !object.hitArea->parent() || object.hitArea->parent() == &object;
        const bool hit = own ? object.hitArea->shows(point) && object.hitArea->hitsLocal(point)
                             : object.hitArea->hits(object.toStage(point));
        return hit ? &object : nullptr;
    }
    if (!container) {
        if (!object.hitsLocal(point)) return nullptr;
        if (object.pressable_ || object.hand || object.hitArea) return &object;
        return object.parent_->pointer ? object.parent_ : nullptr;
    }
    if (container->pointerChildren)
        for (int i = container->count(); i-- > 0;)
            if (auto* hit = pick(*container->at(i), point)) return hit;
    // Also for children that take no input themselves.
    return object.pointer && object.hitsLocal(point) ? &object : nullptr;
}
DisplayObject* Stage::under(Point point) {
    for (int i = pointerChildren ? count() : 0; i-- > 0;)
        if (auto* hit = pick(*at(i), point)) return hit;
    return this;
}
void Stage::forget() {
    auto gone = [this](Weak<DisplayObject>& object) { return !object || object.get()->stage() != this; };
    std::erase_if(hovered_, gone);
    if (gone(pressed_)) pressed_ = {};
    if (focus_ && gone(focus_)) focus(nullptr);
}
static bool has(const std::vector<Weak<DisplayObject>>& list, const DisplayObject* object) {
    return std::ranges::any_of(list, [object](auto& one) { return one.get() == object; });
}
void Stage::hover(DisplayObject* object, PointerEvent& event) {
    std::vector<Weak<DisplayObject>> now;
    for (; object; object = object->parent()) now.push_back(object);
    auto before = std::exchange(hovered_, now);
    for (auto& one : before)
        if (auto left = one.lock(); left && !has(now, left.get())) {
            PointerEvent own = event;
            left->emit(Out, own);
        }
    for (size_t i = now.size(); i-- > 0;)
        if (auto entered = now[i].lock(); entered && !has(before, entered.get())) {
            PointerEvent own = event;
            entered->emit(Over, own);
        }
}
bool Stage::hand() const {
    for (auto& hovered : hovered_)
        if (auto* object = hovered.get(); object && object->hand) return true;
    return false;
}
void Stage::updateHover() {
    if (!inside_) return;
    DisplayObject* object = under(pointer_);
    // What a tap opens gets its place when it is drawn, so it can be entered one frame later.
    constexpr int opened = 2;
    if (sinceFinger_ >= opened)
        while (object && !has(hovered_, object)) object = object->parent();
    else if (sinceFinger_ >= 0)
        ++sinceFinger_;
    if (!hovered_.empty() && hovered_.front().get() == object) return;
    PointerEvent event;
    event.stage = pointer_;
    hover(object, event);
}
void Stage::pointerLeft() {
    inside_ = false;
    PointerEvent event;
    event.stage = pointer_;
    hover(nullptr, event);
}
void Stage::pointerMove(Point point, PointerEvent event) {
    inside_ = true;
    sinceFinger_ = -1;
    pointer_ = point;
    event.stage = point;
    Ref<DisplayObject> object = under(point);
    hover(object.get(), event);
    object->emit(Move, event);
}
void Stage::pointerDown(Point point, int button, PointerEvent event) {
    if (button != 0) return;
    inside_ = true;
    sinceFinger_ = -1;
    pointer_ = point;
    event.stage = point;
    Ref<DisplayObject> object = under(point);
    hover(object.get(), event);
    pressed_ = object;
    object->emit(Press, event);
}
// The innermost object with `hand` that a part belongs to: its button.
static DisplayObject* buttonOf(DisplayObject* part) {
    while (part && !part->hand) part = part->parent();
    return part;
}
void Stage::pointerUp(Point point, int button, PointerEvent event) {
    if (button != 0) return;
    event.stage = point;
    Ref<DisplayObject> object = under(point), was = pressed_.lock();
    pressed_ = {};
    PointerEvent click = event;
    object->emit(Release, event);
    if (object != was) {
        // What a button shows may move while it is pressed: another of its parts is under the pointer then.
        DisplayObject* const button = buttonOf(object.get());
        object = button == buttonOf(was.get()) ? button : nullptr;
    }
    if (object) object->emit(Click, click);
}
void Stage::pointerWheel(Point point, float amount, PointerEvent event) {
    event.stage = point;
    event.wheel = amount;
    Ref<DisplayObject>(under(point))->emit(Wheel, event);
}
void Stage::key(bool down, KeyEvent event) {
    Ref<DisplayObject> object = focus_ ? focus_.get() : this;
    object->emit(down ? KeyDown : KeyUp, event);
}
void Stage::focus(DisplayObject* object) {
    if (focus_.get() == object) return;
    focus_ = object;
    focusChanged.emit();
}

}  // namespace platform
