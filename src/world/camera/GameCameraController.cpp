/*
 * Keeps one CameraRoot on the ground in the middle of the view, and lets the static calls work on
 * it and on the view that is on. Drags, pinches and SetTargetPos change targets; lateUpdate then
 * has the view follow them and holds the root inside the bounds. BeginMove and EndMove enclose a
 * move with its smoothing, lock and callback, so whatever interrupts a move has to go through
 * EndMove. Listeners and view callbacks may turn the view off, so it has to be checked again after
 * them.
 */
#include "world/camera/GameCameraController.h"

#include <algorithm>
#include <ranges>

#include "core/InputBlock.h"
#include "core/TMonoSingleton.h"
#include "core/content/Defines.h"
#include "core/jobs/Held.h"
#include "engine/Frame.h"
#include "engine/Layers.h"
#include "engine/Preferences.h"
#include "engine/Touch.h"
#include "model/missions/MissionGuideManager.h"
#include "world/WorldPlates.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/CameraMathHelper.h"
#include "world/camera/CameraShaking.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

static constexpr double kDoubleClick = 0.35;  // seconds between two taps
static constexpr float kArrived = 0.05f;
static constexpr const char* kSavedPlace[] = {"territorystartposx", "territorystartposy", "territorystartposz"};

// The root of all views, on the ground in the middle of what is seen. Receives the touches that no window takes.
class CameraRoot final : public TMonoSingleton<CameraRoot>, public TouchListener {
public:
    static void describe(Class<CameraRoot>& c) { c.order(-100); }  // updates before whatever follows the view

    Ref<CameraShaking> shaker;
    std::vector<Ref<CamComponent>> views;
    Ref<CamComponent> view;
    CameraLayerType layer = CameraLayerType::C0;
    // reportedZoom is the zoom that the listeners of onChangeZoom heard last.
    float targetZoom = 1, reportedZoom = 0;
    bool isOverLimitSpeed = false;
    int hiders = 0;

    void awake() override;
    void lateUpdate() override;
    void SetView(CamComponent* next);
    void ShowCameras(bool show);

    bool IsLocked() const { return m_locked; }  // by a move; Held{Hold::Camera} stops only the player
    void BeginMove(const CameraMove& move);
    void EndMove(bool arrived = false);
    void StopMove() {
        EndMove();
        if (view) view->StopMoveForce(object());
    }

    void Drag(Vec2 pixels);
    void Click(Vec2 point);
    void touchPressed(bool down) override;
    void touchDragged(Vec2 pixels) override;
    void touchDragEnded() override;
    void touchClicked() override;
    void touchScrolled(float delta) override;

private:
    bool IsHeld() const { return !view || m_locked || Held::Is(Hold::Camera); }
    template <class Call>
    void AskLayers(Vec2 point, const Call& isTaken) const;
    void Pinch();
    void ZoomBy(float step);
    void Release();

    Callable<void()> m_onEnd;
    // m_locked also means that one Util::BlockInput(true) is open, which EndMove has to give back.
    bool m_moving = false, m_locked = false;
    // m_isMaxZoom: the last zoom step reached or passed a limit, so the zoom goes back more slowly
    // after the drag.
    bool m_isDragging = false, m_isMaxZoom = false;
    float m_pinch = 0;  // pixels between the two fingers; 0: none yet
    double m_pressTime = 0, m_clickTime = -1;
    Vec2 m_pressPoint{0, 0};
};

static CameraRoot* Root() {  // null if there is none yet; asking doesn't create it
    return CameraRoot::ValidInstance() ? &CameraRoot::Instance() : nullptr;
}

void CameraRoot::awake() {
    if (!PreAwake()) return;
    object().name = object().tag = Defines::TAG_GameCameraController;
    // The shaker stands between the root and the views: shaking moves the cameras, while the
    // root's position, from which places are read, stays still.
    shaker = (new SceneObject("shaker", &object()))->add<CameraShaking>();
    UiCamera::fallThrough = object();
}

// Views

