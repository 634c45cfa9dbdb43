/*
 * Copies the war's schedule from a server record into the shared state that IsMatchStatus reads.
 */
#include "model/events/WorldWarManager.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_WORLDWAR.h"

namespace game {

void WorldWarManager::UpdateScheduleInfo(const proto::INFO_WORLDWAR_SCHEDULE* record) {
    // Reset first, so that a null record leaves no old times.
    schedule = {};
    if (!record) return;
    Take(schedule.status, record->Status());
    Take(schedule.listUpCloseTime, record->ListUpCloseTime());
    Take(schedule.startTime, record->SequenceStartTime());
    Take(schedule.endTime, record->SequenceEndTime());
}

}  // namespace game
