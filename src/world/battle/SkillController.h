// Lets the player aim a hero's skill: touches become pairs of points on the ground, which the battle library gets. Each
// EnumInvokeType has its own way of aiming; a new one needs a class and a line in Create.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "core/ObjID.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "engine/Math.h"
#include "world/effects/EffectManager.h"

namespace game {

class SkillController {
public:
    struct Pair {  // both are the same for a skill that needs only one place
        Vec3 start{0, 0, 0}, dest{0, 0, 0};
    };
    enum class Touch {
        Passed,  // not for the skill
        Taken,
        Complete  // it can be fired now
    };

    // Null for a skill that can't be aimed.
    static std::unique_ptr<SkillController> Create(const ObjID& heroID, const ObjID& squadID,
                                                   const BattleSkillRow& skill);
    SkillController(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill)
        : HeroID(heroID), SquadID(squadID), Skill(skill) {}
    virtual ~SkillController();

    const ObjID HeroID, SquadID;
    const BattleSkillRow& Skill;
    ObjID Target;
    std::vector<Pair> Pairs;

    virtual void ShowAim();  // shows where the player can aim, and possible targets
    virtual void Update() {}
    virtual Touch OnClick(const Ray& /*ray*/, unsigned /*layers*/) { return Touch::Taken; }
    virtual Touch OnPress(bool /*isPressed*/) { return Touch::Taken; }
    virtual Touch OnDrag() { return Touch::Taken; }
    virtual Touch OnDragEnd() { return Touch::Taken; }
    virtual void TakeTarget(const ObjID& target, std::span<const Pair> pairs);  // a target that the library chose
    virtual bool CanUse() const;
    virtual void TakeBackLast() {}                         // the skill can't be fired: the player may choose again
    virtual std::vector<Pair> Command() { return Pairs; }  // in the form that the library expects
    virtual std::optional<Pair> GuideLine() const { return {}; }

protected:
    bool IsComplete() const { return static_cast<int>(Pairs.size()) >= Skill.Repeat; }
    void TellRepeat() const;  // tells the screens how many points are chosen
    static std::optional<Vec3> UnderPointer();
    static bool IsOnScreen(Vec3 position);                      // not too near its edge
    void Tint(const Ref<EffectEntity>& mark, bool isInWarFog);  // isInWarFog: the skill can't be fired there

private:
    void KeepView(engine::Vec2 /*pixels*/, bool& taken) { taken = true; }  // the finger aims; the view stays

    bool m_isInWarFog = false;
    std::vector<std::function<void()>> m_postEffects;  // functions that end the effects
};

std::unique_ptr<SkillController> CreateDragController(const ObjID& heroID, const ObjID& squadID,
                                                      const BattleSkillRow& skill);

}  // namespace game
