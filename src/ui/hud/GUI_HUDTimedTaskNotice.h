// Shows what a building is making, with a clock and a gauge. A touch leads to speeding it up.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDTimedTaskNotice final : public BillboardDisplay {
public:
    using PARAM = Plate::Work;
    Bound<Button> m_btnAction{"m_btnAction"};
    Countdown m_timer{"lbl_timer", "pg_timer", Countdown::Style::Digital, Countdown::Bar::Empties};
    Bound<Sprite> spr_portrait{"go_HeroRoot/spr_portrait"};

    GUI_HUDTimedTaskNotice() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForMenu | ForSniperView) {}
    bool IsMadeUp() const { return m_param.fTime.has_value(); }  // for a tutorial

protected:
    void OnBuilt() override;
    void OnLoop() override;
    float ScaleAt(const WorldUIScale& zoom) const override { return LeveledScale(zoom); }

private:
    void ShowAll();
    void OnClick();
    PARAM m_param;
};

}  // namespace game
