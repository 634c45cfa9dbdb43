/*
 * Turns sniper records into groups of targets, each keyed by its group kind under
 * GlobalSniperManager. ExportObjID and GetData must build the same key, or stored groups can't be
 * found by kind.
 */
#include "model/missions/SniperModeContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/proto/INFO_SNIPERMODE.h"

namespace game {
template class TDefaultObjContainer<SniperModeContainer, ObjID, SniperModeObj, DATA_BASE_INFO_SNIPERMODE>;

void SniperModeObj::SetData(const proto::INFO_SNIPERMODE& record) {
    // The record replaces the whole list; without this, a second record would append to the old
    // targets.
    Targets.clear();
    for (const auto& unit : record.Units()) {
        const auto i = Targets.size();
        // TargetID may be shorter than Units: three units with the one ID 7 get 7, 0 and 0.
        Targets.push_back({ObjID(unit), i < record.TargetID().size() ? record.TargetID()[i] : 0});
    }
}

ObjID SniperModeContainer::ExportObjID(const proto::INFO_SNIPERMODE& record) {
    return ObjID(EnumCategory::GlobalSniperManager, record.GroupKIND());
}
Ptr<const SniperModeObj> SniperModeContainer::GetData(std::int64_t group) const {
    return GetData(ObjID(EnumCategory::GlobalSniperManager, group));
}
std::vector<SniperModeObj::Target> SniperModeContainer::GetAllTargets() const {
    std::vector<SniperModeObj::Target> targets;
    for (const auto& [id, group] : Repository()) {
        targets.insert(targets.end(), group->Targets.begin(), group->Targets.end());
    }
    return targets;
}

}  // namespace game
