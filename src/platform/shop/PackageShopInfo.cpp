/*
 * Keeps the offered packages in two maps of lists, by group and by sub-group, whose entries are
 * shared objects. Add finds or creates the object, has Set fill it from the facts of one answer,
 * and puts it into each list that the row names. Set also works out whether the package can be
 * bought and whether it counts as new, and the queries rely on those two flags. The "new" marks
 * are kept in the engine's preferences too, so that a package already seen isn't announced again.
 * Lookups of single packages search the group map only.
 */
#include "platform/shop/PackageShopInfo.h"

#include <algorithm>

#include "core/text/Number.h"
#include "core/text/Text.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "engine/Preferences.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"

namespace game {

// One package

// The server sends a line break as two characters, a backslash and an "n".
static std::string Shown(std::string text) {
    // The two characters shrink to one, and ++at steps over the line break just written. Text of
    // the four characters a, backslash, n, b ends up with three.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    return text;
}
void PackageShopData::SetTexts(const PackageLocalizationEx& texts) {
    PackageTitle = Shown(texts.Package_Title);
    PackageContents = Shown(texts.Package_Contents);
    Package_ContentsMore = Shown(texts.Package_Contents_More);
    RecommendSpeech = Shown(texts.Recommend_Speech);
    GuildMailTitle = Shown(texts.Guild_Mail_Title);
    GuildMailContents = Shown(texts.Guild_Mail_Contents);
    Highlight_Text = Shown(texts.Highlight_Text);
    How_To_Sell = Shown(texts.How_To_Sell);
    Red_Ribbon = Shown(texts.Red_Ribbon);
    Package_Popup_Title = Shown(texts.Package_Popup_Title);
    NotiText = Shown(texts.Noti_Text);
    BonusText = Shown(texts.BonusText);
}

template <class T>
static std::optional<T> Copied(const T* record) {
    // Copies the record, so the package doesn't depend on how long the answer lives. Null gives an
    // empty optional, which also wipes what an earlier Set had stored.
    return record ? std::optional(*record) : std::nullopt;
}
// Runs on new objects and again on known ones. Most fields are overwritten, but colour, images,
// texts and model keep their earlier values if the facts bring none. The order matters further
// down: the event decides whether the package is bought out, and that decides whether it may be
// marked as new.
void PackageShopData::Set(const PackageFacts& facts) {
    const ServerShopPackageInfoEx& row = facts.row;
    PackageKind = row.CASHPACK_KIND;
    VcGole = row.VC_GOLD;
    BaseKorPrice = row.CASHPACK_PRICE;
    PackageBonusRate = row.PACKAGE_DISCOUNT;
    ShopPoint = row.SHOP_POINT;
    OriginPriceType = row.ORIGIN_PRICE_TYPE;
    PackagePackType = row.PACKAGE_PACK_TYPE;
    PackagePackOrder = row.PACKAGE_PACK_ORDER;
    TotalDay = row.TOTAL_DAY;
    DiscountDisplayType = row.DISCOUNT_DISPLAY;
    PackageEventPoint = row.PACKAGE_EVENT_POINT;
    GuildPackageKind = row.GUILD_PACKAGE_KIND;
    OriginPacakge = std::to_string(row.ORIGIN_PACKAGE);
    ExceptionPackageCount = row.ExceptionPackageCount;
    CoolTime = row.COOL_TIME;
    GroupCode = row.GROUP_CODE;
    SubGroupCodeInfos = row.SUB_GROUP_CODES;
    MoveEventTab = row.MOVE_EVENT_TAB;
    NecessaryCoin = row.NECESSARY_COIN;
    // What the market product says about coins takes precedence over the row.
    IsUseCoin = facts.product ? facts.product->IsUseCoin : row.IsUseCoin;
    CouponKinds = ParseKinds(row.COUPON_KIND);
    UseCoupon = row.USE_COUPON == 1;
    RedRibbonType = row.RED_RIBBON_TYPE;
    HowToSellType = row.HOW_TO_SELL_TYPE;
    EffectKey = row.EFFECT_TEXTKEY;
    if (!row.COLOR_CODE.empty()) ColorCode = row.COLOR_CODE;
    if (!row.PACKAGE_IMAGE.empty()) PackageImages = SplitTexts(row.PACKAGE_IMAGE);
    if (!row.PACKAGE_IMAGE_SPRITE.empty()) ShopImageSprites = SplitTexts(row.PACKAGE_IMAGE_SPRITE);
    if (!row.PACKAGE_IMAGE_SPINE.empty()) ShopImageSpine = row.PACKAGE_IMAGE_SPINE;
    ShopImagePosition = row.PACKAGE_IMAGE_POSITION;
    m_RewardItemList = ReadRewards(row.strRewardItems);
    if (facts.localization) SetTexts(*facts.localization);
    // Three parts are needed: "1;5;12" gives an NPC model of category 5 and kind 12. With fewer,
    // the model set before stays. A part that isn't a number becomes 0.
    if (const auto model = Split(row.MODEL_INFO, ';'); model.size() > 2) {
        IsNPCModel = ParseNumber<int>(model[0]).value_or(0) != 0;
        ModelCategory = ParseNumber<std::int64_t>(model[1]).value_or(0);
        ModelKind = ParseNumber<std::int64_t>(model[2]).value_or(0);
    }

    ProductCode = facts.product ? facts.product->ProductId : "";
    OriginProductCode = facts.origin ? facts.origin->OriginProductId : "";
    UserFlashSaleInfo = Copied(facts.flashSale);
    EventPackageInfo = Copied(facts.event);
    NewNotifyEventInfo = Copied(facts.newNotify);
    IsBuyComplete = facts.isBuyComplete;
    IsFocus = facts.isFocus;
    IsLock = facts.isLock;
    CreateTimeUTC = facts.coolTime ? facts.coolTime->CreateTimeUTC : 0;
    NextTimeUTC = facts.coolTime ? facts.coolTime->NextTimeUTC : 0;
    // A cool time record blocks the package whatever its times are; EndWait lifts the block once
    // NextTimeUTC is reached. IsBoughtOut reads EventPackageInfo, so that has to be filled by now.
    bBuyItem = facts.coolTime || IsBoughtOut();
    if (EventPackageInfo) {
        // Orders the steps by goal and, for the same goal, by the final flag: (3, 0), (3, 1), (5,
        // 0). Steps equal in both keep the order in which they came.
        std::ranges::stable_sort(EventPackageInfo->PurchaseEventInfo, {}, [](const UserPurchaseEvent& step) {
            return std::pair(step.PurchaseEvent.GoalValue, step.PurchaseEvent.FinalRewardFlag);
        });
    }

    TakePriceOrAsk();
    // Also sets OriginPrice, for which OriginProductCode must already be in place.
    RefreshPrice();
    // Comes after bBuyItem is settled, because a package that can't be bought is never marked as
    // new.
    SetNewNotify();
    TakeImages(facts.shopUrl);
}

bool PackageShopData::IsBoughtOut() const {
    // Only the weekly event type has a limit that counts here. With a limit of 2, the second
    // purchase makes this true, and a count beyond the limit keeps it so.
    return EventPackageInfo && EventPackageInfo->EventType == EventPackageType::WEEK_PURCHASE_EVENT &&
           EventPackageInfo->DuringEventPurchaseCnt >= EventPackageInfo->PurchaseLimitCnt;
}
bool PackageShopData::EndWait() {
    // A NextTimeUTC of 0 means that no wait is set. The wait is over in the very second of
    // NextTimeUTC, not one later.
    if (NextTimeUTC == 0 || NextTimeUTC > Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow())) return false;
    // Clearing the times makes EndWait report the end of a wait just once; the next call stops at
    // the 0.
    CreateTimeUTC = NextTimeUTC = 0;
    // The end of the wait doesn't lift the weekly limit, so a package that is bought out stays
    // blocked and the result is false.
    bBuyItem = IsBoughtOut();
    return !bBuyItem;
}

