#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <map>
#include <optional>
#include <set>

#include "app/StageManager.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/InputBlock.h"
#include "core/Windows.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/jobs/Held.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/SkillLook.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Device.h"
#include "engine/Screen.h"
#include "engine/Touch.h"
#include "engine/Tween.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/base/DistrictContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/chat/ChatUIHelper.h"
#include "model/events/LiveEvent.h"
#include "model/field/Cities.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/Requirements.h"
#include "model/player/ResourceBoxes.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/UnitContainer.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Battles.h"
#include "terminal/Screen.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/KnownWords.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_ConstructionSlotNewPopup.h"
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"
#include "ui/base/GUI_PrisonCampWindow.h"
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/battles/GUI_BattleResult.h"
#include "ui/battles/GUI_BattleSuppressionTop.h"
#include "ui/battles/GUI_GlobalPvpBattleLog.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleResult.h"
#include "ui/battles/GUI_HuntReportPopup.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/battles/GUI_ReplayResult.h"
#include "ui/battles/GUI_SuppressionBattleResult.h"
#include "ui/battles/PvpDeckEditor.h"
#include "ui/battles/ReportRows.h"
#include "ui/battles/SkillButton.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/chat/EmoticonPanel.h"
#include "ui/chat/GUI_ChatMamberPopup.h"
#include "ui/chat/GUI_ChatPopup.h"
#include "ui/controls/PointTrack.h"
#include "ui/debug/DebugWindow.h"
#include "ui/events/EventLadderPage.h"
#include "ui/events/EventRoulettePage.h"
#include "ui/events/GUI_AdvertisementDlgPopup.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/events/GUI_EventWeekPopup.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/events/NewcomerPopup.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_CityListWindow.h"
#include "ui/field/GUI_CityRequestWindow.h"
#include "ui/field/GUI_CityWindow.h"
#include "ui/field/GUI_FieldMapMenu.h"
#include "ui/field/GUI_GuildMoveUserIslePopup.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/field/GUI_SearchPopup.h"
#include "ui/field/GUI_SectorOpen.h"
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"
#include "ui/field/GUI_UserFieldBattleWindow.h"
#include "ui/guides/GUI_ToolTip_Character.h"
#include "ui/guides/GUI_ToolTip_Character_Mini.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/guild/GUI_GuildFestivalWindow.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildInvitePopup.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/guild/GUI_GuildListWindow.h"
#include "ui/guild/GUI_GuildMarkWindow.h"
#include "ui/guild/GUI_GuildMarketWindow.h"
#include "ui/guild/GUI_GuildNationalityPopup.h"
#include "ui/guild/GUI_GuildRankPermissionPopup.h"
#include "ui/guild/GuildAlliancePage.h"
#include "ui/guild/GuildMemberSheet.h"
#include "ui/guild/GuildRanking.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/guild/SupportPages.h"
#include "ui/heroes/GUI_BarMainWindow.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/heroes/GUI_DirectingGachaWindow.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/heroes/GUI_HeroLevelUpPopup.h"
#include "ui/heroes/GUI_SkillEnhanceDetailPopup.h"
#include "ui/heroes/GUI_SkillEnhancePopup.h"
#include "ui/heroes/GradeSkillSheet.h"
#include "ui/hud/GUI_HUDDistrict.h"
#include "ui/hud/GUI_HUDFieldObjectSelection.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDNoticePuppetIcon.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/hud/GUI_HUDPuppetTalk.h"
#include "ui/hud/GUI_HUDPuppetTalk2.h"
#include "ui/hud/GUI_HUDTimedTaskReady.h"
#include "ui/items/GUI_BoxOpen.h"
#include "ui/items/GUI_EquipAwakenDirectPopup.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/items/ListedContent.h"
#include "ui/items/RewardTile.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/main/GUI_MainBottomMenuBar.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/main/GUI_MainSquadStatusMenuBar.h"
#include "ui/main/GUI_MainTimedTaskMenuBar.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/main/Shortcuts.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/GUI_WaitingBlockScreen.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/missions/ExploreDeckEditor.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/missions/GUI_ChronicleWindow.h"
#include "ui/missions/GUI_MissionGuide.h"
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"
#include "ui/missions/GUI_SecretOperationListInfoWindow.h"
#include "ui/missions/GUI_SuppressionOfficerPopup.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/missions/StagePopup.h"
#include "ui/modes/GUI_NanoKilledPopup.h"
#include "ui/modes/GUI_SniperHeadupWindow.h"
#include "ui/modes/GUI_SniperLvGradePopup.h"
#include "ui/player/GUI_CommanderAbilityPopup.h"
#include "ui/player/GUI_CommanderChargePopup.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/player/GUI_CustomizingWindow.h"
#include "ui/player/GUI_HonerLevelupWindow.h"
#include "ui/player/GUI_UserSearchPopup.h"
#include "ui/player/HonorLevel.h"
#include "ui/settings/GUI_LanguageManagementWindow.h"
#include "ui/settings/GUI_SystemPopup.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/FlipClock.h"
#include "ui/shop/GUI_AdditionalRewardPopup.h"
#include "ui/shop/GUI_NewbiePassPopup.h"
#include "ui/shop/GUI_SeasonPassWindow.h"
#include "ui/shop/GUI_SeasonPurchaseWindow.h"
#include "ui/shop/MainRewardRow.h"
#include "ui/shop/PassTierRow.h"
#include "ui/shop/PurchasePointReward.h"
#include "ui/shop/SeasonMissionRow.h"
#include "ui/shop/ShopBanner.h"
#include "ui/shop/ShopRow.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/slots/TileContent.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/GUI_DefenceBasePopup.h"
#include "ui/troops/GUI_SkinTroopsPopup.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "ui/troops/GUI_UnitMixPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"
#include "ui/troops/GUI_UnitSelectionPopup.h"
#include "ui/troops/SquadEditor.h"
#include "ui/video/GUI_VideoBack.h"
#include "ui/video/GUI_VideoClose.h"
#include "ui/video/GUI_VideoTalk.h"
#include "world/WorldObjectManager.h"
#include "world/WorldPlates.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/ExploreStage.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"
#include "world/field/FieldOrders.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewBattleTroop.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOFViewGuildBuilding.h"
#include "world/field/WOFViewIcon.h"
#include "world/field/WOViewField.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/EmptyTerritoryCVTO.h"
#include "world/territory/TerritoryUnitManager.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// Texts

// "00:" in one label, and its seconds in the next.
static bool IsHalfAClock(std::string_view text) {
    return text.size() > 1 && text.back() == ':' && std::isdigit(static_cast<unsigned char>(text[text.size() - 2]));
}
// On expeditions all but the leader pay from what they have together.
static std::string PriceOfSkill(const BattleUnitData& hero) {
    const std::int64_t points = hero.SkillInfo->NeedSkillPoint;
    if (!BattleManager::IsExploreBattle() || points < 1) return {};
    return " | " +
           (hero.IsLeaderSquad ? Said("costs the leader nothing") : *Format(Said("costs {0} skill points"), points));
}
// A gauge shows whether it can be used.
static std::string NameOfSkill(const SkillRow& row) {
    const bool isReady = row.isAlive && row.points >= 1 && row.seconds == 0;
    return *Format(Said("Use the skill of {0}: {1}"), OneLine(Util::GetNameFrom(row.hero->UnitID)),
                   OneLine(Util::Text(row.hero->Skill()->Name))) +
           PriceOfSkill(*row.hero) +
           Mark(!row.isAlive                                    ? "out of the fight"
                : !BattleSkillManager::IsPauseCombatAutoSkill() ? "used by itself"
                : isReady                                       ? "ready"
                                                                : "not ready yet");
}
static bool HoldsForTexts(std::string_view known) {
    return known.find("{0}") != known.npos || known.find("{1}") != known.npos;
}
// What a bare number counts is told by its label's name.
static std::string WithUnit(const std::string& text, const Label& label, std::optional<std::string_view> known) {
    if (known && HoldsForTexts(*known)) return Filled(*known, text);
    if (HasLetter(text)) return text;
    if (text.find('$') != text.npos && ToLower(label.object().name).ends_with("price")) {  // has its unit
        return Said("for") + " " + text;
    }
    const std::string what = ToLower(PlainWords(label.object().name));
    if (what.ends_with("gold") && !known) return Said("for") + " " + text + " " + Said("gold");
    if (what.ends_with("price") || what.ends_with("cost") || what == "pay") {
        return Said(what.ends_with("full price") ? "instead of" : "for") + " " + text +
               (known && !known->empty() ? " " + std::string(*known) : "");
    }
    // Some numbers have a mark that the words make needless: "Server #1", "Soldiers lost: - 6".
    const std::string number = text.substr(text.starts_with("- ") ? 2 : text.starts_with('#'));
    if (known && !known->empty()) return std::string(*known) + " " + number;
    if (known) return text;
    if (what.starts_with("level")) return Said("Level") + " " + text.substr(text.starts_with('+'));  // of equipment
    return what.empty() ? text : Said(PlainWords(label.object().name)) + " " + number;
}
static std::string Counted(const std::string& text, const Label& label, std::optional<std::string_view> known) {
    std::string counted = WithUnit(text, label, known);
    if (const std::string gems = " " + Said("gems"); text == "1" && counted.ends_with(" 1" + gems)) {
        counted.replace(counted.size() - gems.size(), gems.size(), " " + Said("gem"));
    }
    return text == "0" && counted.starts_with(Said("for") + " ") ? Said("for free") : counted;
}
// In a row most numbers stand alone, beside words.
static bool IsNamedInRows(const Label& label) {
    const std::string what = PlainWords(label.object().name);
    return what.starts_with("Level") || what == "Battle power";
}
static bool IsPrice(std::string_view counted) {
    const auto begins = [counted](std::string_view words) {
        return counted.starts_with(words) && counted.substr(words.size()).starts_with(' ');
    };
    return begins(SaidWords("for")) || begins(SaidWords("instead of")) || counted == SaidWords("for free");
}

// The ways to such missions end on the map, or at a search for any monster.
static bool HasMission(const auto& isIt) {
    return std::ranges::any_of(User::MissionContainer().Repository(), [&](const auto& known) {
        const MissionRow* const row = known.second->TblMissionInfo();
        return row && known.second->State == EnumMissionState::MissionProcessing && isIt(row->CompleteCondition);
    });
}
static bool NeedsOutpost() {
    return HasMission([](const ObjID& condition) {
        const auto wanted = condition.Category<EnumMissionCategory>();
        return wanted == EnumMissionCategory::IsleOutPostConstruct || wanted == EnumMissionCategory::IsleOutPostUpgrade;
    });
}
static bool IsHunted(const ObjID& monster) {  // it and no other
    return monster.Category() == EnumCategory::Monster && HasMission([&](const ObjID& condition) {
               return condition.Category<EnumMissionCategory>() == EnumMissionCategory::KillMonster &&
                      condition.KIND() == monster.KIND();
           });
}

// Windows

// Pictures of what can be had are buttons, too, but in many places nobody hears them.
static bool IsHeard(UIButtonBase& button) {
    const Event<void()>* const clicks = button.eventOnClick();
    const auto* const own = dynamic_cast<const UIButtonEx*>(&button);
    return !clicks || clicks->size() > 0 || (own && own->onPress.size() + own->onRelease.size() > 0);
}
static bool AnswersTouches(UIButtonBase& button) {
    return IsOn(button) && IsHeard(button);
}

// The colour behind a piece of equipment tells its quality.
static void TellQuality(const ItemSlotEquipment& piece, std::string& text) {
    if (piece.KIND > 0) Append(text, OneLine(Util::MakeEquipmentLVText(piece.level, false)), " | ");
}
// Of a player in a report.
static bool HasNothingBelow(const UISheetBlockBase& row) {
    const auto* const player = dynamic_cast<const ReportPlayerBlock*>(&row);
    const int next = row.Index() + 1;
    return player && player->GetItemData()->isFolded == false &&
           (next >= row.Sheet()->ItemCount() || row.Sheet()->GetItemData<ReportPlayer>(next));
}

// Every row can be touched, but many only tell something.
static bool HearsTouches(const UISheetBlockBase& row, UIButtonBase& button) {
    const auto* const block = dynamic_cast<const NeedBlock*>(&row);
    const Need* const need = block ? block->GetItemData() : nullptr;
    if (dynamic_cast<const GUI_CommanderAbilityPopup::BlockSub*>(&row)) return false;  // the other rows open
    if (need && (!need->leads || (need->isJudged && need->met))) return false;
    if (dynamic_cast<const GuildRankBlock*>(&row)) return false;  // stands above its members, in their sheet
    // In a report only players fold, and only those who have anything below them.
    if (dynamic_cast<const ReportBuffBlock*>(&row) || dynamic_cast<const ReportSquadsBlock*>(&row)) return false;
    if (HasNothingBelow(row)) return false;
    const auto* const member = dynamic_cast<const GUI_ChatMamberPopup::Block*>(&row);
    if (member && member->GetItemData()->userID != 0) return false;  // only the last invites another one
    const auto* const place = dynamic_cast<const GUI_SecretOperationDetailInfoWindow::PlaceBlock*>(&row);
    if (place && place->GetItemData()->hero == 0) return false;  // a hero takes it by his own row
    const auto* const start = dynamic_cast<const GUI_SearchPopup::StartBlock*>(&row);
    if (start && start->GetItemData()->id.IsEmpty()) return false;  // an outpost that he doesn't have
    const auto* const units = dynamic_cast<const GUI_UnitSelectionPopup::Block*>(&row);
    if (units && units->GetItemData()->dimmed) return false;
    UISheet& sheet = *row.Sheet();
    const Event<void()>* const clicks = button.eventOnClick();  // the first is the sheet itself
    return sheet.onEvent[eSheetEvent::ItemClicked].size() > 0 || sheet.m_selectStyle != UISheet::eStyle::NonSelect ||
           sheet.m_itemCenterFocused || !clicks || clicks->size() > 1;
}

// Its reward waits, which a shine around it tells.
static bool IsDoneMission(const UIButtonBase& button) {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const bar = scene ? scene->GetDisplay<GUI_MainBottomMenuBar>() : nullptr;
    for (std::size_t i = 0; bar && i < bar->MissionNotices.size(); ++i) {
        const auto& notice = bar->MissionNotices[i];
        if (notice.btn_Notice.get() != &button) continue;
        return notice.mission && notice.mission->State == EnumMissionState::MissionCompleted;
    }
    return false;
}
static bool MarksChosen(const SceneObject& object) {
    constexpr std::string_view kMarks[] = {
        "select",       "goSelect",   "go_Select",       "goSelected",         "go_Selected", "obj_Selected",
        "spr_Selected", "now_Pick",   "go_spriteSelect", "obj_buildingSelect", "m_sprSelect", "spr_tabSelect",
        "m_goSelected", "m_goSelect", "spr_Select",      "sprSelect",          "selected"};
    return object.active() && std::ranges::count(kMarks, object.name) > 0;
}
static bool MarksNew(const SceneObject& object) {  // without a count
    constexpr std::string_view kMarks[] = {"goNewMark", "m_goNewMark", "go_NewMark", "go_Newmark",
                                           "newMark",   "goNew",       "go_New"};
    return object.active() && std::ranges::count(kMarks, object.name) > 0 && object.getAll<Label>().empty();
}
// Of several alike, as "place2/button" and "place2/goSelect".
static bool IsMarkedBeside(const SceneObject& button) {
    const SceneObject* const place = button.parent();
    const bool isOneOfSeveral = place && !place->name.empty() &&
                                (button.name == "btn" || std::isdigit(static_cast<unsigned char>(place->name.back())));
    return isOneOfSeveral &&
           std::ranges::any_of(place->children(), [](const auto* child) { return MarksChosen(*child); });
}

// Floors follow one another, also from the last of the upper ones to the lower ones.
static std::string WhenFloorOpens(std::int64_t kind) {
    using Floors = COMMON_FORGOTTENLABORATORY_INFO;
    const auto* const floor = Floors::Instance().GetTABLE(kind);
    const auto* const before =
        floor && !floor->Requirements.empty()
            ? Floors::Instance().GetTABLE(static_cast<std::int64_t>(floor->Requirements[0].KIND()))
            : nullptr;
    if (!before) return Said("closed");
    std::string name = Util::TextFormat(Floors::FLOOR_FORMAT_TEXT_KEY, before->FloorNum);
    if (before->LevelOfDifficulty != floor->LevelOfDifficulty)
        name = Util::Text(*Format(Floors::DIFFICULTY_TEXT_KEY_FORMAT, before->LevelOfDifficulty)) + ", " + name;
    return *Format(Said("opens after: {0}"), name);
}
// Whose name stands below his portrait is called by it.
static void PutFirst(std::string& text, const std::string& name) {
    const std::size_t at = name.empty() ? text.npos : text.find(" | " + name);
    if (at != text.npos) text = name + " | " + text.erase(at, name.size() + 3);
}

// And what his next grade does, which may be no shards; none: he has the highest.
static ObjID PriceOfGrade(const BarHero& hero) {
    const Util::HeroStep next = Util::GetHeroGrade(hero.kind, hero.step);
    const auto* const row =
        next == hero.step ? nullptr : COMMON_HERO_INFO::Instance().GetGRADE(hero.kind, next.Grade, next.Piece);
    return row ? ItemAmong(row->Consumptions) : ObjID();
}

class WindowReader {
public:
    SeenPart Read(const GUIDisplayBase& window) {
        m_part.window = window.OpenStamp();
        m_class = window.classInfo().name;
        m_part.title = TitleOf(window);
        Words words;
        m_windowsWords = &words;
        Look(window.object(), words, nullptr);
        words.TellContents();
        words.TellHeroes();
        m_part.texts = std::move(words.counted);
        std::ranges::stable_sort(m_part.things, [](const Thing& a, const Thing& b) {  // as one reads them
            const Vec3 left = a.object->position(), right = b.object->position();
            return left.y != right.y ? left.y > right.y : left.x < right.x;
        });
        for (UISheet* const sheet : window.object().getAll<UISheet>()) AddFurther(*sheet);
        AddHeadings();
        NameTabs();
        NameChosen();
        NameStalls();
        TellApart();
        NameNamesakes();
        return std::move(m_part);
    }

private:
    struct Words : RowMarks {
        std::vector<std::string> texts, counted;  // the second with what the numbers among them count
        std::string pictures;
        bool hasLook = false, hasWords = false;                     // of its own, not only names for its numbers
        std::optional<bool> isTicked;                               // where there is a place for a tick
        int stars = 0;                                              // of a hero
        bool endsWithFace = false;                                  // its pictures do
        std::size_t card = 0;                                       // where the texts of a hero's begin
        std::vector<std::pair<std::size_t, std::string>> heroes;    // on such cards, before which text
        std::string caption;                                        // what the last one with letters is about
        std::vector<std::pair<std::string, std::string>> contents;  // names, and what else is written on their tiles
        // A caption and its number are named alike: "lblExpName" and "lblExp".
        void Add(const std::string& text, const Label& label, std::optional<std::string_view> known) {
            if (!counted.empty() && IsHalfAClock(counted.back())) {
                texts.back() += text;
                counted.back() += text;
                return;
            }
            std::string about = PlainWords(label.object().name);
            if (about.ends_with(" name")) about.resize(about.size() - std::string_view(" name").size());
            if (!HasLetter(text) && about == caption && !about.empty()) {
                texts.back() += " " + text;
                counted.back() += " " + text;
                return;
            }
            const bool isName = HasLetter(text) && label.object().name != "lbl_lock";  // of a unit, which has a picture
            hasWords |= isName;
            counted.push_back(Counted(text, label, known));
            const bool isNamed = known || IsNamedInRows(label);
            texts.push_back(isNamed && !IsPrice(counted.back()) ? counted.back() : text);
            caption = HasLetter(text) ? about : "";
        }
        void Add(const std::string& text) {
            texts.push_back(text);
            counted.push_back(text);
        }
        void Add(const FlipClock& clock) {
            std::string time;
            for (std::size_t i = 0; i < clock.arrlbl_Time.size(); ++i) {
                const std::string text = clock.arrlbl_Time[i]->text;
                if (i == 0 && text != "00") time = text + Said("D");
                if (i > 0) Append(time, text, i == 1 ? " " : ":");
            }
            Add(Said("time left:") + " " + time);
        }
        // What a tile shows. Beside it there is often its name.
        void AddContent(const std::string& name, Words tile) {
            hasLook = true;
            tile.TellStars();
            tile.pictures.clear();
            isTaken |= tile.isTaken;
            isChosen |= tile.isChosen;
            contents.emplace_back(name, tile.Joined(" "));
        }
        static bool Tells(const std::vector<std::string>& texts, const std::string& name) {
            return std::ranges::any_of(texts, [&](const std::string& text) { return text.find(name) != text.npos; });
        }
        void TellHeroes() {  // where no picture is told
            for (; !heroes.empty(); heroes.pop_back()) {
                const auto& [at, hero] = heroes.back();
                if (!Tells(counted, hero)) counted.insert(counted.begin() + static_cast<std::ptrdiff_t>(at), hero);
            }
        }
        void TellStars() {
            if (stars == 0) return;
            const std::string text = *Format(Said("grade {0}"), stars);
            if (std::ranges::find(texts, text) == texts.end()) Add(text);
            stars = 0;
        }
        void TellContents() {
            TellStars();
            for (const auto& [name, more] : std::exchange(contents, {})) {
                if (Tells(texts, name)) continue;
                hasWords = true;
                Add(more.empty() ? name : name + " " + more);
            }
        }
        // Numbers among words are clear, others say what they count.
        std::string Joined(std::string_view separator) const {
            const bool isClear = hasWords || !pictures.empty();
            std::string all = hasWords ? "" : pictures;
            for (std::size_t i = 0; i <= texts.size(); ++i) {
                for (const auto& [at, hero] : heroes) {  // words leave out other pictures
                    if (at == i && hasWords && !Tells(texts, hero)) Append(all, hero, separator);
                }
                if (i == texts.size()) break;
                const bool isPrice = IsPrice(counted[i]);
                const std::string& words = isClear && !isPrice ? texts[i] : counted[i];
                Append(all, words, i > 0 || HasLetter(words) ? separator : " ");
            }
            return all;
        }
    };

