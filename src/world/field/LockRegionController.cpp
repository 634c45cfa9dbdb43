/*
 * Shows walls around locked regions, plays the scene in which one opens, and finds the region that
 * opens next. Refresh runs each second and at each change of the show level, makes missing walls
 * and switches them on or off. ShowOpening starts Open as a routine of the instance and waits for
 * it; m_opening and m_showing tell Refresh meanwhile which walls must stay. PlanOpening works out
 * from the region's area and the player's base where the camera looks and where smoke rises.
 */
#include "world/field/LockRegionController.h"

#include <algorithm>
#include <cmath>

#include "core/jobs/Held.h"
#include "data/assets/MakeModel.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Animator.h"
#include "engine/Timer.h"
#include "model/User.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/LockRegionManager.h"
#include "ui/messages/ToastMessage.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/EffectManager.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"

namespace game {

static Vec3 OnGround(FieldCell cell) {
    return {cell.x, 0, cell.y};
}
// The last cell that is still inside: a first x of 10 and a width of 5 give 14.
static FieldCell LastOf(const CellRect& area) {
    return {area.first.x + area.width - 1, area.first.y + area.height - 1};
}

// Walls

void LockRegionController::awake() {
    s_instance = *this;
    SeamlessManager::ShowLevelChanged.add({*this, [this](const ZoomParam&) { Refresh(); }});
}
void LockRegionController::onEnable() {
    constexpr double kInterval = 1;  // seconds; regions open when their time has come
    Refresh();
    every(kInterval, [this] { Refresh(); });
}
void LockRegionController::Refresh() {
    constexpr int kFarAway = 2;
    for (const auto& region : Field::LockRegionManager().OfMyServer()) {
        if (!std::dynamic_pointer_cast<const LockRegionObj>(region)) continue;
        const std::uint64_t kind = region->MyObjID.KIND();
        // A reference into m_walls, so the model made below is stored there and later refreshes
        // use it again.
        Ref<SceneObject>& walls = m_walls[kind];
        if (!walls) {
            walls = MakeModel(GamePath::eAssetType::FIELD, "fov_lockregion_" + std::to_string(kind), object());
        }
        // A region that is being opened is no longer active; without the second condition, the
        // next refresh would hide its walls in the middle of the scene.
        walls->setActive(region->IsActive() || (m_showing && m_opening == kind));
        // From far away only the fog is shown.
        walls->findOrMake("wallRoot").setActive(SeamlessManager::ObjectShowLevel() < kFarAway);
    }
}

// Openings

LockRegionController::Opening LockRegionController::PlanOpening(const CellRect& area, FieldCell base) {
    constexpr int kCorner = 16;  // cells; this near to a corner both of its sides are seen
    const FieldCell low = area.first, high = LastOf(area);
    // Clamping gives the place in the area nearest to the base. For an area from (100, 100) to
    // (199, 199) and a base at (50, 150) that is (100, 150).
    Opening plan{.wall = {std::clamp(base.x, low.x, high.x), std::clamp(base.y, low.y, high.y)}, .smoke = {}};
    const auto add = [&](FieldCell from, FieldCell to) {
        plan.smoke.emplace_back(from, normalize(OnGround(to) - OnGround(from)));
    };
    const auto& [x, y] = plan.wall;
    const bool isLeft = x <= low.x + kCorner, isRight = x >= high.x - kCorner;
    const bool isBottom = y <= low.y + kCorner, isTop = y >= high.y - kCorner;
    if ((isLeft || isRight) && (isBottom || isTop)) {
        // In a small area both opposite sides can be near; left and bottom win then. The smoke
        // starts at the corner itself and runs along the two sides that meet there.
        const FieldCell corner{isLeft ? low.x : high.x, isBottom ? low.y : high.y};
        add(corner, {corner.x, isBottom ? high.y : low.y});
        add(corner, {isLeft ? high.x : low.x, corner.y});
        return plan;
    }
    // Keeps the two corners nearest to the place on the wall. For (100, 150) in the area above
    // these are (100, 199) and (100, 100), so smoke runs both ways along the left side.
    std::vector<FieldCell> corners = {low, {low.x, high.y}, {high.x, low.y}, high};
    const auto distance = [&](FieldCell corner) { return length(OnGround(corner) - OnGround(plan.wall)); };
    while (corners.size() > 2) corners.erase(std::ranges::max_element(corners, {}, distance));
    // A place on a corner was handled above, so the two cells differ here and the direction has a
    // length to normalize.
    for (const FieldCell corner : corners) add(plan.wall, corner);
    return plan;
}

// Null if the area holds no city; of two cities at the same distance the first one stays.
static Ptr<const FODCity> ClosestCity(const CellRect& area, FieldCell place) {
    Ptr<const FODCity> closest;
    const auto distance = [&](const FODCity& city) { return length(OnGround(city.Cell()) - OnGround(place)); };
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        if (area.Holds(city->Cell()) && (!closest || distance(*city) < distance(*closest))) closest = city;
    }
    return closest;
}

