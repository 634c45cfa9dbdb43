// Passes on to the windows what happens in a battle. Bars show it only while they are open.
//     BattleScreen::ShowSkill({.hero = hero});
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {

struct SkillCutIn {  // the face of a hero who fires his skill
    enum class Look { Replay, EngageAttacker, EngageDefender, EngageMonster };
    ObjID hero;
    Look look = Look::EngageAttacker;
    bool isPlayer = true;
};

}  // namespace game

namespace game::BattleScreen {

void ShowSkill(const SkillCutIn& skill);
void WarnOfBoss();
void ShowBossHealth(const ObjID& boss, float part, bool bySkill = false);  // part: from 0 to 1
void CloseHint();                                                          // the tooltip that explains a skill
void FadeOutBars();
bool ShowResult(TeamSide winner);  // of a battle that only this client computes

}  // namespace game::BattleScreen
