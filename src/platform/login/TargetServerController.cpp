/*
 * Fetches the enciphered record of all servers, picks the entry for this build and publishes its
 * addresses through S3URL and the build settings. LoadConfigServerInfo runs the steps in order:
 * FindServerVersion refreshes the stored record, DecideServerInfo chooses from it and Apply copies
 * the choice to where other code reads it. The record outlives a search, so a failed download
 * falls back to the one received before. IsValidBundleVersion depends on the chosen server and
 * returns false until there is one.
 */
#include "platform/login/TargetServerController.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/crypto/AESEncrypt.h"
#include "core/text/Number.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Device.h"
#include "engine/WebRequest.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"

namespace game {

// The last record that was received. It stays in use when a later one can't be fetched.
static std::optional<VersionCheck> s_versionCheck;

// Replaces the stored record only after download, deciphering and parsing have all worked. A
// failure at any step leaves the earlier record as it was.
static engine::Routine FindServerVersion() {
    engine::WebRequest request(S3URL::GetContentRoot() + "version/server_info_zq_live.bin");
    request.timeout = 15;
    request.maxSize = 1 << 20;  // far more than a genuine record needs
    co_await request.send();
    if (!request.ok()) {
        QDebug::LogError("Http Network Error : {0} {1}", request.url, request.error());
        co_return;
    }
    const std::string& passPhrase = NBuildSettings::Instance().GetApplier<BS_ServerRecord>().passPhrase;
    const Result<std::string> text = AESEncrypt::Decrypt(request.text(), passPhrase);
    if (text) {
        if (auto record = Util::JsonToObject<VersionCheck>(*text)) s_versionCheck = std::move(*record);
    } else {
        QDebug::LogError("The server record can't be deciphered: {0}", text.Why());
    }
}

// Relies on the order of EnumAuthServerType: whatever lies from Review_1 to LiveBackUp counts,
// including a value inserted between them later.
static bool IsForLiveClients(int serverType) {
    return serverType >= static_cast<int>(EnumAuthServerType::Review_1) &&
           serverType <= static_cast<int>(EnumAuthServerType::LiveBackUp);
}
// An entry with platform 0 fits every device; otherwise an iPhone needs 2 and other devices 1. The
// version must be the same text, so a build "120" doesn't take an entry for "121".
static bool IsForThisClient(const VersionCheckInfo& server) {
    const int own = engine::device().platform == engine::Platform::IPhone ? 2 : 1;
    const bool forPlatform = server.platform == 0 || server.platform == own;
    const bool forNation = server.nationalCode == 0 || server.nationalCode == -1;
    return forPlatform && forNation && IsForLiveClients(server.servertype) &&
           server.clientversion == NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion;
}
// The first entry that fits decides, even when it then turns out to be for another way to log in.
static const VersionCheckInfo* DecideServerInfo() {
    if (!s_versionCheck) return nullptr;
    const auto found = std::ranges::find_if(s_versionCheck->versions, IsForThisClient);
    if (found != s_versionCheck->versions.end() && found->authplatform == "all") return &*found;
    // The record is itself a server entry and serves as the fallback when no listed one can be
    // used. The returned pointer leads into s_versionCheck, so it must be used before a new record
    // replaces that.
    if (!s_versionCheck->authserver.empty()) return &*s_versionCheck;
    QDebug::LogError("The server record names no server for this client.");
    return nullptr;
}

static void Apply(const VersionCheckInfo& server) {
    // A copy, so that CurrentServer stays valid when a later search replaces the record.
    S3URL::CurrentServer = std::make_shared<const VersionCheckInfo>(server);
    S3URL::WasServerURL = server.waserver;
    S3URL::CorvaneURL = server.corvaneURL;
    NBuildSettings::Instance().GetApplier<BS_QPatch>().rootPath = server.patchrootAOS;
    S3URL::MinimumClientVersion = 0;  // an earlier record may have named one
    // The first minimum for the chosen server's type counts; without one, the 0 set above stays.
    for (const MinimumClientVersion& minimum : s_versionCheck->minimumClientVersions) {
        if (minimum.ServerType != server.servertype) continue;
        S3URL::MinimumClientVersion = minimum.ClientVersion;
        break;
    }
}

// Compares as numbers: build 120 passes for a server version of 118 or 120 but not 121. A missing
// server or a version that isn't a number gives false.
bool TargetServerController::IsValidBundleVersion() {
    const std::string& bundle = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion;
    const auto own = ParseNumber<int>(bundle);
    if (!own) {
        QDebug::LogError("Can't parse the bundleVersion: {0}", bundle);
        return false;
    }
    if (!S3URL::CurrentServer) {
        QDebug::LogError("CurrentServer is null.");
        return false;
    }
    const auto wanted = ParseNumber<int>(S3URL::CurrentServer->clientversion);
    if (!wanted) QDebug::LogError("Can't parse the clientversion: {0}", S3URL::CurrentServer->clientversion);
    return wanted && *own >= *wanted;
}

engine::Routine TargetServerController::LoadConfigServerInfo() {
    Reset();
    co_await FindServerVersion();  // meanwhile, the patch may go on with the server that is known
    if (const VersionCheckInfo* const server = DecideServerInfo()) {
        Apply(*server);
        TargetServerSet = true;
    } else {
        // Cleared only now, after the search has failed, so the earlier server could be used
        // during the wait. The other addresses that Apply set keep their values.
        S3URL::CurrentServer = nullptr;
    }
    // Set last, so that whoever sees IsDone also finds TargetServerSet and CurrentServer settled.
    IsDone = true;
}

}  // namespace game
