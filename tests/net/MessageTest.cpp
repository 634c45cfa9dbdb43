/*
 * Checks messages on both sides of the wire: what ToBytes writes and what the readers get back
 * from it. Where the layout itself matters, the bytes are compared with literal ones or with those
 * that Hand puts together; elsewhere they are read again, field by field. The readers look into
 * the buffer they were given, so it has to live as long as they are used. Nested does the same for
 * a message packed inside another and logs what it can't open.
 */
#include <gtest/gtest.h>

#include "core/system/Gzip.h"
#include "engine/Log.h"
#include "net/answer/GS_GEM.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/messages/Protocol.h"
#include "net/messages/Take.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_COMBAT.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/request/BT_BATTLE.h"
#include "net/request/GS_USER.h"
#include "world/battle/Hand.h"

namespace game {
namespace {

using Raw = std::vector<std::uint8_t>;

TEST(Message, LiesInTheBytesThatTheServerExpects) {
    // The first number leads to the table at byte 8. The table's own 4 leads back to the vtable at
    // byte 4, which has two sizes and no fields.
    EXPECT_EQ(ToBytes(request::GS_USER_PING_REQ{}), (Raw{8, 0, 0, 0, 4, 0, 4, 0, 4, 0, 0, 0}));
    // The vtable starts at byte 6 after two bytes of padding, and this puts the 64-bit coin at
    // byte 16, a multiple of 8.
    EXPECT_EQ(ToBytes(answer::GS_GEM_REFRESH_NFY{.CurCoin = 1}),
              (Raw{12, 0, 0, 0, 0, 0, 6, 0, 12, 0, 4, 0, 6, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0}));
}

TEST(Message, BringsTextsIdsAndListsAcross) {
    const ObjID home(EnumCategory::IsleUser, 1, 7);
    const auto bytes = ToBytes(answer::GS_USER_BOOKMARK_CREATE_ACK{
        .BookmarkInfos = {{.GameObjID = home, .Name = "Zuhause ☂", .PosX = 3}, {.Name = ""}, {}}});
    ASSERT_TRUE(Verify(ePACKET_ID::GS_USER_BOOKMARK_CREATE_ACK, bytes));
    const auto list = static_cast<const proto::GS_USER_BOOKMARK_CREATE_ACK*>(Root(bytes))->BookmarkInfos();
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(ObjID(list[0].GameObjID()), home);
    EXPECT_EQ(Taken<std::string>(list[0].Name()), "Zuhause ☂");
    EXPECT_EQ(list[0].PosX(), 3);
    // A text that is given but empty still has content in the message, unlike the missing one of
    // the third bookmark, which also reads as "".
    EXPECT_EQ(list[1].Name().size(), 2u);  // an empty text consists of its closing zero
    EXPECT_EQ(Taken<std::string>(list[2].Name()), "");
    EXPECT_EQ(ObjID(list[2].GameObjID()), ObjID());
    // For null, OrEmpty returns a record whose fields read as 0 or empty; otherwise it returns the
    // very record it was given.
    const proto::INFO_BOOKMARK& none = proto::OrEmpty<proto::INFO_BOOKMARK>(nullptr);
    EXPECT_TRUE(none.PosX() == 0 && none.Name().empty() && !none.GameObjID());
    EXPECT_EQ(&proto::OrEmpty(&list[0]), &list[0]);

    const auto request = ToBytes(request::GS_USER_BOOKMARK_DELETE_REQ{.BookmarkGameObjIDs = {home, ObjID(9)}});
    const auto* const read = Open<proto::GS_USER_BOOKMARK_DELETE_REQ>(request);
    ASSERT_TRUE(read);
    EXPECT_EQ(Taken<std::vector<ObjID>>(read->BookmarkGameObjIDs()), (std::vector{home, ObjID(9)}));
}

// Numbers of the other signedness and enums convert without a cast. What could lose digits doesn't.
using Count = request::Number<std::int32_t>;
using Ratio = request::Number<float>;
static_assert(std::is_convertible_v<std::uint32_t, Count> && std::is_convertible_v<EnumCategory, Count> &&
              std::is_convertible_v<double, Ratio>);
// Refused at compile time are 64 bits into 32, a fraction into a whole number, and an int into a
// bool.
static_assert(!std::is_convertible_v<std::int64_t, Count> && !std::is_convertible_v<float, Count> &&
              !std::is_convertible_v<int, request::Number<bool>>);

TEST(Message, OpensAnotherInside) {
    const Raw bytes = ToBytes(answer::INFO_GAMEOBJECT{.Pos_X = 5, .Description = answer::INFO_GAMEOBJECT_DESC_CITY{}});
    const Raw packed = Util::GZipHelper::Compress(bytes);
    using Object = Nested<proto::INFO_GAMEOBJECT>;
    std::optional<Object> kept;
    {
        // The second argument is the size after unpacking. Without it, the bytes are read as they
        // are, not unpacked.
        const Object object(packed, std::ssize(bytes));
        ASSERT_TRUE(object);
        EXPECT_TRUE(object->Description<proto::INFO_GAMEOBJECT_DESC_CITY>());
        EXPECT_FALSE(object->Description<proto::INFO_GAMEOBJECT_DESC_CITY_TOWER>());
        // The copy is read after the first object is gone, so it must not depend on it.
        kept = object;
    }
    EXPECT_EQ((*kept)->Pos_X(), 5);
    EXPECT_EQ(Raw(kept->Bytes().begin(), kept->Bytes().end()), bytes);
    EXPECT_TRUE(Object(bytes));

    // Empties the log, so that the counts below start from here.
    engine::takeLog();
    EXPECT_FALSE(Object({}));
    EXPECT_FALSE(Object(packed, 0));
    EXPECT_TRUE(engine::takeLog().empty());  // empty data is no error
    // A wrong size, half of the packed bytes and half of the plain ones fail in turn, with one log
    // entry each.
    EXPECT_FALSE(Object(packed, 12));
    EXPECT_FALSE(Object(std::span(packed).first(packed.size() / 2)));
    EXPECT_FALSE(Object(std::span(bytes).first(bytes.size() / 2)));
    EXPECT_EQ(engine::takeLog().size(), 3u);
}

TEST(Message, LaysABattlesTriggerInTheLibrarysOrder) {
    const auto bytes = ToBytes(request::BT_BATTLE_TRIGGER_DATA{
        .TriggerData = request::INFO_COMBAT_TRIGGER_DATA{
            .ID = 7,
            .IsOR = true,
            .Conditions = {{1009, ToBytes(request::INFO_COMBAT_TRIGGER_CONDITION_TIME_DATA{})},
                           {1008, ToBytes(request::INFO_COMBAT_TRIGGER_CONDITION_LPFULL_DATA{})}},
            .Actions = {{1008, ToBytes(request::INFO_COMBAT_TRIGGER_ACTION_REMOVE_TRIGGER_DATA{})}},
            .RepeatTime = 3,
            .NeedNotify = true}});
    Hand hand;
    // The content is finished as a message of its own and then stored as a list of bytes beside
    // its kind.
    const auto message = [&](std::int32_t kind) {
        Hand content;
        const Hand::Made held = hand.List(content.Finish(content.Record({})));
        return hand.Record({{0, kind}, {1, held}});
    };
    // Hand lays things down in the order of its calls, so these lines decide where the parts lie:
    // the conditions, then the action, then the two lists and the trigger. Other orders would hold
    // the same data in different bytes.
    const Hand::Made time = message(1009), full = message(1008), remove = message(1008);
    const Hand::Made conditions = hand.List<Hand::Made>({time, full}), actions = hand.List<Hand::Made>({remove});
    // Slot 5 is left out because the message above doesn't set it.
    const Hand::Made trigger =
        hand.Record({{0, std::int64_t{7}}, {1, true}, {2, conditions}, {3, actions}, {4, 3}, {6, true}});
    EXPECT_EQ(bytes, hand.Finish(hand.Record({{0, trigger}})));
}

}  // namespace
}  // namespace game
