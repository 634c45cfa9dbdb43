// Upgrades a player's buildings, one for each builder, at the prices of COMMON_BUILDING_INFO. Accelerators and gold
// shorten the work.
//     const auto price = builder.PriceOf(request, now, builders, buffs);
//     if (price && Pay(me, *price)) answer = builder.Upgrade(request, now, buffs);
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "core/Enums.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "peer/items/Price.h"
#include "peer/player/Buffs.h"

namespace peer {

// Each part of the player that has timed tasks numbers them from a million of its own, so that all numbers differ.
constexpr int kMillion = 1'000'000;

class Builder {
public:
    static constexpr int kSecondsForGold = 10;  // TIME_VALUE_PER_GOLD
    static constexpr int kSecondsSaved = 30;    // by one accelerator

    // Times are game time in milliseconds.
    int Level(const game::ObjID& building, std::int64_t now) const;
    // None: the building has its highest level or is being upgraded, or all builders are busy.
    std::optional<Price> PriceOf(const game::proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now, int builders,
                                 const Buffs& buffs) const;
    game::answer::GS_BUILDING_UPGRADE_ACK Upgrade(const game::proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now,
                                                  const Buffs& buffs);
    static std::int64_t GoldIn(const game::proto::GS_TIMEDTASK_ACCELERATION_REQ& asked);
    // `other`: the task to speed up, if another part of the player runs it.
    game::answer::GS_TIMEDTASK_ACCELERATION_ACK SpeedUp(const game::proto::GS_TIMEDTASK_ACCELERATION_REQ& asked,
                                                        std::int64_t now,
                                                        game::answer::INFO_TIMEDTASK* other = nullptr);
    void AddAccelerators(int count) { m_accelerators += count; }
    bool TakeAccelerators(int count);                                       // false: the player has fewer
    void Forget(const game::ObjID& building) { m_levels.erase(building); }  // another building stands there now
    game::answer::INFO_ITEM Accelerators() const;
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;  // tasks that still run

    bool isRepaired = false;  // the headquarters are

private:
    bool IsRising(const game::ObjID& building, std::int64_t now) const;
    static game::ObjID IDOf(game::eBuildingKind kind, int place) { return {game::EnumCategory::Building, kind, place}; }
    std::map<game::ObjID, int> m_levels{{IDOf(game::eBuildingKind::HEAD_QUARTER, 1), 3},
                                        {IDOf(game::eBuildingKind::BARRACK, 200), 2},
                                        {IDOf(game::eBuildingKind::FARM, 51), 2}};  // all others have level 1
    std::vector<game::answer::INFO_TIMEDTASK> m_work;  // tasks that still ran when the latest began, and that one
    int m_works = 3 * kMillion + 200, m_accelerators = 5;
};

}  // namespace peer
