/*
 * Works out the borders of square regions around the middle of the map, and moves fixtures that
 * overlap one under another parent. The two Execute methods choose the fixtures and leave the test
 * and the move to Clean. The strips are calculated anew for every fixture, so changed settings
 * count at once.
 */
#include "debug/LockRegionCleaner.h"

#include <algorithm>

#include "engine/Named.h"
#include "model/field/LockRegionManager.h"
#include "world/field/FieldFixture.h"

namespace game {

// All regions have the middle of the map as their centre, so each lies around the next smaller one.
std::vector<CellRect> FieldMapEditorLockRegionCleaner::BorderAreas() const {
    std::vector<CellRect> borders;
    for (const int size : AreaSizes.value) {
        // Also keeps the division below from dividing by zero.
        if (size < 1 || MapLength < 1 || UnitSize < 1) continue;
        // With MapLength 1200 and UnitSize 120, a unit is 10 cells. Size 50 gives a width of 500
        // and a first cell of 349, the outer area being 502 wide. Size 120 counts as 119, so its
        // outer area runs from cell 4 to 1195 and stays on the map.
        const int width = MapLength / UnitSize * (size >= UnitSize ? size - 1 : size);
        const int first = MapLength / 2 - width / 2 - 1;
        LockRegionObj region{ObjID()};
        region.OutterArea = {{first, first}, width + 2, width + 2};
        for (const CellRect& strip : region.BorderAreas()) borders.push_back(strip);
    }
    return borders;
}
bool FieldMapEditorLockRegionCleaner::IsInLockRegion(Vec3 place, int size) const {
    // The place is the fixture's centre, and the extra 1 adds half a cell on each side: size 1 at
    // x = 10 covers 9 to 11.
    const float side = static_cast<float>(size + 1), left = place.x - side / 2, bottom = place.z - side / 2;
    const auto overlaps = [](float first, float length, int from, int cells) {
        // Both comparisons are strict, so a fixture that merely touches a strip doesn't overlap
        // it.
        return first < static_cast<float>(from + cells) && static_cast<float>(from) < first + length;
    };
    return std::ranges::any_of(BorderAreas(), [&](const CellRect& strip) {
        // The y of a cell is the z of the scene.
        return overlaps(left, side, strip.first.x, strip.width) && overlaps(bottom, side, strip.first.y, strip.height);
    });
}

static void Clean(const FieldMapEditorLockRegionCleaner& cleaner, const FieldFixture& fixture) {
    if (cleaner.IsInLockRegion(fixture.object().position(), fixture.xSize)) {
        // The fixture isn't deleted, and Keep::World leaves it where it stands.
        fixture.object().setParent(cleaner.removeTargetParent.get(), Keep::World);
    }
}
void FieldMapEditorLockRegionCleaner::ExecuteCleanUp() {
    if (!removeTargetParent) return;
    for (const auto& parent : listParents) {
        if (!parent) continue;
        for (const FieldFixture* const fixture : parent->getAll<FieldFixture>()) Clean(*this, *fixture);
    }
}
void FieldMapEditorLockRegionCleaner::ExecuteCleanUpOneTarget() {
    // An empty link, or an object without a FieldFixture, means that nothing happens.
    const auto* const fixture = oneTarget ? oneTarget->get<FieldFixture>() : nullptr;
    if (removeTargetParent && fixture) Clean(*this, *fixture);
}

static const Named<FieldMapEditorLockRegionCleaner> s_named;

}  // namespace game
