// The arena: a season takes a week, and has four opponents, one stronger than the other. Each has two heroes. The
// place in a season brings rewards when it ends, and each day in a league gold. A market sells four sets of goods,
// one after the other, for the coins that victories bring.
//     answers.push_back(Make(arena.Enter(now)));
#pragma once
#include <cstdint>
#include <map>
#include <optional>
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

using FactoryLevels = std::map<game::EnumCategory, int>;  // by what they make

// In the arena and in the forgotten laboratory, as the client reckons them: as many as he can lead of his own, if any
// count there, else of the best whom these factories have.
game::answer::INFO_SQUAD LedBy(const game::answer::INFO_HERO& hero, const FactoryLevels& levels,
                               const std::vector<game::answer::INFO_UNIT>& own = {});

class Arena {
public:
    static constexpr int kTickets = 5, kCoins = 100;  // on each day; at first
    static constexpr std::int32_t kRanking = 3202;    // of COMMON_RANKING_INFO

    static bool IsOpponent(std::int64_t userID);

    // Who hasn't chosen defends with the first he has, as many as these headquarters give places to.
    void ProposeDefence(std::span<const game::answer::INFO_SQUAD> squads, const FactoryLevels& levels, int castleLevel);

    // Times are seconds since 1970.
    void Begin(std::int64_t firstTime);  // when the player first came, in his first season
    // If another one has begun: what he hasn't taken for the one before it.
    std::vector<game::ObjID> EndSeason(std::int64_t now);
    std::vector<game::ObjID> RewardSeason();  // the last one that has ended, once
    game::answer::GS_GLOBALPVP_ENTER_MAIN_ACK Enter(std::int64_t now) const;
    bool IsOfferOver(std::int64_t now) const { return m_nextOffer != 0 && now >= m_nextOffer; }
    game::answer::GS_GLOBALPVP_MATCH_REFRESH_NFY Offer(std::int64_t now);  // whom he hasn't beaten in this hour
    std::int64_t GoldForOthers() const;
    bool HasOthers() const;                                  // than he sees: else they cost nothing
    game::answer::GS_GLOBALPVP_MATCH_REFRESH_ACK Refresh();  // the same ones, and who was beaten is back
    std::vector<game::answer::INFO_RANKING_DETAIL> Ranking(game::answer::INFO_RANKING_DETAIL player) const;
    game::answer::GS_GLOBALPVP_ENTER_REPLAY_ACK Records(bool isAttack, std::int64_t player) const;

    std::vector<game::ObjID> Reward(int tier);  // once

    game::answer::GS_GLOBALPVP_DECK_SET_ACK Defend(const game::proto::GS_GLOBALPVP_DECK_SET_REQ& asked,
                                                   std::span<const game::answer::INFO_SQUAD> squads,
                                                   const FactoryLevels& levels);
    game::answer::GS_GLOBALPVP_DECK_GET_ACK Defence() const;

    game::answer::GS_GLOBALPVP_BATTLE_READY_ACK Show(std::int64_t opponent) const;
    game::answer::GS_GLOBALPVP_BATTLE_START_ACK Attack(const game::proto::GS_GLOBALPVP_BATTLE_START_REQ& asked,
                                                       std::span<const game::answer::INFO_SQUAD> squads,
                                                       const FactoryLevels& levels, const Help& help, std::int64_t now);
    bool IsStronger() const { return m_isStronger; }  // than his opponent of the last battle
    double LostByWinner() const { return m_lostByWinner; }
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }  // that he sent there last
    game::ObjID Battle() const { return {game::EnumCategory::FieldTask, 0, 1'000 + m_battles}; }  // the last one
    bool IsFighting(const game::ObjID& battle) const { return m_opponent != 0 && battle == Battle(); }
    game::answer::INFO_BASE_PVP UnderWay(std::int64_t now) const;  // the battle that he comes back to, if there is one
    game::answer::INFO_PVP_USER_EXT Record() const;                // of the player
    game::answer::GS_GLOBALPVP_BATTLE_RESULT_NFY End(bool isWon, std::int64_t checkSum, std::int64_t now);
    void KeepNoReplay() { m_records.front().ReplayID = 0; }  // of the last battle: he gave it up

    game::answer::GS_GLOBALPVP_USER_INFO_ACK Describe(const game::answer::INFO_USER& user) const;
    game::answer::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK Winners(const game::answer::INFO_USER& player) const;

    game::answer::GS_GLOBALPVP_MARKET_REFRESH_NFY Market(std::int64_t now) const;
    void RenewMarket(std::int64_t day);  // each day begins with the lowest price for other goods
    std::int64_t GoldForOtherGoods() const;
    game::answer::GS_GLOBALPVP_MARKET_REFRESH_ACK RefreshMarket();
    bool Offers(const game::ObjID& slot) const;
    std::optional<game::ObjID> Buy(const game::ObjID& slot);  // what it is

    // What the days in his league have brought since it was last asked for; none before his first fight.
    std::vector<game::ObjID> RewardDays(std::int64_t now);
    void AddTicket(std::int64_t now);
    game::answer::INFO_ASSET Tickets(std::int64_t now) const;
    game::answer::INFO_ASSET Coins() const;

private:
    std::vector<game::ObjID> Goods() const;
    game::answer::INFO_PVP_SEASON SeasonAt(std::int64_t now) const;
    game::answer::INFO_PVP_USER Me() const;
    game::answer::INFO_PVP_USER_EXT Leader() const;  // of this season; a player without an id is he himself
    game::answer::INFO_PVP_USER Opponent(std::int64_t userID) const;
    std::int64_t PointsOf(std::int64_t userID) const;  // those of a player who isn't one of them are his own
    std::int32_t RankOf(std::int64_t userID) const;
    std::vector<game::answer::INFO_PVP_MATCH_USER> Opponents() const;
    void ForgetLastHour(std::int64_t now);

    game::answer::INFO_PVP_DEF_DECK m_defence;
    std::vector<game::answer::INFO_PVP_BATTLE_LOG> m_records;
    std::int64_t m_opponent = 0, m_points = 1'000;
    std::map<std::int64_t, std::int64_t> m_lost;  // points of opponents, by who they are
    struct Met {
        int defeats = 0;  // of the player
        bool isBeaten = false;
    };
    std::map<std::int64_t, Met> m_met;  // of those who are offered to him
    std::int64_t m_nextOffer = 0;
    std::int64_t m_firstWeek = 0;  // since 1970
    int m_season = 1;
    int m_battlesBefore = 0;                                 // this season
    std::vector<game::answer::INFO_PVP_USER_EXT> m_winners;  // of each that has ended
    game::answer::INFO_PVP_SEASON_RANK m_last;               // how he did in the season before
    std::int64_t m_day = 0;                                  // of his last fight
    std::int64_t m_rewardedDay = 0;                          // the last for his league
    std::vector<std::map<game::EnumCategory, int>> m_sent;   // troops, line by line
    std::vector<game::answer::INFO_SQUAD> m_squads;
    std::int64_t m_power = 0;  // of all of them, and their heroes
    double m_lostByWinner = 0;
    int m_foughtThen = 0, m_battles = 0, m_won = 0, m_refreshed = 0;
    int m_coins = kCoins, m_marketRefreshed = 0;
    int m_refreshedBefore = 0;     // the market's goods, until today
    std::int64_t m_marketDay = 0;  // since 1970
    bool m_hasChosen = false;      // who defends him
    bool m_isStronger = false;
    bool m_isRewarded = false;  // for the tier in which he began
};

}  // namespace peer
