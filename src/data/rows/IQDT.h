// Interfaces that rows of different tables share, for code that doesn't care which table a content is in.
//     if (const auto* unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(unitID)) Show(unit->GetPortraitSpriteKey());
// A getter returns 0, an empty text or an empty list if the table doesn't have the value.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>

#include "core/ObjID.h"
#include "core/content/BuffProperties.h"
#include "data/loading/Rows.h"
#include "engine/Math.h"

namespace game {

// A declaration is enough to name the type in GetAnimList; code that reads the list has to include
// AnimationData.h.
struct AnimationData;

// The interfaces built on this inherit it virtually, so a row that combines several of them has a
// single key, and one override of GetKIND serves them all. With plain inheritance, converting such
// a row to IQDTKeyBase would be ambiguous.
struct IQDTKeyBase {
    virtual ~IQDTKeyBase() = default;
    virtual EnumCategory GetCategory() const = 0;
    virtual std::int64_t GetKIND() const = 0;
    virtual std::int64_t GetTier() const = 0;
    virtual std::int64_t GetLevel() const = 0;
};

struct IQDTIdentity : virtual IQDTKeyBase {
    virtual std::string_view GetName() const = 0;  // text keys, not texts
    virtual std::string_view GetDesc() const = 0;
};

struct IQDTStandardObject : virtual IQDTKeyBase {
    virtual List<ObjID> GetRequirements() const = 0;
    virtual List<ObjID> GetConsumptions() const = 0;
    // Being a reference, it can't express that there are no properties: a row without them has to
    // return an empty object that lives on, as BattleUnitRow does with kNoBuffs.
    virtual const BuffProperties& GetBuffProperties() const = 0;
};

// Adds a second list of requirements, separate from GetRequirements, so code that checks such a
// content has to read both.
struct IQDTTechTreeObject : virtual IQDTStandardObject {
    virtual List<ObjID> GetRequirementsOR() const = 0;
};

// Stands apart from IQDTKeyBase, so code that holds only this interface needs a dynamic_cast to
// learn which content it belongs to.
struct IQDTBattlePowerObject {
    virtual ~IQDTBattlePowerObject() = default;
    virtual std::int64_t GetBattlePower() const = 0;
};

// Adds no getters. It joins a name with requirements and consumptions, so that one pointer gives
// access to both.
struct IQDTProductObject : virtual IQDTIdentity, virtual IQDTStandardObject {};

// Not an IQDTStandardObject, so requirements and consumptions can't be read through it. Both
// declare GetBuffProperties with the same signature, and in a row that has both, one override
// answers for the two.
struct IQDTBattleUnit : virtual IQDTIdentity {
    virtual std::int64_t GetPublicKIND() const = 0;  // the row of COMMON_UNIT_PUBLIC_INFO that says how it looks
    virtual const BuffProperties& GetBuffProperties() const = 0;
    virtual std::string_view GetAssetName() const = 0;
    virtual DieDirectionType GetDieDirectionType() const = 0;
    virtual float GetDieDirectionDelay() const = 0;
    virtual List<ObjID> GetDieEffects() const = 0;
    virtual List<ObjID> GetRewardEffects() const = 0;
    virtual List<ObjID> GetDashEffects() const = 0;
    virtual std::string_view GetWreckageAssetName() const = 0;
    virtual bool GetUseProjectorShadow() const = 0;
    virtual engine::Vec3 GetScale() const = 0;
    virtual EnumUnitType GetUnitType() const = 0;
    virtual List<ObjID> GetAttacks() const = 0;
    virtual std::int32_t GetPathingLayer() const = 0;
    virtual std::int64_t GetMaxLife() const = 0;
    virtual std::int32_t GetBaseDefense() const = 0;
    virtual float GetRunSpeed() const = 0;
    virtual float GetLOS() const = 0;
    virtual std::int32_t GetDodgeRating() const = 0;
    // BattleUnitRow answers true for each unit, so tables with units that can't be attacked have
    // to override it.
    virtual bool IsAttackableUnit() const = 0;
    virtual List<ObjID> GetVoices() const = 0;
    virtual EnumHPBarType GetHPBarType() const = 0;
    virtual List<AnimationData> GetAnimList() const = 0;
    // Phases count from 0. BattleUnitRow has weapons and skills for phase 0 only and returns empty
    // lists for the others, so callers must cope with an empty list.
    virtual List<ObjID> GetWeapons(int phase) const = 0;
    virtual List<ObjID> GetSkills(int phase) const = 0;
    virtual bool GetIsAcquirableSP() const = 0;
    virtual std::int32_t GetAvailableSP() const = 0;
    virtual float GetTraction() const = 0;
    virtual float GetWalkSpeed() const = 0;
    virtual float GetRotateRate() const = 0;
    virtual float GetTurretRate() const = 0;
    virtual float GetHoveringHeight() const = 0;
    virtual bool GetIsDestroyable() const = 0;
    virtual bool GetUseLowHPPose() const = 0;
    virtual glm::ivec3 GetPhase() const = 0;
    virtual float GetHPWeight() const = 0;
    virtual List<ObjID> GetOnDestorySkills() const = 0;
    virtual engine::Vec3 GetCollisionBox() const = 0;
    virtual engine::Vec3 GetAlertBox() const = 0;
    virtual float GetPlaceRadius() const = 0;
    virtual std::string_view GetPortraitSpriteKey() const = 0;
    virtual std::string_view GetBigPortraitSpriteKey() const = 0;
    virtual std::string_view GetRoundPortraitSpriteKey() const = 0;
};

// Has no tier, level or category, and its GetKIND is separate from that of IQDTKeyBase. A pointer
// to one can't be converted to the other without a dynamic_cast.
struct IQDTBuff {
    virtual ~IQDTBuff() = default;
    virtual std::int64_t GetKIND() const = 0;
    virtual EnumBuffType GetBuffType() const = 0;
    virtual EnumBuffRecipient GetRecipient() const = 0;
    virtual std::uint64_t GetBuffTarget() const = 0;
    virtual List<ObjID> GetTargetRequirement() const = 0;
    virtual std::string_view GetName() const = 0;
    virtual std::string_view GetNameDesc() const = 0;
    virtual std::string_view GetSpriteKey() const = 0;
    virtual std::int64_t GetIndexDepth() const = 0;
    virtual std::int64_t GetIndexMultiplier() const = 0;
    virtual const BuffProperties& GetProperties() const = 0;
    virtual const BuffProperties& GetShownProperties() const = 0;
    virtual bool IsSourceOfIndexBuff() const = 0;
    virtual const IQDTBuff* GetRef() const = 0;
    virtual std::int32_t GetIndex() const = 0;
};

// Cities and their towers

struct IQDTSiegeInfo {
    // What cities, their grades and towers have in common. They inherit it without `virtual`, so a
    // row that implemented two of them would contain it twice, and converting the row to
    // IQDTSiegeInfo would be ambiguous.
    virtual ~IQDTSiegeInfo() = default;
    virtual std::int64_t GetKIND() const = 0;
    virtual std::string_view GetNameKey() const = 0;
    virtual std::string_view GetAssetName() const = 0;
    virtual std::uint16_t GetSize() const = 0;
    virtual std::string_view GetPortraitSpriteKey() const = 0;
    virtual std::string_view GetPortraitBIGSpriteKey() const = 0;
};

struct IQDTCity : IQDTSiegeInfo {
    virtual std::uint16_t GetGrade() const = 0;
    virtual std::uint16_t GetPosX() const = 0;
    virtual std::uint16_t GetPosZ() const = 0;
    virtual std::uint16_t GetPosIndex() const = 0;
    virtual List<ObjID> GetBuffReward() const = 0;
    virtual List<ObjID> GetDailyReward() const = 0;
    virtual List<ObjID> GetFirstReward() const = 0;
    virtual std::uint32_t GetCalledPoint_Siegewar() const = 0;
    virtual std::int64_t GetRankPoint() const = 0;
};

// As an IQDTSiegeInfo, a grade has a name, an asset and portraits of its own, apart from those of
// a city.
struct IQDTCItyGrade : IQDTSiegeInfo {
    virtual std::uint16_t GetSeizeLimit() const = 0;
    virtual List<std::uint16_t> GetConditionGrade() const = 0;
    virtual std::int32_t GetFieldArea() const = 0;
};

struct IQDTTower : IQDTSiegeInfo {
    // An id, not a pointer: the city's row has to be looked up with it.
    virtual ObjID GetLinkCity() const = 0;
    virtual EnumCityTowerPos GetPos() const = 0;
    virtual ObjID GetAttackSkill() const = 0;
    virtual ObjID GetDefenceSkill() const = 0;
    virtual std::string_view GetInfoIconKey() const = 0;
    virtual std::int32_t GetFxAttack() const = 0;
    virtual std::int32_t GetFxDefence() const = 0;
};

// Tables

using ForEachUnitCallback = std::function<bool(const IQDTBattleUnit& unit)>;  // return true to stop

// Lets code walk the units of a table without knowing its row type. UnitTable implements it for
// the generated tables and does nothing when the callback is empty.
struct IUnitInfoData {
    virtual ~IUnitInfoData() = default;
    virtual void ForEachUnit(const ForEachUnitCallback& callback) const = 0;
};

struct IBuildingInfoData {  // for tables of units that a building makes
    struct Info {
        std::int64_t tier;
        std::string_view name;
        // Refers to data of the row, so an Info is valid only as long as the row is. The reference
        // member also means that an Info can't be assigned to, only constructed.
        const BuffProperties& properties;
    };
    virtual ~IBuildingInfoData() = default;
    // Empty if no row has the key, whereas GetTier returns 0 then.
    virtual std::optional<Info> GetBuildingInfoData(std::int64_t key) const = 0;
    virtual std::int64_t GetTier(std::int64_t key) const = 0;
};

}  // namespace game
