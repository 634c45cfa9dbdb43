// A plot for a resource building. While the plot is empty, a tap offers the buildings that can be put up there.
//     if (auto* plot = EmptyTerritoryCVTO::GetFrontEmptyKind()) …
#pragma once
#include "world/territory/ResourceCVTO.h"

namespace game {
struct DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT;

class EmptyTerritoryCVTO final : public WOViewTerritory {
public:
    Setting<std::int32_t> Position{"Position", 51};
    Setting<eBuildingKind> buildingKind{"buildingKind"};  // the kind that the plot offers first

    static EmptyTerritoryCVTO* GetFrontEmptyKind();  // the first free plot that can be built on, or null

    ObjID OID() const override;
    bool IsFree() const { return !m_building; }
    void OnClick() override;
    void awake() override;
    void start() override;

protected:
    void OnRefresh() override;

private:
    void OnConstructed(const DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT& built);
    void Stand();

    Ref<ResourceCVTO> m_building;
};

}  // namespace game
