#include "world/camera/CameraShakingActor.h"

#include "engine/Named.h"
#include "pending/NotBuilt.h"
#include "world/GameCameraController.h"

namespace game {
using namespace engine;

void CameraShakingActor::Shake() {
    m_shake.stop();
    m_shake = run(ShakeLater());
}
Routine CameraShakingActor::ShakeLater() {
    co_await nextFrame();
    if (Ignore) co_return;
    shakeDelaySeconds > 0 ? co_await seconds(shakeDelaySeconds) : co_await nextFrame();
    NotBuilt("BattleManager::BattleType");  // times the CamShackScale of its row in COMMON_BATTLE_VALUE
    GameCameraController::ShakeCamera(shakeIntensity, shakeDecay);
}

static const Named<CameraShakingActor> s_named;

}  // namespace game
