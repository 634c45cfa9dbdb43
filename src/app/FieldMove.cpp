#include "app/FieldMove.h"

#include "app/StageManager.h"
#include "app/login/AccountManager.h"
#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "pending/NotBuilt.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"

namespace game {

static void Go(StageType stage, const std::function<void()>& before) {
    if (before) before();
    StageManager::ChangeStage(stage);
    HistoryManager::Instance().ClearUIStack();
}
void Util::ToField(const std::function<void()>& before) {
    if (AccountManager::ShowBlockMsg(EnumBlockType::RefundBlock)) return;
    NotBuilt("ServerInvasionManager::ShowBlockMsg");
    if (!StageManager::IsCurrentStage(StageType::StageField)) Go(StageType::StageField, before);
}
void Util::BackHome(const std::function<void()>& before) {
    if (StageManager::IsCurrentStage(StageType::StageTerritory)) return;
    if (StageManager::IsCurrentStage(StageType::StageField)) {
        Field::Instance().InitFieldLookup({User::Instance().PosX, User::Instance().PosY}, EnumLODType::LOD_1);
    }
    Go(StageType::StageTerritory, before);
}
bool Util::CheckFieldMoveAndShowAlarm() {
    NotBuilt(
        "MissionContainer::IsFinished");  // OPEN_MISSIONKIND_FIELDMOVE; after SECTOR_KIND_CAMERA_MOVE the hero camp
    ToastMessage::Show(Text("COMMON_NOTICE_NEED_MISSION_TO_FIELD"));
    return false;
}

}  // namespace game
