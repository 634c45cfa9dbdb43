// One unit of a march on the field map. It follows its place in the formation in its own way: soldiers turn as they
// walk, wheeled units turn first.
#pragma once
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "world/UnitAnimator.h"
#include "world/effects/KeptEffect.h"
#include "world/troops/TroopBattleController.h"

namespace game {

class TroopBattleAgent final : public Component {
public:
    enum class MovType { Foot, Wheel, Fly, Dron, Skin };

    void Init(TroopBattleController& troop, const TroopUnit& unit, bool isShown);
    void Do(TroopBattleController::State state);  // does what its troop does in this state
    int Slot() const { return m_unit.slot; }
    void SetSlot(int slot) { m_unit.slot = slot; }  // the unit stays where it is until the next Do
    bool IsShown() const { return m_model && m_model->activeSelf(); }
    std::string_view Animation() const { return m_animation; }

private:
    using State = TroopBattleController::State;
    Routine Follow();
    Routine FollowScout();
    Routine GoToAttack();
    Routine Fight();
    Routine FightAsShip();
    Routine WalkOff();

    void MakeModel();
    void ShowHeroMark(std::int64_t rare);
    void Show(bool shown);
    void Place(const PathPoint& place);
    void Face(Vec3 direction);
    bool Approach(const PathPoint& goal);
    void Play(std::string_view animation);
    void Shoot(Vec3 target);

    Ref<TroopBattleController> m_troop;
    TroopUnit m_unit;
    MovType m_type = MovType::Dron;
    std::int64_t m_unitID = 0;  // for model and shots; the skin's kind if it has a skin
    float m_advance = 0;        // how far the unit leaves its line in a fight
    Ref<SceneObject> m_model;
    Ref<UnitAnimator> m_animator;
    std::string m_animation;
    KeptEffect m_moving, m_heroMark;
    Vec3 m_velocity{0, 0, 0};
    RoutineHandle m_doing;
};

}  // namespace game
