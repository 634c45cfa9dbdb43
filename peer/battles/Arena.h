// The arena. A season takes a week and has four opponents, each stronger than the one before, with two heroes each. The
// player's place is rewarded when the season ends, and his league brings gold each day. Victories bring coins, for
// which a market sells four sets of goods, one after the other.
//     answers.push_back(Make(arena.Enter(now)));
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <span>
#include <vector>

#include "core/ObjID.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/INFO_BASE.h"
#include "net/answer/INFO_RANKING.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/answer/INFO_USER.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "peer/player/Power.h"

namespace peer {

using FactoryLevels = std::map<game::EnumCategory, int>;  // by the kind of unit that they make

// The squad with which a hero fights in the arena and in the forgotten laboratory, as the client calculates it: as many
// units as he can lead, of the kinds in `own`, or else of the best kind that the factories make.
game::answer::INFO_SQUAD LedBy(const game::answer::INFO_HERO& hero, const FactoryLevels& levels,
                               const std::vector<game::answer::INFO_UNIT>& own = {});

class Arena {
public:
    static constexpr int kTickets = 5, kCoins = 100;  // tickets of each day, coins at first
    static constexpr std::int32_t kRanking = 3202;    // KIND in COMMON_RANKING_INFO

    static bool IsOpponent(std::int64_t userID);

    // Until the player chooses who defends him, his first squads do, as many as this level of the headquarters allows.
    void ProposeDefence(std::span<const game::answer::INFO_SQUAD> squads, const FactoryLevels& levels, int castleLevel);

    // Times are seconds since 1970.
    void Begin(std::int64_t firstTime);  // when the player first came; his first season is that week
    // When a season has ended: the rewards for the season before it, if the player hasn't taken them.
    std::vector<game::ObjID> EndSeason(std::int64_t now);
    std::vector<game::ObjID> RewardSeason();  // for the last season that has ended; once
    game::answer::GS_GLOBALPVP_ENTER_MAIN_ACK Enter(std::int64_t now) const;
    void GoOn(std::int64_t now);  // each hour brings back all opponents, and others cost as little as at first
    bool IsOfferOver(std::int64_t now) const { return m_nextOffer != 0 && now >= m_nextOffer; }
    game::answer::GS_GLOBALPVP_MATCH_REFRESH_NFY Offer(std::int64_t now);  // opponents not beaten in this hour
    std::int64_t GoldForOthers() const;
    bool HasOthers() const;  // whether Refresh would bring back an opponent; if not, it is free
    game::answer::GS_GLOBALPVP_MATCH_REFRESH_ACK Refresh();  // brings back beaten opponents
    std::vector<game::answer::INFO_RANKING_DETAIL> Ranking(game::answer::INFO_RANKING_DETAIL player) const;
    game::answer::GS_GLOBALPVP_ENTER_REPLAY_ACK Records(bool isAttack, std::int64_t player) const;

    std::vector<game::ObjID> Reward(int tier);  // for reaching this league; once

    game::answer::GS_GLOBALPVP_DECK_SET_ACK Defend(const game::proto::GS_GLOBALPVP_DECK_SET_REQ& asked,
                                                   std::span<const game::answer::INFO_SQUAD> squads,
                                                   const FactoryLevels& levels);
    game::answer::GS_GLOBALPVP_DECK_GET_ACK Defence() const;

