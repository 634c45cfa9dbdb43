/*
 * Turns the tiers of a pass into row states and draws them, with one track for the normal reward
 * and one for the premium rewards. StatesOf builds the list from the pass and the record of taken
 * rewards, the sheet hands each state to OnUpdatedBlock, and ShowTrack draws both tracks by the
 * same rules. Other functions search the tiers for the first open one or the next big reward, and
 * SendTakeRequest asks the server for a reward that waits.
 */
#include "ui/shop/PassTierRow.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/PassRewardContainer.h"
#include "requests/Events.h"
#include "ui/controls/Controls.h"

namespace game {
using enum AchievementRewardState;

// A premium reward waits only for buyers, while the normal one needs no purchase but must exist,
// as a tier may have none.
bool PassTierState::Waits() const {
    return (state == Completed && !rewards.empty()) || (isBought && premiumState == Completed);
}

// In a season pass all tiers after the last one share a label: "50+".
static std::string LabelOf(const Pass& pass, const PassTier& tier) {
    if (ObjID::GetCategory<EnumPassCategory>(pass.contentID) != EnumPassCategory::Season)
        return std::to_string(tier.needPoint);
    return tier.isAfter ? std::to_string(std::ranges::count(pass.tiers, false, &PassTier::isAfter)) + "+"
                        : std::to_string(tier.number);
}
// isBought comes from the caller instead of the pass, so rows can stay locked after the purchase
// until the lock has broken.
PassTierState StateOf(const Pass& pass, const PassTier& tier, bool isBought) {
    const auto number = static_cast<std::int32_t>(tier.number);
    const auto& taken = User::PassRewardContainer();
    return {.passID = pass.contentID,
            .number = tier.number,
            .label = LabelOf(pass, tier),
            .bigReward = tier.bigReward,
            .rewards = tier.reward.IsEmpty() ? std::vector<ObjID>() : std::vector{tier.reward},
            .premiumRewards = tier.premiumRewards,
            .state = taken.Get_RewardState(pass.contentID, number),
            .premiumState = taken.Get_PremiumRewardState(pass.contentID, number),
            .isBought = isBought};
}
// A season pass shows the tiers after the last one as a single row: the first whose reward hasn't been taken.
static void AddAfterSeason(std::vector<PassTierState>& rows, const std::vector<PassTierState>& after) {
    // Only the premium state decides. If tiers 51 and 52 are finished and 53 isn't, the row shows
    // 53; if all are finished, it keeps the last one. The list mustn't be empty, which StatesOf
    // ensures.
    const auto next = std::ranges::find_if(after, [](const auto& row) { return row.premiumState != Finished; });
    rows.push_back(next != after.end() ? *next : after.back());
}
// Other passes show the tiers after the last one once all others are taken, up to the first that isn't reached.
static void AddAfterAll(std::vector<PassTierState>& rows, const std::vector<PassTierState>& after) {
    // Premium rewards count only for buyers, so a player without the pass needs just the normal
    // ones.
    const bool hasAll = std::ranges::all_of(rows, [](const PassTierState& row) {
        return row.state == Finished && (!row.isBought || row.premiumState == Finished);
    });
    if (!hasAll) return;
    for (const PassTierState& row : after) {
        rows.push_back(row);
        // The row in progress is added before the loop ends, so the player sees one goal ahead but
        // none beyond it.
        if (row.state == Processing) return;
    }
}
std::vector<PassTierState> StatesOf(const Pass& pass, bool isBought) {
    std::vector<PassTierState> rows, after;
    for (const PassTier& tier : pass.tiers) (tier.isAfter ? after : rows).push_back(StateOf(pass, tier, isBought));
    if (after.empty()) return rows;
    const bool isOfSeason = ObjID::GetCategory<EnumPassCategory>(pass.contentID) == EnumPassCategory::Season;
    if (isOfSeason) {
        AddAfterSeason(rows, after);
    } else if (pass.IsOffered()) {  // if the pass isn't sold, nobody can take all rewards
        AddAfterAll(rows, after);
    }
    return rows;
}
int FirstOpenTier(const UISheet& tiers) {
    return tiers.FindItemIndexByData<PassTierState>(
        [](const PassTierState& tier) { return tier.Waits() || tier.state == Processing; });
}
std::optional<PassTierState> NextBigReward(UISheet& tiers, const Pass& pass) {
    const std::vector<int> seen = tiers.GetItemsInViewport();
    const auto* const last = tiers.GetItemData<PassTierState>(seen.empty() ? 0 : seen.back());
    if (!last) return std::nullopt;
    PassTierState tier = *last;
    // Follows bigReward from tier to tier, starting at the last row in view, until neither reward
    // of a tier has been taken. The step limit ends the walk even if the numbers form a circle,
    // such as a last tier that names itself.
    for (std::size_t steps = 0; steps < pass.tiers.size(); ++steps) {
        const auto next = std::ranges::find(pass.tiers, tier.bigReward, &PassTier::number);
        if (next == pass.tiers.end()) break;
        tier = StateOf(pass, *next, last->isBought);
        if (tier.state != Finished && tier.premiumState != Finished) break;
    }
    return tier;
}
void FillTierSlots(const BoundGroups<ItemSlot>& slots, const PassTierState& tier) {
    slots[0].Show(tier.rewards.empty() ? ObjID() : tier.rewards[0]);
    // Slot 0 belongs to the normal reward, so slot i shows premium reward i - 1; slots left over
    // get an empty ID.
    for (std::size_t i = 1; i < slots.size(); ++i)
        slots[i].Show(i <= tier.premiumRewards.size() ? tier.premiumRewards[i - 1] : ObjID());
}
std::uint64_t NumberOfReward(const PassTierState& tier, bool isPremium) {
    // Gives the two tracks of a tier distinct numbers: tier 7 has 14 for the normal and 15 for the
    // premium one.
    return static_cast<std::uint64_t>(tier.number * 2 + isPremium);
}
// The server records a season's rewards under its number, but takes the requests for them by the season's event.
static std::uint64_t IDToAskWith(std::uint64_t pass) {  // 0 without an event
    if (ObjID::GetCategory<EnumPassCategory>(pass) != EnumPassCategory::Season) return pass;
    const auto events = MissionEventManager::Get_PassEventList(EnumPassCategory::Season);
    return events.empty() ? 0 : ObjID::MakeContentID(EnumPassCategory::Season, events.front().KIND());
}
bool SendTakeRequest(const PassTierState& tier, bool isPremium) {
    const bool waits =
        isPremium ? tier.isBought && tier.premiumState == Completed : tier.state == Completed && !tier.rewards.empty();
    const std::uint64_t pass = IDToAskWith(tier.passID);
    // Without an event the ID is 0 and nothing is sent, so the caller gets false, as for a reward
    // that doesn't wait.
    return waits && pass != 0 &&
           SendHandle::SendGS_PASS_REWARD_REQ(static_cast<std::int64_t>(pass), static_cast<std::int32_t>(tier.number),
                                              isPremium);
}

void PassTierRow::OnInitialized() {
    NotifyOnClick(normal->button, false);
    NotifyOnClick(special->button, true);
}
void PassTierRow::OnStateAppeared() {
    normal->mark.Forget();
    special->mark.Forget();
    unlockEffect.Show("");
}
void PassTierRow::OnUpdatedBlock(const PassTierState& tier) {
    m_lblPoint->text = tier.label;
    ShowTrack(*normal, tier.rewards, tier.state, tier.state == Completed);
    // Without the pass the player sees which of its rewards he would have reached.
    ShowTrack(*special, tier.premiumRewards, tier.isBought ? tier.premiumState : None, tier.premiumState == Completed);
    Show(m_goLockUI_Special, !tier.isBought);
}
void PassTierRow::ShowTrack(Track& track, const std::vector<ObjID>& rewards, AchievementRewardState state,
                            bool isReached) {
    // isReached is separate from state because without the pass the premium state comes in as
    // None: the track is covered, yet a reached reward can still glow.
    const bool glows =
        isReached && ObjID::GetCategory<EnumPassCategory>(GetItemData()->passID) != EnumPassCategory::Battle;
    Show(track.cover, state == Finished || state == None || rewards.empty());
    for (std::size_t i = 0; i < track.slots.size(); ++i) {
        const ItemSlot& slot = track.slots[i];
        slot.Show(i < rewards.size() ? rewards[i] : ObjID());
        if (i >= rewards.size()) continue;
        slot->SetSelected(state == Completed);
        slot->SetDimmed(state == Finished);
        slot->SetLock(state == Finished, state == Finished ? Util::Text("COMMON_UI_MISSION_BUTTON_COMPLETE") : "");
        slot->SetCollider(state != Completed);  // the touch goes to the button below
        if (glows) slot->BindEffect("FX_UI_PASS_SLOT");
        // Called even without a glow, so that one from an earlier draw of the row is switched off.
        slot->SetEffect(glows);
    }
    track.mark.Show(*this, rewards.empty() ? None : state,
                    {"fx_ui_passevent_start", "fx_ui_passevent_idle", "fx_ui_passevent_end"});
}

}  // namespace game
