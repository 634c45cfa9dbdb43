// Celebrates a new level of the headquarters.
//     Open<GUI_CommandLVPopup>({castle->BuildingLevel});
#pragma once
#include "engine/Animator.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommandLVPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t buildingLV = 0;
    };
    Bound<Animator> m_anim{"m_anim"};
    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblLV{"m_lblLV"}, m_lblContents{"m_lblContents"};
    Bound<SceneObject> m_goBuff{"m_goBuff"};
    Bound<Label> m_lblBuff{"m_goBuff/m_lblBuff"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject*, bool pressed) override {  // a touch anywhere closes the popup
        return PopupDisplay::OnTouched(nullptr, pressed);
    }
    bool ConfirmToClose(const Button* pressed) override;

private:
    void ShowAll();
    Routine PlayStart();
    Routine Skip();

    PARAM m_param;
    RoutineHandle m_start, m_skip;  // the popup can't be closed while one of them runs
};

}  // namespace game
