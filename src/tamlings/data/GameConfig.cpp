/*
 * Takes over the server's settings and compares client versions. Each update overwrites the fields
 * in place, hands the double-size folders to the AssetRetriever and then emits signalUpdated. The
 * version check is static and needs no loaded settings.
 */
#include "tamlings/data/GameConfig.h"
#include <algorithm>
#include <array>
#include <charconv>
#include "core/managers/AssetRetriever.h"

namespace tamlings {

void GameConfig::update(const Value& data) {
    // Anything but an object leaves all settings as they are and emits no signal.
    if (!data.isObject()) return;
    data.read("tamling_level_cap", "tamlingLevelCap", tamlingLevelCap);
    data.read("tamling_last_evo_level", "tamlingLastEvoLevel", tamlingLastEvoLevel);
    data.read("tamling_max_relics", "tamlingMaxRelics", tamlingMaxRelics);
    tamlingMaxRelics = std::clamp(tamlingMaxRelics, 0, 4);  // a creature has as many places
    data.read("allow_visit_neighbors", "allowVisitNeighbors", allowVisitNeighbors);
    data.read("allow_cross_game_tamlings", "allowCrossGameTamlings", allowCrossGameTamlings);
    data.read("tamlingpack_multi_purchase", "tamlingPackMultiPurchase", tamlingPackMultiPurchase);
    data.read("show_invite_popup", "showInvitePopup", showInvitePopup);
    data.read("effects_data_revision", "effectsDataRevision", effectsDataRevision);
    if (data.has("double_size")) {
        // The list is static and shared, so it is replaced, not extended; without the key the
        // former folders stay.
        core::AssetRetriever::doubleSize.clear();
        for (const Value& folder : data["double_size"].items())
            core::AssetRetriever::doubleSize.push_back(folder.toText());
    }
    data.read("enable_rollbar", "enableRollbar", enableRollbar);
    data.read("enable_google_analytics", "enableGoogleAnalytics", enableGoogleAnalytics);
    data.read("enable_remote_logger", "enableRemoteLogger", enableRemoteLogger);
    data.read("current_client_version_ios", "currentClientVersioniOS", currentClientVersioniOS);
    data.read("force_client_version_ios", "forceClientVersioniOS", forceClientVersioniOS);
    data.read("current_client_version_android", "currentClientVersionAndroid", currentClientVersionAndroid);
    data.read("force_client_version_android", "forceClientVersionAndroid", forceClientVersionAndroid);
    // Emitted last so that listeners see the whole new state, even if no value differs.
    signalUpdated.emit();
}

// "2.10" becomes {2, 10, 0}: from_chars leaves a part at 0 when it finds no digits, and whatever
// follows the third number is ignored.
static std::array<int, 3> numbers(std::string_view version) {
    std::array<int, 3> n{};
    for (int& part : n) {
        std::from_chars(version.data(), version.data() + version.size(), part);
        // The last part has no dot and find returns npos; remove_prefix must not go beyond the
        // end.
        version.remove_prefix(std::min(version.size(), version.find('.')));
        version.remove_prefix(std::min<size_t>(version.size(), 1));
    }
    return n;
}
bool GameConfig::meetsVersionRequirement(std::string_view current, std::string_view required) {
    // Arrays compare number by number from the left, so 1.10.0 meets 1.9.5, which a comparison of
    // texts would deny. Equal versions meet the requirement.
    return numbers(current) >= numbers(required);
}

}  // namespace tamlings
