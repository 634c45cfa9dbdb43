/*
 * Tests the smaller popups about the player's commander: changing his name, the salary of the
 * ranks, the effects for a new rank or level, the list of buffs and the refilling of points. Each
 * test loads small tables, sets the player's data, opens a popup and then reads its labels and
 * sheets or the requests it has sent. Changes to the holdings reach an open popup with the next
 * step. The tables are shared instances that outlive a test, so they are freed again, by the
 * fixture or at the end of the test that loaded them.
 */
#include "core/text/Format.h"
#include "data/tables/CLIENT_CDR_BUFF_INFO.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_ITEM_TICKET_INFO.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "net/Error.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Take.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_INVEN.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/player/GUI_CommanderAbilityPopup.h"
#include "ui/player/GUI_CommanderChargePopup.h"
#include "ui/player/GUI_CommanderLevelup.h"
#include "ui/player/GUI_CommanderNickNameChangePopup.h"
#include "ui/player/GUI_CommanderRankRewardPopup.h"
#include "ui/player/GUI_CommanderRankup.h"

namespace game {
namespace {

// Names may have 3 to 6 characters. Changing one costs two of item 9 or 30 gold. The insignia
// table has two grades for RANK 1, so KIND and RANK differ from the second row on.
struct CommanderPopups : GameFixture {
    CommanderPopups() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nUSER_NAME_MIN 3\nUSER_NAME_MAX 6\n");
        LoadSample<COMMON_ITEM_TICKET_INFO>(
            "[TABLE]\nKIND Consumptions Properties\n1 (Item.9:2) (Resource.4:1)(Resource.5:30)");
        LoadSample<COMMON_COMMANDER_INSIGNIA_INFO>(R"(
            [TABLE]
            KIND  RANK  Grade  Name    Rewards
            1     1     1      FIRST   (Resource.4:1)
            2     1     2      FIRST2  (Resource.4:1)
            3     2     1      SECOND  (Resource.4:2)
            4     3     1      THIRD   (Resource.4:3)
        )");
    }
    ~CommanderPopups() override {
        COMMON_CONST_INFO::Instance().Free();
        COMMON_ITEM_TICKET_INFO::Instance().Free();
        COMMON_COMMANDER_INSIGNIA_INFO::Instance().Free();
    }
};

// Some faults are found in the popup itself, while whether a name is taken is left to the server.
// The test goes through the local checks first and then through two overlapping questions to the
// server.
TEST_F(CommanderPopups, JudgeANameWhileItIsTyped) {
    UnicodeFilterZQ::Instance().SetData({{.str_Data = "a-zA-Z0-9"}}, {});
    User::UserBaseData().UserName = "Kimm";
    const auto& popup = *Open<GUI_CommanderNickNameChangePopup>();
    EXPECT_EQ(popup.lbl_err->text, "");
    EXPECT_TRUE(popup.Root_Gold->active()) << "he has no ticket";
    EXPECT_NE(popup.lbl_GoldCout->text.find("30"), std::string::npos);
    // Two are needed, as the ticket's Consumptions say. From then on the popup offers the ticket
    // instead of gold.
    Give(ObjID(EnumCategory::Item, 9), 2);
    step();
    EXPECT_TRUE(popup.Root_Ticket->active());
    // "Ab" is shorter than 3. "A b c" has a fitting length of 5, but the filter's letters and
    // digits don't include blanks. "Kimm" is his present name. "Lee1" passes and must stay last,
    // because the server is asked about the name that is left in the input.
    const std::pair<const char*, const char*> cases[] = {{"Ab", "COMMANDER_NAME_CHANGE_MESSAGE_02"},
                                                         {"A b c", "COMMANDER_NAME_CHANGE_MESSAGE_04"},
                                                         {"Kimm", "COMMANDER_NAME_CHANGE_ER_2"},
                                                         {"Lee1", ""}};
    for (const auto& [name, finding] : cases) {
        SCOPED_TRACE(name);
        popup.ipt_nickName->value = name;
        EXPECT_EQ(popup.lbl_err->text, finding);
    }
    pass(2);
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_USER_FIND_NAME_REQ>()->Name()), "Lee1");
    // Lee2 is typed while the question about Lee1 is still open. The answer that user 8 has that
    // name must not be taken as a finding about Lee2.
    popup.ipt_nickName->value = "Lee2";
    pass(2);
    Answer(answer::GS_USER_FIND_NAME_ACK{.User = {{.UserID = 8}}});
    EXPECT_EQ(popup.lbl_err->text, "") << "that was about the earlier name";
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_USER_FIND_NAME_REQ>()->Name()), "Lee2");
    // For this question a refusal is the good outcome: nobody was found, so the name is free and
    // can be taken.
    Refuse(ePACKET_ID::GS_USER_FIND_NAME_ACK, static_cast<int>(proto::Error::E_USER_NAME_NOT_FOUND));
    EXPECT_EQ(popup.lbl_err->text, "COMMANDER_NAME_CHANGE_MESSAGE_01");
    popup.btn_changeTicket->click();
    EXPECT_EQ(Taken<std::string>(Asked<proto::GS_USER_NAME_UPDATE_REQ>()->Name()), "Lee2");
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(CommanderPopups, ListTheSalaryOfEachRank) {
    std::string ranks = "[TABLE]\nKIND RANK Grade Name Rewards\n";
    // KIND and RANK are the same number here, and each rank has one grade.
    for (int rank = 1; rank <= 20; ++rank) ranks += *Format("{0} {0} 1 RANK{0} (Resource.4:1)\n", rank);
    LoadSample<COMMON_COMMANDER_INSIGNIA_INFO>(ranks);
    // Each rank has a line with its name and one with its salary. The rank after the player's own comes into view.
    for (const auto& [own, line] : {std::pair(0, 0), {10, 20}, {20, 39}}) {
        SCOPED_TRACE(own);
        User::UserBaseData().Rank = own;
        const Ref popup = Open<GUI_CommanderRankRewardPopup>();
        EXPECT_EQ(popup->sheet_Rewards->ItemCount(), 40);
        // With rank 10 the next one is 11, whose name is at line (11 - 1) * 2 = 20. After rank 20
        // nothing follows, so the last line, 39, is in view. Lines far from there have no block,
        // which the next check uses to prove that the sheet has scrolled.
        EXPECT_TRUE(popup->sheet_Rewards->FindBlockGameObjectAt(line));
        EXPECT_FALSE(popup->sheet_Rewards->FindBlockGameObjectAt(line < 20 ? 39 : 0));
        popup->Close();
    }
}