void PackageShopData::RefreshPrice() {
    TakePrice();
    const auto* const origin = PaymentManager::GetByProductCode(OriginProductCode);
    // Outside RealMode, or if the origin product isn't known, OriginPrice is left as it is.
    // GetPrice works one out when it isn't above 0.
    if (origin && PaymentManager::CurrentPurchaseMode() == PurchaseMode::RealMode) OriginPrice = origin->Price;
}

// Remembers until when a package counts as new, and whether the player has yet to see it: "1772442300;1".
static void KeepMark(int kind, std::int64_t end, bool isNew) {
    // SetNewNotify splits this text at the ";" and expects the end time first and the flag second,
    // so both places must change together.
    engine::preferences().set(std::to_string(kind), std::to_string(end) + (isNew ? ";1" : ";0"));
    engine::preferences().save();
}
// Decides from the stored mark whether the package shows as new. With nothing stored it is new. A
// stored "1000;0" means seen, for the event that ends at 1000; if the current event ends at 2000
// and isn't over, "2000;1" replaces it and the package is new again.
void PackageShopData::SetNewNotify() {
    IsNewNotify = false;
    if (!NewNotifyEventInfo || bBuyItem) return;
    const std::string key = std::to_string(NewNotifyEventInfo->PackageKind);
    const std::string kept = engine::preferences().get(key);
    const std::int64_t end = Util::ConvertDateTimeToUTCSeconds(NewNotifyEventInfo->EndTime);
    const bool isOver = NewNotifyEventInfo->EndTime < RealTimer::UtcNow();
    if (kept.empty()) {
        KeepMark(NewNotifyEventInfo->PackageKind, end, true);
        IsNewNotify = true;
        return;
    }
    const auto parts = Split(kept, ';');
    // An entry without both parts can't be read, so it is dropped and the package stays unmarked
    // this time. The next Set finds nothing stored and starts afresh.
    if (parts.size() < 2) return engine::preferences().remove(key);
    // The end time stands for the event: the same kind with another end is treated as a new event,
    // for which the old "seen" doesn't count.
    const bool isSameEvent = ParseNumber<std::int64_t>(parts[0]).value_or(0) == end;
    if (isOver || (isSameEvent && parts[1] != "1")) return;
    if (!isSameEvent) KeepMark(NewNotifyEventInfo->PackageKind, end, true);
    IsNewNotify = true;
}

