/*
 * Turns an attack into shots that are aimed once, when they start, and then flown by routines the
 * actor runs. PlayTrajectoryEffects picks the effects that fly and hands each to Shoot, at once or
 * through ShootAgain when it repeats. Shoot aims at the unit or the place and moves the resulting
 * Shot into FlyTracer or FlyBullet, so a flight owns its data after the caller has returned. A
 * tracer shows its hit when its life time is over, a bullet once it has passed its end point.
 */
#include "world/battle/BattleShots.h"

#include <random>

#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObject.h"
#include "world/battle/ShotGeometry.h"
#include "world/effects/EffectManager.h"

namespace game {

static const Named<InstancingBulletObject> s_bullet;

using EffectRow = CLIENT_EFFECT_INFO::tagTABLE;

namespace {
struct Shot {
    Vec3 from{0, 0, 0};
    ShotEnd end;
    std::vector<ObjID> spotEffects;
    // Set for a tracer that misses a target that isn't bionic; FlyTracer then adds a ricochet.
    bool glancesOff = false;
    float width = 0;   // 0: as the effect's row says
    float offset = 0;  // seconds by which its drawing starts later
    // Null for shots at a place and for tracers, so a flight has to test it before use.
    Ref<BattleObject> target = {};
    bool isMissed = false;

    Vec3 Way() const { return end.place - from; }
};
}  // namespace

static const EffectRow* RowOf(const ObjID& effect) {
    return CLIENT_EFFECT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(effect.KIND()));
}
static float Lot() {
    static std::mt19937 random{std::random_device()()};
    return std::uniform_real_distribution<float>(0, 1)(random);
}
// Two callers rely on the fallback speed, 20 for tracers and 3 for bullets, which replaces a speed
// of zero or less. A row without an extension scatters over a range of 1 by 1.
static EffectExtension HowOf(const EffectRow& row, float usualSpeed) {
    EffectExtension how =
        row.Extension ? *row.Extension : EffectExtension{.TargetWidthRange = 1, .TargetHeightRange = 1};
    if (how.Speed <= 0) how.Speed = usualSpeed;
    return how;
}

// Aiming

static Vec3 PlaceOf(const BattleObject& unit, std::string_view slot) {
    const SceneObject* const found = unit.FindSlot(slot);
    // A unit without the slot still gives a usable place, its own position.
    return found ? found->position() : unit.object().position();
}
static ShotTarget TargetOf(const BattleObject& unit) {
    ShotTarget target{.position = unit.Position(), .category = unit.UnitID.Category(), .pose = unit.Pose()};
    // Without a collider the body stays unset, and a glancing shot then takes its own direction as
    // the normal.
    if (const auto colliders = unit.object().getAll<Collider>(); !colliders.empty()) {
        target.body = colliders.front()->bounds();
    }
    return target;
}

// Works in a fixed order: scatter around the aim, straighten, and only then ask what the final
// place hits, because straightening may move the place.
static Shot AimAtUnit(const BattleAttackRow& attack, const EffectRow& row, const BattleObject& actor,
                      BattleObject& unit, bool isMissed) {
    const bool isBullet = row.EffectType == EnumEffectType::BulletObject;
    const ShotTarget target = TargetOf(unit);
    ShotSpread spread = ShotGeometry::SpreadOn(target, HowOf(row, 1));
    // A bullet heads for the unit's hit slot; a tracer keeps the aim that SpreadOn derived from
    // the target.
    if (isBullet) spread.aim = PlaceOf(unit, CLIENT_CONST_INFO::HITEFFECT_SLOTNAME);
    Shot shot{.from = PlaceOf(actor, row.SlotName), .target = unit, .isMissed = isMissed};
    Vec3 place = ShotGeometry::Scatter(shot.from, spread, isMissed, {Lot(), Lot(), Lot()});
    // Tracers are always straightened along the line between the units, bullets only if they would
    // end closer than the limit. A bullet with a longer way keeps its scattered place.
    if (!isBullet || length(place - shot.from) < CLIENT_CONST_INFO::ATTACK_BULLET_REVISEPOSITION_HEIGHTDISTANCE_LIMIT) {
        place = ShotGeometry::Straighten(shot.from, place, unit.Position() - actor.Position(), attack.MinRange(),
                                         attack.MaxRange());
    }
    const EnumCategory hit = ShotGeometry::HitOf(target, place, isMissed && target.IsBionic());
    shot.glancesOff = !isBullet && isMissed && !target.IsBionic();
    const Vec3 normal = shot.glancesOff && target.body ? ShotGeometry::GlanceNormal(*target.body, shot.from, place)
                                                       : normalize(place - shot.from);
    // If the place hits nothing, IntoGround supplies the end instead, so that the shot still has
    // somewhere to land.
    shot.end = hit == EnumCategory::NoneCategory
                   ? ShotGeometry::IntoGround(shot.from, place, attack.MaxRange(), target.Radius(), Lot())
                   : ShotEnd{place, normal, hit};
    return shot;
}
static Shot AimAtPlace(const EffectRow& row, const BattleObject& actor, Vec3 place, bool isMissed) {
    if (row.Extension) {
        // Gives an offset to either side: with a range of 2, a draw of 0.25 becomes (0.5 - 1) * 2
        // = -1. A range of zero or less leaves that axis alone.
        const auto aside = [](float range) { return range > 0 ? (2 * Lot() - 1) * range : 0; };
        const float width = row.Extension->TargetWidthRange;
        place += Vec3(aside(width), aside(row.Extension->TargetHeightRange), aside(width));
    }
    return {.from = PlaceOf(actor, row.SlotName), .end = {.place = place}, .isMissed = isMissed};
}

