// Zones by their names. The code needs only some of them: a new zone needs no name here.
#pragma once
#include "core/core.h"

namespace tamlings::TamlingsZones {

inline constexpr int MAP_ID_TAMLIAN_FOREST = 2, MAP_ID_BRINDLE_VILLAGE = 3, MAP_ID_BRINDLE_HOUSE = 4,
                     MAP_ID_BRINDLE_CHAPEL = 7, MAP_ID_BRINDLE_GIFT_SHOP = 8, MAP_ID_BRINDLE_STADIUM = 9,
                     MAP_ID_BRINDLE_HOUSE_BACKYARD = 13, MAP_ID_MOUNT_GEMMA = 43, MAP_ID_CAVE_OF_MISTS = 44,
                     MAP_ID_CAVE_OF_MISTS_ENTRY = 45, MAP_ID_BRINDLE_REACH = 100,
                     MAP_ID_ROOKMERE_VILLAGE = 200, MAP_ID_TEMPLE_1 = 244, MAP_ID_TEMPLE_2 = 245,
                     MAP_ID_TEMPLE_3 = 246, MAP_ID_TAMLIAN_JUNGLE = 300, MAP_ID_MONKS_MOUNTAIN = 400,
                     MAP_ID_VOLCANO = 450, MAP_ID_RADIVO_ZIR_CHAMBER = 451;

// Rookmere's zones have the higher numbers.
inline constexpr bool isBrindle(int id) { return id < MAP_ID_ROOKMERE_VILLAGE; }

// The floors of a house in Rookmere, the player's or a neighbour's.
inline constexpr bool isHouseFloor(int id) { return id == 203 || id == 204; }
// Where the player's own team lives.
inline constexpr bool isHouse(int id) { return id == MAP_ID_BRINDLE_HOUSE || isHouseFloor(id); }

}  // namespace tamlings::TamlingsZones
