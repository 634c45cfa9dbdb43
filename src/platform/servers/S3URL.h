// The servers that this client uses, and what is switched on there. TargetServerController fills it.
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
    static inline std::shared_ptr<const VersionCheckInfo> CurrentServer;  // null until a server is chosen
    static inline int MinimumClientVersion = 0;                           // oldest client that the server accepts
    static inline std::string WasServerURL, CorvaneURL;
    static inline std::string S3URL_WEST;  // if set, replaces the build's content root

    static std::string GetContentRoot();            // address of what all servers share; ends with a slash
    static EnumAuthServerType GetClientServer();    // the type of servers that this build is for
    static EnumAuthServerType GetAuthServerType();  // the type of the chosen server
    static int GetMaxPatchVersion();                // -1: the latest patch
    static std::string GetQdtPass();
    static bool IsCorvaneTarcker();
    static bool IsAppflyer();
    static bool IsFaceBook();
    static bool IsEULA();
    static bool IsArabic();
    static bool IsUseBinaryQDT();
    static bool IsDebugLog();
    static bool IsWatchNetDelay();  // slow answers are to be reported

    // The address of replays of battles, or of the tables that these battles were fought with.
    static std::string GetReplayRoot(EnumAuthServerType type, EnumReplayData kind, std::int64_t engineVersion);

    // Replaces the chosen server's addresses by those that a developer has selected.
    static void SetServerTarget(const BS_ServerInfo& serverInfo, std::size_t index);
};

}  // namespace game
