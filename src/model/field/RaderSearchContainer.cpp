/*
 * Keeps the targets that the last search answer brought and hands them out one by one, the nearest
 * first. SetTargets replaces the stored targets and then notes the layer and the place to measure
 * from. The sorted list is built anew from these on each call, so a pop needs no stored order: it
 * removes the first target, and the next call finds the one after it.
 */
#include "model/field/RaderSearchContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SEARCH.h"

namespace game {
template class TDefaultObjContainer<RaderSearchContainer, ObjID, SearchTargetObj, DATA_BASE_INFO_SEARCH>;

void SearchTargetObj::SetData(const proto::INFO_SEARCH& record) {
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(SectorID, record.SectorID());
}

ObjID RaderSearchContainer::ExportObjID(const proto::INFO_SEARCH& record) {
    return record.GameObjID();
}

bool RaderSearchContainer::CheckRequestInterval() const {
    // True before the first request. After one noted at 10.0 s, 10.4 s gives false and 10.5 s
    // true. The check records nothing itself, so whoever sends must call NoteRequest.
    return !m_requestTime || GameTimer::Now() - *m_requestTime >= 500ms;
}
void RaderSearchContainer::NoteRequest() {
    m_requestTime = GameTimer::Now();
}

void RaderSearchContainer::RefreshSearchLayerAndSortedTargets(std::uint32_t layer, int posX, int posY) {
    LastSearchLayer = layer;
    m_posX = posX;
    m_posY = posY;
}
std::vector<Ptr<const SearchTargetObj>> RaderSearchContainer::GetSearchTargetListSorted() const {
    std::vector<Ptr<const SearchTargetObj>> targets;
    for (const auto& [id, target] : Repository()) targets.push_back(target);
    std::ranges::sort(targets, {}, [&](const auto& target) {
        // Widened before the subtraction, since a difference of 50,000 squared already exceeds 32
        // bits. Squares sort like the distances themselves, so no root is needed.
        const auto x = std::int64_t{target->PosX} - m_posX, y = std::int64_t{target->PosY} - m_posY;
        return x * x + y * y;
    });
    return targets;
}
Ptr<const SearchTargetObj> RaderSearchContainer::PopClosestSearchTarget(bool isSaveForBattleReady) {
    const auto targets = GetSearchTargetListSorted();
    if (targets.empty()) return nullptr;
    const Ptr<const SearchTargetObj> target = targets.front();
    // `target` shares ownership, so the object outlives its removal and can still be read and
    // returned.
    Remove(target->MyObjID);
    if (isSaveForBattleReady) popDataForBattleReady = {target->MyObjID, selected.startObjID};
    return target;
}

}  // namespace game
