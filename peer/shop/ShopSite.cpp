/*
 * Answers the web requests of the shop: lists of goods, tabs, offers and banners, checks before a
 * purchase, a coupon code and portraits. Answer takes the last part of the path as the request's
 * name, reads the body as JSON or MessagePack, and replies in the same form with the player's
 * coins. The plain goods are listed first, and then OfferSpecials adds what depends on the time
 * and on the player's own purchases. BeginOf says from when purchases count, so limits and points
 * start from zero when an offer begins anew. The mutex guards only the portraits.
 */
#include "peer/shop/ShopSite.h"

#include <filesystem>

#include "core/system/File.h"
#include "core/text/Base64.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Words.h"
#include "peer/events/Challenges.h"
#include "peer/events/SeasonHall.h"
#include "peer/mail/Mailbox.h"
#include "peer/shop/Goods.h"
#include "platform/shop/records/Catalogue.h"
#include "platform/shop/records/PortraitUpload.h"
#include "platform/shop/records/Promotions.h"
#include "platform/shop/records/PurchaseChecks.h"

namespace peer {
using game::ErrorCode;
using game::Json;

// The names must match those that Answer passes to faults.Take. VALUE is cast there to an
// ErrorCode or a PurchaseStatus.
const std::vector<Faults::Kind> ShopSite::kFaults = {
    {"shop-result", "an answer about the shop, with the ResultCode VALUE"},
    {"shop-text", "an answer about the shop that can't be read"},
    {"shop-status", "a purchase, with the reason VALUE"},
};

// Changes each full hour, when offers may begin anew, and with the player's challenge, which has a pass of its own.
std::string ShopSite::Catalogue(int language, std::int64_t player) const {
    // The client sends this text back as ProductListHashCode, and an equal text spares it the
    // whole list. Whatever else changes the list with time must go in here, too. FindProduct has
    // to know "challenge.pass", as its result is dereferenced at once.
    return std::to_string(language) + ':' + std::to_string(NowMS() / kHourMS) + ':' +
           std::to_string(BeginOf(*FindProduct("challenge.pass"), player));
}

// Products of kind 0 are left out. The sign of coins matters throughout: above 0 it is a price,
// below 0 the number of gems that the product brings, so only the former sets the last flag.
static std::vector<game::MarketProductInfo> SoldInStore(std::span<const Product> goods) {
    std::vector<game::MarketProductInfo> products;
    for (const Product& product : goods)
        if (product.kind != 0) products.push_back({product.kind, std::string(product.code), false, product.coins > 0});
    return products;
}
// 500 and "gems" become "500 gems;". The closing ';' leaves the second part of the text empty.
static std::string HowMany(int count, const std::string& what) {
    return *game::Format("{0:N0} {1};", count, what);
}
static void Offer(const Product& product, game::BackgroundLoadingResponse& shop, int language) {
    const std::string title = InLanguage(language, product.title);
    // Group 0 marks products for a month. They go into a list of their own and return here, so
    // they never get a package row.
    if (product.group == 0) {
        game::UserMonthlyInfo monthly;
        monthly.Info1.MONTHLY_KIND = product.kind;
        monthly.Info1.PRODUCT_TITLE = title;
        monthly.ProductId = product.code;
        monthly.vecItems = {"(Resource.5:" + std::to_string(product.gold) + ")"};  // what the first day brings
        shop.MonthlyInfo.push_back(monthly);
        return;
    }
    // Negative coins must not appear as a price, so they are raised to 0. The reward is the first
    // that applies of contents, gems and gold: coins of -500 without contents give a price of 0
    // and "(Gem:500)", coins of 300 with 1000 gold give a price of 300 and "(Resource.5:1000)".
    // Coupons are only for goods with contents and a price in coins that belong to no subgroup.
    game::ServerShopPackageInfoEx package;
    package.CASHPACK_KIND = product.kind;
    package.GROUP_CODE = product.group;
    package.NECESSARY_COIN = std::max(product.coins, 0);
    package.VC_GOLD = product.gold;
    package.strRewardItems = !product.contents.empty() ? std::string(product.contents)
                             : product.coins < 0       ? "(Gem:" + std::to_string(-product.coins) + ")"
                                                       : "(Resource.5:" + std::to_string(product.gold) + ")";
    package.PACKAGE_EVENT_POINT = product.points;
    package.USE_COUPON = !product.contents.empty() && product.subGroup == 0 && product.coins > 0;
    if (product.subGroup != 0) package.SUB_GROUP_CODES.push_back({product.subGroup});
    shop.Info1.push_back(package);
    // Each package has one row in Info1 and one in Info2 with the same kind. The lines below use
    // back() to complete this row, so nothing else may be pushed in between.
    shop.Info2.push_back({.PackageKind = product.kind, .Package_Title = title});
    if (product.shots > 0) shop.Info2.back().Highlight_Text = InLanguage(language, "The wheel");
    // Rows with gold or gems don't list their contents, so this text says how much it is. The part behind ';' is for
    // the page's header, and stays empty.
    if (product.coins < 0) shop.Info2.back().Package_Contents = HowMany(-product.coins, InLanguage(language, "gems"));
    if (product.group == 6000) shop.Info2.back().Package_Contents = HowMany(product.gold, InLanguage(language, "gold"));
}
static void Offer(game::BackgroundLoadingResponse& shop, int language) {
    for (const auto& product : SoldInStore(kGoods)) shop.Info3.push_back(product);
    for (const Product& product : kGoods) {
        Offer(product, shop, language);
        const std::string group = std::to_string(product.group);
        // The first product of a group brings its tab, and later ones find it there. Groups 5000,
        // 5000, 6000 give two tabs. Group 0 is skipped, because the monthly tab below stands for
        // it.
        if (product.group != 0 &&
            std::ranges::find(shop.ShopTabInfos, group, &game::ShopTabInfoEx::GROUP_CODE) == shop.ShopTabInfos.end())
            shop.ShopTabInfos.push_back(
                {.TAB_KIND = product.group,
                 .GROUP_CODE = group,
                 .TabName = InLanguage(language, product.group == 6000 ? "Gold" : "Supplies and helpers")});
    }
    shop.ShopTabInfos.push_back({.TAB_KIND = 1, .PRODUCT_TYPE = 1, .TabName = InLanguage(language, "For a month")});
    shop.UseBson = true;
}

// Links are built from the name under which the client reached this server, so that they lead back
// here. The lookup needs header names in lower case.
static std::string Host(const WebServer::Request& request) {
    const auto host = request.headers.find("host");
    return "http://" + (host == request.headers.end() ? "localhost" : host->second);
}

// Special goods

// Offers last for so many hours, and then begin anew. Everybody who asks in the meantime gets the same end.
static game::DateTime EndOfPeriod(int hours) {
    // Periods are counted from the clock's epoch and not from the first question, which is why all
    // players share them. With 48 hours, hour 100 gives 100 % 48 = 4, so the end is 100 + 44 =
    // 144. At hour 144 exactly the next period has begun and ends at 192. The end therefore lies
    // after the present hour. The parameter must not be 0, as it is a divisor.
    const auto now = std::chrono::floor<std::chrono::hours>(game::FromUnixMS(NowMS()));
    return now + std::chrono::hours(hours - now.time_since_epoch().count() % hours);
}
// The end of the product's current offer. Offers without hours end every two days.
static game::DateTime EndOf(const Product& product) {
    // This also keeps a 0 from reaching the division in EndOfPeriod.
    return EndOfPeriod(product.hours == 0 ? 48 : product.hours);
}
// Offers of passes begin with the player's own season or challenge.
std::int64_t ShopSite::BeginOf(const Product& product, std::int64_t player) const {
    const std::int64_t now = NowMS();
    // Other offers begin at the same time for everybody and need no look into the player's diary.
    if (!product.isOfRun) return BeginOfOffer(product, now);
    const std::int64_t firstTime = Diary(m_folder).Begin(player) / 1000;
    // Without a first time there is no run to measure, so no purchase is too old to count.
    if (firstTime == 0) return 0;
    // The runs are reckoned in seconds, while purchases are compared in ms, hence the factor.
    return 1000 * (product.code == "challenge.pass" ? Challenges::BeginOf(firstTime, now / 1000)
                                                    : SeasonHall::BeginOf(firstTime, now / 1000));
}
void ShopSite::OfferSpecials(game::BackgroundLoadingResponse& shop, std::int64_t player, const std::string& picture,
                             int language) const {
    using Event = game::EventPackageType;
    for (const auto& product : SoldInStore(kSpecialGoods)) shop.Info3.push_back(product);
    for (const Product& product : kSpecialGoods) {
        // These were already listed for the store above. Offer would take group 0 for a monthly
        // product.
        if (product.group == 0) continue;
        Offer(product, shop, language);
        const std::int64_t begin = BeginOf(product, player);
        const auto given = m_payments.GivenSince(player, begin);
        // Only purchases since the offer began count, so a sold-out product returns with the next
        // offer. With a most of 2, the second purchase sells it out; a most of 0 means no limit.
        const int count = static_cast<int>(std::ranges::count(given, product.code));
        const bool isSoldOut = product.most != 0 && count >= product.most;
        if (isSoldOut) {
            shop.coolTime.push_back({.PACKAGE_KIND = product.kind});
            shop.BuyCompleteInfos.push_back({product.kind});
        }
        // A flash sale that the player has used up gets no running clock.
        if (product.subGroup == game::SubGroupCode::FLASH_SALE_ALL && !isSoldOut)
            shop.UserFlashSaleInfos.push_back({.ProductKind = product.kind, .EndTime_UTC = EndOf(product)});
        const bool givesPoints = product.points > 0 || product.shots > 0;
        // Only goods with points, spins or a limit need an event row; all others are complete with
        // what Offer wrote.
        if (!givesPoints && product.most == 0) continue;
        game::ExEventPackageInfo event;
        event.PackageKind = product.kind;
        event.EndTime = EndOf(product);
        event.PurchaseLimitCnt = product.most;
        event.DuringEventPurchaseCnt = count;
        if (!givesPoints) event.EventType = Event::DURING_N;  // limited for each player
        // Tested before the points, so a product of this subgroup shows its limit and gets no
        // goals. The count on show is 45 plus the player's own purchases: after two it says 47 of
        // 100.
        if (product.subGroup == game::SubGroupCode::LIMIT_SHOP) {
            shop.LimitProductInfos.push_back({.PackageKind = product.kind,
                                              .UserLimitPurchaseCount = product.most,
                                              .ServerLimitPurchaseCount = 100,
                                              .ServerNowCount = 45 + count,
                                              .EndTime_UTC = event.EndTime});
        } else if (givesPoints) {
            const bool isWeekly = product.subGroup == game::SubGroupCode::PERIOD_EVENT_SHOP;
            // Shots decide first, so a spin is shown as the wheel even in the weekly subgroup.
            event.EventType = product.shots > 0 ? Event::ROULETTE_PURCHASE_EVENT
                              : isWeekly        ? Event::WEEK_PURCHASE_EVENT
                                                : Event::PERIOD_PURCHASE_EVENT;
            int points = 0;
            // Points are pooled over the subgroup: buying one product of 5 points and another of
            // 10 gives 15 for each of them. Codes that FindProduct doesn't know add nothing.
            for (const std::string& code : given) {
                const Product* const bought = FindProduct(code);
                if (bought && bought->subGroup == product.subGroup) points += bought->points;
            }
            for (const int goal : {10, 20, 40}) {
                // The step is the number of goals already listed: 0, 1 and 2. It identifies the
                // reward among those taken, while RewardKind counts from 1. Another order of goals
                // would mix up rewards that players have already taken.
                const auto step = static_cast<int>(event.PurchaseEventInfo.size());
                const bool isTaken = m_payments.HasTakenReward(player, product.kind, step, begin);
                game::UserPurchaseEvent reward;
                reward.PurchaseEvent.RewardKind = step + 1;
                reward.PurchaseEvent.GoalValue = goal;
                // Goals of 10, 20 and 40 bring 1, 2 and 4 of the item.
                reward.PurchaseEvent.Items = "(Item.201:" + std::to_string(goal / 10) + ")";
                // With 25 points, the goals of 10 and 20 can be claimed until they are taken, and
                // 40 can't yet. CanRewardCount is 1 even before the goal is reached, and falls to
                // 0 only once the reward is taken.
                reward.CanReward = points >= goal && !isTaken;
                reward.CanRewardCount = isTaken ? 0 : 1;
                reward.TotalUserPoint = points;
                event.PurchaseEventInfo.push_back(reward);
            }
        }
        // The row is copied into the list, so it has to be complete by now.
        shop.Info5.push_back(event);
    }

    // One tab for each form of the shop.
    using Form = game::UIFormType;
    // Kind and group are independent: kind 8000 shows group 6000, and kind 5 shows group 8000. Two
    // tabs may share a group, as the two for banners do.
    const auto lay = [&](int kind, const char* group, int form, const char* name) {
        shop.ShopTabInfos.push_back(
            {.TAB_KIND = kind, .GROUP_CODE = group, .FORM_TYPE = form, .TabName = InLanguage(language, name)});
    };
    lay(7000, "7000", Form::HERO_SHOP, "Heroes");
    lay(8000, "6000", Form::COIN_SHOP, "Treasury");
    lay(5, "8000", Form::COIN_SHOP, "Gems");
    lay(8100, "5000", Form::EVENT_BANNER, "News");
    lay(8200, "5000", Form::PURCHASE_GUIDE_BANNER, "How to buy");
    lay(9000, "9000", Form::LEVELUP_SHOP, "Levels");
    game::UserEventBannerInfo banner{.BannerID = 1, .BannerType = game::BannerType::PRODUCT};
    // The banner advertises the first of the special goods, so their order matters here.
    banner.BannerInfo.m_nPaymentKind = {kSpecialGoods[0].kind};
    banner.BannerInfo.m_nShopEventBannerImageURL = picture;
    shop.UserEventBannerInfos.push_back(banner);
    // Assigning a whole new banner also clears the product and picture of the first one.
    banner = {.BannerID = 2, .BannerType = game::BannerType::PURCHASE_GUIDE};
    banner.BannerInfo.m_nBanner_ClickURL = "how to buy";
    shop.UserEventBannerInfos.push_back(banner);
    shop.CouponInfos = Coupons(player);
}
game::WasList<game::CouponInfo> ShopSite::Coupons(std::int64_t player) const {
    if (!m_hasSpecials || !m_payments.HasDiscount(player)) return {};
    // The end moves on with each period of two days, so it always lies ahead as long as the player
    // has the discount.
    return {{.ItemKind = kDiscount.item,
             .EndTime = EndOfPeriod(48),
             .DiscountRate = kDiscount.percent,
             .UniqueID = kDiscount.id}};
}

// The banners lead to the challenge, the event for new players, a help page and the gold. Pictures are named after what
// they show.
static game::WasList<game::UserEventBannerInfo> Banners(const std::string& pictures) {
    // The PRODUCT row has to stay last, because the answer to ShortcutBannerInfo copies
    // banners.back().
    static constexpr struct {
        int type, event;
        std::string_view picture;
    } kBanners[] = {{game::BannerType::HARBOR_EVENT, 9400, "the_long_march_has_begun"},
                    {game::BannerType::EVENT, 1, "missions_for_new_commanders"},
                    {game::BannerType::PURCHASE_GUIDE, 0, "how_to_buy"},
                    {game::BannerType::PRODUCT, 0, "a_chest_of_gold_in_the_shop"}};
    game::WasList<game::UserEventBannerInfo> banners;
    for (const auto& [type, event, picture] : kBanners) {
        game::UserEventBannerInfo& banner = banners.emplace_back();
        // The ID comes from the type, so a second row of the same type would get the same ID.
        banner.BannerID = 10 + type;
        banner.BannerType = type;
        banner.BannerCloseDate = EndOfPeriod(48);
        banner.ShortcutsType = game::BannerShortcutsType::SHORTCUT;
        banner.BannerInfo.m_nEventUnique = event;
        banner.BannerInfo.m_nPaymentKind = {kGoods[0].kind};
        banner.BannerInfo.m_nBannerImageURL = pictures + std::string(picture);
        if (type == game::BannerType::PRODUCT)  // the shop shows it, too
            banner.BannerInfo.m_nShopEventBannerImageURL = banner.BannerInfo.m_nBannerImageURL;
        if (type == game::BannerType::PURCHASE_GUIDE) banner.BannerInfo.m_nBanner_ClickURL = "how to buy";
    }
    return banners;
}

// The same picture serves for all names.
static const std::string& Picture() {
    // The picture is looked for beside the program, through Linux's /proc/self/exe, so the working
    // directory doesn't matter. Both statics are set at the first call, and a changed file only
    // shows after a restart. The file must exist, since the content is dereferenced without a
    // test.
    static const auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "peer/picture.png";
    static const auto picture = game::ReadFile(path);
    return *picture;
}

// Players choose the names. Encoded, they can't lead out of the folder.
static std::string PortraitFile(const std::string& folder, const std::string& name) {
    // Each byte becomes two hex digits, a slash for example 2F, so different names also keep
    // different files.
    return folder + "/portrait-" + game::ToHex(name);
}
bool ShopSite::KeepPortrait(const std::string& name, const std::string& picture) const {
    const std::lock_guard lock(m_mutex);
    // With a folder the map stays unused, and the result tells whether the file was written.
    // Otherwise a new picture replaces the old one of that name.
    if (!m_folder.empty()) return game::WriteFile(PortraitFile(m_folder, name), picture).Ok();
    m_portraits[name] = picture;
    return true;
}
// Returns a copy, so the caller can use it after the lock is gone, even if a new upload replaces
// the portrait.
std::optional<std::string> ShopSite::Portrait(const std::string& name) const {
    const std::lock_guard lock(m_mutex);
    if (!m_folder.empty()) {
        const auto kept = game::ReadFile(PortraitFile(m_folder, name));
        return kept ? std::optional(*kept) : std::nullopt;
    }
    const auto portrait = m_portraits.find(name);
    return portrait == m_portraits.end() ? std::nullopt : std::optional(portrait->second);
}

WebServer::Answer ShopSite::Answer(const WebServer::Request& request, Faults& faults) const {
    static constexpr std::string_view kPortraits = "portraits/", kPictures = "/shop/pictures/";
    if (const auto at = request.target.find(kPortraits); request.method == "GET" && at != std::string::npos) {
        // The name keeps its "portraits/" at the front, as "/shop/portraits/7" gives
        // "portraits/7". Uploads are kept under names of this form, so both sides must agree.
        const auto portrait = Portrait(request.target.substr(at));
        return portrait ? WebServer::Answer{200, *portrait} : WebServer::Answer{404};
    }
    if (request.method == "GET" && request.target.starts_with(kPictures)) return {200, Picture()};
    // Both "/shop/CouponList" and "/shop/JsonCouponList" become "CouponList". Without a slash
    // rfind gives npos, and npos + 1 is 0, which keeps the whole target.
    std::string api = request.target.substr(request.target.rfind('/') + 1);
    if (api.starts_with("Json")) api.erase(0, 4);
    const auto type = request.headers.find("content-type");
    // Bodies sent as application/bson are read as MessagePack. Any other type, or none, means
    // JSON.
    const bool isPacked = type != request.headers.end() && type->second == "application/bson";
    const auto asked = isPacked ? Json::ParseMessagePack(request.body) : Json::Parse(request.body);
    // A body that can't be read gets the same text as the fault, with status 200. It is tested
    // first, so it doesn't reach faults.Take.
    if (!asked || faults.Take("shop-text", api)) return {200, "no answer"};

    // The same body can be read as several records. If reading fails, a fresh record is returned
    // and not the half-filled one.
    const auto read = [&](auto record) { return ReadJson(*asked, record) ? record : decltype(record)(); };
    const std::int64_t player = read(game::WasRequest()).UserID;
    // Coins are looked up only when the reply is made, after whatever the request has changed. The
    // fault comes after the caller's ResultCode and replaces it.
    const auto answer = [&](auto response) {
        response.CurCoin = m_payments.Coins(player);
        if (const auto result = faults.Take("shop-result", api)) response.ResultCode = static_cast<ErrorCode>(*result);
        return WebServer::Answer{200,
                                 isPacked ? ToNumberedJson(response).WriteMessagePack() : ToJson(response).Write()};
    };

    if (api == "BillingType") {
        game::ShopBillingTypeResponse settings;
        settings.CorvaneBillingEnable = settings.MultiPurchaseEnable = settings.UseBson = true;
        // The client is told this folder, and PortraitImageUpload below insists that file names
        // begin with it.
        settings.PortraitImageUploadFolder = kPortraits;
        settings.PortraitUrl = Host(request) + "/shop/" + std::string(kPortraits);
        return answer(settings);
    }
    if (api == "shopPackageInfo") {
        game::ShopPackageInfoResponse products;
        for (const auto& product : SoldInStore(kGoods)) products.Info.push_back(product);
        if (m_hasSpecials)
            for (const auto& product : SoldInStore(kSpecialGoods)) products.Info.push_back(product);
        return answer(products);
    }
    if (api == "BackgroundLoading") {
        const auto wanted = read(game::BackgroundLoadingRequest());
        game::BackgroundLoadingResponse shop;
        const std::string catalogue = Catalogue(wanted.Language, player);
        // With an equal text the reply has no list, only the code for unchanged data. ForceReload
        // brings the list all the same.
        if (wanted.ProductListHashCode == catalogue && !wanted.ForceReload) {
            shop.ResultCode = ErrorCode::SuccessSameData;
        } else {
            // Has to run before OfferSpecials, which appends its goods and tabs to the same lists.
            Offer(shop, wanted.Language);
            shop.ProductListHashCode = catalogue;
            if (m_hasSpecials)
                OfferSpecials(shop, player, Host(request) + std::string(kPictures) + "a_pouch_of_gems",
                              wanted.Language);
        }
        return answer(shop);
    }
    if (api == "CouponList") return answer(game::GetCouponListResponse{{}, Coupons(player)});
    if (api == "CheckPurchasePackage" || api == "CheckPurchaseMonthly") {
        const auto wanted = read(game::CheckPurchasePackageRequest());
        // This only asks whether the kind exists in either list. Coins and limits aren't looked
        // at, and special goods count even in the plain range.
        const bool isSold = std::ranges::count(kGoods, wanted.PackageKind, &Product::kind) > 0 ||
                            std::ranges::count(kSpecialGoods, wanted.PackageKind, &Product::kind) > 0;
        game::CheckPurchasePackageResponse check;
        check.Status = isSold ? game::PurchaseStatus::Ok : game::PurchaseStatus::ShopPackageInfoNotFound;
        if (const auto status = faults.Take("shop-status", api))
            check.Status = static_cast<game::PurchaseStatus>(*status);
        check.PackageKind = wanted.PackageKind;
        check.Count = wanted.Count;
        return answer(check);
    }
    const auto promotion = read(game::PlatformPromotionRequest());
    if (api == "PromotionParticipation" && promotion.PromotionType == game::CorvanePromotionType::Coupon) {
        using enum game::CorvanePromotionSatus;
        game::PlatformPromotionResponse taken;
        const bool isKnown = game::ToLower(game::Trim(promotion.Coupon)) == game::ToLower(Payments::kCoupon);
        // Redeem is called only for the right code, since it uses up the player's one chance.
        // Spaces around the code and its case don't matter.
        taken.status = !isKnown ? UNKNOWN_COUPON : m_payments.Redeem(player) ? Ok : ALREADY_USED_COUPON;
        // The time exists because Redeem has just succeeded. It is turned from ms into the seconds
        // that the letter takes.
        if (taken.status == Ok) taken.mailList = {Mailbox::CouponMail(*m_payments.Redeemed(player) / 1000)};
        return answer(taken);
    }
    if (api == "PortraitImageUpload") {
        const auto portrait = read(game::PortraitImageUploadRequest());
        const auto picture = game::FromBase64(portrait.Image);
        // KeepPortrait stands last, so nothing is stored unless the name has the folder in front
        // and the image decodes to at least one byte.
        const bool isKept = portrait.FileName.starts_with(kPortraits) && picture && !picture->empty() &&
                            KeepPortrait(portrait.FileName, *picture);
        return answer(
            game::PortraitImageUploadResonpse{{.ResultCode = isKept ? ErrorCode::Success : ErrorCode::GeneralError}});
    }
    if (m_hasSpecials && api == "EventBannerInfo") {
        game::EventBannerInfoResponse news;
        news.UserEventBannerInfos = Banners(Host(request) + std::string(kPictures));
        return answer(news);
    }
    if (api == "ShortcutBannerInfo") {
        game::ShortcutBannerInfoResponse offers;
        const auto banners = Banners(Host(request) + std::string(kPictures));
        // Both start as copies of the PRODUCT banner, which leads to kGoods[0]; the second is then
        // turned to kGoods[1]. That list needs at least two products.
        offers.UserShortcutBannerInfos.assign(2, banners.back());  // for the window of the daily gifts: two products
        offers.UserShortcutBannerInfos[1].BannerInfo.m_nPaymentKind = {kGoods[1].kind};
        return answer(offers);
    }
    return answer(game::WasResponse());  // other requests only get the player's coins
}

}  // namespace peer
