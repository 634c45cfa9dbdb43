/*
 * Builds the rows of a hero's skill sheet for a browsed grade and answers taps on them. Rows()
 * takes the skills listed at the hero's highest grade and compares them with the browsed step, so
 * that skills which open later appear as locked rows. Refresh() keeps the hero and the step,
 * because OnClicked() needs both later for the tooltip, and hands the rows to the sheet, whose
 * blocks draw them in OnUpdatedBlock(). The hero's own step matters only for the lock of the limit
 * skill; the rest follows the browsed step.
 */
#include "ui/heroes/GradeSkillSheet.h"

#include "data/rows/HeroSkills.h"
#include "data/shown/FontColor.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/Global.h"
#include "model/heroes/HeroRules.h"
#include "model/player/ContentStateManager.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

using ItemData = GradeSkillSheet::ItemData;
// Explore and battle skills share this number: after 4 explore rows, at most 6 battle skills are
// considered.
static constexpr std::size_t kMostSkills = 10;  // without the limit skill

// Names the grade alone, although a skill may open only at a certain piece within that grade.
static std::string LockText(std::int64_t grade) {
    return Util::TextFormat("HERO_SKILL_PASSIVE_2ND_COMMON_LOCK02", grade);
}

// The limit skill, which is drawn by lot once a hero is beyond the usual grades.
static std::optional<ItemData> LimitSkill(const GradeSkillSheet::Hero& hero, const Util::HeroStep& step) {
    // The browsed step decides whether there is a row at all, the hero's own step whether it is
    // locked. A hero below this grade who browses beyond it therefore gets a locked row without a
    // skill.
    const std::int32_t unlocked = COMMON_HERO_GRADE_INFO::HERO_LIMITSKILL_UNLOCK_GRADE;
    const bool exists = Global::ContentStateManager().GetContentStateActive(EnumContentState::ENABLE_HEROLIMITSKILL);
    if (!exists || step.Grade < unlocked) return {};
    ItemData item{.isLocked = hero.step.Grade < unlocked, .isLimitSkill = true, .newAddedGrade = unlocked};
    if (!item.isLocked && !hero.HeroRandSkills.empty()) {
        const ObjID& drawn = hero.HeroRandSkills.front();
        // The level follows from the browsed grade and replaces whatever Value1 the drawn skill
        // held: two grades past the last usual one give level 2. Value2 carries the enhancement.
        item.skill = drawn.ModValue1(step.Grade - COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_LEVEL);
        item.enhance = static_cast<int>(drawn.Value2());
        item.showsLevel = item.skill.Value1() > 0;
    }
    return item;
}

// Adds all skills that the hero will ever have, as they are at this step.
template <class Table>
static void AddSkills(std::vector<ItemData>& rows, std::size_t most, const Table& table, List<ObjID> all,
                      List<ObjID> now, const GradeSkillSheet::Hero& hero, const Util::HeroStep& step,
                      const GradeSkillSheet::Look& look) {
    // The list is cut before skills without opening info are skipped. With ten places and one such
    // skill among the first ten, nine rows result and an eleventh skill doesn't move up.
    for (const ObjID& skill : all.first(std::min(all.size(), most))) {
        const SkillNewAddInfo info =
            table.GetNewAddInfo(static_cast<std::int64_t>(hero.id.KIND()), static_cast<std::int64_t>(skill.KIND()));
        if (info.IsEmpty()) continue;
        // Pairs compare the grade first and the piece only on a tie. A skill that opens at (4, 2)
        // is locked at (3, 5) and (4, 1), new at (4, 2) if the look marks new ones, and plainly
        // open at (5, 0).
        const std::pair opens(info.NewAddedGrade, info.NewAddedPiece);
        const std::pair<std::int64_t, std::int64_t> shown(step.Grade, step.Piece);
        // Found by kind, since the same skill may have another level at the browsed step. An open
        // skill that isn't listed there gets level 0, which also hides its level plate.
        const auto same = std::ranges::find(now, skill.KIND(), &ObjID::KIND);
        const std::int64_t level = same == now.end() ? 0 : same->Value1();
        ItemData item{.isNew = look.marksNew && shown == opens,
                      .isLocked = shown < opens,
                      .isExplore = std::is_same_v<Table, COMMON_EXPLORE_HERO_INFO>,
                      .newAddedGrade = info.NewAddedGrade};
        // A locked skill has no level of its own yet, so it is presented at level 1.
        item.skill = info.ID.ModValue1(item.isLocked ? 1 : level);
        item.showsLevel = item.skill.Value1() > 0 && !(item.isLocked && look.hidesLockedLevels);
        if (!item.isLocked) item.enhance = static_cast<int>(Util::GetSkillEnhanceByList(hero.SkillEnhances, info.ID));
        rows.push_back(item);
    }
}

