// Ways over a zone's cells.
#pragma once
#include <optional>
#include "core/engine/iso.h"

namespace core::engine {

struct PathfinderData {
    enum Result {
        AlreadyThere,
        Found,
        Collision,  // the way ends before an obstacle
        Miss
    } result = Miss;
    std::vector<Cell> path;  // to be walked to one after the other, in straight lines; without the start
};

class Pathfinder {
public:
    explicit Pathfinder(int width = 1, int height = 1) { resize(width, height); }
    void resize(int width, int height);  // and nothing is blocked
    void setBlocked(Cell c, bool blocked = true);
    bool getBlocked(Cell c) const {  // also everything outside
        return c.x < 0 || c.y < 0 || c.x >= width_ || c.y >= height_ || blocked_[size_t(c.y * width_ + c.x)];
    }

    enum SearchMode {
        LineDraw,  // straight on, up to the first obstacle
        Astar,     // the shortest way round all obstacles, unless it leads too far off
        Dual       // straight on if that is free, else round; if there is no way, as far as straight on leads
    };
    // Whoever stands on a blocked cell can leave it.
    PathfinderData findPath(Cell start, Cell goal, SearchMode mode);
    // To within reach of a place: to the nearest free cell from which a thing there can be touched, and that
    // fits. If there is no way to any, as near to it as one can get (Collision).
    PathfinderData findPath(Cell start, Point place, float radius, const Fn<bool(Cell)>& fits = {});
    static bool inReach(Cell c, Point place, float radius);
    // The first step towards a goal when a straight line is blocked at once; none: there is none.
    std::optional<Cell> checkImmediateNeighbors(Cell current, Cell goal) const;

private:
    Cell lastFree(Cell from, Cell to) const;
    template <class Left, class Arrived>
    bool search(Cell start, Cell goal, int around, Left left, Arrived arrived);
    std::vector<Cell> way(Cell start, Cell goal) const;
    int width_, height_;
    std::vector<uint8_t> blocked_;
    std::vector<int> cost_;  // of the cells around a search, kept for the next one
    std::vector<uint8_t> from_;
    int left_ = 0, top_ = 0, stride_ = 0;  // where they lie
    int index(Cell c) const { return (c.y - top_ + 1) * stride_ + c.x - left_ + 1; }
};

}  // namespace core::engine
