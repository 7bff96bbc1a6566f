/*
 * Lets a map name a request as text and finds the matching entry in a fixed table.
 */
#include "tamlings/events/AppEvents.h"

namespace tamlings {

using UI = TamlingsUIEvent;
using Deed = TamlingsWorldEvent;

// Only what stands here can be found by requestOfMap(); a request missing from the table gives
// null, even if its event exists.
static constexpr Request ofMaps[] = {
    request<UI::LOAD_TRAINING_UI>,    request<UI::LOAD_CHANGE_TEAM_UI>,    request<UI::LOAD_HOUSE_UI>,
    request<UI::LOAD_GIFT_SHOP_UI>,   request<UI::LOAD_CURRENCY_SHOP_UI>,  request<UI::LOAD_LORE_BOOK_UI>,
    request<UI::LOAD_PLAYER_UI>,      request<UI::LOAD_BATTLE_ARENA_UI>,   request<UI::LOAD_DAILY_ARENA_UI>,
    request<UI::LOAD_ITEM_SHOP_UI>,   request<UI::LOAD_RELIC_SHOP_UI>,     request<UI::LOAD_NEWS_POPUP>,
    request<UI::OPEN_INVENTORY>,      request<UI::FLASH_INVENTORY>,        request<UI::TOGGLE_MINIMAP_UI>,
    request<UI::PAUSE_WORLD_AUDIO>,   request<UI::RESUME_WORLD_AUDIO>,     request<Deed::LEAVE_NEIGHBOR>,
    request<Deed::ADD_HEAL_SPARKLES>, request<Deed::SEND_NEIGHBOR_REQUEST>};

// The name must match exactly, including case. The result points into the static table, so it
// stays valid and nobody has to free it.
const Request* requestOfMap(std::string_view name) {
    for (const Request& request : ofMaps)
        if (name == request.name) return &request;
    return nullptr;
}

}  // namespace tamlings
