/*
 * Keeps the state of each tutorial by content ID and measures progress along the list of forced
 * tutorials. The first row in that list that isn't completed is the current one, and a tutorial
 * without a record counts as not completed. Outside a locked dispatch, an upsert also raises
 * UPDATE_FREE_TUTORIAL_DATA.
 */
#include "model/missions/TutorialContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_TUTORIAL.h"

namespace game {
template class TDefaultObjContainer<TutorialContainer, std::uint64_t, TutorialObj, DATA_BASE_INFO_TUTORIAL>;

void TutorialObj::SetData(const proto::INFO_TUTORIAL& record) {
    Take(State, record.State());
}
std::uint64_t TutorialContainer::ExportObjID(const proto::INFO_TUTORIAL& record) {
    return static_cast<std::uint64_t>(record.ContentsID());
}
void DATA_BASE_INFO_TUTORIAL::SetCurr(const TutorialObj* tutorial, bool removed) {
    if (removed) {
        removedDic.insert(tutorial->KIND());
    } else {
        // Unfinished tutorials are entered too, with false, so finding a kind here doesn't mean
        // that it is completed. A later upsert of the same kind overwrites the value.
        upsertedDic[tutorial->KIND()] = tutorial->Completed();
    }
}

Ptr<const TutorialObj> TutorialContainer::GetDataByKIND(std::uint64_t kind) const {
    return GetData(ObjID::MakeContentID(EnumCategory::Tutorial, kind));
}
bool TutorialContainer::IsCompleted(std::int64_t kind) const {
    const auto tutorial = GetDataByKIND(static_cast<std::uint64_t>(kind));
    return tutorial && tutorial->Completed();
}

static const auto& ForcedTutorials() {
    return COMMON_TUTORIAL_INFO::Instance().GetForcedTutorialList();
}
const TutorialRow* TutorialContainer::FindCurrentTutorial() const {
    const auto found = std::ranges::find_if(ForcedTutorials(), [&](auto* row) { return !IsCompleted(row->KIND); });
    return found == ForcedTutorials().end() ? nullptr : *found;
}
const TutorialRow* TutorialContainer::FindCurrentNextTutorial() const {
    const TutorialRow* const current = FindCurrentTutorial();
    // With the first tutorial completed and the second and third open, the second is current and
    // this finds the third. If none is open, current is null and nothing matches here either.
    const auto found =
        std::ranges::find_if(ForcedTutorials(), [&](auto* row) { return row != current && !IsCompleted(row->KIND); });
    return found == ForcedTutorials().end() ? nullptr : *found;
}
bool TutorialContainer::IsCompleteFirstTutorial() const {
    // An empty list gives false here, although IsCompleteAllForcedTutorial then gives true.
    return !ForcedTutorials().empty() && IsCompleted(ForcedTutorials().front()->KIND);
}
bool TutorialContainer::IsCompleteAllForcedTutorial() const {
    return !FindCurrentTutorial();
}
bool TutorialContainer::IsNextContentCompleted(std::int64_t kind) const {
    const auto found = std::ranges::find_if(ForcedTutorials(), [&](auto* row) { return row->KIND == kind; });
    // A tutorial that isn't forced, or that leads to no further content, has nothing to wait for.
    if (found == ForcedTutorials().end() || (*found)->NextContent.IsEmpty()) return true;
    const ObjID& next = (*found)->NextContent;
    // For an explore battle a stored record is enough, whatever its grade, while a district must
    // be complete. Other categories give false.
    if (next.Category() == EnumCategory::ExploreBattle)
        return User::SuppressionContainer().GetData(next.KIND()) != nullptr;
    return next.Category() == EnumCategory::District && User::DistrictContainer().IsComplete(next.KIND());
}

void TutorialContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                          const Ptr<TutorialObj>& tutorial, DATA_BASE_INFO_TUTORIAL* event) {
    // The base handling runs for every result; the return below skips only the extra event.
    Base::OnPostProcessData(result, id, tutorial, event);
    // While a login fills the container, views would see only a part of the tutorials.
    if (result != eObjContainerProcess::PostUpserted || LockedDispatchEvent()) return;
    Raise(UPDATE_FREE_TUTORIAL_DATA{static_cast<std::int64_t>(tutorial->KIND()), tutorial->Completed()});
}

}  // namespace game
