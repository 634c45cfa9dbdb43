// The closed parts of the field map: areas that stay locked until a certain time, and a growing frame along the map's
// edges. Only regions of the server that the player is on count.
#pragma once
#include <cstdint>
#include <vector>

#include "core/FieldCell.h"
#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "data/tables/COMMON_FIELD_LOCK_REGION_INFO.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_FIELD_LOCK_REGION;
}

struct LimitRegionBase {
    explicit LimitRegionBase(const ObjID& id) : MyObjID(id) {}
    virtual ~LimitRegionBase() = default;
    virtual void SetData(const proto::INFO_FIELD_LOCK_REGION& record);
    virtual bool IsActive() const = 0;
    virtual std::vector<CellRect> Areas() const = 0;
    bool IsInside(FieldCell cell) const;         // in one of its areas
    bool IsInside(const CellRect& rect) const;   // the whole rectangle
    bool IsOverLap(const CellRect& rect) const;  // any cell of the rectangle

    const ObjID MyObjID;
    std::int32_t ServerID = 0;
    std::int32_t MapLength = 0;  // cells along each side of its map
};

struct LockRegionObj final : LimitRegionBase {
    using LimitRegionBase::LimitRegionBase;
    void SetData(const proto::INFO_FIELD_LOCK_REGION& record) override;
    bool IsActive() const override { return CalcLockRegionStatus() < EnumLockRegionStatus::DeActived; }
    std::vector<CellRect> Areas() const override { return {OutterArea}; }
    std::vector<CellRect> BorderAreas() const;  // strips along its sides
    EnumLockRegionStatus CalcLockRegionStatus() const;
    DateTime EndDateTime() const { return Util::ConvertUTCSecondsToDateTime(EndTime); }
    TimeSpan DiffFromNowTIme() const;  // negative once it is open

    std::int64_t EndTime = 0;  // seconds since 1970
    CellRect OutterArea;
};

struct EdgeLimitRegionObj final : LimitRegionBase {
    using LimitRegionBase::LimitRegionBase;
    void SetData(const proto::INFO_FIELD_LOCK_REGION& record) override;
    bool IsActive() const override { return true; }
    std::vector<CellRect> Areas() const override { return AreasOf(CurrSize()); }
    std::vector<CellRect> NextAreas() const { return AreasOf(NextSize()); }
    int CurrSize() const { return SizeAfter(Steps()); }  // width of the frame in cells
    int NextSize() const { return SizeAfter(Steps() + 1); }
    bool IsMaximum() const { return CurrSize() == SizeMAX; }
    TimeSpan CalcRemainTime() const;  // until the frame grows again

    std::int64_t BeginTime = 0;  // seconds since 1970
    std::int32_t SizeMIN = 0, SizeMAX = 0, SizePerDuration = 0;
    std::int64_t DurationTime = 0;  // minutes

private:
    std::int64_t Steps() const;
    std::int64_t StepSeconds() const;
    int SizeAfter(std::int64_t steps) const;
    std::vector<CellRect> AreasOf(int size) const;
};

struct DATA_BASE_INFO_LOCK_REGION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_LOCK_REGION;
    void Add(const ObjID& id, bool removed) { dicChanged[id] = removed; }

    HashMap<ObjID, bool> dicChanged;  // true: removed
};

class LockRegionManager final
    : public TBaseObjContainer<LockRegionManager, LimitRegionBase, DATA_BASE_INFO_LOCK_REGION> {
public:
    using Region = Ptr<const LimitRegionBase>;

    static ObjID ExportObjID(const proto::INFO_FIELD_LOCK_REGION& record);  // empty: the record isn't a region
    static Ptr<LimitRegionBase> CreateBaseObj(const ObjID& id, const proto::INFO_FIELD_LOCK_REGION& record);

    std::vector<Region> OfMyServer() const;
    template <class T>
    Ptr<const T> GetDataByKIND(std::uint64_t kind) const {  // or null
        for (const Region& region : OfMyServer()) {
            auto found = std::dynamic_pointer_cast<const T>(region);
            if (found && found->MyObjID.KIND() == kind) return found;
        }
        return nullptr;
    }
    Ptr<const LockRegionObj> GetMinmumRemainTime_UnLockRegionData() const;  // the next to open; null: all are open
    Ptr<const EdgeLimitRegionObj> GetEdgeLimitRegion() const;               // or null

    // These check only the regions that are still closed.
    bool IsInside(FieldCell cell) const;
    bool IsInside(const CellRect& rect) const;
    bool IsOverLap(const CellRect& rect) const;
    bool IsOverLapBorder(const CellRect& rect) const;
};

// Table rows of the regions on the server that the player is on. World wars have no frame along the edges.
namespace FIELD_CASE_FIELD_LOCK_REGION_INFO {
const COMMON_FIELD_LOCK_REGION_INFO::tagTABLE* GetTABLE(std::int64_t kind);  // null without such a row
const COMMON_FIELD_LOCK_REGION_INFO::tagEDGELIMIT* GetEDGELIMIT(std::int64_t kind);
std::vector<const COMMON_FIELD_LOCK_REGION_INFO::tagTABLE*> GetTABLE();
std::vector<const COMMON_FIELD_LOCK_REGION_INFO::tagEDGELIMIT*> GetEDGELIMIT();
}  // namespace FIELD_CASE_FIELD_LOCK_REGION_INFO

}  // namespace game