CamComponent& GameCameraController::Find(ClassInfo& wanted) {
    CameraRoot& root = CameraRoot::Instance();
    // Views that are gone have to leave the list first, as the search asks each one for its class.
    std::erase_if(root.views, [](const auto& view) { return !view; });
    const auto found = std::ranges::find(root.views, &wanted, [](const auto& view) { return &view->classInfo(); });
    if (found != root.views.end()) return **found;
    auto& made = static_cast<CamComponent&>((new SceneObject(wanted.name, &root.shaker->object()))->add(wanted));
    // Stays off until SetView, so that Find can be used to prepare a view without showing it.
    made.object().setActive(false);
    root.views.emplace_back(made);
    return made;
}
void GameCameraController::TurnOn(CamComponent& view) {
    CameraRoot::Instance().SetView(&view);
    SetCameraGraphicQualitySetting();
}
void GameCameraController::TurnOffCurCamera() {
    if (CameraRoot* const root = Root()) root->SetView(nullptr);
}
CamComponent* GameCameraController::CurCamComponet() {
    return Root() ? Root()->view.get() : nullptr;
}

void CameraRoot::SetView(CamComponent* next) {
    // Comes first, while the old view is still set, to give it back its usual smoothing and to
    // release the input.
    EndMove();
    // The view is already null when OnExit runs, so camera calls made from there find no view.
    if (const Ref<CamComponent> left = std::exchange(view, nullptr)) {
        left->OnExit();
        left->IsDirected = left->IgnoreBoundControl = false;
        left->Light->setEnabled(false);
        left->object().setActive(false);
    }
    // A shaking may go on into the next view; only other shifts of the shaker are taken back.
    shaker->Settle();
    view = next;
    layer = CameraLayerType::C0;
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        plates->SetCamera(view ? static_cast<Camera*>(view->C4) : nullptr);
    }
    if (!view) return;
    view->object().setActive(true);
    for (Camera* const camera : view->Layers()) {
        if (!camera) continue;
        camera->object().setActive(true);
        camera->object().localRotation = fromEuler(view->CamRotation);
        camera->fieldOfView = view->CamFOV;
    }
    ShowCameras(true);
    view->Light->setEnabled(true);
    view->TargetRotation = view->StartRotation = view->C1->object().rotation();
    view->StopMoveForce(object());
    // Set before OnEnter, so that OnEnter can still choose another target.
    targetZoom = view->Tuning.stageStartToZoom;
    view->OnEnter();
    view->StartZoom(view->Tuning.stageStartFromZoom);
}

// Cameras

void CameraRoot::ShowCameras(bool show) {
    if (!view) return;
    for (Camera* const camera : view->Layers()) {
        if (camera) camera->setEnabled(show);
    }
}

Camera* GameCameraController::GetCamera(CameraLayerType layer) {
    const CamComponent* const view = CurCamComponet();
    return view && layer < CameraLayerType::Count ? view->Layers()[static_cast<std::size_t>(layer)] : nullptr;
}
Camera* GameCameraController::GetCurrentCamera() {
    return Root() ? GetCamera(Root()->layer) : nullptr;
}
Vec3 GameCameraController::GetCurrentCameraDir() {
    const Camera* const camera = GetCurrentCamera();
    return camera ? camera->object().forward() : Vec3(0);
}
void GameCameraController::ChangeCamera(CameraLayerType layer) {
    CamComponent* const view = CurCamComponet();
    if (!view) return;
    for (Camera* const camera : view->Layers()) {
        if (camera) camera->object().setActive(camera == GetCamera(layer));
    }
    Root()->layer = layer;
}
void GameCameraController::HideController(bool hide) {
    CameraRoot& root = CameraRoot::Instance();
    // Callers are counted: after two hides, one show leaves 1 and the cameras stay off. A show too
    // many stays at 0 and doesn't use up a later hide.
    root.hiders = std::max(root.hiders + (hide ? 1 : -1), 0);
    root.ShowCameras(root.hiders == 0);
}
void GameCameraController::ShowController() {
    CameraRoot& root = CameraRoot::Instance();
    root.hiders = 0;
    root.object().setActive(true);
}
SceneObject& GameCameraController::LocalMoveRoot() {
    return CameraRoot::Instance().shaker->object();
}
void GameCameraController::SetCameraFOV(float degrees) {
    CamComponent* const view = CurCamComponet();
    if (!view) return;
    for (Camera* const camera : view->Layers()) {
        if (camera) camera->fieldOfView = degrees;
    }
}
void GameCameraController::SetCameraGraphicQualitySetting() {
    Camera* const camera = GetCamera(CameraLayerType::C1);
    if (!camera) return;
    using enum GraphicSetting::Custom_QualitySetting;
    const auto quality = GraphicSetting::customQualitySetting;
    // Clears both layers first, so that going down from HIGH to LOW takes them away. A quality
    // between the two shows C1_LOD1 alone.
    camera->cullingMask &= ~layerMask({"C1_LOD1", "C1_LOD2"});
    if (quality != LOW) camera->cullingMask |= layerMask({"C1_LOD1"});
    if (quality == HIGH) camera->cullingMask |= layerMask({"C1_LOD2"});
}
void GameCameraController::ShakeCamera(float intensity, float decay) {
    if (EnableCameraShake && Root()) Root()->shaker->ShakeCamera(intensity, decay);
}

