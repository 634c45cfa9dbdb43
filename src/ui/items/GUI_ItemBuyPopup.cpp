/*
 * Sells one item in a layout chosen by m_param.resource: honour items have a count slider, bullets
 * have their own buy button and an advert, and other items are bought in the fixed m_param.count.
 * Begin selects one item, AskForLimits sends a refresh request for the item's type, and ShowAll
 * sets the slider range and fills the controls. Prices come from the tables and gold from the
 * player's resource points, read anew at each use. A buy button sends its request and closes the
 * popup only if the send call returns true.
 */
#include "ui/items/GUI_ItemBuyPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_ITEM_BULLET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Events.h"
#include "requests/Items.h"
#include "requests/Player.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

static constexpr EnumAdvertiseType kAdvert = EnumAdvertiseType::SniperBullet;

void GUI_ItemBuyPopup::OnBuilt() {
    using Me = GUI_ItemBuyPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForLimits);
    // Gold decides both the slider's range and the colour of the bullet price, so the drawing is
    // tied to the resource points.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    count.Bind(this, &Me::ShowPrice);
    advert.Bind(this, &Me::OnClickAdvert);
    BindControlEvent(m_btn_Buy, &Me::OnClickBuy);
    BindControlEvent(m_btn_PointBuy, &Me::OnClickBuyBullets);
    BindControlToOnPlaySfx(m_btn_Buy, Defines::SFX_UI_BUTTON_PURCHASE);
    BindControlToOnPlaySfx(m_btn_PointBuy, Defines::SFX_UI_BUTTON_PURCHASE);
    Every(1s, &Me::ShowAdvertTip);
}

static const ItemRow* RowOf(std::int64_t kind) {
    return COMMON_ITEM_INFO::Instance().GetTABLE(kind);
}
static std::int64_t AmountOf(EnumResourcePoint resource) {
    return User::ResourcePointContainer().GetAmount(resource);
}
static int CountWatched() {
    return User::AdHistoryContainer().GetCompleteRewardCount(kAdvert);
}
// Watching is possible strictly below the limit: with a limit of 5, a count of 4 still allows one
// more and 5 does not.
static bool CanWatch() {
    return CountWatched() < COMMON_ADVERTISE_INFO::AD_SNIPERMODE_LIMIT_CNT;
}
// Gives 0 if the item is unknown or its own row has no price. For bullets, the amount of
// ItemRifleBullet is the key into the bullet table; if that finds no row, the item's own price
// applies.
std::int64_t GUI_ItemBuyPopup::Price() const {
    const ItemRow* const row = RowOf(m_param.itemKind);
    if (!row || row->Consumptions.empty()) return 0;
    // Bullets for better rifles cost more.
    const auto* const bullet =
        IsBullet() ? COMMON_ITEM_BULLET_INFO::Instance().GetTABLE(AmountOf(EnumResourcePoint::ItemRifleBullet))
                   : nullptr;
    const List<ObjID> prices = bullet ? bullet->Consumptions : row->Consumptions;
    return prices.empty() ? 0 : prices.front().Value1();
}

