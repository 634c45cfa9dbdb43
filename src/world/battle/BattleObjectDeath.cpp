// How units leave the battle: each kind in its own way, and some leave a wreck.
#include <algorithm>

#include "core/content/Defines.h"
#include "data/assets/ResourcesEx.h"
#include "data/rows/IQDT.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "ui/hud/GUI_HUDBattleHp.h"
#include "world/WorldPlates.h"
#include "world/battle/BattleHeadUPManager.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObject.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/Picking.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum EnumUnitAnimState;

void BattleObject::PlayVoice(EnumBattleCategory category) const {
    for (const ObjID& voice : m_row->GetVoices()) {
        if (voice.Category<EnumBattleCategory>() != category) continue;
        // The first voice of the category decides. If its KIND is 0 the unit stays silent, and
        // later entries aren't tried.
        if (voice.KIND() != 0) SoundManager::Play_SFX(static_cast<std::int64_t>(voice.KIND()));
        return;
    }
}

void BattleObject::PlayDieEffects(EnumDieEffectType type, std::size_t from, std::size_t count) {
    const auto effects = m_row->GetDieEffects();
    // `from` and `count` refer to places in the whole list, not to effects of this type. The
    // difference is compared because from + count could overflow with the default SIZE_MAX.
    for (std::size_t i = from; i < effects.size() && i - from < count; ++i) {
        if (effects[i].DieEffectType() != type) continue;
        const auto effect = PlayUnitEffect(effects[i], *this);
        if (effect) Util::EffectCameraShaking(&effect->object());
    }
}
void BattleObject::PutOnGround() {
    // Where no ground is found, the unit keeps its height.
    if (const auto ground = Util::GetGroundPos(Position())) object().localPosition = *ground;
}
bool BattleObject::CreateWreckage() {
    const std::string_view asset = m_row->GetWreckageAssetName();
    if (asset.empty()) return false;
    // Hide first, then create: SetShown also switches off the colliders below this object, and the
    // wreck's own would be among them if it were already attached.
    SetShown(false);
    SceneObject* const wreck =
        ResourcesEx::Create(GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::UNIT_BATTLE, asset), asset,
                            Defines::PoolGroup::IGNORE);
    if (wreck) wreck->setParent(&object());
    return wreck;
}

// The hero speaks when the last unit of the squad dies.
static void MournSquad(const BattleObject& unit) {
    const auto& units = BattleContainer::Instance();
    const auto side = static_cast<TeamSide>(unit.TeamID.Sx());
    // The dying unit itself is still in the count, so 1 means that nobody else is left.
    if (units.GetLiveUnitCount(side, unit.PlayerID.DatabaseID(), unit.SquadID) != 1) return;
    const ObjID hero = units.GetHeroID(BattleManager::GetPlayerTeamSide(), unit.PlayerID, unit.SquadID);
    if (!hero.IsEmpty()) SoundManager::Play_BattleCV(static_cast<std::int64_t>(hero.KIND()), EnumHeroVoice::Die);
}

// Some health bars fade out by themselves. The face of the squad's hero moves to another unit.
void BattleObject::ClosePlates() {
    CloseTargetHUD();
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    plates->Close<Plate::WarTalk>(this);
    auto* const health = plates->FindHUD<GUI_HUDBattleHp>(this);
    // UnitDeadProc returns true for a bar that sees to its own end; closing that one here would
    // cut off its fading.
    if (health && !health->UnitDeadProc()) health->Close();
    if (!plates->Find<Plate::SquadLeader>(this)) return;
    plates->Close<Plate::SquadLeader>(this);
    BattleHeadUPManager::ReCalcHUD(SquadID);
}

void BattleObject::EnterDie() {
    // SetAnimSpeed ignores a dying unit, so a speed set earlier would otherwise last through the
    // whole death.
    m_animator->SetSpeed(1);
    ClearSelectEffect();
    EndAttackEffects();
    ClearSkillTargetableEffect();
    const auto squad = WBattleObjContainer::GetBattleObjectsOfSquad(SquadID);  // those who live on
    // The buffs are taken out of the unit before the search, so it can't count as a holder itself.
    // A buff that another unit of the squad still has isn't reported as ended.
    for (const auto& [kind, effects] : std::exchange(m_buffs, {})) {
        const auto hasIt = [&](const BattleObject* unit) { return unit->m_buffs.contains(kind); };
        if (std::ranges::none_of(squad, hasIt)) TellBuff(kind, false);  // the hero is no longer silenced
    }
    ClosePlates();
    PlayVoice(EnumBattleCategory::Voice_Die);
    MournSquad(*this);
    // Must be known before the animation starts: without a fall animation, Finish may run within
    // the next call, and it reads m_leavesWreck.
    m_leavesWreck = CreateWreckage();
    PlayDieAnimation();
}

