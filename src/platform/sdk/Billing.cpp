/*
 * Sends store requests to the billing plugin and turns its JSON answers into typed values. A
 * request wraps the caller's callback in a reader and hands that to Ask with the plugin's method
 * name and the arguments; when the answer arrives, the reader takes out the members it needs and
 * calls the callback with the Result first. The readers run the callback after a failure too, so
 * callers must check the Result. Two kinds of purchase never reach the plugin and are refused on
 * the spot. No purchase or inventory data is kept between calls.
 */
#include "platform/sdk/Billing.h"

#include "core/text/JsonRecord.h"
#include "core/text/Text.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "BillingPlugin";

// Built once, at the first call, and alive until the program ends, so the reference stays valid.
// The numbers must match the enum's order. RestoreItems drops a purchase whose type has no name
// here, so a new enumerator needs an entry too.
const EnumNames& NamesOf(Billing::ExternalPurchase::PurchaseType) {
    static const EnumNames names("PurchaseType", {{"GOOGLE_PROMOTION", 0}, {"GOOGLE_POINT", 1}});
    return names;
}
static std::string Text(const Json& record, std::string_view name) {
    return record.At(name).As<std::string>();
}

// An item without an original price gets its current one: price "4.99" and original "" give "4.99"
// for both. A discount therefore shows as a difference between the two fields.
static Billing::CorvaneInAppItem ReadItem(const Json& item) {
    const std::string price = Text(item, "price"), original = Text(item, "original_price");
    return {.Title = Text(item, "title"),
            .ProductId = Text(item, "product_id"),
            .IconUrl = Text(item, "product_icon_url"),
            .Price = price,
            .OriginalPrice = original.empty() ? price : original,
            .Currency = Text(item, "currency"),
            .Currency_symbol = Text(item, "currency_symbol"),
            .DisplayPrice = Text(item, "display_price"),
            .Description = Text(item, "description")};
}
// The trial flag arrives as a number, and anything but 0 counts as true. The times need 64 bits,
// because a 32-bit count of milliseconds overflows after about 25 days. BillingType keeps whatever
// number came, even one that Market doesn't name. RawData is the parsed record written out again,
// including members not read here.
static Billing::SubscriptionInfo ReadSubscription(const Json& info) {
    return {.BillingType = static_cast<Market>(info.At("billing_type").As<int>()),
            .Paymentkey = Text(info, "payment_key"),
            .OriginalPaymentkey = Text(info, "original_payment_key"),
            .ProductId = Text(info, "product_id"),
            .IsTrial = info.At("is_trial").As<int>() != 0,
            .PurchaseTimeMs = info.At("purchase_time_ms").As<std::int64_t>(),
            .ExpiresTimeMs = info.At("expires_time_ms").As<std::int64_t>(),
            .RawData = info.Write()};
}
// The keys come as one text: "k1,k2" gives {"k1", "k2"}. The early return makes an empty text mean
// no keys, whatever Split would return for it. The result owns its strings, since the local text
// is gone after the return.
static std::vector<std::string> ReadKeys(const BaseResult& answer) {
    const std::string keys = answer.Member("restore_keys").As<std::string>();
    if (keys.empty()) return {};
    const auto parts = Split(keys, ',');
    return {parts.begin(), parts.end()};
}
// The callback moves into the reader, which keeps it alive until the answer arrives.
static CorvaneDelegate ForKey(Billing::OnKey callback) {
    return [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.Member("payment_key").As<std::string>());
    };
}
static CorvaneDelegate ForKeys(Billing::OnKeys callback) {
    return [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, ReadKeys(answer));
    };
}

void Billing::Init(Callback<> callback) {
    Ask(kPlugin, "Init", ForResult(std::move(callback)));
}
// Uses the same plugin method as the overload above, with one more argument. Without a country
// code that argument is left out, not sent as an empty text.
void Billing::Init(std::string_view countryCode, Callback<> callback) {
    Ask(kPlugin, "Init", ForResult(std::move(callback)), countryCode);
}

