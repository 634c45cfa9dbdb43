/*
 * Holds the level reached in each research and keeps the player's buffs in line with it. After a
 * record is applied, OnPostProcessData looks up the table row for the kind and level and hands its
 * skills to the buff manager. The same row gives the category by which the index groups researches
 * for the counts.
 */
#include "model/base/LabContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_LAB.h"

namespace game {
template class TDefaultObjContainer<LabContainer, std::uint64_t, LabObj, DATA_BASE_INFO_LAB>;

void LabObj::SetData(const proto::INFO_LAB& record) {
    Take(Level, record.LV());
}

std::uint64_t LabContainer::ExportObjID(const proto::INFO_LAB& record) {
    return IDOf(record.KIND());
}
static const LabRow* RowOf(const LabObj& lab) {
    return COMMON_LAB_INFO::Instance().GetTABLE(lab.Kind(), lab.Level);
}
// Without a row for its level, a research is indexed under nullopt and so counts in no category.
std::optional<eLabCategory> LabContainer::CategoryOf(const LabObj& lab) {
    const LabRow* const row = RowOf(lab);
    return row ? std::optional(static_cast<eLabCategory>(row->Category)) : std::nullopt;
}

int LabContainer::GetLevel(std::int32_t kind) const {
    const auto lab = GetData(IDOf(kind));
    return lab ? lab->Level : 0;
}
bool LabContainer::IsCompleted(std::int32_t kind) const {
    const std::int64_t last = COMMON_LAB_INFO::Instance().GetMaxLevel(kind);
    // A kind without levels in the table must not pass as completed, which 0 >= 0 would otherwise
    // allow.
    return last > 0 && GetLevel(kind) >= last;
}
int LabContainer::GetLearnedKindCount(eLabCategory category) const {
    return m_byCategory->GetValuesCount(category);
}
// Two researches at levels 3 and 5 give 8 here, but 2 in GetLearnedKindCount.
int LabContainer::GetLearnedKindLevelCount(eLabCategory category) const {
    int levels = 0;
    for (const std::uint64_t id : m_byCategory->GetValues(category)) levels += GetData(id)->Level;
    return levels;
}

void LabContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<LabObj>& lab,
                                     DATA_BASE_INFO_LAB* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    if (event) event->KIND = lab->Kind();
    const LabRow* const row = result == eObjContainerProcess::PostRemoved ? nullptr : RowOf(*lab);
    // The grant is made under this research's own ID. After a removal, or if the level has no row,
    // an empty list is granted in its name.
    User::CUserBuffManager().Grant({eBuffContributor::Lab, ObjID(id)}, row ? row->Skills : List<ObjID>());
}

}  // namespace game
