/*
 * Both checks first need a shield over the player's own base, then look at what kind of target is
 * attacked.
 */
#include "model/field/ShieldWarning.h"

#include "data/local/LocalData.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/player/CShieldHelper.h"

namespace game {

bool Util::IsWarningRemoveShield(const ObjID& target) {
    return Field::IsProtectedByShield(User::Instance().IsleObjID) && Field::IsShieldRemover2(target);
}
bool Util::IsWarningRemoveShieldForNewbieAtkEmpire(const ObjID& target) {
    // A set flag ends the matter before any lookup. Asking doesn't set it, so the check can be
    // repeated without using up the one warning.
    if (LocalData::WarningForNewbieAtkEmpire || !Field::IsProtectedByShield(User::Instance().IsleObjID)) return false;
    if (target.Category() != EnumCategory::Monster) return false;
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(target.KIND()));
    // A monster kind without a table row gives no warning. The shield must also be one of the
    // beginner's type, not just any that protects the base.
    return monster && static_cast<EnumMonsterType>(monster->Type) == EnumMonsterType::Empire &&
           CShieldHelper::GetUserOwnShield(EnumShieldType::User_Birtyday);
}

}  // namespace game
