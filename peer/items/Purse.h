// What the player owns and pays with.
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "core/Enums.h"
#include "net/answer/INFO_ASSET.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/SampleRows.h"
#include "peer/items/Inventory.h"
#include "peer/items/Price.h"

namespace peer {
struct Player;

struct Purse {
    std::int64_t iron = 5'000;
    std::int64_t spentGold = 0, gifts = 0;  // gifts: dollars received, less those spent
    std::vector<std::int64_t> harvests;     // days on which the player has harvested the gem mine of a guild
    bool hasTooLittle = false;              // to pay for the last request
};

std::int64_t Gold(Player& me);
game::answer::INFO_ASSET Iron(Player& me);
bool CanPay(Player& me, const Price& price);
bool Pay(Player& me, const Price& price);  // false: the player has too little, and nothing is taken
// The same, but first opens the barrels of oil among `boxes`.
bool Pay(Player& me, const Price& price, const game::proto::List<game::proto::INFO_OBJID>& boxes);
bool PayCoins(Player& me, std::string_view product, int count = 1);
Price InGold(Player& me, Price price);
bool Spend(Player& me, std::int64_t item);  // uses up one of the item, or pays its price

const SampleRow* SupplyRow(const game::ObjID& item);
bool BuySupplies(Player& me, const game::ObjID& item, std::int64_t count);  // for gold
bool IsOf(const game::ObjID& supplies, game::EnumResourcePoint kind);
void Bring(Player& me, const game::ObjID& supplies);
std::vector<game::answer::INFO_ASSET> Supplies(Player& me);

void Give(Player& me, const game::ObjID& thing);              // any item or resource, as many as Value1 says
std::vector<game::answer::INFO_ITEM> Belongings(Player& me);  // items that Give may change, except equipment
Inventory::Giver Giver(Player& me);

}  // namespace peer
