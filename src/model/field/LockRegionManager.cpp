/*
 * Keeps the closed regions of the map as objects made from server records and tells whether a cell
 * or rectangle touches them. For a record, ExportObjID decides whether it is a region,
 * CreateBaseObj picks the type, and SetData reads the shape and times from the JSON in its
 * Properties. Both types give their shape as rectangles through Areas(), on which the tests of the
 * base type and the manager's queries rest. Whether a region is active and how wide the frame is
 * follow from the real clock at each call, so no timer has to update them.
 */
#include "model/field/LockRegionManager.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "core/text/JsonRecord.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_WORLD_WAR_FIELD_INFO.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_FIELD.h"

namespace game {
// The container's member bodies are in the .inl, so they are instantiated here for files that
// include only the header.
template class TDefaultObjContainer<LockRegionManager, ObjID, LimitRegionBase, DATA_BASE_INFO_LOCK_REGION>;

struct LockRegionProperty {
    std::int32_t Left = 0, Bottom = 0, Right = 0, Top = 0;  // inclusive
    std::int64_t EndTime = 0;
    JSON_RECORD(Left, Bottom, Right, Top, EndTime)
};
struct EdgeLimitRegionProperty {
    std::int64_t BeginTime = 0;
    std::int32_t MinValue = 0, MaxValue = 0, Step = 0;
    std::int64_t Duration = 0;
    JSON_RECORD(BeginTime, MinValue, MaxValue, Step, Duration)
};

static bool AnyOverlaps(const std::vector<CellRect>& areas, const CellRect& rect) {
    return std::ranges::any_of(areas, [&](const CellRect& area) { return area.Overlaps(rect); });
}

void LimitRegionBase::SetData(const proto::INFO_FIELD_LOCK_REGION& record) {
    ServerID = record.ServerID();
    MapLength = record.MapLength();
}
bool LimitRegionBase::IsInside(FieldCell cell) const {
    return std::ranges::any_of(Areas(), [&](const CellRect& area) { return area.Holds(cell); });
}
bool LimitRegionBase::IsInside(const CellRect& rect) const {
    // The rectangle has to fit into a single area: its shared part with that area must be the
    // rectangle itself. One that is spread over two areas doesn't count as inside.
    return std::ranges::any_of(Areas(), [&](const CellRect& area) { return area.Shared(rect) == rect; });
}
bool LimitRegionBase::IsOverLap(const CellRect& rect) const {
    return AnyOverlaps(Areas(), rect);
}

// Locked areas

void LockRegionObj::SetData(const proto::INFO_FIELD_LOCK_REGION& record) {
    LimitRegionBase::SetData(record);
    const auto region = Util::JsonToObject<LockRegionProperty>(Taken<std::string>(record.Properties()));
    // Properties that can't be read leave the earlier values alone. In a new object EndTime is
    // then still 0, which is long past, so the region isn't active.
    if (!region) return;
    EndTime = region->EndTime;
    // EndTime is taken over before this return, so a later record can move the end while the area
    // stays as first received.
    if (!OutterArea.IsEmpty()) return;  // the area never changes
    // Both corners are inclusive, hence the + 1: Left 10 and Right 19 make a width of 10.
    OutterArea = {{region->Left, region->Bottom}, region->Right - region->Left + 1, region->Top - region->Bottom + 1};
}
std::vector<CellRect> LockRegionObj::BorderAreas() const {
    const auto [x, y] = OutterArea.first;
    const int right = x + OutterArea.width - 1, top = y + OutterArea.height - 1, length = OutterArea.width - 2;
    // Four strips, two cells thick, run around the area without overlapping. For 10 by 10 cells at
    // (0, 0) the length is 8: the bottom strip covers x 2 to 9, the right one y 2 to 9, the top
    // one x 0 to 7 and the left one y 0 to 7. All lengths come from the width, so this counts on a
    // square area.
    return {{{x + 2, y}, length, 2}, {{right - 1, y + 2}, 2, length}, {{x, top - 1}, length, 2}, {{x, y}, 2, length}};
}
TimeSpan LockRegionObj::DiffFromNowTIme() const {
    return EndDateTime() - RealTimer::UtcNow();
}
EnumLockRegionStatus LockRegionObj::CalcLockRegionStatus() const {
    using enum EnumLockRegionStatus;
    // The clock is read once, so all limits are compared with the same value. The limits are
    // strict: 45 minutes give Active_Remain_2, and so does exactly one hour. IsActive compares
    // with `<`, so DeActived has to stay behind the active values in the enum.
    const TimeSpan left = DiffFromNowTIme();
    if (left > 1h) return Active_Remain_1;
    if (left > 30min) return Active_Remain_2;
    if (left > 10min) return Active_Remain_3;
    if (left > 1min) return Active_Remain_4;
    return left > 0ms ? Active_Remain_5 : DeActived;
}

// The map's edge

void EdgeLimitRegionObj::SetData(const proto::INFO_FIELD_LOCK_REGION& record) {
    LimitRegionBase::SetData(record);
    const auto region = Util::JsonToObject<EdgeLimitRegionProperty>(Taken<std::string>(record.Properties()));
    if (!region) return;
    BeginTime = region->BeginTime;
    SizeMIN = region->MinValue, SizeMAX = region->MaxValue, SizePerDuration = region->Step;
    DurationTime = region->Duration;
}
std::int64_t EdgeLimitRegionObj::StepSeconds() const {
    // DurationTime is in minutes. The minimum of one keeps Steps from dividing by zero when the
    // duration is missing or 0.
    return std::max<std::int64_t>(DurationTime, 1) * 60;
}
std::int64_t EdgeLimitRegionObj::Steps() const {
    const TimeSpan elapsed = RealTimer::UtcNow() - Util::ConvertUTCSecondsToDateTime(BeginTime);
    // Only full steps count: with a duration of 60 minutes, 9000 seconds after BeginTime give 9000
    // / 3600 = 2. Before BeginTime the result is 0 or negative.
    return elapsed / std::chrono::seconds(1) / StepSeconds();
}
int EdgeLimitRegionObj::SizeAfter(std::int64_t steps) const {
    // With SizeMIN 5, SizeMAX 20 and 3 cells per step, four steps give 17, and six give 23, which
    // is cut to 20. Negative steps end at SizeMIN. The sum is made in 64 bits and narrowed only
    // after it has been limited.
    const std::int64_t size = steps * SizePerDuration + SizeMIN;
    return static_cast<int>(std::min<std::int64_t>(std::max<std::int64_t>(size, SizeMIN), SizeMAX));
}
TimeSpan EdgeLimitRegionObj::CalcRemainTime() const {
    // Before BeginTime the count is raised to 0, so the first growth is due one full step after
    // BeginTime. SizeMAX plays no part here; IsMaximum tells whether the width has reached it.
    const std::int64_t next = BeginTime + (std::max<std::int64_t>(Steps(), 0) + 1) * StepSeconds();
    return Util::ConvertUTCSecondsToDateTime(next) - RealTimer::UtcNow();
}
// Four strips along the map's edges, each with one of the corners.
std::vector<CellRect> EdgeLimitRegionObj::AreasOf(int size) const {
    if (size < 1) return {};
    const int rest = MapLength - size;
    // On a map of 100 cells with a frame of 3, rest is 97: the bottom strip covers x 3 to 99, the
    // right one y 3 to 99, the top one x 0 to 96 and the left one y 0 to 96. Thus no cell is in
    // two strips.
    return {{{size, 0}, rest, size}, {{rest, size}, size, rest}, {{0, rest}, rest, size}, {{0, 0}, size, rest}};
}

// All regions

ObjID LockRegionManager::ExportObjID(const proto::INFO_FIELD_LOCK_REGION& record) {
    const ObjID id(record.GameObjID());
    const bool isRegion = id.Category() == EnumCategory::LockRegion || id.Category() == EnumCategory::EdgeLimitRegion;
    return isRegion ? id : ObjID();
}
Ptr<LimitRegionBase> LockRegionManager::CreateBaseObj(const ObjID& id, const proto::INFO_FIELD_LOCK_REGION&) {
    // Only the two categories that ExportObjID lets through are expected, so whatever isn't a
    // LockRegion becomes the edge frame.
    if (id.Category() == EnumCategory::LockRegion) return std::make_shared<LockRegionObj>(id);
    return std::make_shared<EdgeLimitRegionObj>(id);
}

std::vector<LockRegionManager::Region> LockRegionManager::OfMyServer() const {
    return FindAll([](const LimitRegionBase& region) { return region.ServerID == LocalData::ServerID; });
}
Ptr<const LockRegionObj> LockRegionManager::GetMinmumRemainTime_UnLockRegionData() const {
    Ptr<const LockRegionObj> next;
    for (const Region& region : OfMyServer()) {
        auto locked = std::dynamic_pointer_cast<const LockRegionObj>(region);
        // Regions that are already open have the earliest end times and would win without the
        // IsActive check. The cast drops the edge frame, which has no end time. On a tie the first
        // one found stays.
        if (locked && locked->IsActive() && (!next || locked->EndTime < next->EndTime)) next = std::move(locked);
    }
    return next;
}
Ptr<const EdgeLimitRegionObj> LockRegionManager::GetEdgeLimitRegion() const {
    for (const Region& region : OfMyServer()) {
        if (auto edge = std::dynamic_pointer_cast<const EdgeLimitRegionObj>(region)) return edge;
    }
    return nullptr;
}

// Shared loop of the queries below. IsActive is asked first, so a region that has opened is
// skipped before its rectangles are built.
template <class Asked>
static bool AnyActive(const LockRegionManager& regions, const Asked& asked) {
    return std::ranges::any_of(regions.OfMyServer(),
                               [&](const auto& region) { return region->IsActive() && asked(*region); });
}
bool LockRegionManager::IsInside(FieldCell cell) const {
    return AnyActive(*this, [&](const LimitRegionBase& region) { return region.IsInside(cell); });
}
bool LockRegionManager::IsInside(const CellRect& rect) const {
    return AnyActive(*this, [&](const LimitRegionBase& region) { return region.IsInside(rect); });
}
bool LockRegionManager::IsOverLap(const CellRect& rect) const {
    return AnyActive(*this, [&](const LimitRegionBase& region) { return region.IsOverLap(rect); });
}
bool LockRegionManager::IsOverLapBorder(const CellRect& rect) const {
    return AnyActive(*this, [&](const LimitRegionBase& region) {
        // Only locked areas have a border; for the edge frame the cast gives null and the answer
        // is no.
        const auto* const locked = dynamic_cast<const LockRegionObj*>(&region);
        return locked && AnyOverlaps(locked->BorderAreas(), rect);
    });
}

// Rows

using Normal = COMMON_FIELD_LOCK_REGION_INFO;

static bool IsWorldWar() {
    return RuntimeData::IsServerType(EnumGameServerType::WorldWar);
}
template <class Row, class Rows>
static std::vector<const Row*> PointersTo(const Rows& rows) {
    std::vector<const Row*> all;
    for (const Row& row : rows) all.push_back(&row);
    return all;
}
const Normal::tagTABLE* FIELD_CASE_FIELD_LOCK_REGION_INFO::GetTABLE(std::int64_t kind) {
    if (IsWorldWar()) return COMMON_WORLD_WAR_FIELD_INFO::Instance().GetLOCKREGION(kind);
    return Normal::Instance().GetTABLE(kind);
}
const Normal::tagEDGELIMIT* FIELD_CASE_FIELD_LOCK_REGION_INFO::GetEDGELIMIT(std::int64_t kind) {
    // Null can mean a world war server as well as an unknown kind, so callers have to expect it
    // for kinds that exist in the normal table.
    return IsWorldWar() ? nullptr : Normal::Instance().GetEDGELIMIT(kind);
}
std::vector<const Normal::tagTABLE*> FIELD_CASE_FIELD_LOCK_REGION_INFO::GetTABLE() {
    return IsWorldWar() ? PointersTo<Normal::tagTABLE>(COMMON_WORLD_WAR_FIELD_INFO::Instance().GetLOCKREGION())
                        : PointersTo<Normal::tagTABLE>(Normal::Instance().GetTABLE());
}
std::vector<const Normal::tagEDGELIMIT*> FIELD_CASE_FIELD_LOCK_REGION_INFO::GetEDGELIMIT() {
    if (IsWorldWar()) return {};
    return PointersTo<Normal::tagEDGELIMIT>(Normal::Instance().GetEDGELIMIT());
}

}  // namespace game