    std::string TitleOf(const GUIDisplayBase& window) {
        std::string title;
        if (const auto* const popup = dynamic_cast<const PopupDisplay*>(&window)) {
            for (const auto& label : popup->m_titleLabels) {
                if (!label) continue;
                Append(title, TextOf(*label), " ");
                m_titles.push_back(label.get());
            }
        }
        m_hasTitle = !title.empty() || dynamic_cast<const IUseWindowTitleMenuBar*>(&window);  // the bar above has it
        if (!title.empty()) return title;
        const auto known = KnownWords(m_class, "");
        return known ? std::string(*known) : Said(PlainWords(m_class));
    }

    // What lies nearest decides.
    std::optional<std::string_view> Known(const SceneObject& object) const {
        for (const SceneObject* above = object.parent(); above; above = above->parent()) {
            const auto known = above->name.empty() ? std::nullopt : KnownWords(above->name, object.name);
            if (known) return known;
            if (above->get<GUIDisplayBase>()) break;
        }
        const auto known = KnownWords(m_class, object.name);
        return known ? known : KnownWords("", object.name);
    }

    void Look(const SceneObject& object, Words& words, SeenRow* row) {
        if (!object.active()) return;
        const auto* const block = object.get<UISheetBlockBase>();
        if (block) return block->LinkedWithItem() ? LookAtRow(object, *block) : void();
        if (const auto* const clock = object.get<FlipClock>()) return words.Add(*clock);
        UIButtonBase* const button = object.get<UIButtonBase>();
        const auto* const tile = object.get<TileContent>();
        const std::string content = tile ? NameOf(*tile) : "";
        if (!row && tile) m_part.subject += std::to_string(tile->id.ContentID()) + " ";
        const bool isButton = button && AnswersTouches(*button);
        const bool isGrey = button && !row && content.empty() && !IsOn(*button) && IsHeard(*button);
        if (!isButton && !isGrey && content.empty()) return LookInside(object, words, row);
        Words own;
        const bool hadTitle = std::exchange(m_hasTitle, m_hasTitle || isButton || isGrey);  // a button's is its own
        LookInside(object, own, row);
        m_hasTitle = hadTitle;
        if (isGrey) {
            const std::string name = NameOf(*button, own);
            if (!name.empty()) m_part.grey.push_back(name);
            return;
        }
        if (!isButton) return words.AddContent(content, own);
        if (!content.empty()) {
            Words all;
            all.AddContent(content, own);
            own = std::move(all);
        }
        own.TellContents();
        // A price tells its unit, and needs no picture of it.
        const auto tellsUnit = [](const std::string& text) { return IsPrice(text) && std::isalpha(text.back()); };
        if (std::ranges::any_of(own.counted, tellsUnit)) own.pictures.clear();
        Add(*button, own, row);
    }
    static std::string NameOf(const TileContent& tile) {
        if (tile.id.Category() == EnumCategory::IsleResource) return Said("Gold mine");  // servers win these
        const bool isCoupon = tile.id.Category() == EnumCategory::Coupon;  // an item that the shop's server keeps
        const ObjID id = isCoupon ? ObjID(EnumCategory::Item, tile.id.KIND()) : tile.id;
        const std::string name = id.IsEmpty() ? "" : OneLine(NameOfContent(id));
        return name.starts_with('(') ? "" : name;  // "(Coupon.7)" has none, but what stands beside it
    }
    static std::string WrittenIn(const Input& input) {
        const std::string text = OneLine(*input.value);
        return text.starts_with("Lv.") ? InOwnWriting(text) : text;  // a place's name that the client proposes
    }
    // The first star is 1; 0: it is none. Several rows of them may tell the same.
    int StarOf(const SceneObject& object) const {
        constexpr std::string_view kStars[] = {"m_listTierActive", "listGradeUIActive", "spr_tier_right",
                                               "go_ActiveGrade",   "m_ListStar",        "spr_Awaken"};
        const std::string_view name = object.name;
        const bool isNumbered = !name.empty() && std::isdigit(static_cast<unsigned char>(name.back()));
        const bool isToldInWords =
            m_class == "GUI_HeroCampWindow2" && (name.starts_with(kStars[0]) || name.starts_with(kStars[1]));
        const bool isStar =
            isNumbered && !isToldInWords && std::ranges::count(kStars, name.substr(0, name.size() - 1)) > 0;
        return isStar ? name.back() - '0' + 1 : 0;
    }
    // Of the card that this belongs to: their number says who they are, since a squad may have several kinds.
    static std::string CountedTroops(const SceneObject& part) {
        const auto* const card = part.getAbove<GUI_UnitSlot>();
        const bool isCounted = card && card->lbl_level->isVisible() && card->spr_portrait->isVisible();
        return isCounted ? std::string(SaidWords(PlainWords(card->spr_portrait->spriteName))) : "";
    }
    static std::string LostTroops(const SceneObject& losses) {  // of the card beside their number
        const auto cards = losses.parent() ? losses.parent()->getAll<GUI_UnitSlot>() : std::vector<GUI_UnitSlot*>();
        if (cards.empty()) return "";
        return *Format(Said("{0} lost: {1}"), SaidWords(PlainWords(cards[0]->spr_portrait->spriteName)), "{1}");
    }
    static bool HasValue(const SceneObject& title) {  // then it is that of a figure, not of the window
        return title.parent() && title.parent()->child("lblValue");
    }
    void LookInside(const SceneObject& object, Words& words, SeenRow* row) {
        if (object.get<GUI_HeroSlot>()) words.card = words.texts.size();
        if (const auto* const label = object.get<Label>();
            label && std::ranges::find(m_titles, label) == m_titles.end()) {
            auto known = Known(object);
            const std::string troops = object.name == "lbl_level"       ? CountedTroops(object) + ":"
                                       : object.name == "lbl_DeadCount" ? LostTroops(object)
                                                                        : "";
            if (troops.size() > 1) known = troops;
            std::string text = known == "-" ? "" : TextOf(*label);
            if (known == SaidWords("and the next level brings") && !text.empty()) {  // "(+200)", but "(2%)"
                std::erase_if(text, [](char sign) { return sign == '(' || sign == ')'; });
                if (std::isdigit(static_cast<unsigned char>(text[0]))) text.insert(0, "+");
            }
            const bool isAmount = !text.empty() && std::isdigit(static_cast<unsigned char>(text[0]));
            if (object.name == "lblBuffText" && !isAmount) known.reset();  // such as a level, or why one got it
            // "One more in 00:00:00": there is none to wait for.
            const bool isOver = text.find_first_not_of("0:") == text.npos;
            if (known && known->ends_with(" in") && isOver) text.clear();
            if (known == SaidWords("Battle power in this fight") && isOver)
                text.clear();  // of a monster nobody knows it
            if (known == SaidWords("(it takes {0})") && isOver && !text.empty()) {
                text.clear();
                words.Add(Said("(at once)"));
            }
            if (const auto tab = TabOf(object.name)) {
                m_tabs[*tab] = text;
            } else if (!m_hasTitle && !known && &words == m_windowsWords && !HasValue(object) && !text.empty() &&
                       ToLower(object.name).find("title") != std::string::npos) {
                m_hasTitle = true;
                m_part.title = text;
            } else if (!text.empty() && (words.texts.empty() || words.texts.back() != text)) {
                words.Add(text, *label, known);
            }
        }
        constexpr std::string_view kTakenMarks[] = {"goChecked", "goCheckCompletion", "spr_Check", "go_Taken",
                                                    "go_Received"};
        words.stars = std::max(words.stars, StarOf(object));
        words.isTaken |= std::ranges::count(kTakenMarks, object.name) > 0;
        words.isChosen |= MarksChosen(object);
        words.isNew |= MarksNew(object);
        const SceneObject* const above = object.parent();
        const bool isOnCard = above && (above->get<GUI_HeroSlot>() || above->get<GUI_UnitSlot>());
        words.isChosen |= isOnCard && object.name == "obj_select";
        words.hasLook |= object.get<TextureWidget>() != nullptr;
        const bool isCounted = object.name == "spr_portrait" && !CountedTroops(object).empty();
        if (const auto* const picture = object.get<Sprite>(); picture && picture->isVisible() && !isCounted) {
            words.hasLook = true;
            const bool isFrame = picture->spriteName.starts_with("Win32_");  // of a button, say
            const std::string& look = picture->spriteName;  // the first ranks have a mark in place of words
            const std::string shown = isFrame                               ? ""
                                      : look.starts_with("Icon_RankMark_0") ? Said("Rank") + " " + look.back()
                                                                            : PlainWords(look);
            const auto known = shown.empty() ? std::nullopt : Known(object);
            const bool isNoun = object.name == "m_sprHero" || object.name == "sprRank";  // begins its part
            if (known && HoldsForTexts(*known)) {
                words.Add(*Format(*known, known->starts_with("{0} ") || known->ends_with(": {0}") || isNoun
                                              ? Said(shown)
                                              : Within(shown)));
                words.caption = PlainWords(object.name);  // a number may follow
            } else if (known != "-" && words.pictures.find(SaidWords(shown)) == std::string::npos) {
                const bool isFace = object.name.find("ortrait") != std::string::npos;
                if (isFace && above && above->get<GUI_HeroSlot>())
                    words.heroes.emplace_back(words.card, SaidWords(shown));
                Append(words.pictures, SaidWords(shown), std::exchange(words.endsWithFace, isFace) ? " | " : " ");
            }
        }
        if (Input* const input = object.get<Input>()) {
            const auto known = Known(object);  // where there are several
            const std::string what = known ? *Format(Said("Write {0}"), *known) : Said("Write");
            Things(row).push_back({what + (input->value->empty() ? "" : ": " + WrittenIn(*input)),
                                   "write " + object.name,
                                   [it = Ref<Input>(*input)] {
                                       if (it) it->setSelected(true);
                                       return bool(it);
                                   },
                                   &object, input->value->empty()});
        }
        if (const Toggle* const toggle = object.get<Toggle>()) {
            const auto known = Known(object);
            const std::string what = known ? std::string(*known) : Said(PlainWords(object.name));
            Things(row).push_back({what + Mark(*toggle->value ? "on" : "off"), object.name,
                                   [it = Ref<const Toggle>(*toggle)] { return it && tap(*it); }, &object});
        }
        constexpr std::string_view kTicks[] = {"tick", "m_goAutoAccelerationCheck", "spr_ToggleAutoRefill",
                                               "sprAutoSkillTargetSelect", "go_Pinned"};
        for (const SceneObject* const child : object.children()) {
            if (std::ranges::count(kTicks, child->name) > 0) words.isTicked = child->active();
            Look(*child, words, row);
        }
    }
    static bool HasLost(const GUI_MainSquadStatusMenuBar::Slot& slot) {
        const auto march = Field::FieldTaskContainer().GetData(slot.march);
        return march && march->WinSide == TeamSide::TEAM_SIDE_DEFENDER;
    }
    // Where a row has only pictures of its kind.
    static std::string KindOf(const UISheetBlockBase& block) {
        using enum eDynamicSlotCategory;
        constexpr std::pair<eDynamicSlotCategory, std::string_view> kShortcuts[] = {
            {Advertise, "Gifts for watching"}, {OneDallarShop, "Small offers"}, {Weekly, "Offers of the week"},
            {NewPlayerEvent, "First days"},    {ExploreBattle, "Expeditions"},  {NewbiePass, "Newcomer's pass"},
            {FlashSale, "Short offers"},       {LimitedShop, "Rare offers"},    {Cut, "More shortcuts"},
            {CityOccupation, "City"},          {InvaderDefense, "Invaders"},    {InvaderRaid, "Raid"},
            {ServerInvasion, "Invasion"},      {WorldCity, "World city"}};
        if (const auto* const shortcut = dynamic_cast<const ShortcutBlock*>(&block)) {
            const auto kind = shortcut->GetItemData()->kind;
            if (kind == Cut && !shortcut->GetItemData()->isFolded) return "Fewer shortcuts";
            const auto* const known = std::ranges::find(kShortcuts, kind, [](const auto& each) { return each.first; });
            return known == std::end(kShortcuts) ? "" : std::string(known->second);
        }
        if (dynamic_cast<const EmoticonPanel::PackBlock*>(&block)) return "A pack:";
        const auto* const member = dynamic_cast<const GUI_ChatMamberPopup::Block*>(&block);
        if (member && member->GetItemData()->userID == 0) return "Invite a player";
        const auto* const status = dynamic_cast<const GUI_MainBottomMenuBar::StatusBlock*>(&block);
        if (status && status->GetItemData()->effectKey.starts_with("FX_UI_STATE_"))
            return status->GetItemData()->effectKey.ends_with("_R") ? "All marches | an enemy comes" : "All marches";
        if (status && status->GetItemData()->spriteKey == "BOTTOM_MENU_PROTECT_BLOCK") return "No shield for now";
        if (const auto* const squad = dynamic_cast<const GUI_MainSquadStatusMenuBar::Block*>(&block)) {
            const bool isOutpost = squad->GetItemData()->mode == GUI_MainSquadStatusMenuBar::UIState::Outpost;
            switch (squad->GetItemData()->state) {
                case GUI_MainSquadStatusMenuBar::SlotState::EMPTY:
                    return isOutpost ? "Room for an outpost on free ground" : "A free squad";
                case GUI_MainSquadStatusMenuBar::SlotState::LOCK:
                case GUI_MainSquadStatusMenuBar::SlotState::OPENABLE:
                    return isOutpost ? "One more outpost" : "One more squad";
                default:
                    return squad->aniSquadBattleResult->active() && HasLost(*squad->GetItemData()) ? "Beaten:" : "";
            }
        }
        const auto* const work = dynamic_cast<const GUI_MainTimedTaskMenuBar::Block*>(&block);
        using enum GUI_MainTimedTaskMenuBar::Slot::Kind;
        if (work && work->GetItemData()->kind == Locked) return "A place for another builder";
        if (!work || (work->GetItemData()->kind != Board && work->GetItemData()->kind != BoardLocked)) return "";
        if (work->GetItemData()->kind == Board) return "What goes on";
        return work->GetItemData()->unlocks ? "What goes on | it opens ..." : "What goes on | touch it to open it";
    }
    // The picture of what the row is about only explains it.
    static void NamePictures(SeenRow& row) {
        for (Thing& thing : row.things) {
            const auto* const tile = thing.object->get<TileContent>();
            const std::string content = tile ? NameOf(*tile) : "";
            if (content.empty() || (row.text != content && !row.text.starts_with(content + " |"))) continue;
            if (thing.name.starts_with(content)) row.text.replace(0, content.size(), thing.name);  // with its number
            thing.name = Said("About it");
        }
    }
    // A button below its rewards takes them, once he has got so far.
    static void NameTracks(const EventLadderPage::Block& step, SeenRow& row) {
        for (const auto& [track, told] :
             {std::pair(&step.normal, &step.GetItemData()->normal), {&step.premium, &step.GetItemData()->premium}}) {
            const SceneObject* const place = &(*track)->btnSelect->object();
            const auto button = std::ranges::find(row.things, place, &Thing::object);
            if (button == row.things.end()) continue;
            const std::string words = button->name;
            for (Thing& thing : row.things) {
                if (thing.object == place || !IsWithin(*thing.object, track->object())) continue;
                thing.name = words + ": " + thing.name;
                if (told->state == AchievementRewardState::Finished) thing.name += Mark("taken");
            }
            if (told->state == AchievementRewardState::Completed) {
                button->name += Mark("to take");
            } else {
                row.things.erase(button);
            }
        }
    }
    // What can't be taken now answers touches itself; the button below it does nothing.
    static void NameTracks(const PassTierRow& tier, SeenRow& row) {
        for (const auto* const track : {&*tier.normal, &*tier.special}) {
            const SceneObject& place = track->button->object();
            const auto isButton = [&](const Thing& thing) { return thing.object == &place; };
            const auto isContent = [&](const Thing& thing) {
                return !isButton(thing) && IsWithin(*thing.object, place);
            };
            const auto button = std::ranges::find_if(row.things, isButton);
            if (button == row.things.end() || std::ranges::none_of(row.things, isContent)) continue;
            const std::string words = button->name;
            for (Thing& thing : row.things) {
                if (isContent(thing)) thing.name = words + ": " + thing.name;
            }
            row.things.erase(button);
        }
    }
    // So does that of the chosen row.
    void NameChosen() {
        const auto isChosen = [](const SeenRow& row, const std::string& content) {
            const auto isIt = [&](const Thing& thing) {
                return thing.name.starts_with(content) && thing.name.ends_with("| " + Said("chosen"));
            };
            return std::ranges::any_of(row.things, isIt);
        };
        for (Thing& thing : m_part.things) {
            const auto* const tile = thing.object->get<TileContent>();
            const std::string content = tile ? NameOf(*tile) : "";
            if (content.empty()) continue;
            const bool isOfBag = m_class == "GUI_InventoryWindow";  // where it may be further up the list
            if (isOfBag || std::ranges::any_of(m_part.rows, [&](const SeenRow& row) { return isChosen(row, content); }))
                thing.name = *Format(Said("About {0}"), thing.name);
        }
    }
    // Buttons of several offers say the same: what stands beside each tells which it is.
    void TellApart() {
        std::map<const Thing*, std::string> more;
        for (const Thing& thing : m_part.things) {
            if (thing.object->get<TileContent>()) continue;  // tells what it shows
            std::vector<const SceneObject*> others;
            for (const Thing& other : m_part.things) {
                if (&other != &thing && other.name == thing.name) others.push_back(other.object);
            }
            const SceneObject* offer = thing.object;
            const auto holdsOther = [&](const SceneObject& place) {
                return std::ranges::any_of(others, [&](const auto* other) { return IsWithin(*other, place); });
            };
            while (!others.empty() && offer->parent() && !holdsOther(*offer->parent())) offer = offer->parent();
            if (offer == thing.object) continue;
            for (const Label* const label : offer->getAll<Label>()) {
                if (IsWithin(label->object(), *thing.object) || !more[&thing].empty()) continue;
                const auto known = Known(label->object());
                const std::string text = known == "-" ? "" : TextOf(*label);
                if (!text.empty()) more[&thing] = Counted(text, *label, known);
            }
        }
        for (Thing& thing : m_part.things) {
            if (!more[&thing].empty()) thing.name += ": " + more[&thing];
        }
    }
    // What a stall sells lies beside its button.
    void NameStalls() {
        const std::string buy = Said("Buy"), buyIt = Said("Buy {0}");
        for (Thing& thing : m_part.things) {
            SceneObject* const stall = thing.ownName == "btn_buy" ? thing.object->parent() : nullptr;
            if (!stall || !thing.name.starts_with(buy)) continue;
            const auto isSold = [&](const Thing& other) {
                const auto* const tile = other.object->get<TileContent>();
                return tile && !NameOf(*tile).empty() && std::ranges::count(stall->getAll<TileContent>(), tile) > 0;
            };
            const auto sold = std::ranges::find_if(m_part.things, isSold);
            if (sold != m_part.things.end()) thing.name.replace(0, buy.size(), *Format(buyIt, sold->name));
        }
    }
    // What can't be taken any more, or not yet, answers no touch.
    static void TellRewards(const GUI_ChronicleWindow::Block& chapter, SeenRow& row) {
        const auto& step = *chapter.GetItemData();
        const auto isStory = [&](const Thing& thing) {
            return thing.object == &chapter.btn_showStory->object() ||
                   thing.object == &chapter.btn_closeStory->object();
        };
        if (step.state == GUI_ChronicleWindow::State::Ahead) std::erase_if(row.things, isStory);
        if (!step.hasSucceeded || step.showsStory) return;
        for (Thing& thing : row.things) {
            if (isStory(thing)) continue;
            if (step.refusal == 0)
                thing.name += Mark("to take");
            else
                Append(row.text, thing.name, " | ");
        }
        if (step.refusal == 0) return;
        std::erase_if(row.things, [&](const Thing& thing) { return !isStory(thing); });
        if (step.state == GUI_ChronicleWindow::State::Running)
            Append(row.text, Said("you can take it once the time is over"), " | ");
    }
    static void TellLeadership(std::uint64_t unit, SeenRow& row) {  // else only full squads tell it
        Append(row.text, *Format(Said("Leadership for each: {0}"), Util::GetCommandCostPerUnit(unit)), " | ");
    }
    static void NameUnits(const SquadEditor::Block& units, SeenRow& row) {
        if (units.GetItemData()->Unit() != 0) {
            Append(row.text, *Format(Said("at most {0}"), units.GetItemData()->most), " | ");
            return TellLeadership(units.GetItemData()->Unit(), row);
        }
        const auto isChoice = [&](const Thing& thing) { return thing.object == &units.btnUnitRemove->object(); };
        std::erase_if(row.things, std::not_fn(isChoice));  // there is nothing to count yet
        for (Thing& choice : row.things) choice.name = Said("Choose troops");
    }
    // In the laboratory and in the arena everybody leads as many as he can, if there are any.
    static void HideLeadership(const SquadUnitsView& troops, bool isAlone, SeenRow& row) {
        const std::string used = " | " + Said("Leadership used:") + " " + troops.m_lblCC->text;
        const std::size_t at = row.text.find(used);
        if (at != row.text.npos) row.text.replace(at, used.size(), isAlone ? " | " + Said("has no troops") : "");
    }
    // A member has a level of his own, too, which the list of all tells.
    static const Label* HeadquartersOf(const UISheetBlockBase& block) {  // of a player; null: no such row
        if (const auto* const row = dynamic_cast<const GuildRankingBlock*>(&block)) return &*row->lbl_Level;
        if (const auto* const row = dynamic_cast<const SupportWork::Block*>(&block)) return &*row->lbl_Level;
        if (const auto* const row = dynamic_cast<const SupportOne::Block*>(&block)) return &*row->lbl_Level;
        if (const auto* const row = dynamic_cast<const GUI_GuildJointAttackInfoWindow::Block*>(&block))
            return &*row->lblLevelUI;
        const auto* const fighter = dynamic_cast<const ReportPlayerBlock*>(&block);
        if (!fighter) return nullptr;
        const EnumCategory category = fighter->GetItemData()->id.Category();
        const bool hasHeadquarters = category != EnumCategory::Monster && category != EnumCategory::IsleOutpost;
        return hasHeadquarters ? &*fighter->lbl_userLevel : nullptr;
    }
    static void NameHeadquarters(const Label& level, SeenRow& row) {
        const std::string text = TextOf(level);
        const std::size_t digit = std::min(text.find_first_of("0123456789"), text.size());
        const std::string told = digit == 0 ? Said("Level") + " " + text : text;
        const std::size_t at = text.empty() ? row.text.npos : row.text.find(told);
        if (at != row.text.npos) row.text.replace(at, told.size(), Said("Headquarters") + " " + text.substr(digit));
    }
    static void NameDailyReward(const ObjID& city, std::string& text) {  // which the client only describes
        for (const ObjID& reward : Util::CityRowOf(city)->GetDailyReward()) {
            const auto known = Util::GetItemNameAndDesc(reward);
            const std::string told = known ? OneLine(known->szDesc) : "";
            const std::size_t at = told.empty() ? text.npos : text.find(told);
            if (at != text.npos) text.replace(at, told.size(), *Format("{0} {1}", known->szTitle, reward.Value1()));
        }
    }
    static std::string NameOfWork(const UserTimedTaskObj& task) {
        const auto* const research =
            task.AccelerationOfLearn() ? COMMON_LAB_INFO::Instance().GetDEFAULT(task.WorkingKind) : nullptr;
        return OneLine(research ? Util::Text(research->Name) : NameOfContent(task.TargetObjID));
    }
    // Who pays gold to have it at once keeps them.
    static void TellBoxes(const Util::ResourceSupply& supply, SeenRow& row) {
        if (supply.inBoxes > 0)
            Append(row.text,
                   *Format(Said("{0} of it lie in your bag (at once, gold pays for them unless you open them first)"),
                           Util::WholeAmount(supply.inBoxes)),
                   " | ");
    }
    static bool LiesInBag(std::int64_t look) {
        return std::ranges::any_of(User::InventoryContainer().Repository(), [&](const auto& held) {
            const auto* const item =
                COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(held.first.KIND()));
            return item && ObjIDAnalyzer::ExistsInElements(item->Properties,
                                                           ObjID::MakeContentID(EnumCategory::Customizing, look));
        });
    }
    // A setting's buttons have no words.
    static void NameChoices(const GUI_SystemPopup::Block& block, SeenRow& row) {
        struct Choices {
            std::string_view setting;
            bool isOneChosen = false;  // else each is on or off
            std::array<std::string_view, GUI_SystemPopup::kChoices> names = {};
        };
        static constexpr Choices kChoices[] = {
            {"COMMON_GRAPHIC_QUALITY_TITLE", true, {"Low", "Middle", "High"}},
            {"COMMON_RESOLUTION_QUALITY_TITLE", true, {"Low", "Middle", "High"}},
            {"COMMON_OPTION_FRAME_TITLE", true, {"Few", "Usual", "Many"}},
            {"COMMON_UI_SETTING_RECHECK_TITLE",
             false,
             {"When I speed things up", "When I buy", "When I pay with gold", "When I use up supplies"}}};
        const auto* const known = std::ranges::find(kChoices, (*block.GetItemData())->title, &Choices::setting);
        const Choices choices = known == std::end(kChoices) ? Choices{.names = {row.text}} : *known;
        for (Thing& thing : row.things) {
            for (std::size_t i = 0; i < block.choices.size(); ++i) {
                if (thing.object != &block.choices[i].button->object()) continue;
                const bool isOn = block.choices[i].mark->active();
                const std::string mark = !choices.isOneChosen ? Mark(isOn ? "on" : "off") : isOn ? Mark("chosen") : "";
                thing.name = Said(choices.names[i]) + mark;
            }
        }
    }
    // Short amounts hide what is missing: "3.8K / 3.8K".
    static void TellWhole(std::int64_t held, std::int64_t needed, std::string& text) {
        const std::string told = InOwnWriting(Util::MakeAmountString(held) + " / " + Util::MakeAmountString(needed));
        const std::size_t at = text.rfind(told);
        if (at != text.npos) text.replace(at, told.size(), Util::WholeAmount(held) + " / " + Util::WholeAmount(needed));
    }
    void LookAtRow(const SceneObject& object, const UISheetBlockBase& block) {
        const auto* const slot = dynamic_cast<const GUI_MainSquadStatusMenuBar::Block*>(&block);
        if (slot && slot->GetItemData()->state == GUI_MainSquadStatusMenuBar::SlotState::GONE) return;
        SeenRow row;
        Words words;
        std::vector<const SceneObject*> parts{&object};
        if (const auto* const report = dynamic_cast<const ReportSquadsBlock*>(&block)) {  // of two squads
            parts.clear();
            for (std::size_t i = 0; i < report->GetItemData()->squads.size(); ++i)
                parts.push_back(&report->squads.objectAt(i));
        }
        for (const SceneObject* const part : parts) {
            words = {};
            words.pictures = Said(KindOf(block));
            LookInside(*part, words, &row);
            words.TellContents();
            Append(row.text, words.Joined(" | "), "; ");
        }
        const auto* const work = dynamic_cast<const GUI_MainTimedTaskMenuBar::Block*>(&block);
        const bool isWork = work && work->GetItemData()->kind == GUI_MainTimedTaskMenuBar::Slot::Kind::Task;
        const auto task = isWork ? User::UserTimedTaskManager().GetData(work->GetItemData()->id) : nullptr;
        if (task) {  // its picture is the same for all, and gives way to words
            const std::string picture = Said(PlainWords(work->spr_Icon->spriteName)), name = NameOfWork(*task);
            row.text = name + (row.text.starts_with(picture) ? row.text.substr(picture.size()) : " " + row.text);
        }
        if (const auto* const march = dynamic_cast<const GUI_UserFieldBattleWindow::Block*>(&block)) {
            const std::string state = OneLine(march->lbl_Title->text), timed = OneLine(march->lbl_TimedTask->text);
            const std::size_t twice = row.text.find(state + " | " + timed);
            const bool isLate = timed.find(" -") != timed.npos;  // it is told once its clock has run out
            if (!state.empty() && twice != row.text.npos)
                row.text.replace(twice, state.size() + 3 + timed.size(), isLate ? state : timed);
        }
        if (const Label* const level = HeadquartersOf(block)) NameHeadquarters(*level, row);
        using CityBenefit = GUI_CityInfomationWindow::Benefit;
        const auto* const benefit = dynamic_cast<const GUI_CityInfomationWindow::BenefitBlock*>(&block);
        if (benefit && benefit->GetItemData()->kind == CityBenefit::Daily)
            row.text = Said("Each day") + ": " + row.text;
        const auto* const tab = dynamic_cast<const GUI_CustomizingWindow::TabBlock*>(&block);
        words.isChosen |= block.IsSelected() || (tab && tab->GetItemData()->isChosen);
        const auto* const room = dynamic_cast<const GUI_ChatPopup::RoomBlock*>(&block);
        words.isChosen |= room && room->GetItemData()->isShown;  // its name has another colour
        const auto* const ofTower = dynamic_cast<const GUI_CityInfomationWindow::TowerSkillBlock*>(&block);
        if (ofTower && ofTower->GetItemData()->isUsed) row.text += Mark("chosen");
        for (const RowTeller& tell : kGuildRows) tell(block, row, words);
        const auto* const language = dynamic_cast<const GUI_LanguageManagementWindow::Block*>(&block);
        if (language && language->GetItemData()->isChosen) row.things[0].name += Mark("chosen");  // others are paler
        const auto* const status = dynamic_cast<const GUI_MainBottomMenuBar::StatusBlock*>(&block);
        const auto* const group = dynamic_cast<const GUI_EventWindow::Block*>(&block);
        if (group && group->GetItemData()->event.id.IsEmpty())  // an arrow shows it
            Append(row.text, Said(group->GetItemData()->isUnfolded ? "hide its events" : "show its events"), " | ");
        const std::string count = Said("new:") + " ";
        const std::size_t tickets = row.text.find(count);  // beside the arena it counts these
        if (status && status->GetItemData()->spriteKey == "BOTTOM_MENU_GLOBAL_PVP" && tickets != row.text.npos)
            row.text.replace(tickets, count.size(), Said("Tickets:") + " ");
        const auto* const ofBase = dynamic_cast<const GUI_CustomizingWindow::SkinBlock*>(&block);
        const auto* const ofTroops = dynamic_cast<const GUI_SkinTroopsPopup::Block*>(&block);
        if (ofBase || ofTroops) {  // has no name
            const auto kind = ofBase ? ofBase->GetItemData()->kind : ofTroops->GetItemData()->kind;
            const auto* const look = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind);
            row.text = Util::Text(look->Name) + (row.text.empty() ? "" : " | ") + row.text;
            if (LiesInBag(kind)) Append(row.text, Said("it lies in your bag: use it there"), " | ");
        }
        if (const auto* const listed = dynamic_cast<const GUI_CityListWindow::Block*>(&block))
            NameDailyReward(listed->GetItemData()->city, row.text);
        const auto* const city = dynamic_cast<const GUI_CityRequestWindow::Block*>(&block);
        if (city) NameDailyReward(city->GetItemData()->city, row.text);
        if (city && city->go_Completed->active()) Append(row.text, Said("reserved"), " | ");
        if (city && std::ranges::count(Util::GetGuildCitys(User::Instance().GuildID), city->GetItemData()->city) > 0)
            Append(row.text, Said("your guild holds it, and defends it"), " | ");
        if (const auto* const gift = dynamic_cast<const GUI_ConstructionSlotNewPopup::Block*>(&block)) {
            const ObjID& content = *gift->GetItemData();
            row.text = NameOfContent(content);
            if (content.Value1() > 1) row.text += " " + std::to_string(content.Value1());
        }
        if (const auto* const helper = dynamic_cast<const GUI_TimedTaskAccelerationPopup::Block*>(&block)) {
            const auto& item = *helper->GetItemData();  // its name hides how many there are, once it is chosen
            if (item.type != GUI_TimedTaskAccelerationPopup::ItemData::Type::All)
                row.text = OneLine(helper->m_lblName->text) + " " + Util::MakeAmountString(item.count);
        }
        if (dynamic_cast<const MainRewardRow*>(&block) &&
            GUIScene::Instance()->IsDisplayOpened<GUI_SeasonPurchaseWindow>())
            row.text = Said("Either pass brings in the season:") + " " + row.text;
        const auto* const ofLevel = dynamic_cast<const LevelUpRow*>(&block);
        if (ofLevel && ofLevel->go_Purchased->active()) Append(row.text, Said("bought"), " | ");
        const auto* const watched = dynamic_cast<const GUI_AdvertisementDlgPopup::Block*>(&block);
        if (watched && watched->btn_View->object().active() && !watched->GetItemData()->isNext) {
            const std::string offer = " | " + OneLine(watched->lbl_View->text);
            if (row.text.ends_with(offer)) row.text.resize(row.text.size() - offer.size());
            Append(row.text, *Format(Said("after advert {0}"), watched->GetItemData()->Index), " | ");
        }
        if (const auto* const day = dynamic_cast<const GUI_EventWeekPopup::AttendanceBlock*>(&block)) {
            const ObjID reward = day->GetItemData()->reward;
            const std::string what = reward.IsEmpty() ? Said("what you choose") : NameOfContent(reward) + " ";
            const std::string count =
                reward.IsEmpty() ? "" : std::to_string(std::max<std::int64_t>(reward.Value1(), 1));
            row.text = *Format("{0}: {1}{2}", OneLine(day->lbl_Day->text), what, count);
            words.isChosen = false;  // marks what may be chosen
        }
        if (const auto* const supply =
                dynamic_cast<const GUI_ItemUseWindow::Block*>(&block)) {  // shown as what it holds
            const std::string held = " " + std::to_string(supply->GetItemData()->held) + " (";
            const std::size_t end = row.text.rfind(held),
                              start = end == row.text.npos ? end : row.text.rfind("| ", end);
            if (start != row.text.npos) {
                row.text.replace(start + 2, end - start - 2, Said("you have:"));
            } else if (supply->GetItemData()->held > 0) {  // "500 Öl" has told the name of what it holds already
                Append(row.text, Said("you have:") + " " + std::to_string(supply->GetItemData()->held), " | ");
            }
        }
        const auto* const needed = dynamic_cast<const NeedBlock*>(&block);
        const Need* const need = needed ? needed->GetItemData() : nullptr;
        if (need && !need->isCost && need->isJudged)
            row.text = Said(need->met ? "Needed, and done:" : "Needed:") + " " + row.text;
        if (need) TellWhole(need->held, need->needed, row.text);
        if (need && need->isCost && need->id.Category() == EnumCategory::Resource)
            TellBoxes(Util::GetResourceSupply(static_cast<EnumResourcePoint>(need->id.KIND()), need->needed), row);
        const auto* const told = dynamic_cast<const BuildingLineBlock*>(&block);
        if (const BuildingLine* const line = told ? told->GetItemData() : nullptr) {
            const bool isAhead = Windows::IsOpen("GUI_BuildingUpgradeWindow");
            const bool isAdded = line->isNew && line->isSpecial;  // others say it by title
            const bool isRaised = isAhead && !line->isNew && !line->value.empty() && line->after.empty();
            if (isAdded || isRaised)
                Append(row.text, Said(isAhead ? "from the next level on" : "from this level on"), " | ");
            if (isAdded) words.isNew = false;
        }
        if (const auto* const condition = dynamic_cast<const GUI_ServerRequirementsInfoPopup::Block*>(&block))
            row.text = Said(condition->GetItemData()->isMet ? "Needed, and done:" : "Needed:") + " " + row.text;
        const auto* const required = dynamic_cast<const GUI_BuildingUpgradeWindow::RequirementBlock*>(&block);
        if (required && required->GetItemData()->level > 0)
            row.text = Said(required->GetItemData()->ok ? "Needed, and done:" : "Needed:") + " " + row.text;
        if (required && required->GetItemData()->id.Category() == EnumCategory::Resource) {
            const std::int64_t price = required->GetItemData()->price;
            const auto kind = static_cast<EnumResourcePoint>(required->GetItemData()->id.KIND());
            const Util::ResourceSupply supply = Util::GetResourceSupply(kind, price);
            TellWhole(supply.held + supply.inBoxes, price, row.text);
            TellBoxes(supply, row);
        }
        if (const auto* const notice = dynamic_cast<const GUI_SystemPopup::NoticeBlock*>(&block)) {
            Append(row.text, Said(notice->GetItemData()->isOn ? "on" : "off"), " | ");
        }
        if (const auto* const worn = dynamic_cast<const CommanderEquipment::SetBlock*>(&block)) {
            for (std::size_t i = 0; i < worn->listSlot.size(); ++i) {
                for (Thing& thing : row.things) {
                    if (IsWithin(*thing.object, worn->listSlot.objectAt(i)))
                        TellQuality(worn->GetItemData()->places[i].look, thing.name);
                }
                const std::int64_t place = worn->GetItemData()->firstPlace + static_cast<std::int64_t>(i);
                if (COMMON_ITEM_EQUIP_INFO::Instance().GetSetGroupByPos(place) == 0)  // no piece is made for it
                    std::erase_if(row.things, [&](const Thing& thing) {
                        return thing.object == &worn->listBtnSlotEmpty[i]->object();
                    });
            }
        }
        const auto* const kept = dynamic_cast<const BagBlock*>(&block);
        if (kept) TellQuality(kept->GetItemData()->look, row.text);
        if (const auto* const held = dynamic_cast<const CommanderEquipment::PieceBlock*>(&block)) {
            const auto& piece = *held->GetItemData();
            TellQuality(piece.look, row.text);
            if (piece.isMaterial) Append(row.text, Said("will be used up"), " | ");
            words.isTaken = false;  // ticks those
            if (piece.isDimmed && !piece.isMaterial) Append(row.text, Said("not for this"), " | ");
        }
        const auto* const used = dynamic_cast<const CommanderEquipment::MaterialBlock*>(&block);
        if (used && !used->GetItemData()->piece.IsEmpty()) row.text = *Format(Said("Leave out {0}"), row.text);
        if (const auto* const guest = dynamic_cast<const GUI_BarMainWindow::Block*>(&block)) {
            const BarHero& hero = *guest->GetItemData();
            const std::string price = Said(hero.isOwned ? "the next grade takes (you have / it takes):"
                                                        : "joins you for (you have / it takes):");
            row.text = OneLine(guest->lbl_HeroName->text);
            Append(row.text, *Format(Said("leads {0}"), Within(PlainWords(guest->spr_Boarding->spriteName))), " | ");
            if (hero.isOwned) Append(row.text, *Format(Said("yours, grade {0}"), hero.step.Grade), " | ");
            const ObjID taken = hero.isOwned           ? PriceOfGrade(hero)
                                : hero.piece.IsEmpty() ? PriceOfHero(hero.kind)
                                                       : hero.piece;
            const auto held = User::InventoryContainer().GetItemCount(taken.ContentID());
            if (!taken.IsEmpty())
                Append(row.text, *Format("{0} {1} {2}/{3}", price, NameOfContent(taken), held, taken.Value1()), " | ");
            if (COMMON_HERO_INFO::Instance().GetHeroPieceKindByHeroKind(hero.kind) <= 0) {  // no draw brings any
                std::erase_if(row.things,
                              [&](const Thing& thing) { return thing.object == &guest->btn_GoGachaWindow->object(); });
            }
        }
        if (const auto* const skill = dynamic_cast<const GradeSkillSheet::Block*>(&block)) {
            const auto& item = *skill->GetItemData();
            row.text = OneLine(skill->lblLevelName->text);
            if (item.isExplore) Append(row.text, Said("for expeditions"), " | ");  // there is one of the same name
            if (item.showsLevel) Append(row.text, Said("Level") + " " + std::to_string(item.skill.Value1()), " | ");
            if (item.enhance > 0) Append(row.text, *Format(Said("improved: {0}"), item.enhance), " | ");
            if (item.isLocked) Append(row.text, *Format(Said("opens with grade {0}"), item.newAddedGrade), " | ");
            words.isNew = false;  // marks what the grade adds
        }
        if (const auto* const skill = dynamic_cast<const GUI_SkillEnhancePopup::SkillBlock*>(&block)) {
            const auto look = Util::GetSkillViewData(skill->GetItemData()->SkillID);
            if (look) row.text = Util::Text(look->name) + " | " + row.text;
        }
        if (const auto* const fighter = dynamic_cast<const SkillButton*>(&block)) {
            const std::string name = NameOfSkill(*fighter->GetItemData());
            for (Thing& thing : row.things) thing.name = name;
        }
        const auto* const pupil = dynamic_cast<const GUI_HeroLevelUpPopup::Block*>(&block);
        words.isChosen |= pupil && pupil->GetItemData()->isSelected;
        if (const auto* const advert = dynamic_cast<const BannerRow*>(&block)) {
            const auto* const banner = PaymentManager::GetPurchaseBannerByBannerID(advert->GetItemData()->id);
            const bool isProduct =
                banner && banner->BannerType == BannerType::PRODUCT && !banner->BannerInfo.m_nPaymentKind.empty();
            const auto package =
                isProduct ? PaymentManager::PackageShop().GetbyKind(banner->BannerInfo.m_nPaymentKind[0]) : nullptr;
            if (package) row.text = package->GetPackageName();
        }
        if (const auto* const prize = dynamic_cast<const EventRoulettePage::Block*>(&block)) {
            row.text = NameOfContent(prize->GetItemData()->reward) + " " + row.text.substr(row.text.starts_with('X'));
        }
        if (const auto* const stage = dynamic_cast<const StagePopup::StageBlock*>(&block)) {
            const auto& item = *stage->GetItemData();
            if (item.grade > 0) Append(row.text, *Format(Said("won, stars: {0}"), item.grade), " | ");
            if (!item.isOpen) Append(row.text, Said("closed"), " | ");
            words.isChosen |= item.isSelected;
        }
        const auto* const sought = dynamic_cast<const GUI_SearchPopup::TargetBlock*>(&block);
        if (sought && Util::CheckVerifyMonsterRequirements(sought->GetItemData()->id).existMonsterLack)
            Append(row.text, Said("beat weaker ones first"), " | ");
        if (sought && IsHunted(sought->GetItemData()->id)) Append(row.text, Said("for your mission"), " | ");
        const auto* const floor = dynamic_cast<const GUI_ForgottenlaboratoryWindow::StageBlock*>(&block);
        if (floor && floor->GetItemData()->state == ForgottenStageState::LOCK)
            Append(row.text, WhenFloorOpens(floor->GetItemData()->kind), " | ");
        const auto* const operation = dynamic_cast<const GUI_SecretOperationListInfoWindow::Block*>(&block);
        if (operation && operation->m_goComplete->active())
            Append(row.text, Said("done: collect what they bring"), " | ");
        using SecretMission = GUI_SecretOperationDetailInfoWindow;
        const auto* const defender = dynamic_cast<const GUI_DefenceBasePopup::Block*>(&block);
        if (defender && defender->GetItemData()->hero) PutFirst(row.text, OneLine(defender->lblName->text));
        const auto* const prisoner = dynamic_cast<const GUI_PrisonCampWindow::Block*>(&block);
        if (prisoner) PutFirst(row.text, OneLine(prisoner->lbl_heroName->text));
        if (prisoner && prisoner->go_groupEmpty->active()) row.text = Said("A free cell");
        if (const auto* const hero = dynamic_cast<const SecretMission::Block*>(&block)) {
            PutFirst(row.text, OneLine(hero->lblName->text));
            if (hero->GetItemData()->isRecommended) row.text += " | " + Said("recommended");
        }
        if (const auto* const place = dynamic_cast<const SecretMission::PlaceBlock*>(&block)) {
            const auto hero = User::HeroContainer().FindHeroByKind(place->GetItemData()->hero);
            const std::string who =
                hero ? Util::Text(hero->GetQDTDEFAULT()->Name) + " | " + row.text : Said("nobody yet");
            row.text = *Format(Said("Hero {0}: {1}"), place->GetItemData()->number + 1, who);
        }
        const auto* const officer = dynamic_cast<const ExploreDeckEditor::OfficerBlock*>(&block);
        words.isChosen |= officer && officer->GetItemData()->isChosen;
        if (const auto* const fighter = dynamic_cast<const StagePopup::SquadPlaceBlock*>(&block)) {
            for (Thing& thing : row.things) {
                thing.name = fighter->GetItemData()->hero ? Said("Choose others")
                                                          : *Format(Said("Choose hero {0}"), block.Index() + 1);
            }
        }
        const auto* const expedition = dynamic_cast<const GUI_SuppressionWindow::ChapterBlock*>(&block);
        if (expedition && expedition->GetItemData()->state == GUI_SuppressionWindow::State::Locked) {
            for (Thing& thing : row.things) {
                if (thing.object == &expedition->btn_Chapter->object())
                    thing.name += " " + Said("(once you have won all stages before it)");
            }
        }
        const auto* const leader = dynamic_cast<const GUI_SuppressionOfficerPopup::Block*>(&block);
        if (leader && leader->GetItemData()->hero) {
            row.text = Util::Text(leader->GetItemData()->hero->GetQDTDEFAULT()->Name) + " | " + row.text;
            if (leader->GetItemData()->isLeader) row.text += " | " + Said("leads");
        }
        const auto* const ofSeason = dynamic_cast<const SeasonMissionRow*>(&block);
        if (ofSeason && ofSeason->GetItemData()->isLocked && ofSeason->btn_move->object().active())
            Append(row.text, Said("only with the pass"), " | ");
        words.isTaken |= ofSeason && ofSeason->GetItemData()->state == EnumMissionState::MissionFinished;
        for (Thing& thing : row.things) {  // it counts what he would get now, as with a pass that he has bought since
            const auto* const tile = ofSeason && words.isTaken ? thing.object->get<TileContent>() : nullptr;
            if (tile) thing.name = NameOf(*tile);
        }
        if (const auto* const units = dynamic_cast<const SquadEditor::Block*>(&block)) NameUnits(*units, row);
        const auto* const held = dynamic_cast<const GUI_CityWindow::Block*>(&block);
        for (Thing& thing : row.things) {
            if (held && held->GetItemData()->canReceive && IsWithin(*thing.object, held->itemSlot_DailyReward.object()))
                thing.name += Mark("to take");
        }
        const auto* const shortcut = dynamic_cast<const ShortcutBlock*>(&block);
        using enum eDynamicSlotCategory;
        const auto kind = shortcut ? shortcut->GetItemData()->kind : None;
        if (kind == InvaderRaid || kind == InvaderDefense ||  // they only tell the wave
            (kind == Cut && row.text == Said("new"))) {
            row.text = Said(KindOf(block)) + " | " + row.text;
        }
        const auto* const squad = dynamic_cast<const GUI_SquadDepartureWindow::DeckBlock*>(&block);
        if (squad && squad->GetItemData()->isLocked && !squad->GetItemData()->hero) {
            for (Thing& thing : row.things) thing.name = Said("A locked place");
        }
        if (squad && squad->GetItemData()->hero && !squad->GetItemData()->canEdit)
            HideLeadership(squad->units, squad->GetItemData()->units.units.empty(), row);
        const auto* const listed = dynamic_cast<const SquadBlock*>(&block);
        if (listed && listed->GetItemData()->units.units.empty() && listed->GetItemData()->units.used > 0)
            HideLeadership(listed->units, true, row);
        if (block.Sheet()->object().name == "sheetDeck" && row.text.ends_with(" 0/0")) row.text = Said("A free place");
        NamePictures(row);
        if (const auto* const step = dynamic_cast<const PointStepRow*>(&block)) {
            const AchievementRewardState state = step->GetItemData()->state;
            words.isTaken = state == AchievementRewardState::Finished;
            if (state == AchievementRewardState::Completed) Append(row.text, Said("to take"), " | ");
        }
        const bool isOnlyTab = dynamic_cast<const NewcomerPopup::TabBlock*>(&block) && block.Sheet()->ItemCount() == 1;
        if (isOnlyTab) row = {};  // no choice
        const auto* const ofDay = dynamic_cast<const NewcomerPopup::MissionBlock*>(&block);
        words.isTaken |= ofDay && ofDay->GetItemData()->IsTaken();
        if (const auto* const thing = dynamic_cast<const GUI_ItemListBasicPopup::Block*>(&block)) {
            row.text = OneLine(thing->m_Title->text) + " | " +
                       Said(thing->GetItemData()->isResourceBox ? "brings in all:" : "how many:") + " " +
                       OneLine(thing->m_ItemCount->text);
        }
        const auto* const ofCity = dynamic_cast<const GUI_CityInfomationWindow::BenefitBlock*>(&block);
        const std::string toTake = " | " + Util::Text("CITY_REWARD_TEXT");
        if (ofCity && row.text.ends_with(toTake))
            row.text.replace(row.text.size() - toTake.size(), row.text.npos, Mark("taken"));
        const auto* const ofPurchases = dynamic_cast<const PurchasePointReward::Reward*>(&block);
        if (ofPurchases && ofPurchases->GetItemData()->Waits()) Append(row.text, Said("to take"), " | ");
        if (const auto* const tier = dynamic_cast<const PassTierRow*>(&block)) NameTracks(*tier, row);
        if (const auto* const step = dynamic_cast<const EventLadderPage::Block*>(&block)) NameTracks(*step, row);
        const auto* const ofPoints = dynamic_cast<const GUI_AdditionalRewardPopup::RewardBlock*>(&block);
        if (ofPoints) PutFirst(row.text, OneLine(NameOfContent(ofPoints->GetItemData()->rewardID)));
        if (const std::size_t count = row.text.find(" | X"); ofPoints && count != row.text.npos)
            row.text.replace(count, 4, " ");
        if (ofPoints && !ofPoints->GetItemData()->Waits()) {  // its button would only explain it
            std::erase_if(row.things,
                          [&](const Thing& thing) { return thing.object == &ofPoints->btn_Reward->object(); });
        }
        if (const auto* const chapter = dynamic_cast<const GUI_ChronicleWindow::Block*>(&block))
            TellRewards(*chapter, row);
        const auto* const ofHonour = dynamic_cast<const HonorBuffRow*>(&block);
        if (ofHonour && ofHonour->_Label_BuffValue->text == "0" && row.text.ends_with(" 0"))  // it has no amount
            row.text.resize(row.text.size() - 2);
        const auto* const reward = dynamic_cast<const RewardTileBlock*>(&block);
        const bool isForAdvert = reward && reward->GetItemData()->isDimmed && !reward->GetItemData()->isHidden;
        if (isForAdvert) Append(row.text, Said("once more for the advert"), " | ");
        words.isChosen |= block.IsSelected();
        if (const auto* const setting = dynamic_cast<const GUI_SystemPopup::Block*>(&block)) NameChoices(*setting, row);
        // In the arena one row tells of the place that opens next.
        const auto* const ofArena = dynamic_cast<const PvpPlaceBlock*>(&block);
        const bool isLocked = ofArena && ofArena->GetItemData()->isLocked;
        const bool isNext = isLocked && ofArena->GetItemData()->place == PvpDeck::OpenPlaces();
        const auto* const next =
            isNext ? COMMON_GLOBAL_PVP_INFO::Instance().GetSLOT(ofArena->GetItemData()->place + 1) : nullptr;
        if (next && !next->Requirements.empty())
            row.text = *Format(Said("One more place with headquarters {0}"), next->Requirements[0].Value1());
        if (const auto* const units = dynamic_cast<const GUI_UnitSelectionPopup::Block*>(&block)) {
            const auto& candidate = units->GetItemData()->candidate;
            TellLeadership(candidate.unit, row);
            if (candidate.isTaken)
                Append(row.text, Said("in the squad already"), " | ");
            else if (candidate.left < 1)
                Append(row.text, Said("none is free"), " | ");
        }
        UIButtonBase* const button = object.get<UIButtonBase>();
        const bool isHeard =
            button && AnswersTouches(*button) && HearsTouches(block, *button) && !isLocked && !isOnlyTab;
        if (ofArena && isHeard && !ofArena->GetItemData()->hero) row.text = Said("A free place");
        if (m_class.ends_with("BuffPopup") && HasNothingBelow(block))
            Append(row.text, Said("nothing helps here"), " | ");
        if (words.isTaken) Append(row.text, Said("taken"), " | ");
        if (words.isNew) Append(row.text, Said("new"), " | ");
        const bool isGap = !words.hasLook && row.things.empty();
        const bool isEmpty = row.text.empty() && (isGap || !row.things.empty());  // what lies in it says all
        if (isHeard && !isEmpty) {
            std::string name = row.text.empty() ? *Format("{0} {1}", Said("No."), block.Index() + 1) : row.text;
            if (words.isChosen) Append(name, Said("chosen"), " | ");
            const std::string ownName = *Format("{0} {1}", block.Sheet()->object().name, block.Index() + 1);
            row.things.insert(row.things.begin(),
                              {name, ownName, [it = Ref<UIButtonBase>(*button)] { return it && tap(*it); }, &object});
            row.text.clear();
        }
        const UISheet* const sheet = block.Sheet();
        auto& places = m_places[sheet];  // blocks serve rows in any order
        const auto place = std::ranges::upper_bound(places, block.Index());
        auto before = static_cast<std::ptrdiff_t>(place - places.begin());
        if (IsFromBelow(*sheet)) before = std::ssize(places) - before;
        places.insert(place, block.Index());
        const auto first = m_firstRows.try_emplace(sheet, m_part.rows.size()).first->second;
        m_part.rows.insert(m_part.rows.begin() + static_cast<std::ptrdiff_t>(first) + before, std::move(row));
        for (auto& [other, start] : m_firstRows) start += other != sheet && start > first;
    }
    std::string NameOf(const UIButtonBase& button, const Words& own) const {  // empty when it leads nowhere
        const SceneObject& object = button.object();
        const std::string_view parent = NameOfParent(object);
        const auto known = Known(object);
        const std::string written = own.Joined(" ");
        const bool saysEnough = own.hasWords || !own.pictures.empty();
        if (known && known->empty() && !saysEnough) return {};
        std::string words(known ? *known : saysEnough ? "" : Said(PlainWords(object.name)));
        if (words.empty() && !saysEnough) words = Said(PlainWords(parent));
        if (written.starts_with(words)) words.clear();
        const bool isAround = HoldsForTexts(words);
        if (isAround) words = *Format(words, written);
        // "The last reward: Barrel of oil", but "Go to Nora"
        const bool isPhrase = (std::ranges::count(words, ' ') > 1 || words.size() - words.rfind(' ') - 1 > 3) &&
                              words.find(' ') != words.npos && !words.ends_with(':') && !written.empty() &&
                              std::isupper(static_cast<unsigned char>(written[0]));
        const bool isCount = written.starts_with(SaidWords("time left:")) ||
                             (!written.empty() && std::islower(static_cast<unsigned char>(written[0])) &&
                              written.find(": ") != written.npos);  // "new: 2"
        if (!isAround) Append(words, written, isCount ? " | " : isPhrase ? ": " : " ");
        if (own.isTaken) words += Mark("taken");
        if (IsDoneMission(button)) words += Mark("done: take its reward");
        if (own.isTicked) words += Mark(*own.isTicked ? "on" : "off");
        const bool isOfPass = object.name == "normal" || object.name == "special";  // which marks what waits
        if (own.isChosen || IsMarkedBeside(object)) words += Mark(isOfPass ? "to take" : "chosen");
        if (own.isNew) Append(words, Said("new"), " | ");
        if (words.empty()) words = Said("Touch it");
        if (words.ends_with(':')) words.pop_back();  // nothing is chosen yet
        return words;
    }
    void Add(UIButtonBase& button, const Words& own, SeenRow* row) {
        const SceneObject& object = button.object();
        const std::string name = NameOf(button, own);
        if (name.empty()) return;
        Things(row).push_back(
            {name, object.name, [it = Ref<UIButtonBase>(button)] { return it && tap(*it); }, &object});
    }
    std::vector<Thing>& Things(SeenRow* row) { return row ? row->things : m_part.things; }

    // Only some rows of a long list are in view.
    void AddFurther(UISheet& sheet) {
        const auto& places = m_places[&sheet];
        if (places.empty()) return;
        const int first = places.front(), last = places.back(), step = std::max(last - first, 1);
        const auto scroll = [&](std::string name, int row) {
            m_part.things.push_back({Said(name), name,
                                     [it = Ref<UISheet>(sheet), row] {
                                         if (it)
                                             it->SetViewPositionToItemAt(row, EnumScrollMode::Instant,
                                                                         EnumScrollPlace::Inside);
                                         return bool(it);
                                     },
                                     &sheet.object()});
        };
        const bool isFromBelow = IsFromBelow(sheet);
        if (first > 0) scroll(isFromBelow ? "Down the list" : "Up the list", std::max(first - step, 0));
        if (last + 1 < sheet.ItemCount())
            scroll(isFromBelow ? "Up the list" : "Down the list", std::min(last + step, sheet.ItemCount() - 1));
    }
    static bool IsFromBelow(const UISheet& sheet) { return sheet.m_itemAccumDirection == eDirection::BottomToTop; }
    // Over a list that has words of its own, such as one of several alike.
    void AddHeadings() {
        std::map<std::size_t, std::string_view, std::greater<>> headings;  // from below, so that places stay
        for (const auto& [sheet, first] : m_firstRows) {
            const auto rows = std::span(m_part.rows).subspan(first, m_places[sheet].size());
            const auto saysNothing = [](const SeenRow& row) { return row.text.empty() && row.things.empty(); };
            if (std::ranges::all_of(rows, saysNothing)) continue;  // such as places that are still free
            if (const auto known = Known(sheet->object())) headings[first] = *known;
        }
        for (const auto& [first, words] : headings) {
            m_part.rows.insert(m_part.rows.begin() + static_cast<std::ptrdiff_t>(first), {.text = std::string(words)});
        }
    }
    // A tab's words stand beside its button, under the same number.
    static std::optional<int> TabOf(std::string_view name) {
        const bool isTab = name.size() > 4 && std::isdigit(static_cast<unsigned char>(name.back())) &&
                           (ToLower(name).find("tab") != std::string::npos || name.find("ategories") != name.npos);
        return isTab ? std::optional(name.back() - '0') : std::nullopt;
    }
    void NameTabs() {
        for (Thing& thing : m_part.things) {
            const auto tab = TabOf(thing.ownName);
            if (!tab || Known(*thing.object)) continue;
            const std::string& words = m_tabs[*tab];
            const bool isNamed = thing.name != Said(PlainWords(thing.ownName));
            if (!words.empty() || !isNamed) thing.name = words.empty() ? *Format(Said("Page {0}"), *tab + 1) : words;
        }
    }
    void NameNamesakes() {  // by what stands above them
        std::vector<Thing*> all;
        for (Thing& thing : m_part.things) all.push_back(&thing);
        for (SeenRow& row : m_part.rows) {
            for (Thing& thing : row.things) all.push_back(&thing);
        }
        std::map<std::string, int> counts;
        for (const Thing* const thing : all) ++counts[thing->ownName];
        for (Thing* const thing : all) {
            const SceneObject* const above = thing->object->parent();
            if (counts[thing->ownName] > 1 && above) thing->ownName = above->name + "/" + thing->ownName;
        }
    }

    SeenPart m_part;
    std::string_view m_class;
    std::vector<const Label*> m_titles;
    std::map<int, std::string> m_tabs;                    // their words
    bool m_hasTitle = false;                              // of its own, else that of its class
    const Words* m_windowsWords = nullptr;                // not those on its buttons and rows
    std::map<const UISheet*, std::vector<int>> m_places;  // of its rows
    std::map<const UISheet*, std::size_t> m_firstRows;
};