// Places

static Vec3 Corrected(Vec3 position, HeightCorrection height) {
    // DEFAULT turns (3, 5, 2) into (3, 0, 2). Without a camera C0 the place stays as it is,
    // whatever the correction.
    const Camera* const camera = GameCameraController::GetCamera();
    if (height == HeightCorrection::NONE || !camera) return position;
    if (height == HeightCorrection::DEFAULT) return {position.x, 0, position.z};
    return CameraMathHelper::CalcGroundPos(camera->object().forward(), position);
}

Vec3 GameCameraController::CamGroundPosition() {
    return Root() ? Root()->object().position() : Vec3(0);
}
Vec3 GameCameraController::GetTargetPos() {
    return CurCamComponet() ? CurCamComponet()->TargetPos : Vec3(0);
}
Vec3 GameCameraController::Inside(Vec3 position) {
    const CamComponent* const view = CurCamComponet();
    return view && !view->IgnoreBoundControl ? view->Inside(position) : position;
}
bool GameCameraController::IsValidPos(Vec3 position) {
    const CamComponent* const view = CurCamComponet();
    // A place is valid if Inside leaves it where it is. With the square in use, a shift of up to 1
    // unit is still accepted.
    return view && length(view->Inside(position) - position) <= (view->UseBoundBox ? 1 : 0);
}
void GameCameraController::SetBoundingArea(Vec3 base, float halfSize) {
    CamComponent* const view = CurCamComponet();
    if (!view) return;
    view->BasePos = {base.x, 0, base.z};
    // The corners are offsets from the centre, which goes into BasePos: with halfSize 5 they run
    // from -5 to 5.
    view->BoundBox = {
        {{-halfSize, 0, -halfSize}, {halfSize, 0, -halfSize}, {halfSize, 0, halfSize}, {-halfSize, 0, halfSize}}};
}
void GameCameraController::EnableBoundingArea(bool enable) {
    if (CurCamComponet()) CurCamComponet()->UseBoundBox = enable;
}
bool GameCameraController::IsOverLimitSpeed() {
    return Root() && Root()->isOverLimitSpeed;
}

void GameCameraController::SetPosition(Vec3 position, HeightCorrection height, bool force) {
    if (!CurCamComponet() || (Root()->IsLocked() && !force)) return;
    TroopObjID = {};
    Root()->object().setPosition(Corrected(position, height));
    // Comes after the placing, because StopMoveForce is given the root and has to find it at the
    // new place. It also releases the lock of a move that was overridden by force.
    Root()->StopMove();
}
void GameCameraController::SetTargetPos(Vec3 position, CameraMove move) {
    // Whoever follows a march has to set TroopObjID after this call, not before.
    TroopObjID = {};
    CamComponent* const view = CurCamComponet();
    if (!view) return;
    view->EndFling();
    view->TargetPos = Inside(Corrected(position, move.height));  // else the view would never arrive
    Root()->BeginMove(move);
}
void GameCameraController::ClearTargeting() {
    // TargetPos stays, so the view glides on with its usual smoothing. The callback is dropped
    // without being called.
    if (Root()) Root()->EndMove();
}

