// Lists the guild's walls: those that stand, and those that were taken back and can be put up elsewhere.
//     Open<GUI_GuildDefenseWellInfoPopup>({.goTo = {this, &GUI_X::GoToWall}, .rebuild = {this, &GUI_X::Rebuild}});
#pragma once
#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct GuildBuildingObj;

class GUI_GuildDefenseWellInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        Callable<void(ObjID)> goTo, rebuild;  // called with the wall, after the popup has closed
    };
    struct ItemData {
        Ptr<const GuildBuildingObj> wall;
        int number = 0;  // from 1
        bool isTakenBack = false;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        enum { kGo, kTakeBack, kRebuild };  // what a tap on a row's button means
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Position{"btn_Position/lbl_Position"},
            lbl_RebuildPoint{"btn_Rebuild/lbl_RebuildPoint"};
        Bound<UIButtonEx> btn_Position{"btn_Position"}, btn_Remove{"btn_Remove"}, btn_Rebuild{"btn_Rebuild"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Tabs tabs{"btn_Category", nullptr, 2};  // standing, taken back
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Empty{"lbl_Empty"};
    Bound<UISheet> sheetWalls{"sheetWalls"};
    Bound<UIButtonEx> btn_OK{"btn_OK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void OnTab(int tab);
    void ShowAll();
    void OnClickWall(ItemData& item, int tap);
    void OnClickOK() { Close(); }

    PARAM m_param;
};

}  // namespace game
