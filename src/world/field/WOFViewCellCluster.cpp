/*
 * Lets the player choose ground for a base, an outpost or a guild building by dragging a marked
 * square over the map. Create makes the single view, or reuses the one in s_current, and Init sets
 * size, place, model, menu and camera. Each MoveTo runs Check, which judges the cells one by one
 * and has ShowCells colour them. The orders and the menu rely on this last result in m_cells, so a
 * change of place has to go through MoveTo. Remove ends the plan, be it carried out or cancelled.
 */
#include "world/field/WOFViewCellCluster.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/assets/MakeModel.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/Touch.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/GuildAreas.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "requests/Guild.h"
#include "ui/messages/MessageBox.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/field/FieldOrders.h"
#include "world/field/FieldRoot.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewGuildBuilding.h"

namespace game {

static constexpr Vec4 kWhite{1, 1, 1, 0.4f}, kRed{1, 0, 0, 1};

static void ToastText(std::string_view key) {
    PlayerMessage::Toast(std::string(Util::Text(key)));
}

// Place

void WOFViewCellCluster::Create(const Plan& plan, FieldCell place) {
    FieldRoot* const field = FieldRoot::Instance();
    if (!field) return;
    const auto& map = field->Map->FieldMapData;
    // A place outside of the map also ends a plan that is already open. A place equal to the width
    // or height still passes, as Init moves it inwards.
    if (place.x < 0 || place.y < 0 || place.x > map.MapWidth || place.y > map.MapHeight) return Remove();
    if (!s_current) {
        s_current = MakeModel(GamePath::eAssetType::FIELD, "fovc_etc_cellcluster", field->object())
                        .getOrAdd<WOFViewCellCluster>();
    }
    s_current->Init(plan, place);
}
void WOFViewCellCluster::Remove() {
    // s_current is emptied before the HUDs close and the object goes, so a further call finds
    // nothing and does no harm.
    if (const auto current = std::exchange(s_current, nullptr)) {
        current->CloseHUDs();
        destroy(current->object());
    }
}

void WOFViewCellCluster::describe(Class<WOFViewCellCluster>& c) {
    c.message<&WOFViewCellCluster::OnPress>("OnPress");
}
void WOFViewCellCluster::awake() {
    const auto check = [this](const EventIDs&) { Check(); };
    // With the lowest priority the check comes after the other listeners, so it judges the map as
    // they have left it.
    GameEventHandler::Instance().Updater().AttachListener({*this, check}, eEventPriority::Lowest,
                                                          {GameEvent::ID::UPDATE_WORLD_OBJECT_FIELD_CELL_DATA});
    Hear(this, &WOFViewCellCluster::OnRebuilt, {GameEvent::ID::FIELD_GUILD_BUILDING_REBUILD});
    // While the player drags the marked ground, the map doesn't move. Dragging the map itself cancels the plan.
    GameCameraController::OnDragProcEvent.add({*this, [this](Vec2, bool& taken) {
                                                   taken = true;
                                                   m_isPressed ? FollowFinger() : Remove();
                                               }});
}

ObjID WOFViewCellCluster::OID() const {
    // One fixed ID is enough, as only one plan is open at a time. OnPress finds its menu by it.
    return ObjID(EnumCategory::CellCluster, 2);
}
// Large ground isn't centred on its place.
CellRect WOFViewCellCluster::Ground() const {
    // The number of cells before the place on each axis is 0, 1, 1, 3 and 3 for the sizes 1 to 5.
    // With size 3 at (10, 10) the ground goes from 9 to 11, with size 4 from 7 to 10.
    const int before = m_size == 1 ? 0 : m_size % 2 ? m_size - 2 : m_size - 1;
    return {{m_place.x - before, m_place.y - before}, m_size, m_size};
}

void WOFViewCellCluster::Init(const Plan& plan, FieldCell place) {
    m_plan = plan;
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(plan.building.KIND()));
    // A plan without a building, or with one that has no row, takes 2 by 2 cells.
    m_size = !plan.building.IsEmpty() && row ? row->Size : 2;
    const auto& map = FieldRoot::Instance()->Map->FieldMapData;
    const int half = m_size / 2;
    // The size has to be known before this. On a map 100 cells wide, ground of size 2 keeps its x
    // from 1 to 99 and so covers the cells 0 to 99. MoveTo also comes before the next three calls:
    // the model is set relative to the new position, the menu reads the checked cells and the
    // camera goes to the ground.
    MoveTo({std::min(std::max(place.x, half), map.MapWidth - half),
            std::min(std::max(place.y, half), map.MapHeight - half)});
    ShowBuilding();
    OpenOrderMenu();
    MoveCamera();
}
void WOFViewCellCluster::MoveTo(FieldCell place) {
    m_place = place;
    // A single cell is centred on its middle. Larger ground has its place on a corner between
    // cells, so it needs no half.
    const float middle = m_size == 1 ? 0.5f : 0;
    object().localPosition = {static_cast<float>(place.x) + middle, 0.1f, static_cast<float>(place.y) + middle};
    auto& box = object().getOrAdd<BoxCollider>();
    // Even a single cell gets a touch box of side 2.
    const float side = static_cast<float>(std::max(m_size, 2)), aside = m_size < 3 ? 0 : 1 - side / 2;
    box.size = {side, 0.1f, side};
    box.center = {aside, 0, aside};
    object().layer = Defines::LAYER_C1;
    Check();
}

