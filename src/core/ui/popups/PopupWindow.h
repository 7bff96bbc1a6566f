// Base of all screens and dialogs. It slides in from the left, then takes input, and drops out when it is
// closed. It shrinks if it does not fit the screen.
#pragma once
#include "core/display/Panel.h"
#include "core/ui/Holds.h"

namespace core {

class PopupWindow : public Panel {
public:
    PopupWindow();
    virtual void close();
    void forceClose();  // at once, without sliding
    bool closed() const { return closed_; }
    float ahead() const { return sliding_ ? restX_ - x : 0; }  // how far it has yet to slide to its place
    Signal<> signalClosed;  // after it has left the screen; its listeners may still use it

    bool playOpenSound = true, playCloseSound = true;

protected:
    virtual void onAdded() { enter(); }  // its turn has come; one that waits for a picture enters later
    void enter();
    virtual void onEnter();   // it has arrived. The base first, then the time to ask for data
    virtual void onClosed();  // it has slid out. First what the player chose, then the base

    Point home{0, 0};                       // where its origin rests, from the middle of the screen
    Point fromMiddle(Point inside) const {  // likewise for a place in it, once it has arrived
        return {x + inside.x * scaleX, y + inside.y * scaleY};
    }
    virtual Rect whole() const { return localBounds(); }  // what must fit the screen: light and rays need not

private:
    void fit();
    Hold arriving_, leaving_;
    Ref<Tween> sliding_;
    float restX_ = 0;
    bool added_ = false, closed_ = false, gone_ = false;
};

}  // namespace core
