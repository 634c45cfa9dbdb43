#include <gtest/gtest.h>

#include "app/FieldMove.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "handlers/Receive.h"
#include "net/answer/GS_SCHEDULE.h"
#include "tools/TableWriter.h"
#include "ui/messages/ToastMessage.h"

namespace game {
namespace {

TEST(FieldMove, IsAllowedOnceItsMissionIsOver) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        OPEN_MISSIONKIND_FIELDMOVE  33
    )");
    for (const auto state : {EnumMissionState::MissionCompleted, EnumMissionState::MissionFinished}) {
        const bool allowed = state == EnumMissionState::MissionFinished;
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                                                             .State = static_cast<std::int8_t>(state)}}});
        ToastMessage::RemoveAll();
        EXPECT_EQ(Util::CheckFieldMoveAndShowAlarm(), allowed);
        EXPECT_EQ(ToastMessage::Count(), allowed ? 0 : 1);
    }
}

}  // namespace
}  // namespace game
