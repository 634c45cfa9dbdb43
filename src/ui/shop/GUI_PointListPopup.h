// Lists how many points for the pass each kind of monster gives at each level.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_PointListPopup final : public PopupDisplay {
public:
    struct ItemData {
        std::string Content;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "sheet_Block";
        Bound<Label> lbl_Content{"lbl_Content"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override { lbl_Content->text = item.Content; }
    };
    Bound<UISheet> sheet_Info{"sheet_Info"};
    Bound<Button> btn_Confirm{"btn_Confirm"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
};

}  // namespace game
