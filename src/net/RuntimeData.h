// The client's login and server state, and values that one screen leaves for another. None of it is saved.
#pragma once
#include <cstdint>

#include "core/Enums.h"

namespace game {

// Which steps of entering the game are done since the login.
struct NetDataState {
    bool GotUserContentsInfo = false;
    bool GameStarted = false;
    bool HasGottenFieldObjectData = false;
    void Reset() { *this = {}; }
};

class RuntimeData {
public:
    // Login
    static inline bool ShouldCreateCharacter = false;
    static inline int TriedLoginForDormant = 0;
    static inline int TriedLoginForCharacter = 0;  // consecutive reboots because the server had no character
    static inline bool AuthServerLogined = false;
    static inline bool GameServerLogined = false;
    static inline bool CheckExistUserWithVXID = false;  // it is known whether the player has an account
    static inline bool ServerMaintenance = false;
    static inline bool PreviousNoNextUserError = false;
    static inline bool GameMainReboot = false;
    static void ResetLoginVariables();  // at a reboot

    // Servers
    static inline int MasterLV = 0;
    static inline int HomeServerID = 0;
    static inline int NewbieServerID = 0;
    static inline bool RequestedServerInvade = false;
    static inline bool IsForceWorldWarFieldView = false;  // for developers
    static int CurrServerID() { return s_currServerID; }
    static void SetCurrServerID(int serverID);  // needs the loaded tables, which have the server's type
    static EnumGameServerType CurrServerType() { return s_currServerType; }
    static bool IsServerType(EnumGameServerType type) { return s_currServerType == type; }
    static bool IsInAwayServer() { return HomeServerID != s_currServerID; }
    static bool IsInInvasionServer() { return IsInAwayServer() && IsServerType(EnumGameServerType::Normal); }

    // The server record is out of date a minute after it was fetched.
    static void RefreshConfigServerInfoTime();
    static void ResetRefreshConfigServerInfo();  // the record is fetched again at the next need
    static bool ShouldRefreshConfigServerInfo();

    // Logins of the current day, which begins at midnight UTC.
    static inline bool IsRelogin = false;  // true once the player has entered the game since the program started
    static inline int ReloginCount = 0;
    static void ClearReloginCount();
    static void RenewReloginCount();

    // Hold back requests for items or mail rewards until the last one is answered, for a few seconds at most.
    static void LockInventoryPacket();
    static void ReleaseInventoryPacket();
    static bool IsInventoryLocked();
    static void LockMailRewardReceivePacket();
    static void ReleaseMailRewardReceivePacket();
    static bool IsMailRewardReceiveLocked();

    // Passed from screen to screen
    static inline bool WatchedIntro = false;
    static inline bool PlayTerritoryIntro = false;
    static inline float IntroPlayingDuration = 0;                       // seconds
    static inline bool IsFirstShopIconToolTipOpen = true;               // the first one since ReloginCount was cleared
    static inline std::int64_t CurBattlePower = 0, NewBattlePower = 0;  // a rise yet to be shown: from, to

    static inline NetDataState NetDataStateInfo;
    static constexpr bool BattleCommandable = false;  // units fight on their own

private:
    static inline int s_currServerID = 0;
    static inline EnumGameServerType s_currServerType = EnumGameServerType::Normal;
};

}  // namespace game
