// An arrow over a monster while a march fights it.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDTargetArrow final : public BillboardDisplay {
public:
    struct PARAM {
        ObjID fieldTaskID;
    };
    GUI_HUDTargetArrow() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnLoop() override;

private:
    PARAM m_param;
};

}  // namespace game
