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

// The marches of the player's guild that are at war, and those against it; `attackingGuild` is 0 for an invader event.
using GuildBattleCallback = std::function<void(std::int64_t attackingGuild, const FieldTaskContainer::Task& march)>;
void ForEachInGuildBattleData(EnumFieldTaskKind kind, const GuildBattleCallback& callback);  // None: of all kinds

// The player has just left for a place so far away that an outpost would serve him.
bool IsNeedToShowOutpostLearn(const FieldTaskObj& march);

}  // namespace Util
}  // namespace game
