/*
 * Checks the pieces of equipment that the player holds, the slots in which he wears them, and the
 * buffs that follow from both. Item messages fill the inventory container, which counts pieces,
 * finds the best one for a slot and reports upgrades. Slot records go to the slot container, which
 * grants and withdraws the buffs of pieces, awakenings and sets and reports what changed. The
 * buffs are read back from the user's buff manager.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "events/UIEvents.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "net/answer/INFO_EQUIPMENT.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/INFO_EQUIPMENT.h"
#include "net/proto/INFO_ITEM.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct OwnEquipment : testing::Test {
    OwnEquipment() {
        // Two pieces of one SetGroup make a set.
        LoadSample<COMMON_CONST_INFO>("[CONST]\nEQUIPMENT_SET_GROUP_COUNT 2\n");
        // Kinds 1 and 2 share position 1, and kind 3 has position 2. Kinds 1 to 3 are of set group
        // 7 with different tiers, so a set can be mixed. Only kind 1 has a second level, with
        // another skill and a higher RECOMMEND_VALUE.
        LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Pos  SetGroup  Tier  Skills      RECOMMEND_VALUE  AwakenKind
            1     1   2     1    7         3     (Buff.1)    10               0
            1     2   2     1    7         3     (Buff.2)    99               0
            2     1   2     1    7         2     -           10               1
            3     1   2     2    7         2     -           5                0
            4     1   1     1    7         9     -           500              0
        )");
        LoadSample<COMMON_ITEM_EQUIP_AWAKEN_INFO>(R"(
            [TABLE]
            KIND  AwakenLV  Skills
            2     1         (Buff.3)
        )");
        // The set has rows for tier 2 alone. A set with a piece of tier 3 in it finds its option
        // only because the lowest tier counts.
        LoadSample<COMMON_ITEM_EQUIP_SET_INFO>(R"(
            [TABLE]
            KIND  Tier  LV  SetOption
            7     2     1   (Buff.4)
            7     2     2   (Buff.5)
        )");
        // The buffs differ in nothing but their KIND, so the tests can tell by the number which
        // source granted them.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
            2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
            3     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
            4     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
            5     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
        )");
    }
    // The number tells pieces of the same kind apart.
    static ObjID Piece(std::uint64_t kind, int number = 1) { return ObjID(EnumCategory::Equipment, kind, number); }
    static answer::INFO_ITEM Item(const ObjID& id, int level = 1, int exp = 0, int count = 1) {
        return {.ItemID = id,
                .Count = count,
                .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{
                    .LV = static_cast<std::uint8_t>(level), .Exp = exp, .Installed = 1})};
    }
    static void Receive(std::vector<answer::INFO_ITEM> items) {
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = std::move(items)});
    }
    // The player puts a piece on, changes it or takes it off.
    static void Wear(const ObjID& id, int level = 1, int awakening = 0, bool installed = true) {
        // The record is read through a pointer from Root, so the bytes are kept in a variable
        // until Upsert is done.
        const auto bytes = ToBytes(answer::INFO_EQUIPMENT_SLOT{.ItemID = id,
                                                               .LV = static_cast<std::uint8_t>(level),
                                                               .AwakenLV = static_cast<std::uint8_t>(awakening),
                                                               .Installed = installed});
        User::EquipmentSlotContainer().Upsert(*static_cast<const proto::INFO_EQUIPMENT_SLOT*>(Root(bytes)));
    }
    // Joins the kinds of the active buffs and sorts the characters, so "14" means Buff.1 and
    // Buff.4. This works only while the kinds have a single digit.
    static std::string Buffs() {
        std::string kinds;
        for (const auto* buff :
             User::CUserBuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Building, 0)})) {
            kinds += std::to_string(buff->GetKIND());
        }
        std::ranges::sort(kinds);
        return kinds;
    }
    // These refer to the containers of User, so a test mustn't destroy the User instance while it
    // uses them.
    EquipInventoryContainer& pieces = User::EquipInventoryContainer();
    EquipmentSlotContainer& worn = User::EquipmentSlotContainer();
};

TEST_F(OwnEquipment, KnowsTheBestOfTheCommanderForEachSlot) {
    Receive({Item(Piece(2)),
             Item(Piece(1, 9)),
             Item(Piece(1, 8)),
             Item(Piece(4)),
             {.ItemID = ObjID(EnumCategory::Item, 1, 1), .Count = 1}});
    // The fifth entry is a plain item and isn't counted. The hero's piece is, although the count
    // by kind below leaves it out.
    EXPECT_EQ(pieces.Count(), 4);
    EXPECT_EQ(pieces.GetEquipmentCount(Piece(1).ContentID()), 2);
    EXPECT_EQ(pieces.GetEquipmentCount(Piece(4).ContentID()), 0) << "a hero's";
    // Kind 1 wins with tier 3 over tier 2. Of its two pieces the lower number wins, although
    // number 9 came first.
    EXPECT_EQ(pieces.GetEquipmentMax(1)->MyObjID, Piece(1, 8)) << "of the higher tier, and the older one";
    EXPECT_TRUE(pieces.IsRecommendEquipment(1, 11));
    EXPECT_TRUE(pieces.IsRecommendEquipment(1, 10)) << "he wears none";
    Wear(Piece(1, 8));
    // The worn piece has a value of 10 itself, and an equal value is no improvement.
    EXPECT_FALSE(pieces.IsRecommendEquipment(1, 10));
    // Four pieces are held and one is worn; the hero's piece is among the other three.
    EXPECT_EQ(pieces.GetUninstalledEquipmentIDs().size(), 3u);

    // A count of 0 removes a piece, even the one that is worn, and the best is then looked for
    // among those that remain.
    Receive({Item(Piece(1, 8), 1, 0, 0), Item(Piece(1, 9), 1, 0, 0)});
    EXPECT_EQ(pieces.GetEquipmentMax(1)->MyObjID, Piece(2));
}

TEST_F(OwnEquipment, TellsOfAnUpgrade) {
    std::string heard;
    // Writes each event as level.exp before and after, so that the values and the number of events
    // are checked in one text.
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<UI_COMMANDER_EQUIPMENT_UPGRADE>();
        heard += std::to_string(event->prevLV) + "." + std::to_string(event->prevExp) + ">" +
                 std::to_string(event->currLV) + "." + std::to_string(event->currExp) + " ";
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {UI_COMMANDER_EQUIPMENT_UPGRADE::ID});
    // The first message only makes the pieces known and tells of no upgrade. Then a new level and
    // new experience are reported once each, a repeated record isn't, and neither is the rise of
    // the hero's piece.
    Receive({Item(Piece(1)), Item(Piece(4))});
    Receive({Item(Piece(1), 2, 0), Item(Piece(4), 2, 0)});
    Receive({Item(Piece(1), 2, 5)});
    Receive({Item(Piece(1), 2, 5)});
    EXPECT_EQ(heard, "1.0>2.0 2.0>2.5 ");
    // The row of level 2 has 99, but the value from the arrival at level 1 stays.
    EXPECT_EQ(pieces.GetData(Piece(1))->RecommendValue, 10) << "as it came";
    // The listener writes to a local variable by reference, so it mustn't outlive the test.
    GameEventHandler::Instance().Reset();
}

TEST_F(OwnEquipment, GrantsWhatIsWornAndTheSetOfItsLowestPiece) {
    using State = DATA_BASE_INFO_EQUIPMENT_SLOT::State;
    State set{}, equip{}, buff{};
    // Keeps the states of the latest event only. In the step "the same again" the buff state must
    // go from MODIFY back to NONE, so an event is expected even when nothing has changed.
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<DATA_BASE_INFO_EQUIPMENT_SLOT>();
        set = event->eStateSetGroupBuff, equip = event->eStateEquip, buff = event->eStateBuff;
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_EQUIPMENT_SLOT::ID});
    struct Step {
        const char* name;
        ObjID piece;
        int level, awakening;
        bool installed;
        const char* buffs;
        State equip, buff, set;
    };
    // Every step builds on the ones before it. The set takes the lowest tier and level of its
    // pieces: with kind 1 at level 2 and kind 3 at level 1 it stays at Buff.4, and it moves to
    // Buff.5 once kind 3 reaches level 2. In the last step kind 1 is still worn and gives Buff.2,
    // the awakening of kind 2 gives Buff.3, and the set is back at level 1 with Buff.4.
    const Step steps[] = {
        {"one piece", Piece(1), 1, 0, true, "1", State::INSERT, State::INSERT, State::NONE},
        {"a complete set", Piece(3), 1, 0, true, "14", State::INSERT, State::INSERT, State::INSERT},
        {"a better piece", Piece(1), 2, 0, true, "24", State::NONE, State::MODIFY, State::NONE},
        {"the same again", Piece(1), 2, 0, true, "24", State::NONE, State::NONE, State::NONE},
        {"the lowest one rises", Piece(3), 2, 0, true, "25", State::NONE, State::MODIFY, State::MODIFY},
        {"one is taken off", Piece(3), 2, 0, false, "2", State::REMOVE, State::REMOVE, State::REMOVE},
        {"an awakened one", Piece(2), 1, 1, true, "234", State::INSERT, State::INSERT, State::INSERT},
    };
    for (const Step& step : steps) {
        SCOPED_TRACE(step.name);
        Wear(step.piece, step.level, step.awakening, step.installed);
        EXPECT_EQ(Buffs(), step.buffs);
        EXPECT_EQ(equip, step.equip);
        EXPECT_EQ(buff, step.buff);
        EXPECT_EQ(set, step.set);
    }
    // Clearing the slots must also withdraw the buffs they granted.
    worn.Clear();
    EXPECT_EQ(Buffs(), "");
    GameEventHandler::Instance().Reset();
}

// Lists of items also name pieces that the player doesn't wear.
TEST_F(OwnEquipment, IsWornOnlyWhenItsRecordSaysSo) {
    // Passes an item record straight to the slot container and tells whether the piece is then
    // worn at position 1. The calls share the container, so the last one starts with the piece on
    // and shows that a count of 0 takes it off despite Installed.
    const auto take = [&](int count, bool installed) {
        const auto bytes = ToBytes(answer::INFO_ITEM{
            .ItemID = Piece(1),
            .Count = count,
            .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = 1, .Installed = installed})});
        worn.Upsert(*static_cast<const proto::INFO_ITEM*>(Root(bytes)));
        return worn.GetIDByPos(1) == Piece(1);
    };
    EXPECT_FALSE(take(1, false));
    EXPECT_TRUE(take(1, true));
    EXPECT_FALSE(take(0, true)) << "sold";
}

}  // namespace
}  // namespace game
