// Two health bars over the defender of a battle on the field map. They glide to each new value.
#pragma once
#include "engine/Tween.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDGaugePlate final : public BillboardDisplay {
public:
    struct PARAM {
        float LeftGauge = 0, RightGauge = 0;  // 0 to 1
    };
    Bound<ProgressBar> m_progLeft{"m_progLeft"}, m_progRight{"m_progRight"};

    GUI_HUDGaugePlate() : BillboardDisplay(eHUDMirroredTransform::HPBar) {}
    void SetGauge(float left, float right);
    void ReserveClose();  // closes once both bars have reached their values

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnOpened(const Param& param) override;

private:
    struct Glide {
        Tween tween;
        double end = 0;
    };
    void Start(Glide& glide, ProgressBar& bar, float to);
    Routine CloseAfterGlides();
    PARAM m_param;
    Glide m_left, m_right;
    bool m_closing = false;
};

}  // namespace game
