#include "world/troops/FieldTroopEffectManager.h"

#include <cmath>

#include "core/math/Random.h"
#include "core/time/FrameRateCalculator.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "engine/Frame.h"
#include "world/EffectManager.h"
#include "world/field/FieldRoot.h"

namespace game {
using Shot = CLIENT_UNIT_PREFAB::tagFIELDBATTLEEFFECT;

static long s_frame = -1;
static int s_inFrame = 0;  // that have begun in it

bool FieldTroopEffectManager::CanPlayEffect() {
    const int started = s_frame == frame().number ? s_inFrame : 0;
    return FrameRateCalculator::FrameRate() > CLIENT_FIELD_SETTING::FIELD_EFFECT_CREATE_LIMIT_FROM_AVERAGE_FRAME &&
           static_cast<float>(started) < CLIENT_FIELD_SETTING::FIELD_EFFECT_CREATE_LIMIT_ONE_FRAME;
}

// Straight to the target, or in a high arc.
static Routine Fly(const Shot& shot, Ref<SceneObject> missile, Vec3 from, Vec3 to) {
    constexpr float kGravity = 9.8f, kSin60 = 0.8660254f, kCos60 = 0.5f;
    const float range = length(to - from);
    const Vec3 way = normalize(to - from);
    const float start = std::sqrt(range * kGravity / kSin60);
    const float speed = shot.useArcMesh ? start * kCos60 : shot.SpeedProjectile;
    if (speed <= 0) co_return;
    for (float time = 0; time < range / speed;) {
        co_await nextFrame();
        time += static_cast<float>(frame().delta);
        if (!missile) continue;
        const float rise = shot.useArcMesh ? start * kSin60 * time - kGravity / 2 * time * time : 0;
        missile->setPosition(from + way * (speed * time) + Vec3(0, rise, 0));
    }
}
static Routine Fire(const Shot& shot, Ref<SceneObject> muzzle, Vec3 from, Vec3 to) {
    for (const float wait : shot.FireTime) {
        if (wait > 0) co_await seconds(wait);
        if (!muzzle) co_return;
        if (shot.KindFire > 0) EffectManager::PlayEffect(shot.KindFire, muzzle);
        const Ref<EffectEntity> missile =
            shot.KindProjectile > 0 ? EffectManager::PlayEffect(shot.KindProjectile, muzzle) : Ref<EffectEntity>();
        if (missile && length(to - from) > 0) missile->object().setRotation(lookRotation(to - from));
        co_await Fly(shot, missile ? Ref(missile->object()) : nullptr, from, to);
        if (!shot.useArcMesh && shot.DelayExplosion > 0) co_await seconds(shot.DelayExplosion);
        if (shot.KindExplosion > 0) EffectManager::PlayEffect(shot.KindExplosion, nullptr, {.position = to});
    }
}
void FieldTroopEffectManager::PlayEffect(const Shot& shot, SceneObject& muzzle, Vec3 target) {
    if (std::exchange(s_frame, frame().number) != frame().number) s_inFrame = 0;
    ++s_inFrame;
    if (FieldRoot* const field = FieldRoot::Instance()) field->run(Fire(shot, muzzle, muzzle.position(), target));
}

FieldShot PickShot(std::int64_t unitID, const SceneObject& model) {
    const auto& table = CLIENT_UNIT_PREFAB::Instance();
    const auto* const unit = table.GetTABLE(unitID);
    if (!unit || unit->BattleEffects.empty()) return {};
    const auto* const shot = table.GetFIELDBATTLEEFFECT(unit->BattleEffects[RandomBelow(unit->BattleEffects.size())]);
    const auto* const flash = shot ? CLIENT_EFFECT_INFO::Instance().GetTABLE(shot->KindFire) : nullptr;
    if (!flash || flash->SlotName.empty()) return {};
    return {shot, model.find(flash->SlotName)};
}

}  // namespace game
