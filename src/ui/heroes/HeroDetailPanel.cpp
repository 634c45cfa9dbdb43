/*
 * Fills the panel that tells who a hero is. Show stores just the hero's id, and ShowStats looks
 * him up in User::HeroContainer() on each call, so a click or the timer redraws from the data of
 * that moment. Two flags, m_isExplore and m_isUnfolded, decide what is visible; whatever changes
 * one of them calls ShowStats afterwards. Bind has to run before a click can unfold the panel,
 * because the timer that folds it again runs on m_window.
 */
#include "ui/heroes/HeroDetailPanel.h"

#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroRules.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void HeroDetailPanel::Bind(GUIDisplay& window) {
    m_window = window;
    Listen(window, panel->btnInfoDetail, [this] {
        Unfold(true);
        // Stops the countdown of an earlier click, which would otherwise fold the panel before the
        // new ten seconds are over.
        m_folding.stop();
        m_folding = m_window->run(FoldLater());
    });
    Listen(window, panel->btnInfoChange, [this] {
        m_isExplore = !m_isExplore;
        ShowStats();
    });
    Listen(
        window, panel->btnLevel, [this] { ExplainLevel(); }, "");
}

void HeroDetailPanel::Show(const HeroObj& hero, const Util::HeroStep& looked) {
    m_hero = hero.MyObjID;
    const HeroRow* const row = hero.GetQDTDEFAULT();
    panel->lblName->text = row ? Util::Text(row->Name) : "";
    panel->lblName->color = Util::GetHeroRareColor(hero.Rare());
    panel->stars.Show({hero.GradeLevel, hero.GradePiece});
    ShowLevel(hero, looked);
    ShowStats();
}

// Shows the hero's level, and how far he can rise before he needs a higher grade or headquarters.
void HeroDetailPanel::ShowLevel(const HeroObj& hero, const Util::HeroStep& looked) {
    const auto& heroes = COMMON_HERO_INFO::Instance();
    // For a looked-at grade above the hero's own, the limit is that of the looked-at grade. A hero
    // of grade 3 looked at as grade 4 gets the highest level for grade 4, in SKYBLUE_2, and never
    // counts as highest.
    const bool looksAhead = looked.Grade > hero.GradeLevel;
    const std::int64_t most = heroes.GetHeroMaxLevelOfCondition(
        hero.Kind(), looksAhead ? looked.Grade : hero.GradeLevel, User::CastleLevel());
    // At the highest level of all, the limit is left out: "50" instead of "50 / 50".
    const bool isHighest = !looksAhead && hero.Level >= heroes.GetHeroMaxLevel(hero.Kind());
    panel->lblLevelVal->text = std::to_string(hero.Level) + (isHighest ? "" : " / " + std::to_string(most));
    // With a limit of 30, level 29 is white and level 30 is red, unless 30 is also the hero's
    // highest level.
    const FONT_COLOR color = looksAhead                       ? FONT_COLOR::SKYBLUE_2
                             : isHighest || hero.Level < most ? FONT_COLOR::WHITE_1
                                                              : FONT_COLOR::RED_1;
    Util::LabelColorTo(panel->lblLevelTitle, color);
    Util::LabelColorTo(panel->lblLevelVal, color);
}

void HeroDetailPanel::ShowStats() {
    using enum EnumBuffCategory;
    const auto hero = User::HeroContainer().GetData(m_hero);
    if (!hero) return;
    // The two flags make four cases, and exactly one of these four groups is visible in each.
    game::Show(&panel->explore.object(), m_isExplore && !m_isUnfolded);
    game::Show(&panel->exploreDetail.object(), m_isExplore && m_isUnfolded);
    game::Show(panel->Group_InfoDefault, !m_isExplore && !m_isUnfolded);
    game::Show(panel->Group_InfoDetail, !m_isExplore && m_isUnfolded);
    game::Show(panel->objInfoDetail, !m_isUnfolded);
    panel->lblInfoStat->text =
        Util::Text(m_isExplore ? "BASE_UI_HERO_CAMP_SKILL_TYPE_01" : "BASE_UI_HERO_CAMP_SKILL_TYPE_02");
    const auto* const explorer = COMMON_EXPLORE_HERO_INFO::Instance().GetHERO(hero->Kind());
    Util::SpriteTo(panel->m_sprUnitType, !m_isExplore ? Util::GetBattleUnitBranchSpriteKey(hero->GetUnitType())
                                         : explorer   ? explorer->Weapon_SpriteKey
                                                      : "");

    // Counts the rows of the three lists, which hold four labels each; a fifth stat would need
    // longer lists. It moves on in the last assignment, after all three labels of a row are set.
    std::size_t line = 0;
    for (const EnumBuffCategory stat : {CP, BaseDamage, MaxLife, Defense}) {
        const HeroStatParts parts = PartsOf(stat, *hero);
        panel->listLblStat[line]->text = parts.whole;
        panel->listLblLevelBuff[line]->text = parts.ofLevel;
        panel->listLblOtherBuff[line++]->text = parts.ofRest;
    }
    if (const HeroGradeRow* const grade = hero->GetQDTGRADE()) {
        panel->explore->Show(*grade, hero->Level);
        panel->exploreDetail->Show(*grade, hero->Level);
    }
}

void HeroDetailPanel::Unfold(bool unfold) {
    m_isUnfolded = unfold;
    ShowStats();
}
// Runs until m_folding is stopped or the ten seconds are over.
Routine HeroDetailPanel::FoldLater() {
    co_await seconds(10);
    Unfold(false);
}
bool HeroDetailPanel::Fold() {
    const bool was = m_isUnfolded;
    // Stopped even if the panel is already folded, so that no old countdown can fold it after a
    // later unfolding.
    m_folding.stop();
    if (was) Unfold(false);
    return was;
}

void HeroDetailPanel::ExplainLevel() {
    const auto hero = User::HeroContainer().GetData(m_hero);
    // No hint for a hero who already stands at the step that the requirements allow.
    if (!hero || Util::HeroMaxGradeByRequirement(hero->Kind()) == Util::HeroStep{hero->GradeLevel, hero->GradePiece}) {
        return;
    }
    SoundManager::Play_SFX(kClickSound);
    Util::OpenHint(Util::Text("BASE_HERO_UPGRADE_MAX_LEVEL_LIMIT_DESC"), panel->btnLevel->object(), 3);
}

}  // namespace game
