/*
 * Drives the numbered plots of a territory and the farms on them through ownership, timed tasks
 * and open districts, and reads back which plot counts as the frontmost empty one and what stands
 * there. Plot makes a view; Field looks the farm up afresh at each call, since it comes and goes
 * while a test runs.
 */
#include "TerritoryFixture.h"
#include "data/tables/CLIENT_BUILDING_RESOURCE_INFO.h"
#include "ui/hud/GUI_HUDResourceProduction.h"
#include "world/territory/EmptyTerritoryCVTO.h"

namespace game {
namespace {
using enum eBuildingKind;

struct Plots : TerritoryFixture {
    static EmptyTerritoryCVTO& Plot(int position) {
        // The object sleeps until Position is set, so the plot already knows its number when it is
        // switched on. The step afterwards lets it take up its state before the caller looks.
        auto& object = *new SceneObject("plot");
        object.setActive(false);
        auto& plot = object.add<EmptyTerritoryCVTO>();
        plot.Position = position;
        object.setActive(true);
        step();
        return plot;
    }
    static ResourceCVTO* Field(int position) {
        return dynamic_cast<ResourceCVTO*>(WTerritoryObjContainer::FindTerritoryObject(FARM, position));
    }
};

TEST_F(Plots, CarryWhatIsBuiltThere) {
    // 52 is made before 51, so the answer &first below shows that the lower number counts and not
    // the order of making.
    const EmptyTerritoryCVTO& second = Plot(52);
    const EmptyTerritoryCVTO& first = Plot(51);
    EXPECT_EQ(EmptyTerritoryCVTO::GetFrontEmptyKind(), nullptr);
    OpenDistrict(1);
    EXPECT_EQ(EmptyTerritoryCVTO::GetFrontEmptyKind(), &first);
    Own(FARM, eBuildingStatus::Enable, 51);
    ASSERT_TRUE(Field(51));
    EXPECT_EQ(Field(51)->object().name, "territory_farm");
    EXPECT_EQ(EmptyTerritoryCVTO::GetFrontEmptyKind(), &second);

    const ObjID farm = Field(51)->OID();
    Busy(farm, {.kind = EnumAcceleration::Destroy});
    EXPECT_EQ(Effects(*Field(51)->DM_FX), "11401");
    Busy(farm, {.kind = EnumAcceleration::Destroy, .ends = true});
    User::BuildingContainer().Remove(farm);
    step(), step();
    EXPECT_EQ(EmptyTerritoryCVTO::GetFrontEmptyKind(), &first);
    ASSERT_TRUE(Field(51));  // the ruins, through which the plot can be touched
    for (const auto* const collider : Field(51)->object().getAll<Collider>()) EXPECT_FALSE(collider->enabled());
    pass(3.5);
    EXPECT_FALSE(Field(51));
}

TEST_F(Plots, HoldTheirFieldBeforeThePlayerHasEntered) {  // the view may have to go to the field first
    WTerritoryObjContainer::Leave();
    Own(FARM, eBuildingStatus::Enable, 51);
    Plot(51);
    EXPECT_TRUE(Field(51));
}

TEST_F(Plots, FieldsShowWhatTheyHaveMade) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [CONST]
        DEFAULT_SUBLEVEL  0
        [TABLE]
        KIND  Level  SubLevel  Products      Properties
        300   1      0         (Resource.1)  (OutTurnPerTime.601:1:3600)(Capacity.601:1:9999)
        [DEFAULT]
        KIND  MaxLevel
        300   1
    )");
    // ValueIntervalTime is 9000, nine seconds at one unit a second: at 8 s there is no plate yet,
    // at 10 s it reads +9, which is above the MinValue of 5, and at 12 s it has gone.
    LoadSample<CLIENT_BUILDING_RESOURCE_INFO>(
        "[TABLE]\nKIND  Level  EffectIntervalTime  ValueIntervalTime  MinValue\n300   1      50000               9000  "
        "             5");
    Plot(51);
    Own(FARM, eBuildingStatus::Enable, 51);
    const auto plate = [&] { return plates.FindHUD<GUI_HUDResourceProduction>(Field(51)); };
    pass(8);
    EXPECT_FALSE(plate());
    pass(2);
    ASSERT_TRUE(plate());
    EXPECT_EQ(plate()->m_lblNum->text, "+9");
    pass(2);
    EXPECT_FALSE(plate());
}

}  // namespace
}  // namespace game
