// Who stands on which cell. Walking over what a view shows costs by the view, however large the zone is.
#pragma once
#include <algorithm>
#include "core/engine/WorldEntity.h"

namespace core::engine {

class EntityGrid {
public:
    EntityGrid(int width, int height) : width(width), height(height), first_(size_t(width * height), -1) {}
    ~EntityGrid() {
        for (Node& n : nodes_)
            if (n.entity) n.entity->cells.clear();
    }
    EntityGrid(const EntityGrid&) = delete;
    const int width, height;
    bool has(Cell c) const { return c.x >= 0 && c.y >= 0 && c.x < width && c.y < height; }

    void add(Cell c, const Ref<WorldEntity>& e) {
        if (!has(c)) return;
        int node = free_;
        if (node < 0) {
            node = int(nodes_.size());
            nodes_.emplace_back();
        } else
            free_ = nodes_[size_t(node)].next;
        nodes_[size_t(node)] = {e, std::exchange(first_[index(c)], node)};
        e->cells.push_back(c);
    }
    void remove(WorldEntity& e) {  // from all its cells
        const Ref<WorldEntity> keep(&e);
        for (Cell c : std::exchange(e.cells, {})) {
            if (!has(c)) continue;  // of another zone
            for (int* at = &first_[index(c)]; *at >= 0; at = &nodes_[size_t(*at)].next)
                if (Node& n = nodes_[size_t(*at)]; n.entity == &e) {
                    const int node = std::exchange(*at, n.next);
                    n = {nullptr, std::exchange(free_, node)};
                    break;
                }
        }
    }

    // Those of a cell, the one added last first.
    template <class F>
    void each(Cell c, F f) const {
        if (has(c)) walk(index(c), f);
    }
    // Those whose place lies in a part of the screen (before the camera), row by row from the top, each from
    // left to right: nearly in the order in which they are drawn.
    template <class F>
    void each(const Rect& screen, F f) const {
        const int left = cellsIn(screen.x) - 1, right = cellsIn(screen.right()) + 1;
        const int top = cellsIn(screen.y * 2) - 1, bottom = cellsIn(screen.bottom() * 2);
        for (int row = std::max(top, 0), last = std::min(bottom, width + height - 2); row <= last; ++row) {
            int from = std::max({left, -row, row - 2 * (height - 1)});
            const int to = std::min({right, row, 2 * (width - 1) - row});
            from += (from + row) & 1;
            for (int column = from; column <= to; column += 2)
                walk(index({(row + column) / 2, (row - column) / 2}), f);
        }
    }

private:
    struct Node {
        Ref<WorldEntity> entity;
        int next = -1;
    };
    size_t index(Cell c) const { return size_t(c.y * width + c.x); }
    template <class F>
    void walk(size_t cell, F& f) const {
        for (int n = first_[cell]; n >= 0; n = nodes_[size_t(n)].next) f(nodes_[size_t(n)].entity);
    }
    std::vector<int> first_;  // of each cell, in nodes_
    std::vector<Node> nodes_;
    int free_ = -1;
};

}  // namespace core::engine