void GUI_ItemBuyPopup::Begin() {
    count.Select(1);
}
void GUI_ItemBuyPopup::AskForLimits() {
    const ItemRow* const row = RowOf(m_param.itemKind);
    if (row) SendHandle::SendGS_USER_DAILYASSET_REFRESH_REQ(static_cast<EnumResourcePoint>(row->Type));
}
void GUI_ItemBuyPopup::ShowAll() {
    // ShowTexts reads the item's row without checking it, so an unknown item must stop here.
    if (!RowOf(m_param.itemKind)) return;
    const std::int64_t gold = AmountOf(EnumResourcePoint::Gold), price = Price();
    // With 1000 gold and a price of 300 the top is 3. With 200 gold the division gives 0, which is
    // raised to 1 to keep the range valid. A price of 0 must not be divided by, so the gold itself
    // becomes the top.
    count.SetRange(1, std::max<std::int64_t>(1, price > 0 ? gold / price : gold));
    ShowTexts();
    (*m_Item_Slot)->Make(ObjID::MakeContentID(EnumCategory::Item, m_param.itemKind));
    Show(m_lbl_Title, !IsHonour());
    Show(m_go_prograssRoot, IsHonour());
    Show(m_btn_Buy, !IsBullet());
    Show(m_btn_PointBuy, IsBullet());
    Show(m_lbl_SniperModeDesc, IsBullet());
    Show(advert.operator->(), IsBullet());
    Show(go_AdToolTip, IsBullet());
    Show(go_AdEffect, IsBullet() && CanWatch());
    if (IsBullet()) ShowBullets();
}
void GUI_ItemBuyPopup::ShowTexts() {
    const std::string name = Util::Text(RowOf(m_param.itemKind)->Name);
    // This depends on the order of the enum: each value from Food to Gold counts as a resource. A
    // resource outside that range that is neither honour nor bullets gets blank titles.
    const bool isResource = m_param.resource >= EnumResourcePoint::Food && m_param.resource <= EnumResourcePoint::Gold;
    const bool isKnown = isResource || IsHonour() || IsBullet();
    const auto* const title =
        IsBullet() ? "COMMON_UI_RESOURCE_CHARGE_BUY_ITEM_DESC" : "COMMON_UI_RESOURCE_CHARGE_BUY_TITLE";
    m_lbl_Title->text = isKnown ? Util::TextFormat(title, name) : "";
    m_lbl_SubTitle->text = isKnown ? Util::TextFormat("COMMON_UI_RESOURCE_CHARGE_BUY_DESC", name) : "";
}
void GUI_ItemBuyPopup::ShowPrice(std::int64_t chosen) {
    m_lbl_SliderCount->text = std::to_string(chosen);
    // Only honour items multiply by the slider: at a price of 50 and a choice of 4 they show 200,
    // while others show 50.
    m_lbl_UseGold->text = Util::WholeAmount(Price() * (IsHonour() ? chosen : 1));
}
// Too little gold only turns the price red. The buy button is left alone, because pressing it then
// leads to the offer of the gold shop.
void GUI_ItemBuyPopup::ShowBullets() {
    const bool isEnough = AmountOf(EnumResourcePoint::Gold) >= Price();
    m_lbl_UsePointGold->text = std::to_string(Price());
    Util::LabelColorTo(m_lbl_UsePointGold, isEnough ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    m_lbl_SniperModeDesc->text = Util::Text("COMMON_UI_BUTTON_SNIPER_BULLET_BUY_ALLIANCE");
    advert.SetUsable(CanWatch());
    m_spr_Ad->grayscale = !CanWatch();
    const int most = COMMON_ADVERTISE_INFO::AD_SNIPERMODE_LIMIT_CNT;
    lbl_btnAd->text = Util::Text("COMMON_UI_ADVERTISING_REWARD_SNIPER") + "\n" + std::to_string(CountWatched()) + "/" +
                      std::to_string(most);
    ShowAdvertTip();
}
void GUI_ItemBuyPopup::ShowAdvertTip() {
    // The timer set in OnBuilt runs for each kind of item, but only bullets have this tip. The
    // text is rebuilt every second to keep the countdown current.
    if (!IsBullet()) return;
    lbl_AdToolTip->text = Util::MakeLabelColorBBCodeText(Util::Text("COMMON_UI_ADVERTISING_SNIPER_FREE_CHARGING"),
                                                         FONT_COLOR::TOOLTIP_ORANGE_1) +
                          "\n" + Util::TextFormat("COMMON_UI_RESET_TIME", Util::DigitalStringRemainTimeToTomorrow());
}

void GUI_ItemBuyPopup::OnClickBuy() {
    // The slider is shown for honour items only, so other purchases must take the count from the
    // caller.
    const std::int64_t wanted = IsHonour() ? count.Count() : m_param.count;
    if (SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, m_param.itemKind), wanted, false)) Close();
}
void GUI_ItemBuyPopup::OnClickBuyBullets() {
    if (AmountOf(EnumResourcePoint::Gold) >= Price()) {
        const ObjID bullets(EnumCategory::Item, m_param.itemKind);
        if (SendHandle::SendGS_INVEN_SNIPER_USE_ITEM_REQ(bullets, m_param.count)) Close();
        return;
    }
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_UI_POPUP_MOVE_GOLD_SHOP"), MessageBox::OkCancel,
                     {*this, [this](const MessageBox::Feedback& answer) {
                          // The answer comes later, when the popup may already have closed, so it
                          // is checked again before the callback is used.
                          if (!answer.Yes() || !IsOpened()) return;
                          if (m_param.cbGoldShop) m_param.cbGoldShop();
                          Close();
                      }});
}
void GUI_ItemBuyPopup::OnClickAdvert() {
    const auto* const row = COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(kAdvert);
    if (!row) return;
    // The limit is checked again at the click, this time with the row's KIND as well, which
    // CountWatched leaves out.
    const int watched =
        User::AdHistoryContainer().GetCompleteRewardCount(kAdvert, static_cast<std::uint64_t>(row->KIND));
    if (watched >= COMMON_ADVERTISE_INFO::AD_SNIPERMODE_LIMIT_CNT) {
        return void(ToastMessage::Show(Util::Text("E_AD_REWARD_ALREADY")));
    }
    // The popup closes right after this call, so the lambda copies the KIND and captures neither
    // the popup nor the row.
    advert.Watch([kind = row->KIND](std::int32_t step) {
        return SendHandle::SendGS_ADVERTISE_ITEM_REWARD_REQ(step, kAdvert, kind, User::UserID());
    });
    Close();
}

static const Named<GUI_ItemBuyPopup> s_named;

}  // namespace game
