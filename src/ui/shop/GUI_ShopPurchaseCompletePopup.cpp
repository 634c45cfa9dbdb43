/*
 * Lists the rewards of the mails that purchases have brought and takes them with one request. Only
 * mail IDs are kept; the mails are looked up in the user's container at each use, so drawing, the
 * request and the check for rewards already taken see its current state. IDs and the note of a
 * money purchase gather while the popup is open, and closing resets both.
 */
#include "ui/shop/GUI_ShopPurchaseCompletePopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/mail/MailContainer.h"
#include "net/proto/GS_MAIL.h"
#include "platform/login/AuthInfo.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Mail.h"
#include "ui/items/ListedContent.h"
#include "ui/main/ResourceEffectManager.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_ShopPurchaseCompletePopup::OnBuilt() {
    using Me = GUI_ShopPurchaseCompletePopup;
    TakeParam(m_param, &Me::AddMails);
    Draws(&Me::ShowRewards);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskForMails);
    RefreshOn({ID::DATA_BASE_INFO_MAIL}, &Me::CloseIfTaken);
    m_closeButtons = {Button_Close};
    BindControlEvent(Button_Receive, &Me::OnClickReceive);
    ReceiveGameEvent(ID::UI_MAIL_REWARD_RECEIVE, &Me::OnReceived);
    Label_Title->text = Util::Text("COMMON_UI_SHOP_GET_GOODS_IMMEDIATELY_TITLE");
    Label_PurchaseNotice->text = Util::Text("COMMON_UI_SHOP_GET_GOODS_IMMEDIATELY_NOTICE");
    Label_Receive->text = Util::Text("COMMON_UI_SHOP_GET_GOODS_IMMEDIATELY_BUTTON");
}

// The product type decides which shop counts. A product not found in that shop is taken as not
// paid with money, so it brings no advice to guests.
static bool IsPaidWithMoney(const GUI_ShopPurchaseCompletePopup::PARAM& bought) {
    const auto package = PaymentManager::PackageShop().GetbyProductCode(bought.szProductID);
    const auto monthly = PaymentManager::MonthlyShop().GetbyProductCode(bought.szProductID);
    return bought.nProductType == ProductType::MONTHLY ? monthly && !monthly->IsUseCoin
                                                       : package && !package->IsUseCoin;
}
// Each new parameter adds to what is there: after a purchase with mail 7 and one with mail 9, both
// are listed. One purchase with money among them is enough to keep the flag set.
void GUI_ShopPurchaseCompletePopup::AddMails() {
    m_mailIDs.insert(m_mailIDs.end(), m_param.MailIDs.begin(), m_param.MailIDs.end());
    m_isPaidWithMoney |= IsPaidWithMoney(m_param);
}
void GUI_ShopPurchaseCompletePopup::ShowRewards() {
    std::vector<ListedContent> rows = ListUnpacked(Rewards());
    for (ListedContent& row : rows) row.explainsLikelihoods = false;  // it has been bought already
    sheet_List->SetItems<ListedContentBlock>(std::move(rows));
}

std::vector<Ptr<const MailObj>> GUI_ShopPurchaseCompletePopup::Mails() const {
    std::vector<Ptr<const MailObj>> mails;
    // An ID whose mail isn't in the container is skipped, so the result may be shorter than
    // m_mailIDs, or empty.
    for (const std::int64_t id : m_mailIDs) {
        if (const auto mail = User::MailContainer().GetData(static_cast<std::uint64_t>(id))) mails.push_back(mail);
    }
    return mails;
}
std::vector<ObjID> GUI_ShopPurchaseCompletePopup::Rewards() const {
    std::vector<ObjID> rewards;
    for (const auto& mail : Mails()) rewards.insert(rewards.end(), mail->MailRewards.begin(), mail->MailRewards.end());
    return rewards;
}

// The player may have taken these rewards already, and only the answer was lost with the connection.
void GUI_ShopPurchaseCompletePopup::AskForMails() {
    constexpr int kNewest = 10;
    SendHandle::SendGS_MAIL_INFO_REQ(0, EnumMailCategory::Alarm, kNewest);
}
void GUI_ShopPurchaseCompletePopup::CloseIfTaken() {
    const auto mails = Mails();
    // The check for an empty list matters, as none_of is true for no elements and the popup would
    // close while none of its mails are loaded. With two mails, one still to be taken keeps it
    // open.
    if (!mails.empty() && std::ranges::none_of(mails, [](const auto& mail) { return mail->CanReceive(); })) Close();
}
void GUI_ShopPurchaseCompletePopup::OnClickReceive() {
    std::vector<std::int64_t> ids;
    // Mails already taken are left out, so the request names only those that can still be
    // received.
    for (const auto& mail : Mails()) {
        if (mail->CanReceive()) ids.push_back(static_cast<std::int64_t>(mail->MyObjID));
    }
    if (ids.empty()) return void(ToastMessage::Show(Util::Text("MAIL_SYSTEM_NO_REWARD_READ")));
    AskOnce<proto::GS_MAIL_RECEIVE_REWARD_ACK>([&] { return SendHandle::SendGS_MAIL_RECEIVE_REWARD_REQ(ids); });
}
// Gems and resources fly to their counters; boxes of them go to the bag.
void GUI_ShopPurchaseCompletePopup::OnReceived() {
    if (!IsOwnAnswer()) return;  // the player has taken another mail's rewards
    const std::vector<ObjID> rewards = Rewards();
    // A row flies only if its content is itself a reward of a mail; a row that exists only because
    // a box was unpacked finds no match. Rows without a block are skipped, since they have no slot
    // to start from.
    for (int i = 0; i < sheet_List->ItemCount(); ++i) {
        const auto* const row = sheet_List->GetSheetBlockHandler<ListedContentBlock>(i);
        const auto& item = *sheet_List->GetItemData<ListedContent>(i);
        if (row && std::ranges::count(rewards, item.content) > 0)
            ResourceEffectManager::AddResourceEffect(row->m_ItemSlot.object(),
                                                     ObjID(item.content.ContentID(), item.count));
    }
    // The flight waits for the new number of gems, if there are any.
    const bool hasGems =
        std::ranges::any_of(rewards, [](const ObjID& reward) { return reward.Category() == EnumCategory::Gem; });
    hasGems ? ResourceEffectManager::SetReserve(&ResourceEffectManager::PlayEffects)
            : ResourceEffectManager::PlayEffects();
    Close();
}

static void AdviseGuest() {
    const auto link = [](const MessageBox::Feedback& answer) {
        if (answer.Yes()) GUIScene::Instance()->OpenDisplay("GUI_AccountManagementPopup");
    };
    MessageBox::Show(Util::Text("SHOP_MESSAGE_GUEST_ACCOUNT"), Util::Text("SHOP_MESSAGE_GUEST_ACCOUNT_DESC"), link,
                     {Util::Text("SHOP_MESSAGE_GUEST_ACCOUNT_LINKED"), Util::Text("SHOP_MESSAGE_GUEST_ACCOUNT_CLOSE")});
}
void GUI_ShopPurchaseCompletePopup::OnClosed(bool) {
    m_mailIDs.clear();
    // The exchange stands first, so the flag is reset for players who aren't guests too. The
    // advice comes on any closing, even when the rewards weren't taken.
    if (std::exchange(m_isPaidWithMoney, false) && Util::IsGUEST()) AdviseGuest();
}

static const Named<GUI_ShopPurchaseCompletePopup> s_named;

}  // namespace game
