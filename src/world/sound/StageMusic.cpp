/*
 * Chooses a background track by name from the current state of the game; it plays nothing itself.
 * StageMusic branches on the stage: the territory looks at the season and the supply plane, the
 * field at the player's own tasks, a battle at its mode. Nothing is remembered between calls, so a
 * caller that wants the music to follow a change has to ask again.
 */
#include "world/sound/StageMusic.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "data/tables/CLIENT_TERRITORY_SEASON_INFO.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskObj.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "world/battle/BattleManager.h"
#include "world/territory/AirStripCVTO.h"
#include "world/territory/TerritorySeasonManager.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

std::string DefaultTerritoryMusic() {
    constexpr std::uint64_t kLastDistrict = 4;
    const bool isWhole = User::DistrictContainer().IsComplete(kLastDistrict);
    return std::string(isWhole ? Defines::BGM_Territory2 : Defines::BGM_Territory);
}
std::string TerritoryMusic() {
    // A season's own music plays only while the supply plane is there.
    const auto* const strip = WTerritoryObjContainer::Find<AirStripCVTO>(eBuildingKind::SUPPLY_PLANE);
    const EnumTerritorySeasonType season = TerritorySeasonManager::GetTerritorySeasonType();
    if (season > EnumTerritorySeasonType::Base && strip) {
        const auto* const row = CLIENT_TERRITORY_SEASON_INFO::Instance().GetSEASON(static_cast<std::int64_t>(season));
        if (!row) {
            QDebug::LogError("QDT의 시즌 타입 및 테이블 확인바랍니다. (시즌 타입 오류)");
        } else if (!row->BG_AirStrip.empty()) {
            // The airstrip goes back to None when it removes its plane, so landing, idling and
            // take-off all count as there.
            const bool isThere = strip->CurrentState() != EnumAirstripState::None;
            if (row->BGSound && isThere) return std::string(row->BG_AirStrip);
            // This test doesn't look at the plane, so the error is logged even while none is
            // there. The default music follows.
            if (!row->BGSound) QDebug::LogError("QDT의 시즌 타입 및 테이블 확인바랍니다. (BGSound 꺼짐)");
        }
    }
    return DefaultTerritoryMusic();
}

static std::string FieldMusic() {
    const auto mine = Field::FieldTaskContainer().GetMyData();
    const auto is = [&](bool (FieldTaskObj::*test)() const) {
        return std::ranges::any_of(mine, [&](const auto& task) { return ((*task).*test)(); });
    };
    // Battle is tested first: with one task in battle and another in a rally, the battle music
    // wins.
    if (is(&FieldTaskObj::IsBattleState)) return std::string(Defines::BGM_FieldBattle);
    return std::string(Global::SiegeWarRelayContainer().GetShownRelayObj() || is(&FieldTaskObj::IsRallyType)
                           ? Defines::BGM_Field2
                           : Defines::BGM_Field);
}

std::string StageMusic(StageType stage) {
    if (stage == StageType::StageTerritory) return TerritoryMusic();
    if (stage == StageType::StageField) {
        // A request for the field while the game is at another stage gets the empty name.
        return GameFlow::IsAt(StageType::StageField) ? FieldMusic() : std::string();
    }
    if (stage == StageType::StageBattle) {
        return std::string(BattleManager::IsForgottenLab() ? Defines::BGM_FORGOTTENLAB_BATTLE : Defines::BGM_Battle);
    }
    return {};
}

}  // namespace game
