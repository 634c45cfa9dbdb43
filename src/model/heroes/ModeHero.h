// The heroes whose skills help the player where he shoots himself: behind the sniper's scope, and at the machine gun.
//     for (const ModeSkill& skill : Util::GetModeSkills(grade->Skills, Util::kSniperEffects)) ...
#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "data/loading/Rows.h"

namespace game {
struct HeroObj;
struct IQDTBuff;

struct ModeSkill {
    ObjID skill;  // as the grade lists it
    std::int64_t level = 0;
    const IQDTBuff* buff = nullptr;
    ObjID property;  // of the buff: what it does for the mode

    std::string Name() const;  // in the player's language
};

namespace Util {

inline constexpr std::array kSniperEffects{EnumBuffCategory::SniperSightVolume, EnumBuffCategory::SniperBreathVolume};
inline constexpr std::array kNanoEffects{EnumBuffCategory::NanoPower, EnumBuffCategory::NanoCoolTime};

std::vector<ModeSkill> GetModeSkills(List<ObjID> skills, std::span<const EnumBuffCategory> effects);
// Of the player's hero of that kind; none without him.
std::vector<ModeSkill> GetModeSkills(std::int64_t heroKind, std::span<const EnumBuffCategory> effects);

}  // namespace Util
}  // namespace game
