/*
 * Leads the player from a mission to the place where its condition can be met: a building at home,
 * a search on the field map, or a window. A call by mission kind goes through Follow, which reads
 * the mission row and prefers the row's own GotoAction to its CompleteCondition. A condition is
 * looked up by its category in the table of FindWay, whose rows hold a handler, a building kind, a
 * window name or a guild window. Several handlers clear the UI history before they leave. Field
 * searches share one selection, which Find stores before it sends the request.
 */
#include "model/missions/MissionWays.h"

#include <algorithm>
#include <variant>

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FIELD_EXPLORE_MONSTER_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "events/ClientEvents.h"
#include "events/jobs/StoryJobs.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/AccelerationPlan.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "model/player/AdHistoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "requests/FunnelLog.h"
#include "requests/Missions.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/NextUpgrade.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/field/GUI_SearchPopup.h"
#include "ui/guild/GUI_GuildSupportWindow.h"
#include "ui/guild/OfferGuild.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/main/MainStatusButtons.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/player/DetailWindows.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/shop/OpenShop.h"
#include "ui/system/GUIMain.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/camera/TerritoryFocus.h"
#include "world/territory/emotions/TerritoryEmotions.h"

namespace game {
using Condition = EnumMissionCategory;

static bool IsAtHome() {
    return GameFlow::IsAt(StageType::StageTerritory);
}
// Empties the UI stack, so that windows opened before the jump do not come back when the player
// steps back from the new place.
static void ForgetWayBack() {
    HistoryManager::Instance().ClearUIStack();
}
static void OpenWindow(std::string_view window) {
    GUIScene::Instance()->OpenDisplay(window);
}

// To the home base

static void ShowBuilding(eBuildingKind kind, const TerritoryFocus& focus) {
    // The history is cleared here once for all callers that pass through ShowBuilding. ToStorage
    // calls ShowAtHome itself and so keeps the history.
    ForgetWayBack();
    Util::ShowAtHome(BuildingContainer::IDOf(kind), focus);
}
// The KIND of the condition is taken directly as an eBuildingKind, so this way fits only
// conditions whose KIND is a building kind.
static void ToBuilding(const ObjID& condition, bool showGuide) {
    ShowBuilding(static_cast<eBuildingKind>(condition.KIND()), {.showGuide = showGuide});
}
static void ToStorage(const ObjID&, bool showGuide) {
    Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::RESOURCE_STORAGE), {.showGuide = showGuide});
}
static void ToMachineGun(const ObjID&, bool showGuide) {
    ShowBuilding(eBuildingKind::MACHINEGUNMODE, {.showHUD = false, .showGuide = showGuide});
}
// The guide appears only if it was asked for and the player comes from elsewhere. With showGuide
// true, a player who is already at home gets false.
static void ToReward(const ObjID& condition, bool showGuide) {
    ShowBuilding(static_cast<eBuildingKind>(condition.KIND()),
                 {.showHUD = false, .showGuide = showGuide && !IsAtHome()});
}
// A new ID is built because the category of the condition names a mission condition, while
// ShowAtHome needs a District. Only the KIND carries over.
static void ToDistrict(const ObjID& condition, bool) {
    ForgetWayBack();
    Util::ShowAtHome(ObjID(EnumCategory::District, condition.KIND()));
}
// Leads to the last district where the building can stand.
static void ToDistrictOfBuilding(const ObjID& condition, bool showGuide) {
    // Compares category and KIND only. Other values in the list entry, such as a count or level,
    // do not matter for the match.
    const auto isIt = [&](const ObjID& building) {
        return building.Category() == EnumCategory::Building && building.KIND() == condition.KIND();
    };
    // Stays 0 if no district lists the building; ToDistrict then receives a District ID with KIND
    // 0.
    std::int64_t last = 0;
    for (const auto& district : COMMON_DISTRICT_INFO::Instance().GetDISTRICT()) {
        // A later match replaces an earlier one, so "last" means last in table order. If the rows
        // with KIND 2 and 5 both list the building and 5 comes later, the result is 5.
        if (std::ranges::any_of(district.ConstructBuilding, isIt)) last = district.KIND;
    }
    ToDistrict(ObjID(EnumCategory::District, last), showGuide);
}
// The building is looked up inside the callback, so the choice is made when GotoHome runs it and
// not at the click. If there is nothing to upgrade, the player just ends up at home.
static void ToNextUpgrade(const ObjID&, bool) {
    ForgetWayBack();
    Util::GotoHome([] {
        if (const auto building = Util::FindUpgradeBuilding()) Util::GotoBuildingView(building->MyObjID, true);
    });
}
static void ToLab(const ObjID& condition, bool showGuide) {
    // The KIND is copied into the callback because the reference to the condition may be gone by
    // the time the lab is reached.
    const auto open = [kind = static_cast<std::int32_t>(condition.KIND())] {
        // KIND 0 asks for no particular research, so the plain lab window is enough.
        if (kind == 0) return OpenWindow("GUI_TacticsLabWindow");
        // The lab window enters the history before the tech tree opens over it, and only if it
        // could be created. Changing the order would change what lies beneath the tree when the
        // player goes back.
        if (GUIScene::Instance()->CreateDisplay("GUI_TacticsLabWindow")) {
            HistoryManager::Instance().Push_History("GUI_TacticsLabWindow", {});
        }
        Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = kind});
        Util::OpenResearch(kind);
    };
    // IsAtHome is evaluated now, before any travel starts, so the HUD is requested only for a
    // player who is already at home.
    Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::LAB), {.showHUD = IsAtHome(), .showGuide = showGuide},
                     open);
}
// The condition is ignored: the target is the aircraft factory whichever tutorial is meant. This
// is the one way here that uses TravelHome and not ShowAtHome.
static void ToTutorial(const ObjID&, bool showGuide) {
    ForgetWayBack();
    Util::TravelHome(BuildingContainer::IDOf(eBuildingKind::AIRCRAFT_FACTORY), {.showGuide = showGuide});
}