// Drawing

static Ref<EffectEntity> Show(const EffectRow& row, const Shot& shot, Vec3 scale) {
    // A shot that ends where it starts has no direction, so it gets the identity rotation instead
    // of one made from a zero vector.
    const Vec3 way = normalize(shot.Way());
    return PlayUntilStopped(row, scale,
                            {.position = shot.from, .rotation = way == Vec3(0) ? Quat(1, 0, 0, 0) : lookRotation(way)});
}
Ref<EffectEntity> PlayUntilStopped(const EffectRow& row, Vec3 scale, const EffectPlay& play) {
    const auto effect = EffectManager::PlayEffect(row.AssetName, nullptr,
                                                  {.scale = scale, .lifeTime = EffectLook::kUntilStopped}, play);
    if (effect) EffectManager::PlaySounds(row, *effect);
    return effect;
}
static void ShowHit(const Shot& shot) {
    Vec3 place = shot.end.place;
    for (const ObjID& id : shot.spotEffects) {
        // Ids of the category Effect are shown on every hit, others only if their category is the
        // one that was hit.
        const auto* const row =
            id.Category() == EnumCategory::Effect || id.Category() == shot.end.hit ? RowOf(id) : nullptr;
        if (!row) continue;
        // The slot is looked up at the moment of the hit, so the effect appears where the unit is
        // now and not where it was when the shot was aimed.
        if (shot.target) place = PlaceOf(*shot.target, row->SlotName);
        if (row->EffectType == EnumEffectType::Normal) EffectManager::PlayEffect(*row, nullptr, {.position = place});
    }
}

static Routine FlyTracer(BattleObject& actor, ObjID effectID, Shot shot) {
    const auto* const row = RowOf(effectID);
    // The length of the way becomes the z scale, so the tracer spans the whole shot from the start
    // and its object needn't move.
    const auto tracer = row ? Show(*row, shot, {1, 1, length(shot.Way())}) : Ref<EffectEntity>();
    if (!tracer) co_return;
    EffectBunch bunch;  // stops the tracer however the routine ends
    bunch.Add(tracer);
    tracer->object().localScale.x = shot.width > 0 ? shot.width : row->Scale;
    for (Renderer* const renderer : tracer->object().getAll<Renderer>(true)) {
        // The offset delays the drawing only: the routine's own wait below starts now all the
        // same.
        renderer->properties["_TimeStart"] = static_cast<float>(frame().time) + shot.offset;
        renderer->properties["_Speed"] = HowOf(*row, 20).Speed;
        renderer->properties["_Color"] = Vec4(1);
    }
    const float lifeTime = row->LifeTime;
    co_await seconds(lifeTime);
    ShowHit(shot);
    if (!shot.glancesOff) co_return;
    const Vec3 way = normalize(shot.Way());
    const auto [end, width] = ShotGeometry::Deflect(way, shot.end);
    // The ricochet starts where the shot struck. Its glancesOff keeps the default false, which
    // ends the chain after one bounce. With a life time of 0.4, its drawing starts 0.2 seconds
    // late.
    Shot ricochet{.from = shot.end.place,
                  .end = {.place = end, .normal = normalize(shot.end.place - end)},
                  .spotEffects = shot.spotEffects,
                  .width = width,
                  .offset = lifeTime / 2};
    actor.AddAttackEffect(actor.run(FlyTracer(actor, effectID, std::move(ricochet))));
}

