/*
 * Runs Pathfinder on small maps written as text and on random ones. The tables state the result
 * and the path for straight lines, for ways round obstacles and for ways to within a radius of a
 * thing. For random maps there is no table: shortest, a plain search over neighbouring cells,
 * works out the best length, and the path that was found is measured against it.
 */
#include <map>
#include <queue>
#include "core/engine/Pathfinder.h"
#include "test.h"

using namespace core::engine;
using D = PathfinderData;

namespace {

// Each text is one row of cells, with # for a blocked one. The width is taken from the first row,
// so there must be one, and the others must be at least as long.
Pathfinder grid(const std::vector<std::string>& rows) {
    Pathfinder p(int(rows[0].size()), int(rows.size()));
    for (int y = 0; y < int(rows.size()); ++y)
        for (int x = 0; x < int(rows[0].size()); ++x) p.setBlocked({x, y}, rows[size_t(y)][size_t(x)] == '#');
    return p;
}

// The length of the shortest way over neighbouring cells, or -1.
double shortest(const Pathfinder& p, Cell start, Cell goal) {
    std::map<std::pair<int, int>, double> reached;
    // The queue hands out its greatest entry first, so lengths are stored as negative numbers: of
    // -1 and -2.4 it gives -1, the shorter way.
    std::priority_queue<std::pair<double, std::pair<int, int>>> open;
    for (open.push({0, {start.x, start.y}}); !open.empty();) {
        const auto [way, at] = open.top();
        open.pop();
        // When a cell first comes out of the queue its way is the shortest, so later entries for
        // it are dropped. Without this the search would go back and forth for ever.
        if (!reached.emplace(at, -way).second) continue;
        // Cells outside the grid have to count as blocked here, or the search would spread without
        // end.
        for (int x = at.first - 1; x <= at.first + 1; ++x)
            for (int y = at.second - 1; y <= at.second + 1; ++y)
                if (!p.getBlocked({x, y})) open.push({way - std::hypot(x - at.first, y - at.second), {x, y}});
    }
    const auto found = reached.find({goal.x, goal.y});
    return found == reached.end() ? -1 : found->second;
}

}  // namespace

TEST_CASE("path: straight, round obstacles, or up to them") {
    const std::vector<std::string> land{"......", ".####.", ".#..#.", ".####.", "......"};
    struct Row {
        Cell from, to;
        Pathfinder::SearchMode mode;
        D::Result result;
        std::vector<Cell> path;
    };
    // A path leaves out the start and lists the points where the direction changes, then the end.
    // From {0, 2} to {5, 2} the legs over the top are 1, 1.41, 3, 1.41 and 1 long, about 7.83 in
    // all, and the way below mirrors them.
    const std::vector<Row> rows{
        {{0, 0}, {5, 0}, Pathfinder::LineDraw, D::Found, {{5, 0}}},
        {{1, 1}, {1, 1}, Pathfinder::Dual, D::AlreadyThere, {}},  // also on a blocked cell
        {{1, 1}, {0, 0}, Pathfinder::Dual, D::Found, {{0, 0}}},   // out of a wall
        {{1, 1}, {2, 2}, Pathfinder::LineDraw, D::Found, {{2, 2}}},
        {{2, 3}, {5, 2}, Pathfinder::LineDraw, D::Miss, {}},
        {{0, 2}, {5, 2}, Pathfinder::LineDraw, D::Miss, {}},  // the first step is blocked
        {{0, 0}, {3, 3}, Pathfinder::LineDraw, D::Miss, {}},
        {{5, 0}, {2, 3}, Pathfinder::LineDraw, D::Miss, {}},
        {{2, 2}, {5, 2}, Pathfinder::LineDraw, D::Collision, {{3, 2}}},
        {{0, 2}, {5, 2}, Pathfinder::Dual, D::Found, {{0, 1}, {1, 0}, {4, 0}, {5, 1}, {5, 2}}},
        {{0, 2}, {2, 2}, Pathfinder::Dual, D::Miss, {}},  // walled in
        {{3, 2}, {0, 2}, Pathfinder::Dual, D::Collision, {{2, 2}}},
        {{0, 0}, {9, 9}, Pathfinder::Dual, D::Miss, {}},  // outside
        {{0, 0}, {-3, 0}, Pathfinder::Dual, D::Miss, {}},
        {{-99, 2}, {2, 2}, Pathfinder::Dual, D::Miss, {}},
        {{9, 99999}, {0, 4}, Pathfinder::Astar, D::Miss, {}},
    };
    Pathfinder p = grid(land);
    for (const Row& r : rows) {
        CAPTURE(&r - rows.data());
        const D got = p.findPath(r.from, r.to, r.mode);
        CHECK(got.result == r.result);
        if (r.mode == Pathfinder::Dual && r.path.size() > 2)  // there is a second way of the same length
            CHECK(got.path.back() == r.path.back());
        else
            CHECK(got.path == r.path);
    }
    Pathfinder far(1000, 2);
    far.setBlocked({500, 0});
    // The line is blocked at 500, so it ends on the last free cell, 499, and even a way this long
    // is a single point.
    CHECK(far.findPath({0, 0}, {999, 0}, Pathfinder::LineDraw).path == std::vector<Cell>{{499, 0}});
}