// Animals and bombs, which appear in the base now and then
static void ToAnimal(const ObjID&, bool) {
    // The base is asked for an animal only while the player is in it. Being elsewhere and having
    // no animal right now both give null, and both fall back to the POWCAMP building.
    SceneObject* const animal =
        IsAtHome() ? TerritoryEmotionManager::GetEmotionObject(EnumEmotionType::Animal) : nullptr;
    if (!animal) return ShowBuilding(eBuildingKind::POWCAMP, {.showHUD = false});
    ForgetWayBack();
    Util::MoveToTerritoryGameObjectPosition(animal, true);
}
// Unlike ToAnimal, the two failures are kept apart. Away from home the player is led to the
// headquarters; at home without a bomb the view stays where it is and a toast tells that none was
// found.
static void ToBomb(const ObjID&, bool) {
    if (!IsAtHome()) return ShowBuilding(eBuildingKind::HEAD_QUARTER, {.showHUD = false});
    ForgetWayBack();
    if (SceneObject* const bomb = TerritoryEmotionManager::GetEmotionObject(EnumEmotionType::Bomb)) {
        return Util::MoveToTerritoryGameObjectPosition(bomb, true);
    }
    ToastMessage::Show(Util::Text("E_MISSION_TERRITORYBOMB_FIND_NO"));
}

