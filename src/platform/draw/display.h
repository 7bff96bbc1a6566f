// The display tree. Parents own their children; everything else may hold a Ref or a Weak.
#pragma once
#include <string>
#include <string_view>
#include "platform/draw/bitmap.h"
#include "platform/draw/event.h"

namespace platform {

class Container;
class Recorder;
class Stage;

struct Filter {
    enum Kind : uint8_t { BlurKind, GlowKind, InnerGlowKind, ShadowKind, MatrixKind } kind;
    float blur = 0, strength = 1, dx = 0, dy = 0;
    Color color = 0;
    ColorMatrix matrix{};
    static Filter blurred(float radius = 4) { return {BlurKind, radius}; }
    static Filter glow(Color c = 0xffff0000, float blur = 6, float strength = 2) {
        return {GlowKind, blur, strength, 0, 0, c};
    }
    static Filter innerGlow(Color c, float blur = 6, float strength = 2) {
        return {InnerGlowKind, blur, strength, 0, 0, c};
    }
    static Filter shadow(float distance = 4, float angle = 45, Color c = 0xff000000, float blur = 4,
                         float strength = 1);
    static Filter colors(const ColorMatrix& m) {
        Filter f{MatrixKind};
        f.matrix = m;
        return f;
    }
};

class DisplayObject : public Object {
public:
    // Plain values: write them at any time. Nothing needs to be told; the frame sees what changed.
    float x = 0, y = 0, scaleX = 1, scaleY = 1;
    float rotation = 0, shear = 0;  // degrees
    float alpha = 1;                // of the group as a whole
    bool visible = true;
    bool pointer = true;          // takes pointer input itself
    bool pointerChildren = true;  // lets its children take it
    bool hand = false;            // the pointer becomes a hand over it
    Blend blend = Blend::Normal;
    bool clipped = false;  // show only scroll's area, moved to 0, 0
    Rect scroll{};
    ColorTransform color{};
    std::vector<Filter> filters;
    Ref<DisplayObject> mask;  // shown only where the mask has pixels
    Ref<DisplayObject> hitArea;
    std::string name;

    Matrix matrix() const;
    void setMatrix(const Matrix& m);
    float width() const, height() const;  // as seen from the parent
    void setWidth(float w), setHeight(float h);
    Rect bounds() const;  // in the parent's coordinates
    virtual Rect localBounds() const { return {}; }
    Container* parent() const { return parent_; }
    Stage* stage() const;
    void removeFromParent();
    Matrix worldMatrix() const;
    Point toStage(Point p) const { return worldMatrix() * p; }
    Point toLocal(Point p) const { return worldMatrix().inverse() * p; }
    bool hits(Point stagePoint) const;
    Rect pixelBounds();  // where it really shows something, in its own coordinates
    virtual std::string_view shownText() const { return {}; }  // what a reader sees here

    // The listener ends with its owner. Its lambda takes the event, or nothing.
    template <class E, class F>
    void on(const EventType<E>& t, Object* owner, F f) {
        listen(&t, owner, [f = std::move(f)](Event& e) mutable {
            if constexpr (std::is_invocable_v<F&, E&>)
                f(static_cast<E&>(e));
            else
                f();
        });
    }
    template <class E>
    void off(const EventType<E>& t, const Object* owner) {
        unlisten(&t, owner);
    }
    template <class E>
    void emit(const EventType<E>& t, E&& e) {
        send(&t, t.bubbles, e);
    }
    template <class E>
    void emit(const EventType<E>& t, E& e) {
        send(&t, t.bubbles, e);
    }

protected:
    friend class Container;
    friend class Recorder;
    friend class Stage;
    DisplayObject() = default;
    ~DisplayObject() override;
    virtual void paint(Recorder&) {}
    virtual bool hitsLocal(Point p) const { return localBounds().has(p); }
    virtual Container* asContainer() { return nullptr; }

private:
    void listen(const void* type, Object* owner, Fn<void(Event&)> f) {
        listeners_.add(type, owner, std::move(f));
    }
    void unlisten(const void* type, const Object* owner) {
        listeners_.remove([=](const void* t, const Object* o) { return t == type && o == owner; });
    }
    void send(const void* type, bool bubbles, Event& e);
    Container* parent_ = nullptr;
    Listeners<Event&> listeners_;
    struct Filtered {
        uint64_t key = 0;
        Ref<Bitmap> picture;
        float x = 0, y = 0, scale = 1;
    } filtered_;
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
    void removeAll();
    int count() const { return int(children_.size()); }
    const Ref<DisplayObject>& at(int i) const { return children_[size_t(i)]; }
    const std::vector<Ref<DisplayObject>>& children() const { return children_; }
    int indexOf(const DisplayObject* child) const;
    DisplayObject* find(std::string_view name) const;  // anywhere below
    bool contains(const DisplayObject* o) const;
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
    bool hitsLocal(Point p) const override;
    Container* asContainer() override { return this; }

private:
    void insert(DisplayObject* child, int index);
    std::vector<Ref<DisplayObject>> children_;
};

// Shows a bitmap. Without rotation and scale it snaps to whole pixels unless told otherwise.
class Picture : public DisplayObject {
public:
    explicit Picture(Ref<const Bitmap> b = nullptr) : bitmap(std::move(b)) {}
    Ref<const Bitmap> bitmap;
    bool smooth = true, snap = true;
    bool hitPixels = false;  // transparent places let the pointer through
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
    bool hitsLocal(Point p) const override;
};

// A sheet cut into its frames, left to right and downwards. Show them with a Picture: picture->bitmap =
// sheet->at(3).
class Sheet final : public Object {
public:
    Sheet(const Bitmap& b, int frameWidth, int frameHeight);
    int count() const { return int(frames_.size()); }
    const Ref<const Bitmap>& at(int frame) const;  // the last one beyond the end

private:
    std::vector<Ref<const Bitmap>> frames_;
};

// A rectangle of one colour, the cheap way.
class Box : public DisplayObject {
public:
    Box(float w, float h, Color c) : w(w), h(h), fill(c) {}
    float w, h;
    Color fill;
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;
};

}  // namespace platform
