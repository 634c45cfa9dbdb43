/*
 * Sets up a unit's model and drives its place, visibility and animations in the battle. A Begin
 * finds the parts first, since the rest of the setup works on them, then enters CREATE, from which
 * the unit comes to rest in IDLE. From then on SetAnimState maps a requested animation to an
 * FSM_STATE, and Enter lets Leave clean up the old state before it starts the new one. Some
 * animations report their end through a callback that asks for the next state. DIE is final:
 * SetAnimState, SetPosition and StopBattle return at once from then on.
 */
#include "world/battle/BattleObject.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/rows/IQDT.h"
#include "data/tables/CLIENT_BATTLE_ANIM_INFO.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/battle/BattleManager.h"

namespace game {
using enum EnumUnitAnimState;

static const Named<BattleObject> s_named;

namespace {
class BattleBody final : public Component {  // on each collider of a unit; passes touches on to the unit
public:
    static void describe(Class<BattleBody>& c) { c.message<&BattleBody::OnClick>("OnClick"); }
    Ref<BattleObject> unit;
    void OnClick() {
        // With an empty reference there is no unit to tell, and the click is dropped.
        if (unit) unit->OnClick();
    }
};
}  // namespace

// The unit's own object needs no BattleBody, because Touched finds the BattleObject on it. The
// other colliders get one, so that even a mark that doesn't hang below the unit leads back to it.
static void MakeTouchable(SceneObject& object, BattleObject& unit) {
    for (Collider* const collider : object.getAll<Collider>(true)) {
        collider->object().layer = Defines::LAYER_Unit;
        if (&collider->object() != &unit.object()) collider->object().getOrAdd<BattleBody>().unit = unit;
    }
}
void BattleObject::SetSkillTargetableEffect(std::int64_t kind) {
    // The old mark goes even if the unit is dying; just the new one is refused then.
    ClearSkillTargetableEffect();
    if (IsDying()) return;
    m_skillTargetable.Show(kind, object(), {.isHeld = true});
    if (const EffectEntity* const mark = m_skillTargetable.Entity()) MakeTouchable(mark->object(), *this);
}
BattleObject* BattleObject::Touched(const SceneObject& touched) {
    // A BattleBody takes precedence. If its unit is gone, the answer is null, and the search
    // doesn't go on to a BattleObject further up.
    const auto* const body = touched.getAbove<BattleBody>();
    return body ? body->unit.get() : touched.getAbove<BattleObject>();
}

bool BattleObject::IsSoldier() const {
    return UnitID.Category() == EnumCategory::Soldier;
}

// Parts of the model

void BattleObject::FindParts(const IQDTBattleUnit& row) {
    m_row = &row;
    // Settled once for the unit's whole life: if true, ShowByWarFog returns without doing
    // anything.
    m_standsOverFog = ObjID::IsCollisionUnitObject(UnitID.Category(), static_cast<PathingLayer>(row.GetPathingLayer()));
    SceneObject& root = object();
    root.localRotation = Quat(1, 0, 0, 0);
    // A scale of zero in the row counts as 1; taken literally, it would shrink the model to
    // nothing.
    root.localScale = row.GetScale() == Vec3(0) ? Vec3(1) : row.GetScale();
    // The body turns at this part, while the root keeps its own rotation. Without a "Center" the
    // root takes both roles.
    m_center = root.child("Center") ? *root.child("Center") : root;
    SceneObject* const model = m_center->child("Unit");
    m_animator = (model ? *model : root).getOrAdd<UnitAnimator>();
    // Collected once. What is attached later, such as a wreck, isn't in this list, so SetShown
    // leaves its renderers alone.
    for (Renderer* const renderer : root.getAll<Renderer>(true)) m_renderers.emplace_back(*renderer);
    MakeTouchable(root, *this);
    const EnumCategory category = UnitID.Category();
    if (category == EnumCategory::Vehicle || category == EnumCategory::Artillery) {
        SceneObject* const top = FindChildRecursive(&root, "Top");
        // Three outcomes: a "Top" turns by itself; a vehicle without one has no head here, and
        // TurnHead turns its baked animation instead; artillery without one uses the root, which
        // makes SetHeadRotation turn the whole unit.
        m_head = top || category == EnumCategory::Vehicle ? top : &root;
    }
    ColorBySide();
}
void BattleObject::ColorBySide() {
    // Lies before the start of the clock, so that a fresh unit doesn't look as if it had just been
    // selected or hit.
    constexpr float kLongAgo = -5;
    const auto side = static_cast<TeamSide>(TeamID.Sx());
    const bool isBoss = UnitID.Category() == EnumCategory::Boss;
    // A boss is judged by its own side, other units by whether they are on the player's. A
    // defending boss therefore gets darkness 1 and team color 0, whichever side the player is on.
    const bool isDark = isBoss ? side == TeamSide::TEAM_SIDE_DEFENDER : side != BattleManager::GetPlayerTeamSide();
    const bool showsSide = !BattleManager::IsForgottenLab() && !(isBoss && isDark);
    for (const Ref<Renderer>& renderer : m_renderers) {
        renderer->properties["_Env_DarknessIdentify"] = isDark ? 1.0f : 0.0f;
        renderer->properties["_TeamColorUsageInfo"] = showsSide ? 1.0f : 0.0f;
        for (const char* const flash : {"_SelectionTime", "_DamagedTime"}) renderer->properties[flash] = kLongAgo;
        if (IsStructure() || UnitID.Category() == EnumCategory::Artillery)
            renderer->properties["_CharacterMode"] = 1.0f;
    }
}

void BattleObject::Begin(const IQDTBattleUnit& row, const SQUAD_UNIT_DATA& data) {
    // Must come first: it sets m_row, m_center and m_animator, which the calls below use.
    FindParts(row);
    MaxHealth = data.m_Stat.m_MaxHealth;
    CurHealth = data.m_Stat.m_TotalHealth;
    m_shownHealth = CurHealth;  // in a battle that continues, the unit may be hurt already
    m_hitHealth = static_cast<float>(CurHealth);
    object().localPosition = data.m_Position;
    SetRotation(angleAxis(data.m_Rotation / kDegrees, {0, 1, 0}));
    SetHeadRotation(data.m_Rotation);
    RefreshHPBar({CurHealth, MaxHealth, data.m_Stat.m_UnitCount, data.m_Stat.m_UnitCount});
    BeginStates(static_cast<EnumUnitAnimState>(data.m_InitialAnimState));
}
void BattleObject::Begin(const IQDTBattleUnit& row, const MAGICOBJECT_DATA& data) {
    FindParts(row);
    // As long as CurHealth is 1, a die animation makes the object disappear instead, because
    // SetAnimState takes it for removed with health left.
    MaxHealth = CurHealth = 1;
    m_shownHealth = -1;  // unknown until the first report
    m_hitHealth = 1;
    object().localPosition = data.m_Position;
    SetRotation(angleAxis(data.m_Rotation / kDegrees, {0, 1, 0}));
    BeginStates(ANIMSTATE_IDLE_STAND);
}
void BattleObject::Begin(const IQDTBattleUnit& row, const STRUCTURE_DATA& data) {
    FindParts(row);
    CurHealth = 1;  // the first hit tells the real value
    MaxHealth = data.m_MaxHealth;
    m_shownHealth = data.m_Health;
    m_hitHealth = static_cast<float>(data.m_Health);
    RewardKIND = data.m_RewardKIND;
    object().localPosition = data.m_Position;
    SetRotation(data.m_Rotation);
    const auto& clips = m_animator->Engine().clips;
    // Counts up to the first gap: clips 1 and 2 give three entries, the idle animation and both
    // injured ones. Without clip 1 the list stays empty.
    for (int i = 1; clips.contains("battle_injured_" + std::to_string(i)); ++i) {
        if (i == 1) m_injuredAnimations.push_back(AnimationName(ANIMSTATE_IDLE_STAND));
        m_injuredAnimations.push_back("battle_injured_" + std::to_string(i));
    }
    BeginStates(ANIMSTATE_IDLE_STAND);
}
void BattleObject::BeginStates(EnumUnitAnimState first) {
    m_animState = m_animBefore = ANIMSTATE_IDLE_STAND;
    Enter(FSM_STATE::CREATE);
    // Without a create animation, EnterCreate has already gone on to IDLE by now, and `first` can
    // start. With one, the state is still CREATE and `first` is dropped, so that the entrance
    // isn't cut off.
    if (first != ANIMSTATE_IDLE_STAND && m_state == FSM_STATE::IDLE) SetAnimState(first);
}
void BattleObject::onDestroy() {
    // The attack effects are ended while the unit's members still exist, before the base class
    // cleans up.
    EndAttackEffects();
    IWorldObjUI::onDestroy();
}

SceneObject* BattleObject::FindSlot(std::string_view name) const {
    if (name.empty()) return &object();
    // The reference points into the map, so the find below fills the cache. A name that the model
    // lacks stays empty and is searched for again at the next call.
    Ref<SceneObject>& slot = m_slots[std::string(name)];
    if (!slot) slot = FindChildRecursive(&object(), name);
    return slot;
}

// Position and rotation. The parent of all views never moves, so a local position is a place in the battle.

void BattleObject::SetPosition(Vec3 position) {
    if (IsDying()) return;
    // Compares with the old place, so it must run before the position is written. Only an idle
    // unit starts to run by itself; in other states the position changes and the animation stays.
    const bool runs = m_animState == ANIMSTATE_IDLE_STAND && position != Position();
    if (runs && !AnimationName(ANIMSTATE_RUN_STAND).empty()) SetAnimState(ANIMSTATE_RUN_STAND);
    object().localPosition = position;
}
void BattleObject::SetFakePosition(Vec3 position, Vec3 fakeOffset) {
    if (IsDying()) return;
    object().localPosition = position;
    if (fakeOffset == Vec3(0)) return;
    m_fakeOffset = fakeOffset;
    // One routine is enough: a running Drift reads m_fakeOffset anew each frame and so picks up
    // the new value.
    if (!m_drift) m_drift = run(Drift());
}
Routine BattleObject::Drift() {
    constexpr float kFading = 5, kNothing = 0.001f;
    while (length(m_fakeOffset) > kNothing) {
        co_await endOfFrame();
        // The wait stands at the top of the loop, so a paused battle still yields each frame and
        // the offset keeps its size.
        if (BattleManager::IsPauseBattle()) continue;
        // Shrinks by a share of what is left: with a delta of 0.02 s the factor is 0.1, and an
        // offset of 1 becomes 0.9, then 0.81. It would hardly reach zero this way, hence the
        // kNothing limit.
        m_fakeOffset = lerp(m_fakeOffset, Vec3(0), static_cast<float>(frame().delta) * kFading);
        object().localPosition += m_fakeOffset;
    }
    m_fakeOffset = Vec3(0);
}

Vec3 BattleObject::ClosestPointOnBounds(Vec3 from) const {
    const auto bodies = object().getAll<Collider>(true);
    if (bodies.empty()) return Position();
    const Bounds body = bodies.front()->bounds();
    // Limits each axis to the box of the first collider. With center 0 and size 2, the point (3,
    // 0.5, 0) gives (1, 0.5, 0); a point inside the box gives itself.
    return clamp(from, body.center - body.size * 0.5f, body.center + body.size * 0.5f);
}
Quat BattleObject::Rotation() const {
    return m_center->rotation();
}
void BattleObject::SetRotation(const Quat& rotation, int turnSign) {
    // A unit that is already turning counts as standing, so it can switch from one turn to the
    // other. A turnSign of 0 rotates without an animation.
    const bool stands = m_animState == ANIMSTATE_IDLE_STAND || m_animState == ANIMSTATE_TURN_LEFT ||
                        m_animState == ANIMSTATE_TURN_RIGHT;
    if (turnSign != 0 && stands && !IsDying()) {
        const EnumUnitAnimState turn = turnSign < 0 ? ANIMSTATE_TURN_RIGHT : ANIMSTATE_TURN_LEFT;
        if (!AnimationName(turn).empty()) SetAnimState(turn);
    }
    m_center->localRotation = rotation;
    // The head is stored relative to the battle, not to the body, so its local rotation must be
    // worked out again whenever the body turns.
    TurnHead();
}
void BattleObject::SetHeadRotation(float radians) {
    const Quat rotation = angleAxis(radians / kDegrees, {0, 1, 0});
    // Here m_head is the root itself. TurnHead leaves it alone too, or it would add a second
    // rotation to the body's.
    if (m_head == &object()) return SetRotation(rotation);  // the unit turns as a whole
    m_headRotation = rotation;
    TurnHead();
}
void BattleObject::TurnHead() {
    if (m_head == &object()) return;
    // Takes the body's rotation out of the head's: with the body at 30 degrees and the head at 90,
    // the turret is turned by 60.
    const Quat turned = inverse(m_center->localRotation) * m_headRotation;
    if (m_head) {
        m_head->localRotation = turned;
    } else if (BaseAnimation* const baked = m_animator->Baked(); baked && UnitID.Category() == EnumCategory::Vehicle) {
        baked->RotationAngle = toEuler(turned).y;
    }
}

// Visibility

void BattleObject::SetShown(bool show) {
    if (m_isShown == show) return;
    m_isShown = show;
    for (const Ref<Renderer>& renderer : m_renderers) {
        if (renderer) renderer->setEnabled(show);
    }
    // The colliders follow the renderers, so that a hidden unit can't be touched.
    for (Collider* const collider : object().getAll<Collider>(true)) collider->setEnabled(show);
}
void BattleObject::Show(bool show) {
    // Hiding works at any time, but a dying unit isn't shown again. Otherwise the model could
    // reappear over its wreck.
    if (!show || !IsDying()) SetShown(show);
}
void BattleObject::ShowByWarFog(bool show) {
    if (m_standsOverFog) return;
    // Recorded even while the fog is ignored. When SetIgnoreWarFogVisible(false) comes, a unit
    // that has meanwhile gone into the fog is hidden at once.
    m_seenInFog = show;
    if (!m_ignoresFog) Show(show);
}
void BattleObject::SetIgnoreWarFogVisible(bool ignore) {
    m_ignoresFog = ignore;
    Show(ignore || m_seenInFog);
}

// States

namespace {
struct AnimationRule {
    EnumUnitAnimState first, last;
    FSM_STATE state;
};
}  // namespace
// Ranges include both ends and rely on the order of EnumUnitAnimState. The first match wins, so a
// new range must not overlap an earlier one.
static constexpr AnimationRule kAnimationRules[] = {
    // all other animations belong to skills
    {ANIMSTATE_IDLE_STAND, ANIMSTATE_IDLE_INJURED, FSM_STATE::IDLE},
    {ANIMSTATE_DIE_STAND, ANIMSTATE_DIE_LIE, FSM_STATE::DIE},
    {ANIMSTATE_CREATE, ANIMSTATE_CREATE, FSM_STATE::CREATE},
    {ANIMSTATE_TURN_LEFT, ANIMSTATE_TURN_RIGHT, FSM_STATE::TURN},
    {ANIMSTATE_WALK, ANIMSTATE_WALK_INJURED_BACK, FSM_STATE::WALK},
    {ANIMSTATE_RUN_STAND, ANIMSTATE_RUN_LIE_BACK, FSM_STATE::RUN},
    {ANIMSTATE_DASH, ANIMSTATE_DASH_BACK, FSM_STATE::DASH},
    {ANIMSTATE_ATTACK_MELEE_STAND, ANIMSTATE_ATTACK_MELEE_STAND, FSM_STATE::ATTACK},
    {ANIMSTATE_ATTACK_SHOOTING_STAND, ANIMSTATE_ATTACK_MISSILE_LIE, FSM_STATE::ATTACK},
    {ANIMSTATE_KNOCK_DOWN_FLY, ANIMSTATE_KNOCK_DOWN_UP, FSM_STATE::KNOCKDOWN},
    {ANIMSTATE_FLY_BEGIN, ANIMSTATE_FLY_LAND, FSM_STATE::FLY},
    {ANIMSTATE_STUN, ANIMSTATE_STUN, FSM_STATE::STUN},
    {ANIMSTATE_DISAPPEAR, ANIMSTATE_DISAPPEAR, FSM_STATE::DISAPPEAR},
    {ANIMSTATE_DASH_BEGIN, ANIMSTATE_DASH_BEGIN, FSM_STATE::DASH},
    {ANIMSTATE_DIE_STAND_0, ANIMSTATE_DIE_STAND_2, FSM_STATE::DIE},
};
static FSM_STATE StateOf(EnumUnitAnimState animation) {
    for (const AnimationRule& rule : kAnimationRules) {
        if (rule.first <= animation && animation <= rule.last) return rule.state;
    }
    return FSM_STATE::SKILL;
}
// A unit that moves shoots with its upper body.
static EnumUnitAnimState OnTheMove(EnumUnitAnimState attack) {
    // The comparisons need melee, shooting and missile attacks to follow each other in the enum.
    // ANIMSTATE_ATTACK_SHOOTING_STAND, for example, fails the first test, passes the second and
    // becomes ANIMSTATE_ATTACK_SHOOTING_MOVE.
    return attack < ANIMSTATE_ATTACK_SHOOTING_STAND  ? ANIMSTATE_ATTACK_MELEE_MOVE
           : attack < ANIMSTATE_ATTACK_MISSILE_STAND ? ANIMSTATE_ATTACK_SHOOTING_MOVE
                                                     : ANIMSTATE_ATTACK_MISSILE_MOVE;
}

void BattleObject::SetAnimState(EnumUnitAnimState state, bool turnOn) {
    if (IsDying() || IsScriptState() || state == ANIMSTATE_INVALID) return;
    // Both values must be set before Enter: Leave reads m_animBefore to see what ends and
    // m_animState to see what follows.
    m_animBefore = std::exchange(m_animState, turnOn ? state : ANIMSTATE_IDLE_STAND);
    if (!turnOn) return Enter(FSM_STATE::IDLE);
    if (state == ANIMSTATE_TALK) return;
    // A hit reaction plays on every layer but leaves m_state as it is, so the unit's current
    // action goes on.
    if (state == ANIMSTATE_GET_HIT) {
        const std::string hit = AnimationName(ANIMSTATE_GET_HIT);
        if (hit.empty() || m_animator->IsPlaying(hit)) return;
        for (int layer = 0; layer < m_animator->LayerCount(); ++layer) m_animator->Play(hit, 0.2f, layer);
        return;
    }
    FSM_STATE next = StateOf(state);
    // IsMoving still tells of the state before, because Enter hasn't run yet. The replacement must
    // be in place by then, since PlayActionThenRest plays m_animState.
    if (next == FSM_STATE::ATTACK && IsMoving) m_animState = OnTheMove(state);
    if (next == FSM_STATE::TURN || next == FSM_STATE::RUN || next == FSM_STATE::DASH) IsWaitingOrder = false;
    // The library also removes units that still have health. These don't die, they disappear.
    if (next == FSM_STATE::DIE && std::exchange(CurHealth, 0) >= 1) next = FSM_STATE::DISAPPEAR;
    Enter(next);
}
void BattleObject::SetAnimState(std::string_view name, bool turnOn) {
    if (const auto state = ParseEnum<EnumUnitAnimState>(name)) return SetAnimState(*state, turnOn);
    m_animator->Play(name, 0.2f);
    // A name outside the enum has no FSM_STATE, so m_state stays. SetPosition and SetRotation then
    // don't take the unit for idle and don't start a run or turn over this animation.
    m_animState = ANIMSTATE_INVALID;
}
void BattleObject::SetAnimSpeed(float speed) {
    if (!IsDying()) m_animator->SetSpeed(speed);
}

void BattleObject::SetMoving(bool moves) {
    IsMoving = moves;
    // Layer 1 gets weight only if the unit moves and attacks at once.
    const float weight = moves && m_isAttacking ? 1.0f : 0.0f;
    m_animator->FadeLayerWeight(1, m_animator->Engine().layerWeight(1), weight, 0.3f);
}
void BattleObject::SetAttacking(bool attacks) {
    m_isAttacking = attacks;
    m_animator->FadeLayerWeight(1, m_animator->Engine().layerWeight(1), attacks ? 1.0f : 0.0f, 0.3f);
}

void BattleObject::Leave() {
    switch (m_state) {
        case FSM_STATE::DASH:
            m_dash.Hide();
            // Only a real dash gets its finish. Going from ANIMSTATE_DASH_BEGIN to ANIMSTATE_DASH
            // also leaves the state DASH, but m_animBefore is then the beginning, and no finish is
            // played.
            if (m_animBefore == ANIMSTATE_DASH) PlayDash(EnumDashEffectType::ForwardFinish);
            if (m_animBefore == ANIMSTATE_DASH_BACK) PlayDash(EnumDashEffectType::BackwardFinish);
            break;
        case FSM_STATE::ATTACK:
            SetAttacking(false);
            [[fallthrough]];
        case FSM_STATE::SKILL:
            EndAttackEffects();
            break;
        case FSM_STATE::FLY:
            // One fly animation may follow another, which leaves and enters FLY again. The
            // parachute stays open in between.
            if (StateOf(m_animState) != FSM_STATE::FLY) m_parachute.Hide();
            break;
        case FSM_STATE::SCRIPT:
            // The list is emptied before the scripts are stopped. Stopped scripts no longer reach
            // their own countdown in RunScript, so the count is reset here.
            for (RoutineHandle& script : std::exchange(m_scripts, {})) script.stop();
            m_awaitedScripts = 0;
            break;
        default:
            break;
    }
}
// Entering a state may already lead to the next one, so each case does that last.
void BattleObject::Enter(FSM_STATE next) {
    // Must run before m_state changes, since Leave decides by the old state.
    Leave();
    m_state = next;
    switch (next) {
        case FSM_STATE::IDLE:
            PlayReserved();
            [[fallthrough]];
        case FSM_STATE::STUN:
            SetMoving(false);
            Play(m_animState, 0.2f, 0, true);
            return;
        case FSM_STATE::WALK:
        case FSM_STATE::RUN:
            SetMoving(true);
            Play(m_animState);
            return;
        case FSM_STATE::DASH:
            SetMoving(true);
            Play(m_animState);
            if (m_animState == ANIMSTATE_DASH) PlayDash(EnumDashEffectType::Forward);
            if (m_animState == ANIMSTATE_DASH_BACK) PlayDash(EnumDashEffectType::Backward);
            return;
        case FSM_STATE::ATTACK:
            SetAttacking(true);
            PlayReserved();
            return PlayActionThenRest();
        case FSM_STATE::SKILL:
            PlayReserved();
            return PlayActionThenRest();
        case FSM_STATE::SCRIPT:
            return PlayReserved();
        case FSM_STATE::FLY:
            return EnterFly();
        case FSM_STATE::CREATE:
            return EnterCreate();
        case FSM_STATE::TURN:
            return EnterTurn();
        case FSM_STATE::KNOCKDOWN:
            return EnterKnockdown();
        case FSM_STATE::DIE:
            return EnterDie();
        case FSM_STATE::DISAPPEAR:
            return EnterDisappear();
    }
}

void BattleObject::StopBattle() {
    if (IsDying()) return;
    m_animState = ANIMSTATE_IDLE_STAND;
    Enter(FSM_STATE::IDLE);
}
void BattleObject::PlayActionThenRest() {
    // A moving unit acts on its topmost layer while the layers below go on running: layer 1 of
    // two. A model with one layer uses layer 0 either way.
    const int layer = IsMoving ? m_animator->LayerCount() - 1 : 0;
    const auto onDone = [this, during = m_state](bool played) {
        // The end of an action counts only if the unit is still in the state that started it;
        // otherwise it would break off what came next. Structures keep the last animation.
        if (!played || m_state != during || IsStructure()) return;
        if (!IsSoldier()) return SetAnimState(ANIMSTATE_IDLE_STAND);
        SetAnimState(IsMoving ? ANIMSTATE_RUN_STAND : InItsPose(ANIMSTATE_IDLE_STAND));
    };
    Play(InItsPose(m_animState), 0.2f, layer, false, {*this, onDone});
}
void BattleObject::EnterFly() {
    SetMoving(false);
    Play(m_animState, 0, 0, true);
    if (!IsSoldier()) return;
    m_parachute.Show(CLIENT_EFFECT_INFO::FX_BATTLE_PARACHUTE, object(), {.isHeld = true});
    if (!m_parachute.Entity()) return;
    auto& animator = m_parachute.Entity()->object().getOrAdd<UnitAnimator>();
    const char* const state = m_animState == ANIMSTATE_FLY_LAND ? "battle_fly_land_0" : "battle_fly_loop_0";
    // The parachute's clip isn't restarted if it is already running from the previous fly
    // animation.
    if (!animator.IsPlaying(state)) animator.Play(state, 0.2f);
}
void BattleObject::EnterCreate() {
    const auto rest = [this](bool played) {
        if (played && m_state == FSM_STATE::CREATE) StopBattle();
    };
    // Without this fallback, a model that has no create animation would stay in CREATE, as no
    // callback would come.
    if (!Play(ANIMSTATE_CREATE, 0, 0, true, {*this, rest})) StopBattle();
}
void BattleObject::EnterTurn() {
    if (Play(m_animState, 0.2f, 0, true)) SetMoving(false);
}
void BattleObject::EnterKnockdown() {
    const auto rise = [this, from = m_animState](bool played) {
        if (!played) return;
        // The two ends chain the knockdown: flying leads to lying, getting up leads to idle. Lying
        // has no successor here and lasts until another state is set.
        if (from == ANIMSTATE_KNOCK_DOWN_UP) SetAnimState(ANIMSTATE_IDLE_STAND);
        if (from == ANIMSTATE_KNOCK_DOWN_FLY) SetAnimState(ANIMSTATE_KNOCK_DOWN_STAY);
    };
    if (!Play(m_animState, 0.2f, 0, true, {*this, rise})) StopBattle();
}
void BattleObject::PlayDash(EnumDashEffectType type) {
    for (const ObjID& effect : m_row->GetDashEffects()) {
        // The first effect of the right type is played and the others are skipped. If there is
        // none, m_dash stays as it is.
        if (effect.DashEffectType() != type) continue;
        m_dash.Hide();
        return m_dash.Show(static_cast<std::int64_t>(effect.KIND()), object(), {.isHeld = true});
    }
}

// Tutorials

void BattleObject::SetScriptState() {
    // Entering SCRIPT a second time would run Leave and stop the scripts that are already under
    // way.
    if (!IsScriptState() && !IsDying()) Enter(FSM_STATE::SCRIPT);
}
void BattleObject::SetScriptProc(bool waits, Routine script) {
    // Counted before run(), so that the script is in the count even if it ends at once.
    if (waits) ++m_awaitedScripts;
    m_scripts.push_back(run(RunScript(waits, std::move(script))));
}
Routine BattleObject::RunScript(bool waits, Routine script) {
    co_await script;
    if (waits) --m_awaitedScripts;
    // With two awaited scripts, the first to end leaves 1 and just returns; the second leaves 0
    // and frees the unit.
    if (m_awaitedScripts > 0) co_return;
    co_await nextFrame();  // leaving the script state stops this very routine
    StopBattle();
}

// Animations. Each has several names, of which a model may know only some.

static std::string_view OneOf(const List<std::string_view>& names, const UnitAnimator& model) {
    if (names.empty()) return {};
    // One name is drawn for variety; if the model lacks it, the first name it knows is taken. An
    // empty list has returned above, so the bound isn't zero.
    const std::string_view drawn = names[RandomBelow(names.size())];
    if (model.HasAnimation(drawn)) return drawn;
    const auto other = std::ranges::find_if(names, [&](std::string_view name) { return model.HasAnimation(name); });
    return other == names.end() ? std::string_view() : *other;
}
// The name may be a random choice, so two calls for the same animation can differ. Keep the result
// if it is needed twice.
std::string BattleObject::AnimationName(EnumUnitAnimState animation) const {
    const auto* const row = CLIENT_BATTLE_ANIM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(animation));
    if (!row) {
        QDebug::LogError("Can't find a anim name. AnimKind: {0}", static_cast<int>(animation));
        return {};
    }
    const std::string_view name = OneOf(row->AnimNamesNew, *m_animator);
    return std::string(name.empty() ? OneOf(row->AnimNamesOld, *m_animator) : name);
}
bool BattleObject::Play(EnumUnitAnimState animation, float blend, int layer, bool skipIfPlaying,
                        UnitAnimator::Done done) {
    const std::string name = AnimationName(animation);
    // False means that the model has no such animation and `done` won't be called. EnterCreate,
    // EnterKnockdown and PlayDieAnimation rely on this to go on without it.
    if (name.empty()) return false;
    if (skipIfPlaying && m_animator->IsPlaying(name, layer)) return true;
    return m_animator->Play(name, blend, layer, std::move(done));
}
EnumUnitAnimState BattleObject::InItsPose(EnumUnitAnimState animation) const {
    const auto pose = static_cast<int>(m_pose);
    if (!IsSoldier() || pose < 0 || pose > 2) return animation;
    for (const auto first : {ANIMSTATE_IDLE_STAND, ANIMSTATE_ATTACK_SHOOTING_STAND, ANIMSTATE_ATTACK_MISSILE_STAND}) {
        const int from = static_cast<int>(animation) - static_cast<int>(first);
        // Each group holds three consecutive values in the order of the poses. With pose 1, the
        // value ANIMSTATE_IDLE_STAND + 2 has `from` 2 and becomes ANIMSTATE_IDLE_STAND + 1.
        // Animations outside the groups stay unchanged.
        if (0 <= from && from <= 2) return static_cast<EnumUnitAnimState>(static_cast<int>(first) + pose);
    }
    return animation;
}

}  // namespace game
