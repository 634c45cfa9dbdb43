/*
 * Keeps the amounts of the player's resources and tells listeners by how much each one changed in
 * a batch. CreateDispatchEvent notes the old amounts before the changes, the two process hooks
 * describe the single change, and AllowDispatchEvent turns the notes into differences afterwards.
 * That arithmetic needs this order, and one run of each per event. Besides that, the container
 * remembers when each buff counter last came, so that a count from an earlier day can be
 * recognised.
 */
#include "model/player/ResourcePointContainer.h"

#include "core/EnumNames.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/TimeCheck.h"
#include "data/rows/ResourcePoint.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ASSET.h"

namespace game {
template class TDefaultObjContainer<ResourcePointContainer, std::uint64_t, ResourcePointObj,
                                    DATA_BASE_INFO_RESOURCEPOINT>;

// Clamps the result, since a server may send any number.
static std::int64_t Difference(std::int64_t now, std::int64_t before) {
    std::int64_t change = 0;
    // The builtin returns true when the exact result doesn't fit. Then the order of the operands
    // tells which end was passed: INT64_MAX minus -1 gives INT64_MAX.
    if (__builtin_sub_overflow(now, before, &change)) change = now < before ? INT64_MIN : INT64_MAX;
    return change;
}

void ResourcePointObj::SetData(const proto::INFO_ASSET& record) {
    Take(Count, record.Value());
    Take(CurBeginTime, record.CurrBeginTime());
    Take(CurEndTime, record.CurrEndTime());
    Take(CurGroupID, record.CurrGroupID());
    Take(CurKind, record.CurrKIND());
    Take(CurActivated, record.CurrActivated());
    Take(CurUnlocked, record.CurrUnlocked());
}

ResourcePointContainer::ResourcePointContainer() {
    // Entries are added only here; OnPostProcessData just renews them. Starting at the current
    // time means that no counter is of an earlier day until the day changes.
    for (const auto group : EnumValues<EnumItemBuffGroup>()) {
        const EnumResourcePoint counted = Util::ConvertToResourcePoint(group);
        if (counted != EnumResourcePoint::NonePoint) m_toldBuffPoint.emplace(counted, RealTimer::UtcNow());
    }
}

// Builds the same key as the overload that takes a type, which is how GetData(type) finds what the
// server sent.
std::uint64_t ResourcePointContainer::ExportObjID(const proto::INFO_ASSET& record) {
    return ObjID::MakeContentID(EnumCategory::Resource, record.KIND());
}

std::int64_t ResourcePointContainer::GetAmount(EnumResourcePoint type) const {
    const Ptr<const ResourcePointObj> resource = GetData(type);
    return resource ? resource->Count : 0;
}
bool ResourcePointContainer::IsEnough(EnumResourcePoint type, std::int64_t needAmount) const {
    // An amount of 0 is enough even for a resource that isn't held, since GetAmount gives 0 for
    // it.
    return needAmount >= 0 && GetAmount(type) >= needAmount;
}
std::int64_t ResourcePointContainer::GetCurBeginTime(EnumResourcePoint type) const {
    const Ptr<const ResourcePointObj> resource = GetData(type);
    return resource ? resource->CurBeginTime : 0;
}
std::int64_t ResourcePointContainer::GetCurEndTime(EnumResourcePoint type) const {
    const Ptr<const ResourcePointObj> resource = GetData(type);
    return resource ? resource->CurEndTime : 0;
}
bool ResourcePointContainer::GetPointRewardActivate(EnumResourcePoint type) const {
    const Ptr<const ResourcePointObj> resource = GetData(type);
    return resource && resource->CurActivated;
}
void ResourcePointContainer::ResetEventPoint(EnumResourcePoint type) {
    RemoveData(ExportObjID(type));
}

std::optional<DATA_BASE_INFO_RESOURCEPOINT> ResourcePointContainer::CreateDispatchEvent() {
    DATA_BASE_INFO_RESOURCEPOINT event;
    // Stores the old amounts negated: 500 food becomes -500. If the resource is removed in the
    // batch, AllowDispatchEvent doesn't meet it and -500 is already the right difference.
    for (const auto& [id, resource] : Repository())
        event.m_diffamount[resource->Kind()] = Difference(0, resource->Count);
    return event;
}
void ResourcePointContainer::OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_RESOURCEPOINT* event) {
    if (!event) return;
    // Has to look before the change is applied, as it reads the old state from the container
    // itself.
    const Ptr<const ResourcePointObj> known = GetData(id);
    event->m_TargetPrev = {id, known != nullptr, known && known->CurUnlocked};
}
void ResourcePointContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                               const Ptr<ResourcePointObj>& resource,
                                               DATA_BASE_INFO_RESOURCEPOINT* event) {
    // Leaves before resource is touched. On the other results, a removal included, resource is
    // dereferenced and must not be null.
    if (result == eObjContainerProcess::PostFailed) return;
    if (event) event->m_TargetCurr = {id, result != eObjContainerProcess::PostRemoved, resource->CurUnlocked};
    const EnumResourcePoint kind = resource->Kind();
    const auto told = m_toldBuffPoint.find(kind);
    if (told != m_toldBuffPoint.end()) told->second = RealTimer::UtcNow();
}
bool ResourcePointContainer::IsOfEarlierDay(EnumResourcePoint buffItems) const {
    const auto told = m_toldBuffPoint.find(buffItems);
    return told != m_toldBuffPoint.end() && !Util::IsToday(told->second);
}
bool ResourcePointContainer::AllowDispatchEvent(DATA_BASE_INFO_RESOURCEPOINT& event) {
    for (const auto& [id, resource] : Repository()) {
        std::int64_t& change = event.m_diffamount[resource->Kind()];
        // The inner call gets the old amount back from its negated form: -500 becomes 500, and
        // with 300 left the change is -200. A resource that is new in this batch has no entry yet,
        // so it starts at 0 and its whole amount counts as the change.
        change = Difference(resource->Count, Difference(0, change));
    }
    return true;
}

}  // namespace game
