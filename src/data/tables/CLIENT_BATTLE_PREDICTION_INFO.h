// How an attack will probably end: by how far the player's castle is above the one that an opponent is worth.
#pragma once
#include "core/Enums.h"
#include "data/tables/base/CLIENT_BATTLE_PREDICTION_INFO.h"

namespace game {

class CLIENT_BATTLE_PREDICTION_INFO final : public gen::CLIENT_BATTLE_PREDICTION_INFO {
public:
    // A tie for opponents of whom nothing is known.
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
