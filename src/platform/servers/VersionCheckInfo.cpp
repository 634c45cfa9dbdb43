/*
 * Gives each entry the build's table password as its default, and writes a short form of the
 * record that shows which clients it covers.
 */
#include "platform/servers/VersionCheckInfo.h"

#include "data/settings/NBuildSettings.h"

namespace game {

VersionCheckInfo::VersionCheckInfo() : QdtPass(NBuildSettings::Instance().GetApplier<BS_ServerRecord>().qdtPass) {}

std::string VersionCheck::ExtractMinimumInfo() const {
    Json record = ToJson<VersionCheckLight>(*this);
    auto members = *record.If<Json::Object>();
    // Copying into VersionCheckLight cuts off the addresses and the password.
    members.emplace_back("versions", ToJson(std::vector<VersionCheckLight>(versions.begin(), versions.end())));
    members.emplace_back("minimumClientVersions", ToJson(minimumClientVersions));
    return Json(std::move(members)).Write(4);
}

}  // namespace game
