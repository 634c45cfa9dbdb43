// The popup of the guild's raid device: officers start a raid here, and all members can see how the last one went.
//     Open<GUI_GuildRaidPopup>();
#pragma once
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildRaidPopup final : public PopupDisplay {
public:
    enum class Tab { Main, Record };
    struct PARAM {
        Tab tab = Tab::Main;
    };
    Tabs tabs{"btn_Tab", "go_Page", 2};
    Bound<UIButtonEx> btn_info{"btn_info"};
    Bound<UIButtonEx> btn_start{"go_Page0/btn_start"}, btn_startdisable{"go_Page0/btn_startdisable"};
    Bound<Label> lbl_remainedTimeStart{"go_Page0/lbl_remainedTimeStart"}, lbl_Round{"go_Page1/lbl_Round"};
    Bound<UISheet> sheet_Rank{"go_Page1/sheet_Rank"};
    Bound<SceneObject> go_EmptyRank{"go_Page1/go_EmptyRank"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ChooseTab() { tabs.Select(static_cast<int>(m_param.tab)); }
    void OnTab(int tab);
    void ShowStart();
    void ShowRecord();
    void OnClickStart();
    void OnAnswer(const MessageBoxDefine::Feedback& answer);

    PARAM m_param;
};

}  // namespace game
