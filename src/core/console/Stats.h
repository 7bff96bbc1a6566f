// For the developer: frames in the last second and those aimed at, milliseconds of the last frame, memory in
// use and its peak in MB. A click on the upper half raises the frame rate by one, on the lower half lowers
// it.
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
