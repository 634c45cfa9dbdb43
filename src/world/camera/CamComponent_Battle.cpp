/*
 * Runs the battle view from a list of settings that a component of the battle's map supplies.
 * OnEnter copies the list, applies the first entry with SetCamera and then asks
 * GameCameraController for the zoom; SetCamIndex changes to other entries later. Touches pass
 * TakesTouch and are offered to BattleSkillManager, and a tap that it leaves becomes a move order
 * or a click on a unit. OnEnter also stores the colours that OnExit puts back, so OnExit must not
 * run without an OnEnter before it.
 */
#include "world/camera/CamComponent_Battle.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleSkillManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

void CamComponent_Battle::awake() {
    CamComponent::awake();
    // Off until PlayBossAppear needs it, which turns it on just for the length of its animation.
    CameraAnimator->setEnabled(false);
    OutlineEffect->setEnabled(false);
    OutlineEffect->width = 2.5f;
}

// Settings

static const Named<BattleCameras> s_cameras;

// Malformed text doesn't throw: parse gives a discarded value, which isn't an object, so the
// result is false. A missing key counts as read and keeps the field's value: {"_targetDistance":
// 50} on a new CamData leaves camFOV at 30. The first field that can't be read ends the chain, and
// the fields before it are already changed by then.
bool readSetting(CamComponent_Battle::CamData& camera, std::string_view text) {
    const auto json = nlohmann::json::parse(text, nullptr, false);
    const auto read = [&](const char* name, auto& value) {
        // The check for the name must come first, because [] on a const json must not be used with
        // a missing key.
        return !json.contains(name) || engine::readSetting(value, json[name].dump());
    };
    return json.is_object() && read("BasePosition", camera.BasePosition) && read("CamRotation", camera.CamRotation) &&
           read("Bound_Min", camera.Bound_Min) && read("Bound_Max", camera.Bound_Max) &&
           read("_moveSmoothTime_Normal", camera.moveSmoothTime) && read("_moveMaxSpeed", camera.moveMaxSpeed) &&
           read("_rotationmoveTime", camera.zoomSmoothTime) && read("_rotationMoveMaxSpeed", camera.zoomMaxSpeed) &&
           read("_targetDistance", camera.targetDistance) && read("_camFOV", camera.camFOV) &&
           read("TargetPosOffset", camera.TargetPosOffset) && read("ForceRotation", camera.ForceRotation);
}

// The stand-by for a map without cameras. The bounds are offsets from the middle: a map of 600 by
// 400 gives the middle (300, 0, 200), so the bounds reach from 0 to 600 and from 0 to 400. A size
// of 0 or less counts as 1024, which gives a half of 512.
static CamComponent_Battle::CamData WholeMap() {
    constexpr int kUnknown = 1024;
    const auto half = [](int size) { return static_cast<float>(size > 0 ? size : kUnknown) / 2; };
    const Vec3 middle(half(BattleManager::Info().MapWidth), 0, half(BattleManager::Info().MapHeight));
    return {.BasePosition = middle, .Bound_Min = -middle, .Bound_Max = middle, .TargetPosOffset = {0, 0, middle.z}};
}

void CamComponent_Battle::SetCamera(const CamData& data) {
    BasePos = data.BasePosition;
    BoundMin = data.Bound_Min;
    BoundMax = data.Bound_Max;
    CamRotation = data.CamRotation;
    CamFOV = data.camFOV;
    Tuning.moveSmoothTime = data.moveSmoothTime;
    Tuning.moveMaxSpeed = data.moveMaxSpeed;
    Tuning.zoomSmoothTime = data.zoomSmoothTime;
    Tuning.zoomMaxSpeed = data.zoomMaxSpeed;
    // One distance fills both limits and the start, which leaves the zoom no range to move in.
    Tuning.zoomMin = Tuning.zoomMax = Tuning.stageStartToZoom = data.targetDistance;
    Tuning.TargetPosOffset = data.TargetPosOffset;
    for (Camera* const camera : Layers()) {
        // A view needn't have a camera in each layer.
        if (!camera) continue;
        camera->object().localRotation = fromEuler(CamRotation);
        camera->fieldOfView = CamFOV;
    }
    SetSmoothTime(data.moveSmoothTime, data.zoomSmoothTime);
}
void CamComponent_Battle::SetCamIndex(int index) {
    // The index is compared before it is limited. With three entries, asking for 7 applies entry
    // 2, and asking for 7 again applies it once more.
    if (Cameras.empty() || index == m_index || index < 0) return;
    m_index = std::min(index, static_cast<int>(Cameras.size()) - 1);
    SetCamera(Cameras[static_cast<std::size_t>(m_index)]);
}
void CamComponent_Battle::IncreaseCamIndex() {
    // The check also prevents a remainder by zero. With a single entry the next index is 0 again,
    // and SetCamIndex then does nothing.
    if (!Cameras.empty()) SetCamIndex((m_index + 1) % static_cast<int>(Cameras.size()));
}
void CamComponent_Battle::SetForceRotation() {
    // UpdateZoom tests this flag, and OnEnter clears it.
    m_ignoresZoom = true;
    if (!Cameras.empty()) {
        // Turns the view's own object, whereas SetCamera turns the cameras in its layers. The
        // index fits the list, because OnEnter sets it to 0 whenever it replaces the list.
        object().localRotation = fromEuler(Cameras[static_cast<std::size_t>(m_index)].ForceRotation);
    }
}

