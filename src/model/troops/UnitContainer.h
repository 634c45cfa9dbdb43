// The units that the player has in reserve, one object for each kind.
//     User::UnitContainer().GetCount(EnumCategory::Soldier)
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
struct IQDTBattleUnit;
namespace proto {
struct INFO_UNIT;
}

struct UnitObj {
    explicit UnitObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_UNIT& record);
    bool Expired() const { return Count < 1; }
    EnumCategory Category() const { return MyObjID.Category(); }
    std::uint64_t KIND() const { return MyObjID.KIND(); }

    const IQDTBattleUnit* GetQDTBattleInfo() const;  // null without a row
    EnumUnitType UnitType() const;
    std::int64_t Tier() const;  // 0 without a row

    const ObjID MyObjID;
    std::int64_t Count = 0;
    std::int32_t Dead = 0;  // in the battle that the record is about
    bool InSquad = false;   // else in reserve
};

struct DATA_BASE_INFO_UNIT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_UNIT;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }

    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

class UnitContainer final : public TBaseObjContainer<UnitContainer, UnitObj, DATA_BASE_INFO_UNIT> {
public:
    static ObjID ExportObjID(const proto::INFO_UNIT& record);

    using Base::Contains;
    using Base::GetData;
    Ptr<const UnitObj> GetData(EnumCategory category, std::uint64_t KIND) const {
        return GetData(ObjID(category, KIND));
    }
    std::int32_t GetCount(EnumCategory category) const;
    std::int32_t GetCount(EnumCategory category, std::uint64_t KIND) const;
    std::int32_t GetCount(EnumUnitType type) const;
    bool Contains(EnumCategory category) const { return m_byCategory->contains(category); }
    bool Contains(EnumUnitType type) const { return m_byType->contains(type); }
    std::vector<Ptr<const UnitObj>> GetUnits(EnumCategory category) const;
    std::vector<Ptr<const UnitObj>> GetUnits(EnumUnitType type) const;
    // The player's aircraft if he has any, else his vehicles, else his soldiers; and how many of the highest tier.
    std::pair<EnumCategory, std::int64_t> GetHighestTierUnitInfo() const;

private:
    bool ValidateID(const ObjID& id) const override;

    Index<EnumCategory> m_byCategory{this, [](const UnitObj& unit) { return unit.Category(); }};
    Index<EnumUnitType> m_byType{this, [](const UnitObj& unit) { return unit.UnitType(); }};
};

namespace Util {
// The player's soldiers, vehicles or aircraft: in reserve, in squads and under repair.
std::int64_t GetUnitCountAll(EnumCategory category);
std::int64_t GetUnitCountInSquad(EnumCategory category);
std::int64_t GetUnitCountInHospital(EnumCategory category);  // including those that are ready to leave

std::int64_t GetCommandCostPerUnit(std::uint64_t unitContentID);  // command points that one unit takes; 0 without a row
}  // namespace Util

}  // namespace game