// The bars of the main screen

using Points = ResourcePointTopMenuBar::PointType;
struct Counter {
    Points type;
    EnumResourcePoint points;
    std::string_view name;
};
static constexpr Counter kCounters[] = {{Points::Food, EnumResourcePoint::Food, "Food"},
                                        {Points::Oil, EnumResourcePoint::Oil, "Oil"},
                                        {Points::Iron, EnumResourcePoint::Iron, "Iron"},
                                        {Points::Dollar, EnumResourcePoint::Dollar, "Dollars"},
                                        {Points::Gold, EnumResourcePoint::Gold, "Gold"}};
static std::string Possessions() {
    std::string all;
    for (const Counter& counter : kCounters) {
        const std::int64_t amount = User::ResourcePointContainer().GetAmount(counter.points);
        Append(all, Said(counter.name) + " " + Util::MakeAmountString(amount, {.fullset = true}), ", ");
    }
    if (RuntimeData::IsInAwayServer()) return all;  // no shop there tells how many gems he has
    return all + ", " + Said("Gems") + " " + Util::MakeAmountString(PaymentManager::CurCoin(), {.fullset = true});
}
// What he pays with in this window, if that isn't what he sees at home.
static std::string Purse(const ResourcePointTopMenuBar& bar) {
    constexpr std::pair<Points, std::string_view> kCoins[] = {{Points::Gold, "Gold"},
                                                              {Points::Gem, "Gems"},
                                                              {Points::GuildCoin, "Guild coins"},
                                                              {Points::ChallengePassPoint, "Pass points"},
                                                              {Points::GlobalPvpBattleCoin, "Arena coins"},
                                                              {Points::GachaBasicTicket, "Tickets"},
                                                              {Points::GachaPremiumTicket, "Golden tickets"},
                                                              {Points::GachaGem, "Gems"}};
    if (bar.CheckActiveStatusByType(Points::Food) && !bar.CheckActiveStatusByType(Points::GuildCoin)) return {};
    std::string all;
    for (const auto& [type, name] : kCoins) {
        const std::int64_t amount = bar.GetAmountPoint(type);
        const bool isTold = type != Points::Gem || !RuntimeData::IsInAwayServer();
        if (amount < 0 || !isTold) continue;
        Append(all, Said(name) + " " + Util::MakeAmountString(amount, {.fullset = true}), ", ");
    }
    return all.empty() ? all : Said("You have:") + " " + all;
}

