/*
 * Keeps a plate attached to one world object from opening to closing. OpenOver binds the object
 * and reads the offset and scales for its kind, and Follow then places, turns, scales and shows or
 * hides the plate from the camera's view. Follow writes the distance and viewport position that
 * scaling and the visibility test read, so its order of steps matters. Closing unregisters the
 * plate and clears this state before the next object.
 */
#include "ui/hud/BillboardDisplay.h"

#include "core/GameFlow.h"
#include "data/tables/CLIENT_HUD_TRANSFORM_INFO.h"
#include "engine/Camera.h"
#include "events/ClientEvents.h"
#include "model/missions/MissionGuideManager.h"
#include "requests/FunnelLog.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/WorldGUIManager.h"
#include "world/IWorldObjUI.h"

namespace game {

const std::type_info& BillboardDisplay::GuiManagerType() const {
    return typeid(WorldGUIManager);
}

void BillboardDisplay::AttachDisplayToParentOnPreBuild() {
    const GUIWorkspace* workspace = GuiScene() ? GuiScene()->Workspace() : nullptr;
    if (workspace && workspace->WorldUIRootPanel()) object().setParent(&workspace->WorldUIRootPanel()->object());
}

void BillboardDisplay::OpenOver(IWorldObjUI& target, const Param& param) {
    // A plate that is already open keeps its object, offset and scales; only the new parameter
    // reaches it through Open below.
    if (!IsOpened()) {
        m_worldObject = target;
        m_ownerObjID = target.OID();
        target.RegisterHUD(*this);
        const ObjID content(m_ownerObjID.ContentID(), 0, 0);
        const auto& table = CLIENT_HUD_TRANSFORM_INFO::Instance();
        const auto take = [&](const auto* row) {
            m_relativePosition = row ? row->GetPosition(m_attachPosition) : Vec3(0);
            m_relativeScaleFactor = row ? row->ScaleFactor : Vec3(1);
        };
        // A row for this very content wins over the default row of its category. With neither, the
        // offset is zero and the scale factors are 1.
        if (const auto* row = table.GetTABLE(content))
            take(row);
        else
            take(table.GetDEFAULT(static_cast<std::int64_t>(content.Category())));
    }
    Open(param);
}
void BillboardDisplay::ProcessPostOnOpen() {
    GUIDisplay::ProcessPostOnOpen();
    // Places the plate at once, so that it isn't seen at its former place until the next frame.
    if (m_worldObject) Follow(GUIScene::WorldGUIManager()->View());
    MissionGuideManager::CheckStepValid(*this);
}

static constexpr Rect kSeen{-0.75f, -0.75f, 1.5f, 1.5f};  // where a plate's middle may be: some fill half the screen

void BillboardDisplay::Follow(const std::optional<CameraView>& view) {
    // A plate without an object closes itself, while one whose object is merely inactive stays
    // open and keeps its last place.
    if (!m_worldObject) return Close();
    if (!m_worldObject->object().active()) return;
    const WorldUIScale& zoom = GUIScene::WorldGUIManager()->GetWorldUIScale();
    const Vec3 place = alwaysCheckWorldPosition ? Spot() : object().position();
    if (alwaysCheckWorldPosition) object().setPosition(place);
    if (view) LookAtMyCamera(*view, place);
    // Must come after LookAtMyCamera, since LeveledScale reads the distance measured there.
    const float scale = ScaleAt(zoom);
    object().localScale = m_builtScale * Vec3(scale, scale, 1);
    const bool visible = IsVisibleCondition();
    // The condition is applied only when it changes, but the new value is stored even while the
    // plate isn't open.
    if (std::exchange(m_visible, visible) != visible && IsOpened()) ApplyVisibleCondition();
}
Vec3 BillboardDisplay::Spot() const {
    return m_worldObject->MovingPlace() + m_relativePosition;
}
float BillboardDisplay::ScaleAt(const WorldUIScale& zoom) const {
    const auto [near, start, far] =
        std::tuple(m_relativeScaleFactor.x, m_relativeScaleFactor.y, m_relativeScaleFactor.z);
    // The sign of zoomRate picks the end and its size says how far to go: -1 gives near, 0 gives
    // start, 1 gives far, and 0.5 lies halfway between start and far.
    return zoom.scale.x * lerp(start, zoom.zoomRate < 0 ? near : far, std::abs(zoom.zoomRate));
}
float BillboardDisplay::FieldScale(float nearest, float farthest, float speed) {
    constexpr float kFarthestZoom = 550;
    // With speed 1, a zoom target of 275 gives the scale halfway between nearest and farthest;
    // with speed 2 it already gives farthest.
    return lerp(nearest, farthest, speed * GameCameraController::Zoom().target / kFarthestZoom);
}
float BillboardDisplay::LeveledScale(const WorldUIScale& zoom) const {
    const float scale = BillboardDisplay::ScaleAt(zoom);
    if (!GameFlow::IsAt(StageType::StageTerritory)) return scale;
    constexpr float kUsualDistance = 200, kShrinking = 0.00068f;  // for each unit that the object is nearer
    // At distance 100 a scale of 1 becomes 1 - 100 * 0.00068 = 0.932. Beyond 200 the plate grows
    // instead, and the lower bound of 0 keeps it from being mirrored.
    return std::max(scale - (kUsualDistance - m_worldDistance) * kShrinking, 0.0f);
}
void BillboardDisplay::LookAtMyCamera(const CameraView& view, Vec3 place) {
    object().localRotation = view.rotation();
    const Vec3 seen = view.toViewport(place);
    m_worldDistance = std::max(seen.z, 0.0f);
    m_viewportPosition = seen.z > 0 ? Vec2(seen.x - 0.5f, seen.y - 0.5f) : Vec2(0);
}
bool BillboardDisplay::IsVisibleCondition() const {
    return kSeen.contains(m_viewportPosition) && !(m_makesWay & GUIScene::WorldGUIManager()->InTheWay());
}

void BillboardDisplay::GiveOrder(eWorldObjectOrder order) const {
    if (m_worldObject) m_worldObject->OnOrder(order);
}
void BillboardDisplay::LogTouch(const ObjID& object, eWorldObjectOrder order) {
    if (!object.IsEmpty()) Util::SendFunnelLog(ObjID(EnumCategory::HUD, EnumCategory::HUD, object.KIND(), order));
}

void BillboardDisplay::ProcessPostOnClose(bool forced) {
    GUIDisplay::ProcessPostOnClose(forced);
    MissionGuideManager::CheckCloseValid(*this);  // before the plate forgets its object
    if (m_worldObject) m_worldObject->UnregisterHUD(*this);
    m_worldObject = nullptr;
    m_ownerObjID = {};
    m_viewportPosition = {};
    m_worldDistance = 0;
}

IWorldObjUI* BillboardDisplay::WorldObject() const {
    return m_worldObject;
}
}  // namespace game
