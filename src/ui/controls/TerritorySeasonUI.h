// Shows pictures that suit the season, in windows and on the title screen. Of its children, the one with the season's
// name is visible ("Christmas"), or else "Base".
#pragma once
#include "core/EnumsFwd.h"
#include "engine/Bound.h"

namespace game {

class TerritorySeasonUI final : public engine::Component {
public:
    engine::Setting<bool> isTitleScreen{"isTitleScreen"};
    engine::Setting<bool> DontCheckRequirements{"DontCheckRequirements"};  // despite the name, true checks them
    // The title screen appears before any table is loaded, so the seasons and their dates are listed here:
    // ["Christmas", "2026-12-20", "2026-12-31", …].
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
