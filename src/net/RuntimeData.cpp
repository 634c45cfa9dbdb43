/*
 * Keeps the current server together with its type, and times the server record, the day's logins
 * and two request locks. A lock is stored as the time it ends, so it runs out by itself if no
 * release comes.
 */
#include "net/RuntimeData.h"

#include <optional>

#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "engine/Clock.h"

namespace game {

// Periods are measured on the steady clock, which players can't set.
static constexpr double kServerInfoAge = 60, kInventoryLock = 5, kMailRewardLock = 3;  // seconds
static std::optional<double> s_serverInfoTime;
static double s_inventoryLock, s_mailRewardLock;

// Compared by calendar day, so it holds real time rather than steady time.
static DateTime s_reloginTime;

void RuntimeData::ResetLoginVariables() {
    // The TriedLogin counters are left alone, so they can count across reboots.
    ShouldCreateCharacter = AuthServerLogined = GameServerLogined = false;
    HomeServerID = MasterLV = NewbieServerID = 0;
    SetCurrServerID(0);
}

void RuntimeData::SetCurrServerID(int serverID) {
    const auto* const server = COMMON_SERVER_INFO::Instance().GetTABLE(serverID);
    s_currServerID = serverID;
    // A server without a record, as when the tables aren't loaded, counts as Normal.
    s_currServerType = server ? server->ServerType : EnumGameServerType::Normal;
}

void RuntimeData::RefreshConfigServerInfoTime() {
    s_serverInfoTime = engine::steadyClock();
}
void RuntimeData::ResetRefreshConfigServerInfo() {
    s_serverInfoTime.reset();
}
bool RuntimeData::ShouldRefreshConfigServerInfo() {
    // Without a stored time the answer is true. A record aged exactly 60 seconds is still current.
    return !s_serverInfoTime || engine::steadyClock() - *s_serverInfoTime > kServerInfoAge;
}

void RuntimeData::ClearReloginCount() {
    ReloginCount = 0;
    s_reloginTime = RealTimer::UtcNow();
    IsFirstShopIconToolTipOpen = true;
    CurBattlePower = NewBattlePower = 0;
}
void RuntimeData::RenewReloginCount() {
    if (!Util::IsToday(s_reloginTime)) ClearReloginCount();
}

void RuntimeData::LockInventoryPacket() {
    // Locking at 100 holds until 105; locking again at 103 extends that to 108.
    s_inventoryLock = engine::steadyClock() + kInventoryLock;
}
void RuntimeData::ReleaseInventoryPacket() {
    s_inventoryLock = 0;
}
bool RuntimeData::IsInventoryLocked() {
    return s_inventoryLock > engine::steadyClock();
}
void RuntimeData::LockMailRewardReceivePacket() {
    s_mailRewardLock = engine::steadyClock() + kMailRewardLock;
}
void RuntimeData::ReleaseMailRewardReceivePacket() {
    s_mailRewardLock = 0;
}
bool RuntimeData::IsMailRewardReceiveLocked() {
    return s_mailRewardLock > engine::steadyClock();
}

}  // namespace game
