/*
 * Follows an outpost from its naming through rallies, renaming and upgrades until it is given up.
 * The Outposts fixture sets small limits and prices, and the tests change food, marches or an
 * outpost's state under an open window. Most windows need a step() before they show such a change.
 * Toasts are removed between two refusals so that the next check reads a new one.
 */
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "net/answer/GS_FIELD.h"
#include "net/messages/Take.h"
#include "net/proto/GS_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/field/GUI_OutpostBuildPopup.h"
#include "ui/field/GUI_OutpostInfoWindow.h"
#include "ui/field/GUI_OutpostUpgradeWindow.h"
#include "ui/messages/GUI_CommonInputPopup.h"

namespace game {
namespace {

struct Outposts : FieldPlayer {  // at most two outposts, whose next level takes food
    Outposts() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            DEFAULT_CAPACITY_TASK_TROOP  3
            OUTPOST_DEFAULT_COUNT  2
            OUTPOST_NAME_MIN       3
            OUTPOST_NAME_MAX       8)");
        // Building costs 1200 and level 2 costs 2000, so the 1500 food given below pays for a new
        // outpost but not for an upgrade.
        LoadSample<COMMON_FIELD_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  HP    MaxHero  Consumptions
            1     1      60    2        (Resource.1:1200)
            1     2      1500  3        (Resource.1:2000))");
        Give(EnumResourcePoint::Food, 1500);
        User::UserBaseData().UserName = "Kim";
    }
};

