/*
 * Answers from the player's advert records which adverts were watched, which rewards were taken
 * and which daily advert deserves a mark. An EndTime above 0 means watched, and RewardCount tells
 * how many rewards were taken; the queries combine the two. Lookups by type and kind go through
 * the advert's id. Besides the records there are the confirmed kinds and the last refresh time,
 * which ClearConfirmedAD resets together.
 */
#include "model/player/AdHistoryContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ADVERTISE.h"

namespace game {
template class TDefaultObjContainer<AdHistoryContainer, ObjID, AdvertiseRewardObj, DATA_BASE_INFO_ADVERTISE_REWARD>;

void AdvertiseRewardObj::SetData(const proto::INFO_ADVERTISE_REWARD& record) {
    Take(Type, record.AdvertiseType());
    Take(AdvertiseKind, record.AdvertiseKind());
    Take(OwnerContentID, record.OwnerContentID());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    // The record calls this a flag, but it is kept as a number, because GetCompleteRewardCount
    // adds it up.
    Take(RewardCount, record.RewardFlag());
}

// Starting from now keeps a new container from counting as one of an earlier day.
AdHistoryContainer::AdHistoryContainer() : m_lastRefreshTime(RealTimer::Now()) {}
ObjID AdHistoryContainer::ExportObjID(const proto::INFO_ADVERTISE_REWARD& record) {
    return record.AdvertiseRewardID();
}

// Compares what the id holds, not the Type and AdvertiseKind fields. The arguments are captured by
// value, so the returned test can outlive this call.
static auto Is(EnumAdvertiseType type, std::uint64_t kind) {
    return [=](const AdvertiseRewardObj& advert) {
        return advert.MyObjID.Category<EnumAdvertiseType>() == type && advert.MyObjID.KIND() == kind;
    };
}
Ptr<const AdvertiseRewardObj> AdHistoryContainer::GetData(EnumAdvertiseType type, std::uint64_t kind) const {
    return Find(Is(type, kind));
}
std::vector<Ptr<const AdvertiseRewardObj>> AdHistoryContainer::GetTotalRewardList(EnumAdvertiseType type) const {
    return FindAll([&](const AdvertiseRewardObj& advert) { return advert.Type == type && advert.EndTime != 0; });
}
int AdHistoryContainer::GetViewCompleteCount(EnumAdvertiseType type) const {
    return static_cast<int>(FindAll([&](const AdvertiseRewardObj& advert) {
                                return advert.MyObjID.Category<EnumAdvertiseType>() == type && advert.IsViewed();
                            }).size());
}
int AdHistoryContainer::GetCompleteRewardCount(EnumAdvertiseType type, std::uint64_t kind) const {
    int count = 0;
    for (const auto& [id, advert] : Repository()) {
        // Adds up rewards, not adverts: two adverts with a RewardCount of 3 and 2 give 5.
        if (advert->Type == type && (kind == 0 || id.KIND() == kind)) count += advert->RewardCount;
    }
    return count;
}
bool AdHistoryContainer::IsCompleteReward(EnumAdvertiseType type, std::uint64_t kind) const {
    return Exists([&](const AdvertiseRewardObj& advert) {
        // One advert can't pass both this test and that of IsCompleteView: here at least one
        // reward must have been taken, there none.
        return Is(type, kind)(advert) && advert.IsViewed() && advert.RewardCount >= 1;
    });
}
bool AdHistoryContainer::IsCompleteView(EnumAdvertiseType type, std::uint64_t kind) const {
    return Exists([&](const AdvertiseRewardObj& advert) {
        return Is(type, kind)(advert) && advert.IsViewed() && advert.RewardCount < 1;
    });
}
bool AdHistoryContainer::IsExistRewardHistory(std::uint64_t kind) const {
    const auto advert = GetData(EnumAdvertiseType::DailyReward, kind);
    return advert && advert->IsViewed();
}
std::int64_t AdHistoryContainer::GetPrevAdvertiseTime(EnumAdvertiseType type, std::uint64_t kind) const {
    // Takes kinds as consecutive: for kind 5 it looks at kind 4. Kind 0 has no predecessor, and
    // since the number is unsigned, 0 - 1 would wrap round to the largest value.
    const auto before = kind == 0 ? nullptr : GetData(type, kind - 1);
    return before ? before->EndTime : 0;
}
ObjID AdHistoryContainer::GetCurAdvertiseReward(EnumAdvertiseType type) {
    const auto* const row = COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(type);
    return row && !row->Rewards.empty() ? row->Rewards.front() : ObjID();
}

int AdHistoryContainer::GetAccelLimitCount(EnumAcceleration kind) {
    // The limits belong to root kinds, so the kind is converted first, as in
    // GetCompleteAccelReward. Any other root has the limit 0, which IsCompleteAccelReward takes as
    // already reached, since 0 >= 0.
    switch (UserTimedTaskManager::ConvertRootAccel(kind)) {
        case EnumAcceleration::Learn:
            return COMMON_ADVERTISE_INFO::AD_LAB_ACCEL_LIMIT_CNT;
        case EnumAcceleration::Product:
            return COMMON_ADVERTISE_INFO::AD_PRODUCTION_ACCEL_LIMIT_CNT;
        case EnumAcceleration::Upgrade:
            return COMMON_ADVERTISE_INFO::AD_BUILDING_ACCEL_LIMIT_CNT;
        default:
            return 0;
    }
}
int AdHistoryContainer::GetCompleteAccelReward(EnumAcceleration kind) const {
    const auto root = static_cast<std::uint64_t>(UserTimedTaskManager::ConvertRootAccel(kind));
    return GetCompleteRewardCount(EnumAdvertiseType::Accelerator, root);
}
bool AdHistoryContainer::IsCompleteAccelReward(EnumAcceleration kind) const {
    return GetCompleteAccelReward(kind) >= GetAccelLimitCount(kind);
}

static bool IsOver(std::int64_t seconds) {
    return Util::IsTimeExpired(Util::ConvertUTCSecondsToDateTime(seconds));
}
bool AdHistoryContainer::IsLimitedRewardState() const {
    const auto* const row = COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(EnumAdvertiseType::SpecialReward);
    const auto advert =
        row ? GetData(EnumAdvertiseType::SpecialReward, static_cast<std::uint64_t>(row->KIND)) : nullptr;
    // Without a record there is no BeginTime to count from, so the answer is no; a taken reward
    // ends the offer early.
    if (!advert || advert->RewardCount >= 1) return false;
    // The developers' interval replaces the usual one from 1 second up. With a BeginTime of 1000
    // and an interval of 60, the offer ends at 1060.
    return !IsOver(advert->BeginTime + (nSpecialRewardIntervalTime >= 1
                                            ? nSpecialRewardIntervalTime
                                            : COMMON_ADVERTISE_INFO::AD_TUTORIAL_SPECIAL_REWARD_LIMIT_TIME));
}

std::uint64_t AdHistoryContainer::NewMarkState() const {
    const auto adverts = COMMON_ADVERTISE_INFO::Instance().GetTABLE();
    // No mark while the tutorial's advert is on offer, nor once as many daily rewards were taken
    // as the table has rows.
    if (IsLimitedRewardState() ||
        GetCompleteRewardCount(EnumAdvertiseType::DailyReward) >= static_cast<int>(adverts.size())) {
        return 0;
    }
    for (const auto& row : adverts) {
        const auto kind = static_cast<std::uint64_t>(row.KIND);
        const auto advert = GetData(EnumAdvertiseType::DailyReward, kind);
        // The first unwatched advert in table order decides the result. If the player has
        // confirmed it, nothing is marked, and later rows are not tried.
        if (!advert || !advert->IsViewed()) return m_confirmed.contains(kind) ? 0 : kind;
        // A watched advert holds back the rows after it until its cooldown ends: with an EndTime
        // of 1000 and a cooldown of 300, they must wait until 1300.
        if (!IsOver(advert->EndTime + COMMON_ADVERTISE_INFO::AD_VIEW_COOLTIME)) return 0;
    }
    return 0;
}
bool AdHistoryContainer::IsOfEarlierDay() const {
    return !Util::IsToday(m_lastRefreshTime);
}
void AdHistoryContainer::ClearConfirmedAD() {
    m_confirmed.clear();
    m_lastRefreshTime = RealTimer::Now();
}

}  // namespace game
