// Lists the player's coupons, and lets him choose one for a product.
#pragma once
#include "core/time/Time.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CouponListPopup final : public PopupDisplay {
public:
    struct PARAM {
        int productKind = 0;  // 0: there is nothing to choose
    };
    static void OpenUI(int productKind = 0);

    struct Coupon {
        std::int64_t unique = 0, itemKind = 0;
        DateTime end;
        bool operator==(const Coupon&) const = default;
    };
    class Block : public UISheetBlock<Coupon> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        Bound<Label> lbl_name{"lbl_name"}, lbl_remaining{"lbl_remaining"};
        Bound<SceneObject> spr_Selected{"spr_Selected"};

    protected:
        void OnInitialized() override { m_onSelectObjects = {spr_Selected}; }
        void OnUpdatedBlock(const Coupon& coupon) override;
    };
    Bound<UISheet> sheet_List{"sheet_List"};
    Bound<UIButtonEx> btn_Confirm{"btn_Confirm"}, btn_Cancel{"btn_Cancel"};  // both close the popup
    Bound<UIButtonEx> btn_SelectedConfirm{"btn_SelectedConfirm"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowCoupons();
    void OnClickChoose();

    PARAM m_param;
    bool m_hasAsked = false;  // whether the list was requested again after a coupon had expired
};

}  // namespace game
