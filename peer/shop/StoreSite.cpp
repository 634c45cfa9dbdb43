/*
 * Answers the JSON calls that a phone's store plugin makes. Answer takes the method from the end
 * of the request's target, reads positional arguments from the body, and replies with an object
 * under "data" or, for a refusal, under "error". Purchases go into the shared Payments, from which
 * a later RestoreItems lists the keys not yet given. The Faults passed in can change the outcome
 * of purchases and restores.
 */
#include "peer/shop/StoreSite.h"

#include "core/text/Json.h"
#include "core/text/Text.h"
#include "peer/shop/Goods.h"

namespace peer {
using game::Json;

const std::vector<Faults::Kind> StoreSite::kFaults = {
    {"store-error", "a purchase that isn't paid, with the store's error VALUE"},
    {"store-silent", "a purchase that is paid, with the store's error VALUE all the same"},
    {"store-promotion", "what waits in the store, with a product of its promotions"},
};

static Json::Object Refusal(int code) {
    return {{"error", Json::Object{{"error_code", code}, {"error_message", "the store refuses"}}}};
}
static Json::Object Inventory(std::string_view codes) {
    Json::Object data;
    int count = 0;
    for (const std::string_view code : game::Split(codes, ',')) {
        const Product* const product = FindProduct(code);
        // Skipped before count is raised, so that the item numbers have no gaps: if the second of
        // three codes is unknown, the answer holds item0, item1 and a count of 2.
        if (!product || product->price.empty()) continue;
        data.emplace_back("item" + std::to_string(count++), Json::Object{{"title", product->title},
                                                                         {"product_id", code},
                                                                         {"price", product->price},
                                                                         {"currency", "USD"},
                                                                         {"display_price", product->price}});
    }
    data.emplace_back("count", count);
    return data;
}

WebServer::Answer StoreSite::Answer(const WebServer::Request& request, Faults& faults) {
    const auto asked = Json::Parse(request.body);
    if (!asked) return {400};
    // Without a slash, rfind gives npos, npos + 1 wraps to 0, and the whole target is the method.
    const std::string method = request.target.substr(request.target.rfind('/') + 1);
    const auto argument = [&](std::size_t i) { return asked->At("arguments").At(i).As<std::string>(); };
    const auto write = [](Json::Object answer) { return WebServer::Answer{200, Json(std::move(answer)).Write()}; };
    Json::Object data;
    if (method == "QueryInventoryItemInfo") {
        data = Inventory(argument(1));
    } else if (method == "RestoreItems") {
        std::string keys;
        for (const std::string& key : m_payments.NotGiven()) keys.append(keys.empty() ? "" : ",").append(key);
        data = {{"restore_keys", keys}};
        if (faults.Take("store-promotion")) {
            const Json::Object gift = {{"purchase_type", "GOOGLE_PROMOTION"}, {"product_id", kGoods[0].code}};
            data.emplace_back("external_purchase", Json::Array{gift});
        }
    } else if (method == "BuyItem" || method == "BuyItemWithExternalPurchase") {
        // Taken before Pay, so this refusal leaves no payment behind. The store-silent fault below
        // comes after Pay, so there the payment stands although the plugin reads an error.
        if (const auto error = faults.Take("store-error")) return write(Refusal(*error));
        const auto payload = Json::Parse(argument(method == "BuyItem" ? 3 : 1));
        // A payload that doesn't parse doesn't stop the purchase, which is then booked for user 0.
        const std::int64_t userID = payload ? payload->At("userid").As<std::int64_t>() : 0;
        if (!FindProduct(argument(0))) return write(Refusal(4));
        data = {{"payment_key", m_payments.Pay(userID, argument(0))}};
        if (const auto error = faults.Take("store-silent")) return write(Refusal(*error));
    }
    // A method that no branch knows ends here as well, with empty data and status 200.
    return write({{"data", data}});
}

}  // namespace peer
