/*
 * Keeps the enhancement level of each unit stat and grants the buffs that belong to it. Records
 * fill the UnitStatObj entries; OnPostProcessData then looks up the row for the stat's kind and
 * level and hands its buffs to the buff manager. OnPostWork afterwards announces the change as one
 * of units. The id of a stat carries the key of its table row, which is how
 * GetUnitStatEnhanceValue gets from a target to a level.
 */
#include "model/troops/UnitStatContainer.h"

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/troops/UnitContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_UNIT.h"

namespace game {
template class TDefaultObjContainer<UnitStatContainer, std::uint64_t, UnitStatObj, DATA_BASE_INFO_UNIT_STAT>;

void UnitStatObj::SetData(const proto::INFO_UNIT_STAT& record) {
    Take(TargetContentID, record.TargetContentID());
    Take(UnitContentID, record.UnitContentID());
    Take(StatKind, record.TargetStatKind());
    Take(EnhanceLv, record.UnitEnhanceLv());
}

std::uint64_t UnitStatContainer::ExportObjID(const proto::INFO_UNIT_STAT& record) {
    return record.ContentID();
}
std::uint32_t UnitStatContainer::GetEnhanceLv(std::uint64_t statID) const {
    const Ptr<const UnitStatObj> stat = GetData(statID);
    // A stat without an entry counts as level 0.
    return stat ? stat->EnhanceLv : 0;
}
static bool IsMissile(std::uint64_t attack) {
    // The kind is a key of the attack table only for attacks; a unit's own kind could hit an
    // unrelated row.
    if (ObjID::GetCategory(attack) != EnumCategory::BattleAttack) return false;
    const auto* const row =
        COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ObjID::GetKIND(attack)));
    return row && row->WeaponType() == WeaponTypes::WEAPON_MISSILE;
}
std::uint32_t UnitStatContainer::GetTotalEnhanceLV(EnumCategory units) const {
    std::uint32_t total = 0;
    for (const auto& [id, stat] : Repository()) {
        // An aircraft with levels 5 and 2 on other stats and 3 on a missile adds 7, not 10. For
        // other categories missiles count too.
        const bool counts = units != EnumCategory::Aircraft || !IsMissile(stat->TargetContentID);
        if (stat->UnitCategory() == units && counts) total += stat->EnhanceLv;
    }
    return total;
}

void UnitStatContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                          const Ptr<UnitStatObj>& stat, DATA_BASE_INFO_UNIT_STAT* event) {
    Base::OnPostProcessData(result, id, stat, event);
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    // Only the row of the current level is granted; the rows of lower levels aren't added to it.
    const auto* const row = COMMON_UNIT_BUFF_INFO::Instance().GetTABLE(ObjID::GetKIND(id), stat->EnhanceLv);
    User::CUserBuffManager().Grant({eBuffContributor::UnitEnhance, ObjID(id)},
                                   row && !removed ? row->GroupBuffs : List<ObjID>());
}

int Util::GetUnitStatEnhanceValue(std::uint64_t targetContentID, EnumBuffCategory stat) {
    const auto& table = COMMON_UNIT_BUFF_INFO::Instance();
    // The same key serves as the kind in the stat's id and, with the level, as the key of the
    // table row. No row means 0, and the cast cuts off any fraction.
    const std::int64_t key = table.GetKey(targetContentID, stat);
    const auto level = User::UnitStatContainer().GetEnhanceLv(ObjID::MakeContentID(EnumCategory::UnitStat, key));
    const auto* const row = table.GetTABLE(key, level);
    return row ? static_cast<int>(row->EnhanceValue) : 0;
}

void UnitStatContainer::OnPostWork(eObjContainerMethod) {
    if (!AfterChangedSomething() || LockedDispatchEvent()) return;
    // Raises the event of units rather than of stats, because enhancement changes what units are
    // worth.
    Raise(DATA_BASE_INFO_UNIT{});
}

}  // namespace game
