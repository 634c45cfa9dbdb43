/*
 * Works out the state of each achievement's two rewards by joining the server's record of what was
 * taken with the table's requirements. StateOf makes that decision for both rewards, and the count
 * of available rewards and the list of events to show build on it. When a record arrives,
 * OnPreProcessData remembers the old flags and OnPostProcessData compares them with the new ones,
 * so that the event can tell listeners what was just taken.
 */
#include "model/base/AchievementContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_ACHIEVEMENT_INFO.h"
#include "model/player/Requirements.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ACHIEVEMENT.h"
#include "platform/shop/PaymentManager.h"

namespace game {
// The .inl with the template's definitions is included here, and this line generates the
// container's code from it.
template class TDefaultObjContainer<AchievementContainer, ObjID, AchievementObj, DATA_BASE_INFO_ACHIEVEMENT_EVENT>;

using Row = COMMON_ACHIEVEMENT_INFO::tagTABLE;
using Rewards = List<ObjID> Row::*;

void AchievementObj::SetData(const proto::INFO_ACHIEVEMENT& record) {
    Take(RewardFlags, record.RewardFlags());
    Take(PremiumRewardFlags, record.PremiumRewardFlags());
}

ObjID AchievementContainer::ExportObjID(const proto::INFO_ACHIEVEMENT& record) {
    return ObjID(record.ContentID(), record.DataBaseID());
}
// The tables name an achievement by content ID alone, while the container's key also holds the
// database ID, so the index bridges the two. Callers treat null as nothing taken.
Ptr<const AchievementObj> AchievementContainer::OfContent(std::uint64_t contentID) const {
    return GetData(m_byContent.First(contentID));
}

// A KIND is only meaningful within its category, so without this check an ID of another category
// could pick up an achievement's row with the same number.
static const Row* RowOf(std::uint64_t contentID) {
    if (ObjID::GetCategory(contentID) != EnumCategory::Achievement) return nullptr;
    return COMMON_ACHIEVEMENT_INFO::Instance().GetTABLE(ObjID::GetKIND(contentID));
}
// The taken flag is tested first, so a reward once taken stays Finished even if the requirements
// no longer hold. A missing row or an empty reward list counts as Processing, so there is never a
// Completed state with nothing to take.
static AchievementRewardState StateOf(bool taken, std::uint64_t contentID, Rewards rewards) {
    if (taken) return AchievementRewardState::Finished;
    const Row* const row = RowOf(contentID);
    const bool reached = row && !(row->*rewards).empty() && Util::VerifyRequirements(row->Requirements);
    return reached ? AchievementRewardState::Completed : AchievementRewardState::Processing;
}
AchievementRewardState AchievementContainer::Get_RewardState(std::uint64_t contentID) const {
    const auto known = OfContent(contentID);
    return StateOf(known && known->RewardFlags, contentID, &Row::Rewards);
}
// This doesn't ask whether the package was bought. Completed only means that the requirements are
// met, so callers must combine it with IsPremiumBought, as Get_AvailableRewardCount does.
AchievementRewardState AchievementContainer::Get_PremiumRewardState(std::uint64_t contentID) const {
    const auto known = OfContent(contentID);
    return StateOf(known && known->PremiumRewardFlags, contentID, &Row::PremiumRewards);
}
std::int64_t AchievementContainer::Get_PremiumRewardProduct(std::int64_t eventKind) {
    const auto* const group = COMMON_ACHIEVEMENT_INFO::Instance().GetGROUP(eventKind);
    return group ? static_cast<std::int64_t>(group->PurchaseKIND) : 0;
}
bool AchievementContainer::IsPremiumBought(std::int64_t eventKind) {
    const std::int64_t package = Get_PremiumRewardProduct(eventKind);
    return package != 0 && PaymentManager::PackageShop().IsBought(package);
}

// Counts rewards, not achievements. Three reached achievements with both kinds of reward and
// nothing taken give 3, or 6 once the package is bought.
int AchievementContainer::Get_AvailableRewardCount(const ObjID& eventID) const {
    const auto* const event = CLIENT_MISSION_SPECIAL_EVENT::Instance().GetACHIEVEMENT_EVENT(eventID.KIND());
    if (!event) return 0;
    const bool premium = IsPremiumBought(eventID.KIND());
    int count = 0;
    for (const ObjID& achievement : event->Missions) {
        const std::uint64_t id = achievement.ContentID();
        if (Get_RewardState(id) == AchievementRewardState::Completed) ++count;
        if (premium && Get_PremiumRewardState(id) == AchievementRewardState::Completed) ++count;
    }
    return count;
}

const std::vector<ObjID>& AchievementContainer::Get_CurrentAchievementEvent() {
    // An empty list also means not searched yet, so the search is repeated on each call until it
    // finds an event. On an away server the last result is returned as it is. The caller gets a
    // reference to the member, so ClearLastEvent empties the caller's list too.
    if (RuntimeData::IsInAwayServer() || !m_lastEvents.empty()) return m_lastEvents;
    for (const auto& event : CLIENT_MISSION_SPECIAL_EVENT::Instance().GetACHIEVEMENT_EVENT()) {
        // An event is shown when its first achievement is reached and something is left to take or to buy.
        if (event.Missions.empty() ||
            Get_RewardState(event.Missions[0].ContentID()) == AchievementRewardState::Processing) {
            continue;
        }
        const bool premium = IsPremiumBought(event.KIND);
        const bool allTaken = std::ranges::all_of(event.Missions, [&](const ObjID& achievement) {
            const auto known = OfContent(achievement.ContentID());
            return known && known->RewardFlags && known->PremiumRewardFlags;
        });
        if (!premium || !allTaken) m_lastEvents.push_back(ObjID(EnumCategory::Achievement, event.KIND));
    }
    return m_lastEvents;
}

// These flags are only valid for the record being processed. An unknown achievement counts as
// having had nothing taken.
void AchievementContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_ACHIEVEMENT_EVENT*) {
    const auto known = GetData(id);
    m_hadReward = known && known->RewardFlags;
    m_hadPremium = known && known->PremiumRewardFlags;
}
void AchievementContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                             const Ptr<AchievementObj>& achievement,
                                             DATA_BASE_INFO_ACHIEVEMENT_EVENT* event) {
    if (!event || result == eObjContainerProcess::PostFailed) return;
    const Row* const row = RowOf(id.ContentID());
    const auto take = [&](const List<ObjID>& rewards) {
        event->listReward.insert(event->listReward.end(), rewards.begin(), rewards.end());
    };
    if (row && achievement->RewardFlags != m_hadReward) {
        take(row->Rewards);
    } else if (row && achievement->PremiumRewardFlags != m_hadPremium) {
        take(row->PremiumRewards);
    }
}

}  // namespace game
