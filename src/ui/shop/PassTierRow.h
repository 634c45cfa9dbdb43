// A tier of a pass as a row, with its reward for all players and those for buyers of the pass. A touch takes a reward
// that waits, and explains any other.
//     BindSheetEvent(sheet, eSheetEvent::ItemNotify, &GUI_X::OnTake);  // void OnTake(PassTierState& tier, int premium)
//     sheet->ShowItems<PassTierRow>(StatesOf(pass, pass.IsBought()), &PassTierState::number);
#pragma once
#include "model/events/Pass.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/controls/RewardMark.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct PassTierState {
    std::uint64_t passID = 0;
    std::int64_t number = 0;
    std::string label;
    std::int64_t bigReward = 0;
    std::vector<ObjID> rewards, premiumRewards;
    AchievementRewardState state{}, premiumState{};
    bool isBought = false;

    bool Waits() const;  // there is something to take
    bool operator==(const PassTierState&) const = default;
};
PassTierState StateOf(const Pass& pass, const PassTier& tier, bool isBought);
std::vector<PassTierState> StatesOf(const Pass& pass, bool isBought);
int FirstOpenTier(const UISheet& tiers);  // the first with a waiting reward or not reached yet; -1: none
// The next big reward after the tiers in view that the player hasn't taken; none while there are no tiers.
std::optional<PassTierState> NextBigReward(UISheet& tiers, const Pass& pass);
// Shows the reward for all players in the first slot, and those for buyers of the pass in the others.
void FillTierSlots(const BoundGroups<ItemSlot>& slots, const PassTierState& tier);
bool SendTakeRequest(const PassTierState& tier, bool isPremium);  // false: nothing to take
// A number for each reward of a pass, for AskOnceFor.
std::uint64_t NumberOfReward(const PassTierState& tier, bool isPremium);

class PassTierRow final : public UISheetBlock<PassTierState> {
public:
    static constexpr const char* OBJECTID = "PassReward";
    static constexpr int kSlots = 4;
    struct Track {
        Bound<Button> button{""};  // below its slots
        BoundGroups<ItemSlot> slots{"slot", kSlots};
        Bound<SceneObject> cover{"cover"};  // over rewards that are taken or can't be taken
        RewardMark mark{"mark"};
    };
    BoundGroup<Track> normal{"normal"}, special{"special"};
    Bound<SceneObject> m_goLockUI_Special{"m_goLockUI_Special"};
    Bound<Label> m_lblPoint{"m_lblPoint"};
    KeptUIEffect unlockEffect{"m_goUnlockFxRoot"};

protected:
    void OnInitialized() override;
    void OnStateAppeared() override;
    void onDisable() override { OnStateAppeared(); }
    void OnUpdatedBlock(const PassTierState& tier) override;

private:
    void ShowTrack(Track& track, const std::vector<ObjID>& rewards, AchievementRewardState state, bool isReached);
};

}  // namespace game
