// Hero skills that help where the player shoots himself: behind the sniper's scope, and at the machine gun.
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
    ObjID property;  // the buff's property that has an effect in this mode

    std::string Name() const;  // in the player's language
};

namespace Util {

inline constexpr std::array kSniperEffects{EnumBuffCategory::SniperSightVolume, EnumBuffCategory::SniperBreathVolume};
inline constexpr std::array kNanoEffects{EnumBuffCategory::NanoPower, EnumBuffCategory::NanoCoolTime};

std::vector<ModeSkill> GetModeSkills(List<ObjID> skills, std::span<const EnumBuffCategory> effects);
// Skills of the player's hero of that kind; none if the player doesn't have him.
std::vector<ModeSkill> GetModeSkills(std::int64_t heroKind, std::span<const EnumBuffCategory> effects);

}  // namespace Util
}  // namespace game
