#include "data/rows/PublicUnitRow.h"

#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"

namespace game {

using PublicRow = COMMON_UNIT_PUBLIC_INFO::tagTABLE;

// Returns a reference, never a copy, since the getters hand out string views that mustn't refer to
// a temporary row. The fallback sets only the columns whose plain default would mislead: a scale
// of 1 keeps a model's size where 0 would shrink it to nothing, and layer -1 differs from layer 0.
static const PublicRow& Public(const IQDTBattleUnit& unit) {
    static const PublicRow none{.Scale = engine::Vec3(1), .UnitType = EnumUnitType::Unit_None, .PathingLayer = -1};
    const PublicRow* const row = COMMON_UNIT_PUBLIC_INFO::Instance().GetTABLE(unit.GetPublicKIND());
    return row ? *row : none;
}

std::string_view PublicUnitRow::GetName() const {
    return Public(*this).Name;
}
std::string_view PublicUnitRow::GetDesc() const {
    return Public(*this).Desc;
}
std::string_view PublicUnitRow::GetAssetName() const {
    return Public(*this).AssetName;
}
DieDirectionType PublicUnitRow::GetDieDirectionType() const {
    return Public(*this).DieDirectionType;
}
float PublicUnitRow::GetDieDirectionDelay() const {
    return Public(*this).DieDirectionDelay;
}
List<ObjID> PublicUnitRow::GetDieEffects() const {
    return Public(*this).DieEffects;
}
std::string_view PublicUnitRow::GetWreckageAssetName() const {
    return Public(*this).WreckageAssetName;
}
bool PublicUnitRow::GetUseProjectorShadow() const {
    return Public(*this).UseProjectorShadow;
}
engine::Vec3 PublicUnitRow::GetScale() const {
    return Public(*this).Scale;
}
EnumUnitType PublicUnitRow::GetUnitType() const {
    return Public(*this).UnitType;
}
std::int32_t PublicUnitRow::GetPathingLayer() const {
    return Public(*this).PathingLayer;
}
List<ObjID> PublicUnitRow::GetVoices() const {
    return Public(*this).Voices;
}
EnumHPBarType PublicUnitRow::GetHPBarType() const {
    return Public(*this).HPBarType;
}
List<AnimationData> PublicUnitRow::GetAnimList() const {
    return Public(*this).AnimList;
}
float PublicUnitRow::GetHPWeight() const {
    return Public(*this).HPWeight;
}
engine::Vec3 PublicUnitRow::GetCollisionBox() const {
    return Public(*this).CollisionBox;
}
engine::Vec3 PublicUnitRow::GetAlertBox() const {
    return Public(*this).AlertBox;
}
float PublicUnitRow::GetPlaceRadius() const {
    return Public(*this).PlaceRadius;
}
std::string_view PublicUnitRow::GetPortraitSpriteKey() const {
    return Public(*this).PortraitSpriteKey;
}
std::string_view PublicUnitRow::GetBigPortraitSpriteKey() const {
    return Public(*this).BigPortraitSpriteKey;
}
std::string_view PublicUnitRow::GetRoundPortraitSpriteKey() const {
    return Public(*this).RoundPortraitSpriteKey;
}

}  // namespace game
