#include "Barrack.h"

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
    answer.Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_food}};
    return answer;
}
int Barrack::TakeReady(std::int64_t now) {
    return now < m_end ? 0 : std::exchange(m_inTraining, 0);
}

}  // namespace peer