// The id is taken by value, because a routine's frame outlives references to the caller's
// temporaries.
Routine LockRegionController::ShowOpening(ObjID region) {
    const auto lock = Field::LockRegionManager().GetDataByKIND<LockRegionObj>(region.KIND());
    // Only one opening runs at a time; a second request ends here at once and isn't queued.
    if (!s_instance || !lock || s_instance->m_showing) co_return;
    // Set before Open starts, since Open picks its walls by m_opening.
    s_instance->m_opening = region.KIND();
    const RoutineHandle showing = s_instance->m_showing = s_instance->run(s_instance->Open(lock));
    co_await until([showing] { return !showing; });  // also over when the player leaves the field
}
Routine LockRegionController::Open(Ptr<const LockRegionObj> region) {
    constexpr float kFlight = 0.1f;
    // Lives in the routine's frame, so the hold spans all the waits below, about 12 seconds
    // together.
    const Held held{Hold::Touches, Hold::MainMenu};
    EffectBunch smoke;
    const Opening plan = PlanOpening(region->OutterArea, {User::Instance().PosX, User::Instance().PosY});
    // Makes the walls if they don't exist yet; otherwise the lookup in the next line could add an
    // empty entry.
    Refresh();
    const Ref<SceneObject> walls = m_walls[m_opening];
    walls->setActive(true);  // the region is already open, so its walls are shown once more
    const auto look = [](Vec3 place) {
        GameCameraController::SetTargetZoom(SeamlessManager::ZoomNear);
        GameCameraController::SetTargetPos(place, {.seconds = kFlight});
    };
    look(OnGround(plan.wall));
    co_await seconds(2);
    for (Animator* const animator : walls->getAll<Animator>()) animator->play("open");
    for (const auto& [place, direction] : plan.smoke) {
        // Turns the direction by a right angle on the ground: along x, (1, 0, 0), the smoke looks
        // to (0, 0, 1).
        const Quat alongWall = lookRotation(Vec3(-direction.z, 0, direction.x));  // the smoke's right is along the wall
        smoke.Add(EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_UNLOCK_REGION_WALL_SMOKE, nullptr,
                                            {.position = OnGround(place), .rotation = alongWall}));
    }
    co_await seconds(6);
    const auto city = ClosestCity(region->OutterArea, plan.wall);
    if (city) look(SeamlessManager::CameraFocus(city->MyObjID, OnGround(city->Cell())));
    co_await seconds(2);
    // The region may have no city, or the city no view at this moment; the effect is then left out
    // and the scene goes on.
    if (WOViewField* const view = city ? WFieldObjContainer::FindFieldObject(city->MyObjID) : nullptr) {
        EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_UNLOCK_REGION_CITY_OPEN, view->Center);
    }
    co_await seconds(2);
    const auto* const row =
        FIELD_CASE_FIELD_LOCK_REGION_INFO::GetTABLE(static_cast<std::int64_t>(region->MyObjID.KIND()));
    if (row) ToastMessage::Show(Util::Text(row->TextMsg), ToastMessage::TOAST_LOCKREGION_OPEN);
    // Switched off directly, because Refresh keeps these walls on as long as m_showing still holds
    // this routine.
    walls->setActive(false);
}

// The region that opens next

std::optional<FieldCell> LockRegionController::CloseUnlockRegionPosition() {
    const auto region = Field::LockRegionManager().GetMinmumRemainTime_UnLockRegionData();
    if (!region) return {};
    const Vec3 ground = GameCameraController::CamGroundPosition();
    FieldCell place{static_cast<int>(std::ceil(ground.x)), static_cast<int>(std::ceil(ground.z))};
    const FieldCell low = region->OutterArea.first, high = LastOf(region->OutterArea);
    const auto nearer = [](int a, int b, int to) { return std::abs(a - to) < std::abs(b - to) ? a : b; };
    const FieldCell edge{nearer(low.x, high.x, place.x), nearer(low.y, high.y, place.y)};
    // Moves only the coordinate with the shorter way. For an area from (100, 100) to (199, 199), a
    // view at (80, 150) is 20 cells from x = 100 and 49 from y = 199, so it goes to (100, 150).
    const bool isBesideX = std::abs(edge.x - place.x) < std::abs(edge.y - place.y);
    (isBesideX ? place.x : place.y) = isBesideX ? edge.x : edge.y;
    // Moving one coordinate isn't enough when the view lies off a corner: (80, 50) becomes (100,
    // 50), which is outside of that area, so the corner (100, 100) is returned.
    return region->IsInside(place) ? place : edge;
}
void LockRegionController::MoveToCloseUnlockRegion() {
    // Outside of the field, or when no region is left to open, the camera stays where it is.
    const auto place = s_instance ? CloseUnlockRegionPosition() : std::nullopt;
    if (place) GameCameraController::SetTargetPos(OnGround(*place));
}

}  // namespace game