TEST_F(CommanderPopups, CelebrateANewRankAndANewLevel) {
    // The parameters are KINDs, not RANKs: KIND 2 is the second grade of RANK 1, and KIND 3 is the
    // first grade of RANK 2. So the popup begins with two grades and changes to one.
    const auto& rank = *Open<GUI_CommanderRankup>({.prev = 2, .curr = 3});
    EXPECT_EQ(rank.lbl_Title->text, "COMMANDER_INSIGNIA_PROMOTION_EFFECT_TITLE");
    const auto grades = [&] {
        return std::ranges::count_if(rank.spr_Grades, [](const auto& grade) { return grade->active(); });
    };
    EXPECT_EQ(grades(), 2);
    pass(1.5);
    EXPECT_EQ(grades(), 1);
    Escape();
    EXPECT_FALSE(rank.IsOpened());

    LoadSample<COMMON_COMMANDER_INFO>(R"(
        [TABLE]
        LV  HaviorPointMAX  BattlePower  Properties
        1   50              100          (Resource.12:1)
        2   60              2000         (Resource.12:2)(Resource.13:1)(Resource.4:9)
    )");
    const auto& level = *Open<GUI_CommanderLevelup>({.newLevel = 2, .prevLevel = 1});
    EXPECT_EQ(level.prevPoint->lbl_CommanderPoint->text, "0");
    EXPECT_EQ(level.curPoint->lbl_CommanderPoint->text, "4");
    // This is the BattlePower of level 2, with a separator for thousands.
    EXPECT_EQ(level.curPoint->lbl_BattlePoint->text, "2,000");
    COMMON_COMMANDER_INFO::Instance().Free();
}

