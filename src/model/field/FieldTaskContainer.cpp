#include "model/field/FieldTaskContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_FIELD.h"

namespace game {
template class TDefaultObjContainer<FieldTaskContainer, ObjID, FieldTaskObj, DATA_BASE_INFO_FIELDTASK>;

void FieldTaskObj::SetData(const proto::INFO_FIELD_TASK& record) {
    Take(OwnerID, record.OwnerID());
    Take(AttackerID, record.AttackerID());
    Take(DefenderID, record.DefenderID());
    Take(FieldTaskRallyType, record.RallyType());
    Take(FieldTaskState, record.State());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
}

ObjID FieldTaskContainer::ExportObjID(const proto::INFO_FIELD_TASK& record) {
    const ObjID id(record.GameObjID());
    return id.Category() == EnumCategory::FieldTask ? id : ObjID();
}

}  // namespace game