static std::string Part(std::string_view text, std::size_t index) {
    const auto parts = Split(text, ';');
    // The parts may not outlive the text they were split from, so the result is a string of its
    // own. A part that isn't there gives an empty text.
    return index < parts.size() ? std::string(parts[index]) : "";
}
static std::string LastOfTwo(std::string_view text) {
    // "A;B" gives "B" and "A" gives "A", so titles with a single part still show something.
    // Despite the function's name, "A;B;C" gives the second part.
    return Part(text, text.find(';') != text.npos ? 1 : 0);
}
std::string PackageShopData::GetPackageName() const {
    return Part(PackageTitle, 0);
}
std::string PackageShopData::GetPackageNameSecond() const {
    return Part(PackageTitle, 1);
}
std::string PackageShopData::GetUI_Title() const {
    return LastOfTwo(PackageTitle);
}
std::string PackageShopData::GetPackageContents() const {
    return Part(PackageContents, 0);
}
std::string PackageShopData::GetUI_Contents() const {
    return LastOfTwo(PackageContents);
}
std::string PackageShopData::GetPackagePopupTitle() const {
    return Part(Package_Popup_Title, 0);
}
std::string PackageShopData::GetRecommendSpeech() const {
    return Part(RecommendSpeech, 0);
}
std::string PackageShopData::GetShopImageSpriteKey(std::size_t index) const {
    if (ShopImageSprites.empty()) return {};
    // An index beyond the end falls back to the first sprite; the check above makes sure that
    // there is one.
    return ShopImageSprites[index < ShopImageSprites.size() ? index : 0];
}

