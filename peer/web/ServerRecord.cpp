/*
 * Answers with the enciphered record that tells a client where its servers are and which version
 * it needs at least.
 */
#include "peer/web/ServerRecord.h"

#include "core/Enums.h"
#include "core/crypto/AESEncrypt.h"
#include "data/settings/NBuildSettings.h"
#include "platform/servers/VersionCheckInfo.h"

namespace peer {

const std::vector<Faults::Kind> ServerRecord::kFaults = {
    {"record-broken", "a server record that can't be deciphered"},
    {"record-minimum", "a server record that asks for a newer client"},
    {"record-none", "a server record without an entry for this client"},
    {"record-empty", "a server record without any server"},
};

WebServer::Answer ServerRecord::Answer(const WebServer::Request& request, Faults& faults) const {
    // Built from the host that the client itself has used, so the addresses are ones that it can
    // reach.
    const std::string root = "http://" + request.headers.at("host");  // all servers here answer at one address
    game::VersionCheck record;
    record.clientversion = clientVersion;
    record.servertype = static_cast<int>(game::EnumAuthServerType::Live);
    record.authplatform = "all";
    record.authserver = record.corvaneURL = root;
    record.waserver = root + "/shop";
    record.patchrootAOS = record.patchrootIOS = root + "/patch";
    record.IsCorvaneTracker = record.IsAppflyer = record.IsFaceBook = record.IsArabic = 0;
    // The entry is a copy of the record as it is now, so the members above must be set before it.
    record.versions.push_back(record);
    record.minimumClientVersions = {{record.servertype, 100}};
    if (faults.Take("record-minimum")) record.minimumClientVersions[0].ClientVersion = 1'000'000;
    if (faults.Take("record-none")) record.versions[0].clientversion = "none";
    // Comes last, as it clears what the other two faults have changed.
    if (faults.Take("record-empty")) record = {};
    const std::string text = game::Util::ObjectToJson(record);
    const auto bytes = game::AESEncrypt::Encrypt(
        text, game::NBuildSettings::Instance().GetApplier<game::BS_ServerRecord>().passPhrase);
    // The plain JSON is sent where the client expects enciphered bytes, so it can't decipher it.
    return {200, faults.Take("record-broken") ? text : *bytes};
}

}  // namespace peer
