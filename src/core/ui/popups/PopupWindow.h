// Base of every screen and dialog. Its middle is its origin. It slides in from the left, takes input once it
// has arrived, and drops out when it is closed.
#pragma once
#include "core/display/Panel.h"

namespace core {

class PopupWindow : public Panel {
public:
    PopupWindow();
    virtual void close();
    void forceClose();  // at once, without sliding
    bool closed() const { return closed_; }
    Signal<> signalClosed;  // it has gone; it is whole until everybody has heard it

    // While an answer is awaited it takes no clicks, nor lets it them through to what lies behind.
    void disable() { pointerChildren = false; }
    void enable() { pointerChildren = !closed_; }

    bool playOpenSound = true, playCloseSound = true;

protected:
    virtual void onAdded() { enter(); }  // its turn has come; one that waits for a picture enters later
    void enter();
    virtual void onEnter();   // it has arrived. The base first, then the time to ask for data
    virtual void onClosed();  // it has slid out. First what the player chose, then the base

private:
    bool added_ = false, closed_ = false, gone_ = false;
};

}  // namespace core
