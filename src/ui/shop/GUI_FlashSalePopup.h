// Shows offers that run out soon, a page for each. The first to end comes first.
//     Open<GUI_FlashSalePopup>({.group = group, .MainProductKIND = kind});  // null when there is no offer
#pragma once
#include "core/EnumsFwd.h"
#include "engine/Animator.h"
#include "ui/controls/SpineFigure.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/FlipClock.h"
#include "ui/shop/PackageContents.h"
#include "ui/shop/PurchaseButton.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_FlashSalePopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumUserShopFlashSaleGroup group{};
        std::int64_t MainProductKIND = 0;  // shown first
    };
    struct ItemData {
        int ProductKind = 0;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        struct Look {  // one for a picture on the left, one for a picture elsewhere
            Bound<TextureWidget> tex_MainProduct{"tex_MainProduct"};
            Bound<Label> lbl_Title{"lbl_Title"}, lbl_SubTitle{"lbl_SubTitle"}, lbl_ExtraTag{"lbl_ExtraTag"};
            Bound<StaticItemList> items{"StaticItemList"};
            Bound<PurchaseButton> btnPurchase{"PurchaseButton"};
            Bound<FlipClock> clock{"FlipClock"};
        };
        BoundGroup<Look> go_PopupA{"go_PopupA"}, go_PopupB{"go_PopupB"};
        SpineFigure figure{"go_SpinePos"};  // replaces the picture if the product has a figure

        void ShowTime();
        const Look& Shown() const { return go_PopupA.object().active() ? *go_PopupA : *go_PopupB; }

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<UISheet> sheetProduct{"sheetProduct"};
    Bound<Button> btn_arrowL{"btn_arrowL"}, btn_arrowR{"btn_arrowR"}, btn_Close{"btn_Close"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowAll();
    void ShowArrows();
    void Tick();
    void OnClickArrow(int step);
    Routine PlayOpening();

    PARAM m_param;
    int m_page = 0;
};

}  // namespace game