static std::string EventText(const std::optional<ExEventPackageInfo>& event) {
    if (!event) return {};
    switch (event->EventType) {
        case EventPackageType::PLUS_N:
            return Util::TextFormat("SHOP_EVENT_PROMOTION_MN", event->LimitCnt, event->BonusCnt);
        case EventPackageType::DURING_N:
        case EventPackageType::DURING_PLUS_N:
            return Util::TextFormat("SHOP_EVENT_PROMOTION_LIMITED", event->DuringEventPurchaseCnt,
                                    event->PurchaseLimitCnt);
        // Other event types have no promotion text, so a ribbon that relies on them stays empty.
        default:
            return {};
    }
}
// Builds the texts from one pair of numbers, price and origin, both in coins or both in the
// store's currency. Texts that the display types don't ask for stay empty.
PriceTexts PackageShopData::GetPrice() const {
    const double price = IsUseCoin ? NecessaryCoin : CurrentPrice;
    // Without a known origin price, one is worked out from the bonus rate.
    const double origin = OriginPrice > 0 ? OriginPrice : Util::GetOriginPriceInfo(PackageBonusRate, price, Currency);
    // A price of 75 with an origin of 100 gives 25. An origin of 0 would divide by zero, so it
    // counts as no discount. A price above the origin gives a negative number, which the check for
    // at least 1 below keeps off the screen.
    const int discount = origin > 0 ? ToInteger<int>((origin - price) / origin * 100) : 0;

    PriceTexts texts;
    const PurchaseMode mode = PaymentManager::CurrentPurchaseMode();
    texts.strPrice = Util::GetPriceString(*this, 1, mode);
    if (DiscountDisplayType == DiscountShowType::SHOW_ORIGIN_PRICE) {
        // Copies only the price part of the package, so that the origin price can be formatted
        // like the current one without changing the package itself.
        ShopPrice before = *this;
        before.CurrentPrice = origin;
        texts.strOriginPrice = IsUseCoin ? Util::GetCoinPriceInfo(100, origin) : Util::GetPriceString(before, 1, mode);
    }
    // Stands after the origin text because it replaces both: until the store's price is known,
    // neither number means anything. Coin prices come with the row and don't wait for the store.
    if (!IsUseCoin && CurrentPrice == 0) texts.strPrice = texts.strOriginPrice = Util::Text("SHOP_PURCHASE_LOADING");

    if (RedRibbonType == RedRibbonShowType::FIRST_CUSTOM_TEXT) {
        texts.strRedRibbon = !Red_Ribbon.empty() ? Red_Ribbon : EventText(EventPackageInfo);
    } else if (RedRibbonType == RedRibbonShowType::FIRST_EVENT_TEXT) {
        // The event takes precedence here even if its type has no text; Red_Ribbon is used only
        // when there is no event at all. In the case above, the package's own text comes first.
        texts.strRedRibbon = EventPackageInfo ? EventText(EventPackageInfo) : Red_Ribbon;
    }

    if (HowToSellType == HowToSellShowType::HOW_TO_SELL) {
        texts.strHowToSell = How_To_Sell;
    } else if (HowToSellType == HowToSellShowType::BONUS_RATE && PackageBonusRate > 0) {
        // Shows the server's rate as it stands, while the case below shows the discount worked out
        // from the two prices.
        texts.strHowToSell = Util::TextFormat("SHOP_DISCOUNT_RATE_MORE", PackageBonusRate);
    } else if (HowToSellType == HowToSellShowType::DISCOUNT_RATE && discount >= 1) {
        texts.strHowToSell = Util::TextFormat("SHOP_DISCOUNT_RATE", discount);
    }
    return texts;
}

// All packages

using Packages = PackageShopInfo::Packages;

static const Packages& In(const HashMap<int, Packages>& groups, int group) {
    // Gives callers a list to refer to when the group is unknown, without adding an empty group to
    // the map.
    static const Packages kNone;
    const auto found = groups.find(group);
    return found != groups.end() ? found->second : kNone;
}
template <class Fits>
static Ptr<PackageShopData> First(const HashMap<int, Packages>& groups, const Fits& fits) {
    // Goes through the groups in the map's own order. If packages in several groups fit, callers
    // can't count on getting the one from a particular group.
    for (const auto& [_, packages] : groups) {
        const auto found = std::ranges::find_if(packages, fits);
        if (found != packages.end()) return *found;
    }
    return nullptr;
}
static bool IsOpen(const Ptr<PackageShopData>& package) {
    return !package->bBuyItem;
}
// A free package calls for attention until it is taken.
static bool IsMarked(const Ptr<PackageShopData>& package) {
    return package->IsNewNotify || (package->GroupCode == GroupCode::FREE_PACKAGE && IsOpen(package));
}

