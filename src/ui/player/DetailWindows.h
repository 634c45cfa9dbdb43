// Opens what a tap on a name, a hero, a piece of equipment, a place or a stage leads to.
//     Util::OpenCommanderDetailInfo(chat.SenderUserID, chat.ChatID);
#pragma once
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "engine/SceneObject.h"

namespace game::Util {

void OpenCommanderDetailInfo(std::int64_t userID, std::int64_t chatID = 0);
void OpenCommanderDetailInfo_ForRank(std::int64_t userID, std::int64_t rankingKIND);
void OpenHeroDetailInfo(std::int64_t userID, const ObjID& heroID);
void OpendEquipmentInfo(const ObjID& inventoryEquipID);             // one of the player's pieces
void OpenRewardInfo(const ObjID& reward, const SceneObject& tile);  // a reward that the player has just got
void OpenMoveUserIslePopup(FieldCell target);                       // moves the base, by the guild's item if possible
void GotoSuppressionPopupDirect(std::int64_t stageKind);

}  // namespace game::Util
