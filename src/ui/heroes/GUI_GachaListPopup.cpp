/*
 * Lists the contents of the packages behind the basic and the premium draw in one sheet, as title
 * rows followed by rows of items. ShowAll gathers the rows, RowsOf filters, sorts and splits one
 * package, and the two block types fill in whichever sort of row they receive. RowsOf leaves out
 * contents without an entry in the item table, and ItemBlock relies on this when it reads an
 * item's type.
 */
#include "ui/heroes/GUI_GachaListPopup.h"

#include <algorithm>
#include <iterator>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "engine/Named.h"

namespace game {

void GUI_GachaListPopup::OnBuilt() {
    Draws(&GUI_GachaListPopup::ShowAll);
}
void GUI_GachaListPopup::ShowAll() {
    const std::pair<std::int64_t, std::string_view> sections[] = {
        {COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND, "COMMON_UI_RECRUIT_GET_LIST_01"},
        {COMMON_GACHA_INFO::CONST_PREMIUM_GACHA_KIND, "COMMON_UI_RECRUIT_GET_LIST_02"}};
    std::vector<std::variant<Title, Contents>> rows;
    for (const auto& [kind, title] : sections) {
        const auto* const draw = COMMON_GACHA_INFO::Instance().GetTABLE(kind);
        if (!draw) break;
        const auto package = static_cast<std::int64_t>(draw->PackageID.KIND());
        if (!COMMON_PACKAGE_INFO::Instance().GetTABLE(package)) continue;
        rows.emplace_back(Title{title});
        std::ranges::copy(RowsOf(package), std::back_inserter(rows));
    }
    const Overloaded key{[](const Title& row) { return row.textKey; }, [](const Contents& row) { return row; }};
    rewardSheet->ShowItems<TitleBlock, ItemBlock>(std::move(rows), key);
    rewardSheet->SetViewPositionToItemAt(0);
}

static const ItemRow* ItemOf(const ObjID& content) {
    return COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(content.KIND()));
}
std::vector<GUI_GachaListPopup::Contents> GUI_GachaListPopup::RowsOf(std::int64_t package) {
    const auto order = [](const ObjID& content) {
        const ItemRow* const item = ItemOf(content);
        const bool isPiece = item->Type == EnumItemType::PIECE || item->Type == EnumItemType::COMBINEPIECE;
        // Tuples compare from left to right and false comes before true, so pieces lead. Within a
        // sorting group the minus puts larger amounts first: 50 gives -50, which precedes -10. The
        // kind decides between what is still equal.
        return std::tuple(!isPiece, item->ITEM_SORTING_GROUP, -content.Value1(), content.KIND());
    };
    Contents contents = COMMON_PACKAGE_INFO::Instance().ConvertToObjIDList(package);
    // Must come before the sort, since the order reads the item's row without a null check.
    std::erase_if(contents, [](const ObjID& content) { return !ItemOf(content); });
    std::ranges::stable_sort(contents, {}, order);
    std::vector<Contents> rows;
    for (std::size_t i = 0; i < contents.size(); ++i) {
        // Seven contents open rows at 0 and 5 and so give rows of five and two. An empty package
        // gives no rows.
        if (i % kInARow == 0) rows.emplace_back();
        rows.back().push_back(contents[i]);
    }
    return rows;
}

void GUI_GachaListPopup::TitleBlock::OnUpdatedBlock(const Title& title) {
    titleLabel->text = Util::Text(title.textKey);
}
void GUI_GachaListPopup::ItemBlock::OnUpdatedBlock(const Contents& row) {
    for (std::size_t i = 0; i < itemSlotList.size(); ++i) {
        const ItemSlot& slot = itemSlotList[i];
        // A short last row leaves slots over. They get an empty id, and row[i] is not read for
        // them.
        slot.Show(i < row.size() ? row[i] : ObjID(),
                  {.itemType = i < row.size() ? ItemOf(row[i])->Type : EnumItemType::INVALID});
        if (i < row.size()) slot->SetCount(true, std::to_string(row[i].Value1()));
    }
}

static const Named<GUI_GachaListPopup> s_named;

}  // namespace game