// Checks

static bool Blocks(FieldCell cell) {
    const FMCell ground = FieldRoot::Instance()->Map->FieldMapData.GetFMCell(cell);
    // An object blocks only through its view, so what has no view at the moment doesn't count
    // here.
    return WFieldObjContainer::OccupiedBy(cell) || ground.IsObstacle() || ground.IsNoDeploy();
}
void WOFViewCellCluster::Check() {
    const bool isBuilding = m_plan.type == BUILD || m_plan.type == REBUILD;
    const bool needsOwnLand = isBuilding && Util::IsRegionCheckCoverGuildBuilding(m_plan.building);
    const User& user = User::Instance();
    // The player's own base covers 2 by 2 cells. They don't stand in the way of a move, so the
    // base can also shift by a single cell.
    const CellRect base{{user.PosX, user.PosY}, 2, 2}, ground = Ground();
    const bool isAreaBlocked = isBuilding && IsAreaBlocked();
    m_cells.clear();
    for (int i = 0; i < m_size * m_size; ++i) {
        // The cells are taken row by row: with size 3, i = 5 is the cell 2 to the right and 1 up
        // from the first.
        const auto [x, y] = FieldCell{ground.first.x + i % m_size, ground.first.y + i / m_size}.Clipped();
        Cell cell{.at = {x, y}};
        cell.isMine = m_plan.type == MOVE && base.Holds(cell.at);
        cell.isOccupied = Blocks(cell.at);
        // Land of another guild forbids a building or an outpost. A base may move there, but loses
        // its shield, which costsShield records for MoveBase.
        cell.isForeign = m_plan.type != MOVE && Util::IsInEnemyGuildArea(x, y, 1, FieldArea::Complete);
        cell.costsShield = m_plan.type == MOVE && Util::IsInEnemyGuildArea(x, y, 1, FieldArea::InForce);
        cell.isOutside = needsOwnLand && !Util::IsCoverAllyGuildArea(x, y, 1, FieldArea::InForce);
        cell.isLocked = Field::LockRegionManager().IsInside(cell.at);
        const bool isBad = cell.isOccupied || cell.isForeign || cell.isOutside || cell.isLocked;
        // Being the player's own ground outweighs all faults of a single cell. A blocked area
        // concerns the building as a whole and turns all its cells red.
        cell.isRed = (isBad && !cell.isMine) || isAreaBlocked;
        m_cells.push_back(cell);
    }
    ShowCells();
}
// Land that a building claims may not reach into a closed region. The land of a headquarters may not overlap that of
// others, the land of a control tower has to overlap the guild's own.
bool WOFViewCellCluster::IsAreaBlocked() const {
    const ObjID& building = m_plan.building;
    // A building that claims no land can't be blocked by regions; its cells alone decide.
    if (!Util::IsRegionCreateObject(building)) return false;
    const int volume = Util::GetVolume(building.ContentID());
    const CellRect area = FieldArea::Around(Ground().first, volume, Util::GetRegionSize(building));
    const AreaMap& areas = Field::AreaMap();
    // Any one of the three is enough. The land of others counts in whatever state it is, the
    // guild's own only while it is in force.
    return Field::LockRegionManager().IsOverLap(area) ||
           (Util::IsRegionCheckbNotOtherOverlap(building) &&
            areas.IsOverlapAreaOther(User::GuildDBID(), area, FieldArea::Any)) ||
           (Util::IsRegionCheckOverlapGuildBuilding(building) &&
            !areas.IsOverlapArea(User::GuildDBID(), area, FieldArea::InForce));
}
bool WOFViewCellCluster::IsCellOverlap() const {
    // This includes a blocked area, as that makes the cells red, so moving and building need no
    // other test of the ground.
    return std::ranges::any_of(m_cells, &Cell::isRed);
}

