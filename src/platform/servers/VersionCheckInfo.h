// What the server record tells a client of this version: where its servers and patches are, and what is switched on.
// The record names each member as it stands here.
#pragma once
#include <string>
#include <vector>

#include "core/text/JsonRecord.h"

namespace game {

struct VersionCheckLight {  // who an entry is for
    int platform = 0;       // 0 any, 1 Android, 2 iOS
    int nationalCode = 0;
    std::string clientversion;
    std::string serverName;
    int servertype = 0;  // an EnumAuthServerType
    std::string authplatform;
    JSON_RECORD(platform, nationalCode, clientversion, serverName, servertype, authplatform)
};

struct VersionCheckInfo : VersionCheckLight {
    VersionCheckInfo();

    std::string authserver, gameserver, waserver, corvaneURL;
    std::string patchrootAOS, patchrootIOS;
    std::string QdtPass;  // of enciphered tables; the build's own when the record has none
    std::string download_and, download_ios;
    std::string onpatchdownload = "1";  // empty or "1": patch; else data comes from the build
    int maxPatchVersion = -1;           // to patch up to; -1: the final one
    int IsCorvaneTracker = 1, IsAppflyer = 1, IsFaceBook = 1, IsEULA = 1, IsArabic = 1;
    int IsDebugLog = 0, IsWatchNetDelay = 0;
    int IsUseBinaryQDT = 1;
    JSON_RECORD_AFTER(VersionCheckLight, authserver, gameserver, waserver, patchrootAOS, patchrootIOS, QdtPass,
                      download_and, download_ios, onpatchdownload, maxPatchVersion, IsCorvaneTracker, IsAppflyer,
                      IsFaceBook, IsEULA, IsArabic, IsDebugLog, IsWatchNetDelay, IsUseBinaryQDT, corvaneURL)

    const std::string& GetPatchRoot() const { return patchrootAOS; }
};

struct MinimumClientVersion {
    int ServerType = 0;  // an EnumAuthServerType
    int ClientVersion = 0;
    JSON_RECORD(ServerType, ClientVersion)
};

// The whole record. Its own members serve a client that no entry fits.
struct VersionCheck : VersionCheckInfo {
    std::vector<VersionCheckInfo> versions;
    std::vector<MinimumClientVersion> minimumClientVersions;
    JSON_RECORD_AFTER(VersionCheckInfo, versions, minimumClientVersions)

    std::string ExtractMinimumInfo() const;  // who its entries are for, without addresses
};

}  // namespace game
