#include "tamlings/events/AppEvents.h"

namespace tamlings {

const TamlingsUIEvent::Type* TamlingsUIEvent::ofMap(std::string_view name) {
    for (const Type* type :
         {&LOAD_TRAINING_UI, &LOAD_CHANGE_TEAM_UI, &LOAD_HOUSE_UI, &LOAD_GIFT_SHOP_UI, &LOAD_CURRENCY_SHOP_UI,
          &LOAD_LORE_BOOK_UI, &LOAD_BATTLE_ARENA_UI, &LOAD_DAILY_ARENA_UI, &LOAD_PLAYER_UI, &LOAD_NEWS_POPUP,
          &LOAD_ITEM_SHOP_UI, &LOAD_RELIC_SHOP_UI, &OPEN_INVENTORY, &TOGGLE_MINIMAP_UI, &PAUSE_WORLD_AUDIO,
          &RESUME_WORLD_AUDIO, &FLASH_INVENTORY})
        if (name == type->name) return type;
    return nullptr;
}

}  // namespace tamlings