// Its counters lead to more of what they count. Above a window that is left out, unless he can't find it at home.
static SeenPart ReadTopBar(const TopMenuBarBase& bar, bool isMain) {
    SeenPart part = WindowReader().Read(bar);
    part.title.clear();
    for (const Label* const label : {bar.m_lblMenuBarTitle.get(), bar.m_lblMenuBarSubTitle.get(),
                                     bar.m_lblBuildingNameTitle.get(), bar.m_lblBuildingLevelTitle.get()}) {
        const std::string text = label && label->isVisible() ? OneLine(label->shownText()) : "";
        if (!text.empty()) Append(part.title, HasLetter(text) ? text : Said("level") + " " + text, ", ");
    }
    part.texts.clear();
    const auto isCounter = [](const Thing& thing) { return thing.ownName.ends_with("m_btnGotoShop"); };
    const auto* const counters = dynamic_cast<const ResourcePointTopMenuBar*>(&bar);
    const Sprite* const coin = counters ? counters->GetAmountIcon(Points::GuildCoin) : nullptr;
    const auto isOfGuild = [coin](const Thing& thing) {
        return coin && thing.object->parent() == coin->object().parent();
    };
    std::erase_if(part.things, [&](const Thing& thing) { return !isMain && isCounter(thing) && !isOfGuild(thing); });
    for (Thing& thing : part.things) {
        if (!isCounter(thing) || !thing.object->parent()) continue;
        if (isOfGuild(thing)) {
            thing.name = Said("What brings guild coins");
            continue;
        }
        const std::string_view group = thing.object->parent()->name;  // "group3"
        const auto number = std::atoi(group.substr(std::min(group.size(), group.find_first_of("0123456789"))).data());
        const auto* const counter = std::ranges::find(kCounters, static_cast<Points>(number + 1), &Counter::type);
        thing.name =
            counter == std::end(kCounters) ? Said("More gems") : *Format(Said("More {0}"), Within(counter->name));
    }
    return part;
}

