// What stands for a thing that is being made or is ready, on notices over the world.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game {

std::string_view ProductIcon(EnumCategory category, std::int64_t kind);  // a sprite key; empty for what has none

}  // namespace game
