// The packages that the shop offers this player, by group and by sub-group.
//     for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroup(GroupCode::HERO_SHOP)) …
// PaymentManager fills it. Whoever holds a package sees what a partial answer changes; a whole one brings new packages.
#pragma once
#include <optional>
#include <span>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "platform/shop/ShopPrice.h"
#include "platform/shop/records/Packages.h"

namespace game {

struct PackageFacts {  // what an answer tells of one package; what it doesn't is null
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
    std::string OriginProductCode;  // whose price is the one before the discount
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
    std::int64_t CreateTimeUTC = 0, NextTimeUTC = 0;  // from when to when it can't be bought, in seconds since 1970
    std::optional<ExEventPackageInfo> EventPackageInfo;
    std::optional<game::EventPackageInfo> NewNotifyEventInfo;  // makes it new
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
    std::string GetShopImageSpriteKey(std::size_t index) const;  // the first beyond the last
    bool CanSelectPurchaseCount() const { return IsUseCoin && CoolTime < 1; }
    PriceTexts GetPrice() const;

    void Set(const PackageFacts& facts);
    void RefreshPrice();  // as the store tells it

private:
    void SetTexts(const PackageLocalizationEx& texts);
    void SetNewNotify();
};

class PackageShopInfo {
public:
    using Packages = std::vector<Ptr<PackageShopData>>;

    Ptr<PackageShopData> GetbyKind(std::int64_t kind) const;  // null for what isn't offered
    Ptr<PackageShopData> GetbyProductCode(std::string_view productCode) const;
    Ptr<PackageShopData> GetbyFirstItem(std::uint64_t ItemKind) const;  // that can be bought and holds it

    Packages GetPackageListByGroup(int group) const;  // those that can be bought
    Packages GetPackageListByGroups(std::span<const int> groups, bool checkBuyItem = true) const;
    Packages GetPackageListBySubGroup(int subgroup) const;  // all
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

private:
    HashMap<int, Packages> m_DicPackageGroupItems, m_DicPackageSubGroupItems;
};

}  // namespace game
