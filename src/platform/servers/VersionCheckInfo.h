// What the server record tells a client of this version: where its servers and patches are, and what is switched on.
// Members are named as in the record.
#pragma once
#include <string>
#include <vector>

#include "core/text/JsonRecord.h"

namespace game {

struct VersionCheckLight {  // which clients an entry is for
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
    std::string QdtPass;  // password of encrypted tables; the build's own if the record has none
    std::string download_and, download_ios;
    std::string onpatchdownload = "1";  // empty or "1": patch; else data comes from the build
    int maxPatchVersion = -1;           // the patch to update to; -1: the latest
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

// The whole record. Its own members are for clients that none of its entries fits.
struct VersionCheck : VersionCheckInfo {
    std::vector<VersionCheckInfo> versions;
    std::vector<MinimumClientVersion> minimumClientVersions;
    JSON_RECORD_AFTER(VersionCheckInfo, versions, minimumClientVersions)

    std::string ExtractMinimumInfo() const;  // which clients its entries are for, without addresses
};

}  // namespace game
