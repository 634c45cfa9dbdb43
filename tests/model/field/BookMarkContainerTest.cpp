/*
 * Sends bookmark records through the same bytes and reader as a server answer and checks the
 * stored bookmark together with the event each change raises. The fixture listens for that event
 * and keeps the latest one, so each check of it has to follow its change directly.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "model/field/BookMarkContainer.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_USER.h"

namespace game {
namespace {

struct BookMarks : testing::Test {
    BookMarks() {
        auto& hub = GameEventHandler::Instance();
        hub.Dispatcher().AttachListener({this, &BookMarks::OnGameEvent}, eEventPriority::Normal,
                                        {DATA_BASE_INFO_BOOKMARK::ID});
    }
    void OnGameEvent(std::string_view, const EventParam& param) { last = *param.As<DATA_BASE_INFO_BOOKMARK>(); }

    Ptr<BookMarkContainer> bookmarks = BookMarkContainer::New();
    DATA_BASE_INFO_BOOKMARK last;
};

TEST_F(BookMarks, FollowTheServer) {
    const ObjID home(EnumCategory::Bookmark, 0, 7), isle(EnumCategory::IsleUser, 0, 8);
    const auto Receive = [&](answer::INFO_BOOKMARK record) {
        // The empty second record must be skipped, which the count of 1 below proves.
        const auto bytes = ToBytes(answer::GS_USER_BOOKMARK_CREATE_ACK{.BookmarkInfos = {std::move(record), {}}});
        bookmarks->Upsert(static_cast<const proto::GS_USER_BOOKMARK_CREATE_ACK*>(Root(bytes))->BookmarkInfos());
    };
    Receive({.GameObjID = home, .Kind = 2, .Name = "Zuhause ☂", .PosX = 3, .PosY = 4, .TargetObjID = isle});
    ASSERT_EQ(bookmarks->Count(), 1);
    const Ptr<const BookMarkObj> bookmark = bookmarks->GetData(home);
    EXPECT_EQ(bookmark->Kind, EnumBookmarkKind::Friend);
    EXPECT_EQ(bookmark->Name, "Zuhause ☂");
    EXPECT_EQ(bookmark->PosX * 10 + bookmark->PosY, 34);
    EXPECT_EQ(bookmark->TargetObjID, isle);
    EXPECT_TRUE(last.kPrev.IsEmpty());

    // The known ID updates the object in place, so the pointer fetched earlier shows the new name.
    // Fields that the record leaves out are emptied, not kept.
    Receive({.GameObjID = home, .Name = "Home"});
    EXPECT_EQ(bookmark->Name, "Home");
    EXPECT_TRUE(bookmark->TargetObjID.IsEmpty());
    // The previous ID is set when the bookmark existed before, and empty when it is new.
    EXPECT_EQ(last.kPrev, home);

    bookmarks->Remove(home);
    EXPECT_EQ(last.kCurr, home);
    EXPECT_TRUE(last.removed);
}

}  // namespace
}  // namespace game
