// All levels of a building, each with its capacity or the units that are new. The next level stands out.
//     sheet->SetItems<BuildingLevelBlock>(BuildingLevelRows(building->BuildingKind(), building->BuildingLevel));
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct BuildingLevel {
    int level = 0, current = 0;
    std::string contents;
};
std::vector<BuildingLevel> BuildingLevelRows(eBuildingKind kind, int current);

class BuildingLevelBlock : public UISheetBlock<BuildingLevel> {
public:
    Bound<Sprite> m_sprLevelBG{"m_sprLevelBG"}, m_bgSelected{"m_bgSelected"};
    Bound<Label> m_lblLevel{"m_lblLevel"}, m_lblContents{"m_lblContents"};
    KeptUIEffect m_fxSelected{"m_fxSelected"};

protected:
    void OnUpdatedBlock(const BuildingLevel& row) override;
};

}  // namespace game
