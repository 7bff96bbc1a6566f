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

PathfinderData Pathfinder::findPath(Cell start, Cell goal, SearchMode mode) {
    PathfinderData d;
    if (start == goal) {
        d.result = PathfinderData::AlreadyThere;
        return d;
    }
    const Cell straight = mode == Astar ? start : lastFree(start, goal);
    if (straight == goal || (mode != LineDraw && search(start, goal, d.path))) {
        d.result = PathfinderData::Found;
        if (d.path.empty()) d.path = {goal};
    } else if (!(straight == start)) {
        d.result = PathfinderData::Collision;
        d.path = {straight};
    }
    return d;
}

struct Step {
    int x, y, cost;
};
static constexpr Step steps[] = {{1, 0, 5}, {0, 1, 5},  {-1, 0, 5}, {0, -1, 5},
                                 {1, 1, 7}, {-1, 1, 7}, {1, -1, 7}, {-1, -1, 7}};

// A* in whole numbers: a step costs 5, a slanting one 7. With what is at least left to go, that sum never
// falls from one cell to the next and rises by 14 at most: sixteen heaps in a ring keep all open cells in
// order.
bool Pathfinder::search(Cell start, Cell goal, std::vector<Cell>& path) {
    const bool outside = start.x < 0 || start.y < 0 || start.x >= width_ || start.y >= height_;
    if (outside || getBlocked(goal)) return false;
    constexpr int around = 10;  // so far a way may lead off to the sides
    const int left = std::max(0, std::min(start.x, goal.x) - around),
              top = std::max(0, std::min(start.y, goal.y) - around),
              right = std::min(width_ - 1, std::max(start.x, goal.x) + around),
              bottom = std::min(height_ - 1, std::max(start.y, goal.y) + around);
    const int stride = right - left + 3;  // with a blocked cell at each end
    const auto index = [=](Cell c) { return (c.y - top + 1) * stride + c.x - left + 1; };
    constexpr int unseen = 1 << 30, closed = -1;
    cost_.assign(size_t(stride * (bottom - top + 3)), closed);
    from_.resize(cost_.size());
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x)
            if (!blocked_[size_t(y * width_ + x)]) cost_[size_t(index({x, y}))] = unseen;

    struct Open {
        Cell at;
        int index, cost;
    };
    std::array<std::vector<Open>, 16> ring;
    int open = 0;
    const auto add = [&](Cell c, int i, int cost) {
        const int dx = std::abs(c.x - goal.x), dy = std::abs(c.y - goal.y);
        const int sum = cost + 5 * std::max(dx, dy) + 2 * std::min(dx, dy);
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
            if (o.at == goal) {
                std::vector<Cell> way{goal};
                while (!(way.back() == start)) {
                    const Step& s = steps[from_[size_t(index(way.back()))]];
                    way.push_back({way.back().x - s.x, way.back().y - s.y});
                }
                path = corners(way);
                return true;
            }
            if (o.cost > cost_[size_t(o.index)]) continue;  // a shorter way to it has been found since
            for (uint8_t k = 0; k < 8; ++k) {
                const Step& s = steps[k];
                const int i = o.index + s.y * stride + s.x;
                if (o.cost + s.cost >= cost_[size_t(i)]) continue;
                from_[size_t(i)] = k;
                add({o.at.x + s.x, o.at.y + s.y}, i, o.cost + s.cost);
            }
        }
    return false;
}

// Of a way from its end to its start: where it has to turn. In between it is free in a straight line.
std::vector<Cell> Pathfinder::corners(const std::vector<Cell>& way) const {
    std::vector<Cell> path;
    Cell corner = way.back();
    for (size_t i = way.size() - 1; i-- > 1;)
        if (!(lastFree(corner, way[i - 1]) == way[i - 1])) path.push_back(corner = way[i]);
    path.push_back(way.front());
    return path;
}

}  // namespace core::engine
