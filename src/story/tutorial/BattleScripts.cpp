/*
 * Plays a unit's part in a staged battle with two coroutines: one fires an attack in time with its
 * animation, the other turns the head to an angle or swings it around that angle. They meet in
 * s_aiming: while an attack holds an Aiming for a unit, the rotation pauses for the same unit.
 * Both find the unit by its id and end once it is gone. When a script is destroyed, its unit
 * leaves the script state through StopBattle.
 */
#include "story/tutorial/BattleScripts.h"

#include <algorithm>
#include <cmath>

#include "core/QDebug.h"
#include "core/containers/HashSet.h"
#include "core/math/Random.h"
#include "data/loading/QdtManager.h"
#include "data/rows/AnimationData.h"
#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/battle/BattleObject.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
using namespace engine;

static constexpr double kRest = 0.5;  // seconds; longest rest before each repetition

// The yaw counts from +z towards +x, so a head that looks along (1, 0, 0) gives 90. Ahead is the
// way back and uses the same convention; change both together.
static float YawOf(const BattleObject& unit) {  // degrees
    const Vec3 ahead = rotate(unit.HeadRotation(), {0, 0, 1});
    return glm::degrees(std::atan2(ahead.x, ahead.z));
}
static Vec3 Ahead(float yaw, float distance = 1) {
    const float angle = glm::radians(yaw);
    return Vec3(std::sin(angle), 0, std::cos(angle)) * distance;
}
static float Within(float most) {
    return RandomBetween(-most, most);
}
static Vec3 CenterOf(const BattleObject& unit) {
    return unit.MovingPlace();
}

// Written by Aiming and read through IsHeadHeld. The set doesn't count, so the first Aiming to end
// frees the head even if another holds the same unit.
static HashSet<ObjID> s_aiming;
bool BattleScript::IsHeadHeld(const ObjID& unit) {
    return s_aiming.contains(unit);
}
void BattleScript::onDestroy() {
    BattleObject* const unit = WBattleObjContainer::FindBattleObject(m_UnitID);
    // A unit that has already left the script state is left alone, so its running fight isn't
    // stopped.
    if (unit && unit->IsScriptState()) unit->StopBattle();
}
struct Aiming {  // keeps the unit's head still until its first hit
    explicit Aiming(const ObjID& unit) : unit(unit) { s_aiming.insert(unit); }
    // A copy would free the head when it dies, while the first one still aims.
    Aiming(const Aiming&) = delete;
    ~Aiming() { s_aiming.erase(unit); }
    const ObjID unit;
};

struct BattleAnimationClip_Attack final : BattleScript {
    enum Target { None, Object, Position, FollowHead };
    Setting<std::int64_t> m_AttackID{"m_AttackID"};  // the kind of a row in COMMON_BATTLE_ATTACK_INFO
    Setting<int> m_eTarget{"m_eTarget", None};
    Setting<float> m_MissedRatio{"m_MissedRatio"};
    Setting<ObjID> m_TargetID{"m_TargetID"};
    // m_RandomRange: how far a hit strays from m_TargetPos at most, along each axis.
    Setting<Vec3> m_TargetPos{"m_TargetPos", {0, 0, 0}}, m_RandomRange{"m_RandomRange", {0, 0, 0}};
    Setting<float> m_RandomRotY{"m_RandomRotY"}, m_AngleNoise{"m_AngleNoise"};  // degrees
    Setting<float> m_DistanceRange{"m_DistanceRange"}, m_DistanceNoise{"m_DistanceNoise"};

