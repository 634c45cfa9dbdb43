/*
 * Carries out what a battle asks of the screen by passing each call to the window, bar or tooltip
 * that does it. It keeps no state of its own.
 */
#include "world/battle/BattleScreen.h"

#include "core/Windows.h"
#include "ui/battles/GUI_BattleResult.h"
#include "ui/battles/GUI_BattleSuppressionTop.h"
#include "ui/battles/GUI_hero_skillcut.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void BattleScreen::ShowSkill(const SkillCutIn& skill) {
    GUI_hero_skillcut::PlaySkillCutIn(skill);
}
void BattleScreen::WarnOfBoss() {
    GUI_BattleSuppressionTop::ActiveBossAppear();
}
void BattleScreen::ShowBossHealth(const ObjID& boss, float part, bool bySkill) {
    GUI_BattleSuppressionTop::ShowBossHealth(boss, part, bySkill);
}
void BattleScreen::CloseHint() {
    Util::CloseToolTip();
}
void BattleScreen::FadeOutBars() {
    BattleBar::FadeOutAll();
}
bool BattleScreen::ShowResult(TeamSide winner) {
    // False if the result window could not be opened, so the caller can tell that no result is on
    // display.
    return Windows::Open<GUI_BattleResult>({.winner = winner, .isLocal = true}) != nullptr;
}

}  // namespace game
