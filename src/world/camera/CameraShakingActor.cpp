/*
 * Turns effects and messages into calls of GameCameraController::ShakeCamera. CameraShakingActor
 * waits in a routine, and a new Shake replaces one still waiting; CameraShakeActor shakes at once.
 */
#include "world/camera/CameraShakingActor.h"

#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "engine/Named.h"
#include "world/battle/BattleManager.h"
#include "world/camera/GameCameraController.h"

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
    const auto* const battle = COMMON_BATTLE_VALUE::Instance().GetBATTLETYPEOPTION(BattleManager::BattleType());
    GameCameraController::ShakeCamera(shakeIntensity * (battle ? battle->CamShackScale : 1), shakeDecay);
}

void CameraShakeActor::Shake() {
    const float intensity = distance * speed;
    if (numberOfShakes > 0) {
        // Intensity / decay gives numberOfShakes / speed seconds: the defaults make intensity 10
        // and decay 50, thus 0.2 seconds.
        GameCameraController::ShakeCamera(intensity, intensity * speed / static_cast<float>(numberOfShakes));
    }
}

static const Named<CameraShakingActor> s_named;
static const Named<CameraShakeActor> s_onMessage;

}  // namespace game
