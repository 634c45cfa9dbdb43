// Tells whose march it is. The line of a march on the field map is coloured accordingly.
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

bool IsResourceFieldTask(const FieldTaskObj& march);  // to a place where resources are gathered
// The gold mine that the player gathers from or marches to; empty for none. A player can have only one.
ObjID GetCollectingOrMovingGoldMineID(const ObjID& owner);
// A march that fights the monster; with `mine`, only one of the player's own. Null for Empire monsters, since several
// marches can fight them at once.
Ptr<const FieldTaskObj> GetFieldWorkByTargetMonster(const ObjID& monster, bool mine);
}  // namespace Util
}  // namespace game
