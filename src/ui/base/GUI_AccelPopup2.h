// Explore battle missions that bring a hero sooner, each a picture with its story. The hero comes once all are done.
//     Open<GUI_AccelPopup2>();
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AccelPopup2 final : public PopupDisplay {
public:
    static constexpr int kMissions = 4;  // how many the window has room for
    BoundList<TextureWidget> m_tex_Mission{"m_tex_Mission", kMissions};
    BoundList<Label> m_lbl_Story{"m_lbl_Story", kMissions}, m_lbl_Mission{"m_lbl_Mission", kMissions};
    BoundList<UIButtonEx> m_btn_Move{"m_btn_Move", kMissions};
    BoundList<SceneObject> m_obj_Clear{"m_obj_Clear", kMissions};
    Bound<UIButtonEx> m_btn_Close{"m_btn_Close"}, m_btn_Accel{"m_btn_Accel"};
    Bound<Sprite> m_spr_Port_Accel{"m_btn_Accel/m_spr_Port_Accel"}, m_spr_bg{"m_btn_Accel/m_spr_bg"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickMove(int mission);
    void OnClickAccel();
    void OnClickClose() { Close(); }
};

}  // namespace game