// Appearance

void WOFViewCellCluster::ShowCells() {
    // The models of the cells are kept from one check to the next, and only the difference in
    // number is made or destroyed. A drag with a fixed size just moves and recolours them.
    while (m_shown.size() > m_cells.size()) {
        destroy(m_shown.back()->object());
        m_shown.pop_back();
    }
    while (m_shown.size() < m_cells.size()) {
        m_shown.emplace_back(MakeModel(GamePath::eAssetType::FIELD, "fo_etc_cell", object()).getOrAdd<Renderer>());
    }
    for (std::size_t i = 0; i < m_cells.size(); ++i) {
        const FieldCell at = m_cells[i].at;
        m_shown[i]->object().setPosition({static_cast<float>(at.x) + 0.5f, 0.1f, static_cast<float>(at.y) + 0.5f});
        m_shown[i]->properties["_Color"] = m_cells[i].isRed ? kRed : kWhite;
    }
    if (!m_outline) return;
    m_outline->ForcedColor = IsCellOverlap() ? BezierOutlineRenderer::Side::Enemy : BezierOutlineRenderer::Side::Ally;
    m_outline->RefreshLineColor();
}
void WOFViewCellCluster::ShowBuilding() {
    // Init can run again on the same view, for a new plan or the next wall, so the former model
    // and outline go first. Both pointers are cleared, as a plan without a building returns early
    // and ShowCells tests m_outline.
    if (m_building) destroy(*m_building);
    if (m_outline) destroy(m_outline->object());
    m_building = nullptr, m_outline = nullptr;
    const ObjID& building = m_plan.building;
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(building.KIND()), m_plan.level);
    if (building.IsEmpty() || !row) return;
    const CellRect ground = Ground();
    // The corner is relative to the marked ground: with size 3 at (10, 10) it is (-1, -0.1, -1).
    // The -0.1 brings the model back down to height 0.
    const Vec3 corner = Vec3(ground.first.x, 0, ground.first.y) - object().localPosition;
    m_building = MakeModel(GamePath::eAssetType::GUILD, std::string(row->AssetName) + "_ui", object());
    m_building->localPosition = corner;
    for (Renderer* const renderer : m_building->getAll<Renderer>(true)) {
        for (Material& material : renderer->materials) {
            material.shader = "Hidden/ZQ/Background/Field/ZQ_Field_Base(Generate)";
        }
    }
    if (!Util::IsRegionCreateObject(building)) return;
    // The claimed land reaches half the region's size beyond the building on each side. A region
    // of 10 around size 3 gives lines from -5 to 8, counted from the corner.
    const auto half = static_cast<float>(Util::GetRegionSize(building) / 2);
    const float end = static_cast<float>(m_size) + half;
    m_outline = (new SceneObject("outline", &object()))->add<BezierOutlineRenderer>();
    m_outline->object().localPosition = corner;
    m_outline->GenerateLines({{-half, 0, -half}, {end, 0, -half}, {end, 0, end}, {-half, 0, end}});
    // The check in MoveTo ran before this outline existed, so the colours are set once more.
    ShowCells();
}

