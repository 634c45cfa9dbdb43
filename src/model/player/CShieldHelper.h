// What protects the player's base, and whether he may protect it now. The checks give E_SUCCCEED or what the server
// would.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "net/Error.h"

namespace game {
struct UserTimedTaskObj;

class CShieldHelper {
public:
    static proto::Error CanKeepShield();           // not while he attacks others
    static proto::Error CanApplyShieldInRegion();  // not on others' land
    static proto::Error CanApplyShield();          // not with plunder

    // Null when there is none. His own counts before his guild's, and among his own the one that ends last.
    static Ptr<const UserTimedTaskObj> GetShield();
    static Ptr<const UserTimedTaskObj> GetUserOwnShield(EnumShieldType type);
    static Ptr<const UserTimedTaskObj> GetShieldRestrictTask();  // until then he can't use another one

    static bool IsUserShield(EnumShieldType type);
    static bool IsGuildShield(EnumShieldType type);
    static bool IsSystemShield(EnumShieldType type);
    static bool IsUserShield(const UserTimedTaskObj* task);  // false without a task
    static bool IsGuildShield(const UserTimedTaskObj* task);
    static bool IsSystemShield(const UserTimedTaskObj* task);
    static bool IsOwnShield(const UserTimedTaskObj* task);
};

}  // namespace game
