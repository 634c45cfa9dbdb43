#include "world/sound/StageMusic.h"

#include "app/StageManager.h"
#include "core/content/Defines.h"
#include "events/ClientEvents.h"
#include "pending/NotBuilt.h"

namespace game {

std::string TerritoryMusic() {
    NotBuilt("DistrictContainer::IsComplete");                   // Defines::BGM_Territory2 once the last one is
    NotBuilt("TerritorySeasonManager::GetTerritorySeasonType");  // a season's own while its plane stands there
    return std::string(Defines::BGM_Territory);
}

static std::string FieldMusic() {
    NotBuilt("FieldTaskContainer::TryGetMyFieldTaskBattle");  // Defines::BGM_FieldBattle while he fights there
    NotBuilt("Util::CheckPlaySiegeWarBGM");                   // Defines::BGM_Field2, or while he gathers allies
    return std::string(Defines::BGM_Field);
}

std::string StageMusic(StageType stage) {
    if (stage == StageType::StageTerritory) return TerritoryMusic();
    if (stage == StageType::StageField) {
        return StageManager::IsCurrentStage(StageType::StageField) ? FieldMusic() : std::string();
    }
    if (stage == StageType::StageBattle) {
        NotBuilt("BattleManager::IsForgottenLab");  // Defines::BGM_FORGOTTENLAB_BATTLE there
        return std::string(Defines::BGM_Battle);
    }
    return {};
}

}  // namespace game
