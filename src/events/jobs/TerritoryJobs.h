// Jobs that show changes in the player's territory or on the field map; see SubSequentJobManager.h.
#pragma once
#include "core/ObjID.h"
#include "events/jobs/SubSequentJobManager.h"

namespace game {

struct SubSequentJob_District {
    static constexpr JobRule Rule{SubSequentPriority::UnlockDistrict, kTerritory};
    std::uint64_t DistrictKIND = 0;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_SectorUnlockBattle {  // a district's cutscene that leads into its battle
    static constexpr JobRule Rule{SubSequentPriority::SectorUnlockBattle, kTerritory};
    std::uint64_t DistrictKIND = 0;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_BuildingUnlock {  // blocks touches while the building appears
    enum class UnlockType { UNLOCK, CONSTRUCT_UNLOCK, NONE };
    static constexpr JobRule Rule{SubSequentPriority::BuildingUnlock, kTerritory, true};
    eBuildingKind buildingKind{};
    int buildingPosition = 0;
    UnlockType unlockType = UnlockType::NONE;
    engine::Routine Run() const;
};
struct SubSequentJob_BuildingUpgradeComplete {
    static constexpr JobRule Rule{SubSequentPriority::BuildingUpgradeComplete, kTerritory | kNoPopup};
    eBuildingKind BuildingKind{};
    int BuildingPosition = 0;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_HarborEvent {
    static constexpr JobRule Rule{SubSequentPriority::HarborEvent, kTerritory};
    engine::Routine Run() const;
};
struct SubSequentJob_NanoModeNotice {  // the machine gun's mode is on
    static constexpr JobRule Rule{SubSequentPriority::NanoModeActive, kTerritory};
    std::uint64_t KIND = 0;  // the machine gun's level
    engine::Routine Run() const;
};
struct SubSequentJob_ReadyToUnlockPoint {
    static constexpr JobRule Rule{SubSequentPriority::ReadyToUnlockPoint, kTerritoryOrField | kNoPopup, true};
    EnumResourcePoint ePoint{};
    engine::Routine Run() const;
};
struct SubSequentJob_FieldCameraMove {
    static constexpr JobRule Rule{SubSequentPriority::FieldCameraMove, kField | kMainScreen};
    int posX = 0, posY = 0;
    ObjID targetWorldObjID;  // empty: only the position counts
    bool click = false;      // touches the object on arrival
    engine::Routine Run() const;
};
struct SubSequentJob_FieldLockRegionOpen {
    static constexpr JobRule Rule{SubSequentPriority::FieldLockRegionOpen, kField | kMainScreen};
    ObjID targetID;  // the region
    engine::Routine Run() const;
};
struct SubSequentJob_SquadOutpostSlotUnlock {
    static constexpr JobRule Rule{SubSequentPriority::SquadOutpostUnlock, kField, true};
    engine::Routine Run() const;
};

}  // namespace game
