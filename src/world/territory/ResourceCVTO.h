// A field, refinery, ironworks or bank on its plot: now and then it shows what it has produced.
#pragma once
#include "data/tables/CLIENT_BUILDING_RESOURCE_INFO.h"
#include "engine/Renderer.h"
#include "model/base/BuildingKinds.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

class ResourceCVTO final : public BuildingCVTO {
public:
    std::int32_t Position = 0;  // of its plot
    Bound<SceneObject> LevelSign{"LevelSign"};
    Bound<Renderer> LevelRenderer{"LevelSign/LevelRenderer"};

    std::int32_t BuildingPosition() const override { return Position; }
    void PlayConstructed();

    void awake() override;

protected:
    void OnRefresh() override;
    void OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed) override;

private:
    Ptr<const ResourceBuildingObj> Field() const;
    void ShowLevel();
    void ShowDemolition();
    void PlayDemolished();
    void ShowIcon();
    void ShowAmount();
    bool PopUp(int amount, EnumResourcePoint picture);
    CLIENT_BUILDING_RESOURCE_INFO::tagTABLE Pace() const;  // how often production shows, and from which amount on

    KeptEffect m_demolition;
    bool m_isDemolished = false;                     // only its ruins are left
    std::int64_t m_lastIcon = 0, m_countedFrom = 0;  // milliseconds since 1970
};

}  // namespace game
