/*
 * Shows one seasonal picture by switching on a single child and hiding the rest. The season comes
 * either from the loaded tables, through UpdateSeasonUI, or from the dates in SeasonalTime,
 * through TitlescrrenUpdater. Both end in SetUI, which falls back to "Base".
 */
#include "ui/controls/TerritorySeasonUI.h"

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/time/RealTimer.h"
#include "data/loading/Parser.h"
#include "data/tables/CLIENT_TERRITORY_SEASON_INFO.h"
#include "engine/Named.h"
#include "world/territory/TerritorySeasonManager.h"

namespace game {
using enum EnumTerritorySeasonType;

void TerritorySeasonUI::UpdateSeasonUI() {
    const EnumTerritorySeasonType season = TerritorySeasonManager::GetTerritorySeasonType(!DontCheckRequirements);
    const auto* const row = CLIENT_TERRITORY_SEASON_INFO::Instance().GetSEASON(season);
    // Without DontCheckRequirements, a season counts only if its row exists and has a GUI_Texture.
    SetUI(DontCheckRequirements || (row && row->GUI_Texture) ? season : Base);
}
void TerritorySeasonUI::TitlescrrenUpdater() {
    const std::vector<std::string>& times = SeasonalTime;
    // Entries come in threes: name, begin, end. An incomplete group at the end is ignored, so 7
    // strings give two seasons.
    for (std::size_t i = 0; i + 2 < times.size(); i += 3) {
        const DateTime now = RealTimer::UtcNow();
        const auto season = ParseEnum<EnumTerritorySeasonType>(times[i]);
        const bool isOn = Parser::ParseDateTime(times[i + 1]) <= now && now <= Parser::ParseDateTime(times[i + 2]);
        // The first listed season that matches wins, so order matters where dates overlap.
        if (season && isOn) return SetUI(*season);
    }
    SetUI(Base);
}
void TerritorySeasonUI::SetUI(EnumTerritorySeasonType season) {
    const std::string_view name = EnumName(season);
    const std::string_view shown = object().child(name) ? name : "Base";
    for (engine::SceneObject* const pictures : object().children()) pictures->setActive(pictures->name == shown);
}

static const engine::Named<TerritorySeasonUI> s_named;

}  // namespace game
