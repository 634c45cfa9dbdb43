/*
 * Fills two popups about honor: one with the effects of the player's present level, the other with
 * a row for each level in the VIP table. The level number is redrawn when the VIP data changes,
 * whereas the list of effects is built on opening.
 */
#include "ui/player/GUI_CommanderVIPPopups.h"

#include "data/tables/COMMON_VIP_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/UserVIPData.h"

namespace game {

void GUI_CommanderVIPLevelPopup::OnBuilt() {
    Draws(&GUI_CommanderVIPLevelPopup::ShowLevel, {ID::DATA_BASE_INFO_VIP});
    BindControlEvent(_ButtonOK, [this] { Close(); });
}
void GUI_CommanderVIPLevelPopup::OnOpened(const Param&) {
    // The sheet must be filled before the reveal starts, because the reveal works on the same
    // sheet.
    ShowHonorBuffs(*_BuffSheet, User::UserVIPData().LV);
    run(RevealHonorBuffs(_BuffSheet, 0));
}
void GUI_CommanderVIPLevelPopup::ShowLevel() {
    _LabelLevel->text = std::to_string(User::UserVIPData().LV);
}

void GUI_CommanderVIPPopup::ShowLevels() {
    std::vector<Level> rows;
    for (const auto& row : COMMON_VIP_INFO::Instance().GetTABLE()) rows.push_back({row.VIP_LEVEL, row.VIP_EXP_POINT});
    _VIPSheet->SetItems<Block>(std::move(rows));
}
void GUI_CommanderVIPPopup::Block::OnUpdatedBlock(const Level& row) {
    _labelVIPLevel->text = HonorTitle(row.level);
    _labelRequireExp->text = std::to_string(row.points);
}

static const Named<GUI_CommanderVIPLevelPopup> s_level;
static const Named<GUI_CommanderVIPPopup> s_table;

}  // namespace game