void BattleObject::PlayDieAnimation() {
    // First the unit falls, depending on its pose or on what killed it, then it lies there.
    EnumUnitAnimState falls = m_animState, lies = ANIMSTATE_INVALID;
    const auto pose = std::clamp(static_cast<int>(m_pose), 0, 2);
    if (m_animState == ANIMSTATE_DIE_STAND) {
        // Relies on three consecutive values for falling and for lying, in the order of the poses:
        // pose 1 gives ANIMSTATE_DIE_STAND + 1 and ANIMSTATE_DEAD_STAND + 1.
        falls = static_cast<EnumUnitAnimState>(static_cast<int>(ANIMSTATE_DIE_STAND) + pose);
        lies = static_cast<EnumUnitAnimState>(static_cast<int>(ANIMSTATE_DEAD_STAND) + pose);
    } else {
        if (m_animState >= ANIMSTATE_DIE_STAND_0) lies = ANIMSTATE_DEAD_STAND;
        if (AnimationName(falls).empty()) falls = ANIMSTATE_DIE_STAND_0;
    }
    using enum DieDirectionType;
    const DieDirectionType way = m_row->GetDieDirectionType();
    const std::size_t half = m_row->GetDieEffects().size() / 2;
    constexpr auto kDie = EnumDieEffectType::Die;
    // With four effects, half is 2: places 0 and 1 are played now, 2 and 3 after the fall.
    // FallDownDD and AfterAnimationDD play theirs later; the other ways play them all now.
    if (way == SequentialDD) {
        PlayDieEffects(kDie, 0, half);
    } else if (way != FallDownDD && way != AfterAnimationDD) {
        PlayDieEffects(kDie);
    }
    // The argument is ignored on purpose: even if the fall wasn't played, the unit has to leave
    // the battle.
    const auto onFallen = [this, way, lies, half](bool) {
        if (lies != ANIMSTATE_INVALID) Play(lies, 0);
        const auto bodies = object().getAll<Collider>(true);
        const float height = bodies.empty() ? 3 : bodies.front()->bounds().size.y;
        switch (way) {
            case FadeOutDD:
                // The unit sinks by its own height at 3 units per second: a height of 6 takes 2
                // seconds, and the default of 3 takes one.
                run(Sink(height, height / 3));
                return;
            case FadeOutExDD:
                run(Sink(height, CLIENT_CONST_INFO::DIE_FALLDOWN_TIME));
                return;
            case FallDownDD:
                run(FallDown());
                return;
            case RemoveDD:
                return;
            case AfterAnimationDD:
            case SequentialDD:
                if (m_animator->IsBaked()) PutOnGround();
                way == SequentialDD ? PlayDieEffects(kDie, half, half) : PlayDieEffects(kDie);
                return Finish();
            default:
                return Finish();
        }
    };
    // Doesn't wait for the fall: the view is removed at once, unless a wreck keeps it.
    if (way == RemoveDD) {
        Play(falls, 0.2f, 0, true);
        return Finish();
    }
    if (!Play(falls, 0.2f, 0, true, {*this, onFallen})) onFallen(false);
}

Routine BattleObject::Sink(float depth, float duration) {
    co_await seconds(std::max(m_row->GetDieDirectionDelay(), 0.0f));
    const Vec3 from = Position();
    // Time is added before the unit is placed, so the first step already moves it. With depth 6
    // and duration 2, it is 1.5 lower after half a second. A duration of 0 skips the loop and thus
    // the division.
    for (double elapsed = 0; elapsed < duration; co_await nextFrame()) {
        elapsed += frame().delta;
        object().localPosition = from - Vec3(0, static_cast<float>(elapsed) / duration * depth, 0);
    }
    Finish();
}
Routine BattleObject::FallDown() {
    co_await seconds(std::max(m_row->GetDieDirectionDelay(), 0.0f));
    // The ground is looked up once, before the fall. If there is none, both ends are equal and the
    // unit stays in place for that second.
    const Vec3 from = Position(), ground = Util::GetGroundPos(from).value_or(from);
    for (double elapsed = 0; elapsed < 1; co_await nextFrame()) {
        elapsed += frame().delta;
        object().localPosition = lerp(from, ground, static_cast<float>(elapsed));
    }
    PlayDieEffects(EnumDieEffectType::Die);
    Finish();
}
void BattleObject::Finish() {
    // A wreck is a child of this object and would go with it. Callers do nothing after Finish,
    // since the view may be gone by then.
    if (!m_leavesWreck) WBattleObjContainer::RemoveBattleObject(UnitID);
}

void BattleObject::EnterDisappear() {
    const std::string name = AnimationName(ANIMSTATE_DISAPPEAR);
    if (name.empty()) {  // the unit dies instead
        // With health left, SetAnimState would turn the death into another disappearance and come
        // back here.
        CurHealth = 0;
        return SetAnimState(ANIMSTATE_DIE_STAND);
    }
    // The animation that is already running has its own callback to remove the unit; starting
    // again would repeat the effects.
    if (m_animator->IsPlaying(name)) return;
    PlayDieEffects(EnumDieEffectType::Disappear);
    m_animator->Play(name, 0, 0, {*this, [this](bool) { WBattleObjContainer::RemoveBattleObject(UnitID); }});
}

}  // namespace game
