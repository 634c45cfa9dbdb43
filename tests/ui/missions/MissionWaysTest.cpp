// Where the game leads a player who asks how to do a mission, from the home base and from the field map.
#include "app/StageManager.h"
#include "core/EnumNames.h"
#include "core/SceneChangeManager.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Application.h"
#include "engine/Assets.h"
#include "events/ClientEvents.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/field/RaderSearchContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionWays.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_USER.h"
#include "ui/hud/GUI_HUDNamePlate.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/TerritoryFocus.h"
#include "world/territory/TerritoryFixture.h"

namespace game {
namespace {

using enum EnumMissionCategory;

// Tests call Enter to get a known starting point, then the way to be checked, then Led, which
// tells in one string what has changed since. Enter stores the open windows and Led compares with
// them, so whatever a test opens after one Enter counts until the next.
struct MissionWays : TerritoryFixture {
    MissionWays() {
        // The constant names mission 33 and the notice below reports that mission as finished, so
        // the two numbers must stay the same.
        LoadSample<COMMON_CONST_INFO>("[CONST]\nOPEN_MISSIONKIND_FIELDMOVE  33");
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
        // The rows below are what some cases of LeadToEachKindOfPlace lead to. Here a draw uses up
        // Item.7, so ItemConsume 7 opens the gacha window, while nothing uses item 8 and that case
        // leads nowhere. Likewise KillSuppressionKind 4 needs the stage with KIND 4.
        LoadSample<COMMON_GACHA_INFO>("[TABLE]\nKIND  Consumption\n1  (Item.7:1)");
        LoadSample<COMMON_EXPLOREBATTLE_INFO>("[STAGE]\nKIND  Type\n4     Suppression");
        LoadSample<COMMON_ADVERTISE_INFO>("[TABLE]\nKIND\n1");
        LoadSample<COMMON_GLOBAL_PVP_INFO>("[SEASON]\nKIND  Requirements\n1     -");
        // Buildings start at level 1 below. That is already the castle's MaxLevel, but the lab can
        // still rise to 2, which is why the case BuildingUpgradeCount, which names no building,
        // expects "LAB+".
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Requirements
            2     1      0         -
            2     2      0         -
            [DEFAULT]
            KIND  Name    MaxLevel
            1     Castle  1
            2     Lab     2
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        // The territory root lies in the other assets folder, so the current folder is remembered
        // and put back as soon as the root is cloned.
        const std::string ownAssets = assetsFolder();
        setAssetsFolder(oldAssets);
        dynamic_cast<SceneObject*>(loadResource("@TerritoryRoot"))->clone();
        setAssetsFolder(ownAssets);  // without scenes, so that a change of stage changes nothing else
        WTerritoryObjContainer::Enter();
        // Each building with a view in the scene is built at level 1 under the KIND in its view's
        // id, so the tests can lead to it. Views of other categories, such as districts, are
        // passed over.
        for (const WOViewTerritory* const view : WTerritoryObjContainer::All()) {
            const ObjID id = view->OID();
            if (id.Category() == EnumCategory::Building) Build(static_cast<eBuildingKind>(id.KIND()), 1);
        }
        Enter(StageType::StageTerritory);
    }
    // What is reset here is static and outlives the fixture, so the next test would otherwise
    // start with it.
    ~MissionWays() override {
        GUI_HUDNamePlate::ShowNameObjID = {};  // set by the last menu
        SceneChangeManager::Reset();
        SubSequentJobManager::Reset();
    }
    // Brings the game to the given stage with no window, toast or camera target left from the case
    // before. The list of open windows must be taken last: only what stays open in spite of the
    // closing belongs to it, and Led leaves that out.
    void Enter(StageType stage) {
        SceneChangeManager::Reset();
        pass(1, 0.1);  // until a change of stage that has begun is over
        if (!StageManager::IsCurrentStage(stage)) StageManager::ChangeStage(stage);
        pass(1, 0.1);
        SceneChangeManager::Reset();  // uncovers the screen
        ToastMessage::RemoveAll();
        for (GUIDisplayBase* const display : scene->Displays()) {
            if (display->IsOpened()) display->Close();
        }
        // Led reads the place from the camera, so the camera goes to a spot that is no building's
        // focus. Otherwise a way that leads nowhere would report the place of the case before.
        GameCameraController::SetTargetPos({470, 0, 470});
        GameCameraController::ReservedTarget = {};
        pass(1, 0.1);
        m_before = Windows();
    }
    // Collects prefab names rather than displays, so a second window of the same prefab adds
    // nothing. The HUD is left out because Place reports its object menu as the "+" after a name.
    std::set<std::string> Windows() const {
        std::set<std::string> open;
        for (const GUIDisplayBase* const display : scene->Displays()) {
            const std::string& name = display->PrefabID();
            if (display->IsOpened() && !name.starts_with("GUI_HUD")) open.insert(name);
        }
        return open;
    }

