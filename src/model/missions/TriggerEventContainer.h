// Small moments of the story that the server has started for the player; events/jobs/TriggerEventManager.h shows them.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/PlayEvents.h"

namespace game {
namespace proto {
struct INFO_TRIGGEREVENT;
}

// One trigger event; its identity is fixed when it is made, and records change only its State.
struct TriggerEventObj {
    explicit TriggerEventObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_TRIGGEREVENT& record);
    // Turns true when a record brings MissionForceDeleted; a finished trigger hasn't expired.
    bool Expired() const { return State == EnumMissionState::MissionForceDeleted; }

    // The content ID index is computed from this, so it must not change while the object is
    // stored.
    const ObjID MyObjID;
    EnumMissionState State = EnumMissionState::MissionProcessing;  // completed: to be shown; finished: also rewarded
};

class TriggerEventContainer final
    : public TBaseObjContainer<TriggerEventContainer, TriggerEventObj, TRIGGEREVENT_COMPLETE_CONDITION> {
public:
    static ObjID ExportObjID(const proto::INFO_TRIGGEREVENT& record);

    using Base::GetData;
    // Takes the bare kind; the TriggerEvent category is added inside.
    Ptr<const TriggerEventObj> GetData(std::uint64_t kind) const;
    Ptr<const TriggerEventObj> FindByContentID(std::uint64_t contentID) const;

private:
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<TriggerEventObj>& trigger,
                           TRIGGEREVENT_COMPLETE_CONDITION* event) override;

    // Lets a trigger be found without its full ObjID. The key depends only on MyObjID, so a change
    // of State doesn't affect it.
    Index<std::uint64_t> m_byContentID{this,
                                       [](const TriggerEventObj& trigger) { return trigger.MyObjID.ContentID(); }};
};

}  // namespace game
