// The items that a player uses for their effect, and the effects at work: a battle cry and rations help his soldiers
// for a while, a truce keeps attackers away, and a manual works for good. Other items are simply used up. A player who
// has none of an item pays the price in COMMON_ITEM_INFO. A player who breaks a truce by an attack can't have another
// one for five minutes. Boosts also has the points that fights take and time brings back.
//     if (const auto price = boosts.PriceOf(kind); price && Pay(me, *price)) return boosts.Use(kind, now);
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_ITEM.h"
#include "net/answer/INFO_LAB.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "peer/base/Builder.h"

namespace peer {

class Boosts {
public:
    enum { kArenaTicket = 959'807, kHorn = 959'812, kCleanSheet = 959'813 };  // as in COMMON_CONST_INFO

    explicit Boosts(const game::ObjID& owner) : m_owner(owner) {}

    std::vector<game::answer::INFO_ITEM> Items() const;
    std::vector<game::answer::INFO_LAB> Learned() const;  // from manuals that were read
    bool Add(const game::ObjID& things);                  // false: such things aren't kept here

    // Times are game time in milliseconds.
    // The price of using an item; nothing if the player has one. None: it isn't for sale, or the manual was read.
    std::optional<Price> PriceOf(std::int64_t item) const;
    int Held(std::int64_t item) const { return m_held.at(item); }   // item: one that has a price
    int Take(std::int64_t item, std::int64_t count = 1);            // returns how many it has taken
    static std::vector<game::ObjID> ContentsOf(std::int64_t item);  // of one such item
    struct Used {
        game::ObjID item;
        std::vector<game::answer::INFO_TIMEDTASK> work;
    };
    Used Use(std::int64_t item, std::int64_t now);
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;
    int Builders(std::int64_t now) const;  // one, or two while another one is hired
    bool HasTruce(std::int64_t now) const;
    const std::vector<game::answer::INFO_TIMEDTASK>& Truces() const { return m_truces; }  // all truces so far
    std::optional<game::answer::INFO_TIMEDTASK> BreakTruce(std::int64_t now);             // none: there was no truce
    game::answer::INFO_TIMEDTASK Expose(std::int64_t now);  // bars another truce for some minutes, after one was broken
    bool IsExposed(std::int64_t now) const;

    // The commander's points, which fights take and time brings back. Times are seconds of game time.
    std::vector<game::answer::INFO_ASSET> Points() const;
    void Refresh(std::int64_t item);                  // by the points that the item contains
    bool Rest(int commanderLevel, std::int64_t now);  // true: points have come back
    bool HasFor(const game::ObjID& price) const;
    bool Exert(const game::ObjID& price);  // false: the player had fewer

private:
    game::ObjID m_owner;
    std::map<std::int64_t, int> m_held{
        {946'001, 0},      {946'002, 0}, {958'500, 2}, {958'501, 1}, {958'502, 2}, {958'503, 1}, {959'820, 0},
        {958'505, 2},      {958'506, 1}, {958'507, 1}, {958'508, 2}, {959'804, 1}, {959'805, 0}, {959'806, 1},
        {kArenaTicket, 1}, {959'808, 0}, {959'809, 0}, {959'810, 1}, {959'811, 1}, {kHorn, 2},   {kCleanSheet, 1}};
    struct PointsLeft {
        std::int64_t amount = 0, since = 0;  // since: when the last point came back; 0: not begun
    };
    std::map<game::EnumResourcePoint, PointsLeft> m_points{{game::EnumResourcePoint::CommanderHaviorPoint, {50}},
                                                           {game::EnumResourcePoint::CommanderPointNano, {5}},
                                                           {game::EnumResourcePoint::CommanderPointSack, {10}}};
    std::map<std::int64_t, game::answer::INFO_TIMEDTASK> m_work;  // by item
    std::vector<game::answer::INFO_TIMEDTASK> m_truces;
    std::vector<std::int64_t> m_read;
};

}  // namespace peer
