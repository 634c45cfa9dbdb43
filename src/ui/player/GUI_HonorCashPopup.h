// Sells the package that brings honor for money. It is offered to players who can't yet take all gifts of their guild
// at once, and closes once they can:
//     Open<GUI_GuildJoinNoticePopup>(HonorOffer());
#pragma once
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/shop/PackageContents.h"

namespace game {

class GUI_HonorCashPopup final : public PopupDisplay {
public:
    static void OpenUI(int subGroup);  // subGroup: of packages; does nothing while none of them is sold

    Bound<Label> lblPackageTitle{"lblPackageTitle"}, lblPackageContent{"lblPackageContent"};
    Bound<TextureWidget> texProductMainObject{"texProductMainObject"};
    Bound<StaticItemList> items{"items"};
    Bound<UIButtonEx> btnBuy{"btnBuy"}, btn_Exit{"btn_Exit"};
    Bound<Label> lblPriceDefault{"btnBuy/lblPriceDefault"};

protected:
    void OnBuilt() override;

private:
    void ShowProduct();
};

GUI_GuildJoinNoticePopup::PARAM HonorOffer();  // offers honor for money or for gold

}  // namespace game
