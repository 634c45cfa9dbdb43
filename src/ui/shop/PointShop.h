// A small shop: sells the packages of one sub-group and gives rewards for the points that they bring. The weekly shop
// is a window, the one-dollar shop a popup; their Rules define what else differs.
#pragma once
#include "platform/shop/PaymentManager.h"
#include "ui/shop/OpenShop.h"
#include "ui/shop/PurchasePointReward.h"
#include "ui/system/PopupDisplay.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct SHOP_BONUSREWARD_REFRESH;

// What a row keeps of a package. The kind is the key of the row and finds the package again when
// it draws; isSoldOut is worked out beforehand by the Rules, because the two shops judge it
// differently.
struct PointPackage {
    int kind = 0;
    bool isSoldOut = false;
    bool operator==(const PointPackage&) const = default;
};
// The part that both shops share. OnUpdatedBlock fills the picture and the texts, then calls
// ShowPrice last, which each shop implements for its own price widgets.
class PointPackageRow : public UISheetBlock<PointPackage> {
public:
    static constexpr const char* OBJECTID = "Sheet_Block";
    Bound<TextureWidget> _tex_Bg{"_tex_Bg"};
    Bound<Label> _lbl_Title{"_lbl_Title"}, _lbl_SubTitle{"_lbl_SubTitle"}, _lbl_Desc{"_lbl_Desc"};
    Bound<Button> _btn_Details{"_btn_Details"}, _btn_Purchase{"_btn_Purchase"};
    Bound<SceneObject> _spr_Purchased{"_spr_Purchased"};  // shown once sold out

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const PointPackage& item) override;
    virtual void ShowPrice(const PackageShopData& package, bool isSoldOut) = 0;
};
class WeeklyPackageRow final : public PointPackageRow {
public:
    // The prices lie inside the purchase button, so hiding it for a package that is sold out hides
    // them too.
    Bound<SceneObject> _go_Cash{"_btn_Purchase/_go_Cash"}, _go_Gem{"_btn_Purchase/_go_Gem"}, _go_effect{"_go_effect"};
    Bound<Label> _lbl_Cash{"_btn_Purchase/_go_Cash/_lbl_Cash"}, _lbl_Gem{"_btn_Purchase/_go_Gem/_lbl_Gem"};
    Bound<Label> _PurchaseCount{"_PurchaseCount"};

protected:
    void ShowPrice(const PackageShopData& package, bool isSoldOut) override;
};
class DollarPackageRow final : public PointPackageRow {
public:
    Bound<Label> _lbl_Price{"_btn_Purchase/_lbl_Price"};

protected:
    void ShowPrice(const PackageShopData& package, bool isSoldOut) override;
};
class DollarReward final : public PurchasePointReward::Reward {  // animates its mark as it comes and goes
protected:
    void OnStateAppeared() override;
    void ShowMark(bool waits) override;

private:
    // The last value given to ShowMark, against which the next one is compared.
    bool m_waits = false;
    // The running animation, kept so that it can be stopped before another starts.
    RoutineHandle m_playing;
};

// What PointShop needs from its Rules: the base class, the two row types, the list of packages and
// the test for sold out. kTrack is the event type whose steps are shown as rewards, and kShop goes
// into the request for a reward.
struct WeeklyRules {
    using Display = WindowDisplay;
    using PackageRow = WeeklyPackageRow;
    using RewardRow = PurchasePointReward::Reward;
    static constexpr int kTrack = EventPackageType::WEEK_PURCHASE_EVENT;
    static const PurchaseEventType kShop;
    static PackageShopInfo::Packages Packages() { return PaymentManager::PackageShop().GetWeeklyShopPackageList(); }
    static bool IsSoldOut(const PackageShopData& package);
};
struct DollarRules {
    using Display = PopupDisplay;
    using PackageRow = DollarPackageRow;
    using RewardRow = DollarReward;
    static constexpr int kTrack = EventPackageType::PERIOD_PURCHASE_EVENT;
    static const PurchaseEventType kShop;
    static PackageShopInfo::Packages Packages();
    // A single purchase is enough here; no limit is counted as in the weekly shop.
    static bool IsSoldOut(const PackageShopData& package) { return package.bBuyItem; }
};

// A further Rules type also needs its own explicit instantiation at the end of the source file,
// where the member functions are defined.
template <class Rules>
class PointShop : public Rules::Display {
public:
    using PARAM = ShopParam;
    Bound<UISheet> Sheet_PackageList{"Sheet_PackageList"};
    Bound<SceneObject> Go_RewardProgress{"Go_RewardProgress"};
    // This list and the bar lie under Go_RewardProgress, so one Show call hides them together.
    Bound<UISheet> Sheet_RewardList{"Go_RewardProgress/Sheet_RewardList"};
    Bound<ProgressBar> Progress_Reward{"Go_RewardProgress/Progress_Reward"};
    Bound<Label> lbl_TimeSubscribe{"lbl_TimeSubscribe"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    static const std::optional<ExEventPackageInfo>& Event();  // of the first package, which has the rewards

private:
    void ShowAll();
    void OnPackage(PointPackage& package, int button);
    void OnTake(PurchasePointReward::ItemData& step);
    void OnTaken(const SHOP_BONUSREWARD_REFRESH& taken);
};

}  // namespace game
