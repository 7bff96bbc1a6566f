/*
 * Builds the list of fight backgrounds once, during static initialisation, from bare names in one
 * string. Initialisers of globals in other source files must not use it, as the order between
 * files is not fixed.
 */
#include "tamlings/data/TamlingsAssetPaths.h"
#include <iterator>
#include <sstream>

namespace tamlings::TamlingsAssetPaths {

const std::vector<std::string> FIGHT_BACKGROUNDS = [] {
    // The literals join into one text, so a line that is followed by another must end in a blank,
    // or two names would run together.
    std::istringstream names(
        "aerobia battle_1 beach_1 beach_2 beach_3 beach_4_post cave_of_mists emeraldIsle Forest_1 "
        "Forest_2 Forest_3 Forest_4 ice_tower_1 ice_tower_2 jungle_shores jungle1 jungle2 jungle3 jungle4 "
        "jungle1_post jungle1_pre mansion_inside mansion_outside monks_mountain_1 monks_mountain_2 "
        "monks_mountain_3 monks_mountain_4_post monks_mountain_4_pre moon moon_tunnel mountain_1 "
        "mountain_2 mountain_3 mountain_4 mountain_5 mountain_6 mountain_7 mountain_8 zir_final "
        "zir_final_post zir_zone1 shack1 shack2 brindle_reach_01 brindle_reach_02 brindle_reach_03 "
        "brindle_reach_04_post brindle_reach_04_pre temple tiki_zone rk_battle_arena volcano1 volcano2 "
        "volcano3 volcano4_post volcano4_pre");
    std::vector<std::string> paths(std::istream_iterator<std::string>{names}, {});
    // "moon" becomes "/game/assets/backgrounds/moon.jpg".
    for (std::string& path : paths) path = "/game/assets/backgrounds/" + path + ".jpg";
    return paths;
}();

}  // namespace tamlings::TamlingsAssetPaths
