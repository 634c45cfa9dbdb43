// The entrance to the war between servers, with a menu of its pages. Where these lead isn't settled yet.
//     GUI_WorldBattleWindow::OpenUI();
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_WorldBattleWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    static bool OpenUI();  // false: the player is on the server that his own invades

    struct Entry {
        std::string_view sprite, nameKey, notice;
    };
    class Block : public UISheetBlock<Entry> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock";
        Bound<Sprite> spr_MenuIcon{"spr_MenuIcon"};
        Bound<Label> lbl_MenuName{"lbl_MenuName"};

    protected:
        void OnUpdatedBlock(const Entry& entry) override;
    };
    Bound<UISheet> sheetMenu{"sheetMenu"};
    Bound<Button> btn_Request{"btn_Request"};
    Bound<Label> lbl_Request{"btn_Request/lbl_Request"};
    Bound<Sprite> spr_Request{"btn_Request/spr_Request"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnChoose(Entry& entry);
    void OnClickRequest();
};

}  // namespace game
