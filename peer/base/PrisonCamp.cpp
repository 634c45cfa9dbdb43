/*
 * Keeps one prisoner in three stored values: whether he is held, when he was caught and when he
 * may work again. Prisoners, Work and Goes all go through IsHeld, so his day ends for each of them
 * at the same millisecond.
 */
#include "peer/base/PrisonCamp.h"

#include "core/Enums.h"

namespace peer {

using namespace game;

std::vector<answer::INFO_AtkPlunder> PrisonCamp::Prisoners(std::int64_t now) const {
    // Without a prisoner the list still has its one entry, marked as deleted.
    const auto state = IsHeld(now) ? EnumAtkPlunderState::Usual : EnumAtkPlunderState::ForceDeleted;
    return {{.PlunderID = ObjID(EnumCategory::Hero, 8, 939'000),
             .OwnerID = 939'000,
             .OwnerLV = 4,
             .GameObjID = ObjID(EnumCategory::Hero, 8, 939'000),
             .State = static_cast<int>(state),
             .LV = 5,
             .Grade = 1,
             .Name = "Marlow",
             .NextLaborTime = m_nextWork,
             .StartTime = m_caught,
             .CompleteTime = m_caught + kDayMS}};
}
answer::INFO_BUILDING PrisonCamp::Camp(std::int64_t now) const {
    return {.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::POWCAMP, eBuildingKind::POWCAMP),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(answer::INFO_BUILDING_DESC_POWCAMP{.Plunders = Prisoners(now)})};
}
bool PrisonCamp::Work(std::int64_t now) {
    if (!IsHeld(now) || now < m_nextWork) return false;
    m_nextWork = now + 60'000;
    return true;
}
bool PrisonCamp::Goes(std::int64_t now) {
    // True just once for each prisoner: Release clears m_isHeld, so the next call stops here.
    if (!m_isHeld || IsHeld(now)) return false;
    Release();
    return true;
}

}  // namespace peer
