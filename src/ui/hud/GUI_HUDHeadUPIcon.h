// The portrait of the hero who leads a squad in battle, over the middle of that squad. It shows whose squad it is,
// whether the squad is selected, and whether the hero is silenced. A tap selects the player's own squad.
// BattleHeadUPManager chooses the unit below the icon.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDHeadUPIcon final : public BillboardDisplay {
public:
    using PARAM = Plate::SquadLeader;
    Bound<UIButtonEx> btn_HeadUP{"btn_HeadUP"};
    Bound<Sprite> m_spr_Portrait{"btn_HeadUP/m_spr_Portrait"};
    Bound<SceneObject> ownFrame{"btn_HeadUP/m_spr_BG0"}, otherFrame{"btn_HeadUP/m_spr_BG1"};
    Bound<SceneObject> m_spr_Selected{"btn_HeadUP/m_spr_Selected"}, m_goSilence{"btn_HeadUP/m_goSilence"};

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowHero();
    void OnClickHeadUP();

    PARAM m_param;
};

}  // namespace game