// The task to speed up: one of the wanted kind or, if no kind is wanted, one of the kind that usually takes longest.
static UserTimedTaskManager::Task FindTask(EnumAcceleration wanted) {
    using enum EnumAcceleration;
    // Only these three groups count as a wish. With another value the loop below picks a task by
    // its own order of preference.
    const bool isKnown = wanted == Learn || wanted == Product || wanted == Upgrade;
    UserTimedTaskManager::Task found;
    for (const auto& task : User::UserTimedTaskManager().Of(EnumCategory::Building)) {
        // A task with no time left cannot be sped up, so it must not hide one that is still
        // running.
        if (UserTimedTaskManager::GetRemainedTime(task.get()) <= 0) continue;
        if (isKnown) {
            // The loop does not stop at a match, so with several matching tasks the last one in
            // the list is returned.
            if (UserTimedTaskManager::CanAccelerate(task.get(), wanted)) found = task;
            continue;
        }
        // Tasks can carry finer values, such as Product_Soldier, so the group is compared and not
        // the value itself.
        const EnumAcceleration group = GetAccelerationGroup(task->Acceleration);
        // An upgrade ends the search at once, wherever it stands in the list.
        if (group == Upgrade) return task;
        // Research replaces whatever was found before, while production only fills an empty place.
        // For the tasks Product A, Learn B, Product C the result is B; if an upgrade D follows
        // them, it is D.
        if (group == Learn || (group == Product && !found)) found = task;
    }
    return found;
}
// Finds the task first and then goes home, where the window for speeding it up opens. The result
// may have a kind without a task, but a task found without a wish still supplies its kind.
static void ToAcceleration(const ObjID& condition, bool) {
    using enum EnumAcceleration;
    const auto wanted = static_cast<EnumAcceleration>(condition.KIND());
    const bool isKnown = wanted == Learn || wanted == Product || wanted == Upgrade;
    const auto task = FindTask(wanted);
    // A known wish is kept even if no such task runs: wanted Learn without research gives kind
    // Learn and ID 0. Without a wish and without a task the kind is None, and the player only goes
    // home.
    const EnumAcceleration kind = isKnown ? wanted : task ? GetAccelerationGroup(task->Acceleration) : None;
    // The callback copies the ID and the kind and does not hold the task, which may end during the
    // trip.
    Util::GotoHome([kind, id = task ? task->MyObjID : 0] {
        if (kind != None) Util::GoToUseTimedTaskAccel(kind, id);
    });
}

// To the field map

static bool MayLeave() {
    // Away from home the answer is true without a check. At home the check decides, and callers
    // stop on false without a message of their own.
    return !IsAtHome() || Util::CheckFieldMoveAndShowAlarm();
}
static void ToField(const ObjID&, bool) {
    ForgetWayBack();
    // MayLeave would not do here: it returns true away from home, and then the scene change to the
    // field would start for a player who has already left the base.
    if (!IsAtHome() || !Util::CheckFieldMoveAndShowAlarm()) return;
    SceneChangeManager::PlaySceneChange(SceneChangeManager::ChangeMode::Logo, StageType::StageField);
}
static void Find(RaderSearchContainer::Selection wanted) {
    // A search by category starts from the player's own isle. A selection without a category keeps
    // the startObjID it came with.
    if (wanted.category != EnumCategory::NoneCategory) wanted.startObjID = User::Instance().IsleObjID;
    // The request takes no arguments, so the selection has to be in the container before the
    // request is sent.
    User::RaderSearchContainer().selected = wanted;
    SendHandle::SendGS_USER_FIND_FIELD_OBJECT_REQ();
}
// For these conditions the KIND is the level of the resource field and not its type: KIND 5
// searches for level 5.
static void ToResource(const ObjID& condition, bool) {
    ForgetWayBack();
    if (MayLeave())
        Find({.category = EnumCategory::IsleResource, .level = static_cast<std::int64_t>(condition.KIND())});
}
// Shows the player's march to the monster if the mission asks for that, or else finds the nearest such monster.
static void FollowOrFind(const COMMON_MONSTER_INFO::tagTABLE& monster, const ObjID& condition) {
    // The content ID names the type of monster and not one monster on the map, so a march to any
    // monster of this type is found.
    const auto id = ObjID::MakeContentID(EnumCategory::Monster, monster.KIND);
    const auto marches = Field::FieldTaskContainer().GetMyDataByDefenderTargetContentID(id);
    // Tasks of other kinds may have the same target; only those that are still moving count as a
    // march to follow.
    const auto isMove = [](const auto& march) { return march->FieldTaskKind() == EnumFieldTaskKind::Move; };
    const auto march = std::ranges::find_if(marches, isMove);
    // The march is shown only if Value2 of the condition is 1. With another value, or without a
    // march, the search below runs. If several marches qualify, the first is shown.
    if (march != marches.end() && condition.Value2() == 1) return Util::GotoFieldTask((*march)->MyObjID);
    Find({.category = EnumCategory::Monster, .kind = monster.KIND, .level = monster.Level});
}
// Reads only the KIND, so it serves the condition of a mission as well as its action. Returns null
// if the table has no such monster, which callers must check.
static const COMMON_MONSTER_INFO::tagTABLE* MonsterOf(const ObjID& id) {
    return COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
}
static void ToMonster(const ObjID& condition, bool) {
    ForgetWayBack();
    if (!MayLeave()) return;
    // KIND 0 names no monster, so reaching the field map is enough. A KIND without a table row
    // starts no search.
    if (condition.KIND() == 0) return Util::GotoFieldMap();
    if (const auto* const monster = MonsterOf(condition)) FollowOrFind(*monster, condition);
}
// The popup receives the category of the condition and not its KIND, so this single handler can
// serve all the conditions that share its row in FindWay.
static void ToSearch(const ObjID& condition, bool) {
    Open<GUI_SearchPopup>({.mission = condition.Category<Condition>()});
}

