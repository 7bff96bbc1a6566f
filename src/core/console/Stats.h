// For the developer: frames in the last second of those aimed at, the last frame's milliseconds, memory in
// use and the most of it so far, in MB. A click on its upper half asks for one frame a second more, on its
// lower half for one less.
#pragma once
#include "core/core.h"

namespace core {

class Stats : public Container {
public:
    explicit Stats(bool graph = true);

private:
    void count(float seconds);
    void showRate();
    void plot(Color color, double height);
    const Ref<Label> lines_[4];
    Ref<Bitmap> graph_;
    int frames_ = 0;
    double readAt_ = 0, most_ = 0;
};

}  // namespace core
