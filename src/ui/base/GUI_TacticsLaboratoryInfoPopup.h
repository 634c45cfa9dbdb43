// A research of the laboratory: what its next level does and takes, with buttons to learn it at once or over time.
//     Util::OpenResearch(kind);  // opens another popup if the research is running or complete
#pragma once
#include "model/player/StepPrice.h"
#include "ui/controls/BoxHint.h"
#include "ui/controls/EventDiscount.h"
#include "ui/controls/TechCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct LabRow;
struct UserTimedTaskObj;

class GUI_TacticsLaboratoryInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t kind = 0;
        std::string title;
    };
    Bound<Label> _Label_Title{"_Label_Title"};
    TechCard card;
    Bound<Sprite> _Sprite_TechIconBG{"_Sprite_TechIconBG"};
    Bound<Label> _Label_TechBeforeValue{"_Label_TechBeforeValue"}, _Label_TechAfterValue{"_Label_TechAfterValue"};
    NeedSheet needs{"_Sheet_Condition"};
    Bound<SceneObject> go_Tooltip_Pos{"go_Tooltip_Pos"};

    Bound<SceneObject> _Root_Available{"_Root_Available"};
    Bound<UIButtonEx> _Button_Left{"_Root_Available/_Button_Left"}, _Button_Right{"_Root_Available/_Button_Right"};
    Bound<Label> _Label_LeftBtnValue{"_Root_Available/_Button_Left/_Label_LeftBtnValue"};
    Bound<Label> _Label_RightBtnTime{"_Root_Available/_Button_Right/_Label_RightBtnTime"};
    Bound<SceneObject> _go_AccelLabel{"_Root_Available/_Button_Right/_go_AccelLabel"};
    Bound<SceneObject> _go_FreeLabel{"_Root_Available/_Button_Right/_go_FreeLabel"};
    Bound<BoxHint> boxHint{"_Root_Available/go_AutoResourceUes_Tooltip"};
    BoundGroup<EventDiscount> immediateDiscount{"_Root_Available/immediateDiscount"};
    BoundGroup<EventDiscount> upgradeDiscount{"_Root_Available/upgradeDiscount"};

    Bound<SceneObject> _Root_Unavailable{"_Root_Unavailable"};  // the laboratory is busy
    Bound<Label> _Label_ttSkillName{"_Root_Unavailable/_Label_ttSkillName"};
    Bound<UIButtonEx> _button_ttSkill{"_Root_Unavailable/_button_ttSkill"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    const LabRow* NextLevel() const;
    StepPrice PriceNow() const;
    Ptr<const UserTimedTaskObj> Hindrance() const;  // the running research that has to end first, or null
    void Begin();
    void ShowAll();
    void ShowPrice();
    void OnClickNow();
    void OnClickLearn();
    void OnClickRunning();
    bool Learn(const std::vector<ObjID>& boxes, bool rightNow);

    PARAM m_param;
    bool m_isAnother = false;  // another research than before is shown
};

}  // namespace game
