// The player's account and what it is blocked from.
#pragma once
#include "core/EnumsFwd.h"

namespace game {

class AccountManager {
public:
    static bool ShowBlockMsg(EnumBlockType type);  // false: there is no such block now
};

}  // namespace game