// Touches

void WOFViewCellCluster::OnPress(bool pressed) {
    // This decides what a drag does: it moves the ground while pressed, and cancels the plan
    // otherwise. The menu is closed for the drag and opens again on release, when the cells are
    // known.
    m_isPressed = pressed;
    WorldPlates* const plates = WorldPlates::Instance();
    if (pressed) {
        if (plates && plates->IsOpenedWorldObjectMenu(OID())) plates->CloseFieldObjectMenu();
        return;
    }
    OpenOrderMenu();
    MoveCamera();
}
void WOFViewCellCluster::FollowFinger() {
    const auto hit = Util::GetPickingPos(pointerPosition(), 1u << Defines::LAYER_Ground);
    // Negative hits are sorted out before the cast, which would turn -0.5 into cell 0.
    if (!hit || hit->x < 0 || hit->z < 0) return;
    const FieldCell cell{static_cast<int>(hit->x), static_cast<int>(hit->z)};
    const auto& map = FieldRoot::Instance()->Map->FieldMapData;
    // While the finger stays within one cell nothing is checked again.
    if (cell == m_place || cell.x >= map.MapWidth || cell.y >= map.MapHeight) return;
    MoveTo({std::max(cell.x, 1), std::max(cell.y, 1)});
}
// While the marked ground is dragged near the edge of the screen, the map moves to meet it: the nearer, the faster.
void WOFViewCellCluster::fixedUpdate() {
    constexpr Rect kMiddle{0.2f, 0.2f, 0.6f, 0.6f};
    constexpr float kSpeed = 2000;
    if (activeTouches().empty()) m_isPressed = false;  // a locked move of the view has swallowed the release
    const Camera* const camera = m_isPressed ? GameCameraController::GetCamera(CameraLayerType::C1) : nullptr;
    if (!camera) return;
    const Vec3 seen = camera->worldToViewport(object().position());
    if (kMiddle.contains({seen.x, seen.y})) return;
    // The speed grows with the distance from the middle of the screen. With the ground at 0.9
    // across and steps of 0.02 seconds, the move is (0.5 - 0.9) * 2000 * 0.02 = -16; between 0.2
    // and 0.8 on both axes the map rests.
    GameCameraController::MoveCamera((Vec2(0.5f, 0.5f) - Vec2(seen.x, seen.y)) *
                                     (kSpeed * static_cast<float>(frame().fixedDelta)));
}
void WOFViewCellCluster::MoveCamera() const {
    Vec3 place = object().position();
    if (!m_plan.building.IsEmpty()) place -= Vec3(m_size, 0, m_size) * 0.5f;
    GameCameraController::SetTargetPos({place.x, 0, place.z}, {.height = HeightCorrection::CALCULATE});
}

// A base can't move into a closed region, so its menu offers nothing there.
void WOFViewCellCluster::OpenOrderMenu() {
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    const bool isBuilding = m_plan.type == BUILD || m_plan.type == REBUILD;
    // Buildings keep their menu on closed ground, too, and are refused by CanBuild when the order
    // is given. The table is asked for the plan's type plus 1, as 0 is the menu without orders.
    const bool isOffered = isBuilding || std::ranges::none_of(m_cells, &Cell::isLocked);
    const auto category = static_cast<std::int64_t>(EnumCategory::CellCluster);
    plates->OpenFieldObjectMenu(
        this, CLIENT_WORLDOBJECTORDER_INFO::Instance().GetMENUArray(category, isOffered ? m_plan.type + 1 : 0));
}

