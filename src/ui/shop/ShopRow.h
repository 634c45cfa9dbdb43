// The rows of the shop window that sell something. They draw the current state of the catalogue, so the data of a row
// only names its products, and tells whether they were new when the page opened.
//     sheet->ShowItems<PackageRow>(RowsOf(tab), &ShopRow::kinds);
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/PackageContents.h"
#include "ui/shop/PackagePriceTab.h"
#include "ui/shop/PurchaseButton.h"

namespace game {

struct ShopTabInfoEx;

struct ShopRow {
    std::vector<int> kinds;    // a package, several of one pack, or a monthly product
    std::size_t selected = 0;  // index of the package that is shown
    bool isNew = false;

    int Kind() const { return kinds[selected]; }
    bool Select(int kind);  // false: the row doesn't have it
    // Rows with the same products are equal, so that a row keeps the tab that the player has selected.
    bool operator==(const ShopRow& other) const { return kinds == other.kinds; }
};
std::vector<ShopRow> RowsOf(const ShopTabInfoEx& tab);  // empty: the tab offers nothing

// Two texts of a product that stand out, "+30%;attack".
struct Highlight {
    Bound<Label> first{"first"}, second{"second"};
    void Show(std::string_view texts) const;
};

class PackageRow : public UISheetBlock<ShopRow> {
public:
    static constexpr const char* OBJECTID = "block_Package";
    void ShowTime();  // time until the offer ends, or until it can be bought again

    Bound<PackagePriceTab> tabs{"PackagePriceTab"};
    Bound<TextureWidget> tex_PackageImage{"tex_PackageImage"};
    Bound<SceneObject> go_Group_Loading{"go_Group_Loading"}, goNewMark{"goNewMark"};
    Bound<Sprite> spr_Title_pattern{"spr_Title_pattern"};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_PackageInfo{"lbl_PackageInfo"}, lbl_Timer{"lbl_Timer"};
    Bound<Label> lbl_EventInfo{"lbl_EventInfo"}, lbl_SaleNotice{"lbl_SaleNotice"}, lbl_Purchased{"lbl_Purchased"};
    Bound<Label> lbl_Purchase{"PurchaseButton/mBtn_Complete/lbl_Purchase"};  // replaces the price once sold out
    Bound<StaticItemSlotWrapper> items{"StaticItemSlotWrapper"};
    Bound<PurchaseButton> btnPurchase{"PurchaseButton"};
    KeptUIEffect effects{"go_Fx_Root"};

    struct Bonus {  // another package that comes with this one
        Bound<Button> button{""};
        Bound<Sprite> icon{"icon"};
        Bound<Label> text{"text"};
        KeptUIEffect glow{"glow"};
    };
    BoundGroup<Bonus> bonus{"btn_BonusPackage"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ShopRow& row) override;
    virtual void ShowPackage(const PackageShopData& package);

private:
    void ShowMonthly(const MonthlyShopData& product);
    void ShowProduct(const ShopProduct& product, const PriceTexts& texts, std::span<const ObjID> rewards, bool usable);
    void ShowBonus(const PackageShopData& package);
    void OnClickTab(int tab);
    void OnClickBonus();
};

class HeroPackageRow final : public PackageRow {
public:
    Bound<Label> lbl_Title_Hero{"lbl_Title_Hero"};
    Bound<Sprite> spr_Title_Hero{"spr_Title_Hero"};  // the kind of units that the hero leads
    BoundGroup<Highlight> go_Buff{"go_Buff"};

protected:
    void ShowPackage(const PackageShopData& package) override;
};

class GemGoldRow final : public UISheetBlock<ShopRow> {  // a touch anywhere buys it
public:
    static constexpr const char* OBJECTID = "block_MainItem_New";
    Bound<Sprite> Sprite_image{"Sprite_image"}, spr_Gem_BG{"spr_Gem_BG"}, Sprite_Gem{"Sprite_Gem"};
    Bound<Label> Label_Info{"Label_Info"}, Label_info_Gold{"Label_info_Gold"};
    Bound<Label> Label_price{"Label_price"}, Label_discount{"Label_discount"};  // now, and before the discount
    Bound<Label> Label_Info_Vip{"Label_Info_Vip"}, Label_Info_Sale{"Label_Info_Sale"};
    BoundGroup<Highlight> seal{"seal"};
    KeptUIEffect effects{"fx_root"};

protected:
    void OnUpdatedBlock(const ShopRow& row) override;
};

class LevelUpRow final : public UISheetBlock<ShopRow> {  // for a level that the player may not have reached yet
public:
    static constexpr const char* OBJECTID = "block_CommandLvShop";
    static constexpr std::size_t kSlots = 2;
    Bound<TextureWidget> tex_MainTexture{"tex_MainTexture"};
    Bound<Label> lbl_PackageTitle{"lbl_PackageTitle"};
    Bound<StaticItemSlotWrapper> items{"StaticItemSlotWrapper"};
    Bound<PurchaseButton> btnPurchase{"PurchaseButton"};
    Bound<SceneObject> go_Purchased{"go_Purchased"};
    Bound<Button> btn_Locked{"btn_Locked"};  // covers the whole row
    KeptUIEffect glass{"go_EffectRoot"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ShopRow& row) override;
};

}  // namespace game
