// Rankings of players and guilds, as the server last told them. Each window that shows one asks for it anew.
//     Global::RankingManager().GetMyRankingInfo(RankingManager::KIND_COMMANDER_RANK)
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_RANKING;
struct INFO_RANKING_DETAIL;
struct INFO_RANK_SEASON_POINT;
}  // namespace proto

struct RankingObj {
    explicit RankingObj(const proto::INFO_RANKING_DETAIL& record);
    ObjID FullObjID() const;  // of the player or guild

    EnumRankingTargetKind RankingTarget{};
    std::uint64_t MyObjID = 0;
    std::uint64_t ImageID = 0;       // portrait
    std::uint64_t GuildImageID = 0;  // mark
    std::string FullName, GuildNick;
    std::int32_t Rank = 0;
    std::int64_t Point = 0;
    std::int32_t Lv = 0, CommanderRank = 0, ServerID = 0;
    std::int64_t ForgottenLabFirstClearTime = 0;  // of a player who has cleared it
};

class RankingManager final {
public:
    enum Kind : std::int32_t {
        KIND_EXTREMECHALLENGE = 1150,
        KIND_NORMALECHALLENGE = 1151,
        KIND_FORGOTTENLAB = 11100,
        KIND_PVP = 1170,
        KIND_USER_BATTLE_POWER = 1170,
        KIND_COMMANDER_RANK = 1104,
        KIND_COMMANDER_RANK_GROUP = 11104,
        KIND_ARENA = 3202,
        KIND_HEADQUARTER_LV = 1103,
        KIND_HEADQUARTER_LV_GROUP = 11103
    };
    struct RankInfo {
        DateTime lastUpdatedTime;
        std::int32_t myRankCur = 0, myRankOld = 0;  // 0: no rank
        std::int64_t myRankingPoint = 0;
        std::vector<RankingObj> rankerList;
        // By how many places the player has risen; 0 also for somebody who has just entered the ranking, or left it.
        std::int32_t Risen() const { return myRankCur > 0 && myRankOld > 0 ? myRankOld - myRankCur : 0; }
    };
    static Ptr<RankingManager> New() { return std::make_shared<RankingManager>(); }

    void Set(const proto::List<proto::INFO_RANKING>& rankings);
    void Set(std::int32_t kind, const proto::List<proto::INFO_RANKING_DETAIL>& rankers);  // only for a known ranking
    std::vector<std::int32_t> GetRankingKinds(std::optional<EnumRankingTargetKind> target = {}) const;

    // Empty, 0 or null for an unknown ranking.
    const RankInfo& GetRanking(std::int32_t kind) const;
    std::int32_t GetMyRankingInfo(std::int32_t kind) const { return GetRanking(kind).myRankCur; }
    std::int64_t GetMyRankingPoint(std::int32_t kind) const { return GetRanking(kind).myRankingPoint; }
    std::vector<RankingObj> GetRankers(std::int32_t kind) const;  // only those who have a name
    const RankingObj* GetRankerByRank(std::int32_t kind, std::int32_t rank) const;

    // The event that lasts for a server's whole life, by season.
    struct SeasonUserInfo {
        std::int64_t userID = 0;
        std::string userName;
        std::int64_t point = 0;
        std::uint64_t commanderPortrait = 0;
        std::int32_t commanderRank = 0;
        std::string guildName;
        std::int32_t level = 0;
    };
    struct SeasonRankInfo {
        std::vector<SeasonUserInfo> userInfo;
        std::int64_t startTime = 0, endTime = 0;
    };
    void Set(std::int64_t curSeason, const proto::List<proto::INFO_RANK_SEASON_POINT>& seasons);
    const std::map<std::int64_t, SeasonRankInfo>& Seasons() const { return m_seasons; }
    std::int64_t CurSeason() const { return m_curSeason; }
    std::vector<SeasonUserInfo> GetSeasonUserInfo() const;  // of this season and of the current ranking; best first
    int GetMySeasonRanking() const;                         // 200 when the player isn't among them

private:
    std::map<std::int32_t, RankInfo> m_rankings;
    std::map<std::int64_t, SeasonRankInfo> m_seasons;
    std::int64_t m_curSeason = 0;
};

}  // namespace game
