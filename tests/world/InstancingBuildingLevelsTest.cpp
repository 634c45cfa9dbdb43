/*
 * Hangs a level plate on a bare object and checks what it hands to the shader through its
 * renderer's properties: the building's level as a number and, as a flag, whether the building can
 * be raised. Each change of a building is followed by a step before the values are read. The last
 * part checks that events hide the plate and that the next change of a building shows it again.
 */
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "events/PlayEvents.h"
#include "model/Holdings.h"
#include "model/guild/GuildPlayer.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "world/graphics/InstancingBuildingLevels.h"
#include "world/modes/SniperViewManager.h"

namespace game {
namespace {

TEST_F(GuiFixture, APlateTellsABuildingsLevelAndWhetherItCanBeRaised) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [CONST]
        DEFAULT_SUBLEVEL  0
        [TABLE]
        KIND  Level  SubLevel  Consumptions
        300   7      0         -
        300   8      0         (Resource.1:500)
        [DEFAULT]
        KIND  MaxLevel
        300   8
    )");
    auto& plate = (new SceneObject("plate"))->add<InstancingBuildingLevels>();
    auto& renderer = plate.object().add<Renderer>();
    plate._renderer = Ref<Renderer>(renderer);
    plate.buildingKind = 300;
    // Reading with [] adds a missing property with a default value instead of failing. The
    // comparison covers the type too: the level has to be an integer, the flag a float.
    const auto told = [&](const char* name) { return renderer.properties[name]; };
    using Value = ShaderValues::mapped_type;

    Build(eBuildingKind::FARM, 7);
    step();
    EXPECT_EQ(told("_NumberIndex"), Value(7));
    EXPECT_EQ(told("_Upgradeable"), Value(0.0f));
    // 400 is less than the 500 that level 8 costs, so the flag turns to 1 through the guild's
    // buff. Building level 7 once more makes the plate look again.
    Give(EnumResourcePoint::Food, 400);
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type          Recipient  BuffTarget  Properties
        1     GuildPassive  Own        (Building)  (ConsumeResource.101:DIS:8000)
    )");
    const ObjID discount(EnumCategory::Buff, 1);
    JoinGuild(50, {Member(7, Rank::R1)});
    MyGuild::Grant(ObjID(EnumCategory::GuildBuilding, 1), {&discount, 1});
    Build(eBuildingKind::FARM, 7);
    step();
    EXPECT_EQ(told("_Upgradeable"), Value(1.0f));
    Build(eBuildingKind::FARM, 8);  // its last level
    step();
    EXPECT_EQ(told("_NumberIndex"), Value(8));
    EXPECT_EQ(told("_Upgradeable"), Value(0.0f));

    const auto look = [&](bool throughScope) {
        // The flag has to be set first, as the event carries no value of its own.
        SniperViewManager::IS_SNIPER_VIEW = throughScope;
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_SNIPERVIEW_OPEN_STATE);
        return renderer.enabled();
    };
    EXPECT_FALSE(look(true));
    EXPECT_TRUE(look(false));
    GameEventHandler::Instance().InvokeDispatchedEvent(DISPATCH_HIDE_BUILDING_LV{.IsShow = false});
    EXPECT_FALSE(renderer.enabled());
    Build(eBuildingKind::FARM, 8);
    step();
    EXPECT_TRUE(renderer.enabled()) << "it was hidden until the next event";
}

}  // namespace
}  // namespace game