struct BarWord {
    std::string_view window, word;
};
static constexpr BarWord kBars[] = {{"GUI_MainRightMenuBar", "menu"},  // in their order on the screen
                                    {"GUI_MainTimedTaskMenuBar", "work"},
                                    {"GUI_MainSquadStatusMenuBar", "squads"},
                                    {"GUI_MainBottomMenuBar", "more"},
                                    {"GUI_MainTopMenuBar", "you"}};
// What he may give is part of each count of the guild's, but nothing that he has to do.
static std::string NewsOfGuild(const std::string& count, std::int64_t gifts) {
    const auto all = ParseNumber<std::int64_t>(count);
    if (gifts == 0 || !all || *all < gifts) return Said("to do:") + " " + count;
    const std::string given = Said("you may give:") + " " + std::to_string(gifts);
    return *all == gifts ? given : Said("to do:") + " " + std::to_string(*all - gifts) + " | " + given;
}
static SeenPart ReadMainBar(const GUIDisplayBase& bar) {
    const auto* const top = dynamic_cast<const TopMenuBarBase*>(&bar);
    SeenPart part = top ? ReadTopBar(*top, true) : WindowReader().Read(bar);
    const auto* const known = std::ranges::find(kBars, bar.classInfo().name, &BarWord::window);
    part.about = known == std::end(kBars) ? "more" : known->word;
    part.window = 0;
    part.title.clear();
    part.texts.clear();
    for (SeenRow& row : part.rows) {
        // The lines of the chat lead where its button does.
        for (Thing& thing : row.things) {
            if (thing.ownName.find("Chat") == std::string::npos) part.things.push_back(std::move(thing));
        }
    }
    part.rows.clear();
    std::erase_if(part.things, [](const Thing& thing) {  // the second comes and goes by itself
        return thing.ownName == "m_btnMenuBarGoBack" ||
               (thing.object && thing.object->getAbove<GUI_ToolTip_Character_Mini>());
    });
    // A new one stands there once it has risen, which waits behind windows that are still to come.
    const auto* const commander = dynamic_cast<const GUI_MainTopMenuBar*>(&bar);
    for (Thing& thing : part.things) {
        if (!commander || thing.object != &commander->m_btnBattlePower->object()) continue;
        const std::string shown = OneLine(commander->m_lblBattlePower->text);
        if (const std::size_t at = thing.name.find(shown); !shown.empty() && at != thing.name.npos)
            thing.name.replace(at, shown.size(), Util::WholeAmount(CUserBattlePower::GetBattlePower()));
    }
    if (const auto* const signs = dynamic_cast<const GUI_FieldMapMenu*>(&bar)) {
        for (Thing& thing : part.things) {
            const bool isAllies = thing.object == &signs->m_btnGuildAlliance->object();
            if (!isAllies && thing.object != &signs->m_btnGuildTower->object()) continue;
            thing.name +=
                Mark((isAllies ? signs->m_spriteAlliance : signs->m_spriteGuildTower)->active() ? "on" : "off");
        }
    }
    const auto* const tasks = dynamic_cast<const GUI_MainBottomMenuBar*>(&bar);
    for (std::size_t i = 0; tasks && i < tasks->MissionNotices.size(); ++i) {
        const auto& notice = tasks->MissionNotices[i];
        for (Thing& thing : part.things) {
            if (thing.object == &notice.btn_Notice->object() && notice.mission)
                thing.subject = notice.mission->MyObjID.ToString();
            if (thing.object == &notice.btn_Icon->object() && notice.lbl_Badge->active())
                thing.name += " | " + Said("to take:") + " " + OneLine(notice.lbl_Badge->text);
        }
    }
    for (Thing& thing : part.things) {  // a first touch only unlocks what has just become free
        const auto* const status = thing.object ? thing.object->get<GUI_MainBottomMenuBar::StatusBlock>() : nullptr;
        if (!status || !status->GetItemData()->showUnLock) continue;
        thing.touch = [touch = thing.touch] {
            constexpr double kUnlocking = 0.35;  // seconds
            const bool isTouched = touch();
            if (isTouched) delayedCall(kUnlocking, [touch] { touch(); });
            return isTouched;
        };
    }
    const auto* const menu = dynamic_cast<const GUI_MainRightMenuBar*>(&bar);
    for (Thing& thing : part.things) {  // the counts of its buttons stand beside them
        for (std::size_t i = 0; menu && i < menu->m_shortCutSlots.size(); ++i) {
            const auto& slot = menu->m_shortCutSlots[i];
            const std::string count = thing.object == &slot.btnAction->object() ? TextOf(*slot.lblCount) : "";
            const bool isOfGuild = i == static_cast<std::size_t>(GUI_MainRightMenuBar::eCategory::Guild);
            if (count.empty()) continue;
            thing.name +=
                " | " + (count == Said("new") ? count
                         : isOfGuild ? NewsOfGuild(count, GuildManager::GetNewMarkCount_ConstructingUpgrading() +
                                                              GuildManager::GetNewMarkCount_Research())
                                     : Said("new") + ": " + count);
        }
    }
    return part;
}

// The world

static double s_touchEnd = 0;
bool IsFingerDown() {
    return frame().realTime < s_touchEnd;
}
static void LookAt(Vec3 place) {            // for a touch
    GameCameraController::TroopObjID = {};  // else the view goes on with a march
    GameCameraController::SetPosition(place, HeightCorrection::CALCULATE);
    s_touchEnd = frame().realTime + kLook + 0.2;
}
// The view goes there, then a finger touches it. On the field map others may stand over what is meant.
static bool Touch(const Ref<SceneObject>& thing, Vec3 place, const ObjID& onField = {}) {
    if (!thing || Util::IsBlockedInput()) return false;
    LookAt(place);
    const auto press = [thing, place, onField] {
        const Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
        if (!thing || !camera) return;
        const Vec3 at = camera->worldToScreen(place);
        WOViewField* const meant = WFieldObjContainer::FindFieldObject(onField);
        const RayHit hit = castRay(camera->screenPointToRay({at.x, at.y}), 1e9f, camera->cullingMask);
        const auto* const touched = hit ? hit.object().getAbove<WOViewField>() : nullptr;
        const bool isMarch = hit && hit.object().getAbove<WOFViewBattleTroop>();  // which passes by
        if (meant && (isMarch || (touched && touched != meant))) return void(meant->object().send("OnClick"));
        touchDown(0, {at.x, at.y});
        delayedCall(0.05, [] { touchUp(0); });
    };
    delayedCall(kLook, press);
    return true;
}
static bool TouchOver(const Ref<SceneObject>& thing, const Ref<Button>& plate) {  // which is out of reach elsewhere
    if (!plate || !thing || Util::IsBlockedInput()) return false;
    LookAt(thing->position());
    delayedCall(kLook, [plate] {
        if (plate) plate->click();
    });
    return true;
}

static std::string NameOf(const BuildingCVTO& building) {
    const std::string name = Util::GetNameFrom(EnumCategory::Building, building.buildingKind.value);
    const bool isNameless = name.starts_with('(') || IsTextKey(name);
    return isNameless ? Said(PlainWords(EnumText(building.buildingKind.value))) : OneLine(name);
}
static std::string NameOf(const IWorldObjUI& object) {
    if (const auto* const building = dynamic_cast<const BuildingCVTO*>(&object)) return NameOf(*building);
    if (const auto* const squads = dynamic_cast<const WOFViewBattleTroop*>(&object))
        return Said(Util::IsMyFieldTask(squads->March()) ? "Your squads" : "Squads of others");
    const auto* const ground = dynamic_cast<const WOFViewCellCluster*>(&object);
    const auto* const planned = ground ? COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(
                                             static_cast<std::int64_t>(ground->CurrentPlan().building.KIND()))
                                       : nullptr;
    if (planned) {
        const std::string name = *Format(Said("{0}, not built yet"), OneLine(Util::Text(planned->Name)));
        const ObjID& building = ground->CurrentPlan().building;
        if (!WOFViewGuildBuilding::IsWall(building) || ground->CurrentPlan().type != WOFViewCellCluster::REBUILD)
            return name;
        // One follows the other, and looks like it.
        const auto packed = std::ranges::count_if(
            MyGuild::GuildBuildingContainer().GetCollectionByKIND(EnumGuildBuildingKind::Wall), [](const ObjID& wall) {
                return GuildManager::CanReBuildBuilding(wall) == GuildManager::FailedReason::NONE;
            });
        return name + " | " + *Format(Said("Walls that wait for a place: {0}"), packed);
    }
    const auto* const view = dynamic_cast<const WOViewField*>(&object);
    return view ? NameOnField(view->OID()) : Said("Free ground");
}

// Where only one may fight he would be refused once he has chosen his heroes.
static void TellWhoFights(const ObjID& place, std::string& name) {
    const auto monster = Field::FieldObjectContainer().GetData<FODMonster>(place);
    if (monster && !monster->IsMultiAttackable() && Util::GetFieldWorkByTargetMonster(place, false) &&
        !Util::GetFieldWorkByTargetMonster(place, true))
        Append(name, OneLine(Util::Text("COMMON_SYSTEM_MESSAGE_ALREADY_OTHERS_BATTLE")), " | ");
}

static bool IsHeThere(const ObjID& monster) {
    return std::ranges::any_of(Field::FieldTaskContainer().GetDataByTargetID(monster), [](const auto& march) {
        return Util::IsMyFieldTask(*march) && !march->IsCombackHome();
    });
}

// Their numbers can be learnt, since what comes into sight elsewhere is farther away.
static std::vector<Ptr<const FieldObjectData>> PlacesByDistance(const FieldCell& base) {
    std::vector<Ptr<const FieldObjectData>> places;
    for (const auto& [id, object] : Field::FieldObjectContainer().Repository()) places.push_back(object);
    std::ranges::sort(places, {}, [&](const auto& place) {
        const FieldCell cell = place->Cell();
        return std::pair(std::hypot(cell.x - base.x, cell.y - base.y), place->MyObjID);
    });
    return places;
}
static int Kilometres(const FieldCell& from, const FieldCell& to) {  // as the windows count
    return static_cast<int>(std::hypot(to.x - from.x, to.y - from.y));
}
static std::string PositionOf(const FieldCell& cell) {
    return OneLine(Util::GetTextPosition(cell.x, cell.y));
}
// Who moves there wants to know his neighbours.
static std::string TellPlace(const FieldCell& cell) {
    constexpr int kNeighbours = 3;
    std::string nearest;
    int count = 0;
    for (const auto& object : PlacesByDistance(cell)) {
        if (!object->IsCreateWorldObject() || object->MyObjID == User::Instance().IsleObjID) continue;
        Append(nearest, *Format("{0} ({1} km)", NameOnField(object->MyObjID), Kilometres(cell, object->Cell())), ", ");
        if (++count == kNeighbours) break;
    }
    const std::string place = PositionOf(cell);
    return nearest.empty() ? place : place + " | " + *Format(Said("nearest to it: {0}"), nearest);
}

static std::string TellWayOfBase(const FieldCell& target) {
    return *Format(Said("It goes to {0}"), TellPlace(target));
}

// Free ground that he has touched; null while he looks elsewhere, though its menu may still be in sight.
static const WOFViewCellCluster* TouchedGround() {
    constexpr float kAside = 3;  // the view can't follow to the edge of the map
    const WOFViewCellCluster* const ground = WOFViewCellCluster::Current();
    const Vec3 way = ground ? ground->object().position() - GameCameraController::CamGroundPosition() : Vec3(0);
    const bool isFree = ground && ground->CurrentPlan().building.IsEmpty();
    return isFree && std::hypot(way.x, way.z) < kAside ? ground : nullptr;
}

// What the touched object can be told to do.
static SeenPart ReadMenu(const GUI_HUDObjectMenu& menu) {
    SeenPart part = WindowReader().Read(menu);
    part.about = "orders";
    part.title = menu.WorldObject() ? NameOf(*menu.WorldObject()) : "";
    if (const auto* const ground = dynamic_cast<const WOFViewCellCluster*>(menu.WorldObject());
        ground && ground->CurrentPlan().building.IsEmpty()) {
        if (ground == TouchedGround())
            part.texts.push_back(TellPlace(ground->Ground().first));
        else
            part.things.clear();
    }
    if (part.things.empty()) return part;  // the view has gone elsewhere
    const auto* const place = dynamic_cast<const WOViewField*>(menu.WorldObject());
    if (place) TellWhoFights(place->OID(), part.title);
    // The menu stays as it was opened, also once the squads are gone from there.
    for (const auto order : {eWorldObjectOrder::ReturnCombat, eWorldObjectOrder::EnterCombat}) {
        const Button* const button = place && !IsHeThere(place->OID()) ? menu.GetOrderButton(order) : nullptr;
        if (button) std::erase_if(part.things, [&](const Thing& thing) { return thing.object == &button->object(); });
    }
    // A friend's base always offers that, though there may be nothing to take part in.
    const Button* const join = menu.GetOrderButton(eWorldObjectOrder::FieldJoinAttack);
    if (join && !Field::FieldTaskContainer().GetActiveLeaderRallyByAttackerID(menu.OwnerObjID()))
        std::erase_if(part.things, [&](const Thing& thing) { return thing.object == &join->object(); });
    const auto* const building = dynamic_cast<const BuildingCVTO*>(menu.WorldObject());
    const Button* const upgrade = menu.GetOrderButton(eWorldObjectOrder::UpgradeBuilding);
    const bool isHighest = building && building->Building() && !building->Building()->GetNextStepQDT();
    for (Thing& thing : part.things) {
        if (isHighest && upgrade && thing.object == &upgrade->object())
            thing.name += " " + Said("(the highest level of all)");
    }
    part.things.push_back({Said("Never mind"), "close the menu",
                           [] {
                               GUIScene::WorldGUIManager()->CloseWorldObjectMenu();
                               return true;
                           },
                           &menu.object()});
    return part;
}

// The marker of a tutorial lies over what it wants touched.
static void NameMarked(const GUI_TutorialCutscene& window, SeenPart& part) {
    const SceneObject* const marked = window.Focused().get();
    if (!marked) return;
    part.texts.push_back(Said("Touch it to go on."));
    const auto* const building = marked->get<BuildingCVTO>();
    std::string name = building ? NameOf(*building) : "";
    for (const Label* const label : marked->getAll<Label>()) {
        if (name.empty()) name = TextOf(*label);
    }
    for (Thing& thing : part.things) {
        if (!name.empty() && thing.object == &window.m_Button_Next_Focus->object()) thing.name = name;
    }
}

static std::string NameIn(WOViewTerritory& view) {  // empty for what isn't there yet
    if (const auto found = User::EmotionContainer().GetData(view.OID())) {
        return Said(found->EmotionType == EnumEmotionType::Bomb ? "A bomb that you can remove"
                                                                : "A deer that you can catch");
    }
    const auto* const plot = dynamic_cast<EmptyTerritoryCVTO*>(&view);
    const auto* const building = dynamic_cast<BuildingCVTO*>(&view);
    const bool isOpen =
        plot && User::DistrictContainer().CheckUnlockBuilding(static_cast<std::uint64_t>(plot->Position.value));
    if (isOpen && plot->IsFree()) return Said("An empty plot");
    if (building && building->buildingKind == eBuildingKind::RESOURCE_STORAGE)
        return building->Model->activeSelf() ? Said("What your fields have brought") : "";
    if (building && building->buildingKind == eBuildingKind::CHINNOK) {
        return MyGuild::GuildSupportAssetContainer().HasToReceive() ? Said("What your guild has sent") : "";
    }
    if (building && building->buildingKind == eBuildingKind::GUILD_GIFT) {
        return MyGuild::Exists() && GuildManager::GetNewMarkCount_Gift() > 0 ? Said("Gifts of your guild") : "";
    }
    if (view.classInfo().name == "SoldierEventCVTO") {
        const auto barrack = User::BuildingContainer().Barrack();
        const auto* const units = findFirst<TerritoryUnitManager>();
        const bool isIdle = barrack && !barrack->ReceiveFlag && units && !units->StandingSoldiers().empty();
        return isIdle ? Said("Your soldiers, who loaf about") : "";
    }
    if (!building || !building->Building()) return {};
    const std::string name = *Format("{0} {1}", NameOf(*building), building->Building()->BuildingLevel);
    const auto tearsDown = [](const UserTimedTaskObj& task) { return task.Acceleration == EnumAcceleration::Destroy; };
    if (const auto task = User::UserTimedTaskManager().First(building->OID(), tearsDown)) {
        const auto left = std::max<std::int64_t>(UserTimedTaskManager::GetRemainedTime(task.get()) / 1000, 0);
        return name + " | " + *Format(Said("torn down in {0}"), Util::TimeSpanSecToDigitalString(left));
    }
    const HUDNoticeInfo& notice = building->ShownNotice();
    if (notice.order == eWorldObjectOrder::AssignOperation)
        return name + " | " + Said("heroes are back with what they have won");
    if (notice.order == eWorldObjectOrder::AssignSupply || notice.order == eWorldObjectOrder::AssignSupplyXmas)
        return name + " | " + Said("a plane has landed");
    if (notice.order == eWorldObjectOrder::HeroHeal) return name + " | " + Said("some heroes are wounded");
    if (building->buildingKind == eBuildingKind::POWCAMP && notice.priority == HUDNoticePriority::Harvesting)
        return name + " | " + Said("prisoners have earned something");
    const auto* const strip = dynamic_cast<const AirStripBuildingObj*>(building->Building().get());
    const double left = strip ? strip->GetSupplyRemainTime() : 0;  // which its board shows
    if (left <= 0) return name;
    return name + " | " +
           *Format(Said("the next plane: {0}"), Util::TimeSpanSecToDigitalString(std::llround(left / 1000)));
}
// What is said there.
static std::string BubbleOver(const ObjID& march) {
    const WorldPlates* const plates = WorldPlates::Instance();
    const auto* const bubble = plates ? plates->FindHUD<GUI_HUDTimedTaskReady>(march) : nullptr;
    return bubble ? TextOf(*bubble->m_lbl_talk) : std::string();
}
// Of soldiers by the barrack, and about them.
static std::string LineByBarrack(const GUIDisplayBase& window) {
    const auto* const soldier = dynamic_cast<const GUI_HUDPuppetTalk*>(&window);
    const auto* const officer = dynamic_cast<const GUI_HUDPuppetTalk2*>(&window);
    const bool isThere = soldier && soldier->OwnerObjID().KIND() == PuppetView::IDOf(eBuildingKind::BARRACK).KIND();
    const std::string line = isThere ? TextOf(*soldier->m_lblTalk) : "";
    if (!line.empty()) return *Format(Said("A soldier: {0}"), line);
    if (!officer || !officer->IsOpend()) return {};
    const std::string shortLine = TextOf(*officer->m_lblOneLineTalk), longLine = TextOf(*officer->m_lblTwoLineTalk);
    const std::string& said = shortLine.empty() ? longLine : shortLine;
    return said.empty() ? "" : *Format(Said("By the barrack: {0}"), said);
}
static std::string ShipWithItsEvents() {
    std::string names;
    for (const LiveEvent& event : ListOfEventPopup()) {
        const std::string name =
            OneLine(Util::Text(event.look == EnumEvent_UIType::Event_ChallengePass ? event.tabType : event.tabTitle));
        if (!name.empty()) names += (names.empty() ? "" : ", ") + name;
    }
    return Said("The ship in the harbour") + (names.empty() ? "" : " | " + names);
}
// The lock over a district that he could free.
static GUI_HUDDistrict* LockOver(WOViewTerritory& view) {
    const ObjID district = view.OID();
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICT(static_cast<std::int64_t>(district.KIND()));
    const bool isNext = district.Category() == EnumCategory::District && row && !row->BattleID.IsEmpty() &&
                        Util::VerifyRequirements(row->Requirement);
    const WorldPlates* const plates = WorldPlates::Instance();
    return isNext && plates ? plates->FindHUD<GUI_HUDDistrict>(&view) : nullptr;
}
static std::vector<GUIDisplayBase*> OpenWindows();
static SeenPart ReadBase() {
    SeenPart part{.about = "base"};
    std::vector<Thing> works;  // touched on the plates over them
    for (WOViewTerritory* const view : WTerritoryObjContainer::All()) {
        const Ref<SceneObject> object = view->object();
        if (const auto* const lock = LockOver(*view)) {
            const auto kind = static_cast<std::int64_t>(view->OID().KIND());
            const std::string name =
                *Format("{0} ({1})", Util::TextFormat("BASE_UI_DISTRICT_DETAIL_DESC_01", kind),
                        OneLine(Util::Text(COMMON_DISTRICT_INFO::Instance().GetDISTRICT(kind)->TitleNameTextKey)));
            part.things.push_back(
                {*Format(Said("{0}, which you can free"), name), std::string(EnumText(EnumCategory::District)),
                 [object, button = Ref<Button>(*lock->m_btnLock)] { return TouchOver(object, button); },
                 &view->object()});
            continue;
        }
        std::string name = NameIn(*view);
        if (name.empty()) continue;
        const Ref<BuildingCVTO> building = dynamic_cast<BuildingCVTO*>(view);
        part.things.push_back({name, building ? std::string(EnumText(building->buildingKind.value)) : "Plot",
                               [object] { return object && Touch(object, Util::GetBuildingFocusPosition(*object)); },
                               &view->object()});
        const WorldPlates* const plates = WorldPlates::Instance();
        const auto* const mark = building && plates ? plates->FindHUD<GUI_HUDNoticeIcon>(view) : nullptr;
        if (mark && mark->LastOrder() == eWorldObjectOrder::GuildHelpRequest) {
            works.push_back({Said("Ask your guild for help:") + " " + NameOf(*building), "GuildHelpRequest",
                             [object, button = Ref<Button>(*mark->m_btnAction)] { return TouchOver(object, button); },
                             &view->object()});
        }
        const auto makes = [](const UserTimedTaskObj& task) {
            return task.AccelerationOfProduct() || task.Acceleration == EnumAcceleration::Repair;
        };
        if (!building || !User::UserTimedTaskManager().First(building->OID(), makes)) continue;
        const auto speedUp = [building] {
            if (building) building->OnOrder(eWorldObjectOrder::InternalWorkAcceleration);
            return building != nullptr;
        };
        works.push_back({Said("Speed up:") + " " + NameOf(*building), "Speed up", speedUp, &view->object()});
    }
    if (part.things.empty()) return part;
    for (const GUIDisplayBase* const window : OpenWindows()) {
        const auto* const notice = dynamic_cast<const GUI_HUDNoticePuppetIcon*>(window);
        if (!notice || !notice->WorldObject() || notice->WorldObject()->object().name != "territory_prop_cruise_01")
            continue;
        const auto ask = [button = Ref<Button>(*notice->m_btnAction), ship = Ref(notice->WorldObject()->object())] {
            if (!TouchOver(ship, button)) return false;
            if (WorldPlates* const plates = WorldPlates::Instance())
                plates->CloseTerritoryObjectMenu();  // which hides it
            return true;
        };
        part.things.push_back(
            {ShipWithItsEvents(), std::string(EnumText(eBuildingKind::HARBOR)), ask, &notice->object()});
    }
    part.things.insert(part.things.end(), works.begin(), works.end());
    const SceneObject* const scene = part.things.front().object;
    part.things.push_back({Said("To the field map"), "To the field", [] { return Util::ToField(), true; }, scene});
    // Our own game server begins a small battle for any march, also for one that never left.
    const auto fight = [] { return SendHandle::SendGS_BATTLE_ENTER_REQ(ObjID(EnumCategory::FieldTask, 0, 1), false); };
    part.things.push_back({Said("A practice fight"), "Fight", fight, scene});
    return part;
}