    // The place in the middle of the view, now or once the player comes home: "LAB", or "LAB+" with its menu.
    static std::string PlaceOf(const ObjID& id, bool hasMenu) {
        // An empty id gives an empty name, which Led takes as no place at all.
        if (id.IsEmpty()) return "";
        const auto kind = static_cast<eBuildingKind>(id.KIND());
        const bool isBuilding = id.Category() == EnumCategory::Building;
        // A building goes by its kind alone, as in "LAB"; other things need their number too, as
        // in "District1" and "District2".
        return (isBuilding ? EnumText(kind) : EnumText(id.Category()) + std::to_string(id.KIND())) +
               (hasMenu ? "+" : "");
    }
    std::string Place() const {
        // Three sources are asked in turn. A reserved target comes first, since it is where the
        // camera will go once the player is home; then an open object menu, which names its owner;
        // and last the point that the camera looks at.
        const auto& reserved = GameCameraController::ReservedTarget;
        if (!reserved.id.IsEmpty()) return PlaceOf(reserved.id, reserved.showHUD);
        if (const auto* const menu = plates.FindOpenedDisplay<GUI_HUDObjectMenu>()) {
            return PlaceOf(menu->OwnerObjID(), true);
        }
        const Vec3 at = GameCameraController::GetTargetPos();
        for (const WOViewTerritory* const view : WTerritoryObjContainer::All()) {
            // The same Util functions that compute a focus are used here, so a camera sent to a
            // building lands within 0.01 of this point. Height is left out, and the first view
            // that fits wins.
            const Vec3 place = Util::GetCalculatedFocusPosition(Util::GetBuildingFocusPosition(view->object()));
            if (distance(Vec2(place.x, place.z), Vec2(at.x, at.z)) < 0.01f) return PlaceOf(view->OID(), false);
        }
        return "";
    }
    // The windows that have opened, then the place.
    std::string Led() {
        // The stage is noted before time passes, as the way may change it during the pass below.
        const StageType stage =
            StageManager::IsCurrentStage(StageType::StageField) ? StageType::StageField : StageType::StageTerritory;
        // Toasts are counted before the pass, because one may be gone by the time it ends.
        const bool isTold = ToastMessage::Count() > 0;
        pass(4, 0.1);
        std::set<std::string> found;
        // Both sides are sorted sets, as set_difference requires; what remains are the names that
        // were not open at the last Enter.
        std::ranges::set_difference(Windows(), m_before, std::inserter(found, found.end()));
        if (isTold) found.insert("toast");
        // These come up along with other windows and say nothing about where the player was led.
        for (const char* const beside : {"GUI_ScreenChange_Logo", "GUI_WindowTitleMenuBar", "GUI_WindowChattingBar"}) {
            found.erase(beside);
        }
        const bool hasTarget = !GameCameraController::ReservedTarget.id.IsEmpty();
        // Leaving the stage without a reserved target hides everything else found. With one, the
        // way from the field to a building at home still reports the building, such as "LAB+".
        if (!StageManager::IsCurrentStage(stage) && !hasTarget) return "another stage";
        if (!Place().empty()) found.insert(Place());
        std::string all;
        // The set puts the names in byte order, so expected strings must follow it: "BARRACK
        // GUI_..." but "GUI_... LAB+", with the lower-case "toast" after capitals.
        for (const std::string& one : found) all += (all.empty() ? "" : " ") + one;
        return all;
    }

private:
    std::set<std::string> m_before;
};

TEST_F(MissionWays, LeadToEachKindOfPlace) {
    struct Case {
        EnumMissionCategory condition;
        int kind;
        const char* fromHome;
        const char* fromField = nullptr;  // null: the same as from home
    };
    const Case cases[] = {
        {BuildingUpgrade, 2, "LAB+"},
        {BuildingHarvest, 0, "", "RESOURCE_STORAGE+"},
        {BuildingUnlock, 205, "District1"},
        {BuildingReward, 200, "BARRACK"},
        {BuildingPurchase, 0, "GUI_MarketWindow"},
        {BuildingUpgradeCount, 0, "LAB+", "another stage"},
        {LabComplete, 5, "GUI_TacticsLabTechTreeWindow GUI_TacticsLaboratoryInfoPopup LAB+", "LAB"},
        {ItemConsume, 7, "GUI_DirectingGachaWindow"},
        {ItemConsume, 8, ""},
        {ItemGroupConsume, 0, "GUI_HeroCampWindow2"},
        {HeroUpgrade, 0, "MSGBOX_DEFAULT_1BUTTON"},
        {KillMonster, 0, "GUI_SearchPopup"},
        {SoldierProduct, 1, "BARRACK+"},
        {VehicleProduct, 1, "VEHICLE_FACTORY+"},
        {AirCraftProductTier, 1, "AIRCRAFT_FACTORY+"},
        {KillNanomode, 0, "MACHINEGUNMODE"},
        {KillArena, 0, "GUI_GlobalPvpBattleWindow"},
        {DistrictUnlock, 2, "District2"},
        {TerritoryAnimal, 0, "POWCAMP"},
        {TerritoryBomb, 0, "toast", "HEAD_QUARTER"},
        {TutorialClear, 0, "", "AIRCRAFT_FACTORY+"},
        {EquipProduct, 0, "EQUIPMENT_FACTORY+"},
        {CommanderEquipUpgrade, 0, "GUI_CommanderWindow"},
        {CommanderPointConsume, 0, "GUI_SearchPopup"},
        {ResourceConsume, 0, "GUI_CommanderHonorMainPopup GUI_CommanderWindow"},
        {GuildJoin, 0, "GUI_GuildJoinNoticePopup"},
        {WeeklyAttendance, 0, "toast"},
        {GuildAttendance, 0, "GUI_GuildAllianceWindow"},
        {GuildResourcesParty, 0, "GUI_GuildAllianceWindow"},
        {GuildGetHelpedTask, 0, ""},
        {ChatGuild, 0, "GUI_GuildAllianceWindow"},
        {KillSuppression, 0, "GUI_SuppressionWindow"},
        {KillSuppressionKind, 4, "GUI_SuppressionPopup2 GUI_SuppressionWindow"},
        {AdvertisementWatch, 0, "GUI_AdvertisementDlgPopup"},
        {RankChallengeOne, 0, "GUI_MissionEventWindow"},
        {UnitMissionStart, 0, "OPERATIONCENTER+"},
        {TreasureBuffUse, 0, "SECRETSAFE+"},
        {VipAttendance, 0, "GUI_CommanderHonorMainPopup"},
        {KillUser, 0, "another stage", ""},  // must be last: the test can't enter its home base again
    };
    // Home goes first, since it can't be entered again once the last case has left it.
    for (const StageType stage : {StageType::StageTerritory, StageType::StageField}) {
        const bool isHome = stage == StageType::StageTerritory;
        for (const Case& c : cases) {
            SCOPED_TRACE(EnumText(c.condition) + (isHome ? " from home" : " from the field"));
            Enter(stage);
            Util::GotoCompleteCondition(ObjID(c.condition, c.kind), false);
            // A null fromField falls back to fromHome, while "" is a real expectation: from the
            // field, KillUser must lead to nothing new.
            EXPECT_EQ(Led(), isHome || !c.fromField ? c.fromHome : c.fromField);
        }
    }
}

TEST_F(MissionWays, LeadToAPlotForWhatHeHasntBuilt) {
    OpenDistrict(1);
    // Entering again after the district opens keeps whatever that brought up out of the result.
    Enter(StageType::StageTerritory);
    Util::GotoCompleteCondition(ObjID(BuildingUpgrade, eBuildingKind::FARM), false);
    EXPECT_EQ(Led(), "GUI_ResourcebuildingWindow");
}

TEST_F(MissionWays, SpeedUpWhatTheMissionMeans) {
    constexpr auto kTraining = "BARRACK GUI_TimedTaskAccelerationPopup GUI_UnitProductWindow";
    // Each call starts afresh at home, but tasks given by Busy stay, so the checks below build on
    // each other.
    const auto led = [&](EnumAcceleration wanted) {
        Enter(StageType::StageTerritory);
        Util::GotoCompleteCondition(ObjID(TimedTaskAccel, wanted), false);
        return Led();
    };
    EXPECT_EQ(led(EnumAcceleration::Common), "") << "nothing is under way";
    EXPECT_EQ(led(EnumAcceleration::Learn), "GUI_TacticsLabWindow LAB");
    const ObjID lab = BuildingContainer::IDOf(eBuildingKind::LAB),
                barrack = BuildingContainer::IDOf(eBuildingKind::BARRACK);
    Busy(barrack, {.id = 1, .kind = EnumAcceleration::Product_Soldier});
    EXPECT_EQ(led(EnumAcceleration::Common), kTraining);
    // Now both tasks run. The common kind moves on to the lab, while asking for Product still
    // finds the barrack's task.
    Busy(lab, {.id = 2, .kind = EnumAcceleration::Learn_Hero});
    EXPECT_EQ(led(EnumAcceleration::Common), "GUI_TacticsLabTechTreeWindow LAB") << "research takes longer";
    EXPECT_EQ(led(EnumAcceleration::Product), kTraining);
}

TEST_F(MissionWays, SearchTheFieldMap) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND  Level\n5     12");
    struct Case {
        const char* name;
        std::function<void()> go;
        EnumCategory category;
        int kind, level;
        EnumSearchOptionType option = EnumSearchOptionType::DEFAULT;
    };
    const auto act = [](const ObjID& action) { Util::GotoAction(action, {}, 1, false); };
    // The number in a condition is read by its kind: KillResource 3 means level 3 of any resource,
    // but KillEliteGrade 5 means monster 5, whose level 12 comes from the table.
    const Case cases[] = {
        {"resources of a level", [] { Util::GotoCompleteCondition(ObjID(KillResource, 3), false); },
         EnumCategory::IsleResource, 0, 3},
        {"a kind of monster", [] { Util::GotoCompleteCondition(ObjID(KillEliteGrade, 5), false); },
         EnumCategory::Monster, 5, 12},
        {"one that a mission names", [&] { act(ObjID(EnumCategory::Monster, 5)); }, EnumCategory::Monster, 5, 12},
        {"any elite one", [&] { act(ObjID(EnumCategory::Monster, 0, 2)); }, EnumCategory::NoneCategory, 0, 0,
         EnumSearchOptionType::MONSTER_ELITE},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.go();
        EXPECT_TRUE(Asked<proto::GS_USER_FIND_FIELD_OBJECT_REQ>());
        // The selection lives on between cases, so all four fields are compared. The last case
        // expects zeros beside the elite option, which fails if monster 5 at level 12 is still
        // there.
        const auto& selected = User::RaderSearchContainer().selected;
        EXPECT_EQ(std::tuple(selected.category, selected.kind, selected.level, selected.option),
                  std::tuple(c.category, c.kind, c.level, c.option));
    }
}

TEST_F(MissionWays, FollowTheMission) {
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  FirstCutScene  GotoAction        CompleteCondition
        1     story          -                 (BuildingPurchase.0)
        2     -              (Building.2)(Building.1)  (BuildingPurchase.0)
        3     -              -                 (ChapterUnlock.0))");
    // The database ids are ten times the kinds, so the 30 in the request below can only come from
    // mission 3. Mission 1 is never received; its way is found from the table row.
    for (const int kind : {2, 3}) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kind, kind * 10),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing)}}});
    }
    Util::SendChapterMissionStartPacket(2);  // this mission opens no chapter
    Util::SendChapterMissionStartPacket(3);
    EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_CHAPTER_UNLOCK_REQ>()->Mission()).DatabaseID(), 30);

    // No row has KIND 9, so there is no way to go and the call returns false.
    EXPECT_FALSE(Util::GotoCompleteCondition(9, false));
    EXPECT_TRUE(Util::GotoCompleteCondition(1, false));
    EXPECT_EQ(Led(), "");  // the first time, it plays a story
    EXPECT_TRUE(Util::GotoCompleteCondition(1, false));
    EXPECT_EQ(Led(), "GUI_MarketWindow");
    // No Enter has come in between, so the market window from the step before still counts as new.
    // "LAB+" comes from Building.2, the first entry in this mission's GotoAction.
    EXPECT_TRUE(Util::GotoMissionCompleteCondition(2));
    EXPECT_EQ(Led(), "GUI_MarketWindow LAB+") << "there is no need to close it";
}

}  // namespace
}  // namespace game