static Routine FlyBullet(ObjID effectID, Shot shot) {
    const auto* const row = RowOf(effectID);
    const auto bullet = row ? Show(*row, shot, {1, 1, 1}) : Ref<EffectEntity>();
    if (!bullet) co_return;
    EffectBunch bunch;
    bunch.Add(bullet);
    const auto* const look = bullet->object().get<InstancingBulletObject>();
    const Quat spin = angleAxis(look ? float(look->_rotValue) : 0, {1, 0, 0});
    const Vec3 speed = normalize(shot.Way()) * HowOf(*row, 3).Speed;
    // Limits the flight: a bullet that hasn't reached its end by then is stopped without showing a
    // hit.
    const double end = frame().time + row->LifeTime;
    while (bullet && frame().time < end) {
        co_await nextFrame();
        // The bullet may be gone after the wait, so it is tested again before its object is
        // touched. In a paused battle it stays where it is.
        if (!bullet || BattleManager::IsPauseBattle()) continue;
        SceneObject& object = bullet->object();
        object.setPosition(object.position() + speed * static_cast<float>(frame().delta));
        object.localRotation = object.localRotation * spin;
        if (shot.target && shot.target->HitHealth() <= 0) continue;  // the target has fallen: the bullet flies on
        const Vec3 now = object.position();
        // Between start and end the two directions are opposite, behind the end they agree. From 0
        // to 10, a bullet at 4 gives -1 and flies on, one at 11 gives 1 and hits. This works even
        // if a frame's step jumps over the end.
        if (dot(normalize(shot.from - now), normalize(shot.end.place - now)) <= 0) continue;
        // A missed shot still shows its effects, but the target doesn't react.
        if (shot.target && !shot.isMissed) shot.target->ApplyHitProcess();
        ShowHit(shot);
        co_return;
    }
}

// Shooting

static void Shoot(const BattleAttackRow& attack, const ObjID& effectID, BattleObject& actor, BattleObject* target,
                  Vec3 place, bool isMissed) {
    // The row isn't tested here: callers must pass an effect that PlayTrajectoryEffects has
    // already found in the table.
    const auto* const row = RowOf(effectID);
    Shot shot = target ? AimAtUnit(attack, *row, actor, *target, isMissed) : AimAtPlace(*row, actor, place, isMissed);
    const List<ObjID> spots = isMissed ? attack.SpotMissEffects() : attack.SpotEffects();
    shot.spotEffects.assign(spots.begin(), spots.end());
    const bool isTracer = row->EffectType == EnumEffectType::Trajectory;
    if (isTracer) shot.target = nullptr;  // a tracer shows its hit where it ends
    actor.AddAttackEffect(
        actor.run(isTracer ? FlyTracer(actor, effectID, std::move(shot)) : FlyBullet(effectID, std::move(shot))));
}
static Routine ShootAgain(std::int64_t attackKIND, ObjID effectID, BattleObject& actor, Ref<BattleObject> target,
                          Vec3 place, bool isMissed) {
    const EffectExtension how = *RowOf(effectID)->Extension;
    // Remembered before the first wait. If the target is gone later, the remaining shots are
    // skipped and not redirected to the place.
    const bool isAtUnit = target != nullptr;
    if (how.CreateDelay > 0) co_await seconds(how.CreateDelay);
    // With a delay of 0.5, an interval of 0.1 and 3 repeats, the shots start at about 0.5, 0.6 and
    // 0.7 seconds. Each is aimed and scattered anew.
    for (int left = how.Repeat; left > 0; --left) {
        // Looked up by its KIND for each shot, so that no reference to the caller's row is held
        // across the waits.
        const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(attackKIND);
        if (attack && (target || !isAtUnit)) Shoot(*attack, effectID, actor, target, place, isMissed);
        co_await seconds(how.Interval);
    }
}

bool PlayTrajectoryEffects(const BattleAttackRow& attack, BattleObject& actor, BattleObject* target, Vec3 place,
                           bool isMissed) {
    bool hasAny = false;
    for (const ObjID& id : attack.ActionEffects()) {
        const auto* const row = RowOf(id);
        if (!row ||
            (row->EffectType != EnumEffectType::Trajectory && row->EffectType != EnumEffectType::BulletObject)) {
            continue;
        }
        hasAny = true;
        // A repeat count of 1 or less means a single shot at once, without the extension's
        // CreateDelay.
        if (row->Extension && row->Extension->Repeat > 1) {
            actor.AddAttackEffect(actor.run(ShootAgain(attack.KIND, id, actor, target, place, isMissed)));
        } else {
            Shoot(attack, id, actor, target, place, isMissed);
        }
    }
    return hasAny;
}

}  // namespace game
