/*
 * Finds the icon, name and description of a hero's skill, and the values that enhancing it
 * changes. A skill is first converted to what it stands for, a buff or a battle skill, and the
 * rows of that thing supply the keys. The other functions build on this step, whether they start
 * from a skill's id, from its kind or from a hero's grade. When a row is missing they return an
 * empty result.
 */
#include "data/shown/SkillLook.h"

#include <algorithm>

#include "data/rows/HeroSkills.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"

namespace game::Util {

// What a hero's skill stands for: a buff or a battle skill.
struct Meaning {
    // At most one of the two is set. Both are null for other categories, and the one chosen is
    // null if its row isn't found.
    const IQDTBuff* buff = nullptr;
    const BattleSkillRow* battleSkill = nullptr;
};
static Meaning MeaningOf(const ObjID& skill) {
    // The category of the converted id decides, not that of the skill passed in.
    const ObjID meant = ConvertHeroSkill(skill, EnumSkillType::None);
    switch (meant.Category()) {
        case EnumCategory::Buff:
        case EnumCategory::IndexBuff:
            return {.buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(meant)};
        case EnumCategory::BattleSkill:
            return {.battleSkill =
                        COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(static_cast<std::int64_t>(meant.KIND()))};
        default:
            return {};
    }
}

// The result holds views, so it must not outlive the strings it was taken from.
std::optional<SkillLook> GetSkillViewData(const ObjID& skill) {
    const auto [buff, battleSkill] = MeaningOf(skill);
    if (buff) return SkillLook{buff->GetSpriteKey(), buff->GetName(), buff->GetNameDesc()};
    if (battleSkill) return SkillLook{battleSkill->SpriteKey, battleSkill->Name, battleSkill->Desc};
    return {};
}
std::optional<SkillLook> GetSkillViewData(std::int64_t heroKind, std::int64_t grade, std::int64_t piece,
                                          std::uint64_t skillKind) {
    const HeroGradeRow* const hero = COMMON_HERO_INFO::Instance().GetGRADE(heroKind, grade, piece);
    const auto* const explorer = hero ? hero->GetExploreInfo() : nullptr;
    // Without explore data nothing is searched, not even the hero's own skills.
    if (!explorer) return {};
    // The explorer's battle skills come first and win if both lists have the kind. The first match
    // settles the result, even if it has no look.
    for (const List<ObjID> skills : {explorer->BattleSkills, hero->Skills}) {
        const auto skill = std::ranges::find(skills, skillKind, &ObjID::KIND);
        if (skill != skills.end()) return GetSkillViewData(*skill);
    }
    return {};
}
std::string GetHeroSkillNamebySkillKIND(std::int64_t skillKind) {
    const auto look = GetSkillViewData(ObjID(EnumCategory::HeroSkill, skillKind, 1));
    return look ? Text(look->name) : std::string();
}

// The description's text key leads to the tooltip row, and the place picks one of the values that
// the row refers to. That value is then worked out twice, for this enhancement and for the next.
std::optional<EnhanceText> GetEnhanceDescText(const ObjID& skill, int enhance, std::int64_t heroKind,
                                              std::int64_t heroLevel) {
    const auto [buff, battleSkill] = MeaningOf(skill);
    if (!buff && !battleSkill) return {};
    const auto* const row =
        CLIENT_SKILL_TOOLTIP_INFO::Instance().GetTABLE(buff ? buff->GetNameDesc() : battleSkill->Desc);
    if (!row) return {};
    // A buff uses place 1; a battle skill names its own.
    const int place = buff ? 1 : battleSkill->TooltipTypeOrder;
    // Only the first type is compared, and buffs skip this check.
    const auto reference = row->GetReference(place);
    // The text may show other values than the one that enhancing raises.
    if (battleSkill && (reference.types.empty() || reference.types[0] != battleSkill->EnhanceType)) return {};
    SkillState state{.skillRevise = COMMON_HERO_INFO::Instance().GetSkillRevise(heroKind, heroLevel),
                     .enhance = enhance,
                     .qdtBattleSkill = battleSkill};
    EnhanceText text{.type = Text(reference.textKey), .now = row->GetReferenceValue(place, state)};
    // Everything else in the state stays the same, so the two values differ only by one step: with
    // enhance 3, now is for 3 and enhanced for 4. No maximum is checked here, so the caller must
    // know whether a next step exists.
    ++state.enhance;
    text.enhanced = row->GetReferenceValue(place, state);
    return text;
}

}  // namespace game::Util
