// Offers more gems to a player who lacks them.
//     Open<GUI_RechargeGemPopup>({.NeedResource = price});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// The rows are made in ShowAll and drawn by Block; a tap on a block's button comes back through
// the sheet to OnBuy, which starts the purchase.
class GUI_RechargeGemPopup final : public PopupDisplay {
public:
    struct PARAM {
        // Shown beside the gems the player has; nothing is worked out from it.
        std::int64_t NeedResource = 0;  // gems
    };
    struct ItemData {
        // Key for looking the package up in the shop again on drawing and on buying.
        int PackageKind = 0;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        Bound<Sprite> Sprite_icon{"Sprite_icon"};
        Bound<Label> Label_Title{"Label_Title"}, Label_Price{"Button_Buy/Label_Price"};
        Bound<Button> Button_Buy{"Button_Buy"};

    protected:
        void OnInitialized() override { NotifyOnClick(Button_Buy); }
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Num{"lbl_Num"}, lbl_Message{"lbl_Message"};
    Bound<UISheet> sheet_List{"sheet_List"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowAll();
    void OnBuy(ItemData& item);

    PARAM m_param;
};

}  // namespace game
