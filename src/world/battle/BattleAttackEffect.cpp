/*
 * Turns one step of an attack or a skill into effects. PlayEffect picks the path by the category
 * of WeaponID; that path reads the table row, finds the units, plays the ordinary effects and
 * draws the alerts. One list can hold both kinds, so each player takes only the rows of its own
 * type. Repeats and alerts last longer than the call: they run as routines on a unit and are
 * handed to its AddAttackEffect.
 */
#include "world/battle/BattleAttackEffect.h"

#include "core/QDebug.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleShots.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"

namespace game {
using Effects = List<ObjID>;

static const CLIENT_EFFECT_INFO::tagTABLE* RowOf(const ObjID& effect) {
    return CLIENT_EFFECT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(effect.KIND()));
}

// Ordinary effects

static Ref<EffectEntity> Play(const ObjID& effect, BattleObject& unit, const std::optional<Vec3>& place) {
    // A given place wins: the unit is then not passed on at all.
    return place ? EffectManager::PlayEffect(static_cast<std::int64_t>(effect.KIND()), nullptr, {.position = *place})
                 : EffectManager::PlayEffect(effect, unit.UnitID.Category(), &unit.object());
}
// The id, the place and the settings are copies, because the routine goes on after its caller has
// returned.
static Routine Repeat(ObjID effect, BattleObject& unit, std::optional<Vec3> place, EffectExtension how) {
    if (how.CreateDelay > 0) co_await seconds(how.CreateDelay);
    // With a CreateDelay of 1, a Repeat of 3 and an Interval of 0.5, it plays after 1, 1.5 and 2
    // seconds.
    for (int left = how.Repeat; left > 0; --left) {  // the unit runs this, so it ends with the unit
        Play(effect, unit, place);
        co_await seconds(how.Interval);
    }
}
Ref<EffectEntity> PlayUnitEffect(const ObjID& effect, BattleObject& unit, std::optional<Vec3> place) {
    const auto* const row = RowOf(effect);
    if (!row) return {};
    if (!row->Extension || row->Extension->Repeat <= 1) return Play(effect, unit, place);
    unit.AddAttackEffect(unit.run(Repeat(effect, unit, place, *row->Extension)));
    // Null here doesn't mean failure: the routine makes the effects later, so there is none to
    // return yet.
    return {};
}
void PlayAttackEffects(std::span<const ObjID> effects, BattleObject& unit, std::optional<Vec3> place) {
    for (const ObjID& effect : effects) {
        const auto* const row = RowOf(effect);
        if (row && row->EffectType == EnumEffectType::Normal) PlayUnitEffect(effect, unit, place);
    }
}

// Alerts: the area that will be hit is drawn on the ground, and fills up until then.

namespace {
// As a local of Fill it also stops the effect when the routine is destroyed halfway. It can't be
// copied, since each copy would stop the effect too.
struct Shown {  // stops the effect when it is destroyed
    explicit Shown(Ref<EffectEntity> effect) : effect(std::move(effect)) {}
    Shown(const Shown&) = delete;
    ~Shown() {
        if (effect) effect->Stop();
    }
    const Ref<EffectEntity> effect;
};
// The area as the attack or skill defines it. The effect's own Scale and AngleDegree go before
// radius and angle where they are set.
struct Alert {
    float radius = 0;
    int angle = 0;
    bool isMelee = false;
};
}  // namespace

