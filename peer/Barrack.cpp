#include "Barrack.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

answer::GS_BUILDING_PRODUCT_ACK Barrack::Train(const proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now) {
    const int count = asked.ProductCount(), kind = static_cast<int>(ObjID(asked.ProductID()).KIND());
    const std::int64_t price = kFood * kind * count;
    answer::GS_BUILDING_PRODUCT_ACK answer{.BuildingID = asked.BuildingID()};
    if (m_inTraining == 0 && count > 0 && m_food >= price) {
        m_food -= price;
        m_inTraining = count;
        m_kind = kind;
        m_end = now + 50 * std::int64_t{count};
        answer.TimedTask = {{.TaskUID = ++m_tasks,
                             .GameObjID = answer.BuildingID,
                             .BeginTime = now,
                             .EndTime = m_end,
                             .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Product),
                             .KIND = kind,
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

}  // namespace peer
