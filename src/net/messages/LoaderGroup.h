// The player's data comes in groups when he enters the game. GS_BASE_INFOEX_REQ asks for all of them, or for the
// contents of one.
#pragma once
#include <span>

#include "core/Enums.h"

namespace game {

struct eLoaderGroup {
    using ENUM = eLoaderGroup_ENUM;
};

std::span<const EnumUserContents> ContentsOf(eLoaderGroup::ENUM group);  // in the order in which they are asked for

}  // namespace game
