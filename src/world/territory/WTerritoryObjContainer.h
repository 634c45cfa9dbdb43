// Finds the views of the home base, in the order in which they awoke. Without a base there are none.
//     if (auto* barrack = WTerritoryObjContainer::Find<BuildingCVTO>(eBuildingKind::BARRACK)) barrack->PlayUpgraded();
#pragma once
#include <vector>

#include "world/territory/WOViewTerritory.h"

namespace game {

class WTerritoryObjContainer {
public:
    static const std::vector<WOViewTerritory*>& All() { return s_views; }
    static WOViewTerritory* FindTerritoryObject(const ObjID& id);
    static WOViewTerritory* FindTerritoryObject(EnumCategory category, std::uint64_t kind);  // the first match
    static WOViewTerritory* FindTerritoryObject(eBuildingKind kind);
    static WOViewTerritory* FindTerritoryObject(eBuildingKind kind, std::int32_t position);
    static std::vector<WOViewTerritory*> FindTerritoryObjects(EnumCategory category, bool onlyUnlocked);
    template <class View>
    static View* Find(eBuildingKind kind) {
        return dynamic_cast<View*>(FindTerritoryObject(kind));
    }

    static inline bool IsRemovingBomb = false;  // nothing else can be touched meanwhile

    static void Enter();  // the stage has its data: all views refresh
    static void Leave();  // the views stop refreshing, and their plates close

private:
    friend class WOViewTerritory;
    static inline std::vector<WOViewTerritory*> s_views;
};

}  // namespace game
