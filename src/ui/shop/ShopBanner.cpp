/*
 * Draws the advertising rows of the shop from a banner's id, looking up its details at each
 * update. PurchaseGuideRow extends BannerRow with two numbers of the player and buttons that copy
 * them, so its overrides call the base versions first.
 */
#include "ui/shop/ShopBanner.h"

#include "data/shown/LocalizedText.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/WebPicture.h"
#include "ui/shop/PlayerNumbers.h"
#include "world/sound/SoundManager.h"

namespace game {

void BannerRow::OnUpdatedBlock(const ShopBanner& banner) {
    const UserEventBannerInfo* const info = PaymentManager::GetPurchaseBannerByBannerID(banner.id);
    // An id that is no longer known leaves the row as it was.
    if (!info) return;
    Label_Purchase->text = Util::Text(info->Shortcuts_TextKey);
    Util::SetTexture(Texture_Image, info->BannerInfo.m_nShopEventBannerImageURL, Group_Loading);
}

void PurchaseGuideRow::OnInitialized() {
    BannerRow::OnInitialized();
    // Both buttons share this helper; they differ only in the function called after the click
    // sound.
    const auto copy = [this](Button& button, void (*call)()) {
        button.onClick.add({*this, [call] {
                                SoundManager::Play_SFX(kClickSound);
                                call();
                            }});
    };
    copy(*Button_CopyUserKey, &PlayerNumbers::CopyMember);
    copy(*Button_CopyUserID, &PlayerNumbers::CopyCommander);
}
void PurchaseGuideRow::OnUpdatedBlock(const ShopBanner& banner) {
    BannerRow::OnUpdatedBlock(banner);
    Label_CopyUserKey->text = PlayerNumbers::MemberText();
    Label_CopyUserID->text = PlayerNumbers::CommanderText();
}

}  // namespace game
