// Shows what happens to units in the fight, and handles the player's touches on them.
#include <algorithm>
#include <cmath>

#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/rows/IQDT.h"
#include "data/tables/CLIENT_BATTLE_HUD_INFO.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "engine/Frame.h"
#include "engine/PostEffects.h"
#include "events/BattleEvents.h"
#include "ui/hud/GUI_HUDBattleHp.h"
#include "world/WorldPlates.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleMark.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleScreen.h"
#include "world/battle/DamageText.h"
#include "world/battle/WBattleObjContainer.h"

namespace game {
using enum EnumUnitAnimState;

static BattleObject* Find(const ObjID& id) {
    return WBattleObjContainer::FindBattleObject(id);
}
static float Now() {
    return static_cast<float>(frame().time);
}

// The unit's attacks. They wait until it stands, attacks, fires a skill or follows a script.

static bool Shows(FSM_STATE state) {
    // In other states, Reserve only queues the attack, and it waits in m_reserved until
    // PlayReserved is called or EndAttackEffects drops it.
    return state == FSM_STATE::IDLE || state == FSM_STATE::ATTACK || state == FSM_STATE::SKILL ||
           state == FSM_STATE::SCRIPT;
}
// The attack joins the queue before the state is checked, so in a showing state it plays at once,
// after those that were already waiting and in order of arrival.
void BattleObject::Reserve(BattleAttackEffect attack) {
    m_reserved.push_back(std::move(attack));
    if (Shows(m_state)) PlayReserved();
}
void BattleObject::PlayReserved() {
    // The list is taken out of the member before the loop. An attack reserved while these play
    // goes into a new list and cannot disturb the iteration.
    for (const BattleAttackEffect& attack : std::exchange(m_reserved, {})) attack.PlayEffect();
}
void BattleObject::AddAttackEffect(RoutineHandle effect) {
    // Handles of finished effects are dropped at each addition, so the list does not keep growing
    // during a long fight.
    std::erase_if(m_attackEffects, [](const RoutineHandle& each) { return !each; });  // ended by themselves
    m_attackEffects.push_back(std::move(effect));
}
void BattleObject::Talk(Routine talk) {
    // A unit has one talk at a time: the running one is stopped before the new one takes its
    // handle.
    m_talk.stop();
    m_talk = run(std::move(talk));
}
// Attacks that are still waiting are dropped without being shown, and those already running are
// stopped.
void BattleObject::EndAttackEffects() {
    m_reserved.clear();
    for (RoutineHandle& effect : std::exchange(m_attackEffects, {})) effect.stop();
}

// The attack is queued on the attacker, and nothing happens if that has no object. StartPosition
// is read now, so it stays the same even if the attack plays later, when the unit has moved.
// Milliseconds become seconds: 1500 gives an ActionTime of 1.5.
void BattleObject::AttackObjectBegin(const ObjID& attackerID, const ObjID& defenderID, std::int32_t engagedKIND,
                                     Vec3 target, std::int64_t milliseconds) {
    if (BattleObject* const attacker = Find(attackerID)) {
        attacker->Reserve({.WeaponID = ObjID(EnumCategory::BattleAttack, engagedKIND),
                           .ActorID = attackerID,
                           .TargetID = defenderID,
                           .StartPosition = attacker->Position(),
                           .TargetPosition = target,
                           .ActionTime = static_cast<float>(milliseconds) * 0.001f,
                           .Step = BattleAttackEffect::AttackBegins});
    }
}
// Only the attacker must exist here. The defender is passed on by its ID and is not looked up.
void BattleObject::AttackObject(const BattleHit& hit, bool isMissed) {
    if (BattleObject* const attacker = Find(hit.attackerID)) {
        attacker->Reserve({.WeaponID = ObjID(EnumCategory::BattleAttack, hit.weaponKIND),
                           .ActorID = hit.attackerID,
                           .TargetID = hit.defenderID,
                           .Step = BattleAttackEffect::HitsUnit,
                           .Missed = isMissed});
    }
}
// The counterpart of AttackObject for a hit on the ground: TargetID stays unset and the position
// takes its place.
void BattleObject::AttackPosition(const BattleHit& hit, Vec3 position, bool isMissed) {
    if (BattleObject* const attacker = Find(hit.attackerID)) {
        attacker->Reserve({.WeaponID = ObjID(EnumCategory::BattleAttack, hit.weaponKIND),
                           .ActorID = hit.attackerID,
                           .TargetPosition = position,
                           .Step = BattleAttackEffect::HitsPlace,
                           .Missed = isMissed});
    }
}

// Hits

template <class Table>
static List<ObjID> EffectsIn(const ObjID& unit) {
    // A unit without a row in its table has no effects, which callers treat like an empty list.
    const auto* const row = Table::Instance().GetTABLE(static_cast<std::int64_t>(unit.KIND()));
    return row ? row->HitEffects : List<ObjID>();
}
static List<ObjID> BodyEffects(const BattleObject& unit) {
    const ObjID& id = unit.UnitID;
    // The category chooses the table in which the KIND is looked up, since each of these unit
    // types has its own. Other categories have no body effects.
    switch (id.Category()) {
        case EnumCategory::Soldier:
            return EffectsIn<COMMON_UNIT_SOLDIER_INFO>(id);
        case EnumCategory::Vehicle:
            return EffectsIn<COMMON_UNIT_VEHICLE_INFO>(id);
        case EnumCategory::Aircraft:
            return EffectsIn<COMMON_UNIT_AIRCRAFT_INFO>(id);
        case EnumCategory::Boss:
            return EffectsIn<COMMON_UNIT_BOSS_INFO>(id);
        case EnumCategory::Artillery:
            return EffectsIn<COMMON_UNIT_ARTILLERY_INFO>(id);
        case EnumCategory::Structure:
            return EffectsIn<COMMON_STRUCTURE_INFO>(id);
        default:
            return {};
    }
}
static bool GivesBuff(std::int32_t skillKIND) {  // buffs have effects of their own
    // A skill without a row counts as giving no buff, so CreateHitEffect still plays its hit
    // effects.
    const auto* const skill = COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(skillKIND);
    return skill && skill->ContentID.Category() == EnumCategory::BattleBuff;
}
// A hit has two layers: first the effect of the buff or weapon, then the effects of the body that
// was struck. The second layer needs only the defender; without an attacker it just has no
// direction.
void BattleObject::CreateHitEffect(const BattleHit& hit) {
    BattleObject* const unit = Find(hit.defenderID);
    if (!unit) return;
    if (hit.weaponType == WeaponTypes::WEAPON_BUFF) {
        EffectManager::PlayEffect(Util::GetBattleBuffEffect(hit.weaponKIND, hit.defenderID.Category()),
                                  &unit->object());
    } else if (hit.weaponType != WeaponTypes::WEAPON_SKILL || !GivesBuff(hit.weaponKIND)) {
        // The last argument is false for a hit; CreateMissEffect passes true to get the effects of
        // a miss.
        PlayAttackEffects(Util::GetHitEffects(hit.weaponType, hit.weaponKIND, false), *unit);
    }
    if (unit->IsStructure() && !unit->m_standsOverFog) return;  // a structure that blocks nobody's way
    // The identity rotation stays in use when the attacker is gone or stands exactly where the
    // unit does.
    EffectPlay fromAttacker{.position = Vec3(1), .fixedRotation = Quat(1, 0, 0, 0)};
    const BattleObject* const attacker = Find(hit.attackerID);
    // The direction runs from the attacker to the unit. A zero vector has no direction, so it must
    // not reach lookRotation.
    const Vec3 way = attacker ? unit->Position() - attacker->Position() : Vec3(0);
    if (way != Vec3(0)) fromAttacker.fixedRotation = lookRotation(way);
    EffectManager::PlayEffects(BodyEffects(*unit), unit->UnitID.Category(), &unit->object(), fromAttacker);
    if (unit->IsStructure()) unit->FlashDamage();
}
void BattleObject::CreateMissEffect(const BattleHit& hit) {
    BattleObject* const unit = Find(hit.defenderID);
    // Skills show nothing when they miss.
    if (!unit || hit.weaponType == WeaponTypes::WEAPON_SKILL) return;
    PlayAttackEffects(Util::GetHitEffects(hit.weaponType, hit.weaponKIND, true), *unit);
}
void BattleObject::FlashDamage() {
    constexpr double kBetween = 0.2;
    // Flashes start at least 0.2 seconds apart. After one at 10.0 a hit at 10.1 is ignored, while
    // one at 10.3 flashes again. Ignored hits do not move m_damagedTime, so steady fire cannot
    // hold the flash back.
    if (frame().time < m_damagedTime + kBetween) return;
    m_damagedTime = frame().time;
    for (const Ref<Renderer>& renderer : m_renderers) {
        renderer->properties["_DAMAGED"] = 1;
        renderer->properties["_DamagedTime"] = Now();
    }
}
void BattleObject::ApplyHitProcess() {
    using Effects = CLIENT_EFFECT_INFO;
    // A baked animator marks the unit as a normal monster here, and any other as a boss. This
    // decides both the colour and the duration.
    const bool isOneOfMany = m_animator->IsBaked();
    const Vec3 color = isOneOfMany ? Effects::FX_NORMAL_MONSTER_HIT_COLOR : Effects::FX_BOSS_MONSTER_HIT_COLOR;
    const float shown =
        isOneOfMany ? Effects::FX_NORMAL_MONSTER_HIT_EFFECT_TIME : Effects::FX_BOSS_MONSTER_HIT_EFFECT_TIME;
    // The colour is global, so the latest hit sets it for everything that reads it. Only the time
    // below belongs to the single renderer.
    globalShaderValues["_G_HitColor"] = Vec4(color, 0);
    for (const Ref<Renderer>& renderer : m_renderers) {
        // This is the time at which the effect ends, unlike _DamagedTime in FlashDamage, which is
        // the time of its start.
        renderer->properties["_HitEffectTime"] = Now() + shown;
        // OnClick sets the same value to 1 on baked units, so a hit takes that setting back.
        if (isOneOfMany) renderer->properties["_TeamColorUsageInfo"] = 0.0f;
    }
}

// Health

void BattleObject::ShowInjuries() {
    // Without a maximum the division below would fail, and a dying unit must keep its death
    // animation.
    if (MaxHealth <= 0 || IsDying()) return;
    const float lost = 1 - static_cast<float>(CurHealth) / static_cast<float>(MaxHealth);
    if (UnitID.Category() == EnumCategory::MagicObject) {
        const SceneObject* const texture = FindChildRecursive(m_center, "tex_change");
        auto* const renderer = texture ? texture->get<Renderer>() : nullptr;
        // Each quarter of lost health moves to the next texture: half lost gives 2. Everything
        // lost would give 4, so the clamp holds it at 3.
        if (renderer) renderer->properties["_TexIndex"] = std::clamp(static_cast<int>(lost * 4), 0, 3);
    }
    if (m_injuredAnimations.empty()) return;
    const auto worst = static_cast<int>(m_injuredAnimations.size()) - 1;
    // Rounding up keeps index 0 for full health. With three animations, worst is 2: a loss of 10%
    // gives 0.2 and so index 1, a loss of 60% gives 1.2 and so index 2. Health above the maximum
    // makes the loss negative, which the clamp turns into 0.
    const int index = std::clamp(static_cast<int>(std::ceil(lost * static_cast<float>(worst))), 0, worst);
    m_animator->Play(m_injuredAnimations[static_cast<std::size_t>(index)], 0.2f);
}
// The death animation that belongs to the weapon, or else the usual one.
static EnumUnitAnimState DieAnimationOf(std::int32_t weaponKIND) {
    const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(weaponKIND);
    const auto* const row = attack ? attack->GetPublicInfo() : nullptr;
    const auto animation = static_cast<EnumUnitAnimState>(row ? row->DieAnimKind : 0);
    // The table holds a plain number, so only values from ANIMSTATE_DIE_STAND_0 to
    // ANIMSTATE_DIE_STAND_2 are accepted. A missing row or any other number leads to the usual
    // animation.
    const bool isKnown = ANIMSTATE_DIE_STAND_0 <= animation && animation <= ANIMSTATE_DIE_STAND_2;
    return isKnown ? animation : ANIMSTATE_DIE_STAND;
}
void BattleObject::CheckDead(std::int32_t weaponKIND) {
    // The IsDying check keeps later hits on a dying unit from starting another death animation and
    // sending the notice again.
    if (CurHealth < 1 && !IsDying()) {
        SetAnimState(DieAnimationOf(weaponKIND));
        Raise(BATTLE_UNIT_DEAD_NOTIFY{UnitID});
    } else if (UnitID.Category() == EnumCategory::MagicObject && m_animState != ANIMSTATE_GET_HIT) {
        // The state check above keeps a magic object that is already in this state from being put
        // into it again by every hit.
        SetAnimState(ANIMSTATE_GET_HIT);
    }
}
// The new health must be stored first, as the calls below read it. ShowInjuries comes before
// CheckDead so that on a deadly hit the death animation is set last and is not replaced by an
// injured one.
void BattleObject::GetDamage(const BattleHit& hit, std::int64_t, const BattleHealth& health) {
    MaxHealth = health.max;
    CurHealth = health.cur;
    ShowInjuries();
    CheckDead(hit.weaponKIND);
    if (!BattleManager::IsExploreBattle()) RefreshHPBar(health);  // in explore battles the bar follows each hit
}
void BattleObject::Heal(const BattleHit&, std::int64_t, const BattleHealth& health) {
    MaxHealth = health.max;
    CurHealth = health.cur;
    // Regained health lowers the index of the injured animation again, so the unit can return to a
    // healthier look.
    ShowInjuries();
    if (!BattleManager::IsExploreBattle()) RefreshHPBar(health);
}
// The bar is shown over the unit; that of a boss is at the top of the screen.
void BattleObject::RefreshHPBar(const BattleHealth& health, WeaponTypes weapon) {
    // The type in the unit's row decides whether it has a bar at all and where that is shown.
    const EnumHPBarType look = m_row->GetHPBarType();
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates || look == EnumHPBarType::HPB_NONE) return;
    if (look == EnumHPBarType::HPB_BOSSUNIT) {
        const float part = BattleGauge{health.cur, health.max}.Ratio01();
        return BattleScreen::ShowBossHealth(UnitID, part, weapon == WeaponTypes::WEAPON_SKILL);
    }
    if (IsDying() && !plates->FindHUD<GUI_HUDBattleHp>(this)) return;  // the bar was closed when the unit died
    // A unit without data still gets its bar, with -1 as its squad.
    const auto unit = BattleContainer::Instance().FindUnitData(UnitID);
    plates->OpenHUD<GUI_HUDBattleHp>(this, {.look = look,
                                            .health = health,
                                            .squad = unit ? unit->SquadIndex : -1,
                                            .isOurs = TeamID == BattleManager::Info().PlayerTeamID});
}

