/*
 * One table holds several sheets of event pages, and these tests check that their rows can be used
 * alike through IQDTEventData. Where a sheet has nothing to say, the interface answers with a
 * default. Popup rows are found by group and layout together. Both tests free the table when they
 * are done, so pointers and lists taken from it shouldn't be used after that.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(EventPages, AnswerAlikeWhereverTheyStand) {
    auto& table = LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
        [SCHEDULE_EVENT]
        KIND  UI_Type    Notice_Title  Notice_Text
        1     Buy_Event  TITLE         TEXT
        [USERSCHEDULE_EVENT]
        KIND  UI_Type  Page_DescText  MoveTarget             TabCategory
        2     -        ONE,TWO        (BuildingUpgrade.7:3)  4
        [EXCHANGE_EVENT]
        KIND  UI_Type           TabCategory
        3     Event_ExChange    4
    )");
    const IQDTEventData* const plain = table.GetSCHEDULE_EVENT(1);
    const IQDTEventData* const user = table.GetUSERSCHEDULE_EVENT(2);
    const IQDTEventData* const exchange = table.GetEXCHANGE_EVENT(3);
    // Stops the test here if a row is missing, since the pointers are followed below.
    ASSERT_TRUE(plain && user && exchange);
    EXPECT_EQ(plain->GetUIType(), EnumEvent_UIType::Buy_Event);
    EXPECT_EQ(plain->GetNoticeTitleKey(), "TITLE");
    EXPECT_EQ(plain->GetNoticeTextKey(), "TEXT");
    // This sheet has no columns for a target or a tab in the sample, so the defaults come back: an
    // empty id and 0.
    EXPECT_TRUE(plain->GetMoveTarget().IsEmpty());
    EXPECT_EQ(plain->GetTabCategory(), 0);
    // The row leaves UI_Type empty, and this layout is what such a page falls back to.
    EXPECT_EQ(user->GetUIType(), EnumEvent_UIType::Event_ShopPoint);
    EXPECT_EQ(user->GetPageDescTextKeys().size(), 2u);
    EXPECT_EQ(user->GetMoveTarget(), ObjID(EnumMissionCategory::BuildingUpgrade, 7, 3));
    EXPECT_EQ(user->GetTabCategory(), 4);
    // The sample gives this row a TabCategory of 4, but pages of this sheet don't report it
    // through the interface.
    EXPECT_EQ(exchange->GetTabCategory(), 0);
    EXPECT_TRUE(dynamic_cast<const CLIENT_MISSION_SPECIAL_EVENT::tagUSERSCHEDULE_EVENT*>(user));
    EXPECT_FALSE(dynamic_cast<const CLIENT_MISSION_SPECIAL_EVENT::tagUSERSCHEDULE_EVENT*>(plain));
    table.Free();
}

TEST(EventPopups, HaveTheRowsOfTheirGroupAndLayout) {
    auto& table = LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
        [NEWPOPUP_EVENT]
        KIND  GroupKIND  UI_Type
        1002  1000       New_Hero_7_Days_5Tab
        1003  1000       New_Hero_7_Days_3Tab
        1001  1000       New_Hero_7_Days_5Tab
        [EXPLORE_BATTLE_EVENT]
        KIND  GroupKIND  UI_Type
        4001  1000       New_Hero_7_Days_3Tab
    )");
    // Row 1003 has another layout and stands between the two that match. They are still found
    // together, in the order of the table and not by KIND.
    const auto tabs = table.GetNEWPOPUP_EVENT_ByDIC(1000, EnumEvent_UIType::New_Hero_7_Days_5Tab);
    ASSERT_EQ(tabs.size(), 2u);
    EXPECT_EQ(tabs[0].KIND, 1002);
    EXPECT_EQ(tabs[1].KIND, 1001);
    EXPECT_TRUE(table.GetNEWPOPUP_EVENT_ByDIC(1000, EnumEvent_UIType::Event_ShopPoint).empty());
    // Both sheets use group 1000 with this layout, and each lookup stays in its own sheet: row
    // 1003 isn't counted here.
    EXPECT_EQ(table.GetEXPLORE_BATTLE_EVENT_ByDIC(1000, EnumEvent_UIType::New_Hero_7_Days_3Tab).size(), 1u);
    table.Free();
}

}  // namespace
}  // namespace game
