// The packages that the shop offers this player, by group and by sub-group.
//     for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroup(GroupCode::HERO_SHOP)) …
// PaymentManager fills it. An answer about single packages updates the objects that callers hold. One that replaces a
// group or the whole shop may bring new objects.
#pragma once
#include <optional>
#include <span>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "platform/shop/ShopPrice.h"
#include "platform/shop/records/Packages.h"

namespace game {

struct PackageFacts {  // what an answer says about one package; null: nothing
    const ServerShopPackageInfoEx& row;
    const PackageLocalizationEx* localization = nullptr;
    const MarketProductInfo* product = nullptr;
    const ShopOriginPackageInfo* origin = nullptr;
    const ExEventPackageInfo* event = nullptr;
    const game::EventPackageInfo* newNotify = nullptr;
    const RemainPackgaeCoolTime* coolTime = nullptr;
    const UserFlashSaleInfoGet* flashSale = nullptr;
    bool isBuyComplete = false, isFocus = false, isLock = false;
    std::string shopUrl;
};

struct PackageShopData : ShopProduct {
    std::string OriginProductCode;  // the product whose price is shown as the one before the discount
    int VcGole = 0;
    int PackageBonusRate = 0;  // percent
    int ShopPoint = 0;
    int OriginPriceType = 0, PackagePackType = 0, PackagePackOrder = 0, TotalDay = 0, DiscountDisplayType = 0;
    int PackageEventPoint = 0, GuildPackageKind = 0;
    std::string OriginPacakge;
    int ExceptionPackageCount = 0;

    // In the player's language. Some have a second part behind a ";".
    std::string PackageTitle, PackageContents, Package_ContentsMore, RecommendSpeech, GuildMailTitle, GuildMailContents;
    std::string Highlight_Text, How_To_Sell, Red_Ribbon, Package_Popup_Title, NotiText, BonusText;

    std::int64_t CoolTime = 0;
    int GroupCode = 0;
    std::vector<SubGroupInfo> SubGroupCodeInfos;
    int MoveEventTab = 0;
    std::vector<ObjID> m_RewardItemList;

    bool bBuyItem = false;  // it can't be bought now
    bool IsBuyComplete = false, IsLock = false, IsFocus = false, IsNewNotify = false;
    std::int64_t CreateTimeUTC = 0, NextTimeUTC = 0;  // can't be bought between these times, in seconds since 1970
    std::optional<ExEventPackageInfo> EventPackageInfo;
    std::optional<game::EventPackageInfo> NewNotifyEventInfo;  // the event that marks the package as new
    std::optional<UserFlashSaleInfoGet> UserFlashSaleInfo;

    int RedRibbonType = 0, HowToSellType = 0;

    std::vector<std::string> ShopImageSprites;
    std::string ShopImageSpine;
    int ShopImagePosition = 0;
    std::int64_t ModelCategory = 0, ModelKind = 0;
    bool IsNPCModel = false;

    std::string GetPackageName() const, GetPackageNameSecond() const, GetUI_Title() const;
    std::string GetPackageContents() const, GetUI_Contents() const;
    std::string GetPackagePopupTitle() const, GetRecommendSpeech() const;
    std::string GetShopImageSpriteKey(std::size_t index) const;  // the first if there are fewer
    bool CanSelectPurchaseCount() const { return IsUseCoin && CoolTime < 1; }
    PriceTexts GetPrice() const;

    void Set(const PackageFacts& facts);
    void RefreshPrice();  // takes over the store's current price
    bool EndWait();       // true if the package can be bought again from now on

private:
    bool IsBoughtOut() const;  // of what may be bought in a week, nothing is left
    void SetTexts(const PackageLocalizationEx& texts);
    void SetNewNotify();
};

class PackageShopInfo {
public:
    using Packages = std::vector<Ptr<PackageShopData>>;

    Ptr<PackageShopData> GetbyKind(std::int64_t kind) const;  // null for what isn't offered
    Ptr<PackageShopData> GetbyProductCode(std::string_view productCode) const;
    Ptr<PackageShopData> GetbyFirstItem(std::uint64_t ItemKind) const;  // one that can be bought and contains the item

    Packages GetPackageListByGroup(int group) const;  // only those that can be bought
    Packages GetPackageListByGroups(std::span<const int> groups, bool checkBuyItem = true) const;
    Packages GetPackageListBySubGroup(int subgroup) const;  // also those that can't be bought now
    Packages GetWeeklyShopPackageList() const;
    int GetPackageCountByGroup(int group) const;
    int GetTotalPackageCount() const;

    bool IsNewNotify() const;
    bool IsShopTabNewNotify(std::span<const int> groups) const;
    Packages GetNewNotifyPackages(std::span<const int> groups) const;
    void SetShopTabNewNotify(std::span<const int> groups, bool IsNewNotify);  // false: the player has seen them

    bool IsRoulette(std::string_view productID) const;
    bool IsBought(std::int64_t packageKind) const;  // false also for one that isn't offered

    void Add(const PackageFacts& facts);
    void Clear(int group);
    void SubGroupClear(int subgroup);
    void AllClear() { *this = {}; }
    void SortSpecialShop();
    void PackageRefreshPrice();
    bool EndWaits();  // true if a package can be bought again from now on; to be called every now and then

private:
    HashMap<int, Packages> m_DicPackageGroupItems, m_DicPackageSubGroupItems;
};

}  // namespace game