void CameraRoot::BeginMove(const CameraMove& move) {
    const float seconds = move.seconds == 0 ? view->Tuning.moveSmoothTime : move.seconds;
    view->SetSmoothTime(seconds, seconds);
    // Replaces the callback of a move still under way, which then isn't called.
    m_onEnd = move.onEnd;
    m_moving = true;
    // A move that replaces a locked one stays locked until it ends, even if it didn't ask for a
    // lock. Input is blocked once only, to match the single release in EndMove.
    if (!move.lock || m_locked) return;
    // Has to come before m_locked is set: touchDragEnded returns early while locked, and the view
    // would miss its OnDragEnd.
    if (m_isDragging) touchDragEnded();
    m_locked = true;
    Util::BlockInput(true);
}
void CameraRoot::EndMove(bool arrived) {
    if (std::exchange(m_moving, false) && view) {
        view->SetSmoothTime(view->Tuning.moveSmoothTime, view->Tuning.zoomSmoothTime);
    }
    if (std::exchange(m_locked, false)) Util::BlockInput(false);
    // Taken out before the call, with the move and the lock already cleared, so that onEnd can
    // begin another move without losing that one's callback.
    const auto onEnd = std::exchange(m_onEnd, {});
    if (arrived) onEnd();
}

void GameCameraController::SaveCamPos() {
    const Vec3 place = CamGroundPosition();
    // Without a view, or at a place outside the bounds, the place saved earlier is kept.
    if (!IsValidPos(place)) return;
    for (int axis = 0; axis < 3; ++axis) preferences().set(kSavedPlace[axis], place[axis]);
    preferences().save();
}
Vec3 GameCameraController::LoadCamPos() {
    const CamComponent* const view = CurCamComponet();
    if (!view) return Vec3(0);
    const Vec3 start = view->StartPos();
    Vec3 place;
    // An axis without a saved value takes that of the start. If the result is outside the present
    // bounds, the start is used as a whole.
    for (int axis = 0; axis < 3; ++axis) place[axis] = preferences().get(kSavedPlace[axis], start[axis]);
    return IsValidPos(place) ? place : start;
}
void GameCameraController::ClearCamPos() {
    for (const char* const key : kSavedPlace) preferences().remove(key);
    preferences().save();
}

// Zoom

CameraZoom GameCameraController::Zoom() {
    const CamComponent* const view = CurCamComponet();
    if (!view) return {};
    return {Root()->targetZoom, view->Tuning.stageStartToZoom, view->Tuning.zoomMin, view->Tuning.zoomMax};
}
void GameCameraController::SetTargetZoom(float zoom) {
    if (CurCamComponet()) Root()->targetZoom = zoom;
}
void GameCameraController::SetZoomImmediate(float zoom) {
    // The target has to change too, or lateUpdate would lead the camera back to the old zoom.
    SetTargetZoom(zoom);
    if (CamComponent* const view = CurCamComponet()) view->PlaceAt(zoom);
}

void CameraRoot::ZoomBy(float step) {
    const CameraTuning& tuning = view->Tuning;
    const float zoom = targetZoom + step * view->ZoomAmount();
    m_isMaxZoom = zoom <= tuning.zoomMin || zoom >= tuning.zoomMax;
    // Lets the zoom overshoot: with a zoomMax of 20 and a zoomMaxAdditive of 2, a target of 25
    // becomes 22. lateUpdate takes it back to 20 when no drag is on, unless the view ignores its
    // bounds.
    targetZoom = std::clamp(zoom, tuning.zoomMin - tuning.zoomMinAdditive, tuning.zoomMax + tuning.zoomMaxAdditive);
    view->SetZoomSmoothTime(tuning.zoomSmoothTime);
}

