// The units of a march on the field map: they go in formation along its way, fight at its target, circle above what
// they scout, and come home. Units exist only near the view.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "engine/Bound.h"
#include "world/effects/BezierPathRenderer.h"
#include "world/troops/LineUp.h"

namespace game {
using namespace engine;

class TroopBattleAgent;
class WOViewField;

class TroopBattleController final : public Component {
public:
    enum class State { Hide, SendTo, WaitRally, ReadyBattle, Battle, Scout, Comback, Disappear };
    Bound<SceneObject> MoveTransform{"MoveTransform"};  // moves along the way, in the middle of the front row

    void SetMarch(const Ptr<const FieldTaskObj>& march);  // call it first, and again whenever the march changes
    State CurState() const { return m_state; }
    BezierPathRenderer& Line() const { return *m_line; }  // drawn along the march's way
    bool ShowsLine() const;
    TroopBattleAgent* GetTroopBattleAgent(int index) const;  // null while there are no units
    // How much of each side still fights, from 0 to 1. A gauge above the defender shows it.
    void SetBattleProgress(float attacker, float defender);

    void awake() override;
    void update() override;
    void onDestroy() override { CloseGauge(); }

    // For the units: where they belong.
    const FieldTaskObj& March() const { return *m_march; }
    PathPoint MovePlace(int row, int column) const;
    PathPoint AttackPlace(int row, int column, float advance) const;
    Vec3 ScoutPlace() const;
    Vec3 TargetCenter() const { return m_targetCenter; }
    bool HasLeftStart(Vec3 place) const;  // whether a unit at this place comes into sight
    bool ShowsAtOnce() const { return m_showsAtOnce; }
    float Velocity() const { return m_velocity; }

private:
    State StateOf() const;
    bool IsVisibleTask() const;
    void Enter(State state);
    void PlayStateSound(State state) const;
    void SetTarget();
    void SetStart();
    void PlaceHead();
    void LineUpUnits(bool areShown);
    void DestroyUnits();
    void Fight();
    void MoveUp();
    void EndBattle();
    void CloseGauge();
    WOViewField* TargetView() const;
    float ArriveOffset() const;

    Ptr<const FieldTaskObj> m_march;
    State m_state = State::Hide;
    Ref<BezierPathRenderer> m_line;
    std::vector<Vec2> m_path;  // the points that m_line was made of
    bool m_isReverse = false;
    float m_progress = 0, m_velocity = 0;
    Vec3 m_targetCenter{0, 0, 0}, m_start{0, 0, 0}, m_startDir{0, 0, 1};
    PathPoint m_attack;  // the head of the attacking line, before the target
    bool m_showsAtOnce = false, m_isNear = true;
    bool m_comesOut = false;  // its units are seen once they have left the start
    std::vector<TroopUnit> m_units;
    std::vector<Ref<TroopBattleAgent>> m_agents;
    float m_left = 0, m_right = 0;  // on the left is the player's side, or the defender of a city
    bool m_hasGauge = false;        // this troop has opened the gauge
    double m_nextCounterAttack = 0, m_nextMoveUp = 0;
};

}  // namespace game
