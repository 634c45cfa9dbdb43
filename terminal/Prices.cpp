/*
 * Finds what things cost, from the screen or from the shop itself. PriceOf reads a number out of
 * one button's name, and PriceOn keeps the button's words together with the amount beside it.
 * OffersOfShop doesn't look at the screen but asks PaymentManager.
 */
#include "terminal/Prices.h"

#include <algorithm>
#include <cctype>

#include "core/text/CodePoints.h"
#include "core/text/Number.h"
#include "data/shown/LocalizedText.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "terminal/Names.h"
#include "terminal/Screen.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"

namespace game {

std::optional<std::int64_t> PriceOf(const Thing& button) {
    if (button.price) return button.price;
    if (HasWords(button.name, ToLowerCase(Said("for free")))) return 0;
    const bool isPaid = HasWords(button.name, ToLowerCase(Said("for"))) || button.ownName.ends_with("btn_buy");
    std::string digits;
    // Reads backwards and stops at the first other letter before the number: "Buy for 1,500 gold"
    // passes over " gold", gathers 1500 and ends at the blank. Commas and points are skipped.
    for (std::size_t i = button.name.size(); isPaid && i-- > 0;) {
        const auto letter = static_cast<unsigned char>(button.name[i]);
        if (std::isdigit(letter)) digits.insert(digits.begin(), button.name[i]);
        // "for 2:30" has gathered 30 when the colon comes.
        if (letter == ':' && !digits.empty()) return std::nullopt;  // a clock
        if (!std::isdigit(letter) && !digits.empty() && letter != ',' && letter != '.') break;
    }
    return ParseNumber<std::int64_t>(digits);
}

bool AsksToPay(const Seen& seen) {
    // The front part is looked at only when a window is open.
    return FrontWindow(seen) != 0 && seen.parts.front().title == OneLine(Util::Text("SHOP_GEM_BILLING_CHECK"));
}
std::string PriceOn(const Thing& button, const Seen& seen) {
    if (std::ranges::none_of(button.name, [](unsigned char letter) { return std::isdigit(letter); })) return {};
    std::string price = button.name;
    // An amount such as "10 x Bread" goes before the button's words: "10 x Bread | Buy for 500".
    for (const std::string& text : seen.parts.front().texts) {
        if (std::isdigit(static_cast<unsigned char>(text[0])) && text.find(" x ") != text.npos)
            price = text + " | " + price;
    }
    return price;
}

std::vector<ShopOffer> OffersOfShop() {
    std::vector<ShopOffer> products;
    const auto add = [&](const ShopProduct& product) {
        const int number = product.PackageKind;
        // The first tab that has a product decides its place in the list.
        if (std::ranges::find(products, number, &ShopOffer::number) != products.end())
            return;  // several tabs may have it
        const auto [title, price] = PaymentManager::GetProductTitleAndPrice(number);
        products.push_back({number, title, InOwnWriting(price) + (product.IsUseCoin ? " " + Said("gems") : "")});
    };
    if (!PaymentManager::ReadyStore()) return products;
    for (const auto& tab : PaymentManager::Instance().m_ShopTabInfos) {
        for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroups(tab._groups)) add(*package);
    }
    for (const auto& product : PaymentManager::MonthlyShop().GetList()) {
        // Monthly products are listed only while they can be bought; packages are taken as their
        // groups give them.
        if (product->CanBuy()) add(*product);
    }
    return products;
}

}  // namespace game
