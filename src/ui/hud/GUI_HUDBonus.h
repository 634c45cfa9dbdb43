// What the player gains by fighting or gathering there: so many times, or percent, more.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDBonus final : public BillboardDisplay {
public:
    enum SpriteType : std::uint32_t { None, Times, Percent };
    struct PARAM {
        std::string spriteKey;
        std::uint32_t spriteObjType = None;
    };
    Bound<Sprite> spr_Bonus_X{"spr_Bonus_X"}, spr_Bonus_per{"spr_Bonus_per"};

    GUI_HUDBonus() : BillboardDisplay(eHUDMirroredTransform::Bonus) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
