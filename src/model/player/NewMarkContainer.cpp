/*
 * Stores the player's new marks and finds them by category through an index. Updates are collected
 * in an event that lists the touched marks and their categories, and the removal of certain marks
 * raises an extra dispatch for windows that listen to it.
 */
#include "model/player/NewMarkContainer.h"

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_NEWMARK.h"

namespace game {
template class TDefaultObjContainer<NewMarkContainer, ObjID, NewMarkObj, DATA_BASE_INFO_NEWMARK>;

void NewMarkObj::SetData(const proto::INFO_NEWMARK& record) {
    Take(Value, record.Value());
    Take(RemoveFlag, record.RemoveFlag());
}

void DATA_BASE_INFO_NEWMARK::Add(const ObjID& id, bool removed) {
    // If an id is added twice, the later flag wins: false and then true leaves it as removed. Its
    // category is kept once.
    updatedItemDic[id] = removed;
    updatedNewMarkCategory.insert(id.Category<EnumNewMark>());
}

ObjID NewMarkContainer::ExportObjID(const proto::INFO_NEWMARK& record) {
    return record.NewMarkID();
}

NewMarkContainer::Index<EnumNewMark>::IDs NewMarkContainer::GetCollection(EnumNewMark category) const {
    return m_byCategory->GetValues(category);
}
int NewMarkContainer::GetMarkCount(EnumNewMark category) const {
    return m_byCategory->GetValuesCount(category);
}

// Only removals go past the check below, so adding or changing a mark doesn't raise these
// dispatches. The KIND is compared together with the category, because other categories may use
// the same number.
void NewMarkContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<NewMarkObj>& mark,
                                         DATA_BASE_INFO_NEWMARK* event) {
    Base::OnPostProcessData(result, id, mark, event);
    if (result != eObjContainerProcess::PostRemoved) return;
    constexpr std::uint64_t kHeroAchievements = 20;  // KIND of a mark of the category Operation
    if (mark->MarkCategory() == EnumNewMark::Operation && id.KIND() == kHeroAchievements) {
        Raise("DISPATCH.UPDATE_UI_ACHIEVE_HERO");
    } else if (mark->MarkCategory() == EnumNewMark::SiegeWarReservation) {
        Raise("DISPATCH.UI_NEWMARK_SIEGEWAR_RESERVATION");
    }
}

}  // namespace game
