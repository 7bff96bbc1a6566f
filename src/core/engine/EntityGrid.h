// Which things stand on which cell. How long it takes to visit those in view depends on the size of the view,
// not of the zone.
#pragma once
#include <algorithm>
#include "core/engine/WorldEntity.h"

namespace core::engine {

class EntityGrid {
public:
    EntityGrid(int width, int height) : width(width), height(height), first_(size_t(width * height), -1) {}
    ~EntityGrid() {
        for (Node& node : nodes_)
            if (node.entity) node.entity->cells.clear();
    }
    EntityGrid(const EntityGrid&) = delete;
    const int width, height;
    bool has(Cell cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < width && cell.y < height; }

    void add(Cell cell, const Ref<WorldEntity>& entity) {
        if (!has(cell)) return;
        int node = free_;
        if (node < 0) {
            node = int(nodes_.size());
            nodes_.emplace_back();
        } else
            free_ = nodes_[size_t(node)].next;
        nodes_[size_t(node)] = {entity, first_[index(cell)]};
        first_[index(cell)] = node;
        entity->cells.push_back(cell);
    }
    void remove(WorldEntity& entity) {  // from all its cells
        const Ref<WorldEntity> keep(&entity);
        for (Cell cell : std::exchange(entity.cells, {})) {
            if (!has(cell)) continue;        // of another zone
            int* at = &first_[index(cell)];  // what refers to the node that is looked at
            while (*at >= 0 && nodes_[size_t(*at)].entity != &entity) at = &nodes_[size_t(*at)].next;
            if (*at < 0) continue;
            const int node = *at;
            *at = nodes_[size_t(node)].next;
            nodes_[size_t(node)] = {nullptr, free_};
            free_ = node;
        }
    }

    // Those of a cell, the one added last first.
    template <class F>
    void each(Cell cell, F f) const {
        if (has(cell)) walk(index(cell), f);
    }
    // Those in a rectangle of toScreen() coordinates, row by row from the top and from left to right: almost
    // in the order in which they are drawn.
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
    size_t index(Cell cell) const { return size_t(cell.y * width + cell.x); }
    template <class F>
    void walk(size_t cell, F& f) const {
        for (int node = first_[cell]; node >= 0; node = nodes_[size_t(node)].next)
            f(nodes_[size_t(node)].entity);
    }
    std::vector<int> first_;  // the first node of each cell; -1: none
    std::vector<Node> nodes_;
    int free_ = -1;  // the first node that is not in use
};

}  // namespace core::engine
