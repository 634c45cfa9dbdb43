// The platform's store: prices, purchases, and payments whose goods the player hasn't received yet. Init comes first. A
// purchase returns a payment key, for which the game's server delivers the goods. Values that only a successful call
// returns are empty when the call fails.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumNames.h"
#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

enum class Market;

class Billing {
public:
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;
    using OnKey = Callback<const std::string&>;
    using OnKeys = Callback<const std::vector<std::string>&>;

    struct CorvaneInAppItem {
        std::string Title, ProductId, IconUrl;
        std::string Price, OriginalPrice;  // OriginalPrice: before a discount
        std::string Currency, Currency_symbol, DisplayPrice, Description;
        std::string ToString() const;
    };
    struct ExternalPurchase {  // made in the store itself, by a promotion's code or with the store's points
        enum class PurchaseType { GOOGLE_PROMOTION, GOOGLE_POINT };
        PurchaseType ExternalPurchaseType{};
        std::string ProductID, Itemtype, Raw;
        std::string ToString() const;
    };
    struct SubscriptionInfo {
        Market BillingType{};
        std::string Paymentkey, OriginalPaymentkey, ProductId;
        bool IsTrial = false;
        std::int64_t PurchaseTimeMs = 0, ExpiresTimeMs = 0;
        std::string RawData;
        std::string ToString() const;
    };
    struct PaymentInfo {  // for a payment in the browser
        std::string PaymenKey, PaymentUrl, Signature, RawData;
        std::string ToString() const;
    };

    static void Init(Callback<> callback);
    static void Init(std::string_view countryCode, Callback<> callback);

    static void QueryInventory(bool isSubscription, const std::vector<std::string>& productIds,
                               Callback<const std::vector<CorvaneInAppItem>&> callback);

    struct Item {
        std::string_view productId;
        std::int32_t productPrice = 0;
        std::string_view productName;
        std::optional<std::string> developerPayload = {};  // comes back to the server with the payment
        bool isSubscription = false;
    };
    static void BuyItem(const Item& item, OnKey callback);
    static void BuyItemWithExternalPurchase(std::string_view productId, std::string_view developerPayload,
                                            OnKey callback);
    static void BuyItemWithFBGameRoom(std::string_view productId, std::string_view productInfoUrl,
                                      std::string_view developerPayload, OnKey callback);
    static void RequestPaymentKey(std::string_view productId, std::string_view redirectUrl, std::string_view email,
                                  std::string_view developerPayload,
                                  Callback<const std::optional<PaymentInfo>&> callback);

    // Payments whose goods were never delivered.
    static void RestoreItems(Callback<const std::vector<std::string>&, const std::vector<ExternalPurchase>&> callback);
    static void RestoreItemsWithHistory(OnKeys callback);
    static void RestoreSubscriptionItems(OnKeys callback);
    static void RequestSubscriptions(Callback<const std::vector<SubscriptionInfo>&> callback);
};
const EnumNames& NamesOf(Billing::ExternalPurchase::PurchaseType);

}  // namespace game::Corvane
