// What a soldier or a figure of a scene says, in a box or beside a hero's portrait.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDPuppetTalk final : public BillboardDisplay {
public:
    using PARAM = Plate::PuppetTalk;
    using ShowType = PARAM::ShowType;
    Bound<SceneObject> tf_Panel{"tf_Panel"};
    Bound<SceneObject> m_GoTalk{"tf_Panel/m_GoTalk"}, m_GoSpriteTalk{"tf_Panel/m_GoSpriteTalk"};
    Bound<Label> m_lblTalk{"tf_Panel/m_GoTalk/m_lblTalk"};
    Bound<Sprite> m_spriteBG{"tf_Panel/m_GoTalk/m_spriteBG"}, m_spriteBG_small{"tf_Panel/m_GoTalk/m_spriteBG_small"};
    Bound<Label> m_lbl_SpriteTalk{"tf_Panel/m_GoSpriteTalk/m_lbl_SpriteTalk"};
    Bound<Sprite> m_sprite_SpriteTalk{"tf_Panel/m_GoSpriteTalk/m_sprite_SpriteTalk"};

    GUI_HUDPuppetTalk() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForSniperView | ForAllianceScreen) {}

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
