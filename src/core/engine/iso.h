// The land's geometry. Places are counted in world units, 38 a cell: x runs down to the right on the screen,
// y down to the left, and z straight up.
#pragma once
#include <cmath>
#include "core/core.h"

namespace core::engine {

inline constexpr float cellSize = 38;  // on the screen a cell is 76 pixels wide and 38 high

struct Cell {
    int x = 0, y = 0;
    bool operator==(const Cell&) const = default;
};
inline int cellsIn(float way) {  // -1 for what lies outside any world
    return way > -1e8f && way < 1e8f ? int(std::floor(way / cellSize)) : -1;
}
inline Cell cellAt(Point place) { return {cellsIn(place.x), cellsIn(place.y)}; }
inline Point corner(Cell cell) { return {float(cell.x) * cellSize, float(cell.y) * cellSize}; }
inline Point middle(Cell cell) { return corner(cell) + Point{cellSize / 2, cellSize / 2}; }

// To screen coordinates, not yet moved by the camera; and back, for a point on the ground.
inline Point toScreen(Point place, float z = 0) { return {place.x - place.y, (place.x + place.y) / 2 - z}; }
inline Point toLand(Point screen) { return {screen.y + screen.x / 2, screen.y - screen.x / 2}; }

// Everything is drawn at whole pixels, and all places are cut to them alike, so that nothing trembles beside
// the player. Maps write tenths: none of those lies on an edge.
inline float wholePixel(float v) { return std::floor(v + 0.28f); }

inline Cell readCell(const Value& record, Cell otherwise = {}) {  // {"x": 3, "y": 4}
    record.read("x", otherwise.x);
    record.read("y", otherwise.y);
    return otherwise;
}

struct CellArea {  // of {"topLeft": {x, y}, "bottomRight": {x, y}}; both corners belong to it
    Cell topLeft{-1, -1}, bottomRight{-1, -1};
    CellArea() = default;
    explicit CellArea(const Value& record)
        : topLeft(readCell(record["topLeft"], {-1, -1})),
          bottomRight(readCell(record["bottomRight"], {-1, -1})) {}
    bool has(Cell cell) const {
        return cell.x >= topLeft.x && cell.x <= bottomRight.x && cell.y >= topLeft.y &&
               cell.y <= bottomRight.y;
    }
};

// Where somebody looks. On the screen north is up to the right, east down to the right.
enum class Direction : char { North = 'n', East = 'e', South = 's', West = 'w' };
inline Direction readDirection(const Value& record, Direction otherwise = Direction::East) {
    const std::string_view letter = record.text();
    return letter == "n" || letter == "e" || letter == "s" || letter == "w" ? Direction(letter[0])
                                                                            : otherwise;
}

}  // namespace core::engine
