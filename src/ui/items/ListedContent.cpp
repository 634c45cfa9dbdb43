/*
 * Turns contents into rows for a list and draws them. ListContents makes one row per content in
 * the given order, while ListUnpacked has Util::MergeShopPackageItem prepare the contents first,
 * and ListPackage makes one row for the package itself. None of them sets level, isSelected or
 * isLucky; a caller that wants these sets them before the block draws the row.
 */
#include "ui/items/ListedContent.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "model/items/EquipmentNames.h"
#include "platform/sdk/Common.h"
#include "platform/shop/ShopRules.h"
#include "ui/controls/Controls.h"
#include "ui/shop/GUI_Utility.h"

namespace game {

std::string NameOfContent(const ObjID& content) {
    switch (content.Category()) {
        case EnumCategory::Gem:
            return GUI_Utility::GetItemName(content.ContentID());
        case EnumCategory::Equipment:
            return Util::GetEquipmentName(static_cast<std::int64_t>(content.KIND()));
        case EnumCategory::Resource:
        case EnumCategory::Treasure:
        case EnumCategory::Element:
        case EnumCategory::Accelerator:
            return Util::GetObjIDName(content);
        default:
            return Util::GetNameFrom(content);
    }
}

std::vector<ListedContent> ListContents(const std::vector<ObjID>& contents) {
    std::vector<ListedContent> rows;
    for (const ObjID& content : contents) {
        const bool isEquipment = content.Category() == EnumCategory::Equipment;
        // Value1 isn't taken as a number for equipment; each piece is listed as 1.
        rows.push_back({.content = content, .count = isEquipment ? 1 : content.Value1()});
    }
    return rows;
}

// Takes over the ready-made ValueText, which the block prefers to the bare count, and offers the
// likelihoods only for random packages.
static ListedContent Listed(const Util::MergedItem& item) {
    return {.content = item.ID,
            .count = item.Value,
            .amount = item.ValueText,
            .explainsLikelihoods = Util::IsRandomPackage(item.ID.ContentID())};
}
std::vector<ListedContent> ListUnpacked(const std::vector<ObjID>& contents) {
    std::vector<ListedContent> rows;
    for (const Util::MergedItem& item : Util::MergeShopPackageItem(contents)) rows.push_back(Listed(item));
    return rows;
}
ListedContent ListPackage(const ObjID& content) {
    return Listed(Util::MergedItem(content));
}

// The page depends on the player's language; without a language row, the tap does nothing.
void OpenLikelihoods() {
    const LanguageRow* const language = Language::Instance().GetLanguageRow();
    if (language) Corvane::Common::ShowWebviewByUI(true, language->SHOP_PACKAGE_RANDOM, {});
}
void ListedContentBlock::OnInitialized() {
    btn_Getinfo->onClick.add({*this, &OpenLikelihoods});
    lbl_Getinfo->text = Util::Text("SHOP_RANDOM_PROBABILITY");
}
void ListedContentBlock::OnUpdatedBlock(const ListedContent& row) {
    m_ItemSlot->Show(row.content);
    // Level 0 is a real level; a negative one means that the row has none. MakeEquipment comes
    // after Show because it refines the slot that Show has just filled.
    if (row.level >= 0) {
        (*m_ItemSlot)->MakeEquipment({.KIND = static_cast<std::int64_t>(row.content.KIND()), .level = row.level});
    }
    (*m_ItemSlot)->SetCount(false);
    m_Title->text = NameOfContent(row.content);
    // A row from ListContents has no amount text, so its count is formatted here.
    m_ItemCount->text = row.amount.empty() ? Util::WholeAmount(row.count) : row.amount;
    Show(btn_Getinfo, row.explainsLikelihoods);
    goSelect->setActive(row.isSelected);
    // The empty name clears the effect when the block goes from a lucky row to an ordinary one.
    lucky.Show(row.isLucky ? "FX_UI_ITEMLIST_LUCKY" : "");
}

}  // namespace game
