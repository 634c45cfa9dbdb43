// The view of one thing in the battle: a unit, a structure or a magic object. The battle library's callbacks drive it;
// it has no update() of its own. WBattleObjContainer creates and removes it.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/containers/HashMap.h"
#include "engine/Renderer.h"
#include "world/IWorldObjUI.h"
#include "world/UnitAnimator.h"
#include "world/battle/BattleAttackEffect.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleRecords.h"
#include "world/battle/BuffEffects.h"
#include "world/effects/EffectSlots.h"
#include "world/effects/KeptEffect.h"

namespace game {
struct IQDTBattleUnit;
class BattleMark;

enum class FSM_STATE {
    IDLE,
    WALK,
    RUN,
    DASH,
    ATTACK,
    DIE,
    FLY,
    CREATE,
    DISAPPEAR,
    TURN,
    SKILL,
    STUN,
    KNOCKDOWN,
    SCRIPT
};

// Who hit whom, and with what.
struct BattleHit {
    ObjID attackerID, defenderID;
    WeaponTypes weaponType{};
    std::int32_t weaponKIND = 0;
};

class BattleObject final : public IWorldObjUI, public IBattleObjectSlot {
public:
    ObjID UnitID, TeamID, PlayerID, SquadID;
    std::int64_t MaxHealth = 0, CurHealth = 0;
    std::int64_t RewardKIND = 0;  // only structures have one
    bool IsMoving = false;
    bool IsWaitingOrder = false;  // the player has ordered it to move, and it hasn't set off yet

    ObjID OID() const override { return UnitID; }
    const IQDTBattleUnit& Row() const { return *m_row; }
    bool IsStructure() const { return UnitID.IsStructure(); }
    bool IsSoldier() const;

    // Position and movement
    Vec3 Position() const { return object().localPosition; }
    void SetPosition(Vec3 position);
    void SetFakePosition(Vec3 position, Vec3 fakeOffset);  // the offset fades
    Vec3 ClosestPointOnBounds(Vec3 from) const;            // of its body
    Quat Rotation() const;
    void SetRotation(const Quat& rotation, int turnSign = 0);
    void SetHeadRotation(float radians);
    const Quat& HeadRotation() const { return m_headRotation; }
    SceneObject* FindSlot(std::string_view name) const override;  // empty name: the object itself

    // Visibility. The war fog doesn't hide what blocks the units' way, such as structures.
    void Show(bool show);
    void ShowByWarFog(bool show);
    void SetIgnoreWarFogVisible(bool ignore);
    bool IsVisible() const { return m_isShown; }

    // Animation. Each kind of animation has a state of its own.
    void SetUnitPose(EnumUnitPose pose) { m_pose = pose; }
    EnumUnitPose Pose() const { return m_pose; }
    void SetAnimState(EnumUnitAnimState state, bool turnOn = true);
    void SetAnimState(std::string_view name, bool turnOn = true);  // also a name that only this unit's model knows
    void StopAnimation() { m_animator->Stop(); }
    void SetAnimSpeed(float speed);
    FSM_STATE State() const { return m_state; }
    EnumUnitAnimState AnimState() const { return m_animState; }
    void StopBattle();                                          // makes the unit stand still, unless it is dying
    bool IsDying() const { return m_state == FSM_STATE::DIE; }  // stays true: a dead unit never comes back
    bool IsScriptState() const { return m_state == FSM_STATE::SCRIPT; }
    void PlayInScript(EnumUnitAnimState animation) { Play(animation); }
    void SetScriptState();                           // a tutorial moves the unit until its scripts have ended
    void SetScriptProc(bool waits, Routine script);  // waits: false for a script that may be cut off

    // What happens to the unit in the fight
    void GetDamage(const BattleHit& hit, std::int64_t damage, const BattleHealth& health);
    void Heal(const BattleHit& hit, std::int64_t heal, const BattleHealth& health);
    void RefreshDamageProc(const BattleHit& hit, std::int64_t damage, BattleGauge health, EnumDamageType type);
    void ShowObjectKillReward();
    void GiveBuff(const BattleHit& hit, std::int32_t buffKIND, std::int64_t milliseconds, std::int64_t value);
    void RemoveBuff(std::int32_t buffKIND, std::int64_t value);
    void NotifyBuff(std::int32_t buffKIND, std::int64_t value);
    void RefreshHPBar(const BattleHealth& health, WeaponTypes weapon = {});  // weapon: what hit it, if anything
    float HitHealth() const { return m_hitHealth; }                          // as shown to the player, hit by hit
    void ApplyHitProcess();                                                  // makes the unit flash
    void AddAttackEffect(RoutineHandle effect);                              // the effect ends with the attack
    void Talk(Routine talk);  // stops the previous talk, which then no longer closes its text box

