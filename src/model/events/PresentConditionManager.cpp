/*
 * Turns notices about squads into finished texts and queues them together with the buff notices.
 * Asking for the recent message first moves all that waits in SquadContainer into m_notices, then
 * returns the front without removing it. The same text therefore comes back until
 * DeleteRecentMessage is called.
 */
#include "model/events/PresentConditionManager.h"

#include <algorithm>
#include <vector>

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/troops/SquadContainer.h"
#include "world/field/FieldTaskViews.h"

namespace game {

static std::string_view TextKeyOf(SquadNoticeQueueData::State state) {
    using enum SquadNoticeQueueData::State;
    switch (state) {
        case IsArrivedAtHome:
            return "COMMON_UI_NUDGE_RETURN";
        case IsBattleResultWin:
            return "COMMON_UI_NUDGE_VICTORY";
        case IsBattleResultLose:
            return "COMMON_UI_NUDGE_DEFEAT";
        case IsRallyJoinComplete:
            return "COMMON_UI_NUDGE_JOINATTACK";
        case IsConstructComplete:
            return "COMMON_UI_NUDGE_STRUCTURE";
        default:
            return {};
    }
}

// Of the notices about the same hero, the result of a battle comes before the return home.
void PresentConditionManager::TakeSquadNotices() {
    auto& squads = User::SquadContainer();
    std::vector<SquadNoticeQueueData> taken;
    while (squads.ExistSquadNoticeQueueData()) taken.push_back(squads.PopSquadNoticeQueueData());
    // The sort moves the elements of `taken`, so the key needs an unchanged copy to find the first
    // position of a hero.
    const std::vector<SquadNoticeQueueData> asTheyCame = taken;
    // Sorts by the hero's first notice, then by state with the larger value first. Hero A with
    // state 1, B with 2 and A with 2 become A 2, A 1, B 2.
    std::ranges::stable_sort(taken, {}, [&](const SquadNoticeQueueData& notice) {
        const auto first = std::ranges::find(asTheyCame, notice.HeroKIND, &SquadNoticeQueueData::HeroKIND);
        return std::pair(first, -static_cast<int>(notice.eState));
    });
    for (const auto& [state, hero] : taken) {
        const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(hero);
        // An unknown hero gets an empty name, but his notice is still queued.
        const std::string name = row ? Util::Text(row->Name) : std::string();
        m_notices.push_back({MessageType::SquadState, Util::TextFormat(TextKeyOf(state), name)});
    }
}
std::string PresentConditionManager::GetRecentSquadNoticeMessage() {
    TakeSquadNotices();
    return m_notices.empty() ? std::string() : m_notices.front().message;
}
void PresentConditionManager::DeleteRecentMessage() {
    // The queue may have been cleared since the message was read, and pop_front on an empty deque
    // is undefined.
    if (!m_notices.empty()) m_notices.pop_front();
}
void PresentConditionManager::AddBuffNoticeMessage(MessageType type, const std::string& message) {
    // While a notice of this type waits, a new one is dropped and the older text stays. Once that
    // is deleted, the type can be added again.
    if (std::ranges::find(m_notices, type, &NoticeMessage::type) == m_notices.end()) {
        m_notices.push_back({type, message});
    }
}

void PresentConditionManager::Goto_AchieveHeroFieldObject() {
    if (GameFlow::IsAt(StageType::StageField)) return FieldTaskViews::LookAtDummy();
    // Anywhere but in the base nothing happens, nor does it when ShowFieldBlock returns true.
    if (!GameFlow::IsAt(StageType::StageTerritory) || Util::ShowFieldBlock()) return;
    // The player is still in his base here, so looking at the troop is handed over as a callback
    // of the screen change instead of being called directly.
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Logo, {.m_EenCB = &FieldTaskViews::LookAtDummy,
                                                                                .m_MiddleCB = [] { Util::ToField(); },
                                                                                .m_fReduceMiddleStartTime = 0.5f});
}

}  // namespace game
