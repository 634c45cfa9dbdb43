// Asks how many of a package the player wants, and buys them for gems.
//     Open<GUI_ItemPurchasePopup>({.PackageKind = kind});
#pragma once
#include "platform/shop/PaymentManager.h"
#include "ui/controls/CountSelector.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemPurchasePopup final : public PopupDisplay {
public:
    struct PARAM {
        int PackageKind = 0;
        // Passed on to the price calculation and the purchase through Details, which overwrites
        // the count in its own copy.
        PurchaseDetails details;  // the popup sets PurchaseCount
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_Info1{"m_lbl_Info1"}, m_lbl_Info2{"m_lbl_Info2"};
    Bound<Label> m_lbl_Info3{"m_lbl_Info3"}, m_lbl_Count{"m_lbl_Count"};
    CountSelector count{{.slider = "m_ProgressBar",
                         .minus = "m_btn_Min",
                         .plus = "m_btn_Plus",
                         .input = "m_input_Count",
                         .stepsClick = false,
                         .clearedIsLeast = true}};
    Bound<UIButtonEx> m_btn_Use{"m_btn_Use"};
    Bound<Label> m_lbl_Used{"m_btn_Use/m_lbl_Used"}, m_lbl_Purchase{"m_btn_Use/m_lbl_Purchase"};

protected:
    void OnBuilt() override;

private:
    // Null when the catalogue has no such package. Callers test for that, because a change of the
    // catalogue can remove it while the popup is open.
    Ptr<PackageShopData> Package() const { return PaymentManager::PackageShop().GetbyKind(m_param.PackageKind); }
    // Handed to NeedParam in OnBuilt. It starts the choice at 1, the lower end of the range that
    // ShowAll sets.
    void Begin() { count.Select(1); }
    void ShowAll();
    void ShowCount(std::int64_t chosen);
    // The way out when the package is gone or can't be bought: it has PaymentManager update the
    // shop before it closes.
    void CloseOutdated();
    PurchaseDetails Details() const;  // with the chosen count
    void OnClickBuy();
    void Buy();

    PARAM m_param;
};

}  // namespace game