Ptr<PackageShopData> PackageShopInfo::GetbyKind(std::int64_t kind) const {
    if (kind < 0) return nullptr;
    return First(m_DicPackageGroupItems, [&](const auto& package) { return package->PackageKind == kind; });
}
Ptr<PackageShopData> PackageShopInfo::GetbyProductCode(std::string_view productCode) const {
    return First(m_DicPackageGroupItems, [&](const auto& package) { return package->ProductCode == productCode; });
}
Ptr<PackageShopData> PackageShopInfo::GetbyFirstItem(std::uint64_t ItemKind) const {
    return First(m_DicPackageGroupItems, [&](const auto& package) {
        // GroupCode is the one from the row, which can differ from the group whose list holds the
        // package, see GroupOf.
        return IsOpen(package) && package->GroupCode <= GroupCode::SHOP_FOCUS_GORUP_END &&
               std::ranges::count(package->m_RewardItemList, ItemKind, &ObjID::KIND) > 0;
    });
}

Packages PackageShopInfo::GetPackageListByGroup(int group) const {
    return GetPackageListByGroups({&group, 1});
}
Packages PackageShopInfo::GetPackageListByGroups(std::span<const int> groups, bool checkBuyItem) const {
    Packages all;
    for (const int group : groups) {
        // The result follows the order of the groups asked for. A group given twice brings its
        // packages twice.
        for (const auto& package : In(m_DicPackageGroupItems, group))
            if (!checkBuyItem || IsOpen(package)) all.push_back(package);
    }
    return all;
}
Packages PackageShopInfo::GetPackageListBySubGroup(int subgroup) const {
    return In(m_DicPackageSubGroupItems, subgroup);
}
Packages PackageShopInfo::GetWeeklyShopPackageList() const {
    Packages weekly = GetPackageListBySubGroup(SubGroupCode::PERIOD_EVENT_SHOP);
    // What remains has an event, so callers can read EventPackageInfo without checking it.
    std::erase_if(weekly, [](const auto& package) { return !package->EventPackageInfo; });
    return weekly;
}
int PackageShopInfo::GetPackageCountByGroup(int group) const {
    // The level-up shop counts packages that are already bought as well. Its count can therefore
    // exceed the length of GetPackageListByGroup, which leaves those out.
    const bool all = group == GroupCode::LEVELUP_SHOP;
    return static_cast<int>(GetPackageListByGroups({&group, 1}, !all).size());
}
int PackageShopInfo::GetTotalPackageCount() const {
    std::size_t count = 0;
    // Includes packages that can't be bought now. CanOpenShop relies on this: a shop in which
    // everything is bought still opens.
    for (const auto& [_, packages] : m_DicPackageGroupItems) count += packages.size();
    return static_cast<int>(count);
}

bool PackageShopInfo::IsNewNotify() const {
    return First(m_DicPackageGroupItems, IsMarked) != nullptr;
}
bool PackageShopInfo::IsShopTabNewNotify(std::span<const int> groups) const {
    for (const auto& package : GetPackageListByGroups(groups, false)) {
        if (IsMarked(package)) return true;
        // New marks of the level-up shop are counted by LocalData for the group as a whole, so its
        // count gives the answer here instead of a look at each package.
        if (package->GroupCode == GroupCode::LEVELUP_SHOP) return LocalData::GetLvShopNewmark() > 0;
    }
    return false;
}
Packages PackageShopInfo::GetNewNotifyPackages(std::span<const int> groups) const {
    Packages all = GetPackageListByGroups(groups, false);
    std::erase_if(all, [](const auto& package) { return !package->IsNewNotify; });
    return all;
}
void PackageShopInfo::SetShopTabNewNotify(std::span<const int> groups, bool IsNewNotify) {
    for (const auto& package : GetPackageListByGroups(groups, false)) {
        // The exchange sets the flag and yields the old one, so preferences are written only on a
        // change. Without an event there is no end time to store, and the flag lives in memory
        // alone.
        if (std::exchange(package->IsNewNotify, IsNewNotify) == IsNewNotify || !package->NewNotifyEventInfo) continue;
        const std::int64_t end = Util::ConvertDateTimeToUTCSeconds(package->NewNotifyEventInfo->EndTime);
        KeepMark(package->PackageKind, end, IsNewNotify);
    }
    // The manager keeps a combined flag for the whole shop, which would be out of date after these
    // changes.
    PaymentManager::SetNewNotifyFlag();
}

