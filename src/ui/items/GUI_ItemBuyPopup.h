// Sells an item for gold: one that refills a resource, any number of those that bring honour points, or bullets for the
// sniper. The player can also get bullets by watching an advert.
//     Open<GUI_ItemBuyPopup>({.resource = EnumResourcePoint::Food, .itemKind = kind});
#pragma once
#include <functional>

#include "core/Enums.h"
#include "ui/controls/AdvertButton.h"
#include "ui/controls/CountSelector.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemBuyPopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumResourcePoint resource = EnumResourcePoint::Food;  // that the item refills
        std::int64_t itemKind = 0;
        int count = 1;                          // how many, where the player can't choose
        std::function<void()> cbGoldShop = {};  // called when the player lacks gold for bullets and wants to buy some
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_SubTitle{"m_lbl_SubTitle"};
    Bound<Label> m_lbl_SniperModeDesc{"m_lbl_SniperModeDesc"};
    BoundGroup<ItemSlot> m_Item_Slot{"m_Item_Slot"};
    Bound<UIButtonEx> m_btn_Buy{"m_btn_Buy"}, m_btn_PointBuy{"m_btn_PointBuy"};
    Bound<Label> m_lbl_UseGold{"m_btn_Buy/m_lbl_UseGold"}, m_lbl_UsePointGold{"m_btn_PointBuy/m_lbl_UsePointGold"};
    Bound<SceneObject> m_go_prograssRoot{"m_go_prograssRoot"};
    Bound<Label> m_lbl_SliderCount{"m_go_prograssRoot/m_lbl_SliderCount"};
    CountSelector count{{.slider = "m_go_prograssRoot/m_prograssBar",
                         .minus = "m_go_prograssRoot/m_btn_Minus",
                         .plus = "m_go_prograssRoot/m_btn_Plus",
                         .input = "m_go_prograssRoot/m_input_Value"}};
    AdvertButton advert{"m_btn_Ad"};
    Bound<Label> lbl_btnAd{"m_btn_Ad/lbl_btnAd"};
    Bound<Sprite> m_spr_Ad{"m_btn_Ad/m_spr_Ad"};
    Bound<SceneObject> go_AdEffect{"go_AdEffect"}, go_AdToolTip{"go_AdToolTip"};
    Bound<Label> lbl_AdToolTip{"go_AdToolTip/lbl_AdToolTip"};

protected:
    void OnBuilt() override;

private:
    void AskForLimits();  // how much may still be bought today
    bool IsHonour() const { return m_param.resource == EnumResourcePoint::VIPPoint; }
    bool IsBullet() const { return m_param.resource == EnumResourcePoint::CommanderRifleBullet; }
    std::int64_t Price() const;  // of one item
    void Begin();
    void ShowAll();
    void ShowTexts();
    void ShowBullets();
    void ShowPrice(std::int64_t chosen);
    void ShowAdvertTip();
    void OnClickBuy();
    void OnClickBuyBullets();
    void OnClickAdvert();

    PARAM m_param;
};

}  // namespace game
