/*
 * Sorts marches by their relation to the player, and searches the known marches for one at a gold
 * mine or against a monster. A valid march is exactly one of own, guild or enemy, because each
 * later check excludes the earlier ones. An invalid march is none of the three, so a false result
 * from one check doesn't imply another.
 */
#include "model/field/FieldTaskOwner.h"

#include <algorithm>

#include "core/content/GuildBuildingKind.h"
#include "data/rows/ResourcePoint.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildRelations.h"

namespace game {

bool Util::IsMyFieldTask(const FieldTaskObj& march) {
    if (!march.IsValid()) return false;
    // The owner can be the player himself or one of his bases, so both ids are compared.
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

bool Util::IsResourceFieldTask(const FieldTaskObj& march) {
    // For a rally the final target decides, not the target of the current leg.
    const ObjID& target = march.IsRallyType() ? march.FinalTargetID : march.DefenderID;
    if (target.Category() == EnumCategory::IsleResource) return true;
    return target.Category() == EnumCategory::GuildBuilding &&
           IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND()));
}
ObjID Util::GetCollectingOrMovingGoldMineID(const ObjID& owner) {
    for (const auto& march : Field::FieldTaskContainer().GetDataByOwnerID(owner)) {
        // A march on its way home no longer counts, even if its target was a gold mine.
        const bool isThere = march->IsGotoTarget() || march->IsResourceCollecting();
        if (isThere && IsGoldMine(march->DefenderID)) return march->DefenderID;
    }
    return {};
}
Ptr<const FieldTaskObj> Util::GetFieldWorkByTargetMonster(const ObjID& monster, bool mine) {
    const auto kind = static_cast<std::int64_t>(monster.KIND());
    if (monster.Category() != EnumCategory::Monster || COMMON_MONSTER_INFO::Instance().IsEmpire(kind)) return nullptr;
    for (const auto& march : Field::FieldTaskContainer().GetDataByTargetID(monster)) {
        const bool fights = march->FieldTaskKind() == EnumFieldTaskKind::Move && !march->IsCombackHome();
        // The first match is returned. With `mine`, only the player's own id counts, not those of
        // his bases as in IsMyFieldTask.
        if (fights && (!mine || march->OwnerID == User::ObjID())) return march;
    }
    return nullptr;
}

}  // namespace game
