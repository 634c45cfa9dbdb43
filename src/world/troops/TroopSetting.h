// Settings for how troops stand and move on the field map, besides those in CLIENT_FIELD_SETTING.
#pragma once

namespace game::TroopSetting {

enum class FormationType { BySquad, ByTier, ByCategory, ByCategoryLine, ByCategoryScale, ByTroopSkin };
inline FormationType formation = FormationType::ByCategoryLine;  // of squads without a troop skin
inline bool limitCategoryLine3 = true, scaleByCount = false;
inline constexpr bool stopAtAttackLine = true;
inline constexpr float lookTargetRatio = 0.5f;
inline constexpr float scoutAngleStart = 45, scoutAngleEnd = 280, scoutRadius = 1.5f, scoutSpeed = 2.25f;

}  // namespace game::TroopSetting
