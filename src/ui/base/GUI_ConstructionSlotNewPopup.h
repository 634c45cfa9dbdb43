// Sells a builder who stays for good, together with what else is in the package.
//     GUI_ConstructionSlotNewPopup::OpenUI();  // null if the player has this builder already, or on another server
#pragma once
#include "core/Ptr.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct PackageShopData;

class GUI_ConstructionSlotNewPopup final : public PopupDisplay {
public:
    static GUI_ConstructionSlotNewPopup* OpenUI();

    class Block : public UISheetBlock<ObjID> {
    public:
        Bound<Label> lbl_Count{"lbl_Count"}, lbl_Amount{"lbl_Amount"};
        Bound<Sprite> spr_Item{"spr_Item"};
        Bound<UIButtonEx> btn_Item{"btn_Item"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ObjID& reward) override;

    private:
        void OpenToolTip();
    };
    Bound<UIButtonEx> btn_Cash{"btn_Cash"}, btn_Gold{"btn_Gold"}, btn_Exit{"btn_Exit"};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_SubTitle{"lbl_SubTitle"}, lbl_Cash{"btn_Cash/lbl_Cash"};
    Bound<UISheet> sheetSlot{"sheetSlot"};

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowAll();
    void OnClickCash();
    void OnClickGold();
    void OnClickExit() { Close(); }
};

}  // namespace game
