/*
 * Fills the history of world missions from the server's records. An entry goes by the id of the
 * mission itself, and SetData brings the State that IsRewarded looks at.
 */
#include "model/missions/WorldMissionHistoryContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_WORLD.h"

namespace game {
template class TDefaultObjContainer<WorldMissionHistoryContainer, ObjID, WorldMissionHistoryObj,
                                    DATA_BASE_INFO_WORLD_MISSION_HISTORY>;

void WorldMissionHistoryObj::SetData(const proto::INFO_WORLD_MISSION_HISTORY& record) {
    Take(State, record.State());
}
ObjID WorldMissionHistoryContainer::ExportObjID(const proto::INFO_WORLD_MISSION_HISTORY& record) {
    return record.WorldMissionID();
}

}  // namespace game
