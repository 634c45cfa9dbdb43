// Monthly products, which bring the player something each day, and subscriptions.
//     if (const auto product = PaymentManager::MonthlyShop().GetbyMonthlyKind(kind)) …
// PaymentManager fills it.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "platform/shop/ShopPrice.h"
#include "platform/shop/records/Monthly.h"

namespace game {

struct MonthlyShopData : ShopProduct {
    int PriceType = 0;

    // In the player's language.
    std::string ProductTitle, ProductContents, MailTitle, MailContents, ImageDesc, ProductLabel, ProductRepurchase;
    std::string PriceText, ProductDescMore, How_To_Sell, Red_Ribbon;

    int LimitPurchaseCount = 0, PurchaseCount = 0;
    int VC_Gold = 0;
    bool IsSubscription = false;

    std::vector<int> SaveMonthRewardDays;
    std::vector<std::vector<ObjID>> m_RewardItemList;  // of each day
    std::int64_t StartTime = 0, EndTime = 0;
    int RemainDay = 0;
    int PurchaseCheck = 0;  // 1: the player has it now

    bool CanBuy() const;  // some products can be bought again before they end
    void Set(const UserMonthlyInfo& Info, const std::string& shopUrl);
    PriceTexts GetPrice() const;
    void RefreshPrice();  // takes over the store's current price
};

class MonthlyShopInfo {
public:
    const std::vector<Ptr<MonthlyShopData>>& GetList() const { return m_MonthlyShopDataList; }
    Ptr<MonthlyShopData> GetbyMonthlyKind(std::int64_t kind) const;  // null for what isn't offered
    Ptr<MonthlyShopData> GetbyProductCode(std::string_view productCode) const;
    Ptr<MonthlyShopData> GetExpireSubscription() const;  // the running subscription that ends first; or null

    void Add(const UserMonthlyInfo& Info, const std::string& shopUrl);
    void RemoveKind(int kind);
    void Clear() { m_MonthlyShopDataList.clear(); }
    void MonthlyRefreshPrice();

private:
    std::vector<Ptr<MonthlyShopData>> m_MonthlyShopDataList;
};

}  // namespace game
