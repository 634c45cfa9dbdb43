/*
 * Turns the monster table into lines of text, one for a monster whose first reward gives pass
 * points, and fills the list with them in table order. The rows hold finished text, so the blocks
 * look nothing up.
 */
#include "ui/shop/GUI_PointListPopup.h"

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"

namespace game {

void GUI_PointListPopup::OnBuilt() {
    m_closeButtons = {btn_Confirm};
    Draws(&GUI_PointListPopup::ShowAll);
}
void GUI_PointListPopup::ShowAll() {
    static constexpr std::string_view kTexts[] = {"COMMON_UI_NEWBIE_PASS_POINT_POPUP",
                                                  "COMMON_UI_NEWBIE_PASS_POINT_POPUP_1",
                                                  "COMMON_UI_NEWBIE_PASS_POINT_POPUP_2"};
    std::vector<ItemData> rows;
    for (const auto& monster : COMMON_MONSTER_INFO::Instance().GetTABLE()) {
        const ObjID reward = monster.Rewards.empty() ? ObjID() : monster.Rewards.front();
        const auto* const row = reward.Category() == EnumCategory::Rewards
                                    ? COMMON_REWARDS_INFO::Instance().GetTABLE(reward.KIND())
                                    : nullptr;
        // Types count from 1: type 1 takes kTexts[0] and type 3 takes kTexts[2]. A type of 0, a
        // larger one or a negative one, which the cast makes huge, is skipped.
        const auto type = static_cast<std::size_t>(monster.Type);
        if (!row || row->PassPoint == 0 || type < 1 || type > std::size(kTexts)) continue;
        rows.push_back({Util::TextFormat(kTexts[type - 1], monster.Level, row->PassPoint)});
    }
    sheet_Info->SetItems<Block>(std::move(rows));
    sheet_Info->SetViewPosition(0, 0);
}

static const Named<GUI_PointListPopup> s_named;

}  // namespace game
