/*
 * Fills a line with an item's tile, name and amount, and offers the page of likelihoods for random
 * packages.
 */
#include "ui/shop/ContentRow.h"

#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "platform/sdk/Common.h"
#include "ui/controls/Controls.h"
#include "ui/shop/GUI_Utility.h"

namespace game {

void OpenLikelihoods() {
    const LanguageRow* const language = Language::Instance().GetLanguageRow();
    // Without a language row there is no page to name, so the click does nothing.
    if (language) Corvane::Common::ShowWebviewByUI(true, language->SHOP_PACKAGE_RANDOM, {});
}
void ContentRow::OnInitialized() {
    btn_Getinfo->onClick.add({*this, &OpenLikelihoods});
    lbl_Getinfo->text = Util::Text("SHOP_RANDOM_PROBABILITY");
}
void ContentRow::OnUpdatedBlock(const Util::MergedItem& item) {
    itemSlot->Show(item.ID);
    itemSlot->wrapper->SLOT().SetCount(false);  // which stands beside it
    lbl_name->text = GUI_Utility::GetItemName(item.ID.ContentID());
    lbl_count->text = item.ValueText;
    // Set both ways on each update, because the block may have drawn a random package just before.
    Show(btn_Getinfo, Util::IsRandomPackage(item.ID.ContentID()));
}

}  // namespace game
