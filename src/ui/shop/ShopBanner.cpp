#include "ui/shop/ShopBanner.h"

#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "platform/device/ZQPlugin.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/WebPicture.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

void BannerRow::OnUpdatedBlock(const ShopBanner& banner) {
    const UserEventBannerInfo* const info = PaymentManager::GetPurchaseBannerByBannerID(banner.id);
    if (!info) return;
    Label_Purchase->text = Util::Text(info->Shortcuts_TextKey);
    Util::SetTexture(Texture_Image, info->BannerInfo.m_nShopEventBannerImageURL, Group_Loading);
}

static void Copy(const std::string& text, std::string_view notice) {
    SoundManager::Play_SFX(kClickSound);
    ZQPlugin::CopyStringToClipboard(text);
    ToastMessage::Show(Util::Text(notice));
}
static std::string UserID() {
    return std::to_string(LocalData::UserID);
}
void PurchaseGuideRow::OnInitialized() {
    BannerRow::OnInitialized();
    Button_CopyUserKey->onClick.add(
        {*this, [] { Copy(LocalData::AccountID, "COMMON_OPTION_MEMBERNUM_COPY_MESSAGE"); }});
    Button_CopyUserID->onClick.add({*this, [] { Copy(UserID(), "COMMON_OPTION_COMMANDER_NUM_COPY_MESSAGE"); }});
}
void PurchaseGuideRow::OnUpdatedBlock(const ShopBanner& banner) {
    BannerRow::OnUpdatedBlock(banner);
    Label_CopyUserKey->text = Util::TextFormat("SHOP_AD_BANNER_MEMBER_NUM", LocalData::AccountID.Value());
    Label_CopyUserID->text = Util::TextFormat("SHOP_AD_BANNER_COMMANDER_NUM", UserID());
}

}  // namespace game