// The nearest cell that fits, ring by ring.
static std::optional<FieldCell> Nearest(const FieldCell& wanted, int farthest, const auto& fits) {
    for (int ring = 0; ring <= farthest; ++ring) {
        for (int x = -ring; x <= ring; ++x) {
            const int step = std::abs(x) == ring ? 1 : 2 * ring;  // only its first and last columns are full
            for (int y = -ring; y <= ring; y += step) {
                if (const FieldCell cell{wanted.x + x, wanted.y + y}; fits(cell)) return cell;
            }
        }
    }
    return std::nullopt;
}

// What he moves or builds there takes this cell and the ones before it, and the windows count to the first of them.
struct FreeGround {
    FieldCell middle;
    enum { Elsewhere, BesideView, InView } place = Elsewhere;
    FieldCell First() const { return {middle.x - 1, middle.y - 1}; }
};
// Near the base, where a finger hits nothing else: what a guild builds is large, and so are cities with their towers.
// Or where he looks, unless something stands there; he only passes by while the view follows a march.
static FreeGround FindFreeGround(const FieldCell& base, const FieldCell& last, bool seesOther) {
    static constexpr FieldCell kWays[] = {{4, -4}, {1, 8}, {0, 12}};
    const Vec3 view = GameCameraController::CamGroundPosition();
    const bool seesLast = std::hypot(view.x - last.x, view.z - last.y) < 1;  // it stays where it is
    if (const WOFViewCellCluster* const ground = TouchedGround()) {
        const FieldCell first = ground->Ground().first;
        return {{first.x + 1, first.y + 1}, FreeGround::InView};
    }
    static constexpr EnumCategory kLarge[] = {EnumCategory::GuildBuilding, EnumCategory::City, EnumCategory::CityTower};
    const auto isFree = [&](const FieldCell& place) {
        return std::ranges::none_of(Field::FieldObjectContainer().Repository(), [&](const auto& known) {
            const FieldCell cell = known.second->Cell();
            const double room = std::ranges::count(kLarge, known.first.Category()) > 0 ? 8 : 3;
            return std::hypot(cell.x - place.x, cell.y - place.y) < room;
        });
    };
    constexpr int kAtHome = 6, kNear = 15;
    const bool isAway = std::hypot(view.x - base.x, view.z - base.y) > kAtHome;
    if (isAway && !seesOther && GameCameraController::TroopObjID.IsEmpty()) {
        const FieldCell wanted =
            seesLast ? last : FieldCell{static_cast<int>(view.x) + 1, static_cast<int>(view.z) + 1};
        if (const auto place = Nearest(wanted, kNear, isFree))
            return {*place, *place == wanted ? FreeGround::InView : FreeGround::BesideView};
    }
    for (const FieldCell& way : kWays) {
        const FieldCell place{base.x + way.x, base.y + way.y};
        if (isFree(place)) return {place, seesLast && place == last ? FreeGround::InView : FreeGround::Elsewhere};
    }
    return {Nearest(base, kNear, isFree).value_or(FieldCell{base.x + kWays[0].x, base.y + kWays[0].y})};
}

// As near to there as it can stand: an outpost may have taken the ground.
static bool PlaceNear(const WOFViewCellCluster::Plan& plan, const FieldCell& wanted) {
    constexpr int kFarthest = 8;
    const auto fits = [&](const FieldCell& cell) {
        WOFViewCellCluster::Create(plan, cell);
        const auto* const planned = WOFViewCellCluster::Current();
        return planned && !planned->IsCellOverlap();
    };
    if (!Nearest(wanted, kFarthest, fits)) WOFViewCellCluster::Create(plan, wanted);
    return true;
}

// From far away he sees signs alone, of which he may switch off some. Cities have plates, too.
static bool IsHidden(const ObjID& place) {
    const auto* const sign = dynamic_cast<const WOFViewIcon*>(WorldObjectManager::FindWorldObject(place));
    return sign && place.Category() != EnumCategory::City && !sign->icon->object().active();
}

static SeenPart ReadField() {
    SeenPart part{.about = "map"};
    const FieldCell base{User::Instance().PosX, User::Instance().PosY};
    FieldRoot* const field = FieldRoot::Instance();
    if (!field) return part;
    const Vec3 view = GameCameraController::CamGroundPosition();
    const bool isNear = SeamlessManager::ShowsModels();
    const std::string looked = ", " + Said(isNear ? "you look at it" : "you look at it from far away");
    std::vector<Thing> rallies;  // touched on the marks over where they gather
    const std::string wanted = NeedsOutpost() ? " | " + Said("for your mission") : "";
    bool hasOutpost = false, seesOther = false;
    const auto isInMiddle = [&](const FieldCell& cell) {  // found, say
        return std::hypot(view.x - cell.x - 0.5f, view.z - cell.y - 0.5f) < 1;
    };
    for (const auto& object : PlacesByDistance(base)) {
        const ObjID& id = object->MyObjID;
        if (!object->IsCreateWorldObject() || IsHidden(id)) continue;
        const FieldCell cell = object->Cell();
        const int far = Kilometres(base, cell);
        seesOther |= isInMiddle(cell);
        const std::string look = isInMiddle(cell) ? looked : "";
        std::string name = far > 0 ? *Format("{0} ({1} km{2})", NameOnField(id), far, look)
                                   : *Format("{0} ({1})", Said("Your base"), PositionOf(cell));
        Append(name, BubbleOver(id), " | ");
        if (IsHunted(id)) Append(name, Said("for your mission"), " | ");
        TellWhoFights(id, name);
        const auto outpost = Field::FieldObjectContainer().GetData<FODIsleOutpost>(id);
        if (outpost && outpost->Status == EnumOutpostStatus::None)  // till then it takes no touch
            Append(name, Said("stands once your squads are there"), " | ");
        if (outpost && Field::FieldObjectContainer().IsMyFieldObject(id)) name += wanted, hasOutpost = true;
        part.things.push_back({std::move(name), EnumText(id.Category()) + " " + std::to_string(id.DatabaseID()),
                               [it = Ref<FieldRoot>(field), cell, id] {  // in the middle of its cell
                                   return it && Touch(it->object(), {cell.x + 0.5f, 0, cell.y + 0.5f}, id);
                               },
                               &field->object()});
        const auto rally = Field::FieldTaskContainer().GetActiveLeaderRallyByAttackerID(id);
        if (!rally || !rally->IsShowRallyHeadupUI()) continue;
        const auto join = [start = id] { return FieldOrders::Give(eWorldObjectOrder::FieldJoinAttack, start), true; };
        rallies.push_back({*Format(Said("Joint attack on {0}"), NameOnField(rally->DefenderID)), "Joint attack", join,
                           &field->object()});
    }
    for (const auto& [id, pawn] : User::PrivatePawnContainer().Repository()) {  // enemies for him alone
        const FieldCell cell{pawn->PosX, pawn->PosY};
        seesOther |= isInMiddle(cell);
        part.things.push_back({*Format("{0} ({1} km)", NameOnField(id), Kilometres(base, cell)),
                               "Enemy " + std::to_string(id.KIND()),
                               [it = Ref<FieldRoot>(field), cell] {
                                   return it && Touch(it->object(), {cell.x + 0.5f, 0, cell.y + 0.5f});
                               },
                               &field->object()});
    }
    part.things.insert(part.things.end(), rallies.begin(), rallies.end());
    for (const GUIDisplayBase* const window : OpenWindows()) {  // a mark over it
        const auto* const notice = dynamic_cast<const GUI_HUDNoticeIcon*>(window);
        if (!notice || !notice->WorldObject() || notice->LastOrder() != eWorldObjectOrder::GemMineHarvest) continue;
        const auto harvest = [button = Ref<Button>(*notice->m_btnAction), mine = Ref(notice->WorldObject()->object())] {
            return TouchOver(mine, button);
        };
        part.things.push_back(
            {Said("Take the gems out of your guild's mine"), "GemMineHarvest", harvest, &notice->object()});
    }
    static FieldCell s_free;  // what he was offered last
    const FreeGround free = FindFreeGround(base, s_free, seesOther);
    s_free = free.middle;
    const Ref<SceneObject> ground = field->object();
    const std::string look = free.place == FreeGround::InView       ? looked
                             : free.place == FreeGround::BesideView ? ", " + Said("close to where you look")
                                                                    : "";
    part.things.push_back({*Format("{0} ({1} km, {2}{3}){4}", Said("Free ground"), Kilometres(base, free.First()),
                                   PositionOf(free.First()), look, hasOutpost ? "" : wanted),
                           "Free ground",
                           [=] {
                               return Touch(ground, {free.middle.x + 0.5f, 0, free.middle.y + 0.5f});
                           },
                           &field->object()});
    const FieldCell beside{base.x + 4, base.y - 4};  // on the land of his guild
    // What is to be built begins where he stands; with a finger he would draw it away.
    const WOFViewCellCluster* const planned = WOFViewCellCluster::Current();
    if (planned && !planned->CurrentPlan().building.IsEmpty()) {
        const std::string_view rest =
            planned->IsCellOverlap() ? "it can't be built where it is" : "it can be built where it is";
        part.things.push_back({Said("Place it on free ground") + Mark(rest), "Place it",
                               [beside, plan = planned->CurrentPlan()] { return PlaceNear(plan, beside); },
                               &field->object()});
    }
    constexpr auto kHeadquarters = EnumGuildBuildingKind::Headquarters;
    if (MyGuild::Exists() && GuildManager::CanBuildBuilding(kHeadquarters).reason == GuildManager::FailedReason::NONE) {
        part.things.push_back({Said("Place a headquarters"), "Place a headquarters",
                               [beside] {
                                   const ObjID building(EnumCategory::GuildBuilding, kHeadquarters);
                                   return PlaceNear({WOFViewCellCluster::BUILD, building, 1}, beside);
                               },
                               &field->object()});
    }
    constexpr float kZoomFar = 100;  // from where he sees all that is near his base, by its icons
    const std::string_view zoomed = isNear ? "See it from far away" : "See it from nearby";
    part.things.push_back({Said(zoomed), std::string(zoomed),
                           [zoom = isNear ? kZoomFar : SeamlessManager::ZoomNear] {
                               return GameCameraController::SetTargetZoom(zoom), true;
                           },
                           &field->object()});
    part.things.push_back({Said("Back home"), "Back home", [] { return Util::BackHome(), true; }, &field->object()});
    return part;
}

// A mission may have led him to a district that he could free, which only the view tells.
static SeenPart ReadLockInView(const SeenPart& base) {
    constexpr float kNear = 1;
    SeenPart lock{.about = "orders"};
    const Vec3 view = GameCameraController::GetTargetPos();
    for (const Thing& thing : base.things) {
        if (thing.ownName != EnumText(EnumCategory::District)) continue;
        const Vec3 place = Util::GetCalculatedFocusPosition(Util::GetBuildingFocusPosition(*thing.object));
        if (std::hypot(place.x - view.x, place.z - view.z) < kNear) lock.things.push_back(thing);
    }
    return lock;
}

// Behind the main screen: the menu of what was touched, and what else there is.
static void AddWorld(Seen& seen) {
    if (!StageManager::IsInGame() || !StageManager::IsUpdateState()) return;  // the title or a cover lies above it
    const bool isOnField = StageManager::IsCurrentStage(StageType::StageField);
    const std::string_view who =
        RuntimeData::IsInAwayServer() ? "{0}, level {1}, on server {3}: {2}" : "{0}, level {1}: {2}";
    std::vector<SeenPart> parts{{.about = isOnField ? "field" : "home",
                                 .title = *Format(Said(who), OneLine(User::UserName()), User::UserLevel(),
                                                  Possessions(), RuntimeData::CurrServerID())}};
    const WorldGUIManager* const plates = GUIScene::WorldGUIManager();
    if (const auto* const menu = plates ? plates->FindOpenedDisplay<GUI_HUDObjectMenu>() : nullptr) {
        SeenPart orders = ReadMenu(*menu);
        const auto* const plate = plates->FindOpenedDisplay<GUI_HUDFieldObjectSelection>();
        if (plate && !orders.things.empty() && plate->m_btnShortCut->object().active()) {
            const auto remember = [button = Ref<Button>(plate->m_btnShortCut)] { return button && tap(*button); };
            orders.things.insert(orders.things.end() - 1, {Said("Remember the place"), "m_btnShortCut", remember,
                                                           &plate->m_btnShortCut->object()});
        }
        if (!orders.things.empty()) parts.push_back(std::move(orders));
    }
    parts.push_back(isOnField ? ReadField() : ReadBase());
    SeenPart lock = isOnField ? SeenPart() : ReadLockInView(parts.back());
    if (!lock.things.empty() && parts.size() == 2) parts.push_back(std::move(lock));
    seen.parts.insert(seen.parts.begin(), std::make_move_iterator(parts.begin()), std::make_move_iterator(parts.end()));
}

// Which mails he has chosen, or which equipment he wants to see.
static void TellTicks(SeenPart& part) {
    const auto tell = [](Thing& thing) {
        for (const char* const tick : {"sprCheckMark", "spr_allSelectCheck", "check"}) {
            const SceneObject* const mark = thing.object ? thing.object->child(tick) : nullptr;
            if (mark) thing.name += Mark(mark->active() ? "chosen" : "not chosen");
        }
    };
    for (SeenRow& row : part.rows) std::ranges::for_each(row.things, tell);
    std::ranges::for_each(part.things, tell);
    const auto isLeftOut = [](const SeenRow& row) {
        return std::ranges::any_of(row.things,
                                   [](const Thing& thing) { return thing.name.ends_with(Mark("not chosen")); });
    };
    const std::string all = Said("Choose all") + Mark("chosen");  // also when he has made exceptions
    for (Thing& thing : part.things) {
        if (thing.name == all && std::ranges::any_of(part.rows, isLeftOut))
            thing.name = Said("Choose all") + Mark("chosen, but for some");
    }
}

// Among his own rooms, what he writes goes nowhere until he has chosen one.
static void TellNoRoom(SeenPart& part) {
    const ChatUIHelper& chat = ChatUIHelper::Instance();
    if (chat.CurrTab() != ChatTab::PERSONAL || chat.GetCurrentRoom() || chat.CurrRoomID == ChatUIHelper::kRoomToCome)
        return;
    part.title = Said("Your own rooms");
    part.texts = {Said("To write, choose one of them, or start a new chat.")};
    std::erase_if(part.things, [](const Thing& thing) {
        return thing.object && (thing.object->get<Input>() || thing.ownName == "btn_EmojiMenu");
    });
}

// All that is open

static std::vector<GUIDisplayBase*> OpenWindows() {  // the topmost first
    std::vector<GUIDisplayBase*> windows;
    if (const GUIScene* const scene = GUIScene::Instance()) windows = scene->Displays();
    std::erase_if(windows, [](const GUIDisplayBase* window) { return !window->IsOpened(); });
    std::ranges::sort(windows, std::greater(), [](const GUIDisplayBase* window) {
        return std::pair(window->CurrentDisplayPanelDepth(), window->InstanceID());
    });
    return windows;
}
static SeenPart ReadAlert() {
    const Alert& alert = device().alerts.back();
    SeenPart part{
        .about = "phone", .title = OneLine(alert.title), .window = -1, .texts = {InOwnWriting(OneLine(alert.message))}};
    for (const Alert::Button& button : alert.buttons) {
        part.things.push_back({OneLine(button.text), button.text, [text = button.text] { return clickAlert(text); }});
    }
    return part;
}
// Of several tabs all but the chosen one look disabled.
static void TellChosenTabs(SeenPart& part) {
    const auto tabOf = [](const Thing& thing) -> const UIButtonEx* {
        const auto* const button = thing.object->get<UIButtonEx>();
        const std::string& name = thing.object->name;
        const bool isNumbered = !name.empty() && std::isdigit(static_cast<unsigned char>(name.back()));
        return isNumbered && button && button->allowOnClickEventWhenDisabled ? button : nullptr;
    };
    const auto group = [](const Thing& thing) { return thing.object->name.substr(0, thing.object->name.size() - 1); };
    for (Thing& thing : part.things) {
        const auto* const tab = tabOf(thing);
        const auto isOther = [&](const Thing& other) {
            const auto* const button = tabOf(other);
            return button && !button->isEnabled() && group(other) == group(thing);
        };
        const bool isTold = thing.name.ends_with(Mark("chosen"));
        if (tab && !isTold && tab->isEnabled() && std::ranges::any_of(part.things, isOther))
            thing.name += Mark("chosen");
    }
}
// A picture lies over what only the pass brings.
static void TellLocked(const GUIDisplayBase& window, SeenPart& part) {
    for (const SeasonMissionRow* const mission : window.object().getAll<SeasonMissionRow>()) {
        if (!mission->LinkedWithItem() || !mission->GetItemData()->isLocked) continue;
        for (SeenRow& row : part.rows) {
            for (Thing& thing : row.things) {
                if (thing.object == &mission->btn_receive->object()) thing.name += " " + Said("(opens with the pass)");
            }
        }
    }
}
// Of a pass; it lies beside the list.
static bool IsOfNextReward(const Thing& thing) {
    const SceneObject* above = thing.object;
    const auto isOne = [](const std::string& name) {
        return name.starts_with("nextTarget") || name.starts_with("m_ListItemBigReward") ||
               name.starts_with("Slot_NextTarget");
    };
    while (above && !isOne(above->name)) above = above->parent();
    return above != nullptr;
}
// Its tier is in the list, too, where he takes it and which marks what he has had.
static void NameNextReward(SeenPart& part, const UISheet& tiers, const Label& label, const SceneObject& slotForAll) {
    const auto rows = tiers.GetAllItemDatas<PassTierState>();
    const auto tier = std::ranges::find(rows, std::string(label.text), &PassTierState::label);
    std::erase_if(part.things, [&](const Thing& thing) {
        if (!IsOfNextReward(thing) || tier == rows.end()) return false;
        const bool isForAll = IsWithin(*thing.object, slotForAll);
        const AchievementRewardState state = isForAll ? (*tier)->state : (*tier)->premiumState;
        const bool waits = state == AchievementRewardState::Completed && (isForAll || (*tier)->isBought);
        return waits || state == AchievementRewardState::Finished;
    });
    for (Thing& thing : part.things) {
        if (!IsOfNextReward(thing)) continue;
        const bool isForAll = IsWithin(*thing.object, slotForAll);
        thing.name = Said(isForAll ? "The big reward:" : "The big reward with the pass:") + " " + thing.name;
    }
}
// They leave room for what lies below them.
static bool LiesBeside(const GUIDisplayBase& window) {
    constexpr std::string_view kBeside[] = {"GUI_AccelIcon", "GUI_FieldDirectionIndicator", "GUI_FieldMapMenu",
                                            "GUI_SearchButtonWindow"};
    return std::ranges::find(kBeside, window.classInfo().name) != std::end(kBeside) ||
           (dynamic_cast<const DebugWindow*>(&window) && !window.DisplayBlocker());
}

