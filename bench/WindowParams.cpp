// The parameters that the game hands to its windows when it opens them. Without them, most windows show nothing.
#include "WindowParams.h"

#include "engine/ClassTable.h"
#include "ui/account/GUI_AccountDuplicationPopup.h"
#include "ui/base/GUI_BuildingDetailWindow.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_CommandLVPopup.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/base/GUI_ResourcebuildingWindow.h"
#include "ui/base/GUI_SecretsafeItemInfoPopup.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/base/GUI_SecretsafeSkillInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/battles/GUI_BattleBuffPopup.h"
#include "ui/battles/GUI_BattleFocusName.h"
#include "ui/battles/GUI_BattleIntro.h"
#include "ui/battles/GUI_BattleReportDetailPopup.h"
#include "ui/battles/GUI_BattleResult.h"
#include "ui/battles/GUI_BattleRewardInfoPopup.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/GUI_GlobalPvpEndPopup.h"
#include "ui/battles/GUI_GlobalPvpTierLevelupPopup.h"
#include "ui/battles/GUI_PassiveInfoPopup.h"
#include "ui/battles/GUI_ResourceReportPopup.h"
#include "ui/battles/GUI_ScoutInfoPopup.h"
#include "ui/battles/GUI_SuppressionBattleResult.h"
#include "ui/events/GUI_AdEventNoticePopup.h"
#include "ui/events/GUI_EventWeekPopup.h"
#include "ui/events/GUI_MissionEventInfoPopup.h"
#include "ui/events/GUI_RewardsPopup.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_FieldRallyTroopInfoPopup.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/field/GUI_OutpostBuildPopup.h"
#include "ui/field/GUI_OutpostInfoWindow.h"
#include "ui/field/GUI_OutpostUpgradeWindow.h"
#include "ui/field/GUI_ResourceFieldinfoPopup.h"
#include "ui/field/GUI_ScoutPopup.h"
#include "ui/field/GUI_SectorOpen.h"
#include "ui/field/GUI_ServerInfoPopup.h"
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"
#include "ui/field/GUI_TroopAccelerationPopup.h"
#include "ui/guides/GUI_ToolTip_Character_Guid.h"
#include "ui/guild/GUI_DonationGoldPopup.h"
#include "ui/guild/GUI_GuildCommonPopup.h"
#include "ui/guild/GUI_GuildDefenseSupportPopup.h"
#include "ui/guild/GUI_GuildDefenseWellInfoPopup.h"
#include "ui/guild/GUI_GuildDonationInfoPopup.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/guild/GUI_GuildLoginToastMessageGadget.h"
#include "ui/guild/GUI_GuildMineinfoPopup.h"
#include "ui/guild/GUI_GuildRoleAssignPopup.h"
#include "ui/guild/GUI_GuildSupportDistributionPopup.h"
#include "ui/guild/GUI_GuildSupportResourcePopup.h"
#include "ui/guild/GUI_GuildTechPreInfoPopup.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/heroes/GUI_HeroLevelUpDetailPopup.h"
#include "ui/heroes/GUI_HeroLevelUpPopup.h"
#include "ui/heroes/GUI_SkillEnhanceDetailPopup.h"
#include "ui/items/GUI_BoxOpen.h"
#include "ui/items/GUI_BoxReward.h"
#include "ui/items/GUI_EquipAwakenDirectPopup.h"
#include "ui/items/GUI_EquipChangePopup.h"
#include "ui/items/GUI_EquipFilterPopup.h"
#include "ui/items/GUI_EquipmentAwakenPopup.h"
#include "ui/items/GUI_EquipmentEffectPopup.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/items/GUI_EquipmentSetEffectPopup.h"
#include "ui/items/GUI_ItemExchangePopup.h"
#include "ui/items/GUI_ItemListPopup.h"
#include "ui/items/GUI_ItemUsePopup.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/messages/GUI_CommonInputPopup.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/messages/GUI_ToastMessageItem.h"
#include "ui/messages/GUI_ToastMessageNanoActive.h"
#include "ui/messages/GUI_TouchGuidMessage.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/missions/GUI_ChapterMissionRewardPopup.h"
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"
#include "ui/missions/GUI_SecretOperationRewardPopup.h"
#include "ui/missions/GUI_SuppressionOfficerPopup.h"
#include "ui/missions/GUI_SuppressionPopup.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionStoryPopUp.h"
#include "ui/missions/GUI_SuppressionSweepPopup.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/modes/GUI_NanoKilledPopup.h"
#include "ui/modes/GUI_NoticeGuid.h"
#include "ui/modes/GUI_SniperLvGradePopup.h"
#include "ui/player/GUI_CommanderChargePopup.h"
#include "ui/player/GUI_CommanderLevelup.h"
#include "ui/player/GUI_CommanderRankup.h"
#include "ui/settings/GUI_OpinionSendPopup.h"
#include "ui/shop/GUI_AdditionalRewardPopup.h"
#include "ui/shop/GUI_CouponConfirmPopup.h"
#include "ui/shop/GUI_FlashSalePopup.h"
#include "ui/shop/GUI_ItemPurchasePopup.h"
#include "ui/shop/GUI_PassUnlockPopup.h"
#include "ui/shop/GUI_PointPurchasePopup.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/shop/GUI_SPTierLevelupPopup.h"
#include "ui/tooltips/GUI_LockToolTip.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "ui/tooltips/GUI_ToolTip.h"
#include "ui/troops/GUI_BuildinginfoPopup.h"
#include "ui/troops/GUI_BuildinginfoSelectPopup.h"
#include "ui/troops/GUI_BuildinginfoWindow22.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"
#include "ui/troops/GUI_RallyWaitTimePopup.h"
#include "ui/troops/GUI_SkinTroopsPopup.h"
#include "ui/troops/GUI_UnitBuffPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"
#include "ui/troops/GUI_UnitSelectionPopup.h"
#include "ui/troops/OpenDeparture.h"
#include "ui/video/GUI_VideoTalk.h"