    // Touches and selection
    static BattleObject* Touched(const SceneObject& touched);  // the unit whose body or mark that is; or null
    void OnClick() override;
    void SetEffectSelected(EnumBattleSelectEffectType type);
    void ClearSelectEffect();
    bool IsSelected() const { return m_isSelected; }
    void SetSkillTargetableEffect(std::int64_t kind);  // marks a possible target; touching the mark touches the unit
    void ClearSkillTargetableEffect() { m_skillTargetable.Hide(); }
    bool IsAttackable() const;
    void SetOutline(bool shown);
    void OpenTargetHUD(std::int64_t kind, float maxDelay);  // a row of CLIENT_BATTLE_HUD_INFO
    void RefreshTargetHUDState(const ObjID& target);        // target: the unit that was chosen, this one or another
    void CloseTargetHUD();

    // Attacks. Those of units without a view are ignored.
    static void AttackObjectBegin(const ObjID& attackerID, const ObjID& defenderID, std::int32_t engagedKIND,
                                  Vec3 target, std::int64_t milliseconds);
    static void AttackObject(const BattleHit& hit, bool isMissed);
    static void AttackPosition(const BattleHit& hit, Vec3 position, bool isMissed);
    static void CreateHitEffect(const BattleHit& hit);
    static void CreateMissEffect(const BattleHit& hit);

    // For WBattleObjContainer
    void Begin(const IQDTBattleUnit& row, const SQUAD_UNIT_DATA& data);
    void Begin(const IQDTBattleUnit& row, const MAGICOBJECT_DATA& data);
    void Begin(const IQDTBattleUnit& row, const STRUCTURE_DATA& data);
    void onDestroy() override;

private:
    void FindParts(const IQDTBattleUnit& row);
    void ColorBySide();
    void BeginStates(EnumUnitAnimState first);
    void TurnHead();
    Routine Drift();
    void SetShown(bool show);

    void Enter(FSM_STATE next);
    void Leave();
    void SetMoving(bool moves);
    void SetAttacking(bool attacks);
    bool Play(EnumUnitAnimState animation, float blend = 0.2f, int layer = 0, bool skipIfPlaying = false,
              UnitAnimator::Done done = {});
    std::string AnimationName(EnumUnitAnimState animation) const;  // one that the model has, or ""
    EnumUnitAnimState InItsPose(EnumUnitAnimState animation) const;
    void PlayActionThenRest();
    void EnterFly();
    void EnterCreate();
    void EnterTurn();
    void EnterKnockdown();
    void PlayDash(EnumDashEffectType type);
    Routine RunScript(bool waits, Routine script);

    // Death
    void EnterDie();
    void EnterDisappear();
    void PlayDieAnimation();
    void PlayDieEffects(EnumDieEffectType type, std::size_t from = 0, std::size_t count = SIZE_MAX);
    Routine Sink(float depth, float duration);
    Routine FallDown();
    void PutOnGround();
    bool CreateWreckage();
    void Finish();  // removes the view, unless a wreck stays
    void ClosePlates();
    void PlayVoice(EnumBattleCategory category) const;

    // The fight
    void Reserve(BattleAttackEffect attack);
    void PlayReserved();
    void EndAttackEffects();
    void CheckDead(std::int32_t weaponKIND);
    void ShowInjuries();
    void FlashDamage();
    void TellBuff(std::int32_t buffKIND, bool show) const;
    Routine ShowHits(float damage, EnumDamageType type, int count, float interval,
                     WeaponTypes weapon);  // damage below 0 heals
    void ShowRange();
    Routine MarkAsTarget(std::int64_t kind, float delay);

    const IQDTBattleUnit* m_row = nullptr;
    Ref<SceneObject> m_center, m_head;  // the body, and the turret, which turns by itself
    Ref<UnitAnimator> m_animator;
    std::vector<Ref<Renderer>> m_renderers;
    mutable HashMap<std::string, Ref<SceneObject>> m_slots;

    FSM_STATE m_state = FSM_STATE::IDLE;
    EnumUnitAnimState m_animState, m_animBefore;
    EnumUnitPose m_pose{};
    bool m_isAttacking = false, m_isShown = true, m_standsOverFog = false, m_ignoresFog = false, m_seenInFog = true,
         m_leavesWreck = false, m_isSelected = false;
    Quat m_headRotation{1, 0, 0, 0};
    Vec3 m_fakeOffset{0, 0, 0};
    RoutineHandle m_drift;
    std::vector<RoutineHandle> m_scripts;
    int m_awaitedScripts = 0;
    std::vector<std::string> m_injuredAnimations;  // of a structure, from unhurt to worst
    double m_damagedTime = -5;
    RoutineHandle m_talk;

    std::vector<BattleAttackEffect> m_reserved;  // attacks that wait until the unit's state lets them be shown
    std::vector<RoutineHandle> m_attackEffects;
    HashMap<std::int32_t, BuffEffects> m_buffs;
    EffectBunch m_selected;
    KeptEffect m_skillTargetable, m_range, m_dash, m_parachute;
    std::shared_ptr<const BattleMark> m_mark;
    RoutineHandle m_marking;
    std::int64_t m_shownHealth = 0;  // as last reported; m_hitHealth follows it, hit by hit
    float m_hitHealth = 0;
};

}  // namespace game
