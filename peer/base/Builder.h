// Raises a player's buildings, one for each builder, for what COMMON_BUILDING_INFO says; an item or gold makes it
// quicker.
//     if (const auto price = builder.PriceOf(request); price && Pay(*price)) answers = builder.Upgrade(request, now);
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

// Each of those who work in his buildings counts his works from a million of his own, so that no two have one number.
constexpr int kMillion = 1'000'000;

class Builder {
public:
    static constexpr int kSecondsForGold = 10;  // TIME_VALUE_PER_GOLD
    static constexpr int kSecondsSaved = 30;    // by one accelerator

    // Times are game time in milliseconds.
    int Level(const game::ObjID& building, std::int64_t now) const;
    // None: it is as good as it gets, or they are busy.
    std::optional<Price> PriceOf(const game::proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now, int builders,
                                 const Buffs& buffs) const;
    game::answer::GS_BUILDING_UPGRADE_ACK Upgrade(const game::proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now,
                                                  const Buffs& buffs);
    static std::int64_t GoldIn(const game::proto::GS_TIMEDTASK_ACCELERATION_REQ& asked);
    // `other` is the work of somebody else that is meant.
    game::answer::GS_TIMEDTASK_ACCELERATION_ACK SpeedUp(const game::proto::GS_TIMEDTASK_ACCELERATION_REQ& asked,
                                                        std::int64_t now,
                                                        game::answer::INFO_TIMEDTASK* other = nullptr);
    void AddAccelerators(int count) { m_accelerators += count; }
    bool TakeAccelerators(int count);                                       // false: he has fewer
    void Forget(const game::ObjID& building) { m_levels.erase(building); }  // another one stands there now
    game::answer::INFO_ITEM Accelerators() const;
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;  // that goes on

    bool isRepaired = false;  // the headquarters

private:
    static game::ObjID IDOf(game::eBuildingKind kind, int place) { return {game::EnumCategory::Building, kind, place}; }
    std::map<game::ObjID, int> m_levels{{IDOf(game::eBuildingKind::HEAD_QUARTER, 1), 3},
                                        {IDOf(game::eBuildingKind::BARRACK, 200), 2},
                                        {IDOf(game::eBuildingKind::FARM, 51), 2}};  // the others have the first one
    std::vector<game::answer::INFO_TIMEDTASK> m_work;  // what went on when the last was begun, and that
    int m_works = 3 * kMillion + 200, m_accelerators = 5;
};

}  // namespace peer
