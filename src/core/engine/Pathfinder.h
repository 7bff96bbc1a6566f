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
    std::vector<Cell> path;  // the corners to walk to in straight lines, without the start
};

class Pathfinder {
public:
    explicit Pathfinder(int width = 1, int height = 1) { resize(width, height); }
    void resize(int width, int height);  // and nothing is blocked
    void setBlocked(Cell cell, bool blocked = true);
    bool getBlocked(Cell cell) const {  // also everything outside
        return cell.x < 0 || cell.y < 0 || cell.x >= width_ || cell.y >= height_ ||
               blocked_[size_t(cell.y * width_ + cell.x)];
    }

    enum SearchMode {
        LineDraw,  // straight on, up to the first obstacle
        Astar,     // the shortest way round all obstacles, unless it leads too far off
        Dual       // LineDraw if that reaches the goal, else Astar, else as far as LineDraw comes
    };
    // The start may be blocked: a figure that stands there can leave it.
    PathfinderData findPath(Cell start, Cell goal, SearchMode mode);
    // To the nearest free cell within reach of a thing at that place for which fits(cell) holds. If none can
    // be reached, as near as possible (Collision).
    PathfinderData findPath(Cell start, Point place, float radius, const Fn<bool(Cell)>& fits = {});
    static bool inReach(Cell cell, Point place, float radius);
    // A first step towards the goal when the straight line is blocked at once, if there is one.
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
    int left_ = 0, top_ = 0, stride_ = 0;  // the place of those cells in the zone
    int index(Cell cell) const { return (cell.y - top_ + 1) * stride_ + cell.x - left_ + 1; }
};

}  // namespace core::engine
