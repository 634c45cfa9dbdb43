/*
 * Fills world missions from the server's records and answers questions about them. ExportObjID
 * names the mission that a record belongs to, and SetData then copies the record's fields into it.
 */
#include "model/missions/WorldMissionContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_WORLD_MISSION_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_WORLD.h"

namespace game {
template class TDefaultObjContainer<WorldMissionContainer, ObjID, WorldMissionObj, DATA_BASE_INFO_WORLD_MISSION>;

void WorldMissionObj::SetData(const proto::INFO_WORLD_MISSION& record) {
    Take(State, record.State());
    Take(CurrValue, record.CurrValue());
    Take(MaxValue, record.MaxValue());
    Take(RequireType, record.RequireType());
    Take(RequireChronicleStartKIND, record.ChronicleStartKIND());
    Take(RequireChronicleEndKIND, record.ChronicleEndKIND());
    Take(RequireBeginTime, record.BeginTime());
    Take(RequireEndTime, record.EndTime());
    Take(IsRemoveFlag, record.RemoveFlag());
}
bool WorldMissionObj::QDTExistReward() const {
    // The table is searched by KIND alone, so missions of one kind with different owners share
    // their rewards.
    const auto* const row = COMMON_WORLD_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(MyObjID.KIND()));
    return row && !row->Rewards.empty();
}

ObjID WorldMissionContainer::ExportObjID(const proto::INFO_WORLD_MISSION& record) {
    return record.WorldMissionID();
}
Ptr<const WorldMissionObj> WorldMissionContainer::SeekAll(std::uint64_t kind) const {
    // The owner is not compared: if several owners have a mission of this kind, any one of them
    // may be returned.
    return Find([&](const WorldMissionObj& mission) { return mission.MyObjID.KIND() == kind; });
}

}  // namespace game
