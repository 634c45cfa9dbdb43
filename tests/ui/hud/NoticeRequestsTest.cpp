/*
 * Touches notices over world objects twice each and checks that the server gets one request at
 * most, or none where the player can't make use of the notice.
 */
#include "PlateFixture.h"
#include "net/answer/GS_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "ui/GameFixture.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"

namespace game {
namespace {
using enum eWorldObjectOrder;

TEST_F(GameFixture, ATouchOnANoticeAsksTheServerOnce) {
    const auto touch = [](const ObjID& over, const GUI_HUDNoticeIcon::PARAM& notice) {
        auto* const icon = GUIScene::WorldGUIManager()->OpenHUD<GUI_HUDNoticeIcon>(&PlatePlace::Make(over), notice);
        step();
        icon->m_btnAction->click();
        // This click comes before any answer, so the notice itself has to hold it back.
        icon->m_btnAction->click();
        EXPECT_TRUE(icon->IsOpened());
    };
    const ObjID market(EnumCategory::Building, eBuildingKind::MARKET, 0);
    touch(market, {.operation = BuildingSuppressionLock});
    const auto* const unlock = Asked<proto::GS_BUILDING_UNLOCK_REQ>();
    EXPECT_EQ(ObjID(unlock->BuildingID()).KIND(), market.KIND());
    Answer(answer::GS_BUILDING_UNLOCK_ACK{});
    // Both touches are judged together by the one check below, which wants neither of them to have
    // sent anything.
    touch(market, {.operation = GuildHelpRequest, .listIDs = {4}});
    touch(ObjID(EnumCategory::Mine, 1, 5), {.operation = GemMineHarvest});
    EXPECT_TRUE(HasAskedNothing()) << "he has no guild";
}

}  // namespace
}  // namespace game
