// Line-ups of squads that the player keeps on his phone, to send the same troop again with one touch.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

inline constexpr int CONST_PRESET_MAX = 4;  // their numbers begin with 0

struct PresetData {
    std::vector<ObjID> Squrds;
    std::int32_t TroopSkinKIND = 0;  // 0: none
};

bool HasPreset(int presetNum);
std::optional<PresetData> LoadPreset(int presetNum);
bool SavePreset(int presetNum, const PresetData& preset);  // without squads it keeps the old one and answers false

}  // namespace game::Util
