#include "model/field/FieldSectorManager.h"

#include "core/events/GameEventHandler.h"
#include "core/time/TimeCheck.h"
#include "events/GameEvent.h"

namespace game {

static void TellChange() {
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_FIELDSECTOR);
}
static bool IsFresh(TimeSpan updated) {
    return !Util::IsTimeExpired(updated, FieldSectorManager::DURATION_SECTOR_VALID);
}

int FieldSectorManager::Upsert(const std::vector<FieldSector>& sectors) {
    if (sectors.empty()) return 0;
    LastUpdatedTime = GameTimer::Now();
    int stamped = 0;
    for (const FieldSector sector : sectors) {
        if (!sector.IsValid()) continue;
        m_updated[sector] = LastUpdatedTime;
        ++stamped;
    }
    if (stamped > 0) TellChange();
    return stamped;
}

int FieldSectorManager::Verify() {
    if (m_updated.empty()) return 0;
    LastUpdatedTime = GameTimer::Now();
    const auto removed =
        static_cast<int>(erase_if(m_updated, [](const auto& entry) { return !IsFresh(entry.second); }));
    if (removed > 0) TellChange();
    return removed;
}

void FieldSectorManager::Clear() {
    if (m_updated.empty()) return;
    m_updated.clear();
    LastUpdatedTime = {};
    TellChange();
}

void FieldSectorManager::RefreshValidSectorsLifecycle(FieldSector target) {
    for (const FieldSector sector : target.Around()) {
        if (const auto known = m_updated.find(sector); known != m_updated.end()) known->second = GameTimer::Now();
    }
}
void FieldSectorManager::RefreshSectorsAsExpired(FieldSector target) {
    for (const FieldSector sector : target.Around()) m_updated.erase(sector);
}

std::vector<FieldSector> FieldSectorManager::FindAllExpiredSectorsBy(FieldSector target) const {
    std::vector<FieldSector> expired = target.Around();
    std::erase_if(expired, [this](FieldSector sector) { return IsValid(sector); });
    return expired;
}

bool FieldSectorManager::IsValid(FieldSector sector) const {
    const auto known = m_updated.find(sector);
    return known != m_updated.end() && IsFresh(known->second);
}

}  // namespace game
