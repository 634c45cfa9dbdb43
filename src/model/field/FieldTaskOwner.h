// Whose a march is: its line on the field map has a colour for each.
//     if (Util::IsMyFieldTask(*march)) ...
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct FieldTaskObj;

namespace Util {
bool IsMyFieldTask(const FieldTaskObj& march);
bool IsGuildFieldTask(const FieldTaskObj& march);  // of another member of the player's guild
bool IsEnemyFieldTask(const FieldTaskObj& march);

bool IsResourceFieldTask(const FieldTaskObj& march);        // to where something is gathered
ObjID GetCollectingOrMovingGoldMineID(const ObjID& owner);  // his gold mine; empty for none. Each player gets one
// Who fights that monster: the player, if `mine`, else anybody. An empire's monster keeps nobody busy.
Ptr<const FieldTaskObj> GetFieldWorkByTargetMonster(const ObjID& monster, bool mine);
}  // namespace Util
}  // namespace game
