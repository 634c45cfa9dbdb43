// The arena, where players of all servers fight for winning points, season after season.
//     GlobalPvpBattleManager::Instance().GetTireByBASEPOINT(point, ranking)
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/TSingleton.h"
#include "events/GameEvent.h"
#include "net/messages/Record.h"

namespace game {
namespace proto {
struct INFO_PVP_BATTLE_LOG;
struct INFO_PVP_DEF_DECK;
struct INFO_PVP_MATCH_USER;
struct INFO_PVP_SEASON;
struct INFO_PVP_TIER_REWARD;
struct INFO_PVP_USER;
struct INFO_PVP_USER_EXT;
}  // namespace proto

struct DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK {  // the heroes who defend the opponent
    static constexpr std::string_view ID = GameEvent::ID::DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK;
    struct HeroInfo {
        ObjID heroID;
        std::int32_t level = 0, gradeLevel = 0, gradePiece = 0;
    };
    DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK() = default;
    explicit DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK(const proto::INFO_PVP_DEF_DECK& record);

    std::map<std::int32_t, std::vector<HeroInfo>> deck;  // by part of the battle
    std::map<std::int32_t, std::int64_t> battlePower;
};

struct PvpUser {
    PvpUser() = default;
    explicit PvpUser(const proto::INFO_PVP_USER* record);

    std::int32_t serverID = 0;
    std::int64_t userID = 0;
    std::string name, guildNick;
    std::int64_t guildMark = 0;
    std::uint64_t imageID = 0;
    std::int32_t castleLV = 0, rank = 0;  // rank of the commander
    std::int64_t battlePower = 0, winningPoint = 0;
    std::int32_t pvpRanking = 0;
};

struct PvpRecord {  // a player's season so far
    explicit PvpRecord(const proto::INFO_PVP_USER_EXT& record);
    PvpRecord() = default;

    PvpUser user;
    std::int32_t season = 0, winningStreak = 0;
    std::int32_t offenseBattleCount = 0, offenseWinCount = 0;
    std::int32_t defenseBattleCount = 0, defenseWinCount = 0;
    std::int32_t OffenseLoseCount() const { return offenseBattleCount - offenseWinCount; }
    std::int32_t DefenseLoseCount() const { return defenseBattleCount - defenseWinCount; }
};

struct PvpReplay {
    explicit PvpReplay(const proto::INFO_PVP_BATTLE_LOG& record);
    bool IsTimeToAvenge() const;  // within a day of the battle
    bool CanAvenge() const;

    ObjID MyObjID;  // ids of the replay and of the battle
    bool IsAttack = false;
    std::int64_t regDate = 0;                         // seconds since 1970
    std::int64_t MyAddPoint = 0, MyWinningPoint = 0;  // points that the battle brought, and the player's total then
    std::int64_t TargetAddPoint = 0, TargetWinningPoint = 0;
    PvpUser Target;
    std::int16_t ClearGrade = 0;
    std::vector<std::uint8_t> BattleUnitResult;  // Nested<proto::INFO_PVP_UNIT_RESULT>
    std::int64_t qdtID = 0;                      // the tables that the battle was fought with
    std::int64_t replayID = 0;                   // 0: there is none
    std::int64_t replayVersion = 0;              // the version of the battle engine that can play it
    bool Revenge = false;
};

// The opponents that the player may attack.
class PvpMatchList {
public:
    struct Opponent : PvpUser {
        explicit Opponent(const proto::INFO_PVP_MATCH_USER& record);
        std::int32_t userRetryCount = 0;  // how often the opponent beat the player
    };

    explicit PvpMatchList(std::int64_t nextRefreshTime = 0) : nextRefreshTime(nextRefreshTime) {}
    void Clear();  // all but the time of the next refresh
    void Upsert(const proto::INFO_PVP_MATCH_USER& record);
    std::vector<Opponent> GetSortedList() const;  // the weakest first
    bool Contains(std::int64_t userID) const;
    std::string GetRefreshRemainTimeString() const;
    void UpdateWinningPoint(std::int64_t userID, std::int64_t point);

    // Opponents that the player has beaten, or takes revenge on, are no longer shown.
    void AddInvisibleUser(std::int64_t userID);
    bool CheckInvisibleUser(std::int64_t userID) const;

