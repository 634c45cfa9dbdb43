/*
 * Opens and fills the tool tip for a hero's skill. Util::OpenSkillToolTip picks a template from
 * the skill's mode and the side of the screen, closes skill tool tips built from other templates
 * and hands a PARAM to the scene. OnRefreshed then turns that PARAM into texts, target icons, a
 * position and a closing time. The choice of template, the type text and the icons all rest on
 * BattleSkillOf, so a skill without a battle row is treated as passive throughout.
 */
#include "ui/tooltips/GUI_SkillToolTip.h"

#include "data/rows/HeroSkills.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"

namespace game {

// The result is also null if the converted id is a battle skill but the table has no row for its
// kind.
static const BattleSkillRow* BattleSkillOf(const ObjID& skill) {  // null: the skill is a buff
    const ObjID meant = Util::ConvertHeroSkill(skill, EnumSkillType::None);
    if (meant.Category() != EnumCategory::BattleSkill) return nullptr;
    return COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(static_cast<std::int64_t>(meant.KIND()));
}
static EnumSkillModeType ModeOf(const ObjID& skill) {
    const BattleSkillRow* const row = BattleSkillOf(skill);
    return row ? static_cast<EnumSkillModeType>(row->ModeType) : EnumSkillModeType::Passive;
}

// With enhance 2 the result is "[545454]Name[-] [E88011][+2][-]"; at 0 the second part is left
// out.
static std::string Title(const Util::SkillLook& look, int enhance) {
    const std::string title = "[545454]" + Util::Text(look.name) + "[-]";
    return enhance > 0 ? title + " [E88011][+" + std::to_string(enhance) + "][-]" : title;
}
static std::string Description(const Util::SkillLook& look, const ShownSkill& shown,
                               SkillLevels levels = SkillLevels::Shown) {
    const auto* const row = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetTABLE(look.desc);
    // Without a tool tip row the caller's extra text is still shown by itself.
    if (!row) return shown.more;
    SkillState state{.enhance = shown.enhance};
    if (shown.heroKind)
        state.skillRevise = COMMON_HERO_INFO::Instance().GetSkillRevise(shown.heroKind, shown.heroLevel);
    // The battle row is passed on only for an enhanced skill, and it stays null if that skill is a
    // buff.
    if (shown.enhance > 0) state.qdtBattleSkill = BattleSkillOf(shown.skill);
    return row->GetSkillDesc(state, levels) + shown.more;
}
std::string Util::DescribeSkill(const ShownSkill& skill, SkillLevels levels) {
    const auto look = GetSkillViewData(skill.skill);
    return look ? Description(*look, skill, levels) : "";
}
static std::string TypeText(EnumSkillModeType mode, bool isExplore) {
    const bool isPassive = mode == EnumSkillModeType::Passive;
    const std::string key = isPassive ? "HERO_SKILL_TYPE_PASSIVE" : "HERO_SKILL_TYPE_ACTIVE";
    // Explore wins over the mode for the colour, but the key keeps both: a passive explore skill
    // reads HERO_SKILL_TYPE_PASSIVE_EXPLORE in E88011.
    const std::string_view color = isExplore ? "E88011" : isPassive ? "538D66" : "3490C0";
    return Util::MakeColoredBBCodeText(Util::Text(isExplore ? key + "_EXPLORE" : key), *Util::HexStringToColor(color));
}

// The list is empty for explore skills, for buffs and for every mode but Active.
static std::vector<std::string_view> TargetIcons(const ShownSkill& shown) {
    std::vector<std::string_view> icons;
    const BattleSkillRow* const row = shown.isExplore ? nullptr : BattleSkillOf(shown.skill);
    if (!row || static_cast<EnumSkillModeType>(row->ModeType) != EnumSkillModeType::Active) return icons;
    for (const EnumCategory target : row->Targetable) {
        if (target == EnumCategory::Artillery) continue;  // artillery has no icon here
        const bool isBuilding = target == EnumCategory::Structure;
        const std::string_view icon =
            isBuilding ? "SPR_HELP_POPUP_ICON_10_01" : Util::GetBattleUnitBranchSpriteKey(target);
        // A target without a sprite is skipped, so the remaining icons move up and leave no gap.
        if (!icon.empty()) icons.push_back(icon);
    }
    return icons;
}

void GUI_SkillToolTip::OnRefreshed(const Param& param, bool opening) {
    const PARAM* const given = param.As<PARAM>();
    const ShownSkill shown = given ? given->shown : ShownSkill();
    const auto look = Util::GetSkillViewData(shown.skill);
    // An unknown skill closes the tool tip only while it opens; a later refresh leaves the earlier
    // content in place.
    if (!look) return opening ? Close() : void();
    const EnumSkillModeType mode = ModeOf(shown.skill);
    lbl_title->text = Title(*look, shown.enhance);
    lbl_contents->text = ChangeTextColorKey(Description(*look, shown));
    lbl_skillType->text = TypeText(mode, shown.isExplore);
    Util::SpriteTo(spr_Icon, look->icon);

    const auto icons = TargetIcons(shown);
    go_ActiveRoot->setActive(mode == EnumSkillModeType::Active && !shown.isExplore);
    // With two icons, slots 0 and 1 are shown and slot 2 is hidden. Icons beyond kTargets are
    // dropped.
    for (std::size_t i = 0; i < spr_Applyments.size(); ++i) {
        spr_Applyments[i]->object().setActive(i < icons.size());
        if (i < icons.size()) Util::SpriteTo(spr_Applyments[i], icons[i]);
    }

    // The order matters: setPosition would overwrite an offset added earlier, and Reposition must
    // see the final place to keep it within the screen.
    object().setPosition({given->position.x, given->position.y, 0});
    object().localPosition += Vec3(given->positionOffset, 0);
    Reposition();
    CloseAfter(given->openTime);
    m_closedByTouch = given->closedByTouch;
    goBackCollider->setActive(m_closedByTouch);
}

bool GUI_SkillToolTip::OnTouched(SceneObject* target, bool pressed) {
    // If closing by touch is off, the base method is not reached and the touch counts as
    // unhandled.
    return m_closedByTouch && GUI_ToolTip::OnTouched(target, pressed);
}

GUI_SkillToolTip* Util::OpenSkillToolTip(const ShownSkill& skill, const SkillToolTipPlace& place) {
    using enum GUI_ToolTip::TIP_DIRECTION;
    GUIScene* const scene = GUIScene::Instance();
    if (!scene || !GetSkillViewData(skill.skill)) return nullptr;
    // An explore skill gets a passive template unless the direction is forced. An active explore
    // skill at x = -2 gives PASSIVE_LEFT; with directionForce it gives ACTIVE_RIGHT.
    const bool isActive =
        ModeOf(skill.skill) != EnumSkillModeType::Passive && (place.directionForce || !skill.isExplore);
    const bool onTheLeft = place.position.x <= 0 && !place.directionForce;
    const auto direction = isActive    ? (onTheLeft ? ACTIVE_LEFT : ACTIVE_RIGHT)
                           : onTheLeft ? PASSIVE_LEFT
                                       : PASSIVE_RIGHT;
    const std::string_view id = GUI_ToolTip::GetToolTipPrefabName(direction);
    // Only skill tool tips with another template are closed here; one with the same template is
    // left to OpenDisplay.
    for (GUIDisplayBase* const other : scene->Displays()) {
        if (dynamic_cast<GUI_SkillToolTip*>(other) && other->PrefabID() != id) other->Close();
    }
    return dynamic_cast<GUI_SkillToolTip*>(
        scene->OpenDisplay(id, GUI_SkillToolTip::PARAM{.shown = skill,
                                                       .position = place.position,
                                                       .positionOffset = place.positionOffset,
                                                       .openTime = place.openTime,
                                                       .closedByTouch = place.closedByTouch}));
}
// Any position already set in `place` is replaced by that of `at`; the other settings are kept.
GUI_SkillToolTip* Util::OpenSkillToolTip(const ShownSkill& skill, const SceneObject& at, SkillToolTipPlace place) {
    place.position = Vec2(at.position());
    return OpenSkillToolTip(skill, place);
}

static const Named<GUI_SkillToolTip> s_named;

}  // namespace game
