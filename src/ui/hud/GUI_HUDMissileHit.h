// The damage of a missile, where it hit. It goes with its animation.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDMissileHit final : public BillboardDisplay {
public:
    struct PARAM {
        Vec3 position{};
        std::string strTextKey;
        int nValue = 0;
    };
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
