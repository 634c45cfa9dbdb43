// Shows a guild research that isn't open yet: what it brings and what it takes. Members of rank 4 and above can open
// it; then all members can donate to it.
//     Open<GUI_GuildTechPreInfoPopup>({.research = kind, .level = next});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/guild/GuildResearchPart.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildTechPreInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t research = 0, level = 0;  // level: the one that opening the research begins
    };
    GuildResearchPart research;
    NeedSheet needs{"sheetCondition"};
    Bound<SceneObject> go_Complete{"go_Complete"}, go_Ready{"go_Ready"}, go_Lacking{"go_Lacking"};  // one is shown
    Bound<UIButtonEx> btn_Open{"go_Ready/btn_Open"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickNeed(Need& need);
    void OnClickOpen();

    PARAM m_param;
};

}  // namespace game