// In explore battles the reported damage is shown in several hits, as often as the weapon's effect repeats.
void BattleObject::RefreshDamageProc(const BattleHit& hit, std::int64_t damage, BattleGauge health,
                                     EnumDamageType type) {
    // Elsewhere GetDamage and Heal refresh the bar themselves.
    if (!BattleManager::IsExploreBattle()) return;
    if (IsStructure()) {
        const auto* const row = COMMON_STRUCTURE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(UnitID.KIND()));
        // Structures that take their damage as one, or that have no row, get no series of hits.
        if (!row || row->IsOneDamage) return;
    }
    // A negative m_shownHealth means that nothing has been shown yet. The count then starts from
    // full health, so the first loss is seen falling from the maximum.
    if (m_shownHealth < 0) {
        MaxHealth = m_shownHealth = health.max;
        m_hitHealth = static_cast<float>(MaxHealth);
    }
    // Once zero has been reported, further reports of zero are ignored.
    if (health.cur < 1 && m_shownHealth < 1) return;
    // The new value is stored and compared with the previous one in a single step. 80 after 100 is
    // damage; 90 after 80 is not lower and is shown as healing.
    const bool hurts = health.cur < std::exchange(m_shownHealth, health.cur);
    const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(hit.weaponKIND);
    const auto effects = attack ? attack->ActionEffects() : List<ObjID>();
    // A list whose first effect is an empty ID suppresses the hits, while an empty list still
    // gives a single one.
    if (!effects.empty() && effects[0].IsEmpty()) return;
    const auto* const effect =
        effects.empty() ? nullptr
                        : CLIENT_EFFECT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(effects[0].KIND()));
    const EffectExtension repeated = effect && effect->Extension ? *effect->Extension : EffectExtension();
    // At least one hit is needed, as the count divides the damage below.
    const int count = std::max(repeated.Repeat, 1);
    // The sign tells ShowHits the direction. Damage of 90 with three repeats gives 30 for each
    // hit, and healing of 90 gives -30.
    const float part = static_cast<float>(damage) / static_cast<float>(count) * (hurts ? 1.0f : -1.0f);
    run(ShowHits(part, type, count, repeated.Interval, hit.weaponType));
}
// Running series of the same unit share m_hitHealth, so hits of overlapping attacks add up in one
// bar.
Routine BattleObject::ShowHits(float damage, EnumDamageType type, int count, float interval, WeaponTypes weapon) {
    const bool heals = damage < 0;
    // The number shown for damage is at least 1, even if the share is smaller: 10 over 20 hits
    // shows 1 each time, while the bar loses only 0.5.
    const auto shown = static_cast<std::int64_t>(heals ? -damage : std::max(damage, 1.0f));
    // The series ends early only when both the reported and the counted health are used up, so the
    // bar can still run down after the unit's real health has reached zero.
    for (; count > 0 && (CurHealth > 0 || m_hitHealth > 0); --count) {
        // A negative damage raises the value, and the minimum keeps healing from passing the
        // maximum.
        m_hitHealth = std::min(m_hitHealth - damage, static_cast<float>(MaxHealth));
        CreateDamageText(UnitID, shown, heals ? EnumDamageType::Recovery : type);
        RefreshHPBar({static_cast<std::int64_t>(m_hitHealth), MaxHealth}, weapon);
        co_await seconds(interval);
    }
}
void BattleObject::ShowObjectKillReward() {
    // Loot appears only over a destroyed structure that carries a reward, and only in explore
    // battles.
    if (CurHealth >= 1 || RewardKIND <= 0 || !IsStructure() || !BattleManager::IsExploreBattle()) return;
    const auto* const object = COMMON_EXPLOREBATTLE_WAVE_INFO::Instance().GetOBJECT(RewardKIND);
    WorldPlates* const plates = WorldPlates::Instance();
    if (!object || object->Rewards.empty() || !plates) return;
    plates->Open(this, Plate::Loot{{object->Rewards.begin(), object->Rewards.end()}});
}

