/*
 * Checks how the player pays for moving his base or for calling a march back, with an item or with
 * gold. A test gives him what he owns, opens a popup for a cell or a march, clicks and compares
 * the request that went out. A request stays open until the test answers it, and meanwhile a
 * further popup can't send the same one. Clicks that follow each other closely need a pass() in
 * between where the popup ignores fast taps.
 */
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_FIELD.h"
#include "net/proto/GS_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_GuildMoveUserIslePopup.h"
#include "ui/field/GUI_MoveUserIslePopup.h"

namespace game {
namespace {

using Popup = GUI_MoveUserIslePopup;

struct BaseMove : GameFixture {
    BaseMove() {
        // These constants name the item kinds: 1 moves the base, 2 calls a march back and 3 moves
        // it onto the guild's land. The gold price comes from Consumptions of the kind in
        // question, here 100 for both 1 and 2.
        LoadSample<COMMON_CONST_INFO>("[CONST]\nMOVE_BASE_ITEM     1\nSQUAD_RETURN_ITEM  2\nMOVE_BASE_GUILD_ITEM 3");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name  Consumptions
            1     Van   (Resource.5:100)
            2     Horn  (Resource.5:100))");
    }
    Popup& OpenPopup(const Popup::PARAM& param) {
        Popup& popup = *Open<Popup>(param);
        step();
        return popup;
    }
};

TEST_F(BaseMove, CostsGoldOnlyWithoutTheItem) {
    Popup* popup = &OpenPopup({.cell = {3, 4}});
    EXPECT_FALSE(popup->btn_MoveItem->active());
    popup->btn_MoveGold->click();
    EXPECT_NE(Box(), "");  // the player hasn't enough gold
    EXPECT_TRUE(HasAskedNothing());
    MessageBox::RemoveAll();

    // Exactly the price, so this also checks that 100 of 100 is enough.
    Give(EnumResourcePoint::Gold, 100);
    popup->Refresh({});
    pass(1);  // a second tap right after the first is ignored
    popup->btn_MoveGold->click();
    const auto* asked = Asked<proto::GS_FIELD_TASK_ISLE_MOVE_REQ>();
    EXPECT_EQ(asked->TargetX(), 3);
    EXPECT_EQ(asked->ConsumeGold(), 100);
    EXPECT_TRUE(asked->ConsumeItem().empty());
    EXPECT_FALSE(popup->IsOpened());
    // Without this answer the first move would still be open, and the click in the next popup
    // would send nothing.
    Answer(answer::GS_FIELD_TASK_ISLE_MOVE_ACK{});

    const ObjID van(EnumCategory::Item, 1, 77);
    Give(van, 2);
    popup = &OpenPopup({.cell = {3, 4}});
    EXPECT_FALSE(popup->btn_MoveGold->active());
    popup->btn_MoveItem->click();
    asked = Asked<proto::GS_FIELD_TASK_ISLE_MOVE_REQ>();
    EXPECT_EQ(ObjID(asked->ConsumeItem()[0].ItemID()), van);
    EXPECT_EQ(asked->ConsumeGold(), 0);
}

TEST_F(BaseMove, CallsAMarchBackInstead) {
    Give(EnumResourcePoint::Gold, 100);
    const ObjID march = FieldPlayer::March({.number = 5});
    OpenPopup({.returningMarch = march}).btn_MoveGold->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_CANCEL_REQ>()->FieldTaskID()), march);

    // The second order is for another march, and pass(1) rules out the guard against fast taps. So
    // it is the open request for march 5 that holds this one back, and the popup stays open for
    // another try.
    Popup& popup = OpenPopup({.returningMarch = FieldPlayer::March({.number = 6})});
    pass(1);
    popup.btn_MoveGold->click();
    EXPECT_TRUE(HasAskedNothing()) << "the first is still unanswered";
    EXPECT_TRUE(popup.IsOpened());
    Answer(answer::GS_FIELD_TASK_CANCEL_ACK{});
    pass(1);
    popup.btn_MoveGold->click();
    EXPECT_TRUE(Asked<proto::GS_FIELD_TASK_CANCEL_REQ>());
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(BaseMove, IsPaidForOnceWhileTheAnswerIsLate) {
    Give(EnumResourcePoint::Gold, 500);
    Give(ObjID(EnumCategory::Item, 1, 77), 1);
    Give(ObjID(EnumCategory::Item, 2, 78), 1);
    // Both orders of a case go through a popup of their own, so a guard kept inside one popup
    // wouldn't be enough. The move of the first case is still unanswered when the second begins,
    // yet a call back goes out: the two kinds of request don't block each other.
    const struct {
        Popup::PARAM orders[2];
        ePACKET_ID request;
    } cases[] = {
        {{{.cell = {3, 4}}, {.cell = {3, 4}}}, ePACKET_ID::GS_FIELD_TASK_ISLE_MOVE_REQ},
        // One item doesn't pay for two marches.
        {{{.returningMarch = FieldPlayer::March({.number = 5})}, {.returningMarch = FieldPlayer::March({.number = 6})}},
         ePACKET_ID::GS_FIELD_TASK_CANCEL_REQ},
    };
    for (const auto& [orders, request] : cases) {
        for (const Popup::PARAM& order : orders) OpenPopup(order).btn_MoveItem->click();
        EXPECT_EQ(CountAsked(request), 1);
    }
}

TEST_F(BaseMove, OffersGoldOnceTheItemIsUsedUp) {
    Give(ObjID(EnumCategory::Item, 1, 77), 1);
    const Popup& popup = OpenPopup({.cell = {3, 4}});
    EXPECT_FALSE(popup.btn_MoveGold->active());
    // The answer names the item without a count, which leaves none of it. The popup was opened
    // while he had one and has to change its buttons while it is open.
    Answer(answer::GS_FIELD_TASK_ISLE_MOVE_ACK{.Item = {{.ItemID = ObjID(EnumCategory::Item, 1, 77)}}});
    step();
    EXPECT_TRUE(popup.btn_MoveGold->active());
}

TEST_F(BaseMove, TakesTheGuildsItemOnItsLand) {
    JoinGuild(50, {Member(7, Rank::R1)});
    auto& popup = *Open<GUI_GuildMoveUserIslePopup>({{3, 4}});
    step();
    popup.btn_Move->click();
    EXPECT_EQ(Toast(), "E_INVEN_LACK_ITEM");
    const ObjID item(EnumCategory::Item, 3, 77);
    Give(item, 2);
    // No pass() lies between the two clicks, so a click refused for lack of the item must not hold
    // up the next one.
    popup.btn_Move->click();
    const auto* const asked = Asked<proto::GS_FIELD_TASK_ISLE_MOVE_REQ>();
    EXPECT_EQ(ObjID(asked->ConsumeItem()[0].ItemID()), item);
    EXPECT_EQ(asked->IsleMoveType(), static_cast<int>(EnumFieldIsleMoveType::Guild));
    EXPECT_FALSE(popup.IsOpened());
}

}  // namespace
}  // namespace game
