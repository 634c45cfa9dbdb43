// The scene of the map tool for world wars: its root component, and the objects that are placed by hand on the map.
#pragma once
#include "core/FieldCell.h"
#include "core/containers/HashMap.h"
#include "debug/WorldWarMap.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

class IWWMapViewObject : public Component {
public:
    Setting<std::int64_t> KIND{"KIND"};
    Setting<std::string> Comment{"Comment"};

    virtual ObjID ID() const = 0;
    virtual CellRect Ground() const = 0;          // cells that the object covers
    virtual CellRect Area() const { return {}; }  // cells that it claims

protected:
    CellRect GroundOf(int volume) const;
    template <class Row>
    void Take(const Row& row) {
        KIND = row.KIND;
        Comment = std::string(row.Comment);
    }
};

class WWMapGuildHQ final : public IWWMapViewObject {
public:
    void Load(const WorldWarMap::Table::tagHQPOSITION& row) { Take(row); }
    ObjID ID() const override { return ObjID(EnumCategory::GuildBuilding, KIND.value); }
    CellRect Ground() const override { return GroundOf(4); }
    CellRect Area() const override;
};

class WWMapLockRegion final : public IWWMapViewObject {  // its scene object's scale is its size in cells
public:
    Setting<int> Group{"Group"}, EffectOn{"EffectOn"};
    Setting<std::string> TextChat{"TextChat"}, TextMsg{"TextMsg"};

    void Load(const WorldWarMap::Table::tagLOCKREGION& row);
    ObjID ID() const override { return ObjID(EnumCategory::LockRegion, KIND.value); }
    CellRect Ground() const override;
    CellRect Area() const override;
};

class WWMapMine final : public IWWMapViewObject {
public:
    Setting<std::int64_t> MineKIND{"MineKIND"}, BuffKIND{"BuffKIND"};

    void Load(const WorldWarMap::Table::tagMINEPOSITION& row);
    ObjID ID() const override { return ObjID(EnumCategory::Mine, KIND.value); }
    CellRect Ground() const override { return GroundOf(2); }
};

// The rectangle between two corners. A "real" rectangle also contains the last row and column of cells.
CellRect MakeCellRect(FieldCell from, FieldCell to);
CellRect MakeRealRect(FieldCell from, FieldCell to);
CellRect ConvertRealRectToCellRect(const CellRect& real);
CellRect ConvertCellRectToRealRect(const CellRect& cells);

class WWMapEditorMain final : public Component {
public:
    WorldWarMap Map;
    HashMap<FieldCell, bool> ConstCells;        // true: nothing may stand there
    HashMap<FieldCell, int> UseCells;           // how many placed objects cover each cell
    HashMap<std::uint64_t, CellRect> UseAreas;  // areas that the placed objects claim, by content id

    int GetUseCellCount(FieldCell cell) const;
    bool IsCollision(const IWWMapViewObject& placed) const;      // it shares a cell with another, or leaves the map
    bool IsCollisionArea(const IWWMapViewObject& placed) const;  // its area overlaps another one's
};

}  // namespace game
