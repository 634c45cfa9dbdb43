#include "ui/shop/GUI_AssetCashPopup.h"

#include "core/Enums.h"
#include "data/shown/ContentLook.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/PaymentManager.h"

namespace game {

void GUI_AssetCashPopup::OnBuilt() {
    TakeParam(m_param);
    BindControlEvent(m_btnResult, &GUI_AssetCashPopup::OnClickExec);
    RefreshOn({GameEvent::ID::DATA_BASE_INFO_RESOURCEPOINT}, &GUI_AssetCashPopup::ShowPrice);
    ReceiveGameEvent(GameEvent::ID::DATA_BASE_INFO_PAYMENT, &GUI_AssetCashPopup::ShowPrice);
}
void GUI_AssetCashPopup::OnOpened(const Param&) {
    SetCaption(m_param.title);
    m_lblContent->text = m_param.message;
    m_lblResult->text = m_param.buttonTitle;
    Util::SetIcon(m_sprIcon, m_param.price);
    ShowPrice();
}

bool GUI_AssetCashPopup::IsEnough() const {
    const ObjID& price = m_param.price;
    if (price.Category() == EnumCategory::Gem) return PaymentManager::CurCoin() >= price.Value1();
    if (price.Category() != EnumCategory::Resource) return true;
    return User::ResourcePointContainer().IsEnough(static_cast<EnumResourcePoint>(price.KIND()), price.Value1());
}
void GUI_AssetCashPopup::ShowPrice() {
    ShowCost(m_lblCost, m_param.price.Value1(), IsEnough());
}

void GUI_AssetCashPopup::OnClickExec() {
    const auto pay = m_param.pay;
    Close();
    if (IsEnough() && pay) pay();
}

static const Named<GUI_AssetCashPopup> s_named;

}  // namespace game
