// The icon of a thing that is being made or is ready, for notices over the world.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game {

std::string_view ProductIcon(EnumCategory category, std::int64_t kind);  // a sprite key; empty: there is no icon

}  // namespace game