TEST_F(Outposts, AreNamedAndPaidBeforeAnybodyLeaves) {
    Outpost(1, 150);
    const auto& popup = *Open<GUI_OutpostBuildPopup>({.cell = {130, 140}});
    step();
    // One outpost stands already, so the suggested name carries the number 2.
    EXPECT_TRUE(popup.ipt_Name->value->ends_with("_2")) << *popup.ipt_Name->value;
    const auto* const food = popup.needs.sheet->GetItemData<Need>(0);
    // The row shows what he has before what it costs, with thousands separated.
    EXPECT_NE(food->name.find("1,500"), food->name.npos);
    EXPECT_TRUE(food->name.ends_with(" / 1,200")) << food->name;
    const struct {
        const char* name;
        const char* reason;
    } cases[] = {
        {"ab", "E_FIELD_INVALID_OUTPOST_NAME_LENGTH"},
        {"123456789", "E_FIELD_INVALID_OUTPOST_NAME_LENGTH"},
        {"a<b>", "E_FIELD_INVALID_OUTPOST_BANNED_WORD"},
    };
    // Names may have 3 to 8 characters. "ab" has 2 and "123456789" has 9, while "a<b>" has 4 and
    // so fails for its characters alone.
    for (const auto& [name, reason] : cases) {
        popup.ipt_Name->value = name;
        popup.btn_Build->click();
        EXPECT_EQ(Toast(), Util::Text(reason)) << name;
        ToastMessage::RemoveAll();
        pass(1);
    }
    // Give() sets the amount and doesn't add to it: 100 is left here, not 1600, and that is below
    // the price of 1200.
    Give(EnumResourcePoint::Food, 100);
    step();
    EXPECT_FALSE(popup.btn_Build->isEnabled());
    Give(EnumResourcePoint::Food, 1500);
    step();
    popup.ipt_Name->value = "Alpha";
    popup.btn_Build->click();
    EXPECT_TRUE(LedTo("GUI_BattleInfoPopup3"));
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(Outposts, SendSquadsToARallyNearbyOnceItsPlaceIsInSight) {
    Outpost(1, 150);
    const ObjID meeting(EnumCategory::IsleUser, 0, 8);
    // The popup opens before the meeting place is known, so it can't work out a distance yet. It
    // has to catch up when the place appears.
    const auto& popup = *Open<GUI_BattleInfoPopup3>({.departure = {.departure = RallyDeparture{.meetingID = meeting}}});
    step();
    // The outpost is at 150 and the meeting place at 160, which makes the 10km below.
    Stand({.GameObjID = meeting, .Pos_X = 160, .Pos_Y = 100, .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{}});
    step();
    EXPECT_EQ(popup.listStartPosUI[0].lblDistance->text, "10km");
    EXPECT_TRUE(popup.listStartPosUI[0].goSelect->active());
}

TEST_F(Outposts, AreTooManyWhileOneIsOnItsWay) {
    Outpost(1, 150);
    // A planned outpost counts towards the limit of 2 only once a march is heading for it. Until
    // then there is 1, and with the march there are 2.
    const ObjID planned = Outpost(2, 170, EnumOutpostStatus::None);
    const auto& popup = *Open<GUI_OutpostBuildPopup>({.cell = {130, 140}});
    // The short name shows which check was reached. The limit is tested first, so as long as the
    // name is what he is told about, there is still room for an outpost.
    popup.ipt_Name->value = "ab";
    popup.btn_Build->click();
    EXPECT_EQ(Toast(), Util::Text("E_FIELD_INVALID_OUTPOST_NAME_LENGTH")) << "nobody is going to build the other one";
    ToastMessage::RemoveAll();
    pass(1);
    March({.from = base, .to = planned});
    popup.btn_Build->click();
    EXPECT_EQ(Toast(), Util::Text("E_FIELD_OUTPOST_LIMIT_OVER"));
}

TEST_F(Outposts, AreRenamedAndGivenUp) {
    UnicodeFilterZQ::Instance().SetData({{.str_Data = "a-zA-Z"}}, {});
    const ObjID outpost = Outpost(1, 150);
    const auto& window = *Open<GUI_OutpostInfoWindow>({.outpost = outpost});
    EXPECT_EQ(window.lbl_Durability->text, "30/60");
    // 30 of the 60 HP that the table gives level 1.
    EXPECT_FLOAT_EQ(window.prog_Durability->value, 0.5f);
    tap(*window.btn_ChangeName);
    step();
    const auto input = Opened<GUI_CommonInputPopup>();
    input->ipt_Text->value = "a<b>";
    input->btn_Exec->click();
    EXPECT_EQ(Toast(), Util::Text("E_FIELD_INVALID_OUTPOST_BANNED_WORD"));
    input->ipt_Text->value = "Beta";
    input->btn_Exec->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ>()->Name()), "Beta");
    // A refusal must leave the popup and its text alone, so that the next click sends "Beta" again
    // without any typing. Only the successful answer closes it.
    Refuse(ePACKET_ID::GS_FIELD_OUTPOST_CHANGE_NAME_ACK, 1);
    EXPECT_TRUE(input->IsOpened()) << "with what he has typed";
    input->btn_Exec->click();
    EXPECT_TRUE(Asked<proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ>());
    Answer(answer::GS_FIELD_OUTPOST_CHANGE_NAME_ACK{});
    EXPECT_FALSE(input->IsOpened());
    MessageBox::RemoveAll();

    // A march that set out from this outpost keeps it from being given up. The window stays open,
    // and the same click works once the marches are gone.
    March({.from = outpost, .to = ObjID(EnumCategory::City, 1)});
    window.btn_Discard->click();
    EXPECT_TRUE(HasAskedNothing()) << "his squads are out";
    EXPECT_TRUE(window.IsOpened());
    Field::FieldTaskContainer().Clear();
    window.btn_Discard->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_OUTPOST_DESTROY_REQ>()->OutpostID()), outpost);
}

TEST_F(Outposts, GrowWhileTheyAreNotAtWork) {
    // With 2000 food the price is covered, so the button can be disabled only because of the
    // outpost's state.
    const ObjID outpost = Outpost(1, 150, EnumOutpostStatus::Upgrading);
    Give(EnumResourcePoint::Food, 2000);
    const auto& window = *Open<GUI_OutpostUpgradeWindow>({.outpost = outpost});
    step();
    // The HP of level 2, the level he would get.
    EXPECT_EQ(window.sheetInformation->GetItemData<GUI_OutpostUpgradeWindow::ItemData>(1)->value, 1500);
    EXPECT_FALSE(window.btnUpgrade->isEnabled());
    // The same number again replaces the outpost's state, which ends the upgrade.
    Outpost(1, 150);
    step();
    // One short of the price, then exactly the price.
    Give(EnumResourcePoint::Food, 1999);
    step();
    EXPECT_FALSE(window.btnUpgrade->isEnabled());
    Give(EnumResourcePoint::Food, 2000);
    step();
    window.btnUpgrade->click();
    EXPECT_TRUE(Asked<proto::GS_FIELD_USER_OUTPOST_UPGRADE_REQ>());
    EXPECT_FALSE(window.IsOpened());
}

}  // namespace
}  // namespace game
