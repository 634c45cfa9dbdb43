// Meant for editing the battle mines of the field map. So far it has two empty pages.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_DebugWorldBattleMineEditPopup final : public DebugPopup {
public:
    enum PageType { DEFAULT, EDIT };
    Tabs pages{"btn_Page", "go_Page", 2};
    Bound<Label> lbl_title{"lbl_title"};
    Bound<Button> btnClose{"btnClose"}, btn_Save{"btn_Save"}, btn_Rollback{"btn_Rollback"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { pages.Select(DEFAULT); }

private:
    void OnPage(int page) { lbl_title->text = page == DEFAULT ? "Default Mode" : "EDIT Mode"; }
};

}  // namespace game
