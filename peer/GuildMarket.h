// The guild market in the player's base: three of the goods that COMMON_ITEM_INFO has a price in guild coins for. Each
// refresh moves them on by one.
//     if (const auto bought = market.Buy(request, bag)) answers.push_back(Make(*bought));
#pragma once
#include <optional>
#include <set>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_BUILDING.h"

namespace peer {

class Bag;

class GuildMarket {
public:
    game::answer::INFO_BUILDING Building() const;
    game::answer::INFO_ASSET Coins() const;
    void Earn(std::int64_t coins) { m_coins += coins; }  // by what he gives to his guild

    // None, or false: it isn't offered, or he has too few coins.
    std::optional<game::answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK> Buy(
        const game::proto::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ& asked, Bag& bag);
    bool Refresh();

private:
    struct Offer {
        game::ObjID goods;
        std::int64_t price = 0;  // of all of them
    };
    std::vector<Offer> Offers() const;
    bool Pay(std::int64_t coins);

    int m_refreshes = 0;
    std::int64_t m_coins = 300;
    std::set<int> m_bought;  // places
};

}  // namespace peer
