// Keeps units in view: what stands between them and the camera fades out, and comes back once it is out of the way.
//     BattleObstacle::SetActive(true);
//     BattleObstacle::PushVisibleUnit(unit);
//     BattleObstacle::RefreshObstacle();  // whenever units or the camera have moved
#pragma once
#include "engine/Renderer.h"

namespace game {
using namespace engine;
class BattleObject;

namespace BattleObstacle {

bool Active();
void SetActive(bool active);  // in both cases, faded objects come back
void PushVisibleUnit(BattleObject& unit);
void RemoveVisibleUnit(const BattleObject& unit);
void RefreshObstacle();
void Reset();  // forgets all objects, as their scene goes

}  // namespace BattleObstacle

class BattleObstacleComponent final : public Component {
public:
    void Fade(bool fadeOut);

private:
    Routine Restore();
    RoutineHandle m_restore;
};

}  // namespace game
