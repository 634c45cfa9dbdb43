// The guild market in the player's base. It offers three of the goods that have a price in guild coins in
// COMMON_ITEM_INFO, and each refresh moves on by one of them. It also counts the coins earned by each day's work for
// the guild.
//     if (const auto bought = market.Buy(place, content)) Give(me, *bought);
#pragma once
#include <map>
#include <optional>
#include <set>

#include "core/Enums.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_BUILDING.h"

namespace peer {

struct SampleRow;

class GuildMarket {
public:
    game::answer::INFO_BUILDING Building() const;
    game::answer::INFO_ASSET Coins() const;
    // What the player gives to his guild brings coins, up to a daily limit for each source in COMMON_GUILD_INFO. Days
    // are counted from 1970.
    void Earn(game::EnumResourcePoint source, std::int64_t coins, std::int64_t day);
    std::vector<game::answer::INFO_ASSET> Earned(std::int64_t day) const;  // from each source

    bool Offers(int place, std::int64_t content) const;
    // Returns the goods, as many as their Value1 says, even if they are no longer offered. None, or false: the player
    // has bought what was there, or has too few coins.
    std::optional<game::ObjID> Buy(int place, std::int64_t content);
    bool Refresh();
    void Renew(std::int64_t day);  // other goods on each new day, when a refresh costs as little as at first

private:
    struct Offer {
        game::ObjID goods;
        std::int64_t price = 0;  // of all of them
    };
    static constexpr int kPlaces = 3;
    static Offer At(int place, const SampleRow& row);
    std::vector<Offer> Offers() const;
    bool Pay(std::int64_t coins);

    int m_refreshes = 0;      // of today
    std::int64_t m_day = 0;   // 0: not begun
    std::size_t m_moved = 0;  // by how many rows of the table the goods have moved on
    std::int64_t m_coins = 300;
    std::set<int> m_bought;  // places whose goods were bought
    std::map<game::EnumResourcePoint, std::int64_t> m_earned;
    std::int64_t m_earnedOn = 0;
};

}  // namespace peer
