// Methods of the web application server's records.
#include "core/text/Text.h"
#include "core/time/RealTimer.h"
#include "platform/shop/records/Players.h"

namespace game {

std::string PackageLocalizationEx::MailSubTitle() const {
    const auto parts = Split(Mail_Title, ';');
    // The subtitle is the second part: "Sale;Today" gives "Today", and a title without ';' gives
    // an empty string.
    return parts.size() > 1 ? std::string(parts[1]) : "";
}

void ShopTabInfoEx::Build() {
    _groups = ParseKinds(GROUP_CODE, ',');
    // Emptied before the early return, so that building again leaves no icons from an earlier run.
    _pictograms.clear();
    if (PICTOGRAM_ICON.empty()) return;
    for (const std::string_view name : Split(PICTOGRAM_ICON, ',')) _pictograms.emplace_back(name);
}

void ProductGuideInfoEx::Build() {
    listProductKind.clear();
    for (const int kind : ParseKinds(ProductKinds, ',')) listProductKind.push_back(kind);
    listNotiText.clear();
    // Empty parts are dropped, so "a;;b" gives two texts.
    for (const std::string_view text : Split(NotiText, ';'))
        if (!text.empty()) listNotiText.emplace_back(text);
}

int ExServerListGet::GetServerMaturity(DateTime time) const {
    // Counting starts at midnight of the opening day, so the number changes at midnight and not at
    // the opening hour: a server opened at 18:00 is 1 day old at 02:00, after 8 hours.
    const auto opening = std::chrono::floor<std::chrono::days>(DateTime(std::chrono::seconds(Birthday)));
    return static_cast<int>(std::chrono::duration_cast<std::chrono::days>(time - opening).count());
}

bool UserHashCode::operator==(const UserHashCode& other) const {
    return EventListHashCode == other.EventListHashCode && MonthlyListHashCode == other.MonthlyListHashCode &&
           BannerListHashCode == other.BannerListHashCode && HeroInfoListHashCode == other.HeroInfoListHashCode;
}
void CachedUserInfo::Set(const UserPurchaseHistory& history, BackgroundLoadingResponse productList,
                         const UserHashCode& hashCode) {
    CastleLevel = history.CastleLevel;
    UserLevel = history.UserLevel;
    PayingLevel = history.PayingLevel;
    VipLevel = history.VipLevel;
    // Flash sales are kept as counts, the form in which Fits compares them.
    UserFlashSaleInfoCount = static_cast<int>(history.UserFlashSaleInfos.size());
    UserKPIFlashSaleInfoCount = static_cast<int>(history.UserKPIFlashSaleInfos.size());
    ServerMaturity = history.ServerInfo.GetServerMaturity(RealTimer::UtcNow());
    CurCoin = history.CurCoin;
    ProductList = std::move(productList);
    HashCode = hashCode;
}
bool CachedUserInfo::Fits(const UserPurchaseHistory& history) const {
    // Maturity is worked out afresh, so the cached list stops fitting when the UTC day changes,
    // even if nothing else has. UserLevel and HashCode take no part.
    return CastleLevel == history.CastleLevel && PayingLevel == history.PayingLevel && VipLevel == history.VipLevel &&
           UserFlashSaleInfoCount == static_cast<int>(history.UserFlashSaleInfos.size()) &&
           UserKPIFlashSaleInfoCount == static_cast<int>(history.UserKPIFlashSaleInfos.size()) &&
           ServerMaturity == history.ServerInfo.GetServerMaturity(RealTimer::UtcNow()) && CurCoin == history.CurCoin;
}

}  // namespace game
