/*
 * Draws one mission's state onto a card: which button is visible, which layout is used and how far
 * the bar is filled. The free functions serve the rewards beside it: RewardsOf picks those worth
 * showing, and FlyResources starts the flight of resources from the slots that hold them.
 */
#include "ui/missions/MissionCard.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_ResourceDirector.h"

namespace game {

std::vector<ObjID> RewardsOf(const MissionRow& mission) {
    std::vector<ObjID> rewards(mission.Rewards.begin(), mission.Rewards.end());
    // The rest keep their order, which FlyResources relies on to match rewards with slots.
    std::erase_if(rewards, [](const ObjID& reward) { return reward.Category() == EnumCategory::Mission; });
    return rewards;
}
void FlyResources(const std::vector<ObjID>& rewards, const BoundGroups<ItemSlot>& slots) {
    // Reward i must lie in slot i, so the slots have to be filled from the same list. Rewards
    // beyond the last slot don't fly.
    for (std::size_t i = 0; i < std::min(rewards.size(), slots.size()); ++i) {
        if (rewards[i].Category() != EnumCategory::Resource) continue;
        GUI_ResourceDirector::ReserveResourceDirector(rewards[i], &slots.objectAt(i));
    }
}

void MissionCard::Show(const ListedMission& mission) const {
    const bool isTaken = mission.IsTaken(), isDone = mission.IsDone();
    // Done but not taken offers the reward, not done offers the way to the task, and taken shows
    // the finished mark. The free Show needs its namespace here, as the method of the same name
    // hides it.
    game::Show(buttonReceive, isDone && !isTaken);
    game::Show(buttonGoto, !isDone);
    game::Show(buttonComplete, isTaken);
    // While the mission isn't open, its button can be visible but not usable.
    SetUsable(buttonReceive, mission.isOpen);
    SetUsable(buttonGoto, mission.isOpen);
    labelReceiveButton->text = Util::Text("COMMON_UI_MISSION_BUTTON_REWARD");
    if (mission.Waits()) AnimatorExtension::Play(rewardAnimator, "fx_ui_chaptermission_button", false);
    game::Show(SpriteBlockDimmed, isTaken);
    game::Show(SpriteBG, !isTaken);

    constexpr int kWithoutProgress = 2;
    const bool hasProgress = mission.row->ProgressType != kWithoutProgress;
    game::Show(goContainPrg, hasProgress);
    game::Show(goDefault, !hasProgress);
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    lbl_progress->text = "[" + amount(mission.count) + "/" + amount(mission.most) + "]";
    // 3 of 12 fills a quarter. Without a goal the division is avoided, and the bar is either full
    // or empty.
    progress->value =
        mission.most > 0 ? static_cast<float>(mission.count) / static_cast<float>(mission.most) : float(isDone);
    Util::SpriteTo(spr_Progress, isTaken ? "Win_result_exp_bg_3" : "Win_result_exp_bg_1");
    SetTitle(Util::Text(mission.row->NameTextKey));
}
void MissionCard::SetTitle(const std::string& title) const {
    // Both layouts get the title, so it is right whichever of them is active.
    mainTitlePrg->text = mainTitleDefault->text = title;
}

}  // namespace game