// To windows

static bool HasGuild() {
    return !User::Instance().GuildID.IsEmpty();
}
// Without a guild, the wanted window is replaced by the one where the player can find a guild.
static void OpenOfGuild(std::string_view window) {
    OpenWindow(HasGuild() ? window : "GUI_GuildAllianceWindow");
}
static void ToGuildParty(const ObjID&, bool) {
    if (!HasGuild()) return OpenWindow("GUI_GuildAllianceWindow");
    Open<GUI_GuildSupportWindow>({.state = GUI_GuildSupportWindow::UIState::Distribute_Random});
}
static void ToGuildChat(const ObjID&, bool) {
    // The tab is chosen before the popup opens. Without a guild the tab stays as it is, because
    // OpenOfGuild then shows another window anyway.
    if (HasGuild()) ChatUIHelper::Instance().ChangeTab(ChatTab::GUILD);
    OpenOfGuild("GUI_ChatPopup");
}
static void ToGacha(const ObjID& condition, bool) {
    const auto draws = COMMON_GACHA_INFO::Instance().GetTABLE();
    // The KIND of the condition is that of the item to be spent. If no draw consumes it, nothing
    // opens.
    const auto takesIt = [&](const auto& draw) { return draw.Consumption.KIND() == condition.KIND(); };
    if (std::ranges::any_of(draws, takesIt)) OpenWindow("GUI_DirectingGachaWindow");
}
static void ToAdverts(const ObjID&, bool) {
    const auto adverts = static_cast<int>(COMMON_ADVERTISE_INFO::Instance().GetTABLE().size());
    // The table size serves as the daily total. With 5 rows, the window opens after 4 completed
    // rewards but not after 5.
    if (User::AdHistoryContainer().GetCompleteRewardCount(EnumAdvertiseType::DailyReward) < adverts) {
        OpenWindow("GUI_AdvertisementDlgPopup");
    }
}
static void ToChapter(const ObjID&, bool) {
    // The condition is ignored; the chapter mission with priority is the one to start.
    // SendChapterMissionStartPacket then checks that it really waits for a chapter to be unlocked.
    const auto chapter = User::MissionContainer().GetPriorityObj(EnumMissionType::CharpterMission);
    if (chapter) Util::SendChapterMissionStartPacket(chapter->KIND());
}
static void ToShop(const ObjID&, bool) {
    // If the shop may not open, the click ends here and this handler shows no message.
    if (!PaymentManager::CanOpenShop()) return;
    GUIScene::Instance()->OpenDisplay("GUI_ShopWindow", ShopParam{.IsBackgroudLoading = true});
}
// Without heroes a message box takes the place of the camp. The way for ItemGroupConsume opens the
// window directly and so skips this check.
void Util::OpenHeroCamp() {
    if (User::HeroContainer().Count() > 0) {
        Open<GUI_HeroCampWindow2>({.cameraFocusAtBuildingOnClose = false});
    } else {
        MessageBox::Show(Text("BASE_UI_HERO_CAMP_DETAIL_DESC_05"), Text("BASE_UI_BAR_DETAIL_DESC_07"));
    }
}

// Where each condition is met

namespace {
using Go = void (*)(const ObjID& condition, bool showGuide);
struct OfGuild {  // a window of the guild; without a guild, the one for finding one
    std::string_view window;
};
// One destination shared by several conditions. A lambda without captures converts to Go and a
// string literal to string_view, so the table needs no casts. OfGuild is a type of its own because
// a bare name means a window that opens without a guild.
struct Way {
    std::variant<Go, eBuildingKind, std::string_view, OfGuild> to;
    std::vector<Condition> conditions;
};
}  // namespace

