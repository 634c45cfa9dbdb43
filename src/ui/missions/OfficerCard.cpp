/*
 * Fills the bound widgets of a hero card and of a panel of battle figures from a hero and his
 * table rows. The card takes portrait, background and position from the hero row and leaves the
 * grade marks to ShowGrade. The panel combines the growth values of the hero's grade with his last
 * listed attack. A missing row leaves the card as it was but empties the panel.
 */
#include "ui/missions/OfficerCard.h"

#include "core/text/Format.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/heroes/HeroContainer.h"

namespace game {

static std::string_view IconOf(EnumExplorePosType position) {
    switch (position) {
        case EnumExplorePosType::TANKER:
            return "Win2_Icon_Tanker";
        case EnumExplorePosType::DEALER:
            return "Win2_Icon_Dealer";
        case EnumExplorePosType::NUKER:
            return "Win2_Icon_Widedealer";
        default:
            return "";
    }
}
void ShowGrade(const BoundList<SceneObject>& marks, const HeroObj& hero) {
    // Counts down while the marks go forward. With 5 marks and grade 2, the marks need 5, 4, 3, 2
    // and 1, so only the last two are shown.
    int needed = static_cast<int>(marks.size());
    for (const auto& mark : marks) mark->setActive(hero.GradeLevel >= needed--);
}
void OfficerCard::Show(const HeroObj& hero) const {
    const HeroRow* const row = hero.GetQDTDEFAULT();
    if (!row) return;
    Util::SpriteTo(spr_heroPort, row->UpperPortraitSpriteKey);
    Util::SpriteTo(spr_typeBg, Util::GetHeroBGSpriteKey(row->Rare, Util::HeroCard::Small));
    spr_position->spriteName = IconOf(row->ExplorePosType);
    lbl_level->text = std::to_string(hero.Level);
    lbl_power->text = *Format("{0}", hero.GetExplorBattlePower());
    ShowGrade(obj_groupRank, hero);
}
const BattleSkillRow* ExploreSkillOf(const HeroObj& hero) {
    // The skill depends on the grade as well as on the level row, so a pointer kept across a
    // promotion may name the old skill.
    const HeroLevelRow* const row = hero.GetQDTTABLE();
    return row ? row->GetActiveSkill(EnumBattle::BATTLE_EXPLORE, hero.GradeLevel) : nullptr;
}
void OfficerFigures::Show(const HeroObj& hero) const {
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    const auto* const power = grade ? grade->GetExploreLevelInfo(hero.Level) : nullptr;
    const List<ObjID> attacks = grade ? grade->GetAttacks() : List<ObjID>();
    // The last attack in the list supplies the figures. The empty check must come first, because
    // back() on an empty list is undefined.
    const auto* const attack =
        attacks.empty() ? nullptr : COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(attacks.back().KIND());
    if (!power || !attack) {  // clears the values of the previous hero
        for (const auto& figure : {lbl_attack, lbl_defence, lbl_hp, lbl_critical, lbl_speedNum, lbl_rangeNum}) {
            figure->text.clear();
        }
        return;
    }
    const auto text = [](const FormatArgument& value) { return *Format("{0}", value); };
    const int level = hero.Level;
    // Grows linearly with the level: with LvATT 2.5, BaseATT 100 and level 10 the label shows 125.
    lbl_attack->text = text(power->LvATT * level + static_cast<double>(power->BaseATT));
    lbl_defence->text = text(power->LvDEF * static_cast<float>(level) + static_cast<float>(power->BaseDEF));
    lbl_hp->text = text(power->LvLIFE * level + static_cast<double>(power->BaseLIFE));
    lbl_critical->text = text(attack->CriticalRate);
    lbl_speedNum->text = text(attack->CoolTime());
    lbl_rangeNum->text = text(attack->MaxRange());
}

}  // namespace game
