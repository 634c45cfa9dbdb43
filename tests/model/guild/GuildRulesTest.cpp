/*
 * Checks which guild actions a member's rank permits and how long a player who left must wait to
 * join again. Rank checks read the member list set by JoinGuild, the wait comes from the quit
 * count, the quit time, the constants and the clock.
 */
#include <gtest/gtest.h>

#include "core/time/RealTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildPlayer.h"
#include "net/RuntimeData.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using R = GuildManager::FailedReason;

TEST(GuildRules, RanksDecideWhoMayDoWhat) {
    struct Case {
        Rank mine, his, wanted;
        R kick, change, master;
    };
    // A lack of the player's own rank is reported before anything about the target. An R4 can't
    // raise someone to R4, his own rank, and even an R5 can't give R5 by a change of rank, since
    // that takes CanChangeMaster.
    const Case cases[] = {
        {Rank::R3, Rank::R1, Rank::R2, R::COMMON_LACK_MEMBER_RANK_R4, R::COMMON_LACK_MEMBER_RANK_R4,
         R::COMMON_LACK_MEMBER_RANK_R5},
        {Rank::R4, Rank::R3, Rank::R2, R::NONE, R::NONE, R::COMMON_LACK_MEMBER_RANK_R5},
        {Rank::R4, Rank::R4, Rank::R4, R::COMMON_TARGET_RANK_UPPER_THAN_MINE, R::CHANGE_RANK_SAME_RANK,
         R::COMMON_LACK_MEMBER_RANK_R5},
        {Rank::R4, Rank::R3, Rank::R4, R::NONE, R::COMMON_TARGET_RANK_UPPER_THAN_MINE, R::COMMON_LACK_MEMBER_RANK_R5},
        {Rank::R5, Rank::R4, Rank::R5, R::NONE, R::CHANGE_RANK_INAVALID_RANK_REQ, R::NONE},
        {Rank::R5, Rank::R0, Rank::R0, R::NONE, R::CHANGE_RANK_INAVALID_RANK_REQ, R::CHANGE_MASTER_INAVALID_RANK},
    };
    for (const Case& c : cases) {
        JoinGuild(50, {Member(7, c.mine), Member(8, c.his)});
        const std::string who =
            std::to_string(static_cast<int>(c.mine)) + " " + std::to_string(static_cast<int>(c.his));
        EXPECT_EQ(GuildManager::CanKickMember(8), c.kick) << who;
        EXPECT_EQ(GuildManager::CanChangeRank(8, c.wanted), c.change) << who;
        EXPECT_EQ(GuildManager::CanChangeMaster(8), c.master) << who;
    }
    // The last case left the player at R5, so his rank can't be the reason here.
    EXPECT_EQ(GuildManager::CanKickMember(9), R::COMMON_INVALID_MEMBER);
}

TEST(GuildRules, LeavingOftenMeansWaitingLonger) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        GUILD_REJOIN_COOLTIME            100
        GUILD_EARLY_REJOIN_COOLTIME_DAY  0
    )");
    LoadSample<COMMON_GUILD_INFO>(R"(
        [CONST]
        GUILD_QUIT_MAX_CNT  3
    )");
    constexpr std::int64_t kNow = 1'700'000'000;
    RealTimer::Instance().Set(kNow * 1000);
    auto& user = User::UserBaseData();
    // The first leave is free, each later one adds 100 seconds, and the wait stops at 3 * 100: two
    // leaves give 100, three 200, nine 300. At exactly that age the text is empty, one second
    // earlier it isn't.
    for (const auto [count, seconds] : {std::pair{0, 0}, {1, 0}, {2, 100}, {3, 200}, {9, 300}}) {
        user.GuildQuitCount = count;
        user.GuildQuitTime = kNow - seconds;
        EXPECT_EQ(GuildManager::GetGuildJoinRemainTimeString(), "") << count;
        user.GuildQuitTime = kNow - seconds + 1;
        EXPECT_EQ(GuildManager::GetGuildJoinRemainTimeString() != "", true) << count;
    }
}

}  // namespace
}  // namespace game
