// Counts down, over a region of the field map, to the moment when the map grows or shrinks there.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUD_Field_BubbleText final : public BillboardDisplay {
public:
    using PARAM = Plate::RegionChange;
    using BubleTextType = PARAM::BubleTextType;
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
