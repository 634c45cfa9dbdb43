/*
 * Builds the rows of a shop tab and draws them. RowsOf stores only product kinds, and each row
 * looks its product up in PaymentManager again whenever it draws or reacts to a click, so it shows
 * the catalogue's current state. PackageRow handles packages and monthly products, and
 * HeroPackageRow adds to its package step; GemGoldRow and LevelUpRow draw packages in their own
 * layouts. A product may be gone by the time of a lookup, so each result is tested before use.
 */
#include "ui/shop/ShopRow.h"

#include <algorithm>

#include "core/text/Text.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "ui/controls/WebPicture.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/shop/PurchasePrompts.h"
#include "world/sound/SoundManager.h"

namespace game {

// The products of a tab

bool ShopRow::Select(int kind) {
    // An unknown kind leaves the selection as it was.
    const auto found = std::ranges::find(kinds, kind);
    if (found == kinds.end()) return false;
    selected = static_cast<std::size_t>(found - kinds.begin());
    return true;
}

static ShopRow RowOf(const Util::PackageList& pack) {
    ShopRow row;
    for (const auto& package : pack) {
        row.kinds.push_back(package->PackageKind);
        // The kind was just added, so its index is the size minus one: if the second of three
        // packages has the focus, selected becomes 1. With several focused packages the last one
        // wins, with none the first is shown.
        if (package->IsFocus) row.selected = row.kinds.size() - 1;
        // One new or free package is enough to mark the whole row.
        row.isNew |= package->IsNewNotify || package->GroupCode == GroupCode::FREE_PACKAGE;
    }
    return row;
}
std::vector<ShopRow> RowsOf(const ShopTabInfoEx& tab) {
    std::vector<ShopRow> rows;
    if (tab.PRODUCT_TYPE == static_cast<int>(ProductType::MONTHLY)) {
        // Each monthly product gets a row of its own, with the first index selected and no mark
        // for new.
        for (const auto& product : Util::DistributePriceGroup(PaymentManager::MonthlyShop().GetList()))
            rows.push_back({{product->PackageKind}});
        return rows;
    }
    const bool isForLevels = std::ranges::count(tab._groups, GroupCode::LEVELUP_SHOP) > 0;  // keeps bought packages
    const auto packages = PaymentManager::PackageShop().GetPackageListByGroups(tab._groups, !isForLevels);
    if (isForLevels || tab.FORM_TYPE == UIFormType::COIN_SHOP) {
        // Here each package has its own row; in the other tabs, packages that DistributePriceGroup
        // puts together share one row and are chosen by its price tabs.
        for (const auto& package : packages) rows.push_back(RowOf({package}));
    } else {
        for (const auto& pack : Util::DistributePriceGroup(packages)) rows.push_back(RowOf(pack));
    }
    return rows;
}

// What all rows show

void Highlight::Show(std::string_view texts) const {
    // "+30%;attack" fills both labels, while "+30%" leaves the second one empty. Parts after the
    // second are ignored.
    const auto parts = Split(texts, ';');
    ShowText(first, std::string(parts[0]));
    ShowText(second, parts.size() > 1 ? std::string(parts[1]) : "");
}
static std::string TimeOf(const PackageShopData& package) {
    // The time of the next purchase goes before the end of the event. A package with neither gives
    // an empty text.
    if (package.NextTimeUTC != 0) return Util::GetPackageRemainTime(package.NextTimeUTC);
    const auto& event = package.EventPackageInfo;
    return event ? Util::GetPackageRemainTime(Util::ConvertDateTimeToUTCSeconds(event->EndTime)) : "";
}

// Packages and monthly products

void PackageRow::OnInitialized() {
    tabs->onSelect.add({this, &PackageRow::OnClickTab});
    bonus->button->onClick.add({this, &PackageRow::OnClickBonus});
    items->mBtn_Detail->onClick.add({*this, [] { SoundManager::Play_SFX(kClickSound); }});
}
void PackageRow::OnClickTab(int tab) {
    ShopRow* const row = GetItemData();
    if (!row) return;
    // The choice is written into the row's own data, so later redraws keep it. ShopRow's
    // comparison ignores it, so rows with the same kinds stay equal whichever tab is selected.
    row->selected = static_cast<std::size_t>(tab);
    OnUpdatedBlock(*row);
}

void PackageRow::OnUpdatedBlock(const ShopRow& row) {
    tabs->Show(static_cast<int>(row.selected), static_cast<int>(row.kinds.size()));
    Show(goNewMark, row.isNew);
    // Packages are searched first, then monthly products. If neither has the kind, the product's
    // old contents stay, and only the tabs, the mark and the time are updated.
    if (const auto package = PaymentManager::PackageShop().GetbyKind(row.Kind())) {
        ShowPackage(*package);
    } else if (const auto product = PaymentManager::MonthlyShop().GetbyMonthlyKind(row.Kind())) {
        ShowMonthly(*product);
    }
    ShowTime();
}
void PackageRow::ShowPackage(const PackageShopData& package) {
    lbl_Title->text = package.GetPackageName();
    lbl_PackageInfo->text = package.GetPackageContents();
    btnPurchase->Show(package, !package.bBuyItem);
    lbl_Purchase->text = Util::Text("SHOP_PROMOTE_COMPLETE");
    ShowProduct(package, package.GetPrice(), package.m_RewardItemList, !package.bBuyItem);
    ShowBonus(package);
}
void PackageRow::ShowMonthly(const MonthlyShopData& product) {
    std::vector<ObjID> rewards;
    // Monthly rewards are stored as one list per day; they are joined into one list, in order of
    // days, because the slots take a flat one.
    for (const auto& day : product.m_RewardItemList) rewards.insert(rewards.end(), day.begin(), day.end());
    lbl_Title->text = product.ProductTitle;
    lbl_PackageInfo->text = product.ProductContents;
    btnPurchase->Show(product, product.CanBuy());
    ShowProduct(product, product.GetPrice(), rewards, product.CanBuy());
    // A monthly product has no bonus package here, so one that may still be visible from earlier
    // contents is hidden.
    Show(&bonus.object(), false);
}
void PackageRow::ShowProduct(const ShopProduct& product, const PriceTexts& texts, std::span<const ObjID> rewards,
                             bool usable) {
    ShowText(lbl_SaleNotice, Util::Text(texts.strHowToSell));
    ShowText(lbl_EventInfo, texts.strRedRibbon);
    ShowText(lbl_Purchased, usable ? "" : Util::Text("SHOP_PURCHASED"));
    items->Show(rewards, product.PackageKind);
    effects.Show(product.EffectKey);
    const std::string_view color = product.ColorCode;
    // starts_with gives 0 or 1, which is the number of characters to skip, so "#FFAA00" and
    // "FFAA00" both become "FFAA00". A text that can't be read as a color gives the default Color.
    spr_Title_pattern->color = Util::HexStringToColor(color.substr(color.starts_with('#'))).value_or(Color());
    Util::TextureFromPackageShopData(tex_PackageImage, go_Group_Loading, product);
}
void PackageRow::ShowTime() {
    const ShopRow* const row = GetItemData();
    // Monthly products aren't found among the packages, so their timer text is empty.
    const auto package = row ? PaymentManager::PackageShop().GetbyKind(row->Kind()) : nullptr;
    ShowText(lbl_Timer, package ? TimeOf(*package) : "");
}

void PackageRow::ShowBonus(const PackageShopData& package) {
    const auto& event = package.EventPackageInfo;
    // A bonus needs an event, a package to give and a picture for it; with one of them missing,
    // the button is hidden.
    const bool hasBonus = event && event->PresentPackageKind != 0 && !event->SpriteImageKey.empty();
    Show(&bonus.object(), hasBonus);
    bonus->glow.Show(hasBonus ? "FX_UI_ICONIMPACT_YELLOW" : "");
    // The return also protects the lines below, which read the event without testing it again.
    if (!hasBonus) return;
    bonus->text->text = Util::Text(package.BonusText);
    Util::SpriteTo(bonus->icon, event->SpriteImageKey);
}
void PackageRow::OnClickBonus() {
    const ShopRow* const row = GetItemData();
    const auto package = row ? PaymentManager::PackageShop().GetbyKind(row->Kind()) : nullptr;
    // The package is looked up anew at the tap, so the popup lists what the catalogue holds now,
    // not what was drawn.
    if (!package || !package->EventPackageInfo) return;
    const auto present = PaymentManager::PackageShop().GetbyKind(package->EventPackageInfo->PresentPackageKind);
    if (present)
        Open<GUI_BoxPackagePopup>({.title = present->GetPackageName(),
                                   .description = Util::Text("MISSION_USE_GEM_SUB_TITLE_01"),
                                   .contents = {{.items = present->m_RewardItemList}}});
}

// A package with pieces of a hero also shows which kind of units he leads.
void HeroPackageRow::ShowPackage(const PackageShopData& package) {
    PackageRow::ShowPackage(package);
    // OnUpdatedBlock sets this mark before it calls ShowPackage, so hiding it here takes effect.
    // In the reverse order the mark would come back.
    Show(goNewMark, false);
    const auto contents = Util::MergeShopPackageItem(package.m_RewardItemList);
    // The first entry with a hero piece decides which hero is meant. Without one, or if the hero
    // table lacks its kind, hero is null and the hero's title and icon are hidden.
    const auto piece = std::ranges::find_if(contents, [](const auto& item) { return item.HeroPieceKIND > 0; });
    const auto* const hero =
        piece != contents.end() ? COMMON_HERO_INFO::Instance().GetDEFAULT(piece->HeroPieceKIND) : nullptr;
    Show(lbl_Title, hero != nullptr);
    ShowText(lbl_Title_Hero, hero ? package.GetPackageNameSecond() : "");
    Show(spr_Title_Hero, hero != nullptr);
    if (hero) Util::SpriteTo(spr_Title_Hero, Util::GetBattleUnitBranchSpriteKey(hero->UnitType));
    go_Buff->Show(package.Highlight_Text);
}

// Gems and gold

// Counts only the points in boxes: points that are sold by themselves are shown elsewhere.
static std::int64_t VIPPointsIn(std::vector<ObjID> rewards) {
    // The parameter is a copy, so erasing entries leaves the package's own list whole.
    std::erase_if(rewards, [](const ObjID& reward) { return reward.Category() != EnumCategory::Item; });
    constexpr std::uint64_t kPoints = ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::VIPPoint);
    for (const Util::MergedItem& item : Util::MergeShopPackageItem(rewards)) {
        if (item.ID.ContentID() == kPoints) return item.Value;
    }
    return 0;
}
void GemGoldRow::OnUpdatedBlock(const ShopRow& row) {
    const auto package = PaymentManager::PackageShop().GetbyKind(row.Kind());
    if (!package) return;
    const PriceTexts texts = package->GetPrice();
    // Packages paid with coins skip the count; 0 leaves the label for VIP points empty.
    const std::int64_t points = package->IsUseCoin ? 0 : VIPPointsIn(package->m_RewardItemList);
    Util::SpriteTo(Sprite_image, package->GetShopImageSpriteKey(0));
    Label_Info->text = package->GetPackageName();
    Label_info_Gold->text = package->GetPackageContents();
    Label_price->text = texts.strPrice;
    ShowText(Label_discount, texts.strOriginPrice);
    ShowText(Label_Info_Sale, texts.strRedRibbon);
    ShowText(Label_Info_Vip, points > 0 ? Util::ThousandSeparateString(points) : "");
    Show(Sprite_Gem, package->IsUseCoin);
    Show(spr_Gem_BG, package->GroupCode == GroupCode::COIN_SHOP);
    seal->Show(package->Highlight_Text);
    effects.Show(package->EffectKey);
}