static void Draw(SceneObject& alert, std::string_view property, float value) {
    for (Renderer* const renderer : alert.getAll<Renderer>(true)) renderer->properties[std::string(property)] = value;
}
static Routine Fill(Ref<EffectEntity> alert, float lifeTime) {
    constexpr double kFading = 0.3;
    const Shown shown(alert);
    // After half a second of a lifeTime of 2, _Range is 0.25. A lifeTime of 0 skips the loop and
    // so the division. The alert is tested after each wait, because it can disappear in the
    // meantime.
    for (double elapsed = 0; elapsed < lifeTime && alert; co_await nextFrame()) {
        Draw(alert->object(), "_Range", static_cast<float>(elapsed) / lifeTime);
        elapsed += frame().delta;
    }
    if (alert) {
        Draw(alert->object(), "_SHOOTING_START", 0);
        Draw(alert->object(), "_SHOOTING_END", 1);
        Draw(alert->object(), "_TimeEnd", static_cast<float>(frame().time));
    }
    // The alert stays for this time after the hit; only then does the end of the routine destroy
    // shown and stop it.
    co_await seconds(kFading);
}
static void ShowAlerts(const Effects& effects, const Alert& area, const BattleAttackEffect& attack,
                       BattleObject& actor) {
    for (const ObjID& id : effects) {
        const auto* const row = RowOf(id);
        if (!row || !row->Extension || row->EffectType != EnumEffectType::AttackAlert) continue;
        const EffectExtension& how = *row->Extension;
        Vec3 way = attack.TargetPosition - attack.StartPosition;
        // Only the direction along the ground counts, so a difference in height doesn't tilt the
        // alert.
        way.y = 0;
        // Start and target can be at the same spot, which gives no direction to look in.
        const Quat rotation = way == Vec3(0) ? Quat(1, 0, 0, 0) : lookRotation(way);
        // A melee area begins at the attacker, others lie at the target unless the row attaches
        // them. The offset turns with the direction of the attack.
        const Vec3 anchor = area.isMelee || how.Attach ? attack.StartPosition : attack.TargetPosition;
        const Vec3 place = anchor + rotate(rotation, how.Offset);
        const bool hasScale = how.Scale != Vec3(0);
        // A Scale of zero counts as not set, and the radius is used for all three axes. Where no
        // ground is found, the place keeps its own height.
        const auto effect = PlayUntilStopped(
            *row, hasScale ? Vec3(how.Scale) : Vec3(area.radius),
            {.position = Util::GetGroundPos(place, CLIENT_EFFECT_INFO::BATTLE_GROUND_OFFSETY).value_or(place),
             .rotation = rotation});
        if (!effect) continue;
        Draw(effect->object(), "_SHOOTING_START", 1);
        Draw(effect->object(), "_TimeStart", static_cast<float>(frame().time));
        constexpr int kSector = 2;
        // An AngleDegree below 1 counts as not set: with 0 and an area of 90 degrees, the sector
        // gets 90.
        const int angle = how.AngleDegree >= 1 ? how.AngleDegree : area.angle;
        if (how.EffectShape == kSector) Draw(effect->object(), "_Angle", static_cast<float>(angle));
        // The actor runs the routine even if the alert lies at the target. Without a LifeTime of
        // its own, the alert fills up over the attack's ActionTime.
        actor.AddAttackEffect(actor.run(Fill(effect, how.LifeTime > 0 ? how.LifeTime : attack.ActionTime)));
    }
}

// Attacks

static void PlayAttack(const BattleAttackEffect& step) {
    const auto* const attack =
        COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(step.WeaponID.KIND()));
    BattleObject* const actor = WBattleObjContainer::FindBattleObject(step.ActorID);
    if (!attack || !actor) return;
    // The first step only announces the attack: it plays the begin effects and alerts, and no hit.
    if (step.Step == BattleAttackEffect::AttackBegins) {
        PlayAttackEffects(attack->BeginEffects(), *actor);
        const bool isMelee = attack->WeaponType() == WeaponTypes::WEAPON_MELEE;
        return ShowAlerts(attack->BeginEffects(), {attack->AreaRadius(), attack->AreaAngleDegree(), isMelee}, step,
                          *actor);
    }
    PlayAttackEffects(attack->ActionEffects(), *actor);
    const Effects hit = step.Missed ? attack->SpotMissEffects() : attack->SpotEffects();
    const bool isAtPlace = step.Step == BattleAttackEffect::HitsPlace;
    BattleObject* const target = isAtPlace ? nullptr : WBattleObjContainer::FindBattleObject(step.TargetID);
    // The target can be gone by now. The actor's effects have been played all the same, but there
    // is nothing left to hit.
    if (!isAtPlace && !target) return;
    // When this returns true, the hit effects aren't played here.
    if (PlayTrajectoryEffects(*attack, *actor, target, step.TargetPosition, step.Missed)) return;
    if (target) {
        PlayAttackEffects(hit, *target);
    } else {
        // The effects appear at the place; the actor is passed only because a repeated effect
        // needs a unit to run it.
        PlayAttackEffects(hit, *actor, step.TargetPosition);
    }
}