void CameraRoot::lateUpdate() {
    isOverLimitSpeed = false;
    if (!view) return;
    const Vec3 before = object().position();
    if (std::exchange(reportedZoom, targetZoom) != targetZoom) GameCameraController::onChangeZoom(targetZoom);
    if (!view) return;  // a listener may have turned the view off
    if (!m_isDragging && !view->IgnoreBoundControl) {
        // std::clamp needs a lower limit that isn't above the upper one; if zoomMax is below
        // zoomMin, zoomMin wins.
        targetZoom = std::clamp(targetZoom, view->Tuning.zoomMin, std::max(view->Tuning.zoomMin, view->Tuning.zoomMax));
    }
    // While IsDirected is set, the view isn't moved here, and a move under way can't arrive.
    if (!view->IsDirected) {
        view->UpdateZoom(targetZoom);
        // With two or more fingers down, only the zoom is led on.
        if (activeTouches().size() <= 1) view->UpdateCamera(object());
        object().setPosition(GameCameraController::Inside(object().position()));
        // What the view may show can shrink on the way.
        const Vec3 target = GameCameraController::Inside(view->TargetPos);
        // Smoothing gets close without having to hit the target exactly, so less than 0.05 units
        // away counts as arrived.
        if (m_moving && length(target - object().position()) < kArrived) EndMove(true);
    }
    // The limit is compared with the way made in this one frame, not in a second.
    isOverLimitSpeed =
        activeTouches().empty() && length(object().position() - before) >= GraphicSetting::EyeReqSpeedLimit();
}

// Touches

// Asks the cameras from the highest to the lowest, until one of them shows something there that takes the touch.
template <class Call>
void CameraRoot::AskLayers(Vec2 point, const Call& isTaken) const {
    const auto layers = view->Layers();
    for (const Camera* const camera : layers | std::views::reverse) {
        // The camera asked before may have turned the view off, and isTaken needs it.
        if (!view) return;
        if (camera && camera->active() && isTaken(camera->screenPointToRay(point), camera->cullingMask)) return;
    }
}

void CameraRoot::touchPressed(bool down) {
    if (IsHeld()) return;
    if (down) {
        // A second finger ends a move as well. Its onEnd isn't called.
        StopMove();
        if (activeTouches().size() > 1) return;  // the pointer is at the first finger, maybe on a button
        m_pressTime = frame().realTime;
        m_pressPoint = pointerPosition();
    } else {
        const auto isOnWorld = [this](const Touch& touch) { return touch.pressed.get() == &object(); };
        // Only fingers that went down on the world count here, not those on a window.
        if (std::ranges::count_if(activeTouches(), isOnWorld) > 1) return;
        Release();
    }
    AskLayers(pointerPosition(), [&](const Ray& ray, unsigned layers) { return view->OnPress(down, ray, layers); });
}

// The view glides on: the faster the finger was, the farther.
void CameraRoot::Release() {
    const Vec3 ahead = view->TargetPos - object().position();
    const double seconds = frame().realTime - m_pressTime;
    // With so little way left there is no direction to glide in.
    if (std::max(std::abs(ahead.x), std::abs(ahead.z)) <= 0.001f) return view->StopMoveForce(object());
    if (view->Tuning.isReleasePT) {
        return view->Fling(ahead, std::min(length(ahead) * view->Tuning.forceRatio, view->Tuning.maxDragSpeed));
    }
    // The speed below is divided by this time.
    if (seconds <= 0) return;
    // The cameras show 2 * orthographicSize units from top to bottom. With size 5 and 1000 pixels,
    // a pixel is 0.01 units; 300 pixels in 0.5 seconds are 3 units, or 6 a second, before
    // forceRatio.
    const float unitsAPixel = 2 * view->C0->orthographicSize / screenSize().y;
    const float distance = length(pointerPosition() - m_pressPoint) * unitsAPixel;
    view->Fling(ahead, distance / static_cast<float>(seconds) * view->Tuning.forceRatio);
}