void CamComponent_Battle::OnEnter() {
    m_index = 0;
    m_ignoresZoom = false;
    m_outlines = 0;
    // Must be read before anything in the battle changes the colours, as OnExit writes back just
    // what is stored here.
    m_colors = GetBasicSettings();
    OutlineEffect->setEnabled(false);
    // Takes back the turn that SetForceRotation may have left from an earlier battle.
    object().localRotation = Quat(1, 0, 0, 0);
    const auto* const map = findFirst<BattleCameras>();
    Cameras = map ? map->Camera.value : std::vector<CamData>();
    StageStartToZoom_ForSmallScale = map ? map->StageStartToZoom_ForSmallScale.value : 0;
    CamOffsetPos = map ? map->CamOffsetPos.value : Vec3(0);
    SetCamera(Cameras.empty() ? WholeMap() : Cameras.front());
    // The larger team decides, so a battle counts as small only if both sides have few squads.
    const int squads = std::max(BattleManager::GetTeam(TeamSide::TEAM_SIDE_ATTACKER).SquadCount,
                                BattleManager::GetTeam(TeamSide::TEAM_SIDE_DEFENDER).SquadCount);
    // Only ever moves the view farther away: a distance of 60 becomes 80 if the small-scale value
    // is 80, and stays 60 if it is 50. Without a map the value is 0, and the default of 60 stays.
    if (squads <= COMMON_CONST_INFO::BATTLE_REPLAY_SQUAD_SCALE_COUNT &&
        Tuning.zoomMin <= StageStartToZoom_ForSmallScale) {
        Tuning.zoomMin = Tuning.zoomMax = Tuning.stageStartToZoom = StageStartToZoom_ForSmallScale;
    }
    // Comes last, since the lines above may have replaced the start zoom.
    GameCameraController::SetTargetZoom(Tuning.stageStartToZoom);
}
void CamComponent_Battle::UpdateZoom(float zoom) {
    if (!m_ignoresZoom) CamComponent::UpdateZoom(zoom);
}

void CamComponent_Battle::SetOutlineState(EnumOutlineState reason, bool on) {
    // Reasons are independent bits. With reasons 0 and 2 on, the mask is 5; taking away reason 0
    // leaves 4, and the outline stays. A reason's number must be below the number of bits in the
    // mask.
    const unsigned bit = 1u << static_cast<int>(reason);
    m_outlines = on ? m_outlines | bit : m_outlines & ~bit;
    OutlineEffect->setEnabled(m_outlines != 0);
}

// A boss appears

namespace {
// Lets the boss's animation move the view for as long as this object lives.
struct LedByAnimation {
    explicit LedByAnimation(CamComponent_Battle& view) : view(view) { Lead(true); }
    LedByAnimation(const LedByAnimation&) = delete;
    ~LedByAnimation() {
        // The view may be gone before the routine ends, and then there is nothing to hand back.
        if (view) Lead(false);
    }
    void Lead(bool on) const {
        view->IsDirected = on;
        view->CameraAnimator->setEnabled(on);
    }
    const Ref<CamComponent_Battle> view;
};
}  // namespace

// The inner block ends before onComplete is called, so the callback finds the animator off and the
// view no longer directed. The wait also ends if the animator changes to another state. If the
// routine is dropped halfway, the destructor of led still gives the view back, but onComplete
// isn't called.
Routine CamComponent_Battle::PlayBossAppear(std::string animation, Callable<void()> onComplete) {
    {
        const LedByAnimation led(*this);
        CameraAnimator->play(animation);
        while (CameraAnimator->state().name == animation && CameraAnimator->state().normalizedTime < 1) {
            co_await nextFrame();
        }
    }
    onComplete();
}
void CamComponent_Battle::CamAnimation_BossAppear(std::string_view animation, Callable<void()> onComplete) {
    // The name is copied because the routine continues in later frames, when the caller's text may
    // be gone.
    run(PlayBossAppear(std::string(animation), std::move(onComplete)));
}

// Touches. They count only during the fight, and each one stops the automatic camera for a while.

static bool TakesTouch() {
    if (!BattleManager::IsPlaying()) return false;
    Raise(GameEvent::ID::BATTLE_CONTROL);
    return true;
}

bool CamComponent_Battle::OnClick(const Ray& ray, unsigned layers) {
    constexpr unsigned kTappable = 1u << Defines::LAYER_Ground | 1u << Defines::LAYER_Unit;
    if (!TakesTouch() || (layers & kTappable) == 0) return false;  // another camera shows what can be tapped
    // The skill has the first say: a tap that it uses gives no order.
    if (BattleSkillManager::OnClickProc(ray, layers)) return true;
    const RayHit hit = castRay(ray, 2000, kTappable);
    if (!hit) return false;
    if (hit.object().layer == Defines::LAYER_Ground) {
        BattleOrders::MoveTo(hit.point.x, hit.point.z);
    } else if (auto* const unit = BattleObject::Touched(hit.object())) {
        unit->OnClick();
    }
    // A hit on the unit layer that belongs to no battle object does nothing, but the tap still
    // counts as used.
    return true;
}
bool CamComponent_Battle::OnPress(bool isPressed, const Ray& ray, unsigned layers) {
    // The base class gets the press when no fight is running or the skill manager doesn't use it.
    return (TakesTouch() && BattleSkillManager::OnPressProc(isPressed, ray, layers)) ||
           CamComponent::OnPress(isPressed, ray, layers);
}
void CamComponent_Battle::OnDrag(bool isMultiTouch, Vec2 pixels) {
    if (TakesTouch()) BattleSkillManager::OnDragProc(isMultiTouch, pixels);
}
void CamComponent_Battle::OnDragEnd(bool isMultiTouch) {
    if (TakesTouch()) BattleSkillManager::OnDragEndProc(isMultiTouch);
}
void CamComponent_Battle::OnScroll(float) {
    TakesTouch();
}
void CamComponent_Battle::StartZoom(float fromZoom) {
    CamComponent::StartZoom(fromZoom);
    TakesTouch();
}

}  // namespace game
