/*
 * Serializes messages and reads them back through their views, first as the root of a buffer and
 * then as a message nested in other data. Damaged or empty input must yield a false result instead
 * of a view.
 */
#include <gtest/gtest.h>

#include "core/Gzip.h"
#include "net/Nested.h"
#include "net/Protocol.h"
#include "net/Take.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/request/GS_USER.h"

namespace game {
namespace {

TEST(Protocol, WritesAndReadsTextsIdsAndLists) {
    const ObjID home(EnumCategory::IsleUser, 1, 7);
    // The three entries hold a full text, an empty one and none, because reading must keep the
    // last two apart: the empty text has bytes, the absent one a null pointer.
    const auto bytes = ToBytes(answer::GS_USER_BOOKMARK_CREATE_ACK{
        .BookmarkInfos = {{.GameObjID = home, .Name = "Zuhause ☂", .PosX = 3}, {.Name = ""}, {}}});
    ASSERT_TRUE(Verify(ePACKET_ID::GS_USER_BOOKMARK_CREATE_ACK, bytes));
    const auto list = static_cast<const proto::GS_USER_BOOKMARK_CREATE_ACK*>(Root(bytes))->BookmarkInfos();
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(ObjID(list[0].GameObjID()), home);
    EXPECT_EQ(Taken<std::string>(list[0].Name()), "Zuhause ☂");
    EXPECT_EQ(list[0].PosX(), 3);
    EXPECT_EQ(list[1].Name().size(), 2u);  // an empty text is its closing zero
    EXPECT_EQ(Taken<std::string>(list[1].Name()), "");
    EXPECT_EQ(list[2].Name().data(), nullptr);
    EXPECT_EQ(ObjID(list[2].GameObjID()), ObjID());
}

TEST(Protocol, OpensMessagesInsideMessages) {
    const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{.Pos_X = 5, .Description = answer::INFO_GAMEOBJECT_DESC_CITY{}});
    // The same wrapper opens plain and gzipped bytes, without being told which it gets.
    const Nested<proto::INFO_GAMEOBJECT> plain(bytes), packed(Util::GZipHelper::Compress(bytes));
    ASSERT_TRUE(plain && packed);
    EXPECT_EQ(packed->Pos_X(), 5);
    EXPECT_TRUE(plain->Description<proto::INFO_GAMEOBJECT_DESC_CITY>());
    // Asking for another type than the one stored gives nothing.
    EXPECT_FALSE(plain->Description<proto::INFO_GAMEOBJECT_DESC_CITY_TOWER>());
    EXPECT_FALSE(Nested<proto::INFO_GAMEOBJECT>(std::span(bytes).first(bytes.size() / 2)));
    EXPECT_FALSE(Nested<proto::INFO_GAMEOBJECT>({}));
}

}  // namespace
}  // namespace game
