/*
 * Answers where an effect is placed on an object and which effects belong to a hit or a buff.
 * Slots are searched by name below a root, with the root itself as the fallback, so a missing slot
 * moves the effect but doesn't prevent it. The lookups for hits and buffs return an empty list or
 * 0 for kinds they don't know.
 */
#include "world/effects/EffectSlots.h"

#include "core/Enums.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "world/battle/BattleManager.h"
#include "world/camera/CameraShakingActor.h"

namespace game {

engine::SceneObject* Util::FindEffectSlot(engine::SceneObject* root, std::string_view slot) {
    engine::SceneObject* const found = slot.empty() ? nullptr : FindChildRecursive(root, slot);
    return found ? found : root;
}
UMath3d::Pose Util::GetEffectSlotTransformInfo(engine::SceneObject& root, std::string_view slot, float randomRange) {
    // Can't be null, since FindEffectSlot falls back to the root given here.
    const engine::SceneObject& place = *FindEffectSlot(&root, slot);
    // The shift is drawn per axis, so the places fill a cube: with a range of 0.5, a corner is
    // about 0.87 away from the slot.
    const engine::Vec3 away = randomRange == 0 ? engine::Vec3(0) : GetRandomRange(-randomRange, randomRange);
    return {place.position() + away, place.rotation()};
}
engine::Vec3 Util::GetRandomRange(float min, float max) {
    const float x = RandomBetween(min, max), y = RandomBetween(min, max), z = RandomBetween(min, max);
    return {x, y, z};
}

List<ObjID> Util::GetHitEffects(WeaponTypes weapon, int kind, bool missed) {
    // A skill has one list, whether it missed or not; only attacks tell the two apart.
    if (weapon == WeaponTypes::WEAPON_SKILL) {
        const auto* const skill = COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(kind);
        return skill ? skill->GetHitEffects : List<ObjID>();
    }
    const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(kind);
    if (!attack) return {};
    return missed ? attack->GetMissEffects() : attack->GetHitEffects();
}

std::int64_t Util::GetBattleBuffEffect(int buffKind, EnumCategory category) {
    using Effects = CLIENT_EFFECT_INFO;
    static const struct {
        int buffKind;
        // References, so a call reads the current values, although the array itself is built only
        // once, on the first call.
        const std::int32_t &ofUnit, &ofBoss;
    } kEffects[] = {
        {2, Effects::FX_BATTLE_BUFF_HARDKILL, Effects::FX_BATTLE_BUFF_BOSS_HARDKILL},
        {3, Effects::FX_BATTLE_BUFF_DECOYFLARES, Effects::FX_BATTLE_BUFF_BOSS_DECOYFLARES},
        {52, Effects::FX_BATTLE_BUFF_STUNNED, Effects::FX_BATTLE_BUFF_BOSS_STUNNED},
        {54, Effects::FX_BATTLE_BUFF_AP_BOOSTER, Effects::FX_BATTLE_BUFF_BOSS_AP_BOOSTER},
        {59, Effects::FX_BATTLE_BUFF_PROTECTOR, Effects::FX_BATTLE_BUFF_BOSS_PROTECTOR},  // a stronger defence
        {65, Effects::FX_BATTLE_BUFF_PROTECTOR, Effects::FX_BATTLE_BUFF_BOSS_PROTECTOR},
        {106, Effects::FX_BATTLE_BUFF_POISIONED, Effects::FX_BATTLE_BUFF_BOSS_POISIONED},
        {107, Effects::FX_BATTLE_BUFF_HEALED, Effects::FX_BATTLE_BUFF_BOSS_HEALED},
        {108, Effects::FX_BATTLE_BUFF_BURNED, Effects::FX_BATTLE_BUFF_BOSS_BURNED},
        {158, Effects::FX_BATTLE_BUFF_SUICIDE, Effects::FX_BATTLE_BUFF_BOSS_SUICIDE},
    };
    for (const auto& effect : kEffects) {
        // Buff 52 gives FX_BATTLE_BUFF_BOSS_STUNNED for a boss and FX_BATTLE_BUFF_STUNNED for each
        // other category.
        if (effect.buffKind == buffKind) return category == EnumCategory::Boss ? effect.ofBoss : effect.ofUnit;
    }
    // KeptEffect::Show takes this 0 as the order to end its effect.
    return 0;
}

void Util::EffectCameraShaking(const engine::SceneObject* effect) {
    auto* const shaking = effect ? effect->get<CameraShakingActor>() : nullptr;
    // Set only on this effect's own component, and not reset here.
    if (shaking && BattleManager::IsGlobalPVP()) shaking->Ignore = true;
}

}  // namespace game
