// Shows what the player's guild has collected in taxes, the dates of the current period, and the guild's stock points
// that its members hold.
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
