/*
 * Counts frames and shows the result as four lines of text and, if wanted, as a graph that moves
 * to the left. The frame signal drives count(): it writes the milliseconds each time, but the
 * other lines and the graph only when a second has passed. A click changes the frame rate of the
 * app itself, which is also the measure for the frame curve.
 */
#include "core/console/Stats.h"
#include <algorithm>
#include <cmath>

namespace core {

constexpr int wide = 70, textHeight = 45, graphAt = 50, graphHeight = 50;
constexpr Color ground = 0xff000033, colors[] = {0xffffff00, 0xff00ff00, 0xff00ffff, 0xffff0070};
// These index both lines_ and colors, so their order must match that of the labels in the
// constructor.
enum { Frames, Time, Memory, Most };

static Ref<Label> line(int i, const char* text) {
    auto label = make<Label>(text, TextStyle{.size = 9, .color = colors[i], .font = Font::Sans});
    label->x = 2;
    label->y = 2 + float(i) * (label->layout().lineHeight() - 2);
    return label;
}

Stats::Stats(bool graph) : lines_{line(0, "FPS:"), line(1, "MS:"), line(2, "MEM:"), line(3, "MAX:")} {
    add(make<Box>(float(wide), float(graph ? graphAt + graphHeight : textHeight), ground));
    for (auto& l : lines_) add(l);
    if (graph) {
        graph_ = make<Bitmap>(wide, graphHeight, ground);
        add(make<Picture>(graph_))->y = graphAt;
    }
    app().frame.add(this, [this](float seconds) {
        if (visible && stage()) count(seconds);
    });
    on(Click, this, [this](PointerEvent& e) {
        int& rate = app().framesPerSecond;
        // The rate is a divisor in count(), so it must not fall to 0.
        rate = std::clamp(rate + (e.local().y > height() / 2 ? -1 : 1), 1, 120);
        showRate();
    });
}

void Stats::showRate() {
    lines_[Frames]->text = "FPS: " + std::to_string(frames_) + " / " + std::to_string(app().framesPerSecond);
}

void Stats::count(float seconds) {
    const double milliseconds = std::round(double(seconds) * 1000);
    if (reached(readAt_ + 1)) {
        readAt_ = gameTime();
        const double memory = std::round(double(memoryUse()) / 1024 / 1024 * 1000) / 1000;
        most_ = std::max(most_, memory);
        showRate();
        lines_[Memory]->text = "MEM: " + Value(memory).toText();
        lines_[Most]->text = "MAX: " + Value(most_).toText();
        // A text wider than 66 is squeezed to that width, a shorter one keeps its shape.
        for (auto& l : lines_) l->scaleX = std::min(1.f, float(wide - 4) / l->layout().width());
        if (graph_) {
            // Moves the picture one column to the left; the column that gets free at the right is
            // cleared before the new points go there.
            graph_->set(*graph_, {1, 0, wide - 1, graphHeight}, 0, 0);
            graph_->fill({wide - 1, 0, 1, graphHeight}, ground);
            // The rate aimed at lies at the top: 60 frames of 60 give 50, 30 of 60 give 25.
            plot(colors[Frames], 50. * frames_ / app().framesPerSecond);
            if (milliseconds < 102) plot(colors[Time], milliseconds / 2);
            // The fourth root lets small and large amounts share one scale: 32 MB give 18, 512 MB
            // give 38.
            plot(colors[Memory], std::pow(memory * 5000, 0.25) - 2);
            plot(colors[Most], std::pow(most_ * 5000, 0.25) - 2);
        }
        // Reset before the current frame is counted, which thus belongs to the next second.
        frames_ = 0;
    }
    ++frames_;
    lines_[Time]->text = "MS: " + std::to_string(int(milliseconds));
}
void Stats::plot(Color color, double height) {
    // Below 1 nothing is drawn; what is higher than the graph stays on its top row.
    if (height >= 1) graph_->fill({wide - 1, graphHeight - std::min(graphHeight, int(height)), 1, 1}, color);
}

}  // namespace core
