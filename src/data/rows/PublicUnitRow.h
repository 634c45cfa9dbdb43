// The half of a battle unit that players see: names, assets and sizes. It is read from a table that all tables of units
// share, where GetPublicKIND names the row.
#pragma once
#include "data/rows/IQDT.h"

namespace game {

struct PublicUnitRow : virtual IQDTBattleUnit {
    std::string_view GetName() const override;
    std::string_view GetDesc() const override;
    std::string_view GetAssetName() const override;
    DieDirectionType GetDieDirectionType() const override;
    float GetDieDirectionDelay() const override;
    List<ObjID> GetDieEffects() const override;
    std::string_view GetWreckageAssetName() const override;
    bool GetUseProjectorShadow() const override;
    engine::Vec3 GetScale() const override;
    EnumUnitType GetUnitType() const override;
    std::int32_t GetPathingLayer() const override;
    List<ObjID> GetVoices() const override;
    EnumHPBarType GetHPBarType() const override;
    List<AnimationData> GetAnimList() const override;
    float GetHPWeight() const override;
    engine::Vec3 GetCollisionBox() const override;
    engine::Vec3 GetAlertBox() const override;
    float GetPlaceRadius() const override;
    std::string_view GetPortraitSpriteKey() const override;
    std::string_view GetBigPortraitSpriteKey() const override;
    std::string_view GetRoundPortraitSpriteKey() const override;
};

}  // namespace game
