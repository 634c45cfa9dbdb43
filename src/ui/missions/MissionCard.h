// Shows a mission of a chapter: the player's progress, and a button that takes the reward or leads to the mission's
// task. The chapter's popup has a card in each row, and one for the last mission.
//     BoundGroup<MissionCard> card{"card"};
//     card->Show(mission);
#pragma once
#include "engine/Animator.h"
#include "model/missions/ListedMission.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct MissionCard {
    Bound<SceneObject> goContainPrg{"goContainPrg"}, goDefault{"goDefault"};  // layouts with and without progress
    Bound<Label> mainTitlePrg{"goContainPrg/mainTitlePrg"}, mainTitleDefault{"goDefault/mainTitleDefault"};
    Bound<ProgressBar> progress{"goContainPrg/progress"};
    Bound<Sprite> spr_Progress{"goContainPrg/progress/spr_Progress"};
    Bound<Label> lbl_progress{"goContainPrg/lbl_progress"};
    Bound<UIButtonEx> buttonReceive{"buttonReceive"}, buttonGoto{"Btn_Move"};
    Bound<Label> labelReceiveButton{"buttonReceive/labelReceiveButton"};
    Bound<SceneObject> buttonComplete{"buttonComplete"};
    Bound<Animator> rewardAnimator{"buttonReceive/rewardAnimator"};
    Bound<Sprite> SpriteBG{"SpriteBG"}, SpriteBlockDimmed{"SpriteBlockDimmed"};

    void Show(const ListedMission& mission) const;
    void SetTitle(const std::string& title) const;
};

std::vector<ObjID> RewardsOf(const MissionRow& mission);  // leaves out the missions that follow
// Lets resources fly from their slots to their counters.
void FlyResources(const std::vector<ObjID>& rewards, const BoundGroups<ItemSlot>& slots);

}  // namespace game
