// A line of a list that tells what a box holds: its tile, its name and how much of it.
//     sheet->SetItems<ContentRow>(Util::MergeShopPackageItem(rewards));
#pragma once
#include "platform/shop/ShopRules.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

void OpenLikelihoods();  // a page of the web: how likely each content of a random box is

class ContentRow final : public UISheetBlock<Util::MergedItem> {
public:
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};
    Bound<Label> lbl_name{"lbl_name"}, lbl_count{"lbl_count"};
    Bound<Button> btn_Getinfo{"btn_Getinfo"};  // OpenLikelihoods, of a random one
    Bound<Label> lbl_Getinfo{"btn_Getinfo/lbl_Getinfo"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const Util::MergedItem& item) override;
};
struct ContentTitle {
    std::string text;
};
class ContentTitleRow final : public UISheetBlock<ContentTitle> {
public:
    static constexpr const char* OBJECTID = "sheetblock_Title";
    Bound<Label> lbl_Title{"lbl_Title"};

protected:
    void OnUpdatedBlock(const ContentTitle& title) override { lbl_Title->text = title.text; }
};

}  // namespace game