// Packages for levels

void LevelUpRow::OnInitialized() {
    // The row's data is read at the tap, since the row may show another package by then. The last
    // argument opens the details without a way to buy.
    btn_Locked->onClick.add({*this, [this] {
                                 if (const ShopRow* row = GetItemData())
                                     Util::ShowPackageDetail(row->Kind(), {}, {}, false);
                             }});
}
void LevelUpRow::OnUpdatedBlock(const ShopRow& row) {
    const auto package = PaymentManager::PackageShop().GetbyKind(row.Kind());
    if (!package) return;
    lbl_PackageTitle->text = Util::Text(package->GetPackageName());
    items->Show(package->m_RewardItemList, package->PackageKind);
    // The slot group can have more places than this layout uses, so those from index kSlots on are
    // switched off: of four slots, 2 and 3 go.
    for (std::size_t i = kSlots; i < items->mArrGoItems.size(); ++i) items->mArrGoItems.objectAt(i).setActive(false);
    items->mBtn_Detail->setIsEnabled(!package->bBuyItem && !package->IsLock);  // its popup sells the package
    // Works on a copy, so the changed flag doesn't reach the shared catalogue. The button still
    // can't be used after the purchase, because bBuyItem is passed separately.
    PackageShopData priced = *package;
    priced.IsBuyComplete = false;  // keeps the price visible after the purchase
    btnPurchase->Show(priced, !package->bBuyItem && !package->IsLock);
    Show(go_Purchased, package->bBuyItem);
    Show(btn_Locked, package->IsLock);
    // The glass effect belongs to unlocked rows only; an empty key stands for no effect.
    glass.Show(package->IsLock ? "" : "FX_UI_GLASS");
    Util::TextureFromPackageShopData(tex_MainTexture, nullptr, *package);
}

}  // namespace game
