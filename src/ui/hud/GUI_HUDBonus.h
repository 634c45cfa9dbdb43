// Shows how much more the player gains by fighting or gathering at this object: a multiple, or a percentage.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDBonus final : public BillboardDisplay {
public:
    using PARAM = Plate::Bonus;
    using SpriteType = PARAM::SpriteType;
    using enum PARAM::SpriteType;
    Bound<Sprite> spr_Bonus_X{"spr_Bonus_X"}, spr_Bonus_per{"spr_Bonus_per"};

    GUI_HUDBonus() : BillboardDisplay(eHUDMirroredTransform::Bonus) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
