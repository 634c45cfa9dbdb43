// The servers that the client was sent to, and what it may do there. TargetServerController fills it.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "core/EnumsFwd.h"

namespace game {

struct BS_ServerInfo;
struct VersionCheckInfo;
enum class EnumReplayData { None, Battle, QDT };

class S3URL {
public:
    static inline std::shared_ptr<const VersionCheckInfo> CurrentServer;  // none until one is chosen
    static inline int MinimumClientVersion = 0;                           // that it still talks to
    static inline std::string WasServerURL, CorvaneURL;
    static inline std::string S3URL_WEST;  // takes the place of the content root that the build names

    static std::string GetContentRoot();            // of what all servers share; ends with a slash
    static EnumAuthServerType GetClientServer();    // those that this build is for
    static EnumAuthServerType GetAuthServerType();  // those that were chosen
    static int GetMaxPatchVersion();                // -1: the final one
    static std::string GetQdtPass();
    static bool IsCorvaneTarcker();
    static bool IsAppflyer();
    static bool IsFaceBook();
    static bool IsEULA();
    static bool IsArabic();
    static bool IsUseBinaryQDT();
    static bool IsDebugLog();
    static bool IsWatchNetDelay();  // slow answers are to be reported

    // Where replays of battles lie, and the tables that they were fought with.
    static std::string GetReplayRoot(EnumAuthServerType type, EnumReplayData kind, std::int64_t engineVersion);

    // A developer's choice in place of the chosen server's own addresses.
    static void SetServerTarget(const BS_ServerInfo& serverInfo, std::size_t index);
};

}  // namespace game
