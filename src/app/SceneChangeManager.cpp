#include "app/SceneChangeManager.h"

#include <optional>

#include "app/StageManager.h"
#include "events/ClientEvents.h"

namespace game {

static bool IsInTerritory() {
    return StageManager::IsCurrentStage(StageType::StageTerritory) && StageManager::IsUpdateState();
}

void SceneChangeManager::CoverStageChange(StageType from, StageType to) {
    using enum StageType;
    constexpr struct {
        std::optional<StageType> from, to;  // none: any
        ChangeMode mode;
    } kCovers[] = {
        // the first that fits
        {StageBattle, StageEnterGame, ChangeMode::Logo},
        {StageBattle, {}, ChangeMode::Loding},
        {{}, StageBattle, ChangeMode::Loding},
        {StageTerritory, StageField, ChangeMode::Loding},
        {StageTerritory, StageEnterGame, ChangeMode::Logo},
        {StageField, StageTerritory, ChangeMode::Loding},
        {StageCutScene, StageTerritory, ChangeMode::Loding},
    };
    for (const auto& cover : kCovers) {
        if (cover.from.value_or(from) != from || cover.to.value_or(to) != to) continue;
        return PlayScreenChange(cover.mode,
                                cover.mode == ChangeMode::Logo ? PARAM{.m_ConfirmCB = &IsInTerritory} : PARAM{});
    }
}

}  // namespace game