void GoBack() {
    if (!device().alerts.empty()) return void(clickAlert(device().alerts.back().buttons.back().text));
    Util::CloseToolTip();
    const std::vector<GUIDisplayBase*> windows = OpenWindows();
    const auto* const drawn = windows.empty() ? nullptr : dynamic_cast<const GUI_GachaResultWindow*>(windows.front());
    if (drawn && drawn->btn_OK->object().active()) return drawn->btn_OK->click();  // the key would show all first
    keyPressed(Key::Escape);
}
// Some popups have no button that closes them, only the phone's own.
static void AddBack(const GUIDisplayBase& window, SeenPart& part) {
    const auto* const popup = dynamic_cast<const PopupDisplay*>(&window);
    if (!popup || !popup->UseAnyKeyInput() || GameFlow::IsInTutorial()) return;
    const auto escape = [it = Ref<const GUIDisplayBase>(window)] {  // some close by themselves before he touches it
        const bool isThere = it && it->IsOpened();
        if (isThere) GoBack();
        return isThere;
    };
    if (const auto* const question = dynamic_cast<const MessageBoxDisplay*>(popup)) {  // its buttons are the answers
        const auto& answers = question->Message().buttonTitles;
        const bool begins =  // another commander; the title is that of a button
            answers.size() == 1 && answers.front() == Util::Text("COMMON_SERVER_CHANGE_PRODUCE");
        if (begins) part.title = Said("A new commander");
        const bool isAnyYes =  // whichever button he touches
            begins || question->Message().guiID == MessageBox::GUIID_CHECKBOX ||
            (answers.size() == 1 && answers.front() == Util::Text("COMMON_UI_BUTTON_ITEM_USE")) ||
            (answers.size() == 1 && answers.front() == Util::Text("COMMON_UI_TEXT_008")) ||  // sells it
            question->Message().message == Util::Text("COMMON_LANGUAGE_SELECTION_CONFIRM");
        if (isAnyYes) return part.things.push_back({Said("Back"), "back", escape, &window.object()});
        if (question->Message().messageID != MessageBoxDefine::MSGID_CONFIRMTOLINKORSHUTDOWN) return;
        return part.things.push_back({Said("Play on as a guest"), "back", escape, &window.object()});
    }
    const auto closes = [](const Ref<Button>& button) { return button && button->object().active(); };
    const auto leaves = [](const Thing& thing) { return thing.name == Said("Close") || thing.name == Said("Back"); };
    if (std::ranges::any_of(popup->m_closeButtons, closes) || std::ranges::any_of(part.things, leaves)) return;
    const Ref<const GUI_GachaResultWindow> drawn = dynamic_cast<const GUI_GachaResultWindow*>(popup);
    if (!drawn) return part.things.push_back({Said("Back"), "back", escape, &window.object()});
    if (drawn->btn_OK->object().active()) return;
    const auto showAll = [drawn, escape] { return drawn && (drawn->btn_OK->object().active() || escape()); };
    part.things.push_back({Said("Show all at once"), "showAll", showAll, &window.object()});
}

// Two seconds after a film has begun another window lies above it, with the same button.
static void JoinEnds(SeenPart& part) {
    const Ref<const GUI_VideoBack> film = GUIScene::Instance()->GetDisplay<GUI_VideoBack>();
    if (!film || !film->IsOpened() || part.things.size() != 1) return;
    part.window = film->OpenStamp();
    part.things[0].object = &film->object();
    part.things[0].touch = [film] {
        const auto* const end = GUIScene::Instance()->GetDisplay<GUI_VideoClose>();
        return end && end->IsOpened() ? tap(*end->Button_Close) : film && tap(*film->Button_Close);
    };
}

// Who only looks at a hero has no buttons until he touches anything.
static void AddTouch(const GUIDisplayBase& window, SeenPart& part) {
    if (!part.things.empty() || !part.rows.empty() || !window.UseAnyTouchInput()) return;
    const bool hidesButtons = dynamic_cast<const GUI_BarWindow*>(&window) != nullptr;
    part.things.push_back({Said(hidesButtons ? "Touch the screen: its buttons come back" : "Touch the screen"), "touch",
                           [] {
                               touchDown(0, screenSize() / 2.0f);
                               delayedCall(0.05, [] { touchUp(0); });
                               return true;
                           },
                           &window.object()});
}

// A player sees that a list has nothing in it. Where a window says more than some numbers, and in a battle, the
// list is beside the point.
static void TellEmptyList(const GUIDisplayBase& window, SeenPart& part) {
    const auto isNumber = [](const std::string& text) { return std::isdigit(static_cast<unsigned char>(text.back())); };
    const auto saysNothing = [](const SeenRow& row) { return row.text.empty() && row.things.empty(); };
    if (window.classInfo().name == "GUI_SuppressionOfficerPopup" && std::ranges::all_of(part.rows, saysNothing))
        return part.texts.push_back(Said("There is nobody to choose: fill the places first."));
    const auto* const guild = dynamic_cast<const GUI_GuildInfoWindow*>(&window);
    if (guild && part.rows.empty() && guild->sheetAlliance->object().active())
        return part.texts.push_back(Said("This guild has no allies."));
    if (!part.rows.empty() || !std::ranges::all_of(part.texts, isNumber)) return;
    const std::string_view name = window.classInfo().name;
    constexpr std::string_view kBeside[] = {
        "GUI_BattleBottom",     "GUI_BattleSuppressionBottom", "GUI_HuntReportPopup",       "GUI_GuildWindow",
        "GUI_BattleInfoPopup3", "GUI_GuildRaidPopup",          "GUI_NanoKilledPopup",       "GUI_SniperLvGradePopup",
        "GUI_RankDetailWindow", "GUI_GuildPreferencesWindow",  "GUI_EquipAwakenDirectPopup"};
    const auto isOfTopThree = [](const Thing& thing) {
        return thing.ownName.find("m_TopRanker") != thing.ownName.npos;
    };
    const bool isBarePageOfRanks =
        name == "GUI_RankDetailWindow" && part.texts.empty() && std::ranges::none_of(part.things, isOfTopThree);
    if (std::ranges::count(kBeside, name) > 0 && !isBarePageOfRanks) return;
    const auto isEmpty = [](const UISheet* sheet) { return sheet->ItemCount() == 0; };
    const auto isChosenTab = [](const Thing& thing) {  // unlike the others it is enabled
        const auto* const tab = thing.object->get<UIButtonEx>();
        return tab && tab->allowOnClickEventWhenDisabled && tab->isEnabled();
    };
    const auto tab = std::ranges::find_if(part.things, isChosenTab);
    const auto isPlace = [](const Thing& thing) { return thing.ownName.find("input_xPos") != thing.ownName.npos; };
    if (std::ranges::any_of(part.things, isPlace)) return;  // which he types
    if (name == "GUI_ChronicleWindow") return part.texts.push_back(Said("Nothing has happened on your server yet."));
    if (const auto* const search = dynamic_cast<const GUI_UserSearchPopup*>(&window)) {
        return part.texts.push_back(Said(search->m_goEmpty->active()
                                             ? "No player has this in his name."
                                             : "Whoever has the name that you search stands here."));
    }
    const auto isWritten = [](const Thing& thing) { return thing.ownName.starts_with("write "); };
    if (name == "GUI_GuildInvitePopup" && std::ranges::any_of(part.things, isWritten))
        return part.texts.push_back(Said("Whoever has the name that you search stands here."));
    const bool isBarePage = part.texts.empty() && tab != part.things.end();
    if (!isBarePage && std::ranges::none_of(window.object().getAll<UISheet>(), isEmpty)) return;
    if (name == "GUI_OfficerSelectionPopup") return part.texts.push_back(Said("Nobody else can go now."));
    if (name == "GUI_PointPurchasePopup") return part.texts.push_back(Said("These points reach no reward yet."));
    if (name == "GUI_CityWindow" && !RuntimeData::IsInInvasionServer())
        return part.texts.push_back(
            Said("Your guild holds no city now. One that it has taken stands here once the siege is over."));
    part.texts.push_back((tab == part.things.end() ? "" : tab->name + ": ") + Said("The list is empty"));
}

// The client greys it without a word.
static void TellWhenSaved(SeenPart& part) {
    for (std::string& name : part.grey) {
        const bool isOfSquad = name == Said("Save the changes (the next march fills the squad again)") ||
                               name == Said("Save for this march");
        if (isOfSquad) name = Said("Save (only what you change yourself, while the hero is well and at home)");
    }
}

static void TellGrade(const GUIDisplayBase& window, SeenPart& part) {
    const auto isLit = [](const Sprite* star) {
        return star->isVisible() && star->object().name.starts_with("m_listTierActive");
    };
    MarkGrade(std::ranges::count_if(window.object().getAll<Sprite>(), isLit), part);
}

// The first time that a player sees them they unlock one after the other. Then their levels count up before his eyes.
static bool IsShowingCores(const GUI_HeroCampWindow2& window) {
    const HeroCoreView& cores = window.coreView;
    const CampHero* const chosen = ChosenHero(window);
    const auto hero = chosen ? User::HeroContainer().GetData(chosen->id) : nullptr;
    for (std::size_t i = 0; hero && cores.goThirdCore->active() && i < HeroCoreView::kCores; ++i) {
        const HeroCoreView::Core& core = cores.listThirdCoreValues[i];
        if (!Util::IsCoreOpen(*hero, HeroCoreView::TypeOf(i))) continue;
        const int level = Util::ProgressOf(*hero, HeroCoreView::TypeOf(i)).level;
        if (core.sprLock->active() || core.lblCore->text != std::to_string(level)) return true;
    }
    return false;
}

// A socket that his improvements have opened stays locked for a moment.
static bool UnlocksSocket(const GUI_UnitProductWindow& factory) {
    for (const SocketSlot& socket : factory.lst_Socket) {
        if (socket.IsUnlocking()) return true;
    }
    return false;
}

// Its two ends are written one beside the other: "Progress: 2", "of 6".
static void JoinProgress(SeenPart& part) {
    const auto begin =
        std::ranges::find_if(part.texts, [](const std::string& text) { return text.starts_with(Said("Progress:")); });
    if (begin == part.texts.end() || begin + 1 == part.texts.end() || !begin[1].starts_with(Said("of") + " ")) return;
    *begin += " " + begin[1];
    part.texts.erase(begin + 1);
}

// What only a play shows.
static void TellOutcome(const GUIDisplayBase& window, SeenPart& part) {
    const auto* const attempt = dynamic_cast<const GUI_UnitReinforceResultPopup*>(&window);
    if (attempt && attempt->HasFailed()) {  // only its pictures tell it
        const auto isGrade = [](const std::string& text) {
            return text.starts_with(Said("Before:")) || text.starts_with(Said("Now:"));
        };
        std::erase_if(part.texts, isGrade);
        part.texts.insert(part.texts.begin(), Said("It has failed, and nothing is better than before."));
    }
    const auto* const awakening = dynamic_cast<const GUI_EquipAwakenDirectPopup*>(&window);
    const std::string play = awakening ? awakening->m_aniEffectMain->state().name : "";
    const auto tellStars = [&](const ClearGradeStars& grade) {
        const auto stars = std::ranges::count_if(grade->go_Grades, [](const auto& star) { return star->active(); });
        part.texts.insert(part.texts.begin(), grade->go_GradeRoot->active()
                                                  ? *Format(Said("You have won, with {0} of 3 stars"), stars)
                                                  : Said("You have lost"));
        const bool hasAdvice = stars < std::ssize(grade->go_Grades);
        std::erase_if(part.things,
                      [&](const Thing& thing) { return !hasAdvice && thing.object->name == "btn_GradeRoot"; });
    };
    if (const auto* const fight = dynamic_cast<const GUI_SuppressionBattleResult*>(&window)) {
        tellStars(fight->ClearGrade);
        if (fight->sheet_Reward->ItemCount() == 0) std::erase(part.texts, OneLine(fight->lbl_Reward->text));
        const auto* const stage = ExploreStage::StageRow();
        if (stage && stage->Type == EnumExploreBattleType::ExploreMonster)  // a hideout has no other stages
            part.title.erase(0, part.title.find(' ') + 1);
    }
    const auto* const arena = dynamic_cast<const GUI_GlobalPvpBattleResult*>(&window);
    if (arena && arena->ClearGrade->go_GradeRoot->active()) tellStars(arena->ClearGrade);
    if (const auto* const past = dynamic_cast<const GUI_GlobalPvpBattleLog*>(&window)) {
        if (past->ClearGrade->go_GradeRoot->active()) tellStars(past->ClearGrade);
        std::erase_if(part.things, [&](const Thing& thing) {  // what each has won stands beside his points, too
            return IsWithin(*thing.object, past->AttackerPVPUser.object()) ||
                   IsWithin(*thing.object, past->DefenderPVPUser.object());
        });
    }
    if (const auto* const fight = dynamic_cast<const GUI_BattleResult*>(&window)) {
        const bool hasWon = fight->goWin->active();
        part.title = Said(hasWon ? "You have won" : "You have lost");
        // Who has lost is told what to do better without asking, and who did all has nothing to hear.
        const bool hasAdvice = hasWon && !fight->grade->lbl_ToolTip->text.empty() &&
                               std::ranges::any_of(fight->grade->go_Grades, [](auto& star) { return !star->active(); });
        std::erase_if(part.things,
                      [&](const Thing& thing) { return !hasAdvice && thing.object->name == "btn_GradeRoot"; });
        if (hasWon && fight->go_ForgottenScore->lbl_ForgottenScoreValue->object().active())
            part.texts.push_back(Said("The more health your soldiers keep, the higher the score."));
    }
    if (dynamic_cast<const GUI_NanoKilledPopup*>(&window)) {
        const bool isInTime = MachineGunViewManager::SecondsLeft() > 0;
        part.texts.insert(part.texts.begin(), Said(isInTime ? "You have hit them all" : "Your time is up"));
    }
    const std::int64_t kLast = COMMON_MISSION_GROUP_INFO::CHAPTER_MISSION_FINAL_KIND;
    const auto* const chapter = dynamic_cast<const GUI_ChapterMissionCompletedPopup*>(&window);
    if (chapter && chapter->m_lbl_Cahpter->text == std::to_string(kLast))
        part.texts.push_back(
            Said("That was the last chapter for now. You came to an empty place, and today the whole land knows your "
                 "town. \"All missions\" has new ones each day, and the arena, the great war and your guild go on."));
    if (awakening && !play.ends_with("fail"))  // only a failure brings it on
        std::erase_if(part.texts, [](const std::string& text) { return text.starts_with(Said("Progress:")); });
    if (play.ends_with("success")) part.texts.insert(part.texts.begin(), Said("It has awakened"));
    if (play.ends_with("fail"))
        part.texts.insert(part.texts.begin(), Said("It didn't awaken this time, but it has come closer"));
}

// How many, where there is only a slider: he types where it shall go.
static CountSelector& CountIn(auto& window) {
    return window.count;
}
static CountSelector& CountIn(GUI_HeroCampWindow2& heroes) {  // levels of what one of them wears
    return heroes.equipment.panel->levels;
}
template <class Window>
static void AddSlider(SeenPart& part) {
    const Ref<Window> window = GUIScene::Instance()->GetDisplay<Window>();
    const auto more = std::ranges::find_if(
        part.things, [](const Thing& thing) { return thing.name == Said("More") || thing.name == Said("One more"); });
    if (!window || more == part.things.end() || CountIn(*window).Most() <= 2) return;
    const auto slide = [window](std::optional<std::int64_t> typed) -> std::optional<std::int64_t> {
        if (!window || !window->IsOpened()) return std::nullopt;
        if (typed) CountIn(*window).Select(*typed);
        return CountIn(*window).Count();
    };
    const std::string name =
        *Format(Said("Write {0}"), Said("how many")) + ": " + std::to_string(CountIn(*window).Count());
    part.things.insert(more + 1, {name, "count", [window] { return bool(window); }, more->object, false, slide});
}

// To have something at once, gold makes up only for the time and for what he lacks: the rest is paid, too.
static std::string PaidBesideGold(const GUIDisplayBase* window) {
    std::string paid;
    const auto add = [&](const ObjID& id, std::int64_t price) {
        const bool isResource = id.Category() == EnumCategory::Resource;
        const auto kind = static_cast<EnumResourcePoint>(id.KIND());
        const std::int64_t taken = isResource ? std::min(price, User::ResourcePointContainer().GetAmount(kind)) : price;
        if (taken > 0) Append(paid, OneLine(Util::GetNameFrom(id)) + " " + Util::WholeAmount(taken), ", ");
    };
    const auto addAll = [&](const NeedSheet& needs) {
        for (const Need* const need : needs.sheet->GetAllItemDatas<Need>()) {
            if (need->isCost) add(need->id, need->needed);
        }
    };
    if (const auto* const building = dynamic_cast<const GUI_BuildingUpgradeWindow*>(window)) {
        using Requirement = GUI_BuildingUpgradeWindow::Requirement;
        for (const auto* const row : building->m_sheetRequirements->GetAllItemDatas<Requirement>())
            add(row->id, row->price);
    } else if (const auto* const research = dynamic_cast<const GUI_TacticsLaboratoryInfoPopup*>(window)) {
        addAll(research->needs);
    } else if (const auto* const factory = dynamic_cast<const GUI_UnitProductWindow*>(window)) {
        if (factory->lblProductRecuitTime->object().active()) addAll(factory->needs);  // else they are paid
    }
    return paid;
}
static void TellWholePrice(const GUIDisplayBase& window, const Button& atOnce, SeenPart& part) {
    const std::string paid = PaidBesideGold(&window);
    const auto button = std::ranges::find(part.things, &atOnce.object(), &Thing::object);
    constexpr std::string_view kDigits = "0123456789";
    const auto hasPrice = [&](const std::string& name) { return name.find_first_of(kDigits) != name.npos; };
    const auto grey = std::ranges::find_if(part.grey, [&](const std::string& name) {  // not "Train (it takes 00:20)"
        return hasPrice(name) && name.find('(') == name.npos;
    });
    std::string* const name = button != part.things.end() ? &button->name : grey != part.grey.end() ? &*grey : nullptr;
    if (paid.empty() || !name || !hasPrice(*name)) return;
    const std::size_t end = name->find_last_of(kDigits);  // of the gold
    const std::size_t before = name->find_last_not_of("0123456789,.", end);
    name->insert(before + 1, *Format(Said("{0} and"), paid) + " ");
}
static void TellWholePrice(SeenPart& question) {
    if (question.title != OneLine(Util::Text("COMMON_UI_BUTTON_GOLD_BUNDLE_SPEED_UP_TITLE"))) return;
    const GUIScene& scene = *GUIScene::Instance();
    for (const GUIDisplayBase* const asks :
         {static_cast<const GUIDisplayBase*>(scene.GetDisplay<GUI_BuildingUpgradeWindow>()),
          static_cast<const GUIDisplayBase*>(scene.GetDisplay<GUI_UnitProductWindow>())}) {
        const std::string paid = asks && asks->IsOpened() ? PaidBesideGold(asks) : "";
        if (!paid.empty()) return question.texts.push_back(*Format(Said("It takes {0}, too."), paid));
    }
}

