// Tells the player what the account is blocked from.
#pragma once
#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "core/TSingleton.h"

namespace game {

struct InfoBlock;
class TimeoutTimer;

class AccountManager final : public TSingleton<AccountManager> {
public:
    static bool IsBlocked(EnumBlockType type);
    static bool ShowBlockMsg(EnumBlockType type);  // false: there is no such block

    // When a login block ends, the client restarts.
    void StartLoginBlockTimer(const InfoBlock& block);
    void StopLoginBlockTimer();

private:
    friend TSingleton;
    AccountManager() = default;
    ~AccountManager() override;

    Ptr<TimeoutTimer> m_loginBlockTimer;
};

}  // namespace game
