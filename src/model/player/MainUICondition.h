// Whether the player has come far enough for a part of the main screen: its marks and counts stay hidden until then.
//     if (Util::MainUIConditionCheck(EnumMainUICategory::Mail)) ...
#pragma once
#include "core/EnumsFwd.h"

namespace game::Util {

bool MainUIConditionCheck(EnumMainUICategory part);  // false for a part that isn't in the table

}  // namespace game::Util
