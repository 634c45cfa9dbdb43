// Shows a research that is going on in the laboratory, and offers to finish it now or to speed it up.
//     Open<GUI_TacticsLaboratoryReserchPopup>({.kind = kind, .title = title});
#pragma once
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"
#include "ui/controls/Controls.h"

namespace game {
struct DATA_BASE_INFO_USER_TIMEDTASK;

class GUI_TacticsLaboratoryReserchPopup final : public PopupDisplay {
public:
    using PARAM = GUI_TacticsLaboratoryInfoPopup::PARAM;
    Bound<Label> _Label_Title{"_Label_Title"};
    TechCard card;
    Countdown timer{"_Label_RemainTime", "pg_timer"};
    Bound<Label> _Label_TechBeforeValue{"_Label_TechBeforeValue"}, _Label_TechAfterValue{"_Label_TechAfterValue"};
    Bound<UIButtonEx> _Button_Left{"_Button_Left"}, _Button_Right{"_Button_Right"};  // finish now, and speed up
    Bound<Label> _Label_LeftBtnValue{"_Button_Left/_Label_LeftBtnValue"},
        _Label_RightBtnTime{"_Button_Right/_Label_RightBtnTime"};
    Bound<SceneObject> _go_AccelLabel{"_Button_Left/_go_AccelLabel"}, _go_FreeLabel{"_Button_Left/_go_FreeLabel"};

protected:
    void OnBuilt() override;

private:
    Ptr<const UserTimedTaskObj> Task() const;  // null once the research has ended
    std::int64_t Price(const UserTimedTaskObj& task) const;
    bool CanGoOn() const;
    void ShowAll();
    void Tick();
    void OnClickNow();
    void OnClickSooner();
    void OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
    PARAM m_param;
    std::int64_t m_task = 0;
};

}  // namespace game
