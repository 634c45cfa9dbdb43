/*
 * Answers the client's requests for rankings and for the player's own place in them. InRankings
 * gathers his present scores into one Ranked, from which Standing, Ranking and the war's Seasons
 * work. The arena is the exception: it has a ranking of its own, so StandingIn and the list
 * request turn to InArena for it. TellNewRanks adds the arena's standing after a fight, without a
 * request.
 */
#include "peer/player/RankingAnswers.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/INFO_RANKING.h"
#include "net/proto/GS_RANK.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/base/Buildings.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Arena.h"
#include "peer/battles/ForgottenLab.h"
#include "peer/events/Challenges.h"
#include "peer/events/GreatWar.h"
#include "peer/field/Reports.h"
#include "peer/guild/GuildHall.h"
#include "peer/player/Career.h"
#include "peer/player/Rankings.h"
#include "peer/player/Strength.h"

namespace peer {

using namespace game;

// Reads the scores at each call, so the result is a snapshot that later progress doesn't reach.
Ranked InRankings(Player& me) {
    return {.userID = me.id,
            .name = Name(me, me.id),
            .castleLevel = CastleLevel(me),
            .power = PowerNow(me),
            .huntPoints = me.challenges->HuntPoints(),
            .hardHuntPoints = me.challenges->HardHuntPoints(),
            .warPoints = me.war->Points(),
            .seasonPoints = me.war->PointsOfSeason(),
            .labScore = me.forgottenLab->Score(),
            .shot = me.range->ShotWithGun(),
            .rank = me.career->Rank(),
            .server = Server(me),
            .playersBeaten = me.reports->playersBeaten,
            .raidersBeaten = me.reports->raidersBeaten,
            .imperialsBeaten = me.reports->imperialsBeaten};
}

// The entry is handed over without Rank and Point; ArenaRanking reads both from the list that
// comes back.
static std::vector<answer::INFO_RANKING_DETAIL> InArena(Player& me) {
    return me.arena->Ranking({.TargetObjID = me.id,
                              .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::User),
                              .Lv = CastleLevel(me),
                              .TargetName = Name(me, me.id),
                              .CommanderRank = me.career->Rank(),
                              .ServerID = Server(me)});
}

static answer::INFO_RANKING ArenaRanking(Player& me) {
    auto all = InArena(me);
    const auto own = std::ranges::find(all, me.id, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
    // `own` points into the list, so both numbers are taken out before the list is moved into the
    // answer. Old and new rank are the same here, unlike in Standing.
    const std::int32_t rank = own->Rank;
    const std::int64_t points = own->Point;
    return {.RankKIND = Arena::kRanking,
            .MyRank = rank,
            .MyOldRank = rank,
            .RankInfos = std::move(all),
            .MyRankingPoint = points};
}

// Other rankings get their old rank from told->first, the player as he first was.
static answer::INFO_RANKING StandingIn(Player& me, std::int32_t ranking) {
    return ranking == Arena::kRanking ? ArenaRanking(me)
                                      : Standing(ranking, InRankings(me), me.told->first, *me.guilds);
}

void TellNewRanks(Player& me, Answers& answers) {
    answers.push_back(Make(me.arena->Offer(NowMS() / 1000)));
    answers.push_back(Make(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {ArenaRanking(me)}}));
}

Answers OnRequest::GS_RANK_SIMPLE_REQ(Player& me, const proto::GS_RANK_SIMPLE_REQ& asked) {
    answer::GS_RANK_SIMPLE_ACK rankings;
    // Kinds are answered in the order asked. RanksOf reads the finished standings, so both answers
    // agree on his ranks.
    for (const std::int32_t ranking : asked.RankKIND()) rankings.RankInfos.push_back(StandingIn(me, ranking));
    return {Make(RanksOf(me.id, rankings)), Make(rankings)};
}

Answers OnRequest::GS_RANK_LIST_REQ(Player& me, const proto::GS_RANK_LIST_REQ& asked) {
    auto ranking = Ranking(asked, InRankings(me), *me.guilds);
    // Ranking knows nothing of the arena's own list, so the entries are replaced.
    if (ranking.RankKIND == Arena::kRanking) ranking.RankInfos = InArena(me);
    // The client shows the player's own rank beside the list, and might still have an older one.
    return {Make(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {StandingIn(me, ranking.RankKIND)}}), Make(ranking)};
}

Answers OnRequest::GS_RANK_GROUP_SERVER_LIST_REQ(Player&, const proto::GS_RANK_GROUP_SERVER_LIST_REQ&) {
    // The group is a single server, the same one whose people Players lists.
    return {Make(answer::GS_RANK_GROUP_SERVER_LIST_ACK{.ServerID = {1}})};
}

Answers OnRequest::GS_RANK_SEASON_POINT_LIST_REQ(Player& me, const proto::GS_RANK_SEASON_POINT_LIST_REQ&) {
    return {Make(me.war->Seasons(InRankings(me)))};
}

}  // namespace peer
