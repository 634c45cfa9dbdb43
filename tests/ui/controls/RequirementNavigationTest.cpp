/*
 * Checks which window opens when the player asks for something that he still lacks or wants to
 * speed up. The fixture loads small building and lab tables, enters the territory stage and sets
 * up a castle and a lab at level 1. The tests then call the navigation functions and look at which
 * window or message box is open afterwards. Work under way changes the answer, so a building that
 * is already rising leads to the acceleration popup instead of the upgrade window.
 */
#include "app/StageManager.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Application.h"
#include "events/ClientEvents.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/hud/GUI_HUDNamePlate.h"
#include "world/territory/TerritoryFixture.h"

namespace game {
namespace {

struct RequirementWays : TerritoryFixture {
    RequirementWays() {
        // The castle and the farm have a second level to rise to. Kind 205 has no row and is never
        // built, so asking for it ends in a message box.
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Requirements
            1     1      0         -
            1     2      0         -
            2     1      0         -
            300   1      0         -
            300   2      0         -
            [DEFAULT]
            KIND  Name
            1     Castle
            2     Lab
            300   Farm)");
        LoadSample<COMMON_LAB_INFO>(R"(
            [TABLE]
            KIND  LV
            7     1
            8     1
            [DEFAULT]
            KIND  Name
            7     Guns
            8     Boots)");
        // The stage gets a second in steps of a tenth to come up before buildings are put into it.
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(1, 0.1);
        Stand(eBuildingKind::HEAD_QUARTER);
        Stand(eBuildingKind::LAB);
        Build(eBuildingKind::HEAD_QUARTER, 1);
        Build(eBuildingKind::LAB, 1);
    }
    ~RequirementWays() override { GUI_HUDNamePlate::ShowNameObjID = {}; }  // set by the last menu
    // The window or box that opened.
    std::string Opened() {
        // One frame has to pass first, so that a window asked for just now is counted as open. The
        // message box is looked for before the windows and wins if both are there; an empty string
        // means that nothing opened.
        step();
        if (MessageBox::Exists()) return "box";
        for (const std::string_view window :
             {"GUI_BuildingUpgradeWindow", "GUI_TimedTaskAccelerationPopup", "GUI_TacticsLaboratoryInfoPopup",
              "GUI_TacticsLabTechTreeWindow", "GUI_TacticsLabWindow"}) {
            if (scene->IsDisplayOpened(window)) return std::string(window);
        }
        return "";
    }
};

TEST_F(RequirementWays, LeadToWhatIsMissing) {
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER);
    const ObjID lab = BuildingContainer::IDOf(eBuildingKind::LAB);
    struct Case {
        const char* name;
        std::function<void()> go;
        const char* window;
    };
    // The order matters, because work begun in one case goes on in the later ones. Task 1 on the
    // castle is what "an upgrade to speed up" finds again, and task 2 in the lab, for product 7,
    // is why research 7 leads to the acceleration popup while research 8 still leads to its info
    // popup. Task 3 was never begun, so nothing opens.
    const Case cases[] = {
        {"an item", [] { Util::GotoForRequirement(ObjID(EnumCategory::Item, 7)); }, "box"},
        {"a building that he hasn't got", [] { Util::GotoForRequirement(ObjID(EnumCategory::Building, 205, 1)); },
         "box"},
        {"a building", [] { Util::GotoForRequirement(ObjID(EnumCategory::Building, 1, 2)); },
         "GUI_BuildingUpgradeWindow"},
        {"one that rises already",
         [=] {
             Busy(castle, {.id = 1});
             Util::GotoForRequirement(ObjID(EnumCategory::Building, 1, 2));
         },
         "GUI_TimedTaskAccelerationPopup"},
        {"a research", [] { Util::GotoForRequirement(ObjID(EnumCategory::Lab, 7, 1)); },
         "GUI_TacticsLaboratoryInfoPopup"},
        {"the research under way",
         [=] {
             Busy(lab, {.id = 2, .kind = EnumAcceleration::Learn_Hero, .product = 7});
             Util::GotoForRequirement(ObjID(EnumCategory::Lab, 7, 1));
         },
         "GUI_TimedTaskAccelerationPopup"},
        {"another one meanwhile", [] { Util::GotoForRequirement(ObjID(EnumCategory::Lab, 8, 1)); },
         "GUI_TacticsLaboratoryInfoPopup"},
        {"research to speed up", [] { Util::GoToUseTimedTaskAccel(EnumAcceleration::Learn, 2); },
         "GUI_TacticsLabTechTreeWindow"},
        {"research to begin", [] { Util::GoToUseTimedTaskAccel(EnumAcceleration::Learn, 0); }, "GUI_TacticsLabWindow"},
        {"an upgrade to speed up", [] { Util::GoToUseTimedTaskAccel(EnumAcceleration::Upgrade, 1); },
         "GUI_TimedTaskAccelerationPopup"},
        {"work that is over", [] { Util::GoToUseTimedTaskAccel(EnumAcceleration::Upgrade, 3); }, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.go();
        EXPECT_EQ(Opened(), c.window);
        // Everything is closed before the next case, and a frame passes for it to take effect. A
        // window left open would otherwise be reported by Opened as the result of the next case.
        MessageBox::RemoveAll();
        for (GUIDisplayBase* const display : scene->Displays()) {
            if (display->IsOpened()) display->Close();
        }
        step();
    }
}

// Level 3 of the farm is asked for while two farms stand, at levels 1 and 2. The navigation has to
// pick the one that is closest to the goal.
TEST_F(RequirementWays, LeadToTheHighestOfSeveral) {
    for (const int place : {51, 52}) {
        // The level comes from the place: 51 gives level 1 and 52 gives level 2. The higher farm
        // arrives second, so taking the first one found would show "Farm 1".
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Buildings = {{.BuildingID = BuildingContainer::IDOf(eBuildingKind::FARM, place),
                           .LV = place - 50,
                           .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)}}});
    }
    Util::GotoForRequirement(ObjID(EnumCategory::Building, 300, 3));
    step();
    const auto* const window = scene->GetDisplay<GUI_BuildingUpgradeWindow>();
    // An ASSERT, since the window is used right below and must not be null there.
    ASSERT_TRUE(window && window->IsOpened());
    EXPECT_EQ(window->BuildingNameTitle() + " " + window->BuildingLevelTitle(), "Farm 2");
}

}  // namespace
}  // namespace game