// Buffs

void BattleObject::TellBuff(std::int32_t buffKIND, bool show) const {
    const BATTLE_BUFF_CHANGED changed{TeamID, UnitID, SquadID, buffKIND, show};
    const auto hero =
        BattleContainer::Instance().FindHeroUnitDataBySquadID(static_cast<TeamSide>(TeamID.Sx()), SquadID);
    // The hero's data is updated before the event goes out, so listeners already find the change
    // there.
    if (hero) hero->UpdateChangedBuff(changed);
    Raise(changed);
}
void BattleObject::GiveBuff(const BattleHit& hit, std::int32_t buffKIND, std::int64_t milliseconds,
                            std::int64_t value) {
    // A buff given again starts anew: its old effects go and its end is announced before the new
    // ones begin. Two buffs of the same kind are therefore never held at once.
    m_buffs.erase(buffKIND);
    TellBuff(buffKIND, false);
    // A duration below one millisecond just ends the buff, as the removal above has already
    // happened.
    if (milliseconds < 1 || buffKIND < 1 || IsDying()) return;
    BuffEffects effects(*this, hit.weaponType, hit.weaponKIND, milliseconds, value);
    // A buff that yields no effects is neither stored nor announced as shown.
    if (!effects) return;
    TellBuff(buffKIND, true);
    m_buffs[buffKIND] = std::move(effects);
}
void BattleObject::RemoveBuff(std::int32_t buffKIND, std::int64_t value) {
    // The end is announced even if no effects are held, because NotifyBuff can announce a buff
    // without storing any.
    TellBuff(buffKIND, false);
    const auto buff = m_buffs.find(buffKIND);
    if (buff == m_buffs.end()) return;
    // The effects get their final value before they are destroyed.
    buff->second.SetCurValue(value);
    m_buffs.erase(buff);
}
void BattleObject::NotifyBuff(std::int32_t buffKIND, std::int64_t value) {
    const auto buff = m_buffs.find(buffKIND);
    // Only effects that already exist get the new value; none are created here.
    if (buff != m_buffs.end()) buff->second.SetCurValue(value);
    TellBuff(buffKIND, true);
}

