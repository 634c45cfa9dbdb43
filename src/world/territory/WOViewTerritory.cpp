/*
 * Keeps the list of the home base's views and searches it. A view enters the list when it awakes
 * and leaves it when it is destroyed; the searches walk the list and ask each view for its current
 * ID. Enter and Leave switch the flag that Refresh obeys, and pass the change on to the listed
 * views.
 */
#include "world/territory/WOViewTerritory.h"

#include <algorithm>

#include "core/Enums.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

void WOViewTerritory::awake() {
    WTerritoryObjContainer::s_views.push_back(this);
}
// The list holds plain pointers, so a view that stayed in it would be used after its end.
void WOViewTerritory::onDestroy() {
    std::erase(WTerritoryObjContainer::s_views, this);
    IWorldObjUI::onDestroy();
}

// A place has one puppet at most: a second call gives the same puppet a new ID, and searches find
// it by that ID from then on.
PuppetView& PuppetView::At(engine::SceneObject& place, const ObjID& id) {
    auto& puppet = place.getOrAdd<PuppetView>();
    puppet.m_id = id;
    return puppet;
}
ObjID PuppetView::IDOf(eBuildingKind kind, std::uint64_t slot) {
    return ObjID(EnumCategory::Puppet, kind, slot);
}

template <class Wanted>
static WOViewTerritory* First(const Wanted& wanted) {
    const auto& views = WTerritoryObjContainer::All();
    const auto found = std::ranges::find_if(views, [&](const auto* view) { return wanted(view->OID()); });
    return found == views.end() ? nullptr : *found;
}
WOViewTerritory* WTerritoryObjContainer::FindTerritoryObject(const ObjID& id) {
    // Views that only manage others return an empty ID, so an empty one would match the first of
    // those.
    return id.IsEmpty() ? nullptr : First([&](const ObjID& each) { return each == id; });
}
WOViewTerritory* WTerritoryObjContainer::FindTerritoryObject(EnumCategory category, std::uint64_t kind) {
    return First([=](const ObjID& each) { return each.Category() == category && each.KIND() == kind; });
}
WOViewTerritory* WTerritoryObjContainer::FindTerritoryObject(eBuildingKind kind) {
    return FindTerritoryObject(EnumCategory::Building, static_cast<std::uint64_t>(kind));
}
WOViewTerritory* WTerritoryObjContainer::FindTerritoryObject(eBuildingKind kind, std::int32_t position) {
    return FindTerritoryObject(BuildingContainer::IDOf(kind, position));
}
std::vector<WOViewTerritory*> WTerritoryObjContainer::FindTerritoryObjects(EnumCategory category, bool onlyUnlocked) {
    std::vector<WOViewTerritory*> found;
    for (WOViewTerritory* const view : s_views) {
        const ObjID id = view->OID();
        if (id.Category() != category) continue;
        if (!onlyUnlocked || User::DistrictContainer().CheckUnlockObject(id)) found.push_back(view);
    }
    return found;
}

void WTerritoryObjContainer::Enter() {
    WOViewTerritory::s_isEntered = true;
    // The flag is set first, or Refresh would do nothing. The loop runs over a copy because a
    // refresh can create or destroy views: destroyed ones turn empty, and new ones refresh in
    // start().
    for (const Ref<IWorldObjUI>& view : std::vector<Ref<IWorldObjUI>>(s_views.begin(), s_views.end())) {
        if (view) static_cast<WOViewTerritory&>(*view).Refresh();
    }
}
void WTerritoryObjContainer::Leave() {
    WOViewTerritory::s_isEntered = false;
    for (WOViewTerritory* const view : s_views) view->CloseHUDs();
}

}  // namespace game
