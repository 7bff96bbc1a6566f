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
void Pathfinder::setBlocked(Cell c, bool blocked) {
    if (c.x >= 0 && c.y >= 0 && c.x < width_ && c.y < height_) blocked_[size_t(c.y * width_ + c.x)] = blocked;
}

static int sign(int v) { return (v > 0) - (v < 0); }

std::optional<Cell> Pathfinder::checkImmediateNeighbors(Cell c, Cell goal) const {
    const int x = sign(goal.x - c.x), y = sign(goal.y - c.y);
    for (Cell next : {Cell{c.x + x, c.y + y}, Cell{c.x + x, c.y}, Cell{c.x, c.y + y}})
        if (!getBlocked(next)) return next;
    return {};
}

// The last cell before the first obstacle on the straight line between two cells' middles. It looks at every
// cell that the line enters, so nobody who walks on it ends up in a wall; through a corner between two it may
// pass.
Cell Pathfinder::lastFree(Cell from, Cell to) const {
    const int64_t dx = std::abs(to.x - from.x), dy = std::abs(to.y - from.y);
    const int sx = sign(to.x - from.x), sy = sign(to.y - from.y);
    int64_t toRight = dy, toNext = dx;  // which side of the cell the line leaves by
    for (Cell at = from; !(at == to); from = at) {
        const int64_t side = toRight - toNext;
        if (side <= 0) at.x += sx, toRight += 2 * dy;
        if (side >= 0) at.y += sy, toNext += 2 * dx;
        if (getBlocked(at)) return from;
    }
    return to;
}

struct Step {
    int x, y, cost;
};
static constexpr Step steps[] = {{1, 0, 5}, {0, 1, 5},  {-1, 0, 5}, {0, -1, 5},
                                 {1, 1, 7}, {-1, 1, 7}, {1, -1, 7}, {-1, -1, 7}};

// A* in whole numbers: a step costs 5, a slanting one 7. With what is at least left to go, that sum never
// falls from one cell to the next and rises by 14 at most: sixteen heaps in a ring keep all open cells in
// order. It ends at the first cell that counts as the goal; way() then tells how to come to any cell it met.
// So many cells around both it may lead off to the sides.
template <class Left, class Arrived>
bool Pathfinder::search(Cell start, Cell goal, int around, Left left, Arrived arrived) {
    if (start.x < 0 || start.y < 0 || start.x >= width_ || start.y >= height_) return false;
    left_ = std::max(0, std::min(start.x, goal.x) - around);
    top_ = std::max(0, std::min(start.y, goal.y) - around);
    const int right = std::min(width_ - 1, std::max(start.x, goal.x) + around),
              bottom = std::min(height_ - 1, std::max(start.y, goal.y) + around);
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
    const auto add = [&](Cell c, int i, int cost) {
        const int sum = cost + left(c);
        cost_[size_t(i)] = cost;
        ring[size_t(sum & 15)].push_back({c, i, cost});
        ++open;
        return sum;
    };
    for (int sum = add(start, index(start), 0); open > 0; ++sum)
        for (auto& now = ring[size_t(sum & 15)]; !now.empty();) {
            const Open o = now.back();
            now.pop_back();
            --open;
            if (o.cost > cost_[size_t(o.index)]) continue;  // a shorter way to it has been found since
            if (arrived(o.at)) return true;
            for (uint8_t k = 0; k < 8; ++k) {
                const Step& s = steps[k];
                const int i = o.index + s.y * stride_ + s.x;
                if (o.cost + s.cost >= cost_[size_t(i)]) continue;
                from_[size_t(i)] = k;
                add({o.at.x + s.x, o.at.y + s.y}, i, o.cost + s.cost);
            }
        }
    return false;
}

// Where the way has to turn. In between it is free in a straight line.
std::vector<Cell> Pathfinder::way(Cell start, Cell goal) const {
    std::vector<Cell> back{goal};
    while (!(back.back() == start)) {
        const Step& s = steps[from_[size_t(index(back.back()))]];
        back.push_back({back.back().x - s.x, back.back().y - s.y});
    }
    std::vector<Cell> path;
    Cell corner = start;
    for (size_t i = back.size() - 1; i-- > 1;)
        if (!(lastFree(corner, back[i - 1]) == back[i - 1])) path.push_back(corner = back[i]);
    path.push_back(goal);
    return path;
}

PathfinderData Pathfinder::findPath(Cell start, Cell goal, SearchMode mode) {
    PathfinderData d;
    if (start == goal) {
        d.result = PathfinderData::AlreadyThere;
        return d;
    }
    const auto left = [goal](Cell c) {
        const int dx = std::abs(c.x - goal.x), dy = std::abs(c.y - goal.y);
        return 5 * std::max(dx, dy) + 2 * std::min(dx, dy);
    };
    const Cell straight = mode == Astar ? start : lastFree(start, goal);
    if (straight == goal) {
        d.result = PathfinderData::Found;
        d.path = {goal};
    } else if (mode != LineDraw && !getBlocked(goal) &&
               search(start, goal, 10, left, [goal](Cell c) { return c == goal; })) {
        d.result = PathfinderData::Found;
        d.path = way(start, goal);
    } else if (!(straight == start)) {
        d.result = PathfinderData::Collision;
        d.path = {straight};
    }
    return d;
}

static float distance(Cell c, Point place) {
    const Point way = middle(c) - place;
    return std::hypot(way.x, way.y);
}
bool Pathfinder::inReach(Cell c, Point place, float radius) {
    return distance(c, place) <= radius + cellSize / 2;
}
PathfinderData Pathfinder::findPath(Cell start, Point place, float radius, const Fn<bool(Cell)>& fits) {
    PathfinderData d;
    Cell nearest = start;
    const auto left = [](Cell) { return 0; };
    const auto arrived = [&](Cell c) {
        const bool there = inReach(c, place, radius) && (!fits || fits(c));
        if (there || distance(c, place) < distance(nearest, place)) nearest = c;
        return there;
    };
    const bool found = search(start, cellAt(place), 20, left, arrived);
    if (nearest == start) {
        d.result = found ? PathfinderData::AlreadyThere : PathfinderData::Miss;
        return d;
    }
    d.result = found ? PathfinderData::Found : PathfinderData::Collision;
    d.path = way(start, nearest);
    return d;
}

}  // namespace core::engine
