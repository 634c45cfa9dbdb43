/*
 * Checks what guild requests ask for and when they are not sent. The fixture takes its login
 * request away first; each test then calls the senders and reads either what they return or the
 * message they produced.
 */
#include "core/Enums.h"
#include "data/tables/COMMON_GUILD_LOG_INFO.h"
#include "net/SessionFixture.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_LOGIN.h"
#include "requests/Guild.h"
#include "requests/Session.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct GuildRequests : SessionFixture {
    GuildRequests() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    }
};

TEST_F(GuildRequests, AskForLogsUntilAllAreThere) {
    LoadSample<COMMON_GUILD_LOG_INFO>(R"(
        [CONST]
        GUILD_LOG_NORMAL_COUNT_MAX    50
        GUILD_LOG_FESTIVAL_COUNT_MAX  20
    )");
    using Type = EnumGuildLogType;
    // A count at the limit asks for no more: 49 of 50 asks, 50 doesn't. The 20 festival logs are
    // refused by their own limit, as the normal one would let them pass.
    for (const auto [type, count, asks] :
         {std::tuple{Type::NORMAL, 49, true}, {Type::NORMAL, 50, false}, {Type::FESTIVAL, 20, false}}) {
        EXPECT_EQ(SendHandle::SendGS_GUILD_LOG_REQ({}, type, count, 0), asks) << count;
    }
}

TEST_F(GuildRequests, SendSupportToWhomTheServerPicks) {
    SendHandle::SendGS_GUILD_SUPPORT_ASSET_PERSONAL_REQ({8}, {ObjID(1, 2)});
    EXPECT_TRUE(Asked<proto::GS_GUILD_SUPPORT_ASSET_REQ>()->ReceiverID());
    // Here 5 is the number of receivers; the message names none of them.
    SendHandle::SendGS_GUILD_SUPPORT_ASSET_RANDOM_REQ(5, {ObjID(1, 2)});
    const auto* const random = Asked<proto::GS_GUILD_SUPPORT_ASSET_REQ>();
    EXPECT_EQ(random->ReceiverCount(), 5);
    EXPECT_FALSE(random->ReceiverID()) << "it isn't even empty";
}

TEST_F(GuildRequests, FoundAGuildByBothItsNames) {
    // The short name goes first here but travels as NickName.
    SendHandle::SendGS_GUILD_CREATE_REQ("ABC", "Alphabet", "Hi", 1, 2, 3, 4);
    const auto* const request = Asked<proto::GS_GUILD_CREATE_REQ>();
    ASSERT_TRUE(request);
    EXPECT_EQ(Taken<std::string>(request->Name()), "Alphabet");
    EXPECT_EQ(Taken<std::string>(request->NickName()), "ABC");
}

}  // namespace
}  // namespace game