    game::answer::GS_GLOBALPVP_BATTLE_READY_ACK Show(std::int64_t opponent) const;
    game::answer::GS_GLOBALPVP_BATTLE_START_ACK Attack(const game::proto::GS_GLOBALPVP_BATTLE_START_REQ& asked,
                                                       std::span<const game::answer::INFO_SQUAD> squads,
                                                       const FactoryLevels& levels, const Help& help, std::int64_t now);
    bool IsStronger() const { return m_isStronger; }  // than the opponent of the last battle
    double LostByWinner() const { return m_lostByWinner; }
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }  // sent to the last battle
    game::ObjID Battle() const { return {game::EnumCategory::FieldTask, 0, 1'000 + m_battles}; }  // the last one
    bool IsFighting(const game::ObjID& battle) const { return m_opponent != 0 && battle == Battle(); }
    game::answer::INFO_BASE_PVP UnderWay(std::int64_t now) const;  // the battle to come back to, if there is one
    game::answer::INFO_PVP_USER_EXT Record() const;                // of the player
    game::answer::GS_GLOBALPVP_BATTLE_RESULT_NFY End(bool isWon, std::int64_t checkSum, std::int64_t now);
    void KeepNoReplay() { m_records.front().ReplayID = 0; }  // of the last battle, which the player gave up

    game::answer::GS_GLOBALPVP_USER_INFO_ACK Describe(const game::answer::INFO_USER& user) const;
    game::answer::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK Winners(const game::answer::INFO_USER& player) const;

    game::answer::GS_GLOBALPVP_MARKET_REFRESH_NFY Market(std::int64_t now) const;
    void RenewMarket(std::int64_t day);  // each day, the price of a refresh starts anew
    std::int64_t GoldForOtherGoods() const;
    game::answer::GS_GLOBALPVP_MARKET_REFRESH_ACK RefreshMarket();
    bool Offers(const game::ObjID& slot) const;
    std::optional<game::ObjID> Buy(const game::ObjID& slot);  // what was in the slot; none: too few coins

    // What the player's league has brought since the last call, day by day; none before his first fight.
    std::vector<game::ObjID> RewardDays(std::int64_t now);
    void AddTicket(std::int64_t now);
    game::answer::INFO_ASSET Tickets(std::int64_t now) const;
    game::answer::INFO_ASSET Coins() const;

private:
    std::vector<game::ObjID> Goods() const;
    game::answer::INFO_PVP_SEASON SeasonAt(std::int64_t now) const;
    std::vector<game::answer::INFO_PVP_TIER_REWARD> Reached() const;  // the leagues where the player has been
    game::answer::INFO_PVP_USER Me() const;
    game::answer::INFO_PVP_USER_EXT Leader() const;  // of this season; UserID 0: the player himself
    game::answer::INFO_PVP_USER Opponent(std::int64_t userID) const;
    std::int64_t PointsOf(std::int64_t userID) const;  // the player's for any id that isn't an opponent's
    std::int32_t RankOf(std::int64_t userID) const;
    std::vector<game::answer::INFO_PVP_MATCH_USER> Opponents() const;

    game::answer::INFO_PVP_DEF_DECK m_defence;
    std::vector<game::answer::INFO_PVP_BATTLE_LOG> m_records;
    std::int64_t m_opponent = 0, m_points = 1'000, m_mostPoints = m_points;
    std::map<std::int64_t, std::int64_t> m_lost;  // points that opponents have lost, by user id
    struct Met {
        int defeats = 0;  // of the player, against this opponent
        bool isBeaten = false;
    };
    std::map<std::int64_t, Met> m_met;         // opponents of this hour, by user id
    std::int64_t m_hour = 0, m_nextOffer = 0;  // hours since 1970; m_nextOffer: when the player is told of others
    std::int64_t m_firstWeek = 0;              // weeks since 1970
    int m_season = 1;
    int m_battlesBefore = 0;                                 // before this season
    std::vector<game::answer::INFO_PVP_USER_EXT> m_winners;  // of each season that has ended
    game::answer::INFO_PVP_SEASON_RANK m_last;               // the player's place in the last season in which he fought
    std::int64_t m_day = 0;                                  // of the last fight, since 1970
    std::int64_t m_rewardedDay = 0;                          // the last one that the league has rewarded
    std::vector<std::map<game::EnumCategory, int>> m_sent;   // troops in the last battle, line by line
    std::vector<game::answer::INFO_SQUAD> m_squads;
    std::int64_t m_power = 0;  // of m_squads, with their heroes
    double m_lostByWinner = 0;
    int m_foughtThen = 0, m_battles = 0, m_won = 0, m_refreshed = 0;
    int m_coins = kCoins, m_marketRefreshed = 0;
    int m_refreshedBefore = 0;     // refreshes of the market before today
    std::int64_t m_marketDay = 0;  // days since 1970
    bool m_hasChosen = false;      // the player has chosen who defends him
    bool m_isStronger = false;
    std::set<int> m_rewarded;  // leagues whose reward was taken
};

}  // namespace peer
