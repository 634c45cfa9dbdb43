/*
 * Keeps the content states the server has sent and records in the event which ones flipped.
 * OnPreProcessData notes in m_prevState whether a state exists, and OnPostProcessData compares
 * that with the outcome, so the two must run as a pair for one id at a time.
 */
#include "model/player/ContentStateManager.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/proto/INFO_CONTENTSTATE.h"

namespace game {
template class TDefaultObjContainer<ContentStateManager, std::uint64_t, ContentStateObj, DATA_BASE_INFO_CONTENTSTATE>;

std::uint64_t ContentStateManager::ExportObjID(const proto::INFO_CONTENTSTATE& record) {
    return record.ContentStateID();
}
bool ContentStateManager::ValidateID(const std::uint64_t& id) const {
    return id > 0 && id < static_cast<std::uint64_t>(EnumContentState::__Max);
}

void ContentStateManager::OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_CONTENTSTATE*) {
    m_prevState = Contains(id);
}
void ContentStateManager::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                            const Ptr<ContentStateObj>&, DATA_BASE_INFO_CONTENTSTATE* event) {
    // A repeated record for a state that is already on leaves its presence unchanged, so it isn't
    // reported.
    if (!event || result == eObjContainerProcess::PostFailed || Contains(id) == m_prevState) return;
    event->ChanegedIDs.push_back(static_cast<EnumContentState>(id));
}

}  // namespace game
