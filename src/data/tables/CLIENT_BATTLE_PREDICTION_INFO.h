// Predicts how an attack will end, by comparing the player's castle level with the one that the opponent is worth.
#pragma once
#include "core/Enums.h"
#include "data/tables/base/CLIENT_BATTLE_PREDICTION_INFO.h"

namespace game {

class CLIENT_BATTLE_PREDICTION_INFO final : public gen::CLIENT_BATTLE_PREDICTION_INFO {
public:
    // Returns a tie for opponents that aren't in the table.
    EnumBattlePredictionResultType GetPrediction(EnumBattlePredictionType type, std::int64_t playerCastleLevel,
                                                 std::int64_t level) const {
        const tagTABLE* const opponent = GetData(type, level);
        const tagCALC* const lead = GetCALC(static_cast<std::int64_t>(type));
        if (!opponent || !lead) return EnumBattlePredictionResultType::Tie;
        const std::int64_t above = playerCastleLevel - opponent->CommandPostLv;
        return above >= lead->Win            ? EnumBattlePredictionResultType::Win
               : above >= lead->Unforseeable ? EnumBattlePredictionResultType::Tie
                                             : EnumBattlePredictionResultType::Lose;
    }
};

}  // namespace game
