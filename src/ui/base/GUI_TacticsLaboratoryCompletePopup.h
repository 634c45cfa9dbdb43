// A research of the laboratory that has reached its last level.
#pragma once
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"

namespace game {

class GUI_TacticsLaboratoryCompletePopup final : public PopupDisplay {
public:
    using PARAM = GUI_TacticsLaboratoryInfoPopup::PARAM;
    Bound<Label> _Label_Title{"_Label_Title"}, _Label_TechValue{"_Label_TechValue"};
    TechCard card;

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
