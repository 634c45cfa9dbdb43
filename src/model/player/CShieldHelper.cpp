#include "model/player/CShieldHelper.h"

#include "model/User.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

bool CShieldHelper::IsUserShield(EnumShieldType type) {
    return EnumShieldType::User <= type && type <= EnumShieldType::User_Birtyday;
}
bool CShieldHelper::IsGuildShield(EnumShieldType type) {
    return type == EnumShieldType::Guild;
}
bool CShieldHelper::IsSystemShield(EnumShieldType type) {
    return EnumShieldType::System_Restart <= type && type <= EnumShieldType::System_Birthday;
}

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
bool CShieldHelper::IsOwnShield(const UserTimedTaskObj* task) {
    return IsShield(task) && task->OwnerID == User::ObjID();
}

}  // namespace game
