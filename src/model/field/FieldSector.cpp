/*
 * Converts between cells of the map and square sectors, whose side depends on the level of detail.
 * `SectorOf` divides a cell's place by that side, and `Cells` multiplies it back into a rectangle.
 * `Cells` and `Around` rely on `IsValid` and give nothing for a sector off the map.
 */
#include "model/field/FieldSector.h"

#include "core/content/GuildBuildingKind.h"
#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"

namespace game {

int FieldSector::Volume(EnumLODType lod) {
    const auto* const row = COMMON_FIELD_SECTOR_INFO::Instance().GetLODTABLE(static_cast<std::int64_t>(lod));
    return row ? row->SectorVolume : 0;
}

static FieldSector SectorOf(FieldCell cell, int volume, EnumLODType lod) {
    // Without a table row the volume is 0, which must not reach the division. With a volume of 10,
    // cell (25, 7) falls into sector (2, 0).
    if (!cell.IsOnMap() || volume <= 0) return {};
    return {cell.x / volume, cell.y / volume, lod};
}
FieldSector FieldSector::Of(FieldCell cell, EnumLODType lod) {
    return SectorOf(cell, Volume(lod), lod);
}
FieldSector FieldSector::Of(FieldCell cell) {
    return SectorOf(cell, COMMON_FIELD_SECTOR_INFO::DEFAULT_SECTOR_VOLUME, EnumLODType::LOD_1);
}

bool FieldSector::IsValid() const {
    const int volume = Volume(Lod());
    // Only the sector's first cell must be on the map, so one that the far edge cuts still counts.
    // With sides of 30 on a map of 100, column 3 starts at 90 and is valid; column 4 starts at 120
    // and isn't.
    return volume > 0 && Sx() * volume < FieldCell::kMapSize && Sy() * volume < FieldCell::kMapSize;
}

CellRect FieldSector::Cells(int margin) const {
    if (!IsValid()) return {};
    const int volume = Volume(Lod());
    // Clipping comes last, since the margin can reach over the edge too.
    return CellRect{{Sx() * volume, Sy() * volume}, volume, volume}.Grown(margin).Clipped();
}

std::vector<FieldSector> FieldSector::Around() const {
    static constexpr FieldCell kSteps[] = {{0, 0},  {-1, 1}, {0, 1},   {1, 1}, {1, 0},
                                           {1, -1}, {0, -1}, {-1, -1}, {-1, 0}};
    std::vector<FieldSector> around;
    for (const FieldCell step : kSteps) {
        const FieldSector sector(Sx() + step.x, Sy() + step.y, Lod());
        if (IsValid() && sector.IsValid()) around.push_back(sector);
    }
    return around;
}

bool IsObjectFromServer(EnumLODType lod, const ObjID& id) {
    if (lod == EnumLODType::LOD_1) return true;
    if (lod != EnumLODType::LOD_2 && lod != EnumLODType::LOD_3) return false;
    const EnumCategory category = id.Category();
    // Mines drop out at LOD_3, and guild buildings count at both levels only if their kind has a
    // region.
    return category == EnumCategory::City || (category == EnumCategory::Mine && lod == EnumLODType::LOD_2) ||
           (category == EnumCategory::GuildBuilding && Util::HasRegion(static_cast<EnumGuildBuildingKind>(id.KIND())));
}

}  // namespace game
