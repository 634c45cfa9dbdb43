/*
 * Draws the tabs and categories of the achievement popup. The items carry only a kind, and each
 * block looks up its row in the achievement table when it is drawn.
 */
#include "ui/battles/GUI_WorldAchievementPopup_Sheet.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_WORLD_WAR_ACHIEVEMENT_INFO.h"
#include "engine/Named.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_WorldAchievementPopup_Sheet::TabBlock::OnUpdatedBlock(const Tab& tab) {
    const auto* const row = COMMON_WORLD_WAR_ACHIEVEMENT_INFO::Instance().GetTAB(tab.kind);
    // Nothing has been set before this test, so a kind without a row leaves the block as it was.
    if (!row) return;
    lblText->text = Util::Text(row->TextKey);
    Util::SpriteTo(sprIcon, row->SpriteKey);
    btnBlock->allowOnClickEventWhenDisabled = true;  // all tabs but the selected one only look disabled
    SetUsable(btnBlock, tab.isSelected);
}
void GUI_WorldAchievementPopup_Sheet::CategoryBlock::OnUpdatedBlock(const Category& category) {
    const auto* const row = COMMON_WORLD_WAR_ACHIEVEMENT_INFO::Instance().GetMISSIONCATEGORY(category.kind);
    if (!row) return;
    lblTitle->text = Util::Text(row->TitleTextKey);
    lblDesc->text = Util::Text(row->DescTextKey);
}

static const Named<GUI_WorldAchievementPopup_Sheet> s_named;

}  // namespace game
