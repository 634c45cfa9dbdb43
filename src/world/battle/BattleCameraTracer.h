// Keeps the fight in view while the player leaves the camera alone. It starts when the player can give orders, and
// pauses for a while after each touch, except in explore battles.
#pragma once
#include <optional>

#include "core/ObjID.h"
#include "engine/SceneObject.h"
#include "world/battle/BattleQueries.h"

namespace game {
using namespace engine;

struct BATTLE_CAMERA_PAUSE_TRACE;

class BattleCameraTracer final : public Component {
public:
    void awake() override;
    void start() override { run(Trace()); }

private:
    void OnPause(const BATTLE_CAMERA_PAUSE_TRACE& event);
    bool CanTrace();
    Routine Trace();
    void Step();

    void SetTargetPos(Vec3 place);
    void FollowRally();
    std::optional<Vec3> MiddleOfFight(const BattleQueries::NearestUnits& pair) const;
    void FollowFirstSquad();
    void FollowWaves();
    void RefreshScreenOffset();

    bool m_isPaused = false;
    double m_controlTime = 0, m_pairTime = 0;  // last touch by the player; last time that a fight was shown
    EnumGoalPointType m_goalType;              // what the player's units head for, as the library says
    Vec3 m_goal{0, 0, 0};
    Vec3 m_shown{0, 0, 0};
    float m_waveX = 0, m_screenOffset = 0;  // of explore battles, which are seen from the side
};

}  // namespace game
