// Sells the pass of a challenge, and shows its main rewards.
//     Open<GUI_PassUnlockPopup>({.EventID = event, .BannerDescTextKey = …, .MainRewardObjs = {…}});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/shop/MainRewardRow.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_PassUnlockPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID EventID;
        std::string BannerDescTextKey;
        std::vector<ObjID> MainRewardObjs;  // with their amounts; equal ones are added up
    };

    Bound<Label> m_lblDesc{"m_lblDesc"}, m_lblRemainedTime{"m_lblRemainedTime"};
    Bound<UISheet> m_SheetAllItem{"m_SheetAllItem"};
    Bound<UIButtonEx> m_btnUseGem{"m_btnUseGem"}, m_BtnDetail{"m_BtnDetail"};
    Bound<Label> m_lblPay{"m_btnUseGem/m_lblPay"};
    Bound<TextureWidget> m_TextureMain{"m_TextureMain"};
    Bound<SceneObject> _go_Group_Loading{"_go_Group_Loading"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void ShowPrice();
    void ShowTime();
    void OnClickBuy();
    void OnClickDetail();

    PARAM m_param;
};

}  // namespace game
