// Plans a new outpost: its name and its cost. The squads that go there build it.
//     Open<GUI_OutpostBuildPopup>({.cell = cell});
#pragma once
#include "core/FieldCell.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_OutpostBuildPopup final : public PopupDisplay {
public:
    struct PARAM {
        FieldCell cell;
    };
    Bound<Sprite> spr_Portrait{"spr_Portrait"};
    Bound<Input> ipt_Name{"ipt_Name"};
    NeedSheet needs{"sheet_Assets"};
    Bound<UIButtonEx> btn_Build{"btn_Build"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void OnClickBuild();

    PARAM m_param;
};

}  // namespace game
