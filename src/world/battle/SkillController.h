// How the player aims a hero's skill: his touches become pairs of points on the ground, which the battle library gets.
// Each EnumInvokeType has a way of its own; one more is a class and a line in Create.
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
    struct Pair {  // a skill that wants only a place has it twice
        Vec3 start{0, 0, 0}, dest{0, 0, 0};
    };
    enum class Touch {
        Passed,  // not for the skill
        Taken,
        Complete  // it can be fired now
    };

    // Null when there is nothing to aim.
    static std::unique_ptr<SkillController> Create(const ObjID& heroID, const ObjID& squadID,
                                                   const BattleSkillRow& skill);
    SkillController(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill)
        : HeroID(heroID), SquadID(squadID), Skill(skill) {}
    virtual ~SkillController();

    const ObjID HeroID, SquadID;
    const BattleSkillRow& Skill;
    ObjID Target;
    std::vector<Pair> Pairs;

    virtual void ShowAim();  // where he can aim, and what he would hit
    virtual void Update() {}
    virtual Touch OnClick(const Ray& /*ray*/, unsigned /*layers*/) { return Touch::Taken; }
    virtual Touch OnPress(bool /*isPressed*/) { return Touch::Taken; }
    virtual Touch OnDrag() { return Touch::Taken; }
    virtual Touch OnDragEnd() { return Touch::Taken; }
    virtual void TakeTarget(const ObjID& target, std::span<const Pair> pairs);  // which the library chose
    virtual bool CanUse() const;
    virtual void TakeBackLast() {}                         // it can't be fired now: he may choose again
    virtual std::vector<Pair> Command() { return Pairs; }  // as the library wants them
    virtual std::optional<Pair> GuideLine() const { return {}; }

protected:
    bool IsComplete() const { return static_cast<int>(Pairs.size()) >= Skill.Repeat; }
    void TellRepeat() const;  // how many of its points there are
    static std::optional<Vec3> UnderPointer();
    static bool IsOnScreen(Vec3 position);                      // not too near its edge
    void Tint(const Ref<EffectEntity>& mark, bool isInWarFog);  // it can't be fired there

private:
    void KeepView(engine::Vec2 /*pixels*/, bool& taken) { taken = true; }  // one finger aims

    bool m_isInWarFog = false;
    std::vector<std::function<void()>> m_postEffects;  // their ends
};

std::unique_ptr<SkillController> CreateDragController(const ObjID& heroID, const ObjID& squadID,
                                                      const BattleSkillRow& skill);

}  // namespace game