// Skills

static std::optional<Quat> FacingCamera() {
    const Camera* const camera = GameCameraController::GetCurrentCamera();
    Vec3 ahead = camera ? camera->object().forward() : Vec3(0);
    // A camera that looks straight down has no direction along the ground, and then no rotation is
    // fixed.
    ahead.y = 0;
    return ahead == Vec3(0) ? std::nullopt : std::optional(lookRotation(normalize(ahead)));
}
static void PlaySkillEffect(const ObjID& id, const BattleAttackEffect& step, BattleObject* actor) {
    const auto* const row = RowOf(id);
    if (!row || row->EffectType != EnumEffectType::Normal) return;
    EffectPlay play;
    SceneObject* at = nullptr;
    EnumCategory category = EnumCategory::Effect;
    switch (id.SkillEffectTarget()) {
        // Halfway between both, turned towards the target: from (0, 0, 0) to (10, 0, 4) it is
        // placed at (5, 0, 2).
        case EnumSkillEffectTarget::Normal: {
            const Vec3 way = step.TargetPosition - step.StartPosition;
            play.position = (step.StartPosition + step.TargetPosition) * 0.5f;
            if (way != Vec3(0)) play.rotation = lookRotation(way);
            break;
        }
        // Without its unit the effect is still played, with no object. Only a defender that is
        // found changes the category.
        case EnumSkillEffectTarget::Attacker:
            if (actor) at = &actor->object();
            break;
        case EnumSkillEffectTarget::Defender:
            if (BattleObject* const target = WBattleObjContainer::FindBattleObject(step.TargetID)) {
                at = &target->object();
                category = target->UnitID.Category();
            }
            break;
        // The error doesn't end the function: the effect is played with the default settings.
        default:
            QDebug::LogError("Invalid SkillEffectTarget {0}, EffectID: {1}", static_cast<int>(id.SkillEffectTarget()),
                             id);
    }
    if (row->Extension && row->Extension->ScopeUI) play.fixedRotation = FacingCamera();
    const auto effect = EffectManager::PlayEffect(id, category, at, play);
    if (effect) Util::EffectCameraShaking(&effect->object());
}
static void PlaySkill(const BattleAttackEffect& step) {
    const auto* const skill =
        COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(static_cast<std::int64_t>(step.WeaponID.KIND()));
    // The range check relies on the order of the steps in the enum. It also lets the last case
    // below stand for SkillAfter alone.
    if (!skill || step.Step < BattleAttackEffect::SkillBefore || step.Step > BattleAttackEffect::SkillAfter) return;
    const Effects effects = step.Step == BattleAttackEffect::SkillBefore  ? skill->PreActionEffects
                            : step.Step == BattleAttackEffect::SkillFires ? skill->ActionEffects
                                                                          : skill->PostActionEffects;
    BattleObject* const actor = WBattleObjContainer::FindBattleObject(step.ActorID);
    for (const ObjID& id : effects) PlaySkillEffect(id, step, actor);
    // Alerts need an actor to run them, the effects above don't. isMelee stays false, so a skill's
    // alert lies at the target unless its row attaches it.
    if (actor) ShowAlerts(effects, {skill->AreaRadius, skill->AreaAngleDegree}, step, *actor);
}

// A WeaponID of another category plays nothing.
void BattleAttackEffect::PlayEffect() const {
    if (WeaponID.Category() == EnumCategory::BattleSkill) PlaySkill(*this);
    if (WeaponID.Category() == EnumCategory::BattleAttack) PlayAttack(*this);
}

}  // namespace game
