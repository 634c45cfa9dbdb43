/*
 * Copies machine gun records into the container's objects and forms the IDs under which they are
 * stored and found.
 */
#include "model/missions/MachineGunModeContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_BUILDING.h"

namespace game {
template class TDefaultObjContainer<MachineGunModeContainer, ObjID, MachineGunModeObj, DATA_BASE_INFO_NANOMODE>;

void MachineGunModeObj::SetData(const proto::INFO_BUILDING_DESC_NANOMODE& record) {
    Take(State, record.State());
    Take(StartTime, record.StartTime());
    Take(EndTime, record.EndTime());
}

ObjID MachineGunModeContainer::ExportObjID(const proto::INFO_BUILDING_DESC_NANOMODE& record) {
    return ObjID(EnumCategory::NanoMode, record.KIND());
}
Ptr<const MachineGunModeObj> MachineGunModeContainer::GetData(std::int64_t kind) const {
    // Must form the ID from the same category as ExportObjID, or the lookup would miss the stored
    // object.
    return GetData(ObjID(EnumCategory::NanoMode, kind));
}

}  // namespace game