// Returns the way for a condition category, or null if no row lists it. To support a new
// condition, add it to the row with the right destination or add a row.
static const Way* FindWay(Condition condition) {
    using enum Condition;
    // The table is static: it is built at the first call, and the returned pointer stays valid
    // afterwards.
    static const Way kWays[] = {
        {&ToBuilding, {BuildingUpgrade, BuildingUpgradeStart}},
        {&ToStorage, {BuildingHarvest}},
        {&ToDistrictOfBuilding, {BuildingUnlock, BuildingUnlockRepair}},
        {&ToReward, {BuildingReward}},
        {&ToNextUpgrade, {BuildingUpgradeCount}},
        {&ToLab, {LabComplete, LabCompleteCount}},
        {&ToMachineGun, {KillNanomode}},
        {&ToDistrict, {DistrictUnlock}},
        {&ToAnimal, {TerritoryAnimal}},
        {&ToBomb, {TerritoryBomb, TerritoryBombTry}},
        {&ToTutorial, {TutorialClear}},
        {&ToAcceleration, {TimedTaskAccel}},
        {eBuildingKind::BARRACK, {SoldierProduct, SoldierProductTier}},
        {eBuildingKind::VEHICLE_FACTORY, {VehicleProduct, VehicleProductTier}},
        {eBuildingKind::AIRCRAFT_FACTORY, {AirCraftProduct, AirCraftProductTier}},
        {eBuildingKind::EQUIPMENT_FACTORY,
         {EquipProduct, EquipProductGrade, EquipSetProduct, ResourceConsumeEquipProduct}},
        {eBuildingKind::OPERATIONCENTER, {UnitMissionReward, UnitMissionStart}},
        {eBuildingKind::SECRETSAFE, {TreasureBuffUse}},

        {&ToField,
         {KillUser, CommanderUpgrade, ResourceAcquire, IsleOutPostConstruct, IsleOutPostUpgrade, HelpUser, ScoutUser,
          RallyUser, RallyBattleWin}},
        {&ToResource, {KillResource, OccupyResource}},
        {&ToMonster, {KillMonsterGrade, KillEliteGrade, KillMonsterKindRally, KillEliteKindRally, KillEmpireKindRally}},
        {&ToSearch, {HeroExpGet,           KillMonster,           KillElite,
                     KillEmpire,           KillMonsterHero,       KillEliteHero,
                     KillMonsterSoldier,   KillMonsterVehicle,    KillMonsterAircraft,
                     KillEliteSoldier,     KillEliteVehicle,      KillEliteAircraft,
                     KillEmpireSoldier,    KillEmpireVehicle,     KillEmpireAircraft,
                     CollectResource,      ResourceAcquireEmpire, ResourceAcquireMonster,
                     ResourceAcquireElite, KillEliteRally,        KillEmpireRally}},

        {"GUI_MarketWindow", {BuildingPurchase}},
        {&ToGacha, {ItemConsume}},
        {[](const ObjID&, bool) { Open<GUI_HeroCampWindow2>({.cameraFocusAtBuildingOnClose = false}); },
         {ItemGroupConsume}},
        {[](const ObjID&, bool) { GUIScene::Instance()->CloseDisplay("GUI_MissionWindow"); },
         {HeroProduct, HeroPossession}},
        {[](const ObjID&, bool) { Util::OpenHeroCamp(); },
         {HeroUpgrade, HeroUpgradeCount, HeroAwaken, HeroAwakenCount, HeroExpUp, HeroPossessionUpgrade,
          HeroExpUpTotalWar, HeroUpgradeScalar, EquipUpgrade, EquipUpgradeCount, HeroEquipUpgradeTotalWar,
          EquipUpgradeScalar, ResourceConsumeEnhance}},
        {[](const ObjID&, bool) { Util::OpenGlobalPvpWindow(true); },
         {KillArena, ArenaMarketPurchase, ArenaMarketPurchaseCount, ArenaVictoryPoints, ArenaVictoryPointsCount,
          ArenaUseCoinCount}},
        {[](const ObjID&, bool) { Open<GUI_CommanderWindow>({.page = GUI_CommanderWindow::Page::Equipment}); },
         {CommanderEquipUpgrade, CommanderEquipUpgradeConsume}},
        {"GUI_SearchPopup", {CommanderPointConsume}},
        {[](const ObjID&, bool) {
             // The order matters: the honor popup opens second, on top of the commander window.
             OpenWindow("GUI_CommanderWindow");
             OpenWindow("GUI_CommanderHonorMainPopup");
         },
         {ResourceConsume}},
        {&ToShop, {UseGem, ProductPurchase}},
        {[](const ObjID&, bool) {
             // A player who already has a guild has met the condition, so nothing opens.
             if (!HasGuild()) OfferGuild("GUI_GuildAllianceWindow");
         },
         {GuildJoin}},
        {OfGuild{"GUI_GuildWindow"}, {GuildAttendance, GuildContributeConsume, GuildAcquireCoin}},
        {OfGuild{"GUI_GuildMarketWindow"}, {GuildMarketConsume, GuildMarketPurchase}},
        {OfGuild{"GUI_GuildSupportWindow"}, {GuildHelpTask}},
        {&ToGuildParty, {GuildResourcesParty}},
        {&ToGuildChat, {ChatGuild}},
        {[](const ObjID&, bool) { Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression}); },
         {KillSuppression, KillSuppressionCount, KillSuppressionGradeCount}},
        {[](const ObjID& stage, bool) { Util::GotoSuppressionPopupDirect(static_cast<std::int64_t>(stage.KIND())); },
         {KillSuppressionKind, KillSuppressionGrade}},
        {&ToChapter, {ChapterUnlock}},
        {&ToAdverts, {AdvertisementWatch, AdvertisementWatchCount}},
        {"GUI_CommanderHonorMainPopup", {VipAttendance}},
        {[](const ObjID&, bool) { Util::OpenChallengeEvent(); }, {RankChallengeOne}},
        {[](const ObjID&, bool) {
             if (!User::AttendanceContainer().OpenAttendances()) ToastMessage::Show(Util::Text("E_ATTENDANCE_NONE"));
         },
         {WeeklyAttendance}},
    };
    // The first row that lists the condition wins, so a condition repeated further down would have
    // no effect there. KillMonster, for example, finds the row of ToSearch, while KillMonsterGrade
    // finds that of ToMonster.
    const auto way = std::ranges::find_if(
        kWays, [&](const Way& each) { return std::ranges::count(each.conditions, condition) > 0; });
    return way == std::end(kWays) ? nullptr : way;
}

