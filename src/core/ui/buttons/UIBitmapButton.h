// Base of everything that can be pressed:
//   auto buy = add(make<UIBitmapButton>("ButtonBGLightGreen", 120, 40));
//   buy->face->text("Buy", 60, 18, 16);
//   buy->on(Click, this, [this] { purchase(); });
#pragma once
#include "core/display/Panel.h"

namespace core {

class UIBitmapButton : public Container {
public:
    enum class State : uint8_t { Up, Over, Down, Disabled };
    explicit UIBitmapButton(Ref<const Bitmap> up = nullptr);
    UIBitmapButton(std::string_view frame, int width, int height);  // stretched; pressed, it is turned over
    State state() const;
    // The innermost button that something belongs to. A button may lie on another one: each has its own
    // clicks.
    static UIBitmapButton* of(DisplayObject* part);
    bool disabled() const { return !pointer; }
    void setDisabled(bool yes, bool tellsWhy = false);  // tellsWhy: the pointer still finds it, for a tooltip
    // Asked before each drawing: buy->offWhile = [this] { return !item; };
    // The pointer still finds it then, too.
    Fn<bool()> offWhile;
    // For small ones: so many pixels beside, above and below it also belong to it.
    void widen(float beside, float above);

    // Its picture is brighter under the pointer and faded while disabled, unless there are others for that.
    void setPicture(Ref<const Bitmap> up, Ref<const Bitmap> over = nullptr, Ref<const Bitmap> down = nullptr,
                    Ref<const Bitmap> disabled = nullptr);
    ColorTransform bright{1.2f, 1.2f, 1.2f};
    float faded = 0.6f;
    bool pressIn = true;              // pressed, it sinks or is turned over; else it only stays bright
    bool chosen = false;              // of several, like an open tab
    Ref<const Bitmap> chosenPicture;  // what it looks like then
    const Ref<Container> body;        // picture and face; moved, the button has its origin elsewhere
    const Ref<Panel> face;            // what lies on the picture; it sinks when the button is pressed

    bool sounds = true;
    bool resetOnRemoved = true;  // is enabled again when it leaves the stage

protected:
    virtual void look(State state);  // sets all that differs between the states; runs before each drawing
    void paint(Recorder& recorder) override;

private:
    bool held() const;
    void spread();  // its reach follows its size
    const Ref<Picture> picture_;
    Ref<const Bitmap> pictures_[4];
    bool turns_ = false, over_ = false;
    bool hand_ = false;  // whether it had the hand before it was disabled
    Ref<Box> reach_;     // takes the pointer if it is widened
    Point wider_;
};

}  // namespace core
