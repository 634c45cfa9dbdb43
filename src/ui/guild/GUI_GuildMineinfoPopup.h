// Shows a gem mine on the field map: who holds it, what it yields, and the buff that its place gives.
//     Open<GUI_GuildMineinfoPopup>({.mine = id});
#pragma once
#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildMineinfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID mine;
    };
    struct Line {
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_IconTitle{"lbl_IconTitle"}, lbl_Value{"lbl_Value"};
        Bound<Sprite> spr_Icon{"spr_Icon"};
    };
    Bound<Sprite> spr_Building{"spr_Building"};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Name{"lbl_Name"}, lbl_Desc{"lbl_Desc"};
    BoundGroups<Line> lines{"line", 2};  // the buff, and the yield per hour
    Bound<UIButtonEx> btn_OK{"btn_OK"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickOK() { Close(); }

    PARAM m_param;
};

}  // namespace game
