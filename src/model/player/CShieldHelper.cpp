/*
 * Finds the player's shields, tells their kinds apart and checks whether a shield may be used now.
 * Shields are timed tasks with EnumAcceleration::Shield, and their SubType holds the
 * EnumShieldType. Each of the three checks covers a single obstacle: attacking marches, others'
 * land or captured heroes. Success from one therefore says nothing about the other two.
 */
#include "model/player/CShieldHelper.h"

#include <algorithm>

#include "core/time/TimeCheck.h"
#include "model/User.h"
#include "model/base/PlunderContainer.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/GuildAreas.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

bool CShieldHelper::IsUserShield(EnumShieldType type) {
    // Relies on the order of the enum: a new type of user shield must lie between these two values
    // to be recognised. IsSystemShield works the same way with its own bounds.
    return EnumShieldType::User <= type && type <= EnumShieldType::User_Birtyday;
}
bool CShieldHelper::IsGuildShield(EnumShieldType type) {
    return type == EnumShieldType::Guild;
}
bool CShieldHelper::IsSystemShield(EnumShieldType type) {
    return EnumShieldType::System_Restart <= type && type <= EnumShieldType::System_Birthday;
}

// Handles null for the overloads below and makes sure that SubType is read as a shield type only
// for shield tasks.
static bool IsShield(const UserTimedTaskObj* task) {
    return task && task->Acceleration == EnumAcceleration::Shield;
}
bool CShieldHelper::IsUserShield(const UserTimedTaskObj* task) {
    return IsShield(task) && IsUserShield(static_cast<EnumShieldType>(task->SubType));
}
bool CShieldHelper::IsGuildShield(const UserTimedTaskObj* task) {
    return IsShield(task) && IsGuildShield(static_cast<EnumShieldType>(task->SubType));
}
bool CShieldHelper::IsSystemShield(const UserTimedTaskObj* task) {
    return IsShield(task) && IsSystemShield(static_cast<EnumShieldType>(task->SubType));
}
static std::vector<Ptr<const UserTimedTaskObj>> RunningShields() {
    auto shields = User::UserTimedTaskManager().Of(EnumAcceleration::Shield);
    // Dropping shields whose end has passed means that GetShield and GetUserOwnShield return only
    // those still running.
    std::erase_if(shields, [](const auto& shield) { return Util::IsTimeExpired(shield->EndTime); });
    return shields;
}
Ptr<const UserTimedTaskObj> CShieldHelper::GetShield() {
    // Pairs compare their first part first, and true is above false. So a personal shield that
    // ends at 100 beats a guild shield that ends at 900; the end time decides only within the same
    // group.
    const auto rank = [](const auto& shield) { return std::pair(!IsGuildShield(shield.get()), shield->EndTime); };
    const auto shields = RunningShields();
    const auto best = std::ranges::max_element(shields, {}, rank);
    return best == shields.end() ? nullptr : *best;
}
Ptr<const UserTimedTaskObj> CShieldHelper::GetUserOwnShield(EnumShieldType type) {
    for (const auto& shield : RunningShields()) {
        if (shield->SubType == static_cast<std::int16_t>(type)) return shield;
    }
    return nullptr;
}
Ptr<const UserTimedTaskObj> CShieldHelper::GetShieldRestrictTask() {
    return User::UserTimedTaskManager().First(EnumAcceleration::ShieldRestriction, [](const UserTimedTaskObj& task) {
        return task.TargetCategory() == EnumCategory::User;
    });
}

proto::Error CShieldHelper::CanKeepShield() {
    const bool attacks = std::ranges::any_of(Field::FieldTaskContainer().GetMyData(), [](const auto& march) {
        // Marches already on their way home no longer stand in the way of a shield.
        return !march->IsCombackHome() && Field::IsShieldRemover2(*march);
    });
    return attacks ? proto::Error::E_ITEM_CANNOT_USE_SHIELD_PVP : proto::Error::E_SUCCCEED;
}
proto::Error CShieldHelper::CanApplyShieldInRegion() {
    const User& user = User::Instance();
    const std::int64_t owner =
        Util::GetOverlabEnumyID(user.PosX, user.PosY, Util::GetVolume(user.IsleObjID.ContentID()), FieldArea::InForce);
    // An owner below 1 means that nobody else's land overlaps the area of the player's base.
    if (owner < 1) return proto::Error::E_SUCCCEED;
    // The owner's id doesn't tell what kind of object holds the land, so it is looked for among
    // the cities. This only chooses between the two errors; the shield is refused either way.
    const auto isIt = [owner](const auto& city) { return static_cast<std::int64_t>(city->MyObjID.KIND()) == owner; };
    return std::ranges::any_of(Field::FieldObjectContainer().Cities(), isIt)
               ? proto::Error::E_ITEM_CANNOT_USE_SHIELD_CITY_REGION
               : proto::Error::E_ITEM_CANNOT_USE_SHIELD_REGION;
}
proto::Error CShieldHelper::CanApplyShield() {
    return User::PlunderContainer().HasPlunder() ? proto::Error::E_ITEM_CANNOT_USE_SHIELD_PLUNDER
                                                 : proto::Error::E_SUCCCEED;
}

bool CShieldHelper::IsOwnShield(const UserTimedTaskObj* task) {
    // Goes by the task's owner, whereas IsUserShield goes by the type of shield.
    return IsShield(task) && task->OwnerID == User::ObjID();
}

}  // namespace game
