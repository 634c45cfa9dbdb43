#include "ui/player/DetailWindows.h"

#include "core/content/ContentValue.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/field/GuildAreas.h"
#include "model/guild/GuildLand.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/player/Prices.h"
#include "ui/field/GUI_GuildMoveUserIslePopup.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/heroes/GUI_HeroInfoPopup.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/player/GUI_CommanderArenaPopup.h"
#include "ui/player/GUI_CommanderInfoPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/WorldObjectManager.h"

namespace game {

void Util::OpenCommanderDetailInfo(std::int64_t userID, std::int64_t chatID) {
    if (userID == User::UserID()) {
        GUIScene::Instance()->OpenDisplay("GUI_CommanderPopup");
    } else {
        Open<GUI_CommanderInfoPopup>({.userID = userID, .chatID = chatID});
    }
}
void Util::OpenCommanderDetailInfo_ForRank(std::int64_t userID, std::int64_t rankingKIND) {
    if (rankingKIND != RankingManager::KIND_ARENA) return OpenCommanderDetailInfo(userID);
    Open<GUI_CommanderArenaPopup>({.userID = userID});
}

void Util::OpenHeroDetailInfo(std::int64_t userID, const ObjID& heroID) {
    if (userID == 0 || heroID.Category() == EnumCategory::NoneCategory) {
        ToastMessage::Show(Text(userID == 0 ? "E_USER_NOT_FOUND" : "E_HERO_NOT_FOUND"));
        return;
    }
    Open<GUI_HeroInfoPopup>({.heroID = heroID, .userDatabaseID = userID == User::UserID() ? 0 : userID});
}
void Util::OpendEquipmentInfo(const ObjID& inventoryEquipID) {
    const auto item = User::EquipInventoryContainer().GetData(inventoryEquipID);
    if (!item || item->MyObjID.Category() != EnumCategory::Equipment) return;
    Open<GUI_EquipmentInfoPopup>({.pieces = {*item}});
}

void Util::OpenRewardInfo(const ObjID& reward, const SceneObject& tile) {
    const ToolTipPlace place{.position = Vec2(tile.position()), .positionOffset = {0, 50}};
    if (reward.Category() == EnumCategory::Equipment) {
        OpendEquipmentInfo(reward);
    } else if (reward.Category() == EnumCategory::Hero) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(reward.KIND()));
        if (hero) OpenToolTip(Text(hero->Name), Text(hero->Desc), place);
    } else {
        OpenToolTip(reward, place);
    }
}

static bool CanMoveWithGuild(FieldCell cell) {
    const int volume = Util::GetVolume(ObjID::MakeContentID(EnumCategory::IsleUser, 0));
    const ContentValue item{ObjID::MakeContentID(EnumCategory::Item, COMMON_CONST_INFO::MOVE_BASE_GUILD_ITEM), 1};
    return !User::Instance().GuildID.IsEmpty() &&
           GuildManager::IsFieldObjectInAreaFunctionOpen(User::Instance().IsleObjID, cell) &&
           Util::IsCoverAllyGuildArea(cell.x, cell.y, volume, FieldArea::InForce) && Util::VerifyConsumptionNew(item);
}
void Util::OpenMoveUserIslePopup(FieldCell target) {
    const bool isServerMove = !WorldObjectManager::isSawMyServer();
    if (!isServerMove && CanMoveWithGuild(target)) {
        Open<GUI_GuildMoveUserIslePopup>({.cell = target});
    } else {
        Open<GUI_MoveUserIslePopup>({.cell = target, .isServerMove = isServerMove});
    }
}

void Util::GotoSuppressionPopupDirect(std::int64_t stageKind) {
    using enum EnumExploreBattleType;
    const auto type = COMMON_EXPLOREBATTLE_INFO::Instance().GetExploreBattleType(stageKind);
    if (type != Suppression && type != SuppressionEvent && type != ExploreMonster) return;
    if (type != ExploreMonster) Open<GUI_SuppressionWindow>({.ExploreBattleType = type});
    Open<GUI_SuppressionPopup2>({.stageKind = stageKind});
}

}  // namespace game
