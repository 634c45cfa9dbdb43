// Loads the models, effects and sounds of a battle while its loading screen is up.
//     co_await PreloadBattle(initData);
#pragma once
#include <vector>

#include "data/assets/PreloadHelper.h"
#include "engine/Routine.h"
#include "net/messages/Nested.h"

namespace game {
namespace proto {
struct BT_BATTLE_INIT_DATA;
struct INFO_COMBAT_BATTLE_DATA;
}  // namespace proto

engine::Routine PreloadBattle(Nested<proto::BT_BATTLE_INIT_DATA> initData);

// Each asset once: models, then effects, then sounds. Empty for an explore battle without a stage.
std::vector<PreloadData> BattleAssets(const proto::INFO_COMBAT_BATTLE_DATA& battle);

}  // namespace game
