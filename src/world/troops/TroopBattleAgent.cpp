/*
 * Moves, animates and fires one unit of a troop. Init builds the model and puts the unit in place,
 * and must come before Do, which needs both the troop and the model. Do then picks a routine for
 * the troop's state, and m_doing holds the one that runs. The routines ask m_troop for the unit's
 * place and move object(), while the model below it was set to zero once. Fighting starts at the
 * end of GoToAttack and lasts until the next Do stops it.
 */
#include "world/troops/TroopBattleAgent.h"

#include <algorithm>

#include "core/math/Random.h"
#include "core/math/UMath3d.h"
#include "data/loading/QdtManager.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "data/tables/CLIENT_UNIT_PREFAB.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "model/field/FieldTaskObj.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"
#include "world/troops/FieldTroopEffectManager.h"
#include "world/troops/FieldUnits.h"
#include "world/troops/TroopSetting.h"

namespace game {
using Setting = CLIENT_FIELD_SETTING;
using enum TroopBattleController::State;

static constexpr std::string_view kMove = "move", kIdle = "attack_idle", kAttack = "attack";

static float Delta() {
    return static_cast<float>(frame().delta);
}

// Setup

static TroopBattleAgent::MovType MovTypeOf(EnumCategory category) {
    using enum TroopBattleAgent::MovType;
    switch (category) {
        case EnumCategory::Hero:
        case EnumCategory::Soldier:
            return Foot;
        case EnumCategory::Vehicle:
            return Wheel;
        case EnumCategory::Aircraft:
            return Fly;
        default:
            return Dron;
    }
}
void TroopBattleAgent::Init(TroopBattleController& troop, const TroopUnit& unit, bool isShown) {
    m_troop = troop;
    m_unit = unit;
    // The order from here on counts: MakeModel reads m_type and may change it, Show needs the
    // model, and Play does nothing while the unit is hidden.
    m_type = MovTypeOf(unit.category);
    // Drawn once, so that GoToAttack asks for the same place as Init.
    m_advance = RandomBetween(Setting::TROOP_ADVANCE_DISTANCE_MIN, Setting::TROOP_ADVANCE_DISTANCE_MAX);
    MakeModel();
    m_model->localPosition = Vec3(0);
    m_model->localRotation = Quat(1, 0, 0, 0);
    m_animator = m_model->getOrAdd<UnitAnimator>();
    Show(isShown);
    const bool isThere = troop.CurState() != SendTo && troop.CurState() != Comback;
    Place(isThere ? troop.AttackPlace(unit.Row(), unit.Column(), m_advance)
                  : troop.MovePlace(unit.Row(), unit.Column()));
    if (isThere) Play(kIdle);
}

// All units of one tier look alike.
void TroopBattleAgent::MakeModel() {
    if (m_unit.skin != 0) {
        m_type = MovType::Skin;
        // The skin's number also serves as the unit's number, for the row that Do looks up and for
        // PickShot.
        m_unitID = m_unit.skin;
        m_model = MakeTroopSkin(m_unitID, object());
        return;
    }
    std::int64_t kind = m_unit.kind;
    const auto* const hero =
        m_unit.category == EnumCategory::Hero ? COMMON_HERO_INFO::Instance().GetDEFAULT(kind) : nullptr;
    if (m_type != MovType::Dron && m_unit.category != EnumCategory::Hero) {
        const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(m_unit.category, kind, 0);
        // Without a row the kind itself serves as the tier. A vehicle of tier 4 becomes unit
        // 102'004.
        kind = row ? row->GetTier() : kind;
    }
    m_unitID = FieldUnitID(m_unit.category, kind, WhoseUnit::Player);
    m_model = MakeFieldUnit(m_unitID, object());
    if (hero) ShowHeroMark(hero->Rare);
}
void TroopBattleAgent::ShowHeroMark(std::int64_t rare) {
    const std::int64_t effects[] = {
        0, CLIENT_EFFECT_INFO::FX_FIELD_HERO_EFFECT_NONE, CLIENT_EFFECT_INFO::FX_FIELD_HERO_EFFECT_RARE,
        CLIENT_EFFECT_INFO::FX_FIELD_HERO_EFFECT_HERO, CLIENT_EFFECT_INFO::FX_FIELD_HERO_EFFECT_LEGEND};
    // Rarities 1 to 4 pick an effect; 0 and numbers outside the table show none.
    if (0 < rare && rare < std::ssize(effects)) m_heroMark.Show(effects[rare], *m_model);
}

void TroopBattleAgent::Show(bool shown) {
    // Compared before setActive changes it. Forgetting the name makes the next Play start its
    // animation again.
    if (m_model->activeSelf() != shown) m_animation = {};
    m_model->setActive(shown);
}
void TroopBattleAgent::Play(std::string_view animation) {
    // A hidden unit doesn't store the name either, so the first Play after Show takes effect.
    if (m_type == MovType::Dron || !m_model->active()) return;
    if (m_animation == animation && m_animator->IsPlaying(animation)) return;
    m_animation = animation;
    m_animator->Play(animation, 0.2f);
}

// How it moves

void TroopBattleAgent::Place(const PathPoint& place) {
    object().localPosition = place.position;
    Face(place.direction);
}
void TroopBattleAgent::Face(Vec3 direction) {
    direction.y = 0;
    // A zero direction has no heading, so the unit keeps the one it had.
    if (length(direction) > 0) object().localRotation = lookRotation(direction);
}

void TroopBattleAgent::Do(State state) {
    // Units on their way aren't shown here; Follow does that once they come into sight.
    const bool shows = state == ReadyBattle || state == Battle || state == Scout;
    if (shows) Show(true);
    const auto* const row = m_type == MovType::Skin ? CLIENT_UNIT_PREFAB::Instance().GetTABLE(m_unitID) : nullptr;
    const bool isOnItsWay = state == SendTo || state == Comback;
    m_moving.Show(row && isOnItsWay ? row->MovingEffect : 0, *m_model);
    // Stopped first, or two routines would move the unit. A state without a case leaves it with no
    // routine.
    m_doing.stop();
    switch (state) {
        case SendTo:
        case Comback:
            m_doing = run(Follow());
            break;
        case Scout:
            m_doing = run(FollowScout());
            break;
        case ReadyBattle:
        case Battle:
            m_doing = run(GoToAttack());
            break;
        case Disappear:
            m_doing = run(WalkOff());
            break;
        default:
            break;
    }
}

// Turns and stretches one direction towards another. Both may have any length.
static Vec3 Blend(Vec3 from, Vec3 to, float part) {
    const float a = length(from), b = length(to);
    // A zero vector can't be turned, so it is mixed in a straight line. Otherwise direction and
    // length change separately: (0, 0, 1) halfway to (2, 0, 0) points at 45 degrees and is 1.5
    // long.
    if (a == 0 || b == 0) return lerp(from, to, part);
    const Quat turn = slerp(lookRotation(from), lookRotation(to), clamp01(part));
    return rotate(turn, {0, 0, 1}) * lerp(a, b, part);
}

// Follows the unit's place in the formation. Units further back come into sight later. Units of a march that was sped
// up many times keep exactly to their places.
Routine TroopBattleAgent::Follow() {
    // Indexed by MovType, so a new type needs an entry in both tables.
    constexpr float kTurns[] = {2.05f, 1.55f, 1.75f, 1.75f, 1.75f}, kAims[] = {0, 0.15f, 0.25f, 0.25f, 0.25f};
    constexpr float kLongFrame = 0.3f;
    constexpr std::size_t kManySpeedups = 5;
    const auto type = static_cast<std::size_t>(m_type);
    const int row = m_unit.Row(), column = m_unit.Column();
    // Row 2, column 4 is due after 2 * 0.75 + 0.135 = 1.635 seconds. This counts if the troop
    // shows at once; otherwise the unit's position decides.
    const double shownAt = frame().time + row * 0.75 + (column - TroopUnit::kCenter) * 0.135;
    m_velocity = Vec3(0);
    for (;;) {
        co_await nextFrame();
        const PathPoint goal = m_troop->MovePlace(row, column);
        const float limit = Setting::TROOP_MOVE_FOLLOW_LIMIT, velocity = m_troop->Velocity();
        const bool isFast = velocity > limit && m_troop->March().AccelHistories.size() > kManySpeedups;
        // A step over so long a frame could carry the unit past its place, so it is put there
        // directly.
        if (isFast || Delta() > kLongFrame) {
            Place(goal);
        } else {
            // The inner max keeps the upper bound from falling below 0.25, which std::clamp
            // doesn't allow.
            const float speed = std::clamp(velocity, 0.25f, std::max(limit, 0.25f));
            const float part = clamp01(speed * kTurns[type] * Delta());
            // The aim lies ahead of the place, so that it still gives a direction when the unit is
            // in place. The further the unit lags, the longer the aim becomes and the faster the
            // unit moves.
            const Vec3 aim = goal.position + goal.direction * 0.85f - object().localPosition;
            m_velocity = Blend(m_velocity, aim, part);
            const Vec3 heading = Blend(normalize(aim), goal.direction, part * kAims[type]);
            Face(Blend(normalize(m_velocity), heading, part));
            object().localPosition += m_velocity * speed * Delta();
        }
        const bool isInSight =
            m_troop->ShowsAtOnce() ? frame().time >= shownAt : m_troop->HasLeftStart(object().localPosition);
        if (!IsShown() && (isFast || isInSight)) Show(true);
        Play(kMove);
    }
}

Routine TroopBattleAgent::FollowScout() {
    Play(kMove);
    // A small push forwards gives Blend a direction to turn from.
    m_velocity = object().forward() * 0.1f;
    for (;;) {
        co_await nextFrame();
        const Vec3 way = m_troop->ScoutPlace() - object().localPosition;
        // So close to the place, `way` gives no useful direction. The loop still waits for the
        // next frame at its top.
        if (length(way) < 0.0001f) continue;
        const float part = clamp01(TroopSetting::scoutSpeed * Delta());
        m_velocity = Blend(m_velocity, way * TroopSetting::scoutSpeed, part);
        Face(Blend(object().forward(), way, part));
        object().localPosition += m_velocity * Delta();
    }
}

// Moves the unit towards its place. Returns true once it is there and faces its target. Wheeled units turn on the spot
// until they can drive straight there.
bool TroopBattleAgent::Approach(const PathPoint& goal) {
    constexpr float kNearlyAhead = 30, kNear = 0.275f;
    const Vec3 way = goal.position - object().localPosition, flat(way.x, 0, way.z);
    const float turn = clamp01(Delta() * 3.35f), step = clamp01(Setting::TROOP_ADVANCE_SPEED * Delta());
    const bool flies = m_type == MovType::Fly || m_type == MovType::Skin;
    if (length(way) < 0.001f) {
        // 0.985 is the cosine of about 10 degrees. Within that, the unit snaps to the exact
        // direction and has arrived.
        const bool looksThere = dot(object().forward(), normalize(goal.direction)) > 0.985f;
        const float slowly = m_type == MovType::Fly ? 0.25f : 1;
        Face(looksThere ? goal.direction : Blend(object().forward(), goal.direction, turn * slowly));
        Play(looksThere ? kIdle : kMove);
        return looksThere;
    }
    Play(kMove);
    const float angle = UMath3d::DotProductAngle(object().forward(), normalize(flat)) / kDegrees;
    // Units on foot and flying ones move while they turn; the others must first face within 30
    // degrees of the way. A way straight up or down has no such angle.
    if (flies || m_type == MovType::Foot || length(flat) == 0 || angle < kNearlyAhead) {
        object().localPosition = moveTowards(object().localPosition, goal.position, step);
    }
    const float ease = m_type == MovType::Foot ? 0.3f : flies ? 0.1f : 1;
    // Flying units begin to turn to their final direction over the last 0.275 of the way.
    Face(Blend(object().forward(), flies && length(way) < kNear ? goal.direction : flat, turn * ease));
    return false;
}
// The unit stands a little beside its place. It fights once it is there, or when it has been on its way for too long.
Routine TroopBattleAgent::GoToAttack() {
    constexpr double kLongest = 5;
    const double end = frame().time + kLongest;
    PathPoint goal = m_troop->AttackPlace(m_unit.Row(), m_unit.Column(), m_advance);
    const Vec3 way = object().localPosition - goal.position;
    // Init has put such a unit on this very place, with the same m_advance, so an exact comparison
    // works.
    bool isThere = m_troop->CurState() == Battle && way == Vec3(0);  // it comes into view during the battle
    const float side = UMath3d::SignedVectorAngle(way, goal.direction, {0, 1, 0}) < 0 ? -1.0f : 1.0f;
    const bool flies = m_type == MovType::Fly;
    goal.position += object().right() * (RandomBetween(0.05f, 0.2f) * side * (flies ? 1.0f : 0.5f));
    if (flies) goal.position.y += 0.5f;
    if (isThere) object().localPosition = goal.position;
    // A unit that arrives early waits here for the battle. A late one fires from where it stands,
    // once 5 seconds have passed since this routine began.
    while (m_troop->CurState() != Battle || (!isThere && frame().time < end)) {
        co_await nextFrame();
        if (!isThere) isThere = Approach(goal);
    }
    if (m_type == MovType::Dron) co_return;
    co_await (m_type == MovType::Skin && m_unitID == kBattleshipSkin ? FightAsShip() : Fight());
}

// Fights

Routine TroopBattleAgent::Fight() {
    const FireRhythm rhythm(m_unit.skin);
    for (;;) {
        // Shoot may replace this with the shot's own animation; without a shot it plays on.
        Play(kAttack);
        Shoot(m_troop->TargetCenter());
        co_await seconds(rhythm.Attack());
        Play(kIdle);
        co_await seconds(rhythm.Idle());
    }
}
Routine TroopBattleAgent::FightAsShip() {
    for (;;) {
        const FieldShot shot = FieldTroopEffectManager::CanPlayEffect() ? PickShot(m_unitID, *m_model) : FieldShot();
        if (shot.muzzle) {
            Play(kAttack);
            co_await FireSalvo(shot.muzzle);
            Play(kIdle);
        } else {
            // Without this wait the loop would spin within one frame for as long as there is no
            // muzzle.
            co_await nextFrame();
        }
    }
}
void TroopBattleAgent::Shoot(Vec3 target) {
    const FieldShot shot = FieldTroopEffectManager::CanPlayEffect() ? PickShot(m_unitID, *m_model) : FieldShot();
    if (!shot.row) return;
    m_animator->Play(shot.row->AttackAni, 0.2f);
    if (!shot.muzzle) return;
    // Aim somewhere on the target, at its height.
    constexpr float kSpread = 0.35f;
    const FieldTaskObj& march = m_troop->March();
    const WOViewField* const view = WFieldObjContainer::FindFieldObject(FieldCell{march.TargetPosX, march.TargetPosY});
    const auto* const row =
        view ? CLIENT_UNIT_PREFAB::Instance().GetTABLE(
                   FieldUnitID(view->OID().Category(), static_cast<std::int64_t>(view->OID().KIND()), WhoseUnit::Other))
             : nullptr;
    target += Vec3(RandomBetween(-kSpread, kSpread), 0, RandomBetween(-kSpread, kSpread));
    // The height is replaced, not added to. If no object with a row is found at the target's cell,
    // the shot ends at -0.05.
    target.y = row ? row->TargetHeight + RandomBetween(-0.025f, 0.085f) : -0.05f;
    FieldTroopEffectManager::PlayEffect(*shot.row, *shot.muzzle, target);
}

// The unit walks on a little and disappears, one row after the other.
Routine TroopBattleAgent::WalkOff() {
    // Found once, at the start: the rows of a column share one goal, ahead of the column's front
    // place.
    const Vec3 goal =
        m_troop->MovePlace(0, m_unit.Column()).position + m_troop->MovePlace(0, m_unit.Column()).direction * 5.0f;
    // Row 2, column 3 disappears after 2.5 + 0.135 = 2.635 seconds; in row 0, columns 0 to 2 do so
    // at once.
    const double end = frame().time + 1.25 * m_unit.Row() + (m_unit.Column() - 2) * 0.135;
    while (IsShown() && frame().time < end) {
        Play(kMove);
        const Vec3 way = normalize(goal - object().localPosition) * 0.75f;
        // m_velocity still holds the motion from before, so the unit eases into its new pace.
        m_velocity = Blend(m_velocity, way, Delta() * 0.75f);
        Face(m_velocity);
        object().localPosition += m_velocity * Delta();
        co_await nextFrame();
    }
    Show(false);
}

}  // namespace game
