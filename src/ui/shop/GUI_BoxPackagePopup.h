// Lists what a box holds: of a product, before it is bought, or of what the player has got.
//     Open<GUI_BoxPackagePopup>({.title = name, .contents = {{.items = package->m_RewardItemList}}});
// What a product costs, and buys at a tap, comes with `offer`; see Util::ShowPackageDetail.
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
        bool isUnpacked = true;  // the food of all boxes together; else the boxes as they are
    };
    struct Offer {  // can be bought here
        ProductType type{};
        int PackageKind = 0;
        PurchaseDetails details = {};
        bool PurchaseAble = true;
        std::function<void()> onPurchase = {};  // after the button to buy it
    };
    struct PARAM {
        std::string title = {};        // empty: as in the template
        std::string description = {};  // of what isn't offered; an offer has its own
        std::vector<Part> contents = {};
        std::optional<Offer> offer = {};
        std::function<void()> onClosed = {};  // also when another list takes the place of this one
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
