// Tests the small game server's rules for the chat.
#include <set>

#include "core/Enums.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_GUILD.h"
#include "net/request/GS_CHAT.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_TRANS.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"

namespace game {
namespace {

struct GameRulesOfChat : GameRules {};

// Speaks in the guild every two minutes for an hour. Somebody besides him must speak each time,
// and members who speak must be shown as logged in.
TEST_F(GameRulesOfChat, LetOnlyWhoIsThereSpeakInTheGuild) {
    Wait(38 * 60);  // so that Ben calls for an attack in minutes when he would otherwise be away
    JoinGuild();
    // The wait stands in the loop's step, so the clock moves along with minute through 30 rounds,
    // from 0 to 58.
    for (int minute = 0; minute < 60; minute += 2, Wait(2 * 60)) {
        // A set, so that one member who speaks twice doesn't pass for two.
        std::set<std::int64_t> speakers;
        const auto said = Does(request::GS_CHAT_GUILD_SET_REQ{.Message = "Hello"});
        for (const peer::Answer& each : *said) {
            if (each.protocol == ePACKET_ID::GS_CHAT_GUILD_SET_ACK)
                speakers.insert(Open<proto::GS_CHAT_GUILD_SET_ACK>(each.message)->ChatInfo()->SenderUID());
        }
        EXPECT_GT(speakers.size(), 1u) << minute;
        // Asked without a wait in between, so that the list shows the same moment as the messages.
        const auto known = Does(request::GS_GUILD_MEMBER_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)});
        const auto list = Open<proto::GS_GUILD_MEMBER_ACK>(known->front().message);
        for (const auto& member : list->GuildMemberInfo()) {
            if (speakers.contains(member.UserInfo()->UserID())) EXPECT_TRUE(member.LoginStatus()) << minute;
        }
    }
}

TEST_F(GameRulesOfChat, MoveToAnotherServerWithHim) {
    // The move takes place although Does returns nothing; that he now speaks on server 4 is the
    // proof.
    ASSERT_FALSE(Does(request::GS_TRANS_SERVER_DIRECT_REQ{.TargerServID = 4})) << "the client expects error 0";
    Come();
    const auto said = Does(request::GS_CHAT_SERVER_SET_REQ{.Message = "Hello"});
    EXPECT_EQ(Open<proto::GS_CHAT_SERVER_SET_ACK>(said->front().message)->ChatInfo()->ServerID(), 4);
}

}  // namespace
}  // namespace game
