// The server sends the player's data in groups when the player enters the game. GS_BASE_INFOEX_REQ asks for all groups,
// or for the contents of one.
#pragma once
#include <span>

#include "core/Enums.h"

namespace game {

struct eLoaderGroup {
    using ENUM = eLoaderGroup_ENUM;
};

std::span<const EnumUserContents> ContentsOf(eLoaderGroup::ENUM group);  // in the order in which they are asked for

}  // namespace game