void Util::GotoCompleteCondition(const ObjID& condition, bool showGuide) {
    // An empty condition leads nowhere. ShowFieldBlock is asked only if no shutdown is under way,
    // because the checks run from left to right.
    if (GUIMain::IsDoingShutdown() || ShowFieldBlock() || condition.IsEmpty()) return;
    const Way* const way = FindWay(condition.Category<Condition>());
    if (!way) return;
    // The variant holds exactly one alternative, so just one of these four checks succeeds. A new
    // alternative in Way needs a check of its own here, or its rows would do nothing.
    if (const auto* const go = std::get_if<Go>(&way->to)) (*go)(condition, showGuide);
    if (const auto* const building = std::get_if<eBuildingKind>(&way->to)) {
        ShowBuilding(*building, {.showGuide = showGuide});
    }
    if (const auto* const window = std::get_if<std::string_view>(&way->to)) OpenWindow(*window);
    if (const auto* const ofGuild = std::get_if<OfGuild>(&way->to)) OpenOfGuild(ofGuild->window);
}

// Ways that the mission's own row names

static void FindMonsterOf(const ObjID& action, const ObjID& condition) {
    if (!MayLeave()) return;
    // The action names the monster, but the condition goes along too, because its Value2 decides
    // whether a running march is shown.
    if (const auto* const monster = MonsterOf(action)) return FollowOrFind(*monster, condition);
    // A KIND without a table row has no known level, so the search goes by kind alone.
    if (action.KIND() != 0) {
        return Find({.category = EnumCategory::Monster, .kind = static_cast<std::int64_t>(action.KIND())});
    }
    const std::int64_t rank = action.Value1();  // 1 to 3: plain, elite, empire
    // MONSTER_START is the place just before the first option: rank 1 gives MONSTER_START + 1 and
    // rank 3 gives MONSTER_START + 3. Rank 0 or 4 is out of range and gives NONE.
    constexpr auto kFirst = static_cast<int>(EnumSearchOptionType::MONSTER_START);
    Find({.option =
              rank >= 1 && rank <= 3 ? static_cast<EnumSearchOptionType>(kFirst + rank) : EnumSearchOptionType::NONE});
}
static void FindResourceOf(const ObjID& action) {
    if (!MayLeave()) return;
    // A KIND other than 0 searches by the resource option; KIND 0 searches by category.
    if (action.KIND() != 0) return Find({.option = EnumSearchOptionType::RESOURCE_OBJECT});
    Find({.category = EnumCategory::IsleResource});
}

