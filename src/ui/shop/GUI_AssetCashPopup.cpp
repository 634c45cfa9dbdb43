/*
 * Shows a price on a button and runs the caller's `pay` if the player can afford it. ShowAll draws
 * from m_param, and again when resource points or payment data change. A tap leads to OnClickExec,
 * which checks the balance once more.
 */
#include "ui/shop/GUI_AssetCashPopup.h"

#include "core/Enums.h"
#include "data/shown/ContentLook.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/PaymentManager.h"

namespace game {

void GUI_AssetCashPopup::OnBuilt() {
    using Me = GUI_AssetCashPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_PAYMENT});
    BindControlEvent(m_btnResult, &Me::OnClickExec);
}
void GUI_AssetCashPopup::ShowAll() {
    SetCaption(m_param.title);
    m_lblContent->text = m_param.message;
    m_lblResult->text = m_param.buttonTitle;
    Util::SetIcon(m_sprIcon, m_param.price);
    ShowCost(m_lblCost, m_param.price.Value1(), IsEnough());
}

// Categories other than Gem and Resource count as affordable, so for them `pay` is called whatever
// the player owns.
bool GUI_AssetCashPopup::IsEnough() const {
    const ObjID& price = m_param.price;
    if (price.Category() == EnumCategory::Gem) return PaymentManager::CurCoin() >= price.Value1();
    if (price.Category() != EnumCategory::Resource) return true;
    return User::ResourcePointContainer().IsEnough(static_cast<EnumResourcePoint>(price.KIND()), price.Value1());
}

void GUI_AssetCashPopup::OnClickExec() {
    // Copied so that the call after Close doesn't depend on m_param.
    const auto pay = m_param.pay;
    Close();
    if (IsEnough() && pay) pay();
}

static const Named<GUI_AssetCashPopup> s_named;

}  // namespace game
