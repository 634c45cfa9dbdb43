/*
 * Answers the web requests of the shop. A GET for a portrait is dealt with first; for everything
 * else the last part of the path names the call, and the body is read as JSON or MessagePack. Each
 * call fills its own response and passes it to one closing step, which adds the player's coins and
 * puts in a fault if one is set. The goods come from a fixed list, so the portraits are the only
 * thing that requests change here, and a mutex guards them.
 */
#include "ShopSite.h"

#include "Goods.h"
#include "core/text/Base64.h"
#include "platform/shop/records/Catalogue.h"
#include "platform/shop/records/Portraits.h"
#include "platform/shop/records/PurchaseChecks.h"

namespace peer {
using game::ErrorCode;
using game::Json;

// Answer asks for faults by these names, so a name changed here has to be changed there too.
const std::vector<Faults::Kind> ShopSite::kFaults = {
    {"shop-result", "an answer about the shop, with the ResultCode VALUE"},
    {"shop-text", "an answer about the shop that can't be read"},
    {"shop-status", "a purchase, with the reason VALUE"},
};

// A client that sends this value back gets no list, so it has to change whenever the goods do.
static constexpr std::string_view kCatalogue = "1";  // the list of goods never changes

static std::vector<game::MarketProductInfo> SoldInStore() {
    std::vector<game::MarketProductInfo> products;
    for (const Product& product : kGoods)
        products.push_back({product.kind, std::string(product.code), false, product.coins > 0});
    return products;
}
static void Offer(game::BackgroundLoadingResponse& shop) {
    for (const auto& product : SoldInStore()) shop.Info3.push_back(product);
    for (const Product& product : kGoods) {
        const std::string title(product.title);
        // Goods of group 0 are the monthly ones. They go into a list of their own and, by the
        // continue, get neither a package nor a tab; Info3 holds them along with all others.
        if (product.group == 0) {
            game::UserMonthlyInfo monthly;
            monthly.Info1.MONTHLY_KIND = product.kind;
            monthly.Info1.PRODUCT_TITLE = title;
            monthly.ProductId = product.code;
            shop.MonthlyInfo.push_back(monthly);
            continue;
        }
        game::ServerShopPackageInfoEx package;
        package.CASHPACK_KIND = product.kind;
        package.GROUP_CODE = product.group;
        package.NECESSARY_COIN = product.coins;
        package.VC_GOLD = product.gold;
        package.strRewardItems = "(Gem:" + std::to_string(product.gold) + ")";
        shop.Info1.push_back(package);
        shop.Info2.push_back({.PackageKind = product.kind, .Package_Title = title});
        const std::string group = std::to_string(product.group);
        // The first product of a group creates its tab, and later ones find it there, so ten
        // products in two groups make two tabs.
        if (std::ranges::find(shop.ShopTabInfos, group, &game::ShopTabInfoEx::GROUP_CODE) == shop.ShopTabInfos.end())
            shop.ShopTabInfos.push_back({.TAB_KIND = product.group,
                                         .GROUP_CODE = group,
                                         .TabName = product.group == 6000 ? "Gold" : "More gold"});
    }
    shop.ShopTabInfos.push_back({.TAB_KIND = 1, .PRODUCT_TYPE = 1, .TabName = "Every day"});
    shop.ProductListHashCode = kCatalogue;
    shop.UseBson = true;
}

WebServer::Answer ShopSite::Answer(const WebServer::Request& request, Faults& faults) const {
    static constexpr std::string_view kPortraits = "portraits/";
    // Looks for the folder anywhere in the path, since the address given out under BillingType has
    // more in front of it. What is left from there on is the very name under which the upload
    // stored the picture.
    if (const auto at = request.target.find(kPortraits); request.method == "GET" && at != std::string::npos) {
        const std::lock_guard lock(m_mutex);
        const auto portrait = m_portraits.find(request.target.substr(at));
        return portrait == m_portraits.end() ? WebServer::Answer{404} : WebServer::Answer{200, portrait->second};
    }
    // A path ending in "/JsonBackgroundLoading" becomes "BackgroundLoading", so both spellings
    // reach the same branch.
    std::string api = request.target.substr(request.target.rfind('/') + 1);
    if (api.starts_with("Json")) api.erase(0, 4);
    const auto type = request.headers.find("content-type");
    // The header speaks of bson, but the body is read as MessagePack and answered in the same way.
    const bool isPacked = type != request.headers.end() && type->second == "application/bson";
    const auto asked = isPacked ? Json::ParseMessagePack(request.body) : Json::Parse(request.body);
    // A body that can't be read gets the same as the fault "shop-text": status 200 with a text
    // that is no JSON.
    if (!asked || faults.Take("shop-text", api)) return {200, "no answer"};

    // If the body doesn't fit the record, this gives a fresh one with its default values, not one
    // that is half filled.
    const auto read = [&](auto record) { return ReadJson(*asked, record) ? record : decltype(record)(); };
    const std::int64_t player = read(game::WasRequest()).UserID;
    // The fault is put in last, so its ResultCode replaces the one that a branch below has set.
    const auto answer = [&](auto response) {
        response.CurCoin = m_payments.Coins(player);
        if (const auto result = faults.Take("shop-result", api)) response.ResultCode = static_cast<ErrorCode>(*result);
        return WebServer::Answer{200,
                                 isPacked ? ToNumberedJson(response).WriteMessagePack() : ToJson(response).Write()};
    };

    if (api == "BillingType") {
        game::ShopBillingTypeResponse settings;
        settings.CorvaneBillingEnable = settings.MultiPurchaseEnable = settings.UseBson = true;
        settings.PortraitImageUploadFolder = kPortraits;
        // Uses the host that the client has called, so that it fetches the portraits from this
        // same server. Without the header PortraitUrl keeps its default.
        if (const auto host = request.headers.find("host"); host != request.headers.end())
            settings.PortraitUrl = "http://" + host->second + "/shop/" + std::string(kPortraits);
        return answer(settings);
    }
    if (api == "shopPackageInfo") {
        game::ShopPackageInfoResponse products;
        for (const auto& product : SoldInStore()) products.Info.push_back(product);
        return answer(products);
    }
    if (api == "BackgroundLoading") {
        const auto wanted = read(game::BackgroundLoadingRequest());
        game::BackgroundLoadingResponse shop;
        // The client has the list already, so it is told so and gets no goods, unless it insists
        // on a reload.
        if (wanted.ProductListHashCode == kCatalogue && !wanted.ForceReload) {
            shop.ResultCode = ErrorCode::SuccessSameData;
        } else {
            Offer(shop);
        }
        return answer(shop);
    }
    if (api == "CheckPurchasePackage" || api == "CheckPurchaseMonthly") {
        const auto wanted = read(game::CheckPurchasePackageRequest());
        const bool isSold = std::ranges::find(kGoods, wanted.PackageKind, &Product::kind) != std::end(kGoods);
        game::CheckPurchasePackageResponse check;
        check.Status = isSold ? game::PurchaseStatus::Ok : game::PurchaseStatus::ShopPackageInfoNotFound;
        // Comes after the check of the goods, so a fault can refuse something that is sold, or
        // allow something that isn't.
        if (const auto status = faults.Take("shop-status", api))
            check.Status = static_cast<game::PurchaseStatus>(*status);
        check.PackageKind = wanted.PackageKind;
        check.Count = wanted.Count;
        return answer(check);
    }
    if (api == "PortraitImageUpload") {
        const auto portrait = read(game::PortraitImageUploadRequest());
        const auto picture = game::FromBase64(portrait.Image);
        // A name outside the folder is refused because a GET looks up names from "portraits/" on
        // and would not find it. The picture must be decoded before its length is asked for.
        const bool isGood = portrait.FileName.starts_with(kPortraits) && picture && !picture->empty();
        // The reply is made before the lock is taken, so the mutex isn't held while the coins and
        // the faults are asked.
        auto reply = answer(
            game::PortraitImageUploadResonpse{{.ResultCode = isGood ? ErrorCode::Success : ErrorCode::GeneralError}});
        const std::lock_guard lock(m_mutex);
        // A second upload under the same name replaces the first.
        if (isGood) m_portraits[portrait.FileName] = *picture;
        return reply;
    }
    return answer(game::WasResponse());  // to all else there is nothing to say but how many coins he has
}

}  // namespace peer
