// A bubble that comments on a march, or on a guild's resource site.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDTimedTaskReady final : public BillboardDisplay {
public:
    using PARAM = Plate::MarchTalk;
    using UIType = PARAM::UIType;
    Bound<SceneObject> m_pRootObject{"m_pRootObject"};
    Bound<Label> m_lbl_talk{"m_pRootObject/m_lbl_talk"};

    GUI_HUDTimedTaskReady() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool) override { m_blinking.stop(); }

private:
    void Tick();
    bool IsSilent() const;
    std::string MonsterLine() const;
    Routine Blink();
    PARAM m_param;
    RoutineHandle m_blinking;
};

}  // namespace game