namespace game {
// Builds a map from window names to ready-made parameters, so that code which knows a window just
// by its name can look up what to open it with. With() makes one entry: it takes a value of the
// window's own PARAM type, wraps it in a Param and derives the key from the class. WindowParams()
// first makes a few sample ids, then lists the entries, which share those ids. The entry for
// GUI_SquadDepartureWindow is written out instead, because its value comes from PrepareDeparture.
// Each call builds a new map that belongs to the caller.
template <class Window>
static std::pair<const std::string, Param> With(typename Window::PARAM param) {
    // The key comes from the type, so it follows when a window class is renamed, unlike the one
    // key written as a string at the end of the list. Window cannot be deduced from a nested type
    // such as Window::PARAM, so each call has to name it; in return, the braces at the call are
    // checked against that window's PARAM while compiling. The value arrives by copy and is moved
    // on, which spares a second copy of lists such as the rewards. The const key makes the pair
    // exactly the element type of the map.
    return {engine::plainName(typeid(Window)), Param(std::move(param))};
}
// The rewards must hold at least one id, because GUI_ItemExchangePopup gets rewards[0] without a
// check. Ten other windows get the whole list, among them GUI_BoxOpen, GUI_FirstKill and
// GUI_RewardsPopup. The counts that stand beside it are fixed and do not follow its length:
// GUI_GachaResultWindow is told 10 even if three rewards are passed, and so is
// GUI_NanoKilledPopup. Keys must differ, since a map keeps just one of two entries with the same
// name. The order of the entries has no effect on the result, as the map sorts them by name.
std::map<std::string, Param> WindowParams(const std::vector<ObjID>& rewards) {
    // These two are shared, so a change here reaches several windows at once. The hero goes to
    // five: GUI_HealPopup, GUI_HeroCampWindow2, GUI_HeroLevelUpDetailPopup,
    // GUI_SkillEnhanceDetailPopup and GUI_SniperLvGradePopup. The soldier goes whole to four,
    // while GUI_UnitSelectionPopup gets its ContentID() paired with 100 as the single candidate,
    // next to a count of 5.
    const ObjID hero(EnumCategory::Hero, 3, 3000), soldier(EnumCategory::Soldier, 2);
    // Two pieces with different numbers, because GUI_EquipChangePopup takes a pair of them; the
    // other equipment windows that take an id get the first. The number 9351 is also written out
    // in the entries of GUI_EquipmentEffectPopup and GUI_EquipmentSetEffectPopup, which do not
    // follow when it is changed here.
    const ObjID piece(EnumCategory::Equipment, 9350, 2000), otherPiece(EnumCategory::Equipment, 9351, 2001);
    // The food goes to both guild support windows, to GUI_GuildSupportDistributionPopup as a
    // single id and to GUI_GuildSupportResourcePopup inside inner braces. The monster serves
    // GUI_FirstKill and GUI_ResourceFieldinfoPopup.
    const ObjID food(EnumCategory::Resource, EnumResourcePoint::Food, 5000), monster(EnumCategory::Monster, 1, 1);
    // The outpost is shared by GUI_GuildDefenseSupportPopup, GUI_OutpostInfoWindow and
    // GUI_OutpostUpgradeWindow. GUI_OutpostBuildPopup gets no id but a cell, 130 and 140, the same
    // one as GUI_MoveUserIslePopup.
    const ObjID city(EnumCategory::City, 1, 1), outpost(EnumCategory::IsleOutpost, 1, 101);
    const ObjID headquarters(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Headquarters, 1);
    // Filled in by steps and not in the list, as just one member is set and the others keep their
    // defaults. It goes to GUI_GlobalPvpBattleReadyWindow alone.
    PvpUser opponent;
    opponent.userID = 8;
    // Empty braces give a PARAM with its default values, so such a window still gets an entry.
    // Where members are named, those left out keep their defaults, and the names must stand in the
    // order of their declaration. Where values stand bare, their order alone decides where they
    // go: GUI_GlobalPvpTierLevelupPopup gets 2 and then 1, and swapping two members of the same
    // type would swap them without an error. PrepareDeparture's result is dereferenced at once, so
    // it must hold a value. The map copies its entries out of this list, so Param has to be
    // copyable.
    return {
        With<GUI_AccountDuplicationPopup>({}),
        With<GUI_AdditionalRewardPopup>({1'000'001}),
        With<GUI_AdEventNoticePopup>({}),
        With<GUI_BarWindow>({.l_Kind = 3}),
        With<GUI_BattleBuffPopup>({1}),
        With<GUI_BattleFocusName>({"Ann"}),
        With<GUI_BattleInfoPopup3>({}),
        With<GUI_BattleIntro>({{"BATTLE_START"}, 5}),
        With<GUI_BattleReportDetailPopup>({1}),
        With<GUI_BattleResult>({}),
        With<GUI_BattleRewardInfoPopup>({{{{.rewards = rewards}}}}),
        With<GUI_BoxOpen>({.package = ObjID(EnumCategory::Package, 1, 1), .rewards = rewards}),
        With<GUI_BoxReward>({rewards}),
        With<GUI_BuildingDetailWindow>({.kind = eBuildingKind::HEAD_QUARTER}),
        With<GUI_BuildinginfoPopup>({.unit = soldier}),
        With<GUI_BuildinginfoSelectPopup>({.unit = soldier}),
        With<GUI_BuildinginfoWindow22>({.buildingKind = eBuildingKind::INN}),
        With<GUI_BuildingUpgradeWindow>({}),
        With<GUI_ChapterMissionCompletedPopup>({15}),
        With<GUI_ChapterMissionRewardPopup>({15}),
        With<GUI_CityInfomationWindow>({city}),
        With<GUI_CommanderChargePopup>({.points = EnumResourcePoint::CommanderHaviorPoint}),
        With<GUI_CommanderLevelup>({.newLevel = 2, .prevLevel = 1}),
        With<GUI_CommanderRankup>({.prev = 2, .curr = 3}),
        With<GUI_CommandLVPopup>({1}),
        With<GUI_CommonInputPopup>({.TextTitle = "Name"}),
        With<GUI_CouponConfirmPopup>({1'000'001}),
        With<GUI_DonationGoldPopup>({.max = 10, .gold = [](int count) { return std::int64_t{count}; }}),
        With<GUI_EquipAwakenDirectPopup>({piece}),
        With<GUI_EquipChangePopup>({piece, otherPiece}),
        With<GUI_EquipFilterPopup>({}),
        With<GUI_EquipmentAwakenPopup>({.ItemID = piece}),
        With<GUI_EquipmentEffectPopup>({9351}),
        With<GUI_EquipmentInfoPopup>({{{piece, 1}}}),
        With<GUI_EquipmentProductionInfo>({.piece = piece}),
        With<GUI_EquipmentSetEffectPopup>({9351, 1}),
        With<GUI_EventWeekPopup>({.attendance = {.KIND = 1, .AttendanceTYPE = 1, .Step = 1}}),
        With<GUI_FieldRallyTroopInfoPopup>({}),
        With<GUI_FirstKill>({monster, rewards}),
        With<GUI_FlashSalePopup>({}),
        With<GUI_ForgottenLaboratoryAllRewardPopup>({}),
        With<GUI_ForgottenLaboratoryDailyPopup>({}),
        With<GUI_GachaResultWindow>({.GachaKIND = 1, .GachaCount = 10, .lstReward = rewards}),
        With<GUI_GlobalPvpBattleReadyWindow>({opponent}),
        With<GUI_GlobalPvpEndPopup>({{.season = 1, .ranking = 1}}),
        With<GUI_GlobalPvpTierLevelupPopup>({2, 1}),
        With<GUI_GuildCommonPopup>({headquarters}),
        With<GUI_GuildDefenseSupportPopup>({outpost}),
        With<GUI_GuildDefenseWellInfoPopup>({}),
        With<GUI_GuildDonationInfoPopup>({.research = 947001, .level = 1}),
        With<GUI_GuildJointAttackInfoWindow>({ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 2)}),
        With<GUI_GuildLoginToastMessageGadget>({}),
        With<GUI_GuildMineinfoPopup>({}),
        With<GUI_GuildRoleAssignPopup>({.userID = 101}),
        With<GUI_GuildSupportDistributionPopup>({100, food}),
        With<GUI_GuildSupportResourcePopup>({101, {food}}),
        With<GUI_GuildTechPreInfoPopup>({947001, 1}),
        With<GUI_HealPopup>({.hero = hero}),
        With<GUI_HelpInfoPopup>({1}),
        With<GUI_HeroCampWindow2>({.hero = hero}),
        With<GUI_HeroLevelUpDetailPopup>({hero, 201, 1}),
        With<GUI_HeroLevelUpPopup>({201}),
        With<GUI_ItemExchangePopup>({.reward = rewards[0]}),
        With<GUI_ItemListPopup>({.m_ItemIDList = rewards}),
        With<GUI_ItemPurchasePopup>({.PackageKind = 1'000'001, .details = {}}),
        With<GUI_ItemUsePopup>({.kind = 201}),
        With<GUI_LockToolTip>({}),
        With<GUI_MissionEventInfoPopup>({1}),
        With<GUI_MoveUserIslePopup>({.cell = {130, 140}}),
        With<GUI_NanoKilledPopup>({.m_MonsterCount = 10, .m_Rewards = rewards}),
        With<GUI_NoticeGuid>({{"HELP_GUILD_SHOP"}}),
        With<GUI_OfficerSelectionPopup>({.count = 5}),
        With<GUI_OpinionSendPopup>({}),
        With<GUI_OutpostBuildPopup>({{130, 140}}),
        With<GUI_OutpostInfoWindow>({outpost}),
        With<GUI_OutpostUpgradeWindow>({outpost}),
        With<GUI_PassiveInfoPopup>({}),
        With<GUI_PassUnlockPopup>({.MainRewardObjs = rewards}),
        With<GUI_PointPurchasePopup>({}),
        With<GUI_RallyWaitTimePopup>({}),
        With<GUI_RechargeGemPopup>({.NeedResource = 300}),
        With<GUI_ResourcebuildingWindow>({51, eBuildingKind::FARM}),
        With<GUI_ResourceFieldinfoPopup>({monster}),
        With<GUI_ResourceReportPopup>({}),
        With<GUI_RewardGetInfoPopup>({ObjID::MakeContentID(EnumCategory::Item, 101)}),
        With<GUI_RewardsPopup>({.rewardList = rewards}),
        With<GUI_ScoutInfoPopup>({2}),
        With<GUI_ScoutPopup>({ObjID(EnumCategory::IsleUser, 0, 8)}),
        With<GUI_ScoutReportBuffPopup>({2}),
        With<GUI_SecretOperationDetailInfoWindow>({9430}),
        With<GUI_SecretOperationRewardPopup>({.nKIND = 9430, .listReward = rewards}),
        With<GUI_SecretsafeItemInfoPopup>({ObjID(EnumCategory::Element, 9431)}),
        With<GUI_SecretsafeItemInfoWindow>({ObjID::MakeContentID(EnumCategory::Treasure, 9430)}),
        With<GUI_SecretsafeSkillInfoPopup>({ObjID::MakeContentID(EnumCategory::Treasure, 9430)}),
        With<GUI_SectorOpen>({.district = 2}),
        With<GUI_ServerInfoPopup>({1}),
        With<GUI_ServerRequirementsInfoPopup>({1}),
        With<GUI_SkillEnhanceDetailPopup>({.HeroID = hero}),
        With<GUI_SkillToolTip>({{.skill = ObjID(EnumCategory::HeroSkill, 9340, 1)}}),
        With<GUI_SkinTroopsPopup>({}),
        With<GUI_SniperLvGradePopup>({hero}),
        With<GUI_SPTierLevelupPopup>({1}),
        With<GUI_SuppressionBattleResult>({}),
        With<GUI_SuppressionOfficerPopup>({}),
        With<GUI_SuppressionPopup>({942001}),
        With<GUI_SuppressionPopup2>({942001}),
        With<GUI_SuppressionStoryPopUp>({942001}),
        With<GUI_SuppressionSweepPopup>({942001}),
        With<GUI_SuppressionWindow>({.ExploreBattleType = EnumExploreBattleType(1)}),
        With<GUI_TimedTaskAccelerationPopup>({1}),
        With<GUI_ToastMessageItem>({"Got", "5 keys"}),
        With<GUI_ToastMessageNanoActive>({"", "Go"}),
        With<GUI_ToolTip>({.title = "Name", .contents = "What it does"}),
        With<GUI_ToolTip_Character_Guid>({"This way", 5}),
        With<GUI_TouchGuidMessage>({5, "TAP"}),
        With<GUI_TroopAccelerationPopup>({ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1)}),
        With<GUI_UnitBuffPopup>({.unit = soldier}),
        With<GUI_UnitProductWindow>({.buildingKind = eBuildingKind(200)}),
        With<GUI_UnitReinforceResultPopup>({GUI_UnitReinforceResultPopup::State::AlreadyMax, soldier}),
        With<GUI_UnitSelectionPopup>(
            {.units = EnumCategory::Soldier, .count = 5, .candidates = {{soldier.ContentID(), 100}}}),
        With<GUI_VideoTalk>({"intro"}),
        {"GUI_SquadDepartureWindow", Param(*PrepareDeparture(FieldDeparture{.kind = EnumFieldTaskKind::Move}))},
    };
}
}  // namespace game
