/*
 * Puts new marks into a container of its own and takes them out again, checking both what it holds
 * and which events it sends. The fixture hears every event on the hub, keeps their names in order
 * and stores a copy of the latest mark event. Records pass through the packed server message
 * first, so the container reads them in the form in which they arrive.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "model/player/NewMarkContainer.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_USER.h"

namespace game {
namespace {

struct NewMarks : testing::Test {
    NewMarks() {
        auto& hub = GameEventHandler::Instance();
        hub.Dispatcher().AttachWholeListener({this, &NewMarks::OnGameEvent}, eEventPriority::Normal);
    }
    void OnGameEvent(std::string_view eventID, const EventParam& param) {
        // The names are joined in the order of arrival, so a comparison also shows an event that
        // is missing or sent twice.
        heard += std::string(eventID) + " ";
        if (const auto* event = param.As<DATA_BASE_INFO_NEWMARK>()) last = *event;
    }
    void Receive(std::vector<answer::INFO_NEWMARK> records) {
        const auto bytes = ToBytes(answer::GS_USER_NEWMARK_UPDATE_NFY{.NewMark = std::move(records)});
        // The marks are read in place from bytes, which therefore has to live until Upsert
        // returns.
        marks->Upsert(static_cast<const proto::GS_USER_NEWMARK_UPDATE_NFY*>(Root(bytes))->NewMark());
    }

    Ptr<NewMarkContainer> marks = NewMarkContainer::New();
    std::string heard;
    DATA_BASE_INFO_NEWMARK last;
};

TEST_F(NewMarks, AreCountedByCategoryUntilSeen) {
    const ObjID first = NewMarkContainer::MakeNewMarkID(EnumNewMark::Hero, 1, 5);
    const ObjID second = NewMarkContainer::MakeNewMarkID(EnumNewMark::Hero, 1, 6);
    // The third record has no ID and is left out of the count.
    Receive({{.NewMarkID = first, .Value = 1}, {.NewMarkID = second, .Value = 1}, {.Value = 1}});
    EXPECT_EQ(marks->GetMarkCount(EnumNewMark::Hero), 2);
    EXPECT_EQ(marks->GetData(EnumNewMark::Hero, 1, 6)->Value, 1);

    // A mark goes in two ways, by a Value of 0 or by RemoveFlag, even if its Value is still 1.
    Receive({{.NewMarkID = first, .Value = 0}, {.NewMarkID = second, .Value = 1, .RemoveFlag = true}});
    EXPECT_TRUE(marks->GetCollection(EnumNewMark::Hero).empty());
    // The event names both marks and their category although the container no longer has them, so
    // a listener can still tell what to redraw.
    EXPECT_TRUE(last.updatedItemDic.at(first) && last.updatedItemDic.at(second));
    EXPECT_TRUE(last.updatedNewMarkCategory.contains(EnumNewMark::Hero));
}

TEST_F(NewMarks, TellWhenASeenOneShowedElsewhereToo) {
    const ObjID achievement = NewMarkContainer::MakeNewMarkID(EnumNewMark::Operation, 20, 1);
    const ObjID operation = NewMarkContainer::MakeNewMarkID(EnumNewMark::Operation, 21, 1);
    const ObjID siege = NewMarkContainer::MakeNewMarkID(EnumNewMark::SiegeWarReservation, 1, 1);
    Receive({{.NewMarkID = achievement, .Value = 1},
             {.NewMarkID = operation, .Value = 1},
             {.NewMarkID = siege, .Value = 1}});
    // Three new marks make one event. The exchange empties the string, so that the next check sees
    // only what Remove sends.
    EXPECT_EQ(std::exchange(heard, ""), "BOTH.DATA_BASE_INFO_NEWMARK ");
    marks->Remove(std::vector{achievement, operation, siege});
    // Two Operation marks lead to a single achievement event. The events for other places come
    // first, and the general one closes the batch.
    EXPECT_EQ(heard,
              "DISPATCH.UPDATE_UI_ACHIEVE_HERO DISPATCH.UI_NEWMARK_SIEGEWAR_RESERVATION BOTH.DATA_BASE_INFO_NEWMARK ");
}

}  // namespace
}  // namespace game
