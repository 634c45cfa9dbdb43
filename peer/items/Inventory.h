// A player's bag: barrels of oil, crates with three barrels each, treasure chests, and ore. Ten ore make one steel,
// from which the workshop makes equipment, as in COMMON_ITEM_CRAFT_INFO. Awakening takes steel, too. The best boots are
// in the bag from the start, since only pieces as good as these awaken.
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
    game::ObjID AddBarrels(int count);   // returns them in the form of a reward
    void AddPiece(int kind, int level);  // of equipment
    void AddSteel(int amount) { m_steel += amount; }
    bool Put(const game::ObjID& things);  // false: the bag doesn't hold such things
    enum class Thing { Barrel, Crate };
    void Add(Thing thing, int count) { (thing == Thing::Barrel ? m_barrels : m_crates) += count; }
    using Giver = std::function<void(const std::vector<game::ObjID>& things)>;  // gives rewards that a table names
    static bool Holds(const game::ObjID& item);                                 // true for a barrel
    bool HasLeft(const game::ObjID& item) const;

    int OilIn(std::int64_t barrels) const;  // counts no more barrels than the player has
    void OpenBarrels(std::int64_t count);
    game::answer::GS_INVEN_USE_RESOURCE_ACK Use(const game::proto::GS_INVEN_USE_RESOURCE_REQ& asked);
    game::answer::GS_INVEN_USE_PACKAGE_ACK Open(const game::proto::GS_INVEN_USE_PACKAGE_REQ& asked);

    static constexpr int kMostAtOnce = 100;
    // The iron that crafting costs. None: the player lacks the material, or there is no such recipe.
    std::optional<std::int64_t> IronFor(const game::proto::GS_CRAFT_ITEM_REQ& asked) const;
    game::answer::GS_CRAFT_ITEM_ACK Craft(const game::proto::GS_CRAFT_ITEM_REQ& asked);

    void Renew(std::int64_t day);                          // restocks the trader on a new day, counted since 1970
    game::answer::INFO_MISSION_SCHEDULE Trader() const;    // the trader's offers, until tomorrow
    std::vector<game::answer::INFO_ASSET> Trades() const;  // how often the player has exchanged each thing
    // Returns what the player gets. It isn't in the bag yet.
    std::optional<game::ObjID> Exchange(const game::proto::GS_EXCHANGE_REQ& asked);

    // Uses up other pieces to improve one, as COMMON_ITEM_EQUIP_INFO counts. Returns all pieces that have changed or
    // are gone; empty: the player can't do that.
    std::vector<game::answer::INFO_ITEM> Improve(const game::ObjID& piece, const std::vector<game::ObjID>& others);
    std::optional<game::answer::GS_INVEN_SELL_EQUIP_ACK> Sell(const std::vector<game::ObjID>& pieces);

    std::vector<game::answer::INFO_ITEM> Pieces() const;
    std::vector<game::answer::INFO_EQUIPMENT_SLOT> Worn() const;
    // None: the player has no such piece.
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
        int level = 0, grade = 0, points = 0;  // grade, points: of its awakening
        int experience = 0;
        bool isLocked = false, isWorn = false;
        game::answer::INFO_ITEM Record() const;
        game::answer::INFO_EQUIPMENT_SLOT Slot() const;
    };
    Piece* Find(const game::ObjID& id);       // null: the player doesn't have it
    bool CanSpare(const game::ObjID& piece);  // true: it is neither worn nor locked
    game::answer::INFO_ITEM Remove(const game::ObjID& piece);

    int m_oil = 8'000, m_barrels = 12, m_crates = 15, m_chests = 2, m_ore = 45, m_steel = 12, m_tokens = kTokens,
        m_parcels = 2;
    std::array<int, 3> m_trades{};
    std::int64_t m_day = 0;  // of the trader's offers, since 1970
    std::vector<Piece> m_pieces{{.id = {game::EnumCategory::Equipment, 9351, 300}, .level = 4}};
    int m_made = 0;  // pieces of equipment so far
    int m_luck = 0;  // percent added up by attempts to awaken a piece; the one that gets to 100 succeeds
};

}  // namespace peer
