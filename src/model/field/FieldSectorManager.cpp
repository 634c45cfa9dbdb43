/*
 * Keeps two times for each sector. `m_updated` says how fresh its data is; entries there are
 * renewed while the player looks and erased when they expire. `m_told` remembers the last report
 * beyond that, and `TakeIdle` uses it to find objects the server no longer mentions. `Upsert`,
 * `Verify` and `Clear` send an event when they change the known sectors; the two refresh methods
 * don't.
 */
#include "model/field/FieldSectorManager.h"

#include <algorithm>

#include "core/events/GameEventHandler.h"
#include "core/time/TimeCheck.h"
#include "events/GameEvent.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"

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
        m_updated[sector] = m_told[sector] = LastUpdatedTime;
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
    // Goes before the early return, because these times outlive the entries in `m_updated`.
    m_told.clear();
    if (m_updated.empty()) return;
    m_updated.clear();
    LastUpdatedTime = {};
    TellChange();
}

void FieldSectorManager::RefreshValidSectorsLifecycle(FieldSector target) {
    for (const FieldSector sector : target.Around()) {
        // Looks up without inserting: a sector that was never reported must not become fresh just
        // because the player looks at it.
        if (const auto known = m_updated.find(sector); known != m_updated.end()) known->second = GameTimer::Now();
    }
}
void FieldSectorManager::RefreshSectorsAsExpired(FieldSector target) {
    for (const FieldSector sector : target.Around()) m_updated.erase(sector);
}

std::vector<FieldSector> FieldSectorManager::FindAllExpiredSectorsBy(FieldSector target) const {
    std::vector<FieldSector> expired = target.Around();
    // Sectors that were never reported count as expired too.
    std::erase_if(expired, [this](FieldSector sector) { return IsValid(sector); });
    return expired;
}

std::vector<ObjID> FieldSectorManager::TakeIdle(EnumLODType lod, TimeSpan limit, std::size_t enough,
                                                const std::vector<FieldSector>& except) {
    HashMap<FieldSector, std::vector<ObjID>> idle;
    for (const auto& [id, object] : Field::FieldObjectContainer().Repository()) {
        const FieldSector sector = FieldSector::Of(object->Cell(), lod);
        // For a sector without a report, `m_told[sector]` inserts time zero, so it counts as last
        // reported then.
        const bool isIdle = std::ranges::count(except, sector) == 0 && Util::IsTimeExpired(m_told[sector], limit);
        if (isIdle) idle[sector].push_back(id);
    }
    std::vector<ObjID> taken;
    for (const auto& [sector, ids] : idle) {
        // Tested only between sectors, so the result can exceed `enough`: with 10 wanted and
        // sectors of 6, 7 and 3 objects in this order, the first two are taken, 13 in all. Their
        // new time keeps them from being taken again before `limit` has passed.
        if (taken.size() >= enough) break;
        m_told[sector] = GameTimer::Now();
        taken.insert(taken.end(), ids.begin(), ids.end());
    }
    return taken;
}

bool FieldSectorManager::IsValid(FieldSector sector) const {
    const auto known = m_updated.find(sector);
    // An expired entry stays until `Verify` runs, so being known isn't enough.
    return known != m_updated.end() && IsFresh(known->second);
}

}  // namespace game
