// The root of the tree: input goes in, pictures come out.
#pragma once
#include "platform/draw/display.h"

namespace platform {

class Stage : public Container {
public:
    Stage(int width, int height);
    ~Stage() override;
    Color background = 0xff000000;
    bool rough = false;  // pictures that are scaled or turned are drawn faster, and show it
    int width() const { return screen_->width(); }
    int height() const { return screen_->height(); }
    void resize(int width, int height);
    Signal<> resized;

    // Tells those who came under the resting pointer, or left it, because something moved. Every frame does
    // it.
    void updateHover();
    // Brings the picture up to date and returns the parts that changed (none: nothing did).
    const std::vector<IRect>& render(bool everything = false);
    const Bitmap& screen() const { return *screen_; }

    Point pointer() const { return pointer_; }
    bool hand() const;              // the pointer is over something that can be pressed
    DisplayObject* under(Point p);  // who would get the pointer
    DisplayObject* pressed() const { return pressed_.get(); }
    void focus(DisplayObject* o);  // who gets the keys; nobody: the stage
    DisplayObject* focused() const { return focus_.get(); }
    Signal<> focusChanged;
    Signal<std::string_view> typed;          // for whoever has the focus
    Signal<std::string_view, int> composed;  // letters still being put together, with the caret in them

    // Input, as the window or a test gives it. Only the first button presses and clicks.
    void pointerMove(Point p, PointerEvent e = {});
    void pointerDown(Point p, int button = 0, PointerEvent e = {});
    void pointerUp(Point p, int button = 0, PointerEvent e = {});
    void pointerWheel(Point p, float amount, PointerEvent e = {});
    void pointerLeft();  // a finger was lifted, or the pointer left the window
    void key(bool down, KeyEvent e);
    void text(std::string_view t) { typed.emit(t); }
    void compose(std::string_view t, int caret) { composed.emit(t, caret); }

    // The window connects these to the system's; without one they are a text of the stage's own.
    Fn<std::string()> readClipboard;
    Fn<void(std::string_view)> writeClipboard;

private:
    friend class Container;
    void forget();  // those who have left the stage have neither pointer nor focus
    DisplayObject* pick(DisplayObject& o, Point p);
    void hover(DisplayObject* o, PointerEvent& e);
    std::vector<IRect> differences(int across, int count) const;
    Ref<Bitmap> screen_;
    Recorder* list_;
    std::vector<uint64_t> tiles_, old_;
    std::vector<IRect> changed_;
    std::vector<Weak<DisplayObject>> hovered_;  // innermost first
    Weak<DisplayObject> pressed_, focus_;
    Point pointer_;
    bool inside_ = false;  // the pointer is over the stage
    std::string clipboard_;
};

}  // namespace platform