TEST_CASE("path: within reach of a thing, or as near to it as possible") {
    Pathfinder p = grid({"......", ".####.", ".#..#.", ".####.", "......"});
    struct Row {
        Cell from, thing;
        float radius;
        D::Result result;
        Cell end;
    };
    // {3, 2} lies in the closed room. From {0, 1} the way ends at {3, 0}, two rows above it; {3,
    // 4} is two rows below it, but farther from the start.
    const std::vector<Row> rows{
        {{0, 0}, {5, 4}, 0, D::Found, {5, 4}},
        {{0, 4}, {1, 1}, 38, D::Found, {0, 2}},  // in a wall: stops at the player's side
        {{5, 4}, {4, 1}, 38, D::Found, {5, 2}},
        {{0, 1}, {1, 1}, 38, D::AlreadyThere, {0, 1}},
        {{0, 1}, {3, 2}, 0, D::Collision, {3, 0}},  // walled in
        {{2, 2}, {0, 2}, 0, D::Miss, {2, 2}},
        {{0, 0}, {9, 2}, 0, D::Collision, {5, 2}},  // outside
        {{-5, 0}, {3, 3}, 38, D::Miss, {-5, 0}},
    };
    for (const Row& r : rows) {
        CAPTURE(&r - rows.data());
        const D got = p.findPath(r.from, middle(r.thing), r.radius);
        CHECK(got.result == r.result);
        // An empty path means no movement, so the start is then the place to compare.
        CHECK((got.path.empty() ? r.from : got.path.back()) == r.end);
        // inReach must agree with findPath: true where a Found or AlreadyThere row ends, false
        // after Collision or Miss.
        CHECK(Pathfinder::inReach(r.end, middle(r.thing), r.radius) ==
              (r.result == D::Found || r.result == D::AlreadyThere));
    }
}

TEST_CASE("path: the next step towards a goal") {
    const Pathfinder p = grid({"..#", ".##", "..."});
    CHECK(p.checkImmediateNeighbors({0, 0}, {2, 2}) == Cell{1, 0});  // the diagonal is blocked
    CHECK(p.checkImmediateNeighbors({0, 2}, {0, 0}) == Cell{0, 1});
    // The free neighbours bring it no nearer to {2, 2}: {0, 1} is sqrt(5) away, just as {1, 0} is,
    // and {0, 0} is farther.
    CHECK(!p.checkImmediateNeighbors({1, 0}, {2, 2}));
    CHECK(p.checkImmediateNeighbors({2, 0}, {0, 0}) == Cell{1, 0});  // starts inside a wall
}

TEST_CASE("path: on random maps it is free, and hardly longer than the shortest") {
    Random r(5);
    int found = 0;
    for (int round = 0; round < 400; ++round) {
        const int w = r.whole(2, 30), h = r.whole(2, 30), walls = r.whole(0, w * h / 2);
        Pathfinder p(w, h);
        // A cell may be drawn twice, so walls is an upper bound, and at most half of the cells are
        // blocked.
        for (int i = 0; i < walls; ++i) p.setBlocked({r.whole(0, w - 1), r.whole(0, h - 1)});
        const Cell from{r.whole(0, w - 1), r.whole(0, h - 1)}, to{r.whole(0, w - 1), r.whole(0, h - 1)};
        // shortest does not look whether its start is blocked, so such rounds are left out. A
        // blocked goal stays in: shortest then gives -1.
        if (from == to || p.getBlocked(from)) continue;
        const D got = p.findPath(from, to, Pathfinder::Astar);
        const double best = shortest(p, from, to);
        CAPTURE(round);
        if (got.result == D::Found) {
            ++found;
            double length = 0;
            Cell at = from;
            for (Cell next : got.path) {
                // Each leg must be free as a straight line, since the path names only its end.
                REQUIRE(p.findPath(at, next, Pathfinder::LineDraw).result == D::Found);
                length += std::hypot(next.x - at.x, next.y - at.y);
                at = next;
            }
            CHECK(got.path.back() == to);
            // Two per cent above the best is allowed, and 1e-6 for rounding: for a best of 20 the
            // length may be about 20.4.
            CHECK(length <= best * 1.02 + 1e-6);
        } else if (std::max(w, h) <= 11)  // farther away it does not search
            REQUIRE(best < 0);
    }
    // Without this the test could pass because hardly any round found a way.
    CHECK(found > 150);
}
