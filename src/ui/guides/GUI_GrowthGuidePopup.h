// Tells a beginner how to grow stronger, and leads him there.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GrowthGuidePopup final : public PopupDisplay {
public:
    Bound<UIButtonEx> btn_HeroGrowth{"btn_HeroGrowth"}, btn_Research{"btn_Research"};
    // One button each for soldiers, vehicles and aircraft.
    BoundList<UIButtonEx> btns_UpgradeBuilding{"btns_UpgradeBuilding", 3}, btns_UnitTrain{"btns_UnitTrain", 3};

protected:
    void OnBuilt() override;

private:
    void OnClickHeroGrowth();
    void OnClickResearch();
    void OnClickUpgradeBuilding(eBuildingKind building);
    void OnClickUnitTrain(eBuildingKind building);
};

}  // namespace game
