// Lists the contents of a box: of a product before it is bought, or of something that the player has received.
//     Open<GUI_BoxPackagePopup>({.title = name, .contents = {{.items = package->m_RewardItemList}}});
// `offer` adds the price and a button that buys the product; see Util::ShowPackageDetail.
#pragma once
#include "core/ObjID.h"
#include "platform/shop/PaymentManager.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BoxPackagePopup final : public PopupDisplay {
public:
    struct Part {
        std::string title = {};  // "Day 1 to 30"
        std::vector<ObjID> items = {};
        bool isUnpacked = true;  // opens all boxes and adds up equal contents; false: lists the boxes themselves
    };
    struct Offer {  // a product that can be bought here
        ProductType type{};
        int PackageKind = 0;
        PurchaseDetails details = {};
        bool PurchaseAble = true;
        std::function<void()> onPurchase = {};  // called after the player taps the button to buy
    };
    struct PARAM {
        std::string title = {};        // empty: the title in the template
        std::string description = {};  // used without an offer, which has its own
        std::vector<Part> contents = {};
        std::optional<Offer> offer = {};
        std::function<void()> onClosed = {};  // also called when another list replaces this one
    };

    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"};
    Bound<UISheet> sheet_List{"sheet_List"};
    Bound<Label> lbl_Empty{"lbl_Empty"};
    Bound<UIButtonEx> btn_Check{"btn_Check"}, btn_Dimmed{"btn_Dimmed"}, btn_Purchase{"btn_Purchase"};
    Bound<Label> lbl_Price{"btn_Purchase/lbl_Price"};
    Bound<Sprite> spr_Dia{"btn_Purchase/spr_Dia"};
    Bound<SceneObject> obj_SystemInfo{"obj_SystemInfo"};
    Bound<Label> lbl_Info{"obj_SystemInfo/lbl_Info"}, lbl_View{"obj_SystemInfo/btn_View/lbl_View"};
    Bound<Button> btn_View{"obj_SystemInfo/btn_View"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowContents();
    void ShowOffer();
    void OnClickPurchase();
    void OnClickPolicy();

    PARAM m_param;
    std::function<void()> m_onClosed;
};

}  // namespace game
