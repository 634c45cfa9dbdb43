// Which marches concern the player and his guild: who attacks, scouts, supports or joins him, and whom he attacks.
//     if (!Util::GetUserBattleList(UserBattle::AttackToMe).empty()) ...
#pragma once
#include <functional>

#include "model/field/FieldTaskContainer.h"

namespace game {

enum class UserBattle {
    RallyJoinToMe,  // to the rally that the player leads
    SupportToMe,
    ScoutToMe,
    AttackToMe,
    InvaderEvent,
    ScoutFromMe,
    AttackFromMe,
    AttackToGuildBuilding
};

namespace Util {

FieldTaskContainer::Tasks GetUserBattleList(UserBattle list);
bool IsForUserBattle(UserBattle list, const FieldTaskObj& march);

// Calls back for each march in which the player's guild attacks or is attacked. `attackingGuild`: 0 for invaders.
using GuildBattleCallback = std::function<void(std::int64_t attackingGuild, const FieldTaskContainer::Task& march)>;
void ForEachInGuildBattleData(EnumFieldTaskKind kind, const GuildBattleCallback& callback);  // None: of all kinds

// Whether the player's march has just left for a place so far away that an outpost would help him.
bool IsNeedToShowOutpostLearn(const FieldTaskObj& march);

}  // namespace Util
}  // namespace game