// The order of the rows is fixed here: limit skill, explore skills, battle skills. A missing table
// row for a grade merely leaves its skills out.
std::vector<ItemData> GradeSkillSheet::Rows(const Hero& hero, const Util::HeroStep& step, const Look& look) {
    const auto& heroes = COMMON_HERO_INFO::Instance();
    const auto& explorers = COMMON_EXPLORE_HERO_INFO::Instance();
    const auto kind = static_cast<std::int64_t>(hero.id.KIND());
    const Util::HeroStep highest = Util::HeroMaxGrade(kind);
    std::vector<ItemData> rows;
    if (const auto limitSkill = LimitSkill(hero, step)) rows.push_back(*limitSkill);
    // Taken after the limit skill was added, so that it doesn't use up one of the places for the
    // other skills.
    const std::size_t before = rows.size();

    const auto* const lastExplore = explorers.GetGRADE(kind, highest.Grade);
    if (lastExplore && !lastExplore->BattleSkills.empty()) {
        const auto* const now = explorers.GetGRADE(kind, step.Grade);
        // A hero who has explore skills at his highest grade but none at the browsed one gets no
        // battle skills either, only the limit skill if there is one.
        if (!now || now->BattleSkills.empty()) return rows;
        AddSkills(rows, kMostSkills, explorers, lastExplore->BattleSkills, now->BattleSkills, hero, step, look);
    }
    const auto* const last = heroes.GetGRADE(kind, highest.Grade, highest.Piece);
    const auto* const now = heroes.GetGRADE(kind, step.Grade, step.Piece);
    if (last && now && !now->Skills.empty()) {
        AddSkills(rows, kMostSkills - (rows.size() - before), heroes, last->Skills, now->Skills, hero, step, look);
    }
    return rows;
}

// Scrolls only after Refresh() has given the sheet its new rows.
void GradeSkillSheet::Show(const Hero& hero, const Util::HeroStep& step, const Look& look) {
    Refresh(hero, step, look);
    sheet->SetViewPositionToItemAt(0);
}
void GradeSkillSheet::Refresh(const Hero& hero, const Util::HeroStep& step, const Look& look) {
    m_hero = hero;
    m_step = step;
    // The same kind may occur as an explore skill and as a battle skill, so the kind alone
    // wouldn't tell rows apart. The level is left out, so a skill keeps its key from grade to
    // grade.
    const auto key = [](const ItemData& row) { return std::tuple(row.isLimitSkill, row.isExplore, row.skill.KIND()); };
    sheet->ShowItems<Block>(Rows(hero, step, look), key);
}

// The click handler holds this object's address, so the object must stay in place for as long as
// the window can report events.
void GradeSkillSheet::Bind(GUIDisplay& window, Callable<void()> onLimitSkill) {
    m_onLimitSkill = std::move(onLimitSkill);
    sheet->onEvent[eSheetEvent::DragStart].add({window, [](const SheetNotice&) { Util::CloseToolTip(); }});
    sheet->onEvent[eSheetEvent::ItemClicked].add({window, [this](const SheetNotice& notice) {
                                                      const auto* const item = notice.As<ItemData>();
                                                      const auto* const block =
                                                          dynamic_cast<const Block*>(notice.block.get());
                                                      // The tapped block's icon is passed on as the place
                                                      // for the tooltip, so a notice without a row or a
                                                      // fitting block is ignored.
                                                      if (item && block) OnClicked(*item, block->sprIcon->object());
                                                  }});
}

// Without a handler for the limit skill, a tap on it falls through to the tooltip, like any other
// row.
void GradeSkillSheet::OnClicked(const ItemData& item, const SceneObject& icon) const {
    if (item.isLimitSkill && m_onLimitSkill) {
        return item.isLocked ? void(ToastMessage::Show(LockText(item.newAddedGrade))) : m_onLimitSkill();
    }
    // How far a skill is enhanced is shown from the last usual grade on, but never for the limit skill.
    const bool isEnhanced = !item.isLimitSkill && m_step.Grade >= COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_LEVEL;
    // The default Hero has level 0, which is raised to 1 here.
    Util::OpenSkillToolTip({.skill = item.skill,
                            .enhance = isEnhanced ? item.enhance : 0,
                            .heroKind = static_cast<std::int64_t>(m_hero.id.KIND()),
                            .heroLevel = std::max(m_hero.level, 1),
                            .isExplore = item.isExplore,
                            .more = item.isLocked ? "\n" + LockText(item.newAddedGrade) : ""},
                           icon);
}

// Sets each part anew, including the hidden ones, so that nothing is left from a row shown
// earlier. The icon's sprite is the exception: without view data it keeps its old picture and is
// only hidden.
void GradeSkillSheet::Block::OnUpdatedBlock(const ItemData& item) {
    const auto look = Util::GetSkillViewData(item.skill);
    game::Show(goNew, item.isNew);
    game::Show(goLocked, item.isLocked);
    game::Show(sprIcon, !item.isLocked && look);
    if (look) Util::SpriteTo(sprIcon, look->icon);
    lblLevelName->text = look ? Util::Text(look->name) : "";
    Util::LabelColorTo(lblLevelName, item.isLocked ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    game::Show(goLevelUI, item.showsLevel);
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, item.skill.Value1(), Util::LevelPlate::Normal,
                     item.isLocked ? Util::LevelState::Gray : Util::LevelState::Normal);
    game::Show(lblEnhance, item.enhance > 0);
    lblEnhance->text = "+" + std::to_string(item.enhance);
}

}  // namespace game
