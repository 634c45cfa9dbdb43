// Shows the damage of a missile where it hit, and closes when its animation ends.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDMissileHit final : public BillboardDisplay {
public:
    using PARAM = Plate::MissileHit;
    Bound<Animator> anim{"Root"};
    Bound<Label> Text{"Root/Text"};

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnRefreshed(const Param& param, bool opening) override;
    Vec3 Spot() const override { return m_param.position; }

private:
    Routine PlayOnce();
    PARAM m_param;
    RoutineHandle m_playing;
};

}  // namespace game
