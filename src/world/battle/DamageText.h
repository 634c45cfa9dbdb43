// Numbers that rise from a unit when it is hit or healed.
#pragma once
#include <cstdint>
#include <string>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {

void CreateDamageText(const ObjID& unitID, std::int64_t amount, EnumDamageType type);
std::string MakeDamageText(std::int64_t amount, EnumDamageType type);

}  // namespace game
