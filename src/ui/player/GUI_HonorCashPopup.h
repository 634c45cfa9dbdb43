// The package that brings honor for money. It goes once the player may take all gifts of his guild at once, which is
// what he is offered it for:
//     Open<GUI_GuildJoinNoticePopup>(HonorOffer());
#pragma once
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/shop/PackageContents.h"

namespace game {

class GUI_HonorCashPopup final : public PopupDisplay {
public:
    static void OpenUI(int subGroup);  // of packages; nothing while none of them is sold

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

GUI_GuildJoinNoticePopup::PARAM HonorOffer();  // for money, or for gold

}  // namespace game
