// A notice over a building or an object on the field map. A touch carries out the notice's order.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDNoticeIcon final : public BillboardDisplay {
public:
    using PARAM = Plate::NoticeIcon;
    Bound<SceneObject> tf_Panel{"tf_Panel"};
    Bound<Animator> anim{"tf_Panel"};
    Bound<Button> m_btnAction{"tf_Panel/m_btnAction"};
    Bound<SceneObject> go_Common{"tf_Panel/go_Common"}, go_NotHero{"tf_Panel/go_NotHero"};
    Bound<SceneObject> go_HeroHeadUP{"tf_Panel/go_HeroHeadUP"}, go_WaitNumber{"tf_Panel/go_WaitNumber"};
    Bound<Sprite> spr_Icon{"tf_Panel/go_NotHero/spr_Icon"}, spr_HeroPortrait{"tf_Panel/go_HeroHeadUP/spr_HeroPortrait"};
    Bound<Sprite> spr_dimmed{"tf_Panel/spr_dimmed"}, spr_check{"tf_Panel/spr_check"};
    Bound<Label> lbl_WaitNumber{"tf_Panel/go_WaitNumber/lbl_WaitNumber"};

    // On the field map the notice makes way for nothing.
    GUI_HUDNoticeIcon() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForMenuAtHome | ForSniperView) {}
    eWorldObjectOrder LastOrder() const { return m_param.operation; }

protected:
    void OnBuilt() override;
    void RefreshIfVisible() override;
    float ScaleAt(const WorldUIScale& zoom) const override { return LeveledScale(zoom); }

private:
    void ShowAll();
    void OnClick();
    bool Touch();
    PARAM m_param;
};

}  // namespace game
