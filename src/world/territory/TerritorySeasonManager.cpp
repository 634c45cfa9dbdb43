/*
 * Picks a season by the UTC date and dresses the home base for it. A forced season goes before the
 * table, and Base is the answer when no row fits. TerritorySeason asks for the season when it
 * refreshes and sets the tree and the snow from its row; between refreshes it only moves the snow
 * as the sniper's view opens and closes.
 */
#include "world/territory/TerritorySeasonManager.h"

#include <algorithm>

#include "core/scene/TransformExtensionMethods.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_TERRITORY_SEASON_INFO.h"
#include "engine/Named.h"
#include "model/player/Requirements.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/KeptEffect.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/WOViewTerritory.h"

namespace game {
using enum EnumTerritorySeasonType;

EnumTerritorySeasonType TerritorySeasonManager::GetTerritorySeasonType(bool DontCheckRequirements) {
    if (Forced > None) return Forced;
    const auto today = std::chrono::floor<std::chrono::days>(RealTimer::UtcNow());
    for (const auto& season : CLIENT_TERRITORY_SEASON_INFO::Instance().GetSEASON()) {
        // Both ends count: at 18:00 UTC on the End day, today is that day at 00:00, so the row is
        // still on. A row without a duration is never on.
        const bool isOn = season.Duration && season.Duration->Start <= today && today <= season.Duration->End;
        // A row whose requirement fails doesn't end the search; a later row can still fit.
        if (isOn && (DontCheckRequirements || Util::VerifyRequirements(season.Requirement))) return season.Type;
    }
    return Base;
}
EnumTerritorySeasonType TerritorySeasonManager::GetTerritorySeasonByType(std::uint32_t eventKind) {
    const EnumTerritorySeasonType season = GetTerritorySeasonType();
    const auto* const row = CLIENT_TERRITORY_SEASON_INFO::Instance().GetSEASON(season);
    return row && std::ranges::find(row->SeasonalEvents, eventKind) != row->SeasonalEvents.end() ? season : Base;
}

// Snow and a tree at Christmas. The other seasons have neither.
class TerritorySeason final : public WOViewTerritory {
public:
    Bound<SceneObject> m_goChristmasTree{"m_goChristmasTree"};
    ObjID OID() const override { return {}; }

    void update() override {  // while the sniper's scope is open, snow falls around it
        SceneObject* const snow =
            m_snow.Entity() ? FindChildRecursive(&m_snow.Entity()->object(), "pt_snow01") : nullptr;
        const bool isInScope = SniperViewManager::IS_SNIPER_VIEW;
        // The snow is tested before the exchange, so a change of view without snow isn't noted and
        // takes effect once the snow is there.
        if (!snow || std::exchange(m_isInScope, isInScope) == isInScope) return;
        // One swap per change: snow at (0, 50, 0) goes to (0, 0, 0), and the next swap brings it
        // back.
        std::swap(snow->localPosition, m_otherPlace);
    }

protected:
    void OnRefresh() override {
        const EnumTerritorySeasonType season = TerritorySeasonManager::GetTerritorySeasonType();
        const auto* const row =
            season == Christmas ? CLIENT_TERRITORY_SEASON_INFO::Instance().GetSEASON(season) : nullptr;
        m_goChristmasTree->setActive(row && row->Structure);
        m_snow.Show(row && row->Weather ? CLIENT_EFFECT_INFO::FX_TERRITORY_SNOW : 0,
                    GameCameraController::LocalMoveRoot());
    }

private:
    KeptEffect m_snow;
    Vec3 m_otherPlace{0, 0, 0};
    bool m_isInScope = false;
};

static const Named<TerritorySeason> s_named;

}  // namespace game
