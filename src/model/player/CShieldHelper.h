// The shield that protects the player's base, and whether he may use one now. The checks return E_SUCCCEED, or the
// error that the server would return.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "net/Error.h"

namespace game {
struct UserTimedTaskObj;

class CShieldHelper {
public:
    static proto::Error CanKeepShield();           // not while the player attacks others
    static proto::Error CanApplyShieldInRegion();  // not on others' land
    static proto::Error CanApplyShield();          // not while the player holds captured heroes

    // Null when there is none. The player's own shields, latest end first, come before his guild's.
    static Ptr<const UserTimedTaskObj> GetShield();
    static Ptr<const UserTimedTaskObj> GetUserOwnShield(EnumShieldType type);
    static Ptr<const UserTimedTaskObj> GetShieldRestrictTask();  // while it runs, the player can't use another shield

    static bool IsUserShield(EnumShieldType type);
    static bool IsGuildShield(EnumShieldType type);
    static bool IsSystemShield(EnumShieldType type);
    static bool IsUserShield(const UserTimedTaskObj* task);  // false without a task
    static bool IsGuildShield(const UserTimedTaskObj* task);
    static bool IsSystemShield(const UserTimedTaskObj* task);
    static bool IsOwnShield(const UserTimedTaskObj* task);
};

}  // namespace game
