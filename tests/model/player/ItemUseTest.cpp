/*
 * Uses buff and shield items through Util::UseItem and checks whether the player gets a toast, a
 * question or a request to the server. The fixture loads the items and sets the clock to 0, and
 * Run reports a running effect as the server would. What an item does then depends on the
 * strength, the kind and the time left of what already runs. The last test looks only at
 * Util::ConfirmToUseItem, which decides whether an item that he lacks can be paid for.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_BUFF_GROUP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/Holdings.h"
#include "model/player/ItemUse.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_PLUNDER.h"
#include "net/answer/INFO_AtkPlunder.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_USE.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

constexpr int kHour = 3600;

struct ItemUse : GameFixture {
    ItemUse() {
        // All items last 28,800 seconds, eight hours, which the hours given to Run are measured
        // against. The first two belong to one group and so compete with each other.
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name    Type    Group  Properties              AcceptToUseWhenEmpty  Consumptions
            1     Weak    BUFF    10     (Buff.1:28800)          true                  (Resource.5:100)
            2     Strong  BUFF    10     (Buff.2:28800)          false                 -
            3     Short   SHIELD  0      (Shield.1:28800)        false                 -
        )");
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:-10)
            2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:-20)
        )");
        LoadSample<COMMON_ITEM_BUFF_GROUP_INFO>(R"(
            [TABLE]
            TabGroup  ItemList
            10        (Item.1),(Item.2)
        )");
        // From 0 the EndTime of a task is also its time left.
        GameTimer::Instance().Set(0);
        // A request that was never answered must not hold back the next use.
        RuntimeData::ReleaseInventoryPacket();
    }
    static void Run(int item, EnumAcceleration kind, int hours, EnumShieldType type = EnumShieldType::None) {
        // The TaskUID depends on the shield type: a later item buff replaces the earlier one,
        // while the shields of the guild and of the player run side by side.
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {{.TaskUID = 9 + static_cast<int>(type),
                                                                      .GameObjID = ObjID(EnumCategory::Item, item, 1),
                                                                      .EndTime = hours * kHour * 1000,
                                                                      .Acceleration = static_cast<std::int16_t>(kind),
                                                                      .SubType = static_cast<std::int16_t>(type)}}});
    }
};

TEST_F(ItemUse, OfABuffReplacesAWeakerOneOnly) {
    struct Case {
        const char* name;
        int running, hours, item;
        bool refused, asked;
    };
    // The case where none runs must stay first, since nothing ends a running buff between cases.
    // The new buff lasts eight hours: with nine left on the same buff it would be a loss and is
    // refused, with seven left he is asked to confirm. Against another buff the strength decides,
    // not the time.
    const Case cases[] = {
        {"none runs", 0, 0, 1, false, false},        {"a stronger one", 2, 1, 1, true, false},
        {"a weaker one", 1, 1, 2, false, true},      {"the same for longer", 1, 9, 1, true, false},
        {"the same for less", 1, 7, 1, false, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        RuntimeData::ReleaseInventoryPacket();
        if (c.running) Run(c.running, EnumAcceleration::ItemBuff, c.hours);
        Util::UseItem(c.item);
        EXPECT_EQ(Toast() != "", c.refused);
        // Otherwise this toast would still be there for the next case to find.
        ToastMessage::RemoveAll();
        step();
        if (c.asked) Press(Util::Text("UI_COMMON_CONFIRM_YES"));
        if (c.refused) {
            EXPECT_TRUE(HasAskedNothing());
        } else {
            const auto* const asked = Asked<proto::GS_INVEN_USE_BUFF_REQ>();
            ASSERT_TRUE(asked);
            EXPECT_EQ(asked->ItemKIND(), c.item);
            // Ends the request, so that the next case starts with none waiting.
            Answer(answer::GS_INVEN_USE_BUFF_ACK{});
        }
    }
}

TEST_F(ItemUse, OfAShieldAsksForOneOfHisOwn) {
    // Twenty hours are more than the item's eight, so this shield would prevent the use if it
    // counted.
    Run(3, EnumAcceleration::Shield, 20, EnumShieldType::Guild);
    Util::UseItem(3);
    EXPECT_TRUE(Asked<proto::GS_INVEN_USE_SHIELD_REQ>()) << "the guild's doesn't count";
    // The request above got no answer, and the next use has to be judged by the shield alone.
    RuntimeData::ReleaseInventoryPacket();
    Run(3, EnumAcceleration::Shield, 10, EnumShieldType::User);
    Util::UseItem(3);
    EXPECT_NE(Toast(), "") << "the new one would end before his own, though the guild's is the longest";
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(ItemUse, OfAShieldThatFreesPrisonersCostsOne) {
    // With a prisoner held, the use goes through a question and another request than the plain one
    // for shields.
    game::Receive(answer::GS_PLUNDER_LABOR_ACK{.AtkPlunders = {{.PlunderID = ObjID(EnumCategory::Hero, 9, 9)}}});
    for (int uses = 0; uses < 2; ++uses) {  // the answer to the first is late
        Util::UseItem(3);
        step();
        Press(Util::Text("COMMON_UI_BUTTON_ITEM_USE"));
    }
    EXPECT_EQ(Asked<proto::GS_USE_SHIELD_AFTER_PAROLE_REQ>()->KIND(), 3);
    // Asked has taken the one request away; a second would still be found here and would mean a
    // second shield spent.
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(ItemUse, IsPaidForWhenHeHasNone) {
    // Without the third argument an item he lacks is simply missing, even if it could be bought.
    EXPECT_EQ(Util::ConfirmToUseItem(1).ErrorCode, proto::Error::E_INVEN_LACK_ITEM);
    EXPECT_FALSE(Util::ConfirmToUseItem(1, 1, true).CanUse);
    GameFixture::Give(EnumResourcePoint::Gold, 200);
    // One use costs 100, so 200 gold covers two but not three.
    EXPECT_TRUE(Util::ConfirmToUseItem(1, 2, true).CanUse);
    EXPECT_FALSE(Util::ConfirmToUseItem(1, 3, true).CanUse);
    // Gold isn't the matter here: the row of item 2 has AcceptToUseWhenEmpty false.
    EXPECT_FALSE(Util::ConfirmToUseItem(2, 1, true).CanUse) << "that one is never sold so";
}

}  // namespace
}  // namespace game
