// Settings that the client keeps from one start to the next, read and written like plain variables:
//     LocalData::ServerID = 7;
//     if (LocalData::ServerID == 7) Connect(LocalData::AccountID);
// Function templates need the value itself: Util::TextFormat("LEVEL", LocalData::ServerID.Value()).
//
// The values are listed in LocalData.def; a new one is a line there. Each belongs to the device, a login server, an
// account or a player, so every player has values of their own. Call Initialize when the server or the account changes,
// since values of the last one are still cached.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "data/local/CacheValue.h"

namespace game {

class LocalData {
public:
    static constexpr int DataVersion = 2;  // older settings are wiped
    static constexpr int GraphicSettingVersion = 3;

#define LOCAL(scope, type, name, ...) static CacheValue<type> name;
#include "data/local/LocalData.def"
#undef LOCAL

    struct FrameQualityValue {  // offers slow, normal and fast, stored under the names of older choices
        operator eFrameQuality() const;
        void operator=(eFrameQuality quality);
    };
    static inline FrameQualityValue FrameQuality;

    struct Off {  // an old setting that is always off
        operator bool() const { return false; }
        void operator=(bool) {}
    };
    static inline Off StartAsFixedFrameRate, ShowDebugPopup;

    static std::string& DefaultLanguage();  // for phones whose language the game doesn't have

    static void Initialize();
    static void Reset();               // forgets everything
    static void ResetCachedAuthKey();  // the next login requests a new key
    static void ResetAccountInfo();    // logs the player out

    // Keys of stored values.
    static std::string MakeAuthServerKey(std::string_view name);
    static std::string MakeAuthServerKey(EnumAuthServerType authServerType, std::string_view name);
    static std::string MakeAccountKey(std::string_view name);
    static std::string MakeUserIDKey(std::string_view name);
    static void DeleteKey(std::string_view key);

    // Login and address for each kind of server.
    static std::string GetAccountID(EnumAuthServerType authServerType);
    static void SetAccountID(EnumAuthServerType authServerType, std::string_view value);
    static std::string GetAccountPW(EnumAuthServerType authServerType);
    static void SetAccountPW(EnumAuthServerType authServerType, std::string_view value);
    static std::string GetAuthUrl(EnumAuthServerType authServerType);
    static void SetAuthUrl(EnumAuthServerType authServerType, std::string_view value);
    static std::string GetGameServerName(EnumAuthServerType authServerType);
    static void SetGameServerName(EnumAuthServerType authServerType, std::string_view value);
    static std::string GetLastGameServerIP(EnumAuthServerType authServerType);
    static void SetGameServerIP(EnumAuthServerType authServerType, std::string_view value);
    static int GetGameServerPort(EnumAuthServerType authServerType);
    static void SetGameServerPort(EnumAuthServerType authServerType, int value);

    static void RefreshServiceStatus();  // asks the platform which services the account is linked to
    static bool IsLinked();

    // What the player has seen and done.
    static void RecordMissionKIND(std::int64_t missionKIND);
    static bool IsContainCutScene(std::int64_t missionKIND);
    static void AddBeginningLog(std::int64_t reasonID, int version);
    static bool IsContainLog(std::int64_t reasonID, int version);
    static void SetEventWindowOpenTabCategory(int tabCategory, bool isOpen);
    static bool GetEventWindowOpenTabCategory(int tabCategory);  // open unless the player closed it
    static void SetChatRoomName(int roomID, std::string_view name);
    static std::string GetChatRoomName(int roomID);
    static void DeleteChatRoomName(int roomID);

    // Remembers a reward that was requested, until the server has answered.
    static void SetAdInfo(int command, int type, std::int64_t kind, std::int64_t ownerContentID, std::int64_t timeTask);
    static void InitAdInfo();

    // Marks for shop offers that are new to the player.
    static void GetKPIProductList();  // announces the flash sales that have begun
    static void DeleteKPIProductList();
    static int GetLvShopNewmark();
    static void ReadLvShopNewmark();
    static int GetLimitedShopNewmark();
    static void ReadLimitedShopNewmark();
};

}  // namespace game
