// Keeps the view of units clear: what stands between them and the camera fades away, and comes back once it doesn't.
//     BattleObstacle::SetActive(true);
//     BattleObstacle::PushVisibleUnit(unit);
//     BattleObstacle::RefreshObstacle();  // whenever they or the camera have moved
#pragma once
#include "engine/Renderer.h"

namespace game {
using namespace engine;
class BattleObject;

namespace BattleObstacle {

bool Active();
void SetActive(bool active);  // what has faded comes back
void PushVisibleUnit(BattleObject& unit);
void RemoveVisibleUnit(const BattleObject& unit);
void RefreshObstacle();
void Reset();  // its scene goes

}  // namespace BattleObstacle

class BattleObstacleComponent final : public Component {
public:
    void Fade(bool fadeOut);

private:
    Routine Restore();
    RoutineHandle m_restore;
};

}  // namespace game
