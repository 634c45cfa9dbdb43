#include "net/NetGame.h"
#include "net/request/GS_FIELD.h"
#include "requests/SendHandle.h"

namespace game {

void SendHandle::SendGS_FIELD_TASK_ACCELERATION_REQ(const ObjID& fieldTask, std::int64_t itemKind) {
    if (fieldTask.IsEmpty() || itemKind == 0) return;
    Send(request::GS_FIELD_TASK_ACCELERATION_REQ{.FieldTaskID = fieldTask, .ItemKind = itemKind});
}

}  // namespace game
