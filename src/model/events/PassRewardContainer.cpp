/*
 * Tells the state of each tier's rewards by combining the tiers recorded as taken with the pass
 * tables and the player's points. The counts and the check for completion all rest on the two
 * StateOf helpers. When a new record for a pass comes in, OnPreProcessData must run before the
 * entry changes and OnPostProcessData after it, since the event carries the difference between the
 * two states.
 */
#include "model/events/PassRewardContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "model/User.h"
#include "model/events/Pass.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_PASS.h"

namespace game {
// Instantiates the container's template here, where its .inl file is included, so that code that
// sees only the header can link to it.
template class TDefaultObjContainer<PassRewardContainer, ObjID, passEventObj, DATA_BASE_INFO_PASS_EVENT>;

using enum AchievementRewardState;
using Steps = std::vector<std::int32_t>;

void passEventObj::SetData(const proto::INFO_PASS_REWARD& record) {
    Take(Rewards, record.Rewards());
    Take(PremiumRewards, record.PremiumRewards());
}
ObjID PassRewardContainer::ExportObjID(const proto::INFO_PASS_REWARD& record) {
    // The content id holds the category as well as the kind, so a battle pass and a newbie pass of
    // the same kind have separate entries.
    return ObjID(static_cast<std::uint64_t>(record.ContentID()));
}

// The taken list goes first, so a taken tier stays Finished even if the points drop later. A null
// list means that nothing is taken. Reaching the exact number is enough: with needPoint 300, 300
// points give Completed and 299 give Processing. Whether the pass was bought is left to the
// caller.
static AchievementRewardState StateOf(const Pass& pass, const PassTier& tier, const Steps* taken) {
    if (taken && std::ranges::find(*taken, tier.number) != taken->end()) return Finished;
    return User::ResourcePointContainer().GetAmount(pass.points) >= tier.needPoint ? Completed : Processing;
}
// Looks in the taken list before it builds the pass, so a taken tier needs no table and stays
// Finished even if the tables lack it. The other overload then gets null, as the list has already
// been searched. A tier that the pass doesn't have is Processing.
static AchievementRewardState StateOf(std::uint64_t contentID, std::int32_t number, const Steps* taken) {
    if (taken && std::ranges::find(*taken, number) != taken->end()) return Finished;
    const Pass pass =
        FindPass(ObjID::GetCategory<EnumPassCategory>(contentID), static_cast<std::int64_t>(ObjID::GetKIND(contentID)));
    const auto tier = std::ranges::find(pass.tiers, number, &PassTier::number);
    return tier == pass.tiers.end() ? Processing : StateOf(pass, *tier, nullptr);
}
AchievementRewardState PassRewardContainer::Get_RewardState(std::uint64_t contentID, std::int32_t tier) const {
    // A pass without an entry has no list to point to, and null then stands for nothing taken.
    const auto known = GetData(ObjID(contentID));
    return StateOf(contentID, tier, known ? &known->Rewards : nullptr);
}
AchievementRewardState PassRewardContainer::Get_PremiumRewardState(std::uint64_t contentID, std::int32_t tier) const {
    const auto known = GetData(ObjID(contentID));
    return StateOf(contentID, tier, known ? &known->PremiumRewards : nullptr);
}

std::int64_t PassRewardContainer::Get_PackageProduct(EnumPassCategory category, std::int64_t kind) {
    return static_cast<std::int64_t>(FindPass(category, kind).package);
}
bool PassRewardContainer::IsBought(EnumPassCategory category, std::int64_t kind) {
    return FindPass(category, kind).IsBought();
}

// Counts single rewards, not tiers. With two tiers reached, nothing taken, and one free and two
// premium rewards on each, the result is 2 for a player without the pass and 2 + 4 = 6 for a
// buyer.
int PassRewardContainer::Get_AvailableRewardCount_seasonpass() const {
    const Pass pass = FindSeasonPass();
    const auto known = GetData(ObjID(pass.contentID));
    const bool bought = pass.IsBought();
    int count = 0;
    for (const PassTier& tier : pass.tiers) {
        // A tier may have no free reward. Its state can still become Completed, so the reward
        // itself has to be checked too.
        if (!tier.reward.IsEmpty() && StateOf(pass, tier, known ? &known->Rewards : nullptr) == Completed) ++count;
        if (bought && StateOf(pass, tier, known ? &known->PremiumRewards : nullptr) == Completed) {
            count += static_cast<int>(tier.premiumRewards.size());
        }
    }
    return count;
}
static int CountSeasonMissions() {
    const auto& history = User::SeasonPassHistoryContainer();
    // Asked once before the loop, because FindSeasonPass builds the whole pass with all its tiers
    // on each call.
    const bool bought = FindSeasonPass().IsBought();
    std::size_t count = 0;
    for (const auto type :
         {EnumSeasonPassMissionType::Daily, EnumSeasonPassMissionType::Weekly, EnumSeasonPassMissionType::Seaosn}) {
        count += history.Get_ComplateMissions(type, bought).size();
    }
    return static_cast<int>(count);
}
int PassRewardContainer::Get_AvailableRewardCount(EnumPassCategory category, const ScheduleObj* schedule) const {
    // The season comes before the check of `schedule` because it needs none, so null is fine here.
    // The sum covers the tiers, the missions and the daily rewards for points.
    if (category == EnumPassCategory::Season) {
        // This row names the points and the reward group of the daily rewards. Without a row they
        // add 0, and the rest still counts.
        const auto* const season =
            COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(User::SeasonPassHistoryContainer().CurrentSeason());
        return Get_AvailableRewardCount_seasonpass() + CountSeasonMissions() +
               (season ? User::PointRewardContainer().GetAllCompletePointRewardCount(
                             static_cast<EnumResourcePoint>(season->DailyResourceKIND),
                             static_cast<std::int64_t>(season->DailyRewardKIND))
                       : 0);
    }
    if (!schedule) return 0;
    const Pass pass = FindPass(category, schedule->GetKIND());
    // A battle pass with neither package in the shop counts nothing, even for free tiers already
    // reached. A newbie pass has no such condition.
    if (category == EnumPassCategory::Battle && !pass.IsOffered()) return 0;
    const auto known = GetData(ObjID(pass.contentID));
    const bool bought = pass.IsBought();
    int count = 0;
    for (const PassTier& tier : pass.tiers) {
        if (StateOf(pass, tier, known ? &known->Rewards : nullptr) == Completed) ++count;
        // The premium rewards of a tier count as one here, however many there are, so a tier adds
        // at most 2.
        if (bought && StateOf(pass, tier, known ? &known->PremiumRewards : nullptr) == Completed) ++count;
    }
    return count;
}
bool PassRewardContainer::Get_PassEventCompleted(EnumPassCategory category, const ScheduleObj* schedule,
                                                 bool after) const {
    const bool isSeason = category == EnumPassCategory::Season;
    // Only season and battle passes are checked. For a newbie pass the answer is true whatever was
    // taken, and even without a schedule.
    if (!isSeason && category != EnumPassCategory::Battle) return true;
    if (!isSeason && !schedule) return false;
    const Pass pass = FindPass(category, isSeason ? User::SeasonPassHistoryContainer().CurrentSeason()  //
                                                  : schedule->GetKIND());
    const auto known = GetData(ObjID(pass.contentID));
    const bool bought = pass.IsBought();
    // all_of is true for an empty list, so without the test for tiers an offered pass that has
    // none would count as completed.
    return pass.IsOffered() && !pass.tiers.empty() && std::ranges::all_of(pass.tiers, [&](const PassTier& tier) {
               if (tier.isAfter && !after) return true;
               // Premium rewards matter only to a buyer. A purchase can therefore turn a completed
               // pass back into one that isn't, until those rewards are taken as well.
               return StateOf(pass, tier, known ? &known->Rewards : nullptr) == Finished &&
                      (!bought || StateOf(pass, tier, known ? &known->PremiumRewards : nullptr) == Finished);
           });
}
std::int32_t PassRewardContainer::GetFinalTierPoint(EnumPassCategory category, std::int64_t kind) {
    if (category == EnumPassCategory::Season) return 0;
    const Pass pass = FindPass(category, kind);
    // Takes the tier whose number equals the count of all tiers, extra ones included: with 30
    // tiers, number 30. This relies on numbers that run from 1 without gaps. If none matches, the
    // result is 0.
    const auto last = std::ranges::find(pass.tiers, static_cast<std::int64_t>(pass.tiers.size()), &PassTier::number);
    return last == pass.tiers.end() ? 0 : last->needPoint;
}

// Each pass raises its own event, with the rewards that were just taken.

void PassRewardContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_PASS_EVENT*) {
    // Copies the lists, as they are compared after the entry has changed. There is room for one
    // pass at a time, so its OnPostProcessData must come before the next call of this method.
    // Without an entry both lists are empty, and every tier in the record will count as just
    // taken.
    const auto known = GetData(id);
    m_rewardsBefore = known ? known->Rewards : Steps();
    m_premiumBefore = known ? known->PremiumRewards : Steps();
}
// Keeps the order of `after` and ignores tiers that are only in `before`: {1, 2} and {1, 2, 4, 3}
// give {4, 3}.
static Steps Added(const Steps& before, const Steps& after) {
    Steps added;
    std::ranges::copy_if(after, std::back_inserter(added),
                         [&](std::int32_t step) { return std::ranges::find(before, step) == before.end(); });
    return added;
}
void PassRewardContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<passEventObj>& pass,
                                            DATA_BASE_INFO_PASS_EVENT* event) {
    // Must come before `pass` is used, as a failed update raises no event.
    if (!event || result == eObjContainerProcess::PostFailed) return;
    *event = {.PassContentID = id.ContentID(),
              .AfterRewardReceiveds = Added(m_rewardsBefore, pass->Rewards),
              .AfterPremiumRewardReceiveds = Added(m_premiumBefore, pass->PremiumRewards)};
    const auto category = id.Category<EnumPassCategory>();
    if (category == EnumPassCategory::Battle || category == EnumPassCategory::Newbie) {
        const Pass row = FindPass(category, static_cast<std::int64_t>(id.KIND()));
        // A tier that the tables lack becomes a default PassTier, whose empty reward and empty
        // premium list add nothing below.
        const auto tierOf = [&](std::int32_t step) {
            const auto tier = std::ranges::find(row.tiers, step, &PassTier::number);
            return tier == row.tiers.end() ? PassTier() : *tier;
        };
        for (const std::int32_t step : event->AfterRewardReceiveds) {
            if (const ObjID reward = tierOf(step).reward; !reward.IsEmpty()) event->listReward.push_back(reward);
        }
        for (const std::int32_t step : event->AfterPremiumRewardReceiveds) {
            std::ranges::copy(tierOf(step).premiumRewards, std::back_inserter(event->listReward));
        }
    }
    // Raised even if both lists of new tiers are empty, so listeners also hear of a record that
    // brings nothing new.
    Raise(*event);
}

}  // namespace game
