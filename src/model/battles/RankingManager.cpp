/*
 * Keeps the rankings by kind and the points of the seasons, and announces an event when either is
 * replaced. The Set overloads take the server's lists, dropping entries they can't use, and the
 * getters filter or merge what is stored. The season list combines the season's users with those
 * of a general ranking, and the player's season place is simply the position in that sorted
 * result.
 */
#include "model/battles/RankingManager.h"

#include <algorithm>
#include <tuple>

#include "core/events/GameEventHandler.h"
#include "core/text/Json.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/User.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_RANK.h"
#include "net/proto/INFO_RANKING.h"

namespace game {

static void TellUpdate(std::string_view eventID) {
    GameEventHandler::Instance().AddUpdatedEvent(eventID);
}

RankingObj::RankingObj(const proto::INFO_RANKING_DETAIL& record) {
    RankingTarget = static_cast<EnumRankingTargetKind>(record.TargetKind());
    Take(MyObjID, record.TargetObjID());
    Take(ImageID, record.ImageID());
    Take(GuildImageID, record.GuildImageID());
    // A guild's emblem may arrive as the plain image, so that one stands in when no guild image
    // was given.
    if (RankingTarget == EnumRankingTargetKind::Guild && GuildImageID == 0) GuildImageID = ImageID;
    Take(FullName, record.TargetName());
    Take(GuildNick, record.GuildNickName());
    Take(Rank, record.Rank());
    Take(Point, record.Point());
    Take(Lv, record.Lv());
    Take(CommanderRank, record.CommanderRank());
    Take(ServerID, record.ServerID());
    const auto properties = Taken<std::string>(record.Properties());
    // The properties are parsed for users alone. If they are empty or not valid JSON,
    // ForgottenLabFirstClearTime keeps its default.
    if (RankingTarget != EnumRankingTargetKind::User || properties.empty()) return;
    const Result<Json> json = Json::Parse(properties);
    if (json.Ok()) ForgottenLabFirstClearTime = json->At("CompleteTime").As<std::int64_t>();
}
ObjID RankingObj::FullObjID() const {
    return ObjID(RankingTarget == EnumRankingTargetKind::Guild ? EnumCategory::Guild : EnumCategory::User, 0, MyObjID);
}

void RankingManager::Set(const proto::List<proto::INFO_RANKING>& rankings) {
    bool changed = false;
    for (const auto& record : rankings) {
        if (record.RankKIND() <= 0) continue;
        // This creates the entry if the kind is new. It has to happen before the nested Set, which
        // ignores kinds it can't find.
        RankInfo& ranking = m_rankings[record.RankKIND()];
        ranking.lastUpdatedTime = RealTimer::ConvertFrom(record.UpdateTime());
        Take(ranking.myRankCur, record.MyRank());
        Take(ranking.myRankOld, record.MyOldRank());
        Take(ranking.myRankingPoint, record.MyRankingPoint());
        Set(record.RankKIND(), record.RankInfos());
        changed = true;
    }
    if (changed) TellUpdate(GameEvent::ID::UPDATE_DATA_BASE_INFO_RANKING);
}
void RankingManager::Set(std::int32_t kind, const proto::List<proto::INFO_RANKING_DETAIL>& rankers) {
    const auto ranking = m_rankings.find(kind);
    // Rankers alone don't create a ranking: without its entry, there would be no update time or
    // own rank to go with them.
    if (ranking == m_rankings.end()) return;
    auto& list = ranking->second.rankerList;
    // The list is replaced, not merged, so pointers from GetRankerByRank into the old one become
    // invalid here.
    list.clear();
    list.reserve(rankers.size());
    for (const auto& record : rankers) {
        const auto target = static_cast<EnumRankingTargetKind>(record.TargetKind());
        const bool isKnown = target == EnumRankingTargetKind::User || target == EnumRankingTargetKind::Guild;
        // Entries without a target id, or for something other than a user or guild, are left out,
        // so the list may be shorter than the one received.
        if (record.TargetObjID() != 0 && isKnown) list.emplace_back(record);
    }
    TellUpdate(GameEvent::ID::UPDATE_DATA_BASE_INFO_RANKING);
}

std::vector<std::int32_t> RankingManager::GetRankingKinds(std::optional<EnumRankingTargetKind> target) const {
    std::vector<std::int32_t> kinds;
    for (const auto& [kind, ranking] : m_rankings) {
        const auto* const row = target ? COMMON_RANKING_INFO::Instance().GetTABLE(kind) : nullptr;
        // Without a target every stored kind is returned. With one, a kind that has no table row
        // is left out, as its target can't be told.
        if (!target || (row && static_cast<EnumRankingTargetKind>(row->TargetKind) == *target)) kinds.push_back(kind);
    }
    return kinds;
}
const RankingManager::RankInfo& RankingManager::GetRanking(std::int32_t kind) const {
    // A shared empty ranking lets callers read an unknown kind without a null check and without
    // adding an entry.
    static const RankInfo none;
    const auto ranking = m_rankings.find(kind);
    return ranking == m_rankings.end() ? none : ranking->second;
}
std::vector<RankingObj> RankingManager::GetRankers(std::int32_t kind) const {
    std::vector<RankingObj> rankers = GetRanking(kind).rankerList;
    // Nameless entries are removed from the copy; the stored list keeps them, so GetRankerByRank
    // can still return one.
    std::erase_if(rankers,
                  [](const RankingObj& ranker) { return ranker.FullName.empty() && ranker.GuildNick.empty(); });
    return rankers;
}
// The pointer leads into the stored list, so don't keep it beyond the next Set for this kind. It
// is null if nobody holds the rank.
const RankingObj* RankingManager::GetRankerByRank(std::int32_t kind, std::int32_t rank) const {
    const auto& rankers = GetRanking(kind).rankerList;
    const auto found = std::ranges::find(rankers, rank, &RankingObj::Rank);
    return found == rankers.end() ? nullptr : &*found;
}

// Seasons

void RankingManager::Set(std::int64_t curSeason, const proto::List<proto::INFO_RANK_SEASON_POINT>& seasons) {
    // The message replaces all seasons. If it names a season twice, the later record wins.
    m_seasons.clear();
    for (const auto& record : seasons) {
        SeasonRankInfo season{{}, record.StartTime(), record.EndTime()};
        for (const auto& user : record.UserInfo()) {
            season.userInfo.push_back({user.UserID(), Taken<std::string>(user.Name()), user.Point(), user.ImageID(),
                                       user.CommanderRank(), Taken<std::string>(user.GuildName()), user.Level()});
        }
        m_seasons.insert_or_assign(record.Season(), std::move(season));
    }
    m_curSeason = curSeason;
    TellUpdate(GameEvent::ID::DATA_BASE_INFO_RANKING_SEASON_POINT);
}
std::vector<RankingManager::SeasonUserInfo> RankingManager::GetSeasonUserInfo() const {
    std::vector<SeasonUserInfo> users;
    for (const auto& [number, season] : m_seasons) {
        // A current season of 0 switches the filter off, so users of all stored seasons are taken.
        if (m_curSeason != 0 && number != m_curSeason) continue;
        users.insert(users.end(), season.userInfo.begin(), season.userInfo.end());
    }
    const auto kind = COMMON_RANKING_INFO::Instance().GetRankingKind(EnumRankingTargetKind::User,
                                                                     EnumRankingPointType::EventPoint_ServerLife);
    for (const RankingObj& ranker : GetRankers(static_cast<std::int32_t>(kind))) {
        const auto userID = static_cast<std::int64_t>(ranker.MyObjID);
        // The season's entry takes precedence: a user with 500 points there and 300 in the general
        // ranking stays at 500. The search includes users added by this loop, so a repeated ranker
        // is also skipped.
        if (std::ranges::find(users, userID, &SeasonUserInfo::userID) != users.end()) continue;
        users.push_back(
            {userID, ranker.FullName, ranker.Point, ranker.ImageID, ranker.CommanderRank, ranker.GuildNick, ranker.Lv});
    }
    std::ranges::sort(users, [](const SeasonUserInfo& left, const SeasonUserInfo& right) {
        // The points are swapped between the sides to sort the highest first, while the ids are
        // not: of users 4 and 9 with equal points, 4 comes first.
        return std::tie(right.point, left.userID) < std::tie(left.point, right.userID);
    });
    return users;
}
int RankingManager::GetMySeasonRanking() const {
    const auto users = GetSeasonUserInfo();
    const auto me = std::ranges::find(users, User::UserID(), &SeasonUserInfo::userID);
    // Places count from 1, and equal points still give different places. A player who isn't in the
    // list gets 200, the same value that a real 200th place gives.
    return me == users.end() ? 200 : static_cast<int>(me - users.begin()) + 1;
}

}  // namespace game
