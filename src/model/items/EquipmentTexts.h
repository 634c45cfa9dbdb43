// What a piece of equipment does, line by line: the name of a number, and what it adds.
//     for (const auto& [name, value] : Util::GetEquipmentOptionText(pieceID)) ...
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "data/loading/Rows.h"

namespace game::Util {

struct OptionText {
    std::string name, value;
    bool operator==(const OptionText&) const = default;
};
std::vector<OptionText> GetEquipmentOptionText(const ObjID& piece);  // that the player has; else nothing
std::vector<OptionText> GetEquipmentOptionText(const ObjID& piece, std::int64_t level);

// What awakening makes of the skills of a commander's piece: each with its gain behind it, or as it will be.
enum class AwakenText { Gain, Result };
std::vector<OptionText> GetAwakenOptionText(List<ObjID> skills, List<ObjID> awakenSkills, std::int64_t awakenLv,
                                            AwakenText text);

}  // namespace game::Util
