// A square sector of the field map, as client and server name it: by column and row at a level of detail. The size of
// the sectors comes from a table.
//     for (const FieldSector sector : FieldSector::Of({x, y}, EnumLODType::LOD_1).Around()) ...
#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "core/Enums.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game {

struct FieldSector {
    std::uint64_t ID = ~std::uint64_t();  // no sector; otherwise column, row and level, packed like a content id

    constexpr FieldSector() = default;
    constexpr explicit FieldSector(std::uint64_t id) : ID(id) {}
    constexpr FieldSector(int x, int y, EnumLODType lod) : ID(ObjID::MakeContentID(0, Digits(x), Digits(y), lod)) {}

    static int Volume(EnumLODType lod);                      // cells along each side; 0 without a table row
    static FieldSector Of(FieldCell cell, EnumLODType lod);  // no sector for a cell off the map
    static FieldSector Of(FieldCell cell);                   // of the default size, which counts as LOD_1

    constexpr int Sx() const { return static_cast<int>(ObjID::GetSx(ID)); }
    constexpr int Sy() const { return static_cast<int>(ObjID::GetSy(ID)); }
    constexpr EnumLODType Lod() const { return static_cast<EnumLODType>(ObjID::GetSz(ID)); }
    bool IsValid() const;  // lies on the map
    CellRect Cells(int margin = 0) const;
    std::vector<FieldSector> Around() const;  // itself, then its neighbours on the map clockwise from the upper left

    bool operator==(const FieldSector&) const = default;

private:
    static constexpr std::uint32_t Digits(int place) { return static_cast<std::uint32_t>(place); }
};

// Whether the server reports such an object at this level of detail.
bool IsObjectFromServer(EnumLODType lod, const ObjID& id);

}  // namespace game

template <>
struct std::hash<game::FieldSector> {
    std::size_t operator()(game::FieldSector sector) const { return sector.ID; }
};
