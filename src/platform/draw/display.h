// The display tree. Parents own their children; everything else may hold a Ref or a Weak.
#pragma once
#include <string>
#include <string_view>
#include "platform/draw/bitmap.h"
#include "platform/draw/event.h"
#include "platform/draw/filter.h"

namespace platform {

class Container;
class Recorder;
class Stage;

// The mask of an object. An object that serves as a mask is not painted itself.
class MaskedBy {
public:
    MaskedBy() = default;
    ~MaskedBy();
    MaskedBy(const MaskedBy&) = delete;
    MaskedBy& operator=(const MaskedBy&) = delete;
    MaskedBy& operator=(Ref<DisplayObject> o);
    DisplayObject* get() const { return mask_.get(); }
    DisplayObject* operator->() const { return get(); }
    explicit operator bool() const { return get(); }

private:
    Ref<DisplayObject> mask_;
};

class DisplayObject : public Object {
public:
    // Plain values: write them at any time. The next frame finds what has changed by itself.
    float x = 0, y = 0, scaleX = 1, scaleY = 1;
    float rotation = 0;  // degrees clockwise; every frame brings it back to -180..180
    float shear = 0;     // degrees
    float alpha = 1;     // of the group as a whole; 1.5 stays 1.5, and looks like 1
    bool visible = true;
    bool pointer = true;          // takes pointer input itself
    bool pointerChildren = true;  // lets its children take it
    bool hand = false;            // the pointer becomes a hand over it
    Blend blend = Blend::Normal;  // of the group as a whole
    bool clipped = false;         // shows only the area `scroll`, moved to 0, 0
    ColorTransform color{};
    std::vector<Filter> filters;
    // A mask shows the object only where the mask has pixels; a hit area takes the pointer in its place. Both
    // work while they are hidden, and without a parent: then they are placed in the object's own coordinates.
    MaskedBy mask;
    Ref<DisplayObject> hitArea;
    Rect scroll{};
    std::string name;

    // Size and place.
    float width() const, height() const;  // as seen from the parent, with all its children
    void setWidth(float w), setHeight(float h);
    Rect bounds() const;       // in the parent's coordinates
    Rect stageBounds() const;  // on the stage
    Rect pixelBounds();        // where it really shows something, in its own coordinates
    virtual Rect localBounds() const { return {}; }
    Matrix matrix() const {
        return rotation == 0 && shear == 0 ? Matrix{scaleX, 0, 0, scaleY, x, y} : turned();
    }
    void setMatrix(const Matrix& m);
    Matrix worldMatrix() const;
    Point toStage(Point p) const { return worldMatrix() * p; }
    Point toLocal(Point p) const { return worldMatrix().inverse() * p; }
    bool hits(Point stagePoint) const;

    // The tree.
    Container* parent() const { return parent_; }
    Stage* stage() const;
    void removeFromParent();

    virtual std::string_view shownText() const { return {}; }  // what a reader sees here

    // The listener ends with its owner. Its lambda takes the event, or nothing.
    template <class E, class F>
    void on(const EventType<E>& type, Object* owner, F listener) {
        if constexpr (std::is_same_v<E, PointerEvent>) pressable_ = true;
        listeners_.add(&type, owner, [listener = std::move(listener)](Event& e) mutable {
            if constexpr (std::is_invocable_v<F&, E&>)
                listener(static_cast<E&>(e));
            else
                listener();
        });
    }
    template <class E>
    void off(const EventType<E>& event, const Object* owner) {
        listeners_.remove([&](const void* type, const Object* o) { return type == &event && o == owner; });
    }
    // button->emit(Out, PointerEvent{}); also for a game's own events, which bubble likewise.
    template <class E>
    void emit(const EventType<E>& type, E&& event) {
        dispatch(&type, type.bubbles, event);
    }
    template <class E>
    void emit(const EventType<E>& type, E& event) {
        dispatch(&type, type.bubbles, event);
    }

protected:
    friend class Container;
    friend class MaskedBy;
    friend class Recorder;
    friend class Stage;
    DisplayObject() = default;
    ~DisplayObject() override;
    virtual void paint(Recorder&) {}
    virtual bool hitsLocal(Point p) const { return localBounds().has(p); }
    virtual Container* asContainer() { return nullptr; }

private:
    Matrix turned() const;
    void dispatch(const void* type, bool bubbles, Event& event);
    bool shows(Point& p) const;  // from the parent's coordinates to its own; false outside the window
    Container* parent_ = nullptr;
    Listeners<Event&> listeners_;
    int masks_ = 0;           // how many objects this one masks
    bool pressable_ = false;  // has or had listeners for pointer events
};

class Container : public DisplayObject {
public:
    Container() = default;
    ~Container() override;
    // Adding a child that is here already only moves it to its new place in the order.
    template <class T>
    Ref<T> add(Ref<T> child) {
        insert(child.get(), -1);
        return child;
    }
    template <class T>
    Ref<T> addAt(Ref<T> child, int index) {
        insert(child.get(), index);
        return child;
    }
    void remove(DisplayObject* child);
    void remove(const Ref<DisplayObject>& child) { remove(child.get()); }
    void removeAll();  // the topmost first
    int count() const { return int(children_.size()); }
    const Ref<DisplayObject>& at(int i) const { return children_[size_t(i)]; }
    const std::vector<Ref<DisplayObject>>& children() const { return children_; }
    int indexOf(const DisplayObject* child) const;     // -1: not here
    DisplayObject* find(std::string_view name) const;  // anywhere below
    bool contains(const DisplayObject* object) const;  // itself included
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
    bool hitsLocal(Point p) const override;
    Container* asContainer() override { return this; }

private:
    void insert(DisplayObject* child, int index);
    std::vector<Ref<DisplayObject>> children_;
};

// Shows a bitmap.
class Picture : public DisplayObject {
public:
    explicit Picture(Ref<const Bitmap> b = nullptr) : bitmap(std::move(b)) {}
    Ref<const Bitmap> bitmap;
    bool smooth = true;  // when scaled or turned
    bool snap = true;    // to whole pixels, unless turned
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
};

// The cells of a sheet, left to right and downwards. They are parts of it, not copies.
class Sheet final : public Object {
public:
    Sheet(const Ref<const Bitmap>& bitmap, int cellWidth, int cellHeight);
    int count() const { return int(cells_.size()); }
    const Ref<const Bitmap>& at(int frame) const;  // the last one beyond the end

private:
    std::vector<Ref<const Bitmap>> cells_;
};

// Shows one cell of a sheet; another one costs nothing: sprite->frame = 3.
class Sprite : public DisplayObject {
public:
    explicit Sprite(Ref<const Sheet> s, int frame = 0) : sheet(std::move(s)), frame(frame) {}
    Ref<const Sheet> sheet;
    int frame;
    bool smooth = true, snap = true;
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
};

// A rectangle of one colour.
class Box : public DisplayObject {
public:
    Box(float w, float h, Color c) : w(w), h(h), fill(c) {}
    float w, h;
    Color fill;
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
};

// For the developer: a line an object with its class, name, text, and place on the stage; the bottom first.
std::string treeText(DisplayObject& object, int levels = 100);

}  // namespace platform
