/*
 * Answers questions about the chosen server from one shared record, CurrentServer, with fixed
 * values as fallbacks while none is chosen. The switches read it through IsOn, and GetReplayRoot
 * builds on GetContentRoot, which doesn't need the record. The record is const, so SetServerTarget
 * swaps in a changed copy instead of editing it.
 */
#include "platform/servers/S3URL.h"

#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/settings/BS_ServerInfo.h"
#include "data/settings/NBuildSettings.h"
#include "platform/servers/VersionCheckInfo.h"

namespace game {

std::string S3URL::GetContentRoot() {
    return S3URL_WEST.empty() ? NBuildSettings::Instance().GetApplier<BS_ServerRecord>().contentRoot : S3URL_WEST;
}
EnumAuthServerType S3URL::GetClientServer() {
    return EnumAuthServerType::Live;
}
EnumAuthServerType S3URL::GetAuthServerType() {
    return CurrentServer ? static_cast<EnumAuthServerType>(CurrentServer->servertype) : GetClientServer();
}
int S3URL::GetMaxPatchVersion() {
    return CurrentServer ? CurrentServer->maxPatchVersion : -1;
}
std::string S3URL::GetQdtPass() {
    return CurrentServer ? CurrentServer->QdtPass : "";
}

// The pointer to member picks the switch. Without a chosen server the switch is off, even if its
// member defaults to 1.
static bool IsOn(int VersionCheckInfo::*flag) {
    return S3URL::CurrentServer && S3URL::CurrentServer.get()->*flag > 0;
}
bool S3URL::IsCorvaneTarcker() {
    return IsOn(&VersionCheckInfo::IsCorvaneTracker);
}
bool S3URL::IsAppflyer() {
    return IsOn(&VersionCheckInfo::IsAppflyer);
}
bool S3URL::IsFaceBook() {
    return IsOn(&VersionCheckInfo::IsFaceBook);
}
bool S3URL::IsEULA() {
    return IsOn(&VersionCheckInfo::IsEULA);
}
bool S3URL::IsArabic() {
    return IsOn(&VersionCheckInfo::IsArabic);
}
bool S3URL::IsUseBinaryQDT() {
    return IsOn(&VersionCheckInfo::IsUseBinaryQDT);
}
bool S3URL::IsDebugLog() {
    return IsOn(&VersionCheckInfo::IsDebugLog);
}
bool S3URL::IsWatchNetDelay() {
    return IsOn(&VersionCheckInfo::IsWatchNetDelay);
}

std::string S3URL::GetReplayRoot(EnumAuthServerType type, EnumReplayData kind, std::int64_t engineVersion) {
    if (kind == EnumReplayData::None) return "";
    // Types other than Live and QA share "dev". Live, Battle and version 12 give
    // replay/live/battle/12 after the content root, which brings its own slash.
    const char* const server = type == EnumAuthServerType::Live ? "live"
                               : type == EnumAuthServerType::QA ? "qa"
                                                                : "dev";
    return *Format("{0}replay/{1}/{2}/{3}", GetContentRoot(), server, kind == EnumReplayData::Battle ? "battle" : "qdt",
                   engineVersion);
}

void S3URL::SetServerTarget(const BS_ServerInfo& serverInfo, std::size_t index) {
    // A server must have been chosen before, since its switches, password and patch limit are
    // carried over. One index picks the matching entry from each list.
    VersionCheckInfo server = *CurrentServer;
    server.authserver = serverInfo.AuthServerIP.at(index);
    server.gameserver = serverInfo.GameServerIP.at(index);
    server.waserver = serverInfo.WasServerURL.at(index);
    server.patchrootAOS = serverInfo.PatchAOS.at(index);
    server.patchrootIOS = serverInfo.PatchIOS.at(index);
    server.corvaneURL = serverInfo.CorvaneURL.at(index);
    // Swapped in last, so an `at` that throws leaves the old record in place. Holders of the old
    // pointer keep reading it unchanged.
    CurrentServer = std::make_shared<const VersionCheckInfo>(std::move(server));
}

}  // namespace game
