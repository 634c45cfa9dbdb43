/*
 * Checks the inventory of items, treasures and coupons as server messages change it. Messages with
 * items set the counts, and messages with timed tasks mark an item as in use, which lowers the
 * available count and grants its buff. The tests also cover the event that sums up a batch, the
 * search for accelerators and resource boxes, and the marks on treasure elements that have
 * changed.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/items/InventoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/INFO_ITEM.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// The content ID names the kind without a number, and counts are asked for by it. The tasks need
// the full ID below, whose number 1 matches the one that Item gives.
constexpr std::uint64_t kBuff = ObjID::MakeContentID(EnumCategory::Item, 1);
const ObjID kBuffItem(kBuff, 1), kTreasure(EnumCategory::Treasure, 5, 1);

struct Inventory : testing::Test {
    Inventory() {
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type         Properties
            1     BUFF         (Buff.1)
            2     ACCELERATOR  (Accelerator.2:ADD:-900)
            3     ACCELERATOR  (Accelerator.1:ADD:60)
            4     RESOURCE     (Resource.1:1000)
        )");
        // Level 0 names the element group and only level 2 has a skill, so a treasure at level 1
        // grants no buff.
        LoadSample<COMMON_TREASURE_INFO>(R"(
            [TABLE]
            KIND  LV  Skills    TreasureGroup
            5     0   -         (Element.7)
            5     2   (Buff.1)  -
        )");
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
        )");
    }
    static answer::INFO_ITEM Item(std::uint64_t kind, int count) {
        return {.ItemID = ObjID(EnumCategory::Item, kind, 1), .Count = count};
    }
    static void Receive(std::vector<answer::INFO_ITEM> items) {
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = std::move(items)});
    }
    // Starts or ends the use of an item. Both messages carry the same TaskUID, so the second
    // removes the task that the first one made.
    static void Run(const ObjID& item, bool runs) {
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .TimedTask = {{.TaskUID = 9,
                           .GameObjID = item,
                           .EndTime = 99'999'999,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::ItemBuff),
                           .RemoveFlag = !runs}}});
    }
    static std::size_t Buffs() {
        return User::CUserBuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Building, 0)}).size();
    }
    InventoryContainer& items = User::InventoryContainer();
};

TEST_F(Inventory, HoldsBackWhatIsInUse) {
    Receive({Item(1, 3)});
    Run(kBuffItem, true);
    // Three are held and one is in use, so two are left. When the task ends the third is available
    // again without a new item message.
    EXPECT_EQ(items.GetItemCount(kBuff), 2);
    EXPECT_EQ(Buffs(), 1u);
    Run(kBuffItem, false);
    EXPECT_EQ(items.GetItemCount(kBuff), 3);
    EXPECT_EQ(Buffs(), 0u);
}

// The server may send the treasure or the record of its use first.
TEST_F(Inventory, GrantsTheBuffOfATreasureThatIsInUse) {
    const auto treasure = [](int level) {
        return answer::INFO_ITEM{
            .ItemID = kTreasure,
            .Count = 1,
            .Description = ToBytes(answer::INFO_ITEM_DESC_TREASURE{.LV = static_cast<std::uint8_t>(level)})};
    };
    // The use is known before the treasure is, so there is no level yet and no buff to grant. The
    // buff must come with the treasure itself, as the task isn't sent again, and must go when the
    // level no longer has the skill.
    Run(kTreasure, true);
    EXPECT_EQ(Buffs(), 0u);
    Receive({treasure(2)});
    EXPECT_EQ(Buffs(), 1u);
    Receive({treasure(1)});
    EXPECT_EQ(Buffs(), 0u);
}

TEST_F(Inventory, TellsWhatABatchBroughtAndTook) {
    Receive({Item(1, 3), Item(4, 5)});
    DATA_BASE_INFO_ITEM heard;
    // Copies the whole event, since it is looked at only after the dispatch. The listener is
    // attached after the first batch, which therefore isn't heard.
    const auto listen = [&](std::string_view, const EventParam& param) { heard = *param.As<DATA_BASE_INFO_ITEM>(); };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal, {DATA_BASE_INFO_ITEM::ID});
    const ObjID coupon(EnumCategory::Coupon, 1, 1);
    Receive({Item(1, 0),
             Item(2, 4),
             Item(4, 5),
             {.ItemID = coupon, .Count = 2},
             {.ItemID = ObjID(EnumCategory::Equipment, 1, 1), .Count = 1}});
    // Only differences are listed: kind 1 falls from 3 to 0, kind 2 is new with 4, and kind 4
    // stays at 5 and is absent. The equipment isn't reported here either.
    EXPECT_EQ(heard.m_diffamount,
              (std::map<std::uint64_t, std::int64_t>{
                  {kBuff, -3}, {ObjID::MakeContentID(EnumCategory::Item, 2), 4}, {coupon.ContentID(), 2}}));
    EXPECT_FALSE(items.GetItem(kBuff));
    EXPECT_EQ(items.Count(), 3) << "equipment is kept elsewhere";
}

TEST_F(Inventory, FindsWhatSpeedsUpATask) {
    Receive({Item(2, 2), Item(3, 5), Item(4, 9)});
    // Items of both accelerator types count for this work, whatever the sign of their value: 2 *
    // 900 + 5 * 60 = 2100 seconds.
    EXPECT_EQ(UserTimedTaskManager::GetAccelTime_FromUserItem(EnumAcceleration::Learn), 2 * 900 + 5 * 60);
    EXPECT_EQ(items.GetAllAcceleration(EnumAcceleration::Learn, false).size(), 1u);
    EXPECT_EQ(items.GetAllResourceItem(EnumResourcePoint::Food).size(), 1u);
    EXPECT_TRUE(items.GetAllResourceItem(EnumResourcePoint::Oil).empty());
}

TEST_F(Inventory, MarksElementsUntilThePlayerHasLooked) {
    // Sends the treasure with one element of kind 7 at the given exp and tells whether it is
    // marked as changed. The level is left at 0, the row that names this element.
    const auto receive = [&](int exp) {
        const auto element = ObjID(EnumCategory::Element, 7, exp, 1);
        Receive({{.ItemID = kTreasure,
                  .Count = 1,
                  .Description = ToBytes(answer::INFO_ITEM_DESC_TREASURE{.Elements = {element}})}});
        const auto& changes = items.GetTreasureChangedData(kTreasure.ContentID());
        return changes.at(7).IsChanged();
    };
    items.SetTreasureDataInited();
    EXPECT_FALSE(receive(1)) << "he hasn't got it yet";
    EXPECT_TRUE(receive(2));
    // The alarm belongs to the first time that the element is obtained. Once cleared, it doesn't
    // come back with later changes, although the mark does.
    EXPECT_TRUE(items.TreasureFirstGetAlarms.contains(7));
    items.TreasureFirstGetAlarms.clear();
    EXPECT_TRUE(receive(3));
    EXPECT_TRUE(items.TreasureFirstGetAlarms.empty());
    // After the player has looked, the same exp is no change any more, but the next higher one is.
    items.ResetTreasureChangedData(kTreasure.ContentID());
    EXPECT_FALSE(receive(3));
    EXPECT_TRUE(receive(4));
}

}  // namespace
}  // namespace game
