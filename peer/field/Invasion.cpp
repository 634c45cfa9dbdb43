/*
 * Builds the answers about a match between this server and another from constants and the list of
 * known people. Nothing is stored between calls, so only the clock and the points passed in make
 * one answer differ from the next. AllInvaders makes the ranked list for both servers and
 * OwnInvaders cuts it down to this one. Ranking sends the full list, while Now and Invaders send
 * the short one.
 */
#include "peer/field/Invasion.h"

#include <utility>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/People.h"

namespace peer {

using namespace game;

constexpr int kOwn = 1, kOther = 3;  // rows of COMMON_SERVER_INFO

static std::vector<answer::INFO_SERVER_INVASION_USER> AllInvaders() {
    std::vector<answer::INFO_SERVER_INVASION_USER> invaders;
    // The rank is the position in this list, so the entries must stay sorted by score from high to
    // low: 900 gets rank 1, 700 rank 2 and 300 rank 3.
    for (const auto& [id, score] : {std::pair(kNeighbour, 900), {kInvader, 700}, {kBen, 300}}) {
        const Person& person = KnownPerson(id);
        // A person without a known guild gives null here and is sent with an empty guild name.
        const OtherGuild* const guild = FindGuild(person.guild);
        invaders.push_back({.ServerID = person.server,
                            .UserID = id,
                            .Name = person.name,
                            .Lv = person.level,
                            .GuildNick = guild ? guild->nickName : "",
                            .BattlePower = person.power,
                            .Rank = static_cast<int>(invaders.size()) + 1,
                            .Score = score});
    }
    return invaders;
}
// Only this server's invaders: the other server tells its own players who invades for it.
static std::vector<answer::INFO_SERVER_INVASION_USER> OwnInvaders() {
    auto invaders = AllInvaders();
    // Filtering comes after ranking, so those who remain keep their rank among the invaders of
    // both servers, and the ranks can have gaps.
    std::erase_if(invaders, [](const auto& invader) { return invader.ServerID != kOwn; });
    return invaders;
}

answer::INFO_SERVER_INVASION Invasion::Now(std::int64_t now, std::int64_t serverStart) {
    // Rounds follow each other without a pause. Four hours after the server's start, (4 + 1) % 3
    // leaves 2, so the current round began two hours ago, and the next one begins in an hour.
    constexpr std::int64_t kRound = 3 * kHourSeconds;
    // The first round began an hour before the server started.
    const std::int64_t begun = now - (now - serverStart + kHourSeconds) % kRound;
    return {.Status = static_cast<std::uint8_t>(EnumServerMatchStatus::Processing),
            .ScheduleInfo = answer::INFO_SERVER_INVASION_SCHEDULE{.FinalRound = 3,
                                                                  .SequenceStartTime = begun - 24 * kHourSeconds,
                                                                  .SequenceEndTime = begun + 24 * kHourSeconds},
            .InvasionInfo = answer::INFO_SERVER_INVASION_MATCH{.HomeServerID = kOwn, .AwayServerID = kOther},
            .SeasonInfo = answer::INFO_SERVER_INVASION_SEASON{.CurRound = 2,
                                                              .Status = static_cast<int>(EnumServerInvasionStatus::Run),
                                                              .StartTime = begun,
                                                              .EndTime = begun + kRound},
            .InvasionUsers = OwnInvaders()};
}
// The scores 1'200 and 700 stand in Ranking too, and both places must change together or the
// client gets two different results.
answer::GS_SERVER_INVASION_SCORE_INFO_ACK Invasion::Score() {
    return {.HomeServerScore = 1'200,
            .AwayServerScore = 700,
            .HomeServerInvasionCnt = 2,
            .AwayServerTotalCnt = 1,
            .AwayServerInvasionCnt = 1};
}
answer::GS_SERVER_INVASION_RANK_LIST_ACK Invasion::Ranking() {
    return {.UserInfos = AllInvaders(),
            .ServerScores = {{.ServerID = kOwn, .Score = 1'200}, {.ServerID = kOther, .Score = 700}}};
}
answer::GS_SERVER_INVASION_USER_LIST_ACK Invasion::Invaders() {
    return {.UserInfos = OwnInvaders()};
}
answer::GS_FIELD_INVASION_SIEGEWAR_INFO_ACK Invasion::Sieges(std::int64_t ownPoints) {
    // The home siege has no end mark and takes its points from the caller; the away siege is over
    // at a fixed 90 to 10.
    return {.HomeSeigeWar = {{.CityKIND = 945, .SeizeServerID = kOwn, .HomeServerPoint = ownPoints}},
            .AwaySeigeWar = {{.CityKIND = 1,
                              .SeizeServerID = kOther,
                              .HomeServerPoint = 90,
                              .AwayServerPoint = 10,
                              .IsSiegeWarEnd = true}}};
}

}  // namespace peer
