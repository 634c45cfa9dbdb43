/*
 * Sets the figures of the previous level beside those of the new one. Both columns are read from
 * COMMON_COMMANDER_INFO, so the two levels in m_param are all that the popup needs.
 */
#include "ui/player/GUI_CommanderLevelup.h"

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "engine/Named.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "requests/FunnelLog.h"

namespace game {

void GUI_CommanderLevelup::OnBuilt() {
    NeedParam(m_param);
    m_closeButtons = {btn_Close};
    Draws(&GUI_CommanderLevelup::ShowAll);
}
// Logs the new level however the popup is closed, forced or not.
void GUI_CommanderLevelup::OnClosed(bool) {
    Util::SendFunnelLog(ObjID(EnumCategory::Level, m_param.newLevel));
}
void GUI_CommanderLevelup::ShowAll() {
    lbl_CommanderLevel->text = std::to_string(m_param.newLevel);
    prevPoint->Show(m_param.prevLevel);
    curPoint->Show(m_param.newLevel);
}

// All tactics points that the commander has got up to this level. At level 1 there are none yet.
static std::int64_t TacticsPoints(std::int64_t level) {
    std::int64_t points = 0;
    // Level 1's own gain counts only from level 2 on. If rows 1 to 3 give 2, 1 and 1, level 1 has
    // 0 points, level 2 has 3 and level 3 has 4.
    for (std::int64_t each = 1; level > 1 && each <= level; ++each) {
        const auto* const row = COMMON_COMMANDER_INFO::Instance().GetTABLE(each);
        // A level without a row adds nothing, and the sum goes on.
        for (const ObjID& gain : row ? row->Properties : List<ObjID>()) {
            const bool isTactics = gain.Category() == EnumCategory::Resource &&
                                   IsCommanderSpecialPointType(static_cast<EnumResourcePoint>(gain.KIND()));
            if (isTactics) points += gain.Value1();
        }
    }
    return points;
}
void GUI_CommanderLevelup::Figures::Show(std::int64_t level) const {
    const auto* const row = COMMON_COMMANDER_INFO::Instance().GetTABLE(level);
    // Without a row the labels keep their text.
    if (!row) return;
    const auto text = [](std::int64_t amount) { return Util::MakeAmountString(amount, {.fullset = true}); };
    lbl_CommanderPoint->text = text(TacticsPoints(level));
    lbl_Energy->text = text(row->HaviorPointMAX);
    lbl_BattlePoint->text = text(row->BattlePower);
}

static const Named<GUI_CommanderLevelup> s_named;

}  // namespace game
