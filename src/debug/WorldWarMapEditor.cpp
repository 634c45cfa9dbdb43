/*
 * Works out which cells placed objects cover and claim, and tests them for collisions. Load copies
 * a row's settings into a component, while Ground and Area read the scene object's transform, so
 * that must be set separately. The tests only look into ConstCells, UseCells and UseAreas, which
 * must be brought up to date after an object is placed or moved and before a test.
 */
#include "debug/WorldWarMapEditor.h"

#include <algorithm>
#include <cmath>

#include "engine/Named.h"

namespace game {

// The position marks the first cell, not the middle, and the scene's z becomes the map's y. At x
// 10.7, a volume of 4 covers the cells 10 to 13.
CellRect IWWMapViewObject::GroundOf(int volume) const {
    const Vec3 at = object().localPosition;
    return {{static_cast<int>(at.x), static_cast<int>(at.z)}, volume, volume};
}

CellRect WWMapGuildHQ::Area() const {
    constexpr int kReach = 110, kSide = 223;
    const FieldCell first = Ground().first;
    // With the ground at x 500 to 503, the area starts at 390 and is 223 wide.
    return {{first.x - kReach, first.y - kReach}, kSide, kSide};
}

// The row's corners aren't applied here. The texts are copied, so the component doesn't depend on
// the row's lifetime.
void WWMapLockRegion::Load(const WorldWarMap::Table::tagLOCKREGION& row) {
    Take(row);
    Group = row.Group, EffectOn = row.EffectOn;
    TextChat = std::string(row.TextChat), TextMsg = std::string(row.TextMsg);
}
CellRect WWMapLockRegion::Ground() const {
    const Vec3 size = abs(Vec3(object().localScale));
    return {Area().first, static_cast<int>(size.x), static_cast<int>(size.z)};
}
CellRect WWMapLockRegion::Area() const {
    // Here the position is the middle: at x 100 with a scale of 20, the area runs from 90 to 110.
    // abs keeps the size positive when the scale is negative.
    const Vec3 at = object().localPosition, half = abs(Vec3(object().localScale)) * 0.5f;
    return MakeCellRect({static_cast<int>(at.x - half.x), static_cast<int>(at.z - half.z)},
                        {static_cast<int>(at.x + half.x), static_cast<int>(at.z + half.z)});
}

void WWMapMine::Load(const WorldWarMap::Table::tagMINEPOSITION& row) {
    Take(row);
    MineKIND = static_cast<std::int64_t>(row.MineID.KIND());
    // Takes the first buff of the list; the check is needed because an empty list has no element
    // 0.
    if (!row.Buff.empty()) BuffKIND = static_cast<std::int64_t>(row.Buff[0].KIND());
}

CellRect MakeCellRect(FieldCell from, FieldCell to) {
    return {from, std::abs(to.x - from.x), std::abs(to.y - from.y)};
}
CellRect MakeRealRect(FieldCell from, FieldCell to) {
    return ConvertCellRectToRealRect(MakeCellRect(from, to));
}
CellRect ConvertRealRectToCellRect(const CellRect& real) {
    return {real.first, real.width - 1, real.height - 1};
}
// Corners at 90 and 110 are 20 apart but touch 21 columns, hence the 1 that is added here and
// taken off again in ConvertRealRectToCellRect.
CellRect ConvertCellRectToRealRect(const CellRect& cells) {
    return {cells.first, cells.width + 1, cells.height + 1};
}

int WWMapEditorMain::GetUseCellCount(FieldCell cell) const {
    const auto used = UseCells.find(cell);
    const auto fixed = ConstCells.find(cell);
    // A fixed cell counts as one more use. An entry in ConstCells that is false counts as none.
    return (used == UseCells.end() ? 0 : used->second) + (fixed != ConstCells.end() && fixed->second);
}
bool WWMapEditorMain::IsCollision(const IWWMapViewObject& placed) const {
    const CellRect ground = placed.Ground();
    if (ground.Clipped() != ground) return true;
    for (int y = 0; y < ground.height; ++y) {
        for (int x = 0; x < ground.width; ++x) {
            // The placed object must already be counted in UseCells, so its own cells have at
            // least 1. A second object or a fixed cell makes it 2.
            if (GetUseCellCount({ground.first.x + x, ground.first.y + y}) > 1) return true;
        }
    }
    return false;
}
bool WWMapEditorMain::IsCollisionArea(const IWWMapViewObject& placed) const {
    // Compares the stored areas, not placed.Area(). The object's own entry is left out by its id,
    // as it would overlap itself; without an entry there is no collision.
    const auto own = UseAreas.find(placed.ID().ContentID());
    return own != UseAreas.end() && std::ranges::any_of(UseAreas, [&](const auto& other) {
               return other.first != own->first && other.second.Overlaps(own->second);
           });
}

static const Named<WWMapEditorMain> s_main;
static const Named<WWMapGuildHQ> s_headquarters;
static const Named<WWMapLockRegion> s_region;
static const Named<WWMapMine> s_mine;

}  // namespace game
