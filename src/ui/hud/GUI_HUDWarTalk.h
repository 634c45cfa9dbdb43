// What troops and monsters say on the field map and in battle.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDWarTalk final : public BillboardDisplay {
public:
    using PARAM = Plate::WarTalk;
    using EnumTalkUIType = PARAM::EnumTalkUIType;
    Setting<float> m_HeightOffset{"m_HeightOffset"};  // of a custom bubble
    Bound<SceneObject> m_ObjTalkBox{"m_ObjTalkBox"}, m_ObjPortrait{"m_ObjTalkBox/m_ObjPortrait"};
    Bound<Sprite> m_sprPortrait{"m_ObjTalkBox/m_ObjPortrait/m_sprPortrait"};
    Bound<Label> m_lblTalk{"m_ObjTalkBox/m_lblTalk"};
    Bound<SceneObject> m_sprTalk_Portrait{"m_ObjTalkBox/m_sprTalk_Portrait"};  // the bubble's shapes
    Bound<SceneObject> m_sprTalk_TextOnly{"m_ObjTalkBox/m_sprTalk_TextOnly"};
    Bound<SceneObject> m_sprTalk_Custom{"m_ObjTalkBox/m_sprTalk_Custom"};

    GUI_HUDWarTalk() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;
    float ScaleAt(const WorldUIScale& zoom) const override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
