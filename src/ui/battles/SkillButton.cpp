/*
 * Builds a row for each of the player's heroes with a skill in battle and lets the button act on
 * it. SkillRows reads the battle's state anew on each call, and a row keeps a pointer to its hero,
 * through which a tap, a hold and the sprites reach the unit. A tap hands the hero to
 * BattleSkillManager; a hold opens a tooltip that m_toolTip remembers, so that the release can
 * close it.
 */
#include "ui/battles/SkillButton.h"

#include <algorithm>
#include <utility>

#include "core/QDebug.h"
#include "data/rows/HeroSkills.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"

namespace game {

static std::int64_t KindOf(const BattleUnitData& hero) {
    return static_cast<std::int64_t>(hero.UnitID.KIND());
}

// State of the heroes

static std::int64_t CoolTimeOf(const BattleUnitData& hero) {  // milliseconds
    // Starts at 0, so the skill counts as ready if the call writes nothing.
    std::int64_t left = 0;
    auto skill = static_cast<std::int32_t>(hero.SkillInfo->SkillKIND);
    BattleAPI::Battle_GetSkillRemainCoolTime(&BattleManager::Info().CombatID, &hero.UnitID, &skill, &left);
    return std::max<std::int64_t>(left, 0);
}
// In explore battles the leader's skill costs nothing, and the other heroes pay from shared points.
static void AddExploreState(SkillRow& row) {
    const BattleSkillInfo& skill = *row.hero->SkillInfo;
    const auto points = BattleContainer::Instance().GetPlayerCommonSkillPoint(row.hero->PlayerID);
    // Enough points give 1 without a ratio, which also covers a cost of 0.
    row.points = row.hero->IsLeaderSquad || points.cur >= skill.SkillPointMax
                     ? 1
                     : BattleGauge{points.cur, skill.SkillPointMax}.Ratio01();
    // A dead squad keeps a cool time and seconds of 0.
    if (!row.isAlive) return;
    const std::int64_t left = CoolTimeOf(*row.hero);
    row.coolTime = BattleGauge{left, skill.CoolTimeMax}.Ratio01();
    // Rounds up, so that 0 appears only when no time is left: 2500 ms give 3, 2000 give 2 and 1
    // gives 1.
    row.seconds = static_cast<int>((left + 999) / 1000);
}
static SkillRow RowOf(const Ptr<BattleUnitData>& hero) {
    const auto& battle = BattleContainer::Instance();
    const TeamSide side = BattleManager::GetPlayerTeamSide();
    SkillRow row{{ObjID(EnumCategory::Hero, hero->UnitID.KIND())}, hero->SquadID, hero};
    row.health = battle.GetSquadHealthInfo(side, hero->SquadID).Ratio01();
    row.isAlive = battle.IsAliveSquad(side, hero->PlayerID.DatabaseID(), hero->SquadID);
    row.isSilent = row.isAlive && hero->IsStateSilence;
    row.isAimed = BattleSkillManager::IsAiming() && BattleSkillManager::GetSquadID() == hero->SquadID;
    if (BattleManager::IsExploreBattle()) {
        AddExploreState(row);
    } else {
        row.points = clamp01(hero->GetSkillPointRatio());
    }
    return row;
}
std::vector<SkillRow> SkillRows() {
    if (BattleManager::Info().ViewSkillItemBlocked) return {};
    auto heroes = BattleContainer::Instance().GetPlayerSquadHeros(BattleManager::GetPlayerTeamSide(),
                                                                  BattleManager::Info().PlayerID);
    // Comes before the rows are made, because the explore state reads SkillInfo without a check.
    std::erase_if(heroes, [](const Ptr<BattleUnitData>& hero) { return !hero->SkillInfo; });
    std::ranges::sort(heroes, {}, [](const Ptr<BattleUnitData>& hero) { return hero->SquadIndex; });
    std::vector<SkillRow> rows;
    for (const Ptr<BattleUnitData>& hero : heroes) rows.push_back(RowOf(hero));
    return rows;
}

// The button

static void Fire(const BattleUnitData& hero) {
    const std::string_view refusal = BattleSkillManager::Press(hero);
    if (!refusal.empty()) ToastMessage::Show(Util::Text(refusal));
}

void SkillButton::OnInitialized() {
    const auto stopExplaining = [this] {
        if (m_toolTip) m_toolTip->Close(true);
    };
    // The handlers ask for the row when the touch comes, so they act on the hero shown then and
    // not on the one at the start.
    btnSkill.Bind(
        *object().getAbove<GUIDisplay>(),
        {.tapped = [this] { Fire(*GetItemData()->hero); }, .held = [this] { Explain(); }, .released = stopExplaining});
}
void SkillButton::OnUpdatedBlock(const SkillRow& row) {
    // Rows arrive in each frame with new gauges; the table lookup and the sprites are needed only
    // after a change.
    if (!ChangedItem()) return;
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(KindOf(*row.hero));
    // A hero that the table lacks gets no background, and the plate is hidden.
    const std::string_view background = hero ? Util::GetHeroBGSpriteKey(hero->Rare, Util::HeroCard::Battle) : "";
    Util::SpriteTo(spr_skill, row.hero->Skill()->SpriteKey);
    Util::SpriteTo(spr_type, background);
    Show(spr_type, !background.empty());
}

// The skill that the hero uses in this battle, as the hero's grade lists it.
static ObjID ListedSkill(const HeroGradeRow& grade) {
    const auto* const fired = grade.GetActiveSkill(BattleManager::BattleType());
    const List<ObjID> skills = BattleManager::IsExploreBattle() ? grade.GetExploreBattleSkills() : grade.Skills;
    for (const ObjID& skill : skills) {
        // The grade's skills are compared in their battle form, but the listed one is returned.
        // Without a match the ID is empty.
        const ObjID behind = Util::ConvertHeroSkill(skill, EnumSkillType::BattleSkill);
        if (fired && std::cmp_equal(behind.KIND(), fired->KIND)) return skill;
    }
    return {};
}
void SkillButton::Explain() {
    const BattleUnitData& unit = *GetItemData()->hero;
    const auto hero = User::HeroContainer().FindHeroByKind(KindOf(unit));
    const HeroGradeRow* const grade = hero ? hero->GetQDTGRADE() : nullptr;
    // A unit that isn't among the player's heroes, or has no grade, opens no tooltip.
    if (!grade) return;
    const bool isLarge = BattleManager::IsExploreBattle() && unit.IsLeaderSquad;
    // The kind and the skill come from the player's own hero, the level and the enhancement from
    // the unit in battle.
    m_toolTip = Util::OpenSkillToolTip({.skill = ListedSkill(*grade),
                                        .enhance = static_cast<int>(unit.SkillEnhance),
                                        .heroKind = hero->Kind(),
                                        .heroLevel = unit.Level,
                                        .isExplore = BattleManager::IsExploreBattle()},
                                       btnSkill.button->object(),
                                       {.positionOffset = {0, isLarge ? 65 : 80},
                                        .openTime = CLIENT_CONST_INFO::TOOLTIP_DELETE_DELAYTIME,
                                        .closedByTouch = false});
}

}  // namespace game
