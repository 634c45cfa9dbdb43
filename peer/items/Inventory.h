// What lies in a player's bag: barrels of oil, crates with three of them each, a treasure chest, and ore. Ten of it
// make one steel, of which the workshop makes equipment, as COMMON_ITEM_CRAFT_INFO says. Awakening takes steel, too;
// the best boots are there from the start, as only such pieces awaken.
//     answers.push_back(Make(bag.Open(request)));
#pragma once
#include <array>
#include <functional>
#include <optional>

#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_CRAFT.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_EQUIPMENT.h"
#include "net/answer/INFO_ITEM.h"
#include "net/answer/INFO_MISSION.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_CRAFT.h"
#include "net/proto/GS_EXCHANGE.h"
#include "net/proto/GS_INVEN.h"

namespace peer {

class Inventory {
public:
    std::vector<game::answer::INFO_ITEM> Items() const;
    game::answer::INFO_ASSET Oil() const;
    void AddOil(int amount) { m_oil += amount; }
    game::ObjID AddBarrels(int count);   // as a reward tells it
    void AddPiece(int kind, int level);  // of equipment
    void AddSteel(int amount) { m_steel += amount; }
    bool Put(const game::ObjID& things);  // false: he carries no such things here
    enum class Thing { Barrel, Crate };
    void Add(Thing thing, int count) { (thing == Thing::Barrel ? m_barrels : m_crates) += count; }
    using Giver = std::function<void(const std::vector<game::ObjID>& things)>;  // rewards that a table names
    static bool Holds(const game::ObjID& item);                                 // a barrel
    bool HasLeft(const game::ObjID& item) const;

    int OilIn(std::int64_t barrels) const;  // no more than he has
    void OpenBarrels(std::int64_t count);
    game::answer::GS_INVEN_USE_RESOURCE_ACK Use(const game::proto::GS_INVEN_USE_RESOURCE_REQ& asked);
    game::answer::GS_INVEN_USE_PACKAGE_ACK Open(const game::proto::GS_INVEN_USE_PACKAGE_REQ& asked);

    // How much iron it costs; none: he lacks the material, or nobody knows how.
    static constexpr int kMostAtOnce = 100;
    std::optional<std::int64_t> IronFor(const game::proto::GS_CRAFT_ITEM_REQ& asked) const;
    game::answer::GS_CRAFT_ITEM_ACK Craft(const game::proto::GS_CRAFT_ITEM_REQ& asked);

    void Renew(std::int64_t day);                          // since 1970: the trader comes back with all that he had
    game::answer::INFO_MISSION_SCHEDULE Trader() const;    // until tomorrow
    std::vector<game::answer::INFO_ASSET> Trades() const;  // how often he has exchanged each thing
    std::optional<game::ObjID> Exchange(const game::proto::GS_EXCHANGE_REQ& asked);  // what he gets, not yet in here

    // One piece out of others, as COMMON_ITEM_EQUIP_INFO counts. What has changed or is gone; nothing: he can't.
    std::vector<game::answer::INFO_ITEM> Improve(const game::ObjID& piece, const std::vector<game::ObjID>& others);
    std::optional<game::answer::GS_INVEN_SELL_EQUIP_ACK> Sell(const std::vector<game::ObjID>& pieces);

    std::vector<game::answer::INFO_ITEM> Pieces() const;
    std::vector<game::answer::INFO_EQUIPMENT_SLOT> Worn() const;
    // None for what he hasn't.
    std::optional<game::answer::GS_COMMANDER_INVEN_EQUIP_ACK> Wear(
        const game::proto::GS_COMMANDER_INVEN_EQUIP_REQ& asked);
    std::optional<game::answer::GS_COMMANDER_EQUIP_LOCK_ACK> Lock(
        const game::proto::GS_COMMANDER_EQUIP_LOCK_REQ& asked);
    std::optional<game::answer::GS_COMMANDER_EQUIP_AWAKEN_ACK> Awaken(
        const game::proto::GS_COMMANDER_EQUIP_AWAKEN_REQ& asked);

private:
    static constexpr int kTokens = 20;  // each day
    struct Piece {
        game::ObjID id;
        int level = 0, grade = 0, points = 0;  // the last two of its awakening
        int experience = 0;
        bool isLocked = false, isWorn = false;
        game::answer::INFO_ITEM Record() const;
        game::answer::INFO_EQUIPMENT_SLOT Slot() const;
    };
    Piece* Find(const game::ObjID& id);       // null: he hasn't got it
    bool CanSpare(const game::ObjID& piece);  // which he neither wears nor has locked
    game::answer::INFO_ITEM Remove(const game::ObjID& piece);

    int m_oil = 8'000, m_barrels = 12, m_crates = 15, m_chests = 2, m_ore = 45, m_steel = 12, m_tokens = kTokens,
        m_parcels = 2;
    std::array<int, 3> m_trades{};
    std::int64_t m_day = 0;  // of the trader, since 1970
    std::vector<Piece> m_pieces{{.id = {game::EnumCategory::Equipment, 9351, 300}, .level = 4}};
    int m_made = 0;  // pieces, here
    int m_luck = 0;  // with which the next one awakens, in percent
};

}  // namespace peer
