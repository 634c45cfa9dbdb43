// A row for each tier of a pass, with what it gives to all and to those who bought the pass. A touch on a reward that
// waits takes it, on any other tells what it is.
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
int FirstOpenTier(const UISheet& tiers);  // that waits, or isn't reached; -1 without one
// The next big reward that he hasn't taken, after the tiers that he looks at; none while there are no tiers.
std::optional<PassTierState> NextBigReward(UISheet& tiers, const Pass& pass);
// In the first slot what all get, in the others what only buyers do.
void FillTierSlots(const BoundGroups<ItemSlot>& slots, const PassTierState& tier);
bool SendTakeRequest(const PassTierState& tier, bool isPremium);  // false: it doesn't wait
// Tells the rewards of a pass apart, for AskOnceFor.
std::uint64_t NumberOfReward(const PassTierState& tier, bool isPremium);

class PassTierRow final : public UISheetBlock<PassTierState> {
public:
    static constexpr const char* OBJECTID = "PassReward";
    static constexpr int kSlots = 4;
    struct Track {
        Bound<Button> button{""};  // below its slots
        BoundGroups<ItemSlot> slots{"slot", kSlots};
        Bound<SceneObject> cover{"cover"};  // of what he has taken, or can't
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
