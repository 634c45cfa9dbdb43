// What a player uses from his bag, and what works from then on: a battle cry and rations help his soldiers for a
// while, a truce keeps others away, and a manual stays with him. Other things are gone as they are used. Who has
// none pays what COMMON_ITEM_INFO says. Who breaks a truce by an attack has no other for five minutes. The points
// that fights take are here, too; time brings them back.
//     if (const auto price = boosts.PriceOf(kind); price && Pay(*price)) const Boosts::Used used = boosts.Use(kind,
//     now);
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
    std::vector<game::answer::INFO_LAB> Learned() const;  // of manuals
    bool Add(const game::ObjID& things);                  // false: they aren't of these

    // Times are game time in milliseconds. None: it isn't for sale, or the manual is read.
    std::optional<Price> PriceOf(std::int64_t item) const;
    int Take(std::int64_t item, std::int64_t count = 1);            // how many he has had
    static std::vector<game::ObjID> ContentsOf(std::int64_t item);  // of one
    struct Used {
        game::ObjID item;
        std::vector<game::answer::INFO_TIMEDTASK> work;
    };
    Used Use(std::int64_t item, std::int64_t now);
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;
    int Builders(std::int64_t now) const;  // one, and who is hired
    bool HasTruce(std::int64_t now) const;
    const std::vector<game::answer::INFO_TIMEDTASK>& Truces() const { return m_truces; }  // all that there were
    std::optional<game::answer::INFO_TIMEDTASK> BreakTruce(std::int64_t now);             // none: there was none
    game::answer::INFO_TIMEDTASK Expose(std::int64_t now);  // who has broken one has no other for some minutes
    bool IsExposed(std::int64_t now) const;

    // Points of the commander, which fights take and time brings back; in seconds of game time.
    std::vector<game::answer::INFO_ASSET> Points() const;
    void Refresh(std::int64_t item);                  // by what it holds
    bool Rest(int commanderLevel, std::int64_t now);  // whether one has come back
    bool HasFor(const game::ObjID& price) const;
    bool Exert(const game::ObjID& price);  // false: there were fewer

private:
    game::ObjID m_owner;
    std::map<std::int64_t, int> m_held{
        {946'001, 0},      {946'002, 0}, {958'500, 2}, {958'501, 1}, {958'502, 2}, {958'503, 1}, {959'820, 0},
        {958'505, 2},      {958'506, 1}, {958'507, 1}, {958'508, 2}, {959'804, 1}, {959'805, 0}, {959'806, 1},
        {kArenaTicket, 1}, {959'808, 0}, {959'809, 0}, {959'810, 1}, {959'811, 1}, {kHorn, 2},   {kCleanSheet, 1}};
    struct PointsLeft {
        std::int64_t amount = 0, since = 0;  // when the last one came back; 0: he has just begun
    };
    std::map<game::EnumResourcePoint, PointsLeft> m_points{{game::EnumResourcePoint::CommanderHaviorPoint, {50}},
                                                           {game::EnumResourcePoint::CommanderPointNano, {5}},
                                                           {game::EnumResourcePoint::CommanderPointSack, {10}}};
    std::map<std::int64_t, game::answer::INFO_TIMEDTASK> m_work;  // by item
    std::vector<game::answer::INFO_TIMEDTASK> m_truces;
    std::vector<std::int64_t> m_read;
};

}  // namespace peer
