/*
 * Fills in the price and pictures that shop products share. Prices come from PaymentManager by
 * ProductCode, and a product the store hasn't reported yet is queued there; picture names come
 * from PackageImages, and two static helpers cut up texts.
 */
#include "platform/shop/ShopPrice.h"

#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/loading/Parser.h"
#include "platform/shop/PaymentManager.h"
#include "platform/web/HttpImageDownloadManager.h"

namespace game {

std::string ShopProduct::GetImageName(std::size_t index) const {
    return index < PackageImages.size() ? PackageImages[index] : "";
}

bool ShopProduct::TakePrice() {
    // Test mode succeeds without the store and leaves Currency and CurrencySymbol as they were.
    if (PaymentManager::CurrentPurchaseMode() == PurchaseMode::QAMode) {
        CurrentPrice = BaseKorPrice;
        return true;
    }
    const PaymentProductInfo* const known = PaymentManager::GetByProductCode(ProductCode);
    if (!known || !known->IsRegist) return false;
    CurrentPrice = known->Price;
    CurrencySymbol = known->CurrencySymbol;
    Currency = known->Currency;
    return true;
}
void ShopProduct::TakePriceOrAsk() {
    // Products paid with coins are not queued, since they need no store price.
    if (!TakePrice() && !IsUseCoin) PaymentManager::AddPendingProductCode(ProductCode);
}

void ShopProduct::TakeImages(const std::string& shopUrl) {
    ShopImageUrl = shopUrl;
    // The folder is the last part but one: "shop/kr/img" gives "kr".
    if (const auto folders = Split(shopUrl, '/'); folders.size() > 1) ConturyFolderName = folders[folders.size() - 2];
    for (const std::string& image : PackageImages) {
        if (image.empty()) continue;
        HttpImageDownloadManager::Instance().PreShopImageDownloadWithSave(ShopImageUrl, image, ConturyFolderName);
    }
}

std::vector<std::string> ShopProduct::SplitTexts(std::string_view texts) {
    const auto parts = Split(texts, ';');
    return {parts.begin(), parts.end()};
}
std::vector<ObjID> ShopProduct::ReadRewards(std::string_view text) {
    std::vector<ObjID> rewards;
    // Empty text means no rewards and is not logged as an error.
    if (!text.empty() && !Parser::GetColumn(text, rewards, "EnumCategory"))
        QDebug::LogError("Pacakage Item List Paser Fail: {0}", text);
    return rewards;
}

}  // namespace game