void WOFViewCellCluster::OnOrder(eWorldObjectOrder order) {
    // The cell is taken before the orders are handled, as Remove destroys this view and nothing
    // may be read from it afterwards.
    const FieldCell first = Ground().first.Clipped();
    switch (order) {
        case eWorldObjectOrder::FieldMovePlace:
        case eWorldObjectOrder::FieldMoveServerMap:
            return MoveBase();
        case eWorldObjectOrder::FieldCancel:
            return Remove();
        case eWorldObjectOrder::FieldBuild:
            if (!CanBuild()) return;
            SendHandle::SendGS_GUILD_BUILDING_CONSTRUCT_REQ(m_plan.building.KIND(), first.x, first.y);
            return Remove();
        case eWorldObjectOrder::FieldReBuild:
            if (!CanBuild()) return;
            SendHandle::SendGS_GUILD_BUILDING_REBUILD_REQ(m_plan.building, first.x, first.y);
            // The plan for a wall stays open until OnRebuilt moves it on to the next wall or ends
            // it.
            if (!WOFViewGuildBuilding::IsWall(m_plan.building)) Remove();  // after a wall comes the next one
            return;
        case eWorldObjectOrder::OutpostBuild:
            OpenOutpostPopup();
            return Remove();
        default:
            return;
    }
}

void WOFViewCellCluster::MoveBase() {
    const auto mine = Field::FieldObjectContainer().GetGlobalObjectData<FODIsleUser>(User::Instance().IsleObjID);
    // A base can't move while the player has tasks under way, so the plan ends with a message.
    if (!Field::FieldTaskContainer().GetMyData().empty()) {
        ToastText("COMMON_SYSTEM_MESSAGE_MOVE_ERROR_EXPEDITION");
        return Remove();
    }
    if (IsCellOverlap()) ToastText("COMMON_SYSTEM_MESSAGE_MOVE_ERROR_AREA");
    if (IsCellOverlap() || !mine) return Remove();
    // The cell is copied into the function, as it may run much later, from the answer to the
    // message box, and ends by removing the view.
    const auto place = [cell = Ground().first] {
        FieldOrders::MoveBase(cell);
        Remove();
    };
    if (std::ranges::none_of(m_cells, &Cell::costsShield)) return place();

    // On the land of others the base loses its shield, so the player is asked first.
    const bool isCitys = std::ranges::any_of(m_cells, [](const Cell& cell) {
        // One cell on the land of a city is enough to choose the city's text, 4 in place of 3.
        const auto owner = Util::GetOverlabEnumyID(cell.at.x, cell.at.y, 1, FieldArea::InForce);
        return Util::IsNormalCity(static_cast<std::uint64_t>(owner)) ||
               Util::IsWorldWarCity(static_cast<std::uint64_t>(owner));
    });
    const auto onAnswer = [place](const MessageBoxDefine::Feedback& answer) {
        if (answer.Yes()) place();
        // Only a clear no ends the plan. If the box closes with another result, the marked ground
        // stays.
        if (answer.result == MessageBoxDefine::RESULT_NO) Remove();
    };
    MessageBox::ShowRemoveShieldConfirm(isCitys ? 4 : 3, false, {*this, onAnswer});
}

bool WOFViewCellCluster::CanBuild() {
    constexpr double kAgain = 0.1;
    if (!IsCellOverlap()) return true;
    ToastText("GUILD_UI_STRING_21");
    // The plan isn't given up: its menu opens again after 0.1 seconds, so the player can drag the
    // ground elsewhere and try again.
    after(kAgain, [this] { OpenOrderMenu(); });
    return false;
}
void WOFViewCellCluster::OpenOutpostPopup() const {
    // Only occupied cells are refused here, with a message; OnOrder ends the plan in either case.
    const bool isTaken = std::ranges::any_of(m_cells, &Cell::isOccupied);
    if (isTaken) return ToastText("COMMON_SYSTEM_MESSAGE_MOVE_ERROR_AREA");
    FieldOrders::BuildOutpost(Ground().first);
}

// Walls are put up again one after the other.
void WOFViewCellCluster::OnRebuilt() {
    if (m_plan.type != REBUILD || !WOFViewGuildBuilding::IsWall(m_plan.building)) return;
    const ObjID next = GuildManager::FindCanRebuildBuilding(EnumGuildBuildingKind::Wall);
    const auto wall = MyGuild::GuildBuildingContainer().GetData(next);
    // The next wall starts where the last one was put, with its own level for the model. When no
    // wall is left to rebuild, there is no data and the plan ends.
    wall ? Init({REBUILD, next, wall->Level}, m_place) : Remove();
}

}  // namespace game
