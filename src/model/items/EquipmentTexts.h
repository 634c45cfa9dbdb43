// What a piece of equipment does, line by line: the name of a stat, and what the piece adds to it.
//     for (const auto& [name, value] : Util::GetEquipmentOptionText(pieceID)) ...
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "data/shown/BuffLines.h"

namespace game::Util {

std::vector<BuffLine> GetEquipmentOptionText(const ObjID& piece);  // empty unless the player has the piece
std::vector<BuffLine> GetEquipmentOptionText(const ObjID& piece, std::int64_t level);
std::vector<BuffLine> GetSkillText(List<ObjID> skills);  // of a commander's piece, or of a set

// How awakening changes the skills of a commander's piece: the old value with the gain behind it, or the new value.
enum class AwakenText { Gain, Result };
std::vector<BuffLine> GetAwakenOptionText(List<ObjID> skills, List<ObjID> awakenSkills, std::int64_t awakenLv,
                                          AwakenText text);

// The values in the row of an item, as they are; empty unless the player has the item.
std::vector<BuffLine> GetItemPropertyString(std::uint64_t contentID);

}  // namespace game::Util
