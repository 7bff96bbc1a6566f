// The root of the tree: input goes in, pictures come out.
#pragma once
#include "platform/draw/display.h"

namespace platform {

class Stage : public Container {
public:
    Stage(int width, int height);
    ~Stage() override;
    Color background = 0xff000000;
    bool rough = false;  // draws scaled and turned pictures faster, without smoothing
    int width() const { return screen_->width(); }
    int height() const { return screen_->height(); }
    void resize(int width, int height);
    Signal<> resized;

    // Sends Over and Out where objects have moved under the resting pointer, or away from it. The frame loop
    // calls it.
    void updateHover();
    // Brings the picture up to date and returns the parts that changed (none: nothing did).
    const std::vector<IRect>& render(bool everything = false);
    const Bitmap& screen() const { return *screen_; }

    Point pointer() const { return pointer_; }
    bool hand() const;                  // the pointer is over something that can be pressed
    DisplayObject* under(Point point);  // what would get the pointer there
    DisplayObject* pressed() const { return pressed_.get(); }
    void focus(DisplayObject* object);  // what gets the keys; null: the stage
    DisplayObject* focused() const { return focus_.get(); }
    Signal<> focusChanged;
    Signal<std::string_view> typed;          // for the object that has the focus
    Signal<std::string_view, int> composed;  // letters still being put together, with the caret in them

    // Input, as the window or a test gives it. Only the first button presses and clicks.
    void pointerMove(Point point, PointerEvent event = {});
    void pointerDown(Point point, int button = 0, PointerEvent event = {});
    void pointerUp(Point point, int button = 0, PointerEvent event = {});
    void pointerWheel(Point point, float amount, PointerEvent event = {});
    void pointerLeft();  // the window
    // After its pointerUp(). The pointer stays there for a second tap, but enters nothing that appears later.
    void fingerLifted() { sinceFinger_ = 0; }
    void key(bool down, KeyEvent event);
    void text(std::string_view letters) { typed.emit(letters); }
    void compose(std::string_view letters, int caret) { composed.emit(letters, caret); }

    // The system's, through the window. Without a window the stage keeps a clipboard of its own.
    Fn<std::string()> readClipboard;
    Fn<void(std::string_view)> writeClipboard;

private:
    friend class Container;
    void forget();  // takes pointer and focus from objects that have left the stage
    DisplayObject* pick(DisplayObject& object, Point point);
    void hover(DisplayObject* object, PointerEvent& event);
    std::vector<IRect> differences(int across, int count) const;
    Ref<Bitmap> screen_;
    Recorder* list_;
    std::vector<uint64_t> tiles_, old_;
    std::vector<IRect> changed_;
    std::vector<Weak<DisplayObject>> hovered_;  // innermost first
    Weak<DisplayObject> pressed_, focus_;
    Point pointer_;
    bool inside_ = false;   // the pointer is over the stage
    int sinceFinger_ = -1;  // frames since a finger was lifted there; -1: none was
    std::string clipboard_;
};

}  // namespace platform