// Goes to the target that the mission row names. The condition matters only for monsters and
// missionKind only for the guide of a building. A category without a case does nothing.
void Util::GotoAction(const ObjID& action, const ObjID& condition, std::int64_t missionKind, bool showGuide) {
    const auto kind = static_cast<std::int64_t>(action.KIND());
    switch (action.Category()) {
        case EnumCategory::Monster:
            return FindMonsterOf(action, condition);
        case EnumCategory::IsleResource:
            return FindResourceOf(action);
        case EnumCategory::Building: {
            ForgetWayBack();
            const auto guide = [missionKind] { MissionGuideManager::SetFromGoToCurrent(missionKind); };
            // At home an empty function is passed, so the guide is set by this callback only when
            // the player comes from elsewhere. The mission kind is captured by value, because the
            // callback may run after this call has returned.
            return ShowAtHome(action, {.showGuide = showGuide}, IsAtHome() ? std::function<void()>() : guide);
        }
        case EnumCategory::IsleExploreMonster:
            // The server is asked to create the monster only if the player may leave and the table
            // knows the kind.
            if (MayLeave() && COMMON_FIELD_EXPLORE_MONSTER_INFO::Instance().GetTABLE(kind)) {
                SendHandle::SendGS_EXPLORE_MONSTER_CREATE_REQ(kind);
            }
            return;
        case EnumCategory::ExploreBattle:
            return GotoSuppressionPopupDirect(kind);
        case EnumCategory::District:
        case EnumCategory::Position:
            // Districts and positions share this way, but only a position can show the guide: for
            // a district the flag becomes false even if showGuide is true.
            return ShowAtHome(action, {.showGuide = showGuide && action.Category() == EnumCategory::Position});
        default:
            return;
    }
}

// Missions