// Touches and selection

void BattleObject::OnClick() {
    const bool isOurs = static_cast<TeamSide>(TeamID.Sx()) == BattleManager::GetPlayerTeamSide();
    // Touches on the player's own side need unit data, and on either side the unit's row must
    // allow it to be attacked.
    if ((isOurs && !BattleContainer::Instance().FindUnitData(UnitID)) || !IsAttackable()) return;
    // SelectUnit refuses dying units and touches meant for a skill, and then nothing is
    // highlighted.
    if (!BattleOrders::SelectUnit(*this)) return;
    for (const Ref<Renderer>& renderer : m_renderers) {
        renderer->properties["_SelectionTime"] = Now();
        if (m_animator->IsBaked()) renderer->properties["_TeamColorUsageInfo"] = 1.0f;
    }
}
bool BattleObject::IsAttackable() const {
    return m_row->IsAttackableUnit();
}
void BattleObject::SetEffectSelected(EnumBattleSelectEffectType type) {
    if (IsDying()) return;
    // The effects are added once and stay until ClearSelectEffect, so a second call does not
    // double them, even with another type.
    if (!std::exchange(m_isSelected, true)) {
        const EffectPlay play{.position = {0, CLIENT_EFFECT_INFO::BATTLE_SELECT_EFFECT_OFFSETY, 0}, .isHeld = true};
        const auto& effects = CLIENT_EFFECT_INFO::Instance();
        for (const auto* const row : effects.GetBattleUnitSelectEffect(type, UnitID.Category())) {
            m_selected.Add(EffectManager::PlayEffect(*row, &object(), play));
        }
    }
    // This runs on repeated calls too. BattleOrders::SelectUnit relies on it: after the whole
    // squad has been marked, a second call brings the ring to the touched unit.
    if (type == EnumBattleSelectEffectType::Attacker && BattleManager::IsExploreBattle()) ShowRange();
}
void BattleObject::ClearSelectEffect() {
    m_isSelected = false;
    m_selected.Clear();
}
// Shows how far the unit's first attack reaches, as a ring. Only one unit has a ring at a time.
void BattleObject::ShowRange() {
    // The variable is shared by all units, which is how a new ring finds and hides the previous
    // one.
    static Ref<BattleObject> last;
    if (last) last->m_range.Hide();
    last = *this;
    for (const ObjID& id : m_row->GetAttacks()) {
        const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
        // Attacks without usable data are skipped, and the first one that has it decides the ring.
        // If there is none, the old ring is gone and no new one appears.
        if (!attack || !attack->GetPublicInfo()) continue;
        m_range.Show(CLIENT_EFFECT_INFO::FX_ATTACK_RANGE_01, object());
        if (!m_range.Entity()) return;
        SceneObject& shown = m_range.Entity()->object();
        const float range = attack->MaxRange();
        for (Renderer* const renderer : shown.getAll<Renderer>(true)) {
            // The inner edge is given as a part of the outer one: ranges from 2 to 8 give 0.25. It
            // is at least 0.1, and a range of zero is left out to avoid dividing by it.
            if (range > 0) renderer->properties["_Radius"] = std::max(0.1f, attack->MinRange() / range);
        }
        shown.localScale = {range, 0, range};
        return;
    }
}
void BattleObject::SetOutline(bool shown) {
    const bool canHave = IsStructure() || UnitID.Category() == EnumCategory::Artillery;
    // A dying unit can still lose its outline but not gain one.
    if (m_renderers.empty() || !canHave || (shown && IsDying())) return;
    m_renderers.front()->object().getOrAdd<Outline>().setEnabled(shown);
}

// The mark over a possible target. The random delay makes many marks appear one after the other.
void BattleObject::OpenTargetHUD(std::int64_t kind, float maxDelay) {
    // This also stops a mark that is still waiting for its delay, so a unit never gets two.
    CloseTargetHUD();
    m_marking = run(MarkAsTarget(kind, RandomBetween(0, maxDelay)));
}
Routine BattleObject::MarkAsTarget(std::int64_t kind, float delay) {
    if (delay > 0) co_await realSeconds(delay);
    m_mark = std::make_shared<const BattleMark>(*this, kind);
}
void BattleObject::RefreshTargetHUDState(const ObjID& target) {
    // A mark that is still waiting for its delay does not exist yet and misses this change.
    if (m_mark) target == UnitID ? m_mark->Select() : m_mark->Disappear();
}
void BattleObject::CloseTargetHUD() {
    // The routine is stopped first, or it could still create a mark after this one has been
    // closed.
    m_marking.stop();
    if (const auto mark = std::exchange(m_mark, nullptr)) mark->Close();
}

}  // namespace game
