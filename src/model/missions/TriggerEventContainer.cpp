/*
 * Takes in trigger events from the server, passes each upserted one to TriggerEventManager, and
 * puts the ID of a finished one into the dispatched event. A search by kind makes a content ID,
 * which m_byContentID turns into the full ObjID that the container is keyed by.
 */
#include "model/missions/TriggerEventContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "events/jobs/TriggerEventManager.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_TRIGGEREVENT.h"

namespace game {
template class TDefaultObjContainer<TriggerEventContainer, ObjID, TriggerEventObj, TRIGGEREVENT_COMPLETE_CONDITION>;

void TriggerEventObj::SetData(const proto::INFO_TRIGGEREVENT& record) {
    Take(State, record.State());
}
ObjID TriggerEventContainer::ExportObjID(const proto::INFO_TRIGGEREVENT& record) {
    return record.TriggerEventObjID();
}

Ptr<const TriggerEventObj> TriggerEventContainer::GetData(std::uint64_t kind) const {
    return FindByContentID(ObjID::MakeContentID(EnumCategory::TriggerEvent, kind));
}
Ptr<const TriggerEventObj> TriggerEventContainer::FindByContentID(std::uint64_t contentID) const {
    return GetData(m_byContentID.First(contentID));
}

void TriggerEventContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                              const Ptr<TriggerEventObj>& trigger,
                                              TRIGGEREVENT_COMPLETE_CONDITION* event) {
    // Other results stop here, so they bring no notice.
    if (result != eObjContainerProcess::PostUpserted) return;
    TriggerEventManager::Instance().AddNoticeData(*trigger);
    // An upsert in any other state gives a notice too, but leaves TriggerEventID as it was.
    if (event && trigger->State == EnumMissionState::MissionFinished) event->TriggerEventID = id;
}

}  // namespace game