// The rows 1000 and 2000 are sections, and the numbers after them are their buffs. An open section
// lists the buff with ShownFlag 0; those with 1 and -1 stay out here.
TEST_F(CommanderPopups, OpenOneSectionOfBuffsAtATime) {
    LoadSample<CLIENT_CDR_BUFF_INFO>(R"(
        [TABLE]
        Kind  NameKey   BuffEffectID  ShownFlag
        1000  OWN                     0
        1001  ALWAYS    (Unit.1)      0
        1002  WITHONE   (Unit.1)      1
        1003  NEVER     (Unit.1)      -1
        2000  RESOURCE                0
        2001  FOOD      (Unit.1)      0
    )");
    const auto& popup = *Open<GUI_CommanderAbilityPopup>();
    // Sections and buffs share one sheet, and asking for a Section gives null on a buff's row,
    // which tells them apart. Each row adds its name and a space, so the expected strings end with
    // three more sections whose names are empty.
    const auto rows = [&] {
        step();
        std::string rows;
        for (int i = 0; i < popup.m_sheetBuff->ItemCount(); ++i) {
            const auto* const section = popup.m_sheetBuff->GetItemData<GUI_CommanderAbilityPopup::Section>(i);
            rows += section ? section->name + (section->isOpen ? ": " : " ")
                            : popup.m_sheetBuff->GetItemData<GUI_CommanderAbilityPopup::Buff>(i)->name + " ";
        }
        return rows;
    };
    EXPECT_EQ(rows(), "OWN RESOURCE    ");
    EXPECT_TRUE(tap(*popup.m_sheetBuff->FindBlockGameObjectAt(0)));
    EXPECT_EQ(rows(), "OWN: ALWAYS RESOURCE    ");
    // While OWN is open its buff is at row 1, so RESOURCE has moved to row 2. Opening it closes
    // OWN.
    EXPECT_TRUE(tap(*popup.m_sheetBuff->FindBlockGameObjectAt(2)));
    EXPECT_EQ(rows(), "OWN RESOURCE: FOOD    ");
    CLIENT_CDR_BUFF_INFO::Instance().Free();
}

// Item 7 gives 25 points. With 40 of 100 the player lacks 60, so three items are the most that
// make sense, although he has five: 40 + 3 * 25 = 115.
TEST_F(CommanderPopups, FillUpPoints) {
    LoadSample<COMMON_COMMANDER_POINT>(
        "[TABLE]\nKIND Consumptions Properties MaxPoint\n11 (Resource.5:20) (Resource.11:50) 100");
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Properties\n7 1 (Resource.11:25)");
    LoadSample<COMMON_COMMANDER_INFO>("[TABLE]\nLV HaviorPointMAX\n1 100");
    User::UserBaseData().UserLevel = 1;
    Give(EnumResourcePoint::CommanderHaviorPoint, 40);
    Give(ObjID(EnumCategory::Item, 7), 5);
    const auto& popup = *Open<GUI_CommanderChargePopup>({.points = EnumResourcePoint::CommanderHaviorPoint});
    EXPECT_EQ(popup.m_sheetItem->ItemCount(), 1) << "he has no gold";
    EXPECT_EQ(popup.m_lblItemCount->text, "3/3");
    EXPECT_EQ(popup.m_lblTargetState->text, "115/100");
    tap(*popup.m_goUseItemUI->child("m_btnDecrease"));
    // 59 are lacking now, which still takes three items. The maximum stays, and the renewed popup
    // must not put his choice of two back to it.
    Give(EnumResourcePoint::CommanderHaviorPoint, 41);  // one has come back by itself
    step();
    EXPECT_EQ(popup.m_lblItemCount->text, "2/3") << "he has chosen that";
    popup.m_btnUseItem->click();
    EXPECT_EQ(Asked<proto::GS_INVEN_USE_RESOURCE_REQ>()->Count(), 2);
    // Just 10 are lacking, so one item is enough and the chosen two are cut down to it.
    Give(EnumResourcePoint::CommanderHaviorPoint, 90);
    step();
    EXPECT_EQ(popup.m_lblItemCount->text, "1/1") << "less is lacking now";
    Give(EnumResourcePoint::CommanderHaviorPoint, 100);
    step();
    EXPECT_EQ(popup.m_lblItemCount->text, "--");
    EXPECT_FALSE(popup.m_goUseItemUI->child("m_btnIncrease")->get<UIButtonBase>()->isEnabled()) << "they are full";
    Give(EnumResourcePoint::Gold, 500);
    step();
    // The entry for gold is put before the item, which moves from row 0 to row 1. The selection
    // follows the item and not the row number.
    EXPECT_EQ(popup.m_sheetItem->GetSelectedItemIndex(), 1) << "gold is a way, too, and comes first";
    EXPECT_TRUE(popup.m_btnUseItem->active());
    COMMON_COMMANDER_INFO::Instance().Free();
    COMMON_COMMANDER_POINT::Instance().Free();
    COMMON_ITEM_INFO::Instance().Free();
}

}  // namespace
}  // namespace game
