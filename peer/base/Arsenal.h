// What a player's buildings make besides soldiers: accelerators in the depot, steel in the workshop, and
// missiles. Each takes its moment.
//     if (const auto price = Arsenal::PriceOf(request); price && Pay(*price)) answers = arsenal.Make(request, now);
#pragma once
#include <map>

#include "net/answer/INFO_BUILDING.h"
#include "peer/base/Builder.h"
#include "peer/player/Buffs.h"

namespace peer {

class Arsenal {
public:
    // Times are game time in milliseconds. None: it makes no such thing, or is busy.
    std::optional<Price> PriceOf(const game::proto::GS_BUILDING_PRODUCT_REQ& asked) const;
    game::answer::GS_BUILDING_PRODUCT_ACK Make(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now,
                                               const Buffs& buffs);
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);  // null: it isn't one of these
    std::vector<game::answer::INFO_TIMEDTASK> Work() const;
    std::optional<game::answer::INFO_TIMEDTASK> Stop(const game::ObjID& building);  // for nothing; none: it rests

    struct Ready {
        int timeSavers = 0, steel = 0, missiles = 0;
        std::vector<game::ObjID> goods;  // of the market
    };
    Ready TakeReady(std::int64_t now);  // since the last time
    game::answer::INFO_BUILDING MissileCenter(int level) const;
    std::vector<game::ObjID> Launch(int level, std::int64_t now);  // as many as it fires at once, the best first

private:
    void Store(const game::answer::INFO_TIMEDTASK& made);  // missiles
    std::map<game::eBuildingKind, game::answer::INFO_TIMEDTASK> m_work;
    int m_works = 4 * kMillion + 500;
    std::vector<game::ObjID> m_missiles;  // of each kind, how many in Value1
};

}  // namespace peer
