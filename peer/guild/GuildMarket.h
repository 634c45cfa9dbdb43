// The guild market in the player's base: three of the goods that COMMON_ITEM_INFO has a price in guild coins for.
// Each refresh moves them on by one. It also counts the coins that each day's work for the guild has brought.
//     if (const auto bought = market.Buy(place, content)) Give(*bought);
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
    // What he gives to his guild brings coins, up to a number for each source in COMMON_GUILD_INFO. Days since 1970.
    void Earn(game::EnumResourcePoint source, std::int64_t coins, std::int64_t day);
    std::vector<game::answer::INFO_ASSET> Earned(std::int64_t day) const;  // from each source

    bool Offers(int place, std::int64_t content) const;
    // What he gets, as many as its Value1 says, also if it isn't offered any more. None, or false: he has bought what
    // was there, or has too few coins.
    std::optional<game::ObjID> Buy(int place, std::int64_t content);
    bool Refresh();

private:
    struct Offer {
        game::ObjID goods;
        std::int64_t price = 0;  // of all of them
    };
    static constexpr int kPlaces = 3;
    static Offer At(int place, const SampleRow& row);
    std::vector<Offer> Offers() const;
    bool Pay(std::int64_t coins);

    int m_refreshes = 0;
    std::int64_t m_coins = 300;
    std::set<int> m_bought;  // places
    std::map<game::EnumResourcePoint, std::int64_t> m_earned;
    std::int64_t m_earnedOn = 0;
};

}  // namespace peer
