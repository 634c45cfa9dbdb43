// What a player's buildings make besides soldiers: accelerators in the depot, steel in the workshop, goods in the
// market, and missiles. Each building works on one order at a time.
//     const auto price = arsenal.PriceOf(request);
//     if (price && Pay(me, *price)) answer = arsenal.Make(request, now, buffs);
#pragma once
#include <map>

#include "net/answer/INFO_BUILDING.h"
#include "peer/base/Builder.h"
#include "peer/player/Buffs.h"

namespace peer {

class Arsenal {
public:
    // Times are game time in milliseconds. None: the building can't make this, or is busy.
    std::optional<Price> PriceOf(const game::proto::GS_BUILDING_PRODUCT_REQ& asked) const;
    game::answer::GS_BUILDING_PRODUCT_ACK Make(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now,
                                               const Buffs& buffs);
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);  // null: the task belongs to another part
    std::vector<game::answer::INFO_TIMEDTASK> Work() const;
    std::optional<game::answer::INFO_TIMEDTASK> Stop(const game::ObjID& building);  // no refund; none: it is idle

    struct Ready {
        int timeSavers = 0, steel = 0, missiles = 0;
        std::vector<game::ObjID> goods;  // made in the market
    };
    Ready TakeReady(std::int64_t now);  // what was finished since the last call
    game::answer::INFO_BUILDING MissileCenter(int level) const;
    std::vector<game::ObjID> Launch(int level, std::int64_t now);  // a salvo for this level, the best missiles first

private:
    void Store(const game::answer::INFO_TIMEDTASK& made);  // missiles
    std::map<game::eBuildingKind, game::answer::INFO_TIMEDTASK> m_work;
    int m_works = 4 * kMillion + 500;
    std::vector<game::ObjID> m_missiles;  // one entry for each kind, with the count in Value1
};

}  // namespace peer
