/*
 * Lists a treasure's skill texts for all levels that have skills, not just the one it has reached.
 * ShowLevels gathers the table rows of the treasure's kind, and each becomes an ItemData that a
 * Block draws.
 */
#include "ui/base/GUI_SecretsafeSkillInfoPopup.h"

#include <algorithm>

#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/items/Treasure.h"

namespace game {

void GUI_SecretsafeSkillInfoPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_SecretsafeSkillInfoPopup::ShowLevels);
}
void GUI_SecretsafeSkillInfoPopup::ShowLevels() {
    if (m_param.contentID == 0) return Close();
    const Treasure treasure(m_param.contentID);
    // Unlike a content ID of 0, a treasure without look or row leaves the popup open with nothing
    // drawn.
    if (!treasure.look || !treasure.row) return;
    m_lblTitle->text = Util::Text(treasure.look->Name);
    std::vector<ItemData> rows;
    for (const Treasure::Row& row : COMMON_TREASURE_INFO::Instance().GetCollectTABLE(treasure.row->KIND)) {
        if (!row.Skills.empty()) rows.push_back({row.LV, TreasureSkillText(treasure.look, &row)});
    }
    // Sorting by level keeps the list independent of the order in the table.
    std::ranges::sort(rows, {}, &ItemData::level);
    m_sheetSkillDesc->SetItems<Block>(std::move(rows));
    m_sheetSkillDesc->SetViewPositionToItemAt(0);
}
void GUI_SecretsafeSkillInfoPopup::Block::OnUpdatedBlock(const ItemData& row) {
    m_lblDesc->text = row.skill;
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, row.level);
}

static const Named<GUI_SecretsafeSkillInfoPopup> s_named;

}  // namespace game
