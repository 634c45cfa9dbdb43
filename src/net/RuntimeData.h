// Where the client stands with the servers, and what one screen leaves for another. Nothing of it is saved.
#pragma once
#include <cstdint>

#include "core/Enums.h"

namespace game {

// How far the player has come into the game since the login.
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
    static inline int TriedLoginForCharacter = 0;  // in a row, with a server that knows the player but not his data
    static inline bool AuthServerLogined = false;
    static inline bool GameServerLogined = false;
    static inline bool CheckExistUserWithVXID = false;  // that question is answered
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
    static void SetCurrServerID(int serverID);  // once the tables are loaded: they tell its type
    static EnumGameServerType CurrServerType() { return s_currServerType; }
    static bool IsServerType(EnumGameServerType type) { return s_currServerType == type; }
    static bool IsInAwayServer() { return HomeServerID != s_currServerID; }
    static bool IsInInvasionServer() { return IsInAwayServer() && IsServerType(EnumGameServerType::Normal); }

    // The server record, which grows old after a minute.
    static void RefreshConfigServerInfoTime();
    static void ResetRefreshConfigServerInfo();  // it is fetched again when it is next needed
    static bool ShouldRefreshConfigServerInfo();

    // Logins since the day began, in UTC.
    static inline bool IsRelogin = false;  // not the first since the program started
    static inline int ReloginCount = 0;
    static void ClearReloginCount();
    static void RenewReloginCount();

    // For some seconds at most, one request for an item or a mail's reward waits for the answer to the last.
    static void LockInventoryPacket();
    static void ReleaseInventoryPacket();
    static bool IsInventoryLocked();
    static void LockMailRewardReceivePacket();
    static void ReleaseMailRewardReceivePacket();
    static bool IsMailRewardReceiveLocked();

    // From screen to screen
    static inline bool WatchedIntro = false;
    static inline bool PlayTerritoryIntro = false;
    static inline float IntroPlayingDuration = 0;                       // seconds
    static inline bool IsFirstShopIconToolTipOpen = true;               // since ReloginCount was cleared
    static inline std::int64_t CurBattlePower = 0, NewBattlePower = 0;  // before and after it rose

    static inline NetDataState NetDataStateInfo;
    static constexpr bool BattleCommandable = false;  // units fight on their own

private:
    static inline int s_currServerID = 0;
    static inline EnumGameServerType s_currServerType = EnumGameServerType::Normal;
};

}  // namespace game
