// What windows tell each other.
#pragma once
#include <cstdint>
#include <map>

#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct UI_GACHA_UPDATE {  // a purchase brought tickets for a draw
    static constexpr std::string_view ID = GameEvent::ID::UI_GACHA_UPDATE;
    std::map<ObjID, std::int64_t> PurchaseItemList;  // how many of each item
};

struct UI_SHOW_FIELD_SELECT_MENU {  // an object of the field was selected, or no longer is
    static constexpr std::string_view ID = GameEvent::ID::UI_SHOW_FIELD_SELECT_MENU;
    ObjID TargetOID;
};

}  // namespace game
