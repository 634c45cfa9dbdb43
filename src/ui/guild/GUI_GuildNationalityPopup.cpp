/*
 * Fills a sheet with one flag block per row of the national flag table, scrolls it to the
 * nationality that the caller passed in, and hands a clicked value to the caller's callback before
 * closing. The popup sends nothing to the server itself; saving the choice is up to the callback.
 * Block and AllNations work without an open popup, so another sheet can show the same flags.
 */
#include "ui/guild/GUI_GuildNationalityPopup.h"

#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_NATIONAL_FLAG_INFO.h"
#include "engine/Named.h"

namespace game {

void GUI_GuildNationalityPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_GuildNationalityPopup::ShowNations);
    BindSheetEvent(sheetNations, eSheetEvent::ItemClicked, &GUI_GuildNationalityPopup::OnNation);
}
std::vector<int> GUI_GuildNationalityPopup::AllNations() {
    std::vector<int> nations;
    for (const auto& row : COMMON_NATIONAL_FLAG_INFO::Instance().GetTABLE())
        nations.push_back(static_cast<int>(row.KIND));
    return nations;
}
void GUI_GuildNationalityPopup::ShowNations() {
    std::vector<int> nations = AllNations();
    // The position has to be taken before the vector is moved into the sheet. With nations 3, 7, 9
    // and nationality 7 it is 1.
    const auto now = std::ranges::find(nations, m_param.nationality) - nations.begin();
    sheetNations->SetItems<Block>(std::move(nations));
    sheetNations->SetViewPositionToItemAt(static_cast<int>(now));
}
void GUI_GuildNationalityPopup::OnNation(int& nationality) {
    // The callback is optional; without one a click just closes the popup. The nationality that
    // was already set is reported too, so a caller who cares must compare.
    if (m_param.onChosen) m_param.onChosen(nationality);
    Close();
}

void GUI_GuildNationalityPopup::Block::OnUpdatedBlock(const int& nationality) {
    const auto* const row = COMMON_NATIONAL_FLAG_INFO::Instance().GetTABLE(nationality);
    Util::SpriteTo(spr_Flag, Util::GetGuildNationalitySpriteKey(nationality));
    // A nationality without a table row gets an empty name instead of a null access.
    lbl_Name->text = row ? Util::Text(row->Name) : "";
}

static const Named<GUI_GuildNationalityPopup> s_named;

}  // namespace game
