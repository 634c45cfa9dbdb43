/*
 * Runs one monster unit through routines, of which m_doing holds the current one. Fight, Die,
 * Appear and onEnable stop it before they start something else, so that two routines don't move
 * the unit at once. Battle and Summon end in Idle, which goes on until it is stopped and awaits
 * Turn and Wander from time to time. Animations go through Play, which remembers the last name, so
 * that a routine can call it in each frame without starting over.
 */
#include "world/troops/MonsterUnitFSM.h"

#include <algorithm>
#include <limits>

#include "core/math/Random.h"
#include "core/math/UMath3d.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "world/troops/FieldTroopEffectManager.h"

namespace game {

// Uneven waits in seconds, so that several units don't keep time.
static double OneOfWaits(std::size_t first, std::size_t end) {
    // The range is half open: 5 and 12 give 5.357 to 11.666 seconds. `end` must be above `first`
    // and at most 12.
    constexpr double kWaits[] = {1.312, 2.179, 2.731, 3.19, 3.695, 5.357, 6.172, 7.819, 8.483, 9.793, 10.334, 11.666};
    return kWaits[first + RandomBelow(end - first)];
}
static bool HappensNow(bool can) {
    return can && RandomBelow(3) == 0;
}
static Ptr<const FieldTaskObj> MarchOf(const ObjID& id) {
    // Two points at the least, because Battle reads the last but one.
    const auto march = Field::FieldTaskContainer().GetData(id);
    return march && march->Paths.size() > 1 ? march : nullptr;
}

void MonsterUnitFSM::onEnable() {
    Center->localRotation = angleAxis(RandomBetween(0, 180), {0, 1, 0});
    // Forgotten here, or Play would skip "idle" if that was the last animation before.
    m_animation = {};
    m_doing.stop();
    m_doing = run(Idle());
}
void MonsterUnitFSM::Fight(const ObjID& march) {
    m_doing.stop();
    m_doing = run(Battle(march));
}
void MonsterUnitFSM::Die() {
    m_doing.stop();
    Play("die");
}
void MonsterUnitFSM::Appear() {
    m_doing.stop();
    m_doing = run(Summon());
}

void MonsterUnitFSM::Play(std::string_view animation) {
    if (animation.empty() || animation == m_animation) return;
    m_animation = animation;
    // "attack_idle" is the pose that follows an attack, so it doesn't count as one.
    const bool isAttack = animation.find("attack") != animation.npos && animation != "attack_idle";
    const auto onDone = [this, isAttack](bool played) {
        if (played && isAttack) Play(object().name.find("_elite_") != std::string::npos ? "idle" : "attack_idle");
    };
    animator->Play(animation, 0.2f, 0, {*this, onDone});
}

Routine MonsterUnitFSM::Idle() {
    for (;;) {
        Play("idle");
        co_await seconds(OneOfWaits(5, 12));
        // Each test takes a third of what the ones before left: with all three settings on, the
        // unit fires in 1/3 of the rounds, turns in 2/9, wanders in 4/27 and stands on in 8/27.
        if (HappensNow(randomAttack)) {
            Shoot({});
            co_await seconds(OneOfWaits(4, 6));
        } else if (HappensNow(randomRotate)) {
            co_await Turn(rotate(angleAxis(RandomBetween(0, 180), {0, 1, 0}), Center->forward()));
        } else if (HappensNow(randomMove)) {
            co_await Wander();
        }
    }
}
Routine MonsterUnitFSM::Summon() {
    constexpr double kAppears = 3.19;
    Play("battle_appear");
    co_await seconds(kAppears);
    co_await Idle();
}

// Turns to where the march comes from, and fires until the battle is over.
Routine MonsterUnitFSM::Battle(ObjID id) {
    if (const auto march = MarchOf(id)) {
        co_await Turn(march->GetPathPoint(static_cast<int>(march->Paths.size()) - 2) - Center->position());
    }
    // The march is looked up anew after each wait, as it may be gone or done fighting by then.
    for (auto march = MarchOf(id); march && march->IsBattleState(); march = MarchOf(id)) {
        Shoot(id);
        co_await seconds(OneOfWaits(5, 9));
    }
    co_await Idle();
}

Routine MonsterUnitFSM::Turn(Vec3 direction) {
    constexpr float kNearly = 0.5f;
    direction.y = 0;
    if (length(direction) == 0) co_return;
    for (;;) {
        const float left = UMath3d::SignedVectorAngle(Center->forward(), direction, {0, 1, 0});
        if (std::abs(left) <= kNearly) break;
        Play("move");
        // A rotateSpeed of 1 is about 57 degrees a second, or 1.1 in a frame of 0.02 seconds. The
        // clamp below keeps the last step from turning too far.
        const float step = rotateSpeed / kDegrees * static_cast<float>(frame().delta);
        Center->setRotation(angleAxis(std::clamp(left, -step, step), {0, 1, 0}) * Center->rotation());
        co_await nextFrame();
    }
    Play("idle");
}
Routine MonsterUnitFSM::Wander() {
    constexpr float kThere = 0.1f;
    const Vec3 from = Center->localPosition;
    const Vec3 way = Vec3(RandomBetween(boundMin, boundMax), from.y, RandomBetween(boundMin, boundMax)) - from;
    // How many times `way` fits in before this coordinate meets its bound; the smaller result is
    // the first edge. From (1, 1) with a way of (0.45, 0.3) and a bound of 1.9, that is min(2, 3),
    // so the goal is (1.9, 1.6). A part of 0 meets no bound and must not be divided by.
    const auto reach = [&](float at, float part) {
        return part == 0 ? std::numeric_limits<float>::max() : ((part > 0 ? boundMax : boundMin) - at) / part;
    };
    if (length(way) == 0) co_return;
    const Vec3 goal = from + way * std::min(reach(from.x, way.x), reach(from.z, way.z));  // at the edge
    Play("move");
    while (length(goal - Center->localPosition) > kThere) {
        Center->localRotation = slerp(Center->localRotation, lookRotation(goal - Center->localPosition), 0.05f);
        Center->localPosition = moveTowards(Center->localPosition, goal, moveSpeed * static_cast<float>(frame().delta));
        co_await nextFrame();
    }
    Play("idle");
}

void MonsterUnitFSM::Shoot(const ObjID& id) {
    const FieldShot shot = PickShot(unitID, object());
    if (!shot.row) return;
    Play(shot.row->AttackAni);
    // Without a muzzle the unit still plays its attack, but no shot flies.
    if (!shot.muzzle) return;
    const auto march = MarchOf(id);
    Vec3 ahead = march ? Center->forward() : shot.muzzle->forward();
    ahead.y = 0;
    const Vec3 from = shot.muzzle->position();
    float distance = RandomBetween(1.75f, 2.75f);
    if (march) {
        const Vec3 attacker = march->GetPathPoint(static_cast<int>(march->Paths.size()) - 1);
        // Measured to the last point of the march's path and lengthened by 0.45 to 1.95; the
        // direction stays the one in which the unit faces.
        distance = length(Vec3(attacker.x, from.y, attacker.z) - object().position()) + RandomBetween(0.45f, 1.95f);
    }
    Vec3 target = from + normalize(ahead) * distance;
    target += Vec3(RandomBetween(-0.15f, 0.15f), 0, RandomBetween(-0.15f, 0.15f));
    target.y = -0.05f;
    FieldTroopEffectManager::PlayEffect(*shot.row, *shot.muzzle, target);
}

static const Named<MonsterUnitFSM> s_named;

}  // namespace game
