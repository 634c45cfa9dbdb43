// Clock and gauge over something that takes time: a building's or a hero's task, an outpost's, a guild building's.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDTimedTaskPlate final : public BillboardDisplay {
public:
    using PARAM = Plate::TimedTask;
    Bound<SceneObject> go_DefaultRoot{"go_DefaultRoot"}, go_HeroRoot{"go_HeroRoot"};
    Countdown m_default{"go_DefaultRoot/lbl_DefaultTimer", "go_DefaultRoot/pg_Default"};
    Countdown m_hero{"go_HeroRoot/lbl_HeroTimer", "go_HeroRoot/pg_Hero", Countdown::Style::Digital,
                     Countdown::Bar::Empties};
    Bound<SceneObject> go_Acceleration{"go_DefaultRoot/go_Acceleration"};
    Bound<Button> btn_Acceleration{"go_DefaultRoot/go_Acceleration/btn_Acceleration"};
    Bound<SceneObject> go_AccelerationEffect{"go_DefaultRoot/go_AccelerationEffect"};  // items can finish it at once

    GUI_HUDTimedTaskPlate() : BillboardDisplay(eHUDMirroredTransform::TimedTaskGauge) {}
    bool IsMadeUp() const { return m_param.fTime.has_value(); }  // for a tutorial

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowAll();
    void ShowClock();
    void CountItems();
    void ShowAcceleration();
    void OnClickAcceleration();

    PARAM m_param;
    std::int64_t m_itemSeconds = 0;  // time that the player's items can save
};

}  // namespace game
