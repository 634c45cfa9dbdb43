#include "Barrack.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

answer::GS_BUILDING_PRODUCT_ACK Barrack::Train(const proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now) {
    const int count = asked.ProductCount();
    answer::GS_BUILDING_PRODUCT_ACK answer{.BuildingID = asked.BuildingID()};
    if (m_inTraining == 0 && count > 0 && m_food / 100 >= count) {
        m_food -= 100 * std::int64_t{count};
        m_inTraining = count;
        m_end = now + 50 * std::int64_t{count};
        answer.TimedTask = {{.TaskUID = ++m_tasks,
                             .GameObjID = answer.BuildingID,
                             .BeginTime = now,
                             .EndTime = m_end,
                             .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Product),
                             .KIND = 1,
                             .Count = count}};
    }
    answer.Asset = {Food()};
    return answer;
}
int Barrack::TakeReady(std::int64_t now) {
    return now < m_end ? 0 : std::exchange(m_inTraining, 0);
}
answer::INFO_ASSET Barrack::Food() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_food};
}

answer::GS_BUILDING_UPGRADE_ACK Barrack::Upgrade(const proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now) {
    constexpr std::int64_t kPrice = 500, kTime = 60'000;
    answer::GS_BUILDING_UPGRADE_ACK answer{.BuildingID = asked.BuildingID(), .RightNow = asked.RightNow()};
    const bool isBarrack = answer.BuildingID.KIND() == static_cast<std::uint64_t>(eBuildingKind::BARRACK);
    if (isBarrack && m_upgrade.TaskUID == 0 && m_food >= kPrice) {
        m_food -= kPrice;
        m_upgrade = {.TaskUID = ++m_tasks,
                     .GameObjID = answer.BuildingID,
                     .BeginTime = now,
                     .EndTime = asked.RightNow() ? now : now + kTime,
                     .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade),
                     .LV = 3,
                     .SubLV = 1};
        answer.TimedTask = {m_upgrade};
    }
    answer.Asset = {Food()};
    return answer;
}
answer::GS_TIMEDTASK_ACCELERATION_ACK Barrack::SpeedUp(const proto::GS_TIMEDTASK_ACCELERATION_REQ& asked,
                                                       std::int64_t now) {
    constexpr std::int64_t kTime = 30'000;  // of one
    answer::GS_TIMEDTASK_ACCELERATION_ACK answer{.TimeStamp = now};
    for (const auto& item : asked.AccelItem()) {
        const bool isKnown =
            asked.TaskUID() == m_upgrade.TaskUID && ObjID(item).ContentID() == Accelerators().ItemID.ContentID();
        const int used = isKnown ? std::clamp(static_cast<int>(ObjID(item).Value1()), 0, m_accelerators) : 0;
        m_accelerators -= used;
        m_upgrade.EndTime = m_upgrade.EndTime - used * kTime;
    }
    answer.Item = {Accelerators()};
    if (m_upgrade.TaskUID != 0) answer.TimedTask = {m_upgrade};
    return answer;
}
answer::INFO_ITEM Barrack::Accelerators() const {
    return {.ItemID = ObjID(EnumCategory::Item, 2, 2), .Count = m_accelerators};
}

}  // namespace peer