    // Opponents that have beaten the player, with their ranking and points at that time.
    void AddDefeatedUser(std::int64_t userID, std::int32_t ranking, std::int64_t point);
    bool CheckDefeatedUser(std::int64_t userID) const { return m_defeatedBy.contains(userID); }
    std::int32_t GetDefeatUserRanking(std::int64_t userID) const;       // 3000 for others
    std::int64_t GetDefeateUserWinninPoint(std::int64_t userID) const;  // 0 for others
    std::int32_t GetRetryCount(std::int64_t userID) const;
    int GetPenalty(std::int64_t userID) const;  // how many percent fewer points another battle brings

    ObjID RefreshPrice() const;  // for new opponents; it rises with each refresh

    std::int64_t nextRefreshTime;  // seconds since 1970
    std::int32_t refreshCount = 0;

private:
    struct Result {
        std::int32_t ranking = 0;
        std::int64_t point = 0;
    };
    std::vector<Opponent> m_opponents;
    std::vector<std::int64_t> m_invisible;
    std::map<std::int64_t, Result> m_defeatedBy;
};

// The arena's market. Of an item, Category is how it is sold, KIND the slot, and Value1 the row of the goods.
class PvpMarket {
public:
    void Clear() { m_slots.clear(); }
    void SetSlot(const ObjID& item) { m_slots[item.KIND()] = item; }  // replaces what was in the slot
    std::vector<ObjID> GetItemList() const;                           // sorted by slot

    std::int64_t nextRefreshTime = 0;  // seconds since 1970
    std::int32_t refreshCount = 0;

private:
    std::map<std::uint64_t, ObjID> m_slots;
};

class GlobalPvpBattleManager final : public TSingleton<GlobalPvpBattleManager> {
public:
    static constexpr int MAX_SQUAD_COUNT = 3, MAX_HERO_SLOT_COUNT = 8;

    void UpdateSeasonInfo(const proto::INFO_PVP_SEASON& season);
    std::int32_t Season = 0;                       // the current season, or the last one
    std::int64_t StartTime = 0, CompleteTime = 0;  // seconds since 1970
    bool seasonActive = false;

    void UpdateUserInfo(const proto::INFO_PVP_USER_EXT& record);
    void UpdateUserWinningPoint(std::int64_t point, std::int32_t newRank);  // after a battle
    PvpRecord me;
    std::int64_t currentTier = 0, newTier = 0;  // before and after the last battle
    std::int32_t totalRankCnt = 0;              // players who are ranked

    struct TierAchieve {
        bool completed = false, rewarded = false;
    };
    void SetTierAcheveInfo(const proto::INFO_PVP_TIER_REWARD& record);
    std::map<std::int32_t, TierAchieve> TierAcheiveInfo;  // by tier

    struct SeasonRank {
        std::int32_t season = 0, ranking = 0;
        std::int64_t userID = 0, point = 0;
        bool rewarded = false;
    };
    std::optional<SeasonRank> SeasonRankInfo;  // of the last season that the player took part in
    std::vector<PvpRecord> hallOfFame;

    // The player's defence: squads by part of the battle.
    void SetMyDefenceDeck(proto::Bytes deck, std::int32_t originalSize);  // an unreadable deck changes nothing
    bool IsMyDefenceDeckEmpty() const;                                    // no hero is left in it
    std::map<std::int32_t, std::vector<ObjID>> myDefenceDeck;
    std::int64_t myDefenceDeckBattlePower = 0;
    bool isDefenceOld = false;  // from before the last login: the answer to a change may have been lost

    PvpMatchList matches;
    PvpMarket market;
    std::vector<PvpReplay> replays;
    ObjID battleFieldTaskID;  // of the battle in progress; empty: none
    bool isRevenge = false;   // whether the chosen battle is a revenge
    ObjID watchedReplay;      // the last replay that the player watched

    static std::int64_t RankingKind();  // kind of the season's ranking
    static std::int32_t MyRanking();    // the player's place in it; 0: none
    std::string GetMyRankingString() const;
    int GetActiveHeroSlotCount() const;
    // The tier depends on the points, and for the best tiers also on the ranking. 0: no tier yet.
    static std::int64_t GetTireByBASEPOINT(std::int64_t point, std::int32_t ranking);
    static std::uint32_t GetTierColor(std::int64_t tier);  // RGBA

private:
    friend TSingleton;
    GlobalPvpBattleManager() = default;
};

}  // namespace game
