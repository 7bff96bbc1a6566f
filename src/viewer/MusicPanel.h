// Plays the music of battles with the effects, and finds the point to which a track should loop. Its origin
// is the middle of the window's upper edge.
#pragma once
#include "platform/text/input.h"
#include "viewer/controls.h"

namespace viewer {

class Seekbar : public Panel {  // follows the music; its thumb can be dragged
public:
    Seekbar();

protected:
    void paint(Recorder& recorder) override;

private:
    const Ref<Box> bar_, loadbar_, offset_, thumb_;
    bool drags_ = false;
    float grabbed_ = 0;  // where the thumb was taken
};

class VolumeSlider : public Panel {  // closes by itself after a while
public:
    VolumeSlider();
    void toggleMe();

private:
    void closeLater();
    const Ref<Box> bar_, thumb_;
    const Ref<Text> level_;
    int timer_ = 0;
};

class MusicPanel : public Panel {
public:
    explicit MusicPanel(std::string baseURL);
    const Ref<DropList> musicList;

private:
    void play();
    void setOffset(int ms);
    const std::string base_;
    const Ref<InputField> offsetInput_;
    const Ref<VolumeSlider> volume_;
};

}  // namespace viewer
