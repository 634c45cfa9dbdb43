// How a hero's skill is shown, and what enhancing it changes.
//     if (const auto look = Util::GetSkillViewData(skill)) Util::SpriteTo(sprSkill, look->icon);
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/ObjID.h"

namespace game::Util {

struct SkillLook {
    std::string_view icon, name, desc;  // a sprite key and text keys
};
std::optional<SkillLook> GetSkillViewData(const ObjID& skill);
std::optional<SkillLook> GetSkillViewData(std::int64_t heroKind, std::int64_t grade, std::int64_t piece,
                                          std::uint64_t skillKind);  // as a hero of that grade has it
std::string GetHeroSkillNamebySkillKIND(std::int64_t skillKind);     // in the player's language; empty without one

struct EnhanceText {
    std::string type;           // name of the value that grows, such as damage
    std::string now, enhanced;  // with this enhancement, and with the next
};
std::optional<EnhanceText> GetEnhanceDescText(const ObjID& skill, int enhance, std::int64_t heroKind,
                                              std::int64_t heroLevel);

}  // namespace game::Util
