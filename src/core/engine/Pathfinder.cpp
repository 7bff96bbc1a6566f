#include "core/engine/Pathfinder.h"
#include <algorithm>
#include <array>
#include <cstdlib>

namespace core::engine {

void Pathfinder::resize(int width, int height) {
    width_ = width;
    height_ = height;
    blocked_.assign(size_t(width * height), 0);
}
void Pathfinder::setBlocked(Cell cell, bool blocked) {
    if (cell.x >= 0 && cell.y >= 0 && cell.x < width_ && cell.y < height_)
        blocked_[size_t(cell.y * width_ + cell.x)] = blocked;
}

static int sign(int v) { return (v > 0) - (v < 0); }

std::optional<Cell> Pathfinder::checkImmediateNeighbors(Cell current, Cell goal) const {
    const int x = sign(goal.x - current.x), y = sign(goal.y - current.y);
    for (Cell step : {Cell{x, y}, Cell{x, 0}, Cell{0, y}}) {
        const Cell next{current.x + step.x, current.y + step.y};
        if (!getBlocked(next)) return next;
    }
    return {};
}

// The last cell before the first obstacle on the straight line between two cells' middles. It looks at every
// cell that the line enters, so nobody who walks on it ends up in a wall; through a corner between two it may
// pass.
Cell Pathfinder::lastFree(Cell from, Cell to) const {
    const int64_t dx = std::abs(to.x - from.x), dy = std::abs(to.y - from.y);
    const int sx = sign(to.x - from.x), sy = sign(to.y - from.y);
    int64_t toRight = dy, toNext = dx;  // which side of the cell the line leaves by
    for (Cell at = from; at != to; from = at) {
        const int64_t side = toRight - toNext;
        if (side <= 0) {
            at.x += sx;
            toRight += 2 * dy;
        }
        if (side >= 0) {
            at.y += sy;
            toNext += 2 * dx;
        }
        if (getBlocked(at)) return from;
    }
    return to;
}

struct Step {
    int x, y, cost;
};
static constexpr Step steps[] = {{1, 0, 5}, {0, 1, 5},  {-1, 0, 5}, {0, -1, 5},
                                 {1, 1, 7}, {-1, 1, 7}, {1, -1, 7}, {-1, -1, 7}};

// A* in whole numbers: a step costs 5, a slanting one 7. left(cell) is what a way from there costs at least.
// The sum of both never falls from one cell to the next, and rises by 14 at most: so sixteen heaps in a ring
// keep all open cells in order. The search ends at the first cell for which arrived(cell) holds; way() then
// tells how to come to any cell that it met. It leads at most `around` cells beyond start and goal.
template <class Left, class Arrived>
bool Pathfinder::search(Cell start, Cell goal, int around, Left left, Arrived arrived) {
    if (start.x < 0 || start.y < 0 || start.x >= width_ || start.y >= height_) return false;
    left_ = std::max(0, std::min(start.x, goal.x) - around);
    top_ = std::max(0, std::min(start.y, goal.y) - around);
    const int right = std::min(width_ - 1, std::max(start.x, goal.x) + around);
    const int bottom = std::min(height_ - 1, std::max(start.y, goal.y) + around);
    stride_ = right - left_ + 3;  // with a blocked cell at each end
    constexpr int unseen = 1 << 30, closed = -1;
    cost_.assign(size_t(stride_ * (bottom - top_ + 3)), closed);
    from_.resize(cost_.size());
    for (int y = top_; y <= bottom; ++y)
        for (int x = left_; x <= right; ++x)
            if (!blocked_[size_t(y * width_ + x)]) cost_[size_t(index({x, y}))] = unseen;

    struct Open {
        Cell at;
        int index, cost;
    };
    std::array<std::vector<Open>, 16> ring;
    int open = 0;
    const auto add = [&](Cell cell, int i, int cost) {
        const int sum = cost + left(cell);
        cost_[size_t(i)] = cost;
        ring[size_t(sum & 15)].push_back({cell, i, cost});
        ++open;
        return sum;
    };
    for (int sum = add(start, index(start), 0); open > 0; ++sum)
        for (auto& now = ring[size_t(sum & 15)]; !now.empty();) {
            const Open next = now.back();
            now.pop_back();
            --open;
            if (next.cost > cost_[size_t(next.index)]) continue;  // a shorter way to it has been found since
            if (arrived(next.at)) return true;
            for (uint8_t way = 0; way < 8; ++way) {
                const Step& step = steps[way];
                const int i = next.index + step.y * stride_ + step.x;
                if (next.cost + step.cost >= cost_[size_t(i)]) continue;
                from_[size_t(i)] = way;
                add({next.at.x + step.x, next.at.y + step.y}, i, next.cost + step.cost);
            }
        }
    return false;
}

// Where the way has to turn. In between it is free in a straight line.
std::vector<Cell> Pathfinder::way(Cell start, Cell goal) const {
    std::vector<Cell> back{goal};
    while (back.back() != start) {
        const Step& step = steps[from_[size_t(index(back.back()))]];
        back.push_back({back.back().x - step.x, back.back().y - step.y});
    }
    std::vector<Cell> path;
    Cell corner = start;
    for (size_t i = back.size() - 1; i-- > 1;)
        if (lastFree(corner, back[i - 1]) != back[i - 1]) {
            corner = back[i];
            path.push_back(corner);
        }
    path.push_back(goal);
    return path;
}

PathfinderData Pathfinder::findPath(Cell start, Cell goal, SearchMode mode) {
    PathfinderData found;
    if (start == goal) {
        found.result = PathfinderData::AlreadyThere;
        return found;
    }
    const auto left = [goal](Cell cell) {
        const int dx = std::abs(cell.x - goal.x), dy = std::abs(cell.y - goal.y);
        return 5 * std::max(dx, dy) + 2 * std::min(dx, dy);
    };
    const Cell straight = mode == Astar ? start : lastFree(start, goal);
    if (straight == goal) {
        found.result = PathfinderData::Found;
        found.path = {goal};
    } else if (mode != LineDraw && !getBlocked(goal) &&
               search(start, goal, 10, left, [goal](Cell cell) { return cell == goal; })) {
        found.result = PathfinderData::Found;
        found.path = way(start, goal);
    } else if (straight != start) {
        found.result = PathfinderData::Collision;
        found.path = {straight};
    }
    return found;
}

static float distance(Cell cell, Point place) {
    const Point way = middle(cell) - place;
    return std::hypot(way.x, way.y);
}
bool Pathfinder::inReach(Cell cell, Point place, float radius) {
    return distance(cell, place) <= radius + cellSize / 2;
}
PathfinderData Pathfinder::findPath(Cell start, Point place, float radius, const Fn<bool(Cell)>& fits) {
    PathfinderData outcome;
    Cell nearest = start;
    const auto left = [](Cell) { return 0; };
    const auto arrived = [&](Cell cell) {
        const bool there = inReach(cell, place, radius) && (!fits || fits(cell));
        if (there || distance(cell, place) < distance(nearest, place)) nearest = cell;
        return there;
    };
    const bool found = search(start, cellAt(place), 20, left, arrived);
    if (nearest == start) {
        outcome.result = found ? PathfinderData::AlreadyThere : PathfinderData::Miss;
        return outcome;
    }
    outcome.result = found ? PathfinderData::Found : PathfinderData::Collision;
    outcome.path = way(start, nearest);
    return outcome;
}

}  // namespace core::engine
