/*
 * Plays through what a player does with the buildings that yield resources: placing them,
 * harvesting them together, guarding the stock and receiving the supply plane's goods. The tests
 * fill windows from sample tables and simulated server messages, click their buttons and look at
 * the requests that went out. Asked hands over a request and takes it away, so a count of 0 right
 * after it shows that a second tap sent nothing. Between an answer and a look at an open window
 * they call step(), which lets the window take up the change.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_ADVERTISE.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_BUILDING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_ProductionReportPopup.h"
#include "ui/base/GUI_ResourceStorageWindow.h"
#include "ui/base/GUI_ResourcebuildingWindow.h"
#include "ui/base/GUI_TransportSupplyPopup.h"

namespace game {
namespace {

struct ResourceBuildings : GameFixture {  // at most two farms, one bank, and three buildings in all
    ResourceBuildings() {
        // A farm yields 3600 an hour, that is 60 a minute, and holds 1000, so it is full after
        // less than 17 minutes. The amounts in the harvest test follow from these two numbers.
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Products      Properties                  ResourceBuildingLimit  ResourceBuildingLimitDetail
            1     1      0         -             -                           3                      (Building.300:2)(Building.303:1)
            300   1      0         (Resource.1)  (OutTurnPerTime.601:BASE:3600)(Capacity.601:BASE:1000)  0  -
            [DEFAULT]
            KIND  Name  MaxLevel
            300   Farm  5
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        Build(eBuildingKind::HEAD_QUARTER, 1);
    }
    static void BuildFarm(int place, int minutes = 0) {  // minutes since its last harvest
        // The game clock counts in milliseconds but HarvestTime in seconds, so the division has to
        // come before the minutes are taken off.
        const std::int64_t now = GameTimer::Now().count() / 1'000;
        Receive(
            answer::GS_BASE_ASSET_UPDATE_NFY{.Buildings = {{.BuildingID = ObjID(EnumCategory::Building, 300, place),
                                                            .LV = 1,
                                                            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                                                            .Description = ToBytes(answer::INFO_BUILDING_DESC_HARVEST{
                                                                .HarvestTime = now - minutes * std::int64_t{60}})}}});
    }
};

TEST_F(ResourceBuildings, GetWhatTheHeadquartersAllow) {
    const auto open = [](int place) -> GUI_ResourcebuildingWindow& {
        return *Open<GUI_ResourcebuildingWindow>({place, eBuildingKind::EMPTY, TerritoryObjectType::Empty});
    };
    BuildFarm(51);
    auto& window = open(52);
    EXPECT_EQ(window.choices[0].lbl_buildingCount->text, "1/2");
    // The total of three still leaves room, but the limits of the headquarters name no ironworks,
    // so the attempt has to end in a message instead of a request.
    window.choices[1].btn_building->click();  // ironworks
    window.btn_build->click();
    EXPECT_NE(Box(), "");
    Press(Buttons().front());
    step();
    window.choices[0].btn_building->click();
    // The first tap sends the request and the second must not send another. The ID asked for joins
    // the farm's kind with the plot, 52, since a new building has no other number yet.
    for (int taps = 0; taps < 2; ++taps) window.btn_build->click();
    const auto* const asked = Asked<proto::GS_BUILDING_CONSTRUCT_REQ>();
    EXPECT_EQ(ObjID(asked->BuildingID()), ObjID(EnumCategory::Building, 300, 52));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_CONSTRUCT_REQ), 0);
    EXPECT_FALSE(window.IsOpened());

    BuildFarm(52);
    // No choice is clicked here: the message about a third farm depends on the window coming up
    // with the farm chosen. Two farms stand by now, which is the limit for the kind, while the
    // total of three would still allow one more.
    open(53).btn_build->click();
    EXPECT_NE(Box(), "") << "a third farm";
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_CONSTRUCT_REQ), 0);
}

TEST_F(ResourceBuildings, AreBuiltOnWhereTheyLie) {  // a plot that was opened before doesn't count
    // Opening plot 51 first leaves an older place behind, which would turn up in the request if
    // the second Open didn't replace it.
    Open<GUI_ResourcebuildingWindow>({51, eBuildingKind::EMPTY, TerritoryObjectType::Empty});
    auto& window = *Open<GUI_ResourcebuildingWindow>({52, {}, TerritoryObjectType::Empty});
    EXPECT_FALSE(window.btn_build->active()) << "nothing is chosen";
    window.choices[0].btn_building->click();
    window.btn_build->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_CONSTRUCT_REQ>()->BuildingID()).DatabaseID(), 52u);
}

TEST_F(ResourceBuildings, AreHarvestedTogetherAndTwiceForAnAdvert) {
    BuildFarm(51, 60);  // full
    BuildFarm(52, 5);
    const Ref report = Open<GUI_ProductionReportPopup>();
    // The first farm would have made 3600 in its hour but stops at 1000, and the second made 5 *
    // 60 = 300, together 1300.
    EXPECT_EQ(report->m_lblAmount_Farm->text, "1.3K");
    EXPECT_EQ(report->m_lblAmount_Iron->text, "0");
    Escape();
    EXPECT_TRUE(report->IsOpened()) << "by the touch that has opened it";
    report->m_btnAdView->click();
    EXPECT_EQ(Asked<proto::GS_ADVERTISE_DOUBLE_REWARD_REQ>()->Command(), 1);
    EXPECT_FALSE(report->m_btnAdView->isEnabled());

    // The request carried Command 1, and this answer with Command 2 is what brings the bonus. The
    // bonus equals the harvest, and from then on the plain harvest is closed, so that the player
    // can't pass the bonus by mistakenly taking the single amount.
    Answer(answer::GS_ADVERTISE_DOUBLE_REWARD_ACK{
        .AdvertiseReward =
            answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(EnumAdvertiseType::ResourceBuildingReward, 308, 1),
                                          .AdvertiseType = static_cast<int>(EnumAdvertiseType::ResourceBuildingReward),
                                          .OwnerContentID = 7,
                                          .EndTime = 1},
        .Command = 2});
    step();
    EXPECT_EQ(report->m_lblAdBonus_Farm->text, "+1.3K");
    EXPECT_FALSE(report->m_btnHarvest->isEnabled());
    report->m_btnAdHarvest->click();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_HARVEST_REQ>()->UseAdBonus());
    EXPECT_FALSE(report->IsOpened());
}

TEST_F(ResourceBuildings, TellWhatThievesCanTake) {
    LoadSample<COMMON_BUILDING_DEPOT_INFO>("[TABLE]\nKIND Level Protection\n304 2 (Resource.1:1000)");
    Give(EnumResourcePoint::Food, 250);
    auto& window = *Open<GUI_ResourceStorageWindow>();
    EXPECT_EQ(window.lbl_resourceProtectCapacity[0]->text, "1") << "without a depot";
    Build(eBuildingKind::DEPOT, 2);
    const std::string first = window.lbl_characterMessage->text;
    // Give sets the amount and doesn't add to it: after 250 and then 500 the bar stands at 500 /
    // 1,000 = 0.5, not at 0.75.
    Give(EnumResourcePoint::Food, 500);
    step();
    EXPECT_EQ(window.lbl_resourceProtectCapacity[0]->text, "1,000");
    EXPECT_FLOAT_EQ(window.progress_resourceCurrentCapacity[0]->value, 0.5f);
    EXPECT_NE(window.lbl_characterMessage->text, first);
}

TEST_F(ResourceBuildings, HelpTheSupplyPlaneWithAPackage) {
    const ObjID strip(EnumCategory::Building, 305, 305);
    const Ref popup = Open<GUI_TransportSupplyPopup>({strip});
    popup->btn_inAppPurchace->click();
    EXPECT_TRUE(popup->IsOpened()) << "nothing is on sale";
    // The popup stays open until the answer arrives, so it has to ignore the second tap by itself.
    for (int taps = 0; taps < 2; ++taps) popup->btn_getReward->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_SUPPLY_REWARD_REQ>()->BuildingID()), strip);
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_BUILDING_SUPPLY_REWARD_ACK{});
    step();
    EXPECT_FALSE(popup->IsOpened());
}

}  // namespace
}  // namespace game
