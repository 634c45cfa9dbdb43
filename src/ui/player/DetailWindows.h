// What a tap on a name, a hero, a piece of equipment, a place or a stage opens.
//     Util::OpenCommanderDetailInfo(chat.SenderUserID, chat.ChatID);
#pragma once
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "engine/SceneObject.h"

namespace game::Util {

void OpenCommanderDetailInfo(std::int64_t userID, std::int64_t chatID = 0);
void OpenCommanderDetailInfo_ForRank(std::int64_t userID, std::int64_t rankingKIND);
void OpenHeroDetailInfo(std::int64_t userID, const ObjID& heroID);
void OpendEquipmentInfo(const ObjID& inventoryEquipID);             // of the player's
void OpenRewardInfo(const ObjID& reward, const SceneObject& tile);  // of whatever he has just got
void OpenMoveUserIslePopup(FieldCell target);                       // of his base; by his guild's item, if he has one
void GotoSuppressionPopupDirect(std::int64_t stageKind);

}  // namespace game::Util
