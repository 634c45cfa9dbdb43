// A notice over what is no building: a ship in the harbour, a monster, an officer, a hero in a scene.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDNoticePuppetIcon final : public BillboardDisplay {
public:
    enum class HUDType {
        None,
        BarrackOfficerReward,
        HeroHudICon,
        NanoModeActiveICon,
        RunWayIcon,
        HarborEvent,
        NanoDefenceMode
    };
    struct PARAM {
        HUDType hudtype = HUDType::None;
        std::uint64_t productKind = 0;  // of the hero, or of the harbour's event
        float hudSize = 1;
        Ref<SceneObject> OwnerObecjt;  // of a monster or a runway: gets the touch as its OnClick
        int newCount = 0;              // rewards that wait
        bool isNoCount = false;        // only a mark for them
    };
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
