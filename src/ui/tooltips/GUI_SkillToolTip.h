// Explains a hero's skill beside its icon: what it does at its level, and whom it hits. Util::OpenSkillToolTip opens
// it, from the template that suits the skill and the side of the screen.
//     Util::OpenSkillToolTip({.skill = skill, .enhance = 2, .heroKind = hero.Kind(), .heroLevel = hero.Level}, icon);
#pragma once
#include "ui/tooltips/GUI_ToolTip.h"

namespace game {
enum class SkillLevels;

struct ShownSkill {
    ObjID skill;                               // from the hero's grade, with its level in Value1
    int enhance = 0;                           // how far the skill is enhanced
    std::int64_t heroKind = 0, heroLevel = 0;  // the hero whose level makes the skill stronger; 0: none
    bool isExplore = false;                    // for explore battles
    std::string more = {};                     // added after the description
};

class GUI_SkillToolTip final : public GUI_ToolTip {
public:
    struct PARAM {
        ShownSkill shown;
        Vec2 position{};        // in the world
        Vec2 positionOffset{};  // added to the position, in UI units
        float openTime = 5;     // seconds; 0: until it is closed
        bool closedByTouch = true;
    };
    static constexpr int kTargets = 3;

    Bound<Label> lbl_skillType{"lbl_skillType"};
    Bound<Sprite> spr_Icon{"spr_Icon"};
    Bound<SceneObject> go_ActiveRoot{"go_ActiveRoot"};
    BoundList<Sprite> spr_Applyments{"go_ActiveRoot/spr_Applyments", kTargets};

    bool UseAnyKeyInput() const override { return false; }
    bool CutoffAnyTouchInput() const override { return false; }

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    bool m_closedByTouch = true;
};

namespace Util {

// Describes a skill, with or without what it does at its other levels. Empty: there is no such skill.
std::string DescribeSkill(const ShownSkill& skill, SkillLevels levels);

struct SkillToolTipPlace {
    Vec2 position{}, positionOffset{};
    bool directionForce = false;  // always uses the template for the right side
    float openTime = 5;
    bool closedByTouch = true;
};
GUI_SkillToolTip* OpenSkillToolTip(const ShownSkill& skill, const SkillToolTipPlace& place);  // null: no such skill
GUI_SkillToolTip* OpenSkillToolTip(const ShownSkill& skill, const SceneObject& at, SkillToolTipPlace place = {});

}  // namespace Util
}  // namespace game
