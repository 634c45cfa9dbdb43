/*
 * Records by name that co-work is added or removed; no list is kept.
 */
#include "app/StartCoWorker.h"

#include "pending/NotBuilt.h"

namespace game {

void StartCoWorker::AddCoWork(eWork_Type) {
    NotBuilt("StartCoWorker::AddCoWork");
}
void StartCoWorker::RemoveCoWork(eWork_Type) {
    NotBuilt("StartCoWorker::RemoveCoWork");
}

}  // namespace game
