/*
 * Plays the move of a base from one place on the field to another. SetFieldTask stores the march
 * and builds the scene from its path: a model and a warp at the first point, a warp and an arrow
 * at the last. Animations of the models start at the time already passed since BeginTime, so a
 * view made late joins the move midway. For the player's own move it also holds the camera and
 * touches while Watch leads the view from start to goal. The helpers read m_march, so it must be
 * set before they run.
 */
#include "world/field/WOFViewMoveIsle.h"

#include "core/containers/BitFlag.h"
#include "core/content/Defines.h"
#include "core/time/GameTimer.h"
#include "data/assets/MakeModel.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/Animator.h"
#include "model/User.h"
#include "model/field/FieldTaskObj.h"
#include "model/guild/GuildRelations.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldKinds.h"
#include "world/field/WOFViewUser.h"
#include "world/sound/SoundManager.h"

namespace game {

// Each name serves both to play the state and to ask for its clip length, so the two must agree.
static constexpr std::string_view kLeaves = "fx_field_warp_basecamp_start", kArrives = "fx_field_warp_basecamp_end";

ObjID WOFViewMoveIsle::OID() const {
    return m_march ? m_march->MyObjID : ObjID();
}

void WOFViewMoveIsle::SetFieldTask(const Ptr<const FieldTaskObj>& march) {
    m_march = march;
    // A move needs a start and a goal. With fewer points nothing is built, though OID already
    // answers with the march.
    if (march->Paths.size() < 2) return;
    const std::string asset = BaseCampAsset(march->Attacker.ObjectLevel, march->IsleSkin);
    const Vec3 from = march->GetPathPoint(0), to = march->GetPathPoint(static_cast<int>(march->Paths.size()) - 1);
    // The times are in milliseconds, the clips in seconds.
    const double passed = static_cast<double>(GameTimer::Now().count() - march->BeginTime) / 1000;
    SceneObject& left = Stand(asset, from, kLeaves);
    ShowDamage(left);
    const Animator* const leaving = left.getAll<Animator>(true).empty() ? nullptr : left.getAll<Animator>(true).front();
    // Someone who joins late doesn't see the departure warp: with a clip of 2 seconds it plays up
    // to 1 second after the start. Without an animator there is no length to compare, so it always
    // plays.
    if (!leaving || passed <= leaving->clipLength(kLeaves) / 2) PlayWarp("fx_field_warp_start", from);
    SceneObject& reached = Stand(asset, to, kArrives);
    const auto animators = reached.getAll<Animator>(true);
    // The arrival model is needed even though it gets hidden: half of this length is how long the
    // camera waits at the start.
    const double length = animators.empty() ? 0 : animators.front()->clipLength(kArrives);
    reached.setActive(false);  // the warp effects show the arrival
    PlayWarp("fx_field_warp_end", to);
    DrawArrow();
    run(PlaySound(0.1, Defines::SFX_FILED_WARP_START));
    run(PlaySound(3.2, Defines::SFX_FILED_WARP_END));
    if (march->OwnerID != User::ObjID()) return;
    // Kept in a member so that the hold outlasts this call, while Watch is still waiting.
    m_held.emplace(std::initializer_list<Hold>{Hold::Camera, Hold::Touches});
    run(Watch(length / 2));
}

// Places a model of the base and plays the state, beginning where the move is by now.
SceneObject& WOFViewMoveIsle::Stand(std::string_view asset, Vec3 place, std::string_view state) {
    SceneObject& base = MakeModel(GamePath::eAssetType::FIELD, asset, object());
    base.localPosition = place;
    WOFViewUser::HideFlag(base);
    for (Animator* const animator : base.getAll<Animator>(true)) {
        const float length = animator->clipLength(state);
        const float passed = static_cast<float>(GameTimer::Now().count() - m_march->BeginTime) / 1000;
        // The start is given as a share of the clip: 0.5 seconds into a clip of 2 is 0.25. A state
        // without a length starts at 0, which avoids a division by zero.
        animator->play(state, 0, length > 0 ? passed / length : 0);
    }
    return base;
}
void WOFViewMoveIsle::ShowDamage(SceneObject& base) {
    // The states are separate bits, so a base can be damaged and on fire at once.
    const BitFlag<std::uint32_t> state(static_cast<std::uint32_t>(m_march->IsleState));
    const auto is = [&](FieldObjectState_EnumKIND kind) { return state.IsIndexedOn(static_cast<int>(kind)); };
    const auto* const skin = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(m_march->IsleSkin);
    if (!skin) return;
    m_damaged.Show(is(FieldObjectState_EnumKIND::DAMAGED) ? skin->FXDamaged : 0, base);
    m_fired.Show(is(FieldObjectState_EnumKIND::FIRED) ? skin->FXFired : 0, base);
}

// Large bases and those with a skin have a warp of their own.
void WOFViewMoveIsle::PlayWarp(std::string_view name, Vec3 place) const {
    constexpr int kLarge = 20;
    const auto warp = EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_MOVE_ISLE, nullptr, {.position = place});
    if (!warp) return;
    // Both conditions must hold. Level 19 with skin 0 plays the plain name, while level 20 or a
    // special skin plays the one ending in 02.
    const bool isUsual =
        m_march->Attacker.ObjectLevel < kLarge &&
        (m_march->IsleSkin == 0 || m_march->IsleSkin == COMMON_CUSTOMIZING_INFO::DEFAULT_ISLE_SKIN_KIND);
    for (Animator* const animator : warp->object().getAll<Animator>()) {
        animator->play(std::string(name) + (isUsual ? "" : "02"));
    }
}
void WOFViewMoveIsle::DrawArrow() const {
    const Vec3 from = m_march->GetPathPoint(0), to = m_march->GetPathPoint(static_cast<int>(m_march->Paths.size()) - 1);
    const auto arrow =
        EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_MOVE_ISLE_ARROW, nullptr, {.position = to});
    if (!arrow) return;
    const std::int64_t guild = m_march->Attacker.GuildID.Value1();
    // The player's own move is blue even without a guild. The test for 0 keeps two players without
    // guilds from passing as allies.
    const bool isAlly = m_march->OwnerID == User::ObjID() ||
                        (User::GuildDBID() != 0 && (guild == User::GuildDBID() || GuildRelations::IsMyAlliance(guild)));
    for (Animator* const animator : arrow->object().getAll<Animator>()) {
        animator->play(isAlly ? "fx_field_warp_arrow_blue" : "fx_field_warp_arrow_red");
    }
    // The arrow's direction is the path turned by 90 degrees about the vertical axis. If start and
    // goal are the same the vector has no length and gives no direction, so the rotation is left
    // as it is.
    const Vec3 side = rotate(angleAxis(-90, {0, 1, 0}), to - from);
    SceneObject* const turned = arrow->object().find("fx_field_warp_arrow/rotation");
    if (turned && length(side) > 0) turned->setRotation(lookRotation(side));
}

Routine WOFViewMoveIsle::Watch(double wait) {
    GameCameraController::TroopObjID = {};
    GameCameraController::SetPosition(m_march->GetPathPoint(0));
    co_await seconds(wait);
    // The march is read again after the wait, so m_march must stay set until then.
    GameCameraController::SetPosition(m_march->GetPathPoint(static_cast<int>(m_march->Paths.size()) - 1));
}
Routine WOFViewMoveIsle::PlaySound(double wait, std::int64_t sound) {
    co_await seconds(wait);
    SoundManager::Play_SFX(sound, &object());
}

}  // namespace game
