// Whose a march is: its line on the field map has a colour for each.
//     if (Util::IsMyFieldTask(*march)) ...
#pragma once

namespace game {
struct FieldTaskObj;

namespace Util {
bool IsMyFieldTask(const FieldTaskObj& march);
bool IsGuildFieldTask(const FieldTaskObj& march);  // of another member of the player's guild
bool IsEnemyFieldTask(const FieldTaskObj& march);
}  // namespace Util
}  // namespace game