void Billing::QueryInventory(bool isSubscription, const std::vector<std::string>& productIds,
                             Callback<const std::vector<CorvaneInAppItem>&> callback) {
    // The answer holds "count" and then members numbered from 0: a count of 2 reads "item0" and
    // "item1", and a count of 0 gives an empty list. The list lives only during the callback,
    // which must copy what it wants to keep.
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        std::vector<CorvaneInAppItem> items;
        const int count = answer.Member("count").As<int>();
        for (int i = 0; i < count; ++i) items.push_back(ReadItem(answer.Data.At("item" + std::to_string(i))));
        callback(answer.CorvaneResult, items);
    };
    std::string all;
    // The ids {"a", "b"} are sent as "a,b", so an id must not contain a comma itself.
    for (const std::string& id : productIds) all.append(all.empty() ? "" : ",").append(id);
    Ask(kPlugin, "QueryInventoryItemInfo", read, isSubscription, all);
}

void Billing::BuyItem(const Item& item, OnKey callback) {
    using engine::PluginValue;
    // A missing payload is sent as a default PluginValue, which keeps it apart from a payload that
    // is present but empty.
    const PluginValue payload = item.developerPayload ? PluginValue(*item.developerPayload) : PluginValue();
    Ask(kPlugin, "BuyItem", ForKey(std::move(callback)), item.productId, item.productPrice, item.productName, payload,
        item.isSubscription);
}
void Billing::BuyItemWithExternalPurchase(std::string_view productId, std::string_view developerPayload,
                                          OnKey callback) {
    Ask(kPlugin, "BuyItemWithExternalPurchase", ForKey(std::move(callback)), productId, developerPayload);
}
// The callback runs before this method returns, unlike one that waits for a store window. The
// caller's state must be ready before the call.
void Billing::BuyItemWithFBGameRoom(std::string_view, std::string_view, std::string_view, OnKey callback) {
    ForKey(std::move(callback))(NotSupported());
}
void Billing::RequestPaymentKey(std::string_view, std::string_view, std::string_view, std::string_view,
                                Callback<const std::optional<PaymentInfo>&> callback) {
    callback(NotSupported().CorvaneResult, std::nullopt);
}

void Billing::RestoreItems(Callback<const std::vector<std::string>&, const std::vector<ExternalPurchase>&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        using PurchaseType = ExternalPurchase::PurchaseType;
        std::vector<ExternalPurchase> purchases;
        for (const Json& each : answer.Items("external_purchase")) {
            // The type starts as GOOGLE_PROMOTION, which has a name, so the name test alone would
            // let an entry without a type pass as a promotion. The test for null comes first for
            // that reason. A number such as 2 is dropped by the name test.
            PurchaseType type{};
            const bool isKnown = !each.At("purchase_type").IsNull() && ReadJson(each.At("purchase_type"), type) &&
                                 !EnumName(type).empty();
            if (isKnown) purchases.push_back({type, Text(each, "product_id"), Text(each, "item_type"), each.Write()});
        }
        // The keys are read separately, so a dropped external purchase removes none of them.
        callback(answer.CorvaneResult, ReadKeys(answer), purchases);
    };
    Ask(kPlugin, "RestoreItems", read);
}
void Billing::RestoreItemsWithHistory(OnKeys callback) {
    Ask(kPlugin, "RestoreItemsWithHistory", ForKeys(std::move(callback)));
}
void Billing::RestoreSubscriptionItems(OnKeys callback) {
    Ask(kPlugin, "RestoreSubscriptionItems", ForKeys(std::move(callback)));
}
void Billing::RequestSubscriptions(Callback<const std::vector<SubscriptionInfo>&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        std::vector<SubscriptionInfo> infos;
        // Unlike in RestoreItems, no record is filtered out: each one in the array gives one
        // SubscriptionInfo.
        for (const Json& info : answer.Items("subscriptions")) infos.push_back(ReadSubscription(info));
        callback(answer.CorvaneResult, infos);
    };
    Ask(kPlugin, "RequestSubscriptions", read);
}

}  // namespace game::Corvane
