// Shows a battle's report from a mail: who won, who took part on either side, with which squads, and what they lost.
//     Open<GUI_BattleReportDetailPopup>({.detailID = mail.ReferenceID});
#pragma once
#include "ui/battles/ReportRows.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BattleReportDetailPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t detailID = 0;  // id in MailDetailContainer
    };
    struct Side {
        Bound<UISheet> sheet{"sheet"};
        Bound<SceneObject> go_WinTitle{"go_WinTitle"}, go_LoseTitle{"go_LoseTitle"}, go_EmptyNotice{"go_EmptyNotice"};
    };
    Bound<Label> m_lblTitle{"m_lblTitle"};
    Bound<UIButtonEx> btn_close{"btn_close"}, btn_buffInfo{"btn_buffInfo"};
    BoundGroup<Side> attacker{"attacker"}, defender{"defender"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param&, bool opening) override;

private:
    void ShowAll();
    void OnClickBuffInfo();
    void OnClickLosses(ReportSquads& touched, int squad);
    PARAM m_param;
};

}  // namespace game
