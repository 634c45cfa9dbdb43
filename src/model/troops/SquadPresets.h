// Line-ups of squads that the player keeps on his phone, to send the same troop again with one touch.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

inline constexpr int CONST_PRESET_MAX = 4;  // they are numbered from 0

struct PresetData {
    std::vector<ObjID> Squrds;
    std::int32_t TroopSkinKIND = 0;  // 0: none
};

bool HasPreset(int presetNum);
std::optional<PresetData> LoadPreset(int presetNum);
bool SavePreset(int presetNum, const PresetData& preset);  // false without squads: the old preset stays

}  // namespace game::Util
