// A mission of a chapter: how far the player is with it, and the button that helps on. The chapter's popup has one in
// each row, and one for the last mission.
//     BoundGroup<MissionCard> card{"card"};
//     card->Show(mission);
#pragma once
#include "engine/Animator.h"
#include "model/missions/ListedMission.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct MissionCard {
    Bound<SceneObject> goContainPrg{"goContainPrg"}, goDefault{"goDefault"};  // with its progress, or without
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

std::vector<ObjID> RewardsOf(const MissionRow& mission);  // without the missions that follow it
// From where they are shown to their counters.
void FlyResources(const std::vector<ObjID>& rewards, const BoundGroups<ItemSlot>& slots);

}  // namespace game
