#include "model/battles/GlobalPvpBattleManager.h"

#include "net/proto/INFO_PVP.h"

namespace game {

DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK::DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK(
    const proto::INFO_PVP_DEF_DECK& record) {
    for (const auto& part : record.HeroParts()) {
        battlePower.emplace(part.PartNum(), part.BattlePower());  // a part may come in pieces; the first tells
        auto& heroes = deck[part.PartNum()];
        for (const auto& squad : part.Squads()) {
            heroes.push_back({squad.HeroID(), squad.LV(), squad.GradeLV(), squad.GradePiece()});
        }
    }
}

}  // namespace game
