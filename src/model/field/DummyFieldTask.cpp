/*
 * Holds a march back until the player has the timed task that belongs to it. Set parks the march
 * in s_waiting, and each call of Current looks for the task and, once it is there, moves the march
 * to s_shown, where it stays until it is removed or replaced.
 */
#include "model/field/DummyFieldTask.h"

#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/field/FieldTaskObj.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/INFO_DUMMY.h"

namespace game {

void DummyFieldTask::Set(const proto::INFO_DUMMY_FIELD_TASK& record) {
    const auto march = std::make_shared<FieldTaskObj>(ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::AchieveHero));
    march->SetData(record);
    s_waiting = march;
    s_waitsFor = record.EventID();
    Current();
}
void DummyFieldTask::Remove() {
    Current();  // so that a march whose timed task has just come is removed, too
    s_shown = nullptr;
}
Ptr<const FieldTaskObj> DummyFieldTask::Current() {
    const auto isIts = [](const UserTimedTaskObj& task) {
        return task.Acceleration == EnumAcceleration::AchieveHero && task.TargetObjID == User::ObjID();
    };
    // The exchange empties s_waiting, so a march that Remove has cleared doesn't come back with
    // the next call.
    if (s_waiting && User::UserTimedTaskManager().First(s_waitsFor, isIts)) s_shown = std::exchange(s_waiting, nullptr);
    return s_shown;
}
std::int64_t DummyFieldTask::HeroKind() {
    return COMMON_CONST_INFO::ACCEL_HERO_KIND;
}

}  // namespace game
