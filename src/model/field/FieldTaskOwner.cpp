#include "model/field/FieldTaskOwner.h"

#include <algorithm>

#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskObj.h"
#include "model/guild/GuildRelations.h"

namespace game {

bool Util::IsMyFieldTask(const FieldTaskObj& march) {
    if (!march.IsValid()) return false;
    return march.OwnerID == User::ObjID() ||
           std::ranges::any_of(Field::FieldObjectContainer().MyIsles(),
                               [&](const auto& isle) { return isle->MyObjID == march.OwnerID; });
}
bool Util::IsGuildFieldTask(const FieldTaskObj& march) {
    return march.IsValid() && !IsMyFieldTask(march) && GuildRelations::IsMember(march.OwnerID.DatabaseID());
}
bool Util::IsEnemyFieldTask(const FieldTaskObj& march) {
    return march.IsValid() && !IsMyFieldTask(march) && !IsGuildFieldTask(march);
}

}  // namespace game