static bool IsNews(std::string_view window) {
    return window.find("Toast") != window.npos || window == "GUI_RollingSystemMessageGadget";
}

// Such a window may come while another one lies above it. Once that is gone, the main screen's menus have opened later.
static bool ComesByItself(std::string_view window) {
    constexpr std::string_view kWindows[] = {"GUI_FirstKill",        "GUI_DirectOfficerWindow", "GUI_CommanderRankup",
                                             "GUI_CommanderLevelup", "GUI_HonerLevelupWindow",  "GUI_CommandLVPopup"};
    return std::ranges::count(kWindows, window) > 0;
}

// The hand of a mission's guide. In the base it comes and goes by itself, which would pass for an answer.
static void MarkGuided(Seen& seen) {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const guide = scene ? scene->GetDisplay<GUI_MissionGuide>() : nullptr;
    const MissionGuideStep* const step = MissionGuideManager::CurrentStep();
    if (!guide || !guide->IsOpened() || !guide->FocusRoot->active() || !step) return;
    const SceneObject* const target = step->GetTargetInput(true);
    for (SeenPart& part : seen.parts) {
        if (part.about != "orders" && part.about != "window") continue;
        for (Thing& thing : part.things) {
            if (target && thing.object == target) thing.name += " | " + Said("for your mission");
        }
    }
}

// The guide covers only a part of them, and whoever goes elsewhere from there has read them. They are what he has
// opened.
static void TellCoveredHunts(SeenPart& guide) {
    const auto* const hunts = GUIScene::Instance()->GetDisplay<GUI_HuntReportPopup>();
    if (!hunts || !hunts->IsOpened()) return;
    SeenPart covered = WindowReader().Read(*hunts);
    for (SeenRow& row : covered.rows) {
        for (const Thing& thing : std::exchange(row.things, {})) Append(row.text, thing.name, " | ");
    }
    covered.rows.push_back({guide.title + ":", {}});
    guide.title = std::move(covered.title);
    guide.texts = std::move(covered.texts);
    guide.rows = std::move(covered.rows);
}

// An expedition's fight has most of its buttons above.
static void AddUpperBar(SeenPart& fight) {
    const auto* const bar = GUIScene::Instance()->GetDisplay<GUI_BattleSuppressionTop>();
    if (!bar || !bar->IsOpened()) return;
    for (Thing& thing : WindowReader().Read(*bar).things) fight.things.push_back(std::move(thing));
}

static Seen ReadAll();
Seen LookAround() {
    Seen seen = ReadAll();
    MarkGuided(seen);
    return seen;
}
static const std::reference_wrapper<const std::vector<WindowTeller>> kWindowsBySubject[] = {
    kBaseWindows,  kBattlesWindows, kEventsWindows,   kFieldWindows, kGuildWindows,  kHeroesWindows,
    kItemsWindows, kMailWindows,    kMissionsWindows, kModesWindows, kPlayerWindows, kTroopsWindows};
static Seen ReadAll() {
    Seen seen;
    if (!device().alerts.empty()) return seen.parts.push_back(ReadAlert()), seen;
    seen.isPlaying = Held::Is(Hold::Touches);
    std::string title, purse;  // of the window below its bar
    std::vector<Thing> ofBar;
    for (const GUIDisplayBase* const window : OpenWindows()) {
        const std::string_view name = window->classInfo().name;
        seen.isBlocked |= dynamic_cast<const GUI_WaitingBlockScreen*>(window) != nullptr;
        if (std::string line = LineByBarrack(*window); !line.empty()) seen.posters.push_back(std::move(line));
        if (dynamic_cast<const BillboardDisplay*>(window) || name == "GUI_SniperHeadupWindow") continue;
        if (IsNews(name)) {
            std::string news;
            for (const std::string& text : WindowReader().Read(*window).texts) Append(news, text, " | ");
            if (!news.empty()) (name.find("Toast") != name.npos ? seen.news : seen.posters).push_back(std::move(news));
            continue;
        }
        if (name == "GUI_ToolTip_Character") continue;  // read with the window beside which he stands
        if (name == "GUI_ToolTip_Character_Mini") {     // goes by himself
            std::string line;
            for (const std::string& text : WindowReader().Read(*window).texts) Append(line, text, " | ");
            const auto& portrait = *dynamic_cast<const GUI_ToolTip_Character_Mini&>(*window).speaker.spr_Character;
            const std::string who = Said(PlainWords(portrait.spriteName));
            if (!line.empty()) seen.posters.push_back(who.empty() ? line : who + ": " + line);
            continue;
        }
        if (name.ends_with("ToolTip")) {  // what a touch explains
            const SeenPart tip = WindowReader().Read(*window);
            std::string text = tip.title == Said(PlainWords(name)) ? "" : tip.title;
            for (const std::string& more : tip.texts) Append(text, more, " | ");
            if (!text.empty()) seen.news.push_back(std::move(text));
            continue;
        }
        if (name == "GUI_WindowChattingBar" || name == "GUI_TitleScreen" || name == "GUI_AlertBgScreen") continue;
        if (name.ends_with("Director")) continue;  // where gains fly
        if (name == "GUI_WindowTitleMenuBar") {
            SeenPart bar = ReadTopBar(dynamic_cast<const TopMenuBarBase&>(*window), false);
            title = bar.title;
            purse = Purse(dynamic_cast<const ResourcePointTopMenuBar&>(*window));
            ofBar = std::move(bar.things);
            continue;
        }
        if (name.starts_with("GUI_Main") || LiesBeside(*window)) {
            seen.isMainScreen |= name.starts_with("GUI_Main");
            const auto* const top = dynamic_cast<const GUI_MainTopMenuBar*>(window);
            seen.isTyping |= top && top->m_panelBattlePowerRolling->object().active();  // to another number
            SeenPart part = ReadMainBar(*window);
            // What has just begun to help all players: the button below it tells of it, too, and stays.
            const auto isBubble = [&](const Thing& thing) {
                return top && thing.object == &top->m_btnHotTimeBubble->object();
            };
            for (const Thing& thing : part.things) {
                if (isBubble(thing)) seen.posters.push_back(thing.name);
            }
            std::erase_if(part.things, isBubble);
            seen.isTyping |= std::ranges::count(part.things, Said("What goes on | it opens ..."), &Thing::name) > 0;
            const auto beside = std::ranges::find(seen.parts, part.about, &SeenPart::about);
            if (beside != seen.parts.end()) {
                beside->things.insert(beside->things.end(), part.things.begin(), part.things.end());
            } else if (!part.things.empty()) {
                seen.parts.push_back(std::move(part));
            }
            continue;
        }
        SeenPart part = WindowReader().Read(*window);
        if (name == "GUI_BattleSuppressionBottom") AddUpperBar(part);
        if (ComesByItself(name) && std::exchange(seen.isMainScreen, false))
            std::erase_if(seen.parts, [](const SeenPart& shown) { return shown.about != "window"; });
        if (seen.isMainScreen || (part.things.empty() && part.rows.empty() && ofBar.empty() &&
                                  !window->DisplayBlocker() && !window->UseAnyTouchInput()))
            continue;
        part.about = "window";
        if (dynamic_cast<const MessageBoxDisplay*>(window)) seen.isBlocked = false;  // it comes through
        const bool isTitled = dynamic_cast<const IUseWindowTitleMenuBar*>(window) ||
                              dynamic_cast<const IUseWindowTitleMenuBarBuildingInfo*>(window);
        if (isTitled) {  // else a film, say, runs over the window that has the bar
            if (!title.empty()) part.title = title;
            if (name == "GUI_MarketWindow") purse = Said("You have:") + " " + Possessions();  // all of it pays there
            if (!purse.empty()) part.texts.push_back(purse);
            part.things.insert(part.things.end(), std::make_move_iterator(ofBar.begin()),
                               std::make_move_iterator(ofBar.end()));
        }
        std::ranges::stable_partition(part.things, [](const Thing& thing) {  // offers come and go: numbers stay
            return !thing.object || !thing.object->getAbove<GUI_ToolTip_Character>();
        });
        AddBack(*window, part);
        AddTouch(*window, part);
        const bool isFilm = name.find("_Video") != name.npos;
        if (isFilm) JoinEnds(part);
        const auto* const talk = GUIScene::Instance()->GetDisplay<GUI_VideoTalk>();  // lies below what ends the film
        const bool isTold = talk && talk->IsOpened() && talk->m_go_LabelRoot->active();
        if (isTold && isFilm && name != "GUI_VideoFade") part.texts.push_back(TextOf(*talk->m_lbl_Text));
        TellEmptyList(*window, part);
        if (name == "GUI_AnimationClose")
            part.texts.push_back(Said("A harbour, a runway and a few houses: all of this is yours now."));
        if (name == "GUI_OutpostBuildPopup")
            part.texts.push_back(Said("Squads can start from there, too, and stay there until you call them home."));
        if (name == "GUI_GuildRaidPopup" && part.texts.empty())
            part.texts.push_back(
                Said("A raid calls monsters to the map. Beat them in time, and take the rewards after it."));
        if (name == "GUI_GuildRaidPopup" &&
            GuildManager::CanReceiveInvaderRaidReward() == GuildManager::FailedReason::NONE)
            part.texts.push_back(Said("For the last one \"Take your reward\" stands in the menu."));
        const auto raid = name == "GUI_RallyWaitTimePopup" ? MyGuild::GuildInvaderEventContainer().Raid() : nullptr;
        if (raid && raid->CalcState() == GuildInvaderState::Processing)
            part.texts.push_back(*Format(
                Said("The raid ends in {0}, and its monsters go with it: you start as soon as a friend is there."),
                TimeUntil(raid->EndTime)));
        if (name == "GUI_OfficerSelectionPopup" && !part.rows.empty() &&
            (Windows::IsOpen("GUI_GlobalPvpBattleWindow") || Windows::IsOpen("GUI_GlobalPvpBattleReadyWindow")))
            part.texts.push_back(Said("The arena lends your heroes full squads of the best that you can build."));
        if (name == "GUI_MailBoxWindow" || name == "GUI_EquipFilterPopup") TellTicks(part);
        if (const auto* const step = dynamic_cast<const GUI_SkillEnhanceDetailPopup*>(window)) {
            if (!step->btn_Enhance->isEnabled()) {
                part.texts.push_back(Said("It is done."));
                std::erase_if(part.things,
                              [&](const Thing& thing) { return thing.object == &step->btn_Cancel->object(); });
            }
        }
        if (const auto* const grades = dynamic_cast<const GUI_SniperLvGradePopup*>(window)) {
            if (grades->m_Sheet_Buff->ItemCount() == 0)
                part.texts.push_back(Said("At this grade the hero brings nothing for the rifle."));
        }
        for (const auto& subject : kWindowsBySubject) {
            for (const WindowTeller& tell : subject.get()) tell(*window, part);
        }
        if (name == "GUI_CommanderTacticsWindow") part.texts.push_back(Said("In brackets: points to spend there"));
        if (const auto* const guide = dynamic_cast<const GUI_TutorialCutscene*>(window)) NameMarked(*guide, part);
        const auto goesOn = [](const Thing& thing) { return thing.name == Said("Down the list"); };
        if (const auto* const land = dynamic_cast<const GUI_SectorOpen*>(window)) {
            part.title = OneLine(land->m_lbl_Title->text);
            part.texts = {OneLine(land->m_lbl_Dec->text)};  // without the strip of all districts
        }
        if (name == "GUI_PresentConditionPopup" && std::ranges::any_of(part.things, goesOn) && !part.rows.empty() &&
            part.rows.back().things.empty())
            part.rows.pop_back();          // the heading of what comes next
        if (name == "GUI_CityListWindow")  // its rows lead to the same places
            std::erase_if(part.things,
                          [](const Thing& mark) { return mark.ownName.find("btnCitys") != std::string::npos; });
        if (name == "GUI_ChatPopup") TellNoRoom(part);
        const std::int64_t applications =
            name == "GUI_GuildPreferencesWindow" ? GuildManager::GetNewMarkCount_JoinAllianceApply() : 0;
        for (Thing& thing : part.things) {  // the button that leads here has their mark, too
            if (applications > 0 && thing.ownName.ends_with("btn_Tab5"))
                thing.name += " | " + Said("to do") + ": " + std::to_string(applications);
        }
        for (Thing& thing : part.things) {
            const std::size_t mark = thing.name.find(" | ");
            const bool isTab = thing.ownName.ends_with("btn_Tab0");
            if (name != "GUI_GuildWindow" || mark == thing.name.npos ||
                !(isTab || thing.ownName.ends_with("btn_Building")))
                continue;
            const std::int64_t gifts = GuildManager::GetNewMarkCount_ConstructingUpgrading() +
                                       (isTab ? GuildManager::GetNewMarkCount_Research() : 0);
            thing.name.replace(mark + 3, thing.name.npos,
                               NewsOfGuild(thing.name.substr(thing.name.rfind(' ') + 1), gifts));
        }
        if (const auto* const move = dynamic_cast<const GUI_MoveUserIslePopup*>(window); move && !move->IsReturn())
            part.texts.push_back(TellWayOfBase(move->Target()));
        if (const auto* const move = dynamic_cast<const GUI_GuildMoveUserIslePopup*>(window))
            part.texts.push_back(TellWayOfBase(move->Target()));
        for (Thing& thing : part.things) {  // lights up, and no more
            if (thing.ownName == "btnAutoSkill" || thing.ownName == "btn_autoSkill")
                thing.name += Mark(BattleSkillManager::IsPauseCombatAutoSkill() ? "off" : "on");
            if (thing.ownName == "btn_speed")
                thing.name += *Format(": {0}x", std::lround(LocalData::BattleTimeScale.Value()));
        }
        if (const auto* const step = dynamic_cast<const GUI_BuildingUpgradeWindow*>(window)) {
            TellWholePrice(*step, *step->m_btnCompleteNow, part);
        }
        if (const auto* const research = dynamic_cast<const GUI_TacticsLaboratoryInfoPopup*>(window))
            TellWholePrice(*research, *research->_Button_Left, part);
        if (const auto* const factory = dynamic_cast<const GUI_UnitProductWindow*>(window)) {
            TellWholePrice(*factory, *factory->btnImmediateProduct, part);
        }
        if (dynamic_cast<const GUI_CheckMsgbox*>(window)) TellWholePrice(part);
        if (name == "GUI_UnitProductWindow") AddSlider<GUI_UnitProductWindow>(part);
        if (name == "GUI_TimedTaskAccelerationPopup") AddSlider<GUI_TimedTaskAccelerationPopup>(part);
        if (name == "GUI_CommanderChargePopup") AddSlider<GUI_CommanderChargePopup>(part);
        const auto* const training = dynamic_cast<const GUI_UnitMixPopup*>(window);
        if (name == "GUI_BarWindow") TellGrade(*window, part);
        if (name == "GUI_HeroCampWindow2") {
            AddSlider<GUI_HeroCampWindow2>(part);
            const std::string gained = *Format(Said("The new level brings: {0}"), "");  // it goes by itself
            const auto goes = std::ranges::stable_partition(
                part.texts, [&](const std::string& text) { return !text.starts_with(gained); });
            seen.news.insert(seen.news.end(), goes.begin(), goes.end());
            part.texts.erase(goes.begin(), goes.end());
        }
        if (name == "GUI_EquipmentLaboratoryWindow") {  // greyed, it leads nowhere
            std::erase_if(part.things, [](const Thing& thing) {
                const auto* const button = thing.object->get<Button>();
                return thing.ownName == "m_btnTierPrev" && button && !button->isEnabled();
            });
        }
        const bool isFromMap =
            name == "GUI_SquadDepartureWindow" && StageManager::IsCurrentStage(StageType::StageField);
        if (isFromMap && !HistoryManager::Instance().HasHistory()) {  // not to the window before it
            const auto back = std::ranges::find(part.things, Said("Back"), &Thing::name);
            if (back != part.things.end()) back->name = Said("Back to the map");
        }
        TellWhenSaved(part);
        JoinProgress(part);
        for (std::string& text : part.texts) {  // "0 / MAX"
            const bool isMost = name.find("Honor") != name.npos && text.ends_with(" / " + Util::Text("MAX"));
            if (isMost) text = Said("(the highest level of all: medals bring nothing more)");
        }
        TellOutcome(*window, part);
        TellChosenTabs(part);
        if (name == "GUI_SeasonPassWindow") TellLocked(*window, part);
        if (const auto* const season = dynamic_cast<const GUI_SeasonPassWindow*>(window)) {
            const auto& list = season->pages[GUI_SeasonPassWindow::Rewards].list;
            NameNextReward(part, *list, *season->m_lblNextTargetTier, season->nextTarget.objectAt(0));
        }
        if (const auto* const events = dynamic_cast<const GUI_EventPopup*>(window)) {
            const EventPassPage& pass = *events->ChallengePass;
            NameNextReward(part, *pass.m_SheetRewardItem, *pass.m_lblBigRewardPoint,
                           pass.m_ListItemBigReward.objectAt(0));
        }
        const auto* const newcomer = dynamic_cast<const GUI_NewbiePassPopup*>(window);
        if (newcomer) {
            NameNextReward(part, *newcomer->sheet_Reward, *newcomer->lbl_NextTargetPoint,
                           newcomer->Slot_NextTargetReward.object());
        }
        if (const auto* const commander = dynamic_cast<const GUI_CommanderWindow*>(window)) {
            const auto& portrait = *commander->portrait;  // a tick lies beside the button
            const auto own = std::ranges::find(part.things, &portrait.btn_UseCustom->object(),
                                               [](const Thing& thing) { return thing.object; });
            if (own != part.things.end()) own->name += Mark(portrait.spr_UseCustom->object().active() ? "on" : "off");
            const auto back = std::ranges::find(part.things, Said("Back"), &Thing::name);
            if (commander->portrait.object().active() && back != part.things.end())
                back->name = Said("Close");  // the whole window
        }
        if (name == "GUI_GrowthGuidePopup") TellCoveredHunts(part);
        const auto* const chapter = dynamic_cast<const GUI_ChapterMissionPopup*>(window);
        const auto comes = [](const RewardTileBlock* tile) {
            return tile->LinkedWithItem() && tile->GetItemData()->isHidden;
        };
        const auto fills = [](const GUI_ReplayResult::RankBlock* rank) {
            return rank->LinkedWithItem() && rank->GetItemData()->progress < 1;
        };
        const auto appears = [](const HonorBuffRow* buff) {
            return buff->LinkedWithItem() && !buff->GetItemData()->isRevealed;
        };
        const auto* const honor = dynamic_cast<const GUI_HonerLevelupWindow*>(window);
        const auto* const drawn = dynamic_cast<const GUI_GachaResultWindow*>(window);
        const auto* const heroes = dynamic_cast<const GUI_HeroCampWindow2*>(window);
        seen.isTyping =
            (drawn && !drawn->btn_OK->object().active()) ||
            std::ranges::any_of(window->object().getAll<HonorBuffRow>(), appears) ||
            (heroes && (heroes->rise.IsGrowing() || heroes->equipment.IsTelling() || IsShowingCores(*heroes)));
        const auto* const awakening = dynamic_cast<const GUI_EquipAwakenDirectPopup*>(window);
        const auto* const attempt = dynamic_cast<const GUI_UnitReinforceResultPopup*>(window);
        seen.isTyping |= (attempt && attempt->IsPlaying()) || (chapter && chapter->IsLeaving()) ||
                         (awakening && awakening->IsPlaying() && !awakening->btnSkip->object().active());
        seen.isTyping |= training && training->IsClosing();
        seen.isTyping |= name == "GUI_BoxReward";  // things fly out of it, and it closes
        const auto* const factory = dynamic_cast<const GUI_UnitProductWindow*>(window);
        seen.isTyping |= factory && UnlocksSocket(*factory);
        const auto* const draws = dynamic_cast<const GUI_DirectingGachaWindow*>(window);
        seen.isPlaying |= draws && draws->IsFolded();
        const auto* const season = dynamic_cast<const GUI_SeasonPassWindow*>(window);
        seen.isTyping |=
            (season && season->premiumLock.IsBreaking()) || (newcomer && newcomer->premiumLock.IsBreaking());
        const auto* const box = dynamic_cast<const GUI_BoxOpen*>(window);
        seen.isFilling = (box && !box->btn_Config->object().active()) || (honor && !honor->HasRisen()) ||
                         std::ranges::any_of(window->object().getAll<RewardTileBlock>(), comes) ||
                         std::ranges::any_of(window->object().getAll<GUI_ReplayResult::RankBlock>(), fills);
        seen.isTyping |= seen.isFilling;
        seen.isBlocked |= part.IsEmpty();  // it only covers another
        seen.parts.push_back(std::move(part));
        return seen;
    }
    if (!seen.isMainScreen) return seen;
    std::ranges::stable_sort(seen.parts, {}, [](const SeenPart& bar) {  // whichever came last
        return std::ranges::find(kBars, bar.about, &BarWord::word) - std::begin(kBars);
    });
    AddWorld(seen);
    return seen;
}

}  // namespace game
