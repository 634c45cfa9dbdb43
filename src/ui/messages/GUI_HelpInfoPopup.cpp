/*
 * Builds the list of pages for one kind of help. ShowAll collects the levels from the table, and
 * ShowPages turns each into an ItemData with its texts and its measured height. The heights must
 * be known before the sheet gets the entries, because Block::LengthOf reads them from there.
 * HelpSubUI serves both for measuring, as HelpSubUICopy, and for drawing, inside each Block, so
 * both go through the same Set.
 */
#include "ui/messages/GUI_HelpInfoPopup.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_HelpInfoPopup::HelpSubUI::Set(const ItemData& entry) const {
    // While a page is being measured the offset is still 0. In a row it is the value that Measure
    // has found.
    root->localPosition = {0, static_cast<float>(entry.FiexibleRootUpValue), 0};
    Util::SpriteTo(sprIcon, entry.SpriteKey);
    lblSubTitle->text = Util::MakeLabelColorBBCodeText(entry.SubTitle, FONT_COLOR::ORANGE_1);
    lblDesc->text = entry.Desc;
    // The anchors are updated after the texts are set, otherwise Measure could read corners that
    // still fit the previous page.
    sprInner->updateAnchors();
    sprInnerBG->updateAnchors();
}
void GUI_HelpInfoPopup::HelpSubUI::Measure(ItemData& entry) const {
    Set(entry);
    std::optional<Bounds> taken;
    for (const Widget* widget : root->getAll<Widget>()) {
        for (const Vec3& corner : widget->worldCorners()) {
            // The box starts at the first corner found. Starting at the origin would count that
            // point as part of the page.
            if (!taken) taken = Bounds{root->toLocal(corner), {}};
            taken->grow(root->toLocal(corner));
        }
    }
    if (!taken) return;
    // If the widgets reach from y = -130 to y = 10, the height is 140 and the centre is -60, so
    // the root is moved up by 60.
    entry.FiexibleHeight = static_cast<int>(taken->size.y);
    entry.FiexibleRootUpValue = -static_cast<int>(taken->center.y);
}
void GUI_HelpInfoPopup::HelpSubUI::ShowPages(UISheet& sheet, std::int64_t KIND,
                                             const std::vector<std::int64_t>& levels) const {
    std::vector<ItemData> entries;
    root->setActive(true);
    for (const std::int64_t level : levels) {
        const auto* page = CLIENT_HELP_POPUP_INFO::Instance().GetTABLE(KIND, level);
        // A level without a row in the table gets no page.
        if (!page) continue;
        Measure(entries.emplace_back(ItemData{.LV = level,
                                              .SpriteKey = std::string(page->SpriteKey),
                                              .SubTitle = Util::Text(page->Name),
                                              .Desc = Util::Text(page->Desc)}));
    }
    root->setActive(false);
    std::ranges::stable_sort(entries, {}, &ItemData::LV);
    sheet.SetItems<Block>(std::move(entries));
    sheet.SetViewPosition(0, 0);
}

void GUI_HelpInfoPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_HelpInfoPopup::ShowAll);
}
void GUI_HelpInfoPopup::Open(std::int64_t KIND) {
    // The call needs `game::`, because inside this class plain `Open` finds the static method
    // itself.
    if (KIND != 0 && CLIENT_HELP_POPUP_INFO::Instance().GetDEFAULT(KIND)) game::Open<GUI_HelpInfoPopup>({.KIND = KIND});
}
void GUI_HelpInfoPopup::ShowAll() {
    const auto& table = CLIENT_HELP_POPUP_INFO::Instance();
    if (const auto* help = table.GetDEFAULT(m_param.KIND)) lblTitle->text = Util::Text(help->Name);
    std::vector<std::int64_t> levels;
    for (const auto& page : table.GetCollectTABLE(m_param.KIND)) levels.push_back(page.LV);
    HelpSubUICopy.ShowPages(*sheetHelp, m_param.KIND, levels);
}

static const Named<GUI_HelpInfoPopup> s_named;

}  // namespace game
