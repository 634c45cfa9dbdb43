/*
 * Keeps the player's shield records under their ShieldID and finds the latest one by its
 * beginning.
 */
#include "model/player/ShieldLogContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_SHIELD.h"

namespace game {
template class TDefaultObjContainer<ShieldLogContainer, std::uint64_t, ShieldLogObj, DATA_BASE_INFO_USER_SHIELD_LOG>;

void ShieldLogObj::SetData(const proto::INFO_SHIELD_LOG& record) {
    Take(nShieldKIND, record.ShieldKIND());
    Take(nBeginTimeSec, record.BeginTime());
    Take(nEndTimeSec, record.EndTime());
    Take(nIntervalTime, record.IntervalTime());
    Take(nTaskID, record.TaskID());
    Take(nSubType, record.SubType());
}

std::uint64_t ShieldLogContainer::ExportObjID(const proto::INFO_SHIELD_LOG& record) {
    return record.ShieldID();
}
Ptr<const ShieldLogObj> ShieldLogContainer::RecentLog() const {
    Ptr<const ShieldLogObj> recent;
    for (const auto& [id, log] : Repository()) {
        // Ids say nothing here about time, so all records are compared. If two began in the same
        // second, the one met first is kept, because the comparison is strict.
        if (!recent || recent->nBeginTimeSec < log->nBeginTimeSec) recent = log;
    }
    return recent;
}

}  // namespace game
