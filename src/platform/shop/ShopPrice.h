// What packages and monthly products have in common: their price, and their pictures.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/ObjID.h"

namespace game {

enum class PurchaseMode { QAMode, RealMode };  // for testers, without a store; with a store

struct ShopPrice {                         // of one unit
    double CurrentPrice = 0;               // 0 until the store reports it
    std::string Currency, CurrencySymbol;  // "USD", "$"
    bool IsUseCoin = false;                // paid with the game's coins instead
    int NecessaryCoin = 0;
};
struct PriceTexts {  // as the shop shows them; empty: not shown
    std::string strHowToSell, strPrice, strOriginPrice, strRedRibbon;
};

struct ShopProduct : ShopPrice {
    std::string ProductCode;  // the store's name for it
    int PackageKind = 0;
    double BaseKorPrice = 0;  // in test mode
    double OriginPrice = 0;   // before the discount; 0 until the store reports it
    std::vector<int> CouponKinds;
    bool UseCoupon = false;

    // HttpImageDownloadManager finds the pictures by these.
    std::string ShopImageUrl, ConturyFolderName;
    std::vector<std::string> PackageImages;
    std::string EffectKey, ColorCode = "#FFFFFF";
    std::string GetImageName(std::size_t index) const;  // empty beyond the last

protected:
    bool TakePrice();                             // false: the store hasn't reported it yet
    void TakePriceOrAsk();                        // PaymentManager asks the store for several prices at once
    void TakeImages(const std::string& shopUrl);  // also downloads them
    static std::vector<std::string> SplitTexts(std::string_view texts);
    static std::vector<ObjID> ReadRewards(std::string_view text);
};

}  // namespace game
