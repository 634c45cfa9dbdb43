#include "TerritoryFixture.h"

namespace game {
namespace {
using enum eBuildingKind;
using enum eWorldObjectOrder;
using Menu = std::vector<eWorldObjectOrder>;

TEST_F(TerritoryFixture, ATapOffersWhatTheBuildingCanDoNow) {
    struct Case {
        eBuildingKind kind;
        Menu idle, upgrading;
    };
    const Case cases[] = {
        {BARRACK,
         {BuildingInformation, UpgradeBuilding, ProductSoldier},
         {BuildingInformation, WorkAcceleration, ProductSoldier}},
        {BAR, {BuildingInformation, ProductHero}, {BuildingInformation, WorkAcceleration, ProductHero}},
        {RADARBASE, {BuildingInformation, UpgradeBuilding, RaderSearch}, {BuildingInformation, WorkAcceleration}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(EnumText(c.kind));
        BuildingCVTO& building = Stand(c.kind);
        EXPECT_EQ(MenuAfterTap(building), Menu());  // he doesn't have it yet
        Build(c.kind, 3);
        EXPECT_EQ(MenuAfterTap(building), c.idle);
        Busy(building.OID(), {.id = static_cast<std::int64_t>(c.kind)});
        auto upgrading = MenuAfterTap(building);
        std::ranges::sort(upgrading);
        EXPECT_EQ(upgrading, c.upgrading);
    }
}

}  // namespace
}  // namespace game
