// A player's laboratory: one research at a time, at the prices of COMMON_LAB_INFO.
//     const auto price = laboratory.PriceOf(request, now, buffs);
//     if (price && Pay(me, *price)) answer = laboratory.Learn(request, now, buffs);
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_LAB.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "peer/base/Builder.h"
#include "peer/player/Buffs.h"

namespace peer {

class Laboratory {
public:
    // Times are game time in milliseconds. None: another research is running, or an earlier level is missing.
    std::optional<Price> PriceOf(const game::proto::GS_BUILDING_LEARN_REQ& asked, std::int64_t now,
                                 const Buffs& buffs) const;
    game::answer::GS_BUILDING_LEARN_ACK Learn(const game::proto::GS_BUILDING_LEARN_REQ& asked, std::int64_t now,
                                              const Buffs& buffs);
    std::vector<game::answer::INFO_LAB> Levels(std::int64_t now) const;
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task) { return m_work.TaskUID == task ? &m_work : nullptr; }
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;  // the running research, or none

private:
    int LevelOf(std::int32_t kind) const;
    std::map<std::int32_t, std::int32_t> m_levels{{1, 1}};  // by kind, including what is being learned
    game::answer::INFO_TIMEDTASK m_work;
    int m_works = 2 * kMillion + 100;
};

}  // namespace peer
