// Marches and rallies on the field map: who is on the way, where to, and until when. So far it knows what windows about
// a march ask; routes, squads and details come with the field map.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_FIELD_TASK;
}

struct FieldTaskObj {
    explicit FieldTaskObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_FIELD_TASK& record);

    const ObjID MyObjID;
    ObjID OwnerID, AttackerID, DefenderID;
    EnumFieldTaskRally FieldTaskRallyType{};
    EnumFieldTaskState FieldTaskState{};
    std::int64_t BeginTime = 0, EndTime = 0;  // game time, milliseconds
};

struct DATA_BASE_INFO_FIELDTASK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FIELDTASK;
    void Add(const ObjID& id, bool removed) { dicChanged[id] = removed; }

    HashMap<ObjID, bool> dicChanged;  // true: removed
};

class FieldTaskContainer final : public TBaseObjContainer<FieldTaskContainer, FieldTaskObj, DATA_BASE_INFO_FIELDTASK> {
public:
    static ObjID ExportObjID(const proto::INFO_FIELD_TASK& record);  // empty for what is no task
};

}  // namespace game
