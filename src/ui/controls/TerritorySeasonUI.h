// Pictures that change with the season, in windows and on the title screen. Of its children, which bear the seasons'
// names, one is shown: "Christmas", else "Base".
#pragma once
#include "core/EnumsFwd.h"
#include "engine/Bound.h"

namespace game {

class TerritorySeasonUI final : public engine::Component {
public:
    engine::Setting<bool> isTitleScreen{"isTitleScreen"};
    engine::Setting<bool> DontCheckRequirements{"DontCheckRequirements"};  // they are checked, if it is set
    // There no table is loaded yet: ["Christmas", "2026-12-20", "2026-12-31", …] tells from when until when.
    engine::Setting<std::vector<std::string>> SeasonalTime{"SeasonalTime"};

    void start() override {
        if (!isTitleScreen) UpdateSeasonUI();
    }
    void UpdateSeasonUI();
    void TitlescrrenUpdater();

private:
    void SetUI(EnumTerritorySeasonType season);
};

}  // namespace game
