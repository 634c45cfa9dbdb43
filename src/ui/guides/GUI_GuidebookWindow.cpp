/*
 * Builds a sorted list of help topics on opening and shows the chosen topic's pages beside their
 * title. OnOpened joins two tables into rows, and OnRefreshed then selects the first row.
 * Selection ends in OnSelected, which needs nothing but the row itself, so all that the pages
 * require must be stored there.
 */
#include "ui/guides/GUI_GuidebookWindow.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"

namespace game {

std::string GUI_GuidebookWindow::MainTitle() const {
    return Util::Text("COMMON_UI_SETTING_GUIDEBOOK");
}
void GUI_GuidebookWindow::OnBuilt() {
    sheetGuideList->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(sheetGuideList, eSheetEvent::ItemSelected, &GUI_GuidebookWindow::OnSelected);
}

void GUI_GuidebookWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
    const auto& helps = CLIENT_HELP_POPUP_INFO::Instance();
    std::vector<const CLIENT_HELP_POPUP_INFO::tagGUIDE*> guides;
    for (const auto& guide : helps.GetGUIDE()) {
        // A guide with an order below 1 is left out of the list.
        if (guide.Order >= 1) guides.push_back(&guide);
    }
    // Equal orders are settled by KIND, which keeps the list stable: (2,5), (1,9), (1,3) becomes
    // (1,3), (1,9), (2,5).
    std::ranges::sort(guides, {}, [](const auto* guide) { return std::pair(guide->Order, guide->KIND); });
    std::vector<ItemData> rows;
    for (const auto* const guide : guides) {
        ItemData& row = rows.emplace_back();  // a guide without a name stays blank
        const auto* const named = helps.GetDEFAULT(guide->KIND);
        if (named) row = {guide->KIND, guide->SpriteKey, Util::Text(named->Name), {guide->LV.begin(), guide->LV.end()}};
    }
    sheetGuideList->SetItems<Block>(std::move(rows));
}
// Shows the pages of the first guide at once.
void GUI_GuidebookWindow::OnRefreshed(const Param&, bool opening) {
    // A later refresh must not throw the reader back to the first topic, so selection and scroll
    // position are set only on opening.
    if (!opening) return;
    sheetGuideList->SelectItemAt(0);
    sheetGuideList->SetViewPositionToItemAt(0);
}

void GUI_GuidebookWindow::OnSelected(ItemData& guide) {
    lbl_DetailTitle->text = guide.title;
    HelpSubUICopy.ShowPages(*sheetGuideDetail, guide.kind, guide.pages);
}
void GUI_GuidebookWindow::Block::OnUpdatedBlock(const ItemData& item) {
    Util::SpriteTo(sprIcon, item.spriteKey);
    lblTitle->text = item.title;
}

static const Named<GUI_GuidebookWindow> s_named;

}  // namespace game
