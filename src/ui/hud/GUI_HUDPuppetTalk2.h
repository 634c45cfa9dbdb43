// What the commander or an officer says over the barrack. The box disappears by itself; refresh the display for a new
// line.
#pragma once
#include "engine/Animator.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDPuppetTalk2 final : public BillboardDisplay {
public:
    enum class Type { None, Default, BarrackNPC };
    struct PARAM {
        Type eType = Type::None;
        std::uint64_t ImageID = 0;  // of a player's portrait; for BarrackNPC the hero's kind
        std::string SpriteKey;      // of another picture, shown instead
        std::string Message;
        int CloseTime = 0;  // seconds
    };
    Bound<Animator> m_Anim{"box"};
    Bound<CustomPortrait> m_CustomPort{"box/m_CustomPort"};
    Bound<Sprite> m_CommonPort{"box/m_CommonPort"};
    Bound<SceneObject> m_goOneLineGroup{"box/m_goOneLineGroup"}, m_goTwoLineGroup{"box/m_goTwoLineGroup"};
    Bound<Label> m_lblOneLineTalk{"box/m_goOneLineGroup/m_lblOneLineTalk"};
    Bound<Label> m_lblTwoLineTalk{"box/m_goTwoLineGroup/m_lblTwoLineTalk"};

    GUI_HUDPuppetTalk2() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForSniperView | ForAllianceScreen) {}
    bool IsOpend() const { return m_talking; }  // the box is shown

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void Draw();
    Routine Talk();

    PARAM m_param;
    RoutineHandle m_script;
    bool m_talking = false;
};

}  // namespace game
