#include "world/field/Payback.h"

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_PLUNDER_PAYBACK_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "world/camera/GameCameraController.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewUser.h"

namespace game {

void Util::PlayPaybackEffect() {
    const float now = std::chrono::duration<float>(GameTimer::Now()).count();
    const float left = LocalData::PaybackEffectDelayTime - now;
    // Each server counts game time from its own start, so a stored time further ahead comes from another server.
    if (0 < left && left < 2 * COMMON_PLUNDER_PAYBACK_INFO::EFFECT_DELAY_TIME) return;
    Windows::CloseAll();
    LocalData::PaybackEffectPlay = true;  // the base's view plays it: now, or once there is a view
    if (!GameFlow::IsAt(StageType::StageField)) return GotoFieldMap();
    const User& user = User::Instance();
    GameCameraController::SetTargetPos(Vec3(user.PosX + 0.5f, 0, user.PosY + 0.5f));
    const Ref<WOViewField> view = WFieldObjContainer::FindFieldObject(user.IsleObjID);
    if (const auto* const base = dynamic_cast<const WOFViewUser*>(view.get())) base->PlayPayback();
}

}  // namespace game
