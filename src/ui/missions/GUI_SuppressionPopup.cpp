/*
 * Compares the power of the player's deck with that of the stage's enemies and runs the deck
 * editor with its hero details. The popup sums the enemies from the wave tables and the heroes
 * from the deck. The editor draws each place from the hero in it, opens and closes the detail
 * panels and explains skills in a tooltip. Both use PowerOf for the deck, so the total in the
 * editor and the one in the main part are worked out alike.
 */
#include "ui/missions/GUI_SuppressionPopup.h"

#include <cmath>

#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "engine/Named.h"
#include "model/heroes/HeroContainer.h"
#include "ui/tooltips/GUI_SkillToolTip.h"

namespace game {

static std::string Rounded(double power) {
    return Util::MakeAmountString(static_cast<std::int64_t>(std::nearbyint(power)), {.fullset = true});
}
// Rounds only the sum, so the total can differ from the sum of the figures shown at the places:
// two heroes of 10.4 each show 10, but together 21.
static std::string PowerOf(const ExploreDeck& deck) {
    double power = 0;
    for (int place = 0; place < ExploreDeck::kPlaces; ++place) {
        if (deck.At(place)) power += deck.At(place)->GetExplorBattlePower();
    }
    return Rounded(power);
}

void GUI_SuppressionPopup::OnBuilt() {
    StagePopup::OnBuilt();
    Draws(&GUI_SuppressionPopup::ShowPowers, {ID::DATA_BASE_INFO_HERO});
}
// Scales are in ten-thousandths, and each part loses its fraction before the sum: a scale of 15000
// on a damage of 333 gives 499. Parts of 100, 50 and 350 make 500 for one soldier; a SpawnCount of
// 3 and a UnitCount of 4 turn that into 6000.
static std::int64_t PowerOfEnemies(const COMMON_EXPLOREBATTLE_INFO::tagSTAGE& stage) {
    constexpr std::int64_t kWhole = 10000;
    const auto& table = COMMON_EXPLOREBATTLE_WAVE_INFO::Instance();
    std::int64_t power = 0;
    for (const std::uint32_t kind : stage.Waves) {
        const auto* const wave = table.GetWAVE(kind);
        // A wave without a row counts as one without spawns.
        for (const std::uint32_t group : wave ? wave->Spawns : decltype(wave->Spawns)()) {
            const auto* const spawn = table.GetSPAWN(group);
            // Only the first unit of a spawn is counted; a spawn with no row, no unit or no
            // soldier row adds nothing.
            const auto* const soldier = spawn && !spawn->Unit.empty()
                                            ? COMMON_UNIT_SOLDIER_INFO::Instance().GetTABLE(spawn->Unit[0].KIND())
                                            : nullptr;
            if (!soldier) continue;
            const auto part = [](std::int64_t scale, std::int64_t value) { return scale * value / kWhole; };
            power += (part(stage.AttackScale, soldier->Damage) + part(stage.DefenceScale, soldier->Defense) +
                      part(stage.HPScale, soldier->MaxLife)) *
                     spawn->SpawnCount * spawn->UnitCount;
        }
    }
    return power;
}
void GUI_SuppressionPopup::ShowPowers() {
    // Without a stage row the enemies' label keeps its text, while the deck's power is still
    // updated.
    if (Row()) lbl_power_monster->text = Util::MakeAmountString(PowerOfEnemies(*Row()), {.fullset = true});
    lbl_PowerAllMain->text = PowerOf(Deck());
}

// The deck

void OfficerDeckEditor::Bind(GUIDisplay& window, Done done) {
    ExploreDeckEditor::Bind(window, std::move(done));
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        // The listeners keep this reference, so it must name the element in the member places and
        // not a local copy. The index is captured by value because the loop changes it.
        Place& place = places[static_cast<std::size_t>(i)];
        BindPlace(place.btn_officer, i);
        Listen(window, place.btn_detail, [&place] { game::Show(place.btn_groupDetail, true); });
        // The detail panel is itself a button: a click on it closes it.
        Listen(window, place.btn_groupDetail, [&place] { game::Show(place.btn_groupDetail, false); });
        Listen(window, place.btn_skill, [this, i] { ExplainSkill(i); });
    }
}
void OfficerDeckEditor::Edit(const ExploreDeck& deck) {
    for (const Place& place : places) game::Show(place.btn_groupDetail, false);  // the player may have left one open
    ExploreDeckEditor::Edit(deck);
}
double OfficerDeckEditor::ThirdKey(const HeroObj& hero) const {
    return hero.GradeLevel;
}
static std::string RarityEffect(const HeroObj& hero) {
    return "FX_UI_SUPPRESSION_HERO_SELECT_" + std::to_string(hero.Rare());
}
void OfficerDeckEditor::ShowPlaces() {
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        Place& place = places[static_cast<std::size_t>(i)];
        // The hero comes from Shown, but the leader mark and the total below come from Deck().
        const Hero& hero = Shown(i);
        place.obj_select->setActive(bool(hero));
        place.obj_empty->setActive(!hero);
        place.effect.Show(hero ? "FX_UI_SUPPRESSION_HERO_SELECT;" + RarityEffect(*hero) : "");
        if (hero) {
            place.Show(*hero, i == Deck().LeaderPlace());
        } else {
            // Otherwise the panel of a hero who has left would stay open over the empty place.
            game::Show(place.btn_groupDetail, false);
        }
    }
    lbl_PowerAll->text = PowerOf(Deck());
}
void OfficerDeckEditor::Place::Show(const HeroObj& hero, bool isLeader) {
    // The qualified name is needed because this Show hides the one in OfficerCard.
    OfficerCard::Show(hero);
    lbl_power->text = Rounded(hero.GetExplorBattlePower());
    figures->Show(hero);
    obj_leader->setActive(isLeader);
    // The leader's place shows the skill's cooldown, the other places its skill points.
    obj_skillPoint->setActive(!isLeader);
    obj_skillCooltime->setActive(isLeader);
    const BattleSkillRow* const skill = ExploreSkillOf(hero);
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    game::Show(btn_skill, skill && grade);
    // The labels below keep their old text here; those in the detail panel can still be seen, as
    // only the skill button is hidden.
    if (!skill || !grade) return;
    const ObjID first = grade->GetSkillID(0);
    Util::SpriteTo(spr_iconSkill, skill->SpriteKey);
    lbl_sp->text = lbl_skillSp->text = std::to_string(skill->SkillPoint);
    // CoolTime is in thousandths of a second. The cast keeps the fraction: 12500 becomes 12.5,
    // where an integer division would give 12.
    lbl_cooltime->text = lbl_skillCooltime->text = *Format("{0}s", static_cast<float>(skill->CoolTime) / 1000);
    // A grade without a first skill id is shown as level 1.
    lbl_skillLevel->text = std::to_string(first.IsEmpty() ? 1 : first.Value1());
    lbl_skillLevel_enhance->text = "+" + std::to_string(hero.GetSkillEnhance(first));
}
void OfficerDeckEditor::ShowDragged(const HeroObj& hero, bool isLeader) {
    dragged->Show(hero);
    dragged->obj_leader->setActive(isLeader);
    dragged->effect.Show(RarityEffect(hero));
}
void OfficerDeckEditor::ExplainSkill(int place) const {
    const Hero& hero = Deck().At(place);
    const HeroGradeRow* const grade = hero ? hero->GetQDTGRADE() : nullptr;
    // An empty place or a missing grade ends up as an empty list, so past the next check both hero
    // and grade are known to be there.
    const List<ObjID> skills = grade ? grade->GetExploreBattleSkills() : List<ObjID>();
    if (skills.empty()) return;
    Util::OpenSkillToolTip({.skill = skills[0],
                            .enhance = static_cast<int>(hero->GetSkillEnhance(grade->GetSkillID(0))),
                            .heroKind = hero->Kind(),
                            .heroLevel = hero->Level,
                            .isExplore = true},
                           places[static_cast<std::size_t>(place)].spr_iconSkill->object(),
                           {.openTime = CLIENT_CONST_INFO::TOOLTIP_DELETE_DELAYTIME});
}

static const Named<GUI_SuppressionPopup> s_named;

}  // namespace game
