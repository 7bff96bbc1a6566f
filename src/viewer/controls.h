// Small controls for tools. The game's screens have their own.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"

namespace viewer {
using namespace core;

Ref<UIBitmapButton> button(Panel& to, float x, float y, float width, std::string label,
                           const char* frame = "ButtonBGLightBlue");

// Calls back while the pointer is dragged from the handle, wherever it goes.
void onDrag(
    DisplayObject& handle, Fn<void(Point stage)> moved, Fn<void()> done = [] {});

// A list to choose from. Opens with a click; typing then narrows it.
class DropList : public Panel {
public:
    struct Item {
        std::string label, data;
    };
    explicit DropList(float width);
    std::vector<Item> items;
    int selected = -1;
    const Item* chosen() const {
        return selected >= 0 && size_t(selected) < items.size() ? &items[size_t(selected)] : nullptr;
    }
    Signal<> changed;  // by the user
    void setDisabled(bool yes);

protected:
    void paint(Recorder& recorder) override;

private:
    void open(bool yes);
    void choose(int shown);
    std::vector<int> shown() const;
    const float width_;
    const Ref<UIBitmapButton> field_;
    const Ref<Text> label_;
    const Ref<InputField> search_;  // while the list is open
    const Ref<Panel> list_;
    std::vector<Ref<Text>> rows_;
    const Ref<Box> mark_, thumb_;
    int first_ = 0;
};

class Stepper : public Panel {
public:
    explicit Stepper(std::string name);
    int value = 0;
    Signal<> changed;

protected:
    void paint(Recorder& recorder) override;

private:
    void step(int by);
    const std::string name_;
    const Ref<Text> text_;
};

class CheckBox : public Panel {
public:
    explicit CheckBox(std::string label, bool on);
    bool on;

protected:
    void paint(Recorder& recorder) override;

private:
    Ref<Picture> tick_;
};

}  // namespace viewer