bool PackageShopInfo::IsRoulette(std::string_view productID) const {
    const auto package = GetbyProductCode(productID);
    return package && std::ranges::any_of(package->SubGroupCodeInfos, [](const SubGroupInfo& group) {
               return SubGroupCode::ROULETTE_SHOP <= group.Code && group.Code <= SubGroupCode::ROULETTE_SHOP_END;
           });
}
bool PackageShopInfo::IsBought(std::int64_t packageKind) const {
    const auto package = GetbyKind(packageKind);
    // Also true while the package waits out its cool time, since bBuyItem covers both cases.
    return package && package->bBuyItem;
}

// Picks the list for a package. One with an event moves to the special shop if the row asks for
// it, except from the gold, hero and coin shops and from POINT_SHOP upwards. Only the list
// changes: the package's GroupCode keeps the row's value, so clearing that group doesn't reach a
// package that has moved.
static int GroupOf(const PackageFacts& facts) {
    const int group = facts.row.GROUP_CODE;
    const bool stays = group == GroupCode::GOLD_SHOP || group == GroupCode::HERO_SHOP ||
                       group == GroupCode::COIN_SHOP || group >= GroupCode::POINT_SHOP;
    return facts.event && facts.row.MOVE_EVENT_TAB == 1 && !stays ? GroupCode::SPECIAL_SHOP : group;
}
void PackageShopInfo::Add(const PackageFacts& facts) {
    // Pointers to the lists are held while further lists may be created, so the map must leave its
    // values in place as it grows.
    std::vector<Packages*> lists{&m_DicPackageGroupItems[GroupOf(facts)]};
    for (const SubGroupInfo& group : facts.row.SUB_GROUP_CODES) lists.push_back(&m_DicPackageSubGroupItems[group.Code]);

    // All lists that contain a package share one object, so that whoever holds it sees the change.
    const auto find = [&](Packages& list) {
        return std::ranges::find(list, facts.row.CASHPACK_KIND, [](const auto& known) { return known->PackageKind; });
    };
    Ptr<PackageShopData> package;
    for (Packages* const list : lists) {
        // The first object found is kept. If another list holds a different object of the same
        // kind, the loop below replaces it with this one.
        if (const auto known = find(*list); !package && known != list->end()) package = *known;
    }
    if (!package) package = std::make_shared<PackageShopData>();
    package->Set(facts);
    for (Packages* const list : lists) {
        // A known package is replaced where it stands, which keeps the list's order, and a new one
        // goes to the end. If the row names a sub-group twice, the second pass finds the package
        // and doesn't add it again.
        if (const auto known = find(*list); known != list->end()) {
            *known = package;
        } else {
            list->push_back(package);
        }
    }
}
void PackageShopInfo::Clear(int group) {
    // Indexing alone would create a missing group. Only this list is emptied: sub-group lists and
    // callers keep their objects.
    if (m_DicPackageGroupItems.contains(group)) m_DicPackageGroupItems[group].clear();
}
void PackageShopInfo::SubGroupClear(int subgroup) {
    if (m_DicPackageSubGroupItems.contains(subgroup)) m_DicPackageSubGroupItems[subgroup].clear();
}
void PackageShopInfo::SortSpecialShop() {
    if (!m_DicPackageGroupItems.contains(GroupCode::SPECIAL_SHOP)) return;
    // Packages with OrderNo 3, none and 1 end up as none, 1, 3. Equal ones keep the order in which
    // Add appended them.
    std::ranges::stable_sort(m_DicPackageGroupItems[GroupCode::SPECIAL_SHOP], {}, [](const auto& package) {
        const auto& event = package->EventPackageInfo;
        return std::pair(event.has_value(), event ? event->OrderNo : 0);  // those without an event first
    });
}
void PackageShopInfo::PackageRefreshPrice() {
    // Sub-groups are visited too, because a package can remain there after its group was cleared.
    // One that is in several lists is refreshed once for each.
    for (const auto* groups : {&m_DicPackageGroupItems, &m_DicPackageSubGroupItems}) {
        for (const auto& [_, packages] : *groups)
            for (const auto& package : packages) package->RefreshPrice();
    }
}
bool PackageShopInfo::EndWaits() {
    bool hasEnded = false;
    for (const auto& [_, packages] : m_DicPackageGroupItems) {
        // The |= calls EndWait on every package. A short-circuiting || would stop at the first
        // wait that ended and leave the others blocked until later calls.
        for (const auto& package : packages) hasEnded |= package->EndWait();
    }
    return hasEnded;
}

}  // namespace game
