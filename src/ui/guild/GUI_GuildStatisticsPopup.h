// What the player's guild has gathered in taxes, until when it gathers them, and what its members hold of its stock.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildStatisticsPopup final : public PopupDisplay {
public:
    struct ItemData {
        ObjID resource;
        std::int64_t tax = 0;
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Tax{"lbl_Tax"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetTaxes{"sheetTaxes"};
    Bound<Label> lbl_Term{"lbl_Term"}, lbl_StockPoint{"lbl_StockPoint"};
    Bound<Button> btn_Help{"btn_Help"};

protected:
    void OnBuilt() override;

private:
    void ShowTaxes();
    void ShowTerm();
    void ShowStock();
};

}  // namespace game
