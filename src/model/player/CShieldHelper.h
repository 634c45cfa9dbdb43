// What protects the player's base, and whether he may protect it now. The checks give 0 or the server's error code.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game {
struct UserTimedTaskObj;

class CShieldHelper {
public:
    static std::int32_t CanKeepShield();           // not while he attacks others
    static std::int32_t CanApplyShieldInRegion();  // not on others' land
    static std::int32_t CanApplyShield();          // not with plunder

    static bool IsUserShield(EnumShieldType type);
    static bool IsGuildShield(EnumShieldType type);
    static bool IsSystemShield(EnumShieldType type);
    static bool IsUserShield(const UserTimedTaskObj* task);  // false without a task
    static bool IsGuildShield(const UserTimedTaskObj* task);
    static bool IsSystemShield(const UserTimedTaskObj* task);
    static bool IsOwnShield(const UserTimedTaskObj* task);
};

}  // namespace game
