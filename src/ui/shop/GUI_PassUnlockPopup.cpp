/*
 * Offers a battle pass for sale: the main rewards and the text come from the caller's parameter,
 * the price and the picture from the shop's package, the time left from the event's schedule. The
 * pass is looked up again from the event's KIND whenever it is needed, so the popup holds no pass
 * of its own. Payment data and a changed catalogue redraw the price, and the time is written once
 * a second. A purchase goes through a question, and the popup closes once that is confirmed.
 */
#include "ui/shop/GUI_PassUnlockPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/events/MissionEventManager.h"
#include "model/events/Pass.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/shop/PassTierRow.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"

namespace game {

static Pass PassOf(const ObjID& event) {
    return FindPass(EnumPassCategory::Battle, static_cast<std::int64_t>(event.KIND()));
}

void GUI_PassUnlockPopup::OnBuilt() {
    using Me = GUI_PassUnlockPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_PAYMENT, ID::SHOP_CATALOGUE_CHANGED});
    Every(1s, &Me::ShowTime);
    BindControlEvent(m_btnUseGem, &Me::OnClickBuy);
    BindControlEvent(m_BtnDetail, &Me::OnClickDetail);
    UnbindControlToOnPlaySfx(*m_BtnDetail);
}

void GUI_PassUnlockPopup::ShowAll() {
    std::vector<MainReward> rewards;
    for (const ObjID& reward : m_param.MainRewardObjs) {
        // An amount below 1 counts as 1, so a reward given without one still shows. Equal content
        // is added up: amounts 0 and 5 of one item give one row with 6.
        const std::int64_t count = std::max<std::int64_t>(ObjIDAnalyzer::GetPropertyValue(reward), 1);
        const auto same = std::ranges::find(rewards, reward.ContentID(),
                                            [](const MainReward& shown) { return shown.item.ContentID(); });
        if (same == rewards.end()) {
            rewards.push_back({ObjID(reward.ContentID()), count});
        } else {
            same->count += count;
        }
    }
    m_SheetAllItem->SetItems<MainRewardRow>(std::move(rewards));
    m_SheetAllItem->SetViewPosition(0, 0);
    m_lblDesc->text = Util::Text(m_param.BannerDescTextKey);
}
void GUI_PassUnlockPopup::ShowPrice() {
    const auto package = PassOf(m_param.EventID).Package();
    m_lblPay->text = package ? std::to_string(package->NecessaryCoin) : "";
    // Without a package the price is blank, while the colour and the picture stay as they were.
    if (!package) return;
    const bool isEnough = PaymentManager::CurCoin() >= package->NecessaryCoin;
    Util::LabelColorTo(m_lblPay, isEnough ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    Util::TextureFromPackageShopData(m_TextureMain, _go_Group_Loading, *package);
}
void GUI_PassUnlockPopup::ShowTime() {
    const TimeSpan left =
        MissionEventManager::CalcRemainedTime(MissionEventManager::Get_ScheduleObj(m_param.EventID).get());
    // Once no time is left, the label keeps its last text.
    if (left > TimeSpan()) m_lblRemainedTime->text = Util::TimeSpanToDigitalString(left, {.absolutely = true});
}

void GUI_PassUnlockPopup::OnClickBuy() {
    const auto package = PassOf(m_param.EventID).Package();
    // With nothing to sell, the shop is asked to update and the popup closes instead of asking.
    if (!package) {
        PaymentManager::BackgroundUpdateShop();
        return Close();
    }
    Util::AskToBuy(*this, Util::TextFormat("SHOP_GEM_BILLING_CHECK_DESC02", package->GetPackageName()),
                   [this, package] {
                       // The package was captured when the question was asked, so a catalogue that
                       // changes meanwhile can't swap what is bought.
                       PaymentManager::CheckPurchasePackage(package);
                       Close();
                   });
}
void GUI_PassUnlockPopup::OnClickDetail() {
    const Pass pass = PassOf(m_param.EventID);
    const auto package = pass.Package();
    std::vector<ObjID> rewards;
    for (const PassTierState& tier : StatesOf(pass, pass.IsBought()))  // only the tiers that the pass shows
        rewards.insert(rewards.end(), tier.premiumRewards.begin(), tier.premiumRewards.end());
    Open<GUI_ItemListBasicPopup>({.m_ItemIDList = std::move(rewards),
                                  .m_Title = package ? package->GetPackageName() : "",
                                  .m_SubTitle = Util::Text("COMMON_PASS_POPUP_DESC")});
}

static const Named<GUI_PassUnlockPopup> s_named;

}  // namespace game