// The first time, a mission may play a cutscene instead of leading anywhere.
static bool PlaysFirstCutscene(const MissionRow& mission) {
    // Local data remembers which missions have had their cutscene, so a mission without one, or
    // with one already recorded, goes straight on to its destination.
    if (mission.FirstCutScene.empty() || LocalData::IsContainCutScene(mission.KIND)) return false;
    // Without this record the next click would queue the cutscene again and the player would never
    // be led to the goal.
    LocalData::RecordMissionKIND(mission.KIND);
    SubSequentJobManager::Push(SubSequentJob_MissionFirstCutscene{mission.KIND});
    return true;
}
// Selects the unit that the mission asks for in the window of the factory.
static void ChooseUnit(const ObjID& condition) {
    using Window = GUI_UnitProductWindow;
    // The choice goes into static fields, so it can be set whether or not the window exists at
    // that moment.
    const auto kind = static_cast<std::int64_t>(condition.KIND());
    switch (condition.Category<Condition>()) {
        case Condition::SoldierProduct:
        // The Start conditions have no row in FindWay, so such a mission is led by its GotoAction
        // or by a running task. The unit is reserved all the same.
        case Condition::SoldierProductStart:
            Window::reserveSelectKINDSoldier = kind;
            return;
        case Condition::VehicleProduct:
        case Condition::VehicleProductStart:
            Window::reserveSelectKINDVehicle = kind;
            return;
        case Condition::AirCraftProduct:
        case Condition::AirCraftProductStart:
            Window::reserveSelectKINDAircraft = kind;
            return;
        default:
            return;
    }
}
// Common path of both calls by mission kind. False means only that the mission is not in the
// table; true does not promise that a place was opened, since a cutscene or a condition without a
// way also gives true.
static bool Follow(std::int64_t missionKind, bool withGuide, bool showGuide) {
    const MissionRow* const mission = COMMON_MISSION_INFO::Instance().GetTABLE(missionKind);
    if (!mission) return false;
    if (PlaysFirstCutscene(*mission)) return true;
    const auto& guides = CLIENT_MISSION_GUIDE::Instance();
    ObjID begun;  // target of the mission's task if it already runs; else empty
    if (withGuide) {
        // Looked up only with the guide. Otherwise the ID stays empty, and the branches below
        // behave as if no task had begun.
        begun = guides.ConfirmCheckGuideJump(mission->GuideKind, &MissionGuideStep::ConfirmTimedTaskJumping);
        if (WorldGUIManager* const plates = GUIScene::WorldGUIManager()) plates->CloseWorldObjectMenu();
    }
    // The order is the preference: first the row's own action, of which only the first entry is
    // used, then the condition if no task runs yet, and last the building where the task is
    // already running.
    if (!mission->GotoAction.empty()) {
        Util::GotoAction(mission->GotoAction[0], mission->CompleteCondition, missionKind, showGuide);
    } else if (begun.IsEmpty()) {
        Util::GotoCompleteCondition(mission->CompleteCondition, showGuide);
    } else if (begun.Category() == EnumCategory::Building) {
        // The HUD is shown for an upgrade and hidden for other tasks. The guide is always shown in
        // this branch, whatever showGuide says.
        const bool isUpgrade = guides.GetJumpTaskAccelerationType(mission->GuideKind) == EnumAcceleration::Upgrade;
        Util::ShowAtHome(begun, {.showHUD = isUpgrade, .setTargetPos = false, .showGuide = true});
    }
    // Runs after each of the branches above, so the unit is reserved also when an action or a
    // running task chose the destination.
    ChooseUnit(mission->CompleteCondition);
    return true;
}
bool Util::GotoCompleteCondition(std::int64_t missionKind, bool showGuide) {
    return Follow(missionKind, true, showGuide);
}
// Leaves out the guide, so a running task is not looked up: without a GotoAction, the condition
// itself decides where to go.
bool Util::GotoMissionCompleteCondition(std::int64_t missionKind) {
    return Follow(missionKind, false, false);
}

// Returns false without sending anything if the player does not have the mission, its row is
// missing, or it waits for something other than a chapter.
bool Util::SendChapterMissionStartPacket(std::int64_t missionKind) {
    const auto mission = User::MissionContainer().GetMission(static_cast<std::uint64_t>(missionKind));
    const MissionRow* const row = mission ? mission->TblMissionInfo() : nullptr;
    if (!row || row->CompleteCondition.Category<Condition>() != Condition::ChapterUnlock) return false;
    SendFunnelLog(ObjID(EnumCategory::Mission, missionKind, 1));
    // The request names the player's own mission object, while the funnel log above names the
    // mission by its kind.
    return SendHandle::SendGS_MISSION_CHAPTER_UNLOCK_REQ(mission->MyObjID);
}

bool Util::IsBuildingProducing(std::uint64_t buildingKind) {
    const auto isUnit = [](const UserTimedTaskObj& task) {
        // Relies on the order of the enum: each value from Product_Soldier to Product_Aircraft
        // counts as a unit, so a value inserted between them would count too.
        return EnumAcceleration::Product_Soldier <= task.Acceleration &&
               task.Acceleration <= EnumAcceleration::Product_Aircraft;
    };
    // The task is sought by the ID of the building found for this kind. Without such a building
    // the answer is false.
    const auto building = User::BuildingContainer().FindBuilding(static_cast<eBuildingKind>(buildingKind));
    return building && User::UserTimedTaskManager().First(building->MyObjID, isUnit);
}

}  // namespace game
