// What the player sees of one thing in the battle: a unit, a structure, a magic object. The library's callbacks drive
// it; nothing of it runs in each frame by itself.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "engine/SceneObject.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleRecords.h"
#include "world/effects/EffectSlots.h"

namespace game {

// Who did what to whom.
struct BattleHit {
    ObjID attackerID, defenderID;
    WeaponTypes weaponType{};
    std::int32_t weaponKIND = 0;
};

class BattleObject : public Component, public IBattleObjectSlot {
public:
    ObjID UnitID, TeamID, PlayerID, SquadID;
    std::int64_t MaxHealth = 0, CurHealth = 0;

    // Where it stands and how it moves
    void SetPosition(Vec3 position);
    void SetFakePosition(Vec3 position, Vec3 fakeOffset);  // the offset fades
    void SetRotation(const Quat& rotation, int turnSign = 0);
    void SetHeadRotation(float radians);
    void Show(bool show);
    void ShowByWarFog(bool show);
    void SetUnitPose(EnumUnitPose pose);
    void SetAnimState(EnumUnitAnimState state, bool turnOn = true);
    void SetAnimSpeed(float speed);
    bool IsScriptState() const;  // a tutorial moves it
    bool IsDying() const;
    SceneObject* FindSlot(std::string_view name) const override;

    // What happens to it
    void GetDamage(const BattleHit& hit, std::int64_t damage, const BattleHealth& health);
    void Heal(const BattleHit& hit, std::int64_t heal, const BattleHealth& health);
    void RefreshDamageProc(const BattleHit& hit, std::int64_t damage, BattleGauge health, EnumDamageType type);
    void ShowObjectKillReward();
    void GiveBuff(const BattleHit& hit, std::int32_t buffKIND, std::int64_t milliseconds, std::int64_t value);
    void RemoveBuff(std::int32_t buffKIND, std::int64_t value);
    void NotifyBuff(std::int32_t buffKIND, std::int64_t value);
    void RefreshHPBar(const BattleHealth& health);  // open again, if it was closed

    // As a target of the player's skills
    bool IsAttackable() const;
    void SetOutline(bool shown);
    void OpenTargetHUD(std::int64_t kind, float maxDelay);  // a row of CLIENT_BATTLE_HUD_INFO
    void RefreshTargetHUDState(const ObjID& target);        // which of them is the target now
    void CloseTargetHUD();

    // Attacks, of whoever is seen
    static void AttackObjectBegin(const ObjID& attackerID, const ObjID& defenderID, std::int32_t engagedKIND,
                                  Vec3 target, std::int64_t milliseconds);
    static void AttackObject(const BattleHit& hit, bool isMissed);
    static void AttackPosition(const BattleHit& hit, Vec3 position, bool isMissed);
    static void CreateHitEffect(const BattleHit& hit);
    static void CreateMissEffect(const BattleHit& hit);
    static void PlaySkillStep(const ObjID& unitID, const ObjID& targetID, std::int32_t skillKind, std::int32_t step,
                              const SKILL_STEP_DATA& data);
};

}  // namespace game
