/*
 * Exercises the popup that offers a player ways to refill a resource. The fixture loads small
 * samples of the constant, item and advert tables and gives him 12 of one recovery item, so that
 * the rows of the popup follow from known data. The test then clicks through them and compares the
 * requests sent; a step lies between an event and a check on what the popup redraws.
 */
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/Holdings.h"
#include "model/player/AdHistoryContainer.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_INVEN.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_VigorLackPopup.h"

namespace game {
namespace {

struct VigorLack : GameFixture {
    VigorLack() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            ACTIONPOINT_RECOVERY_ITEM_01     31
            ACTIONPOINT_RECOVERY_ITEM_02     32
            GLOBAL_PVP_BATTLE_TICKET_ITEM_01 33)");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type     Name    Properties
            31    INVALID  Small   -
            32    INVALID  Large   -
            33    INVALID  Ticket  -
            40    ADREWARD Advert  (Resource.11:25))");
        LoadSample<COMMON_ADVERTISE_INFO>(R"(
            [CONST]
            AD_BEHAVIOR_TYPE_REWARD_LIMIT_CNT  5
            AD_BEHAVIOR_TYPE_VIEW_COOL_TIME    60
            [ITEMTYPETABLE]
            KIND  Type  Rewards
            9     3     (Item.40:1))");
        User::AdHistoryContainer().SetLastRefreshTime(RealTimer::UtcNow());
        // Item 32 gets no stock, which is why its row is shown but disabled. The number 500 has to
        // come back in the use request, which names the owned object and not just its kind.
        Receive(
            answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 31, 500), .Count = 12}}});
    }
    static GUI_VigorLackPopup::Block& Row(const GUI_VigorLackPopup& popup, int row) {
        return *popup.sheetItem->GetSheetBlockHandler<GUI_VigorLackPopup::Block>(row);
    }
};

TEST_F(VigorLack, IsHelpedByItemsAndAdverts) {
    const auto& popup = *Open<GUI_VigorLackPopup>({.type = EnumResourcePoint::CommanderHaviorPoint});
    ASSERT_EQ(popup.sheetItem->ItemCount(), 3);
    EXPECT_TRUE(Row(popup, 0).btn_AdView->active());
    EXPECT_FALSE(Row(popup, 2).btn_useitem->isEnabled()) << "he has none";
    Row(popup, 1).btn_useitem->click();
    const auto& use = *Asked<proto::GS_INVEN_USE_RESOURCE_REQ>();
    EXPECT_EQ(use.ItemID(), ObjID(EnumCategory::Item, 31, 500));

    Row(popup, 0).btn_AdView->click();
    EXPECT_EQ(Asked<proto::GS_ADVERTISE_ITEM_REWARD_REQ>()->Command(), 1);
    step();
    EXPECT_FALSE(Row(popup, 0).btn_AdView->isEnabled());
    // The advert button stays disabled after the click until this event releases it.
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
    step();
    EXPECT_TRUE(Row(popup, 0).btn_AdView->isEnabled());
    // Item 33 alone fills the list for the ticket: item 40 pays out Resource.11, so it brings no
    // advert row here.
    EXPECT_EQ(Open<GUI_VigorLackPopup>({.type = EnumResourcePoint::GlobalPVPTicket})->sheetItem->ItemCount(), 1);
}

}  // namespace
}  // namespace game
