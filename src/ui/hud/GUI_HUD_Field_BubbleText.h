// When the field map grows or shrinks, over the region that does.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUD_Field_BubbleText final : public BillboardDisplay {
public:
    enum class BubleTextType { Buble_UnLockRegion, Buble_LimitRegion, Buble_NONE };
    struct PARAM {
        BubleTextType eType = BubleTextType::Buble_NONE;
    };
    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblCount{"m_lblCount"};

    GUI_HUD_Field_BubbleText() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;
    float ScaleAt(const WorldUIScale&) const override { return FieldScale(0.01f, 0.3f); }

private:
    void Count();
    PARAM m_param;
};

}  // namespace game