void CameraRoot::touchDragged(Vec2 pixels) {
    if (IsHeld()) return;
    // Keeps lateUpdate from pulling the zoom back inside its limits until the drag ends.
    m_isDragging = true;
    const auto fingers = activeTouches().size();
    if (fingers > 1) {
        Pinch();
        // With two fingers, 10 pixels reach OnDrag as 5.
        pixels /= static_cast<float>(fingers);
    } else {
        bool taken = false;
        GameCameraController::OnDragProcEvent(pixels, taken);
        if (!taken) {
            Drag(pixels);
            GameCameraController::OnDragStartProceEvent(true);
        }
    }
    // A listener of the drag events may have turned the view off.
    if (!view) return;
    view->SetSmoothTime(view->Tuning.dragSmoothTime, view->Tuning.zoomSmoothTime);
    view->OnDrag(fingers > 1, pixels);
    MissionGuideManager::CheckDragValid();
}
void CameraRoot::Drag(Vec2 pixels) {
    // Only the target moves here; lateUpdate leads the root after it and keeps it inside the
    // bounds.
    view->TargetPos -= view->MoveCamera(pixels);
}
void CameraRoot::Pinch() {
    constexpr float kLeast = 2, kStep = 0.15f, kUsualWidth = 720;  // pixels
    const float now = length(activeTouches().front().position - std::next(activeTouches().begin())->position);
    const float before = std::exchange(m_pinch, now);
    // The first call only notes the gap. Closing fingers give a positive step, which leads away:
    // from 300 to 280 pixels on a screen 1440 wide is 20 * 720 / 1440 * 0.15 = 1.5. Scaling by the
    // width makes the same share of the screen count alike everywhere.
    if (before > 0 && std::abs(before - now) > kLeast) ZoomBy((before - now) * kUsualWidth / screenSize().x * kStep);
}
void CameraRoot::touchDragEnded() {
    // Both are cleared before the check, or a hold that began during the drag would leave the drag
    // on and the zoom beyond its limits.
    m_pinch = 0;
    m_isDragging = false;
    if (IsHeld()) return;
    GameCameraController::OnDragEndProcEvent();
    if (!view) return;
    view->SetZoomSmoothTime(m_isMaxZoom ? view->Tuning.zoomSlowSmoothTime : view->Tuning.zoomSmoothTime);
    view->OnDragEnd(activeTouches().size() > 1);
}

void CameraRoot::touchClicked() {
    if (activeTouches().size() > 1) return;
    const Vec2 point = pointerPosition();
    Click(point);
    const double before = std::exchange(m_clickTime, frame().realTime);
    // After a tap at 10.0 seconds, one at 10.3 makes a double tap and one at 10.4 doesn't. Each
    // tap has already had its OnClick, and a third quick tap pairs with the second.
    if (!view || before < 0 || m_clickTime >= before + kDoubleClick) return;
    AskLayers(point, [&](const Ray& ray, unsigned layers) { return view->OnDoubleClick(ray, layers); });
}
void CameraRoot::Click(Vec2 point) {
    if (!view) return;
    view->SetZoomSmoothTime(view->Tuning.zoomSmoothTime);
    AskLayers(point, [&](const Ray& ray, unsigned layers) { return view->OnClick(ray, layers); });
}

void CameraRoot::touchScrolled(float delta) {
    if (IsHeld()) return;
    view->OnScroll(-delta);
    // A positive delta brings the view nearer. OnScroll may have turned the view off, and ZoomBy
    // needs one.
    if (view) ZoomBy(-delta);
}

void GameCameraController::MoveCamera(Vec2 pixels) {
    // A lock stops this, but Held doesn't, and the drag events aren't sent.
    if (CurCamComponet() && !Root()->IsLocked()) Root()->Drag(pixels);
}
void GameCameraController::OnClickProc(Vec2 screenPoint) {
    // Doesn't count towards a double tap, as touchClicked alone keeps the time.
    if (Root()) Root()->Click(screenPoint);
}

}  // namespace game
