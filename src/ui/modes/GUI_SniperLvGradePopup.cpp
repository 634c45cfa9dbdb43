/*
 * Lets the player step through a hero's grades and lists the sniper skills that the browsed grade
 * brings. Two steps are kept apart: the hero's own, which the star row shows, and m_browsed, which
 * the selection marks and the skill list follow. The arrows and star buttons work out a new step
 * and pass it to Browse, the one place that redraws both. Limit grades reuse the same star
 * buttons, so StarOf and SelectGrade must stay each other's inverse.
 */
#include "ui/modes/GUI_SniperLvGradePopup.h"

#include <algorithm>

#include "core/QDebug.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroRules.h"
#include "model/heroes/ModeHero.h"

namespace game {

using Grades = COMMON_HERO_GRADE_INFO;

static bool IsLimit(const Util::HeroStep& step) {
    return Util::IsHeroLimitGrade(step.Grade, step.Piece);
}
// Limit grades begin with the first star again.
static int StarOf(const Util::HeroStep& step) {
    // The result counts from 0, like the buttons: normal grade 3 gives star 2. For limit grades,
    // DEFAULT_GRADE_LEVEL + 2 with the default piece gives star 1, while another piece gives star
    // 2, because it already belongs to the following star.
    if (!IsLimit(step)) return step.Grade - 1;
    return step.Grade - Grades::DEFAULT_GRADE_LEVEL - (step.Piece == Grades::DEFAULT_GRADE_PIECE ? 1 : 0);
}

void GUI_SniperLvGradePopup::BuffBlock::OnUpdatedBlock(const ItemData& item) {
    m_lbl_Title->text = item.szName;
    m_lbl_Dec->text = item.szDec;
    m_lbl_Lv->text = item.szLv;
    Util::SpriteTo(m_spr_Icon, item.szSpriteKey);
}

void GUI_SniperLvGradePopup::OnBuilt() {
    using Me = GUI_SniperLvGradePopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btn_Left, &Me::OnClickLeft);
    BindControlEvent(m_btn_Right, &Me::OnClickRight);
    BindControlEvent(m_btn_OK, &Me::OnClickOk);
    for (int star = 0; star < HeroStars::kCount; ++star) {
        m_list_Grad[static_cast<std::size_t>(star)].btn_Grad->onClick.add({*this, [this, star] { SelectGrade(star); }});
    }
}
void GUI_SniperLvGradePopup::Begin() {
    // ShowAll takes a grade of 0 as nothing browsed yet, so a new hero opens at its own grade and
    // not where the last one was left.
    m_browsed = {};
}
void GUI_SniperLvGradePopup::ShowAll() {
    if (m_param.HeroID.IsEmpty()) return Close();
    m_hero = User::HeroContainer().FindHeroByKind(Kind());
    const Util::HeroStep own = m_hero ? Util::HeroStep{m_hero->GradeLevel, m_hero->GradePiece}
                                      : Util::HeroStep{1, Grades::DEFAULT_GRADE_PIECE};
    // A missing hero is passed with grade 0 here, although browsing starts at grade 1.
    stars.Show(m_hero ? own : Util::HeroStep{0, Grades::DEFAULT_GRADE_PIECE});
    // A redraw keeps the grade the player is looking at.
    Browse(m_browsed.Grade > 0 ? m_browsed : own);
}

void GUI_SniperLvGradePopup::Browse(const Util::HeroStep& step) {
    m_browsed = step;
    for (int star = 0; star < HeroStars::kCount; ++star) {
        // A star outside the row matches no button, so nothing is marked then.
        m_list_Grad[static_cast<std::size_t>(star)].go_Select->setActive(star == StarOf(step));
    }
    constexpr std::array kEffects{EnumBuffCategory::Collect, EnumBuffCategory::SniperBreathVolume,
                                  EnumBuffCategory::SniperSightVolume};
    const auto& heroes = COMMON_HERO_INFO::Instance();
    const HeroGradeRow* const grade = heroes.GetGRADE(Kind(), step.Grade, step.Piece);
    std::vector<ItemData> rows;
    constexpr std::size_t kSkills = 10;
    // At most 10 skills are taken. The minimum is needed because first() must not ask for more
    // than there are: 14 skills give 10, 4 give 4. Without a grade row the list is empty, and so
    // is the sheet.
    const List<ObjID> skills = grade ? grade->Skills.first(std::min(grade->Skills.size(), kSkills)) : List<ObjID>();
    for (const ModeSkill& skill : Util::GetModeSkills(skills, kEffects)) {
        ItemData row{.szName = skill.Name(), .szLv = std::to_string(skill.level)};
        // Without a tooltip row the skill still appears, with its name and level but no
        // description or icon.
        if (const auto* const words = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetTABLE(skill.buff->GetNameDesc())) {
            // The description depends on the hero's level; level 1 stands in for a hero the player
            // doesn't have.
            row.szDec = words->GetSkillDesc({.skillRevise = heroes.GetSkillRevise(Kind(), m_hero ? m_hero->Level : 1)});
            row.szSpriteKey = skill.buff->GetSpriteKey();
        }
        rows.push_back(std::move(row));
    }
    m_Sheet_Buff->SetItems<BuffBlock>(std::move(rows));
    // The list of the grade before may have been scrolled down.
    m_Sheet_Buff->SetViewPositionToItemAt(0);
}

void GUI_SniperLvGradePopup::OnClickLeft() {
    const Util::HeroStep before = Util::GetHeroGrade(Kind(), m_browsed, true);
    // An unchanged step means there is nothing further back, so browsing settles on the first
    // grade.
    Browse(before == m_browsed ? Util::HeroStep{1, Grades::DEFAULT_GRADE_PIECE} : before);
}
void GUI_SniperLvGradePopup::OnClickRight() {
    const Util::HeroStep next = Util::GetHeroGrade(Kind(), m_browsed);
    if (!m_hero) {  // limit grades are only for players who have the hero
        const Util::HeroStep last{Grades::DEFAULT_GRADE_LEVEL, Grades::DEFAULT_GRADE_PIECE};
        // From the last normal grade on, this keeps giving that same grade.
        return Browse(next.Grade < last.Grade ? next : last);
    }
    const Util::HeroStep most = Util::HeroMaxGrade(Kind());
    if (most.Grade == 0 || next == m_browsed) return;
    // A hero below the last normal grade can't look ahead into the limit grades.
    if (m_hero->GradeLevel < Grades::DEFAULT_GRADE_LEVEL && IsLimit(next)) return;
    Browse(next.Grade >= most.Grade && next.Piece >= most.Piece ? most : next);
}
void GUI_SniperLvGradePopup::SelectGrade(int star) {
    std::int32_t grade = star + 1;
    if (m_hero) {
        // The buttons mean limit grades only while one is being browsed. Star index 2 is grade 3
        // otherwise, and DEFAULT_GRADE_LEVEL + 3 here.
        if (m_hero->GradeLevel >= Grades::DEFAULT_GRADE_LEVEL && IsLimit(m_browsed))
            grade += Grades::DEFAULT_GRADE_LEVEL;
        const Util::HeroStep most = Util::HeroMaxGrade(Kind());
        if (most.Grade < 1) return QDebug::LogError("COMMON_HERO_INFO - Grade Table Data Err");
        // A star beyond the hero's highest grade is ignored, and the browsed grade stays.
        if (grade > most.Grade) return;
    }
    Browse({grade, Grades::DEFAULT_GRADE_PIECE});
}

static const Named<GUI_SniperLvGradePopup> s_named;

}  // namespace game