    Routine Play() override {
        const auto* const weapon = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(m_AttackID);
        if (!weapon) co_return QDebug::LogError("m_AttackID.KIND: {0}", m_AttackID.value);
        const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(m_UnitID);
        if (!row) co_return;
        const List<AnimationData> animations = row->GetAnimList();
        const auto animation = std::ranges::find(animations, weapon->AnimKind(), &AnimationData::KIND);
        if (animation == animations.end()) co_return;
        // Below 1 the first test is enough and left is never counted down. With 3, left is tested
        // as 3, 2, 1 and the loop ends at 0.
        for (int left = m_Repeat; m_Repeat < 1 || left-- > 0;) {
            co_await seconds(RandomBetween(0, kRest));
            // Looked up anew in each repetition, since the unit may have fallen during the rest.
            Ref<BattleObject> unit = WBattleObjContainer::FindBattleObject(m_UnitID);
            if (!unit) co_return;
            // Drawn once per repetition, as is the target, so all hits of one animation miss or
            // strike together. A ratio of 0.25 misses about one time in four.
            const bool isMissed = RandomBetween(0, 1) < m_MissedRatio;
            const Vec3 target = Aim(*unit);
            unit->PlayInScript(static_cast<EnumUnitAnimState>(weapon->AnimKind()));
            BattleObject::AttackObjectBegin(unit->UnitID, {}, static_cast<std::int32_t>(weapon->KIND), target,
                                            animation->GetActionStartTime());
            // Frees the head at the first hit. If the animation has no hits, or the routine is
            // dropped while it waits, the destructor does it.
            std::optional<Aiming> aiming(m_UnitID.value);
            std::int64_t passed = 0;
            for (const std::int64_t action : animation->Actions) {
                // Actions are milliseconds from the animation's start, so each wait covers just
                // the gap. Actions at 300 and 500 with a Period of 1200 wait 0.3, 0.2 and then 0.7
                // seconds.
                co_await seconds(static_cast<double>(action - passed) / 1000);
                passed = action;
                Hit(*weapon, target, isMissed);
                aiming.reset();
            }
            // max keeps the wait from going negative when the last hit lies beyond the Period.
            co_await seconds(static_cast<double>(std::max<std::int64_t>(animation->Period - passed, 0)) / 1000);
        }
    }

private:
    Vec3 Aim(const BattleObject& unit) const {
        const float yaw = YawOf(unit);
        if (m_eTarget == Position) {
            const Vec3 noise(Within(m_RandomRange->x), Within(m_RandomRange->y), Within(m_RandomRange->z));
            // The noise fills a box along the axes, which is then turned about the vertical by
            // m_RandomRotY, so the hits can spread along a slanted line.
            return m_TargetPos.value + rotate(angleAxis(m_RandomRotY, {0, 1, 0}), noise);
        }
        if (m_eTarget == FollowHead) {
            // At least 1 away, however large the noise. A range of 10 with a noise of 3 gives 7 to
            // 13.
            const float far = std::max(1.0f, m_DistanceRange + Within(m_DistanceNoise));
            return CenterOf(unit) + Ahead(yaw + Within(m_AngleNoise), far);
        }
        const auto* const target = WBattleObjContainer::FindBattleObject(m_TargetID);
        // Without a target the unit aims one step straight ahead of itself.
        return target ? CenterOf(*target) : CenterOf(unit) + Ahead(yaw);
    }
    void Hit(const BattleAttackRow& weapon, Vec3 target, bool isMissed) const {
        const BattleHit hit{m_UnitID, m_TargetID, weapon.WeaponType(), static_cast<std::int32_t>(weapon.KIND)};
        if (m_eTarget == Position || m_eTarget == FollowHead)
            return BattleObject::AttackPosition(hit, target, isMissed);
        BattleObject::AttackObject(hit, isMissed);
        isMissed ? BattleObject::CreateMissEffect(hit) : BattleObject::CreateHitEffect(hit);
    }
};
static const Named<BattleAnimationClip_Attack> s_attack;

struct BattleAnimationClip_Rotate final : BattleScript {
    // In degrees. The head turns to m_RotYAngle, and swings by m_RoundRange to both sides of it.
    Setting<float> m_RotYAngle{"m_RotYAngle"}, m_RoundRange{"m_RoundRange"};
    Setting<float> m_RotateRate{"m_RotateRate"};  // degrees per second; 0: at once

    Routine Play() override {
        const Ref<BattleObject> unit = WBattleObjContainer::FindBattleObject(m_UnitID);
        if (!unit) co_return;
        // A swing of less than 1 degree counts as none: the head then turns once, whatever
        // m_Repeat says.
        const bool swings = m_RoundRange >= 1;
        const int repeat = swings ? m_Repeat.value : 1;
        float from = YawOf(*unit), to = m_RotYAngle;
        // The first turn goes past the angle on the side it is heading for. From 0 with an angle
        // of 90 and a range of 20, the goals are 110, 70, 110 and so on.
        if (swings) to += Way(from, to) * m_RoundRange;
        for (int left = repeat; repeat < 1 || left-- > 0;) {
            co_await seconds(RandomBetween(0, kRest));
            const float way = Way(from, to);
            // Wraps the difference into -180 to 180, so the head takes the short way: from 170 to
            // -170 becomes 170 to 190.
            to = from + std::remainder(to - from, 360.0f);
            const double length = m_RotateRate > 0 ? std::abs(to - from) / m_RotateRate : 0;
            for (double passed = 0; passed < length; co_await nextFrame()) {
                if (!unit) co_return;
                // continue still waits for the next frame but leaves passed as it is, so the turn
                // resumes where it stopped.
                if (IsHeadHeld(m_UnitID)) continue;
                passed += frame().delta;
                unit->SetHeadRotation(glm::radians(lerp(from, to, static_cast<float>(passed / length))));
            }
            if (!unit) co_return;
            // Sets the exact goal, since the last frame may have gone beyond it, and does the
            // whole turn when length is 0.
            unit->SetHeadRotation(glm::radians(to));
            from = to;
            to = m_RotYAngle - way * m_RoundRange;
        }
    }

private:
    static float Way(float from, float to) {  // the shorter way: 1 to the right, -1 to the left
        // The y of this cross product is the sine of to - from, hence positive for turns between 0
        // and 180 degrees. Exactly 0 or 180 counts as left.
        return cross(Ahead(from), Ahead(to)).y > 0 ? 1.0f : -1.0f;
    }
};
static const Named<BattleAnimationClip_Rotate> s_rotate;

}  // namespace game
