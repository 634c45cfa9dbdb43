// A notice over something other than a building: a ship in the harbour, a monster, an officer, a hero in a scene.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDNoticePuppetIcon final : public BillboardDisplay {
public:
    using PARAM = Plate::PuppetNotice;
    using HUDType = PARAM::HUDType;
    Bound<SceneObject> m_goRoot{"m_goRoot"}, tf_Panel{"m_goRoot/tf_Panel"};
    Bound<Animator> m_Animator{"m_goRoot/tf_Panel"};
    Bound<Button> m_btnAction{"m_goRoot/tf_Panel/m_btnAction"};
    Bound<Sprite> m_sprIcon{"m_goRoot/tf_Panel/m_sprIcon"};
    Bound<SceneObject> m_goNewMark{"m_goRoot/tf_Panel/m_goNewMark"};
    Bound<Label> m_lblRewardCount{"m_goRoot/tf_Panel/m_goNewMark/m_lblRewardCount"};

    GUI_HUDNoticePuppetIcon()
        : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForMenuAtHome | ForSniperView | ForAllianceScreen) {}

protected:
    void OnBuilt() override;
    float ScaleAt(const WorldUIScale& zoom) const override;

private:
    void ShowAll();
    void OnClick();
    void OpenEvent() const;
    void CloseOnceReceived();
    PARAM m_param;
};

}  // namespace game
