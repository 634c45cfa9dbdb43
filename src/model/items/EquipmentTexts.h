// What a piece of equipment does, line by line: the name of a number, and what it adds.
//     for (const auto& [name, value] : Util::GetEquipmentOptionText(pieceID)) ...
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "data/shown/BuffLines.h"

namespace game::Util {

std::vector<BuffLine> GetEquipmentOptionText(const ObjID& piece);  // that the player has; else nothing
std::vector<BuffLine> GetEquipmentOptionText(const ObjID& piece, std::int64_t level);
std::vector<BuffLine> GetSkillText(List<ObjID> skills);  // of a commander's piece, or of a set

// What awakening makes of the skills of a commander's piece: each with its gain behind it, or as it will be.
enum class AwakenText { Gain, Result };
std::vector<BuffLine> GetAwakenOptionText(List<ObjID> skills, List<ObjID> awakenSkills, std::int64_t awakenLv,
                                          AwakenText text);

// Of an item that the player has, the numbers in its row as they are.
std::vector<BuffLine> GetItemPropertyString(std::uint64_t contentID);

}  // namespace game::Util
