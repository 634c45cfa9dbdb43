/*
 * Fills the build settings from one sectioned text. GetApplier calls LoadAtResources, which reads
 * the text until that has succeeded once and hands the reader to LoadContext, where each section
 * struct copies its keys into fields. BS_Build writes into the NBuildSettings singleton instead,
 * and BS_PlayerSettings then takes buildTarget from there, so the sections have to load in the
 * tuple's order. Where a Load returns early because its section is absent, the defaults stay.
 */
#include "data/settings/NBuildSettings.h"

#include "core/QDebug.h"
#include "core/text/Base64.h"
#include "core/text/Text.h"
#include "data/settings/NDataReader.h"

namespace game {

// For keys that a section must have: a missing one throws out of Load, and the fields read before
// it keep their new values.
template <class T>
static void Read(const NDataSection& section, std::string_view key, T& field) {
    field = section.ReadKeyData<T>(key);
}
// Overwrites the field even when the key is missing, so the initial value in the header counts
// only when the whole section is absent: without a majorVersion key the field becomes "1", without
// PlayerSettings it stays "0". Text defaults need the explicit <std::string>, or T would be
// deduced both from the field and from a char pointer.
template <class T>
static void ReadOptional(const NDataSection& section, std::string_view key, T& field, T missing = T()) {
    field = section.ReadKeyDataNoException<T>(key, std::move(missing));
}

void BS_Build::Load(const NDataReader& reader) {
    const NDataSection build = reader["Build"];
    if (!build) return;
    // Instance() and not GetApplier: m_isLoadAtResources is still false during a load, so
    // GetApplier would start the load again from within itself.
    NBuildSettings& settings = NBuildSettings::Instance();
    Read(build, "buildTarget", settings.buildTarget);
    Read(build, "binaryName", settings.binaryName);
    Read(build, "OutPath", settings.OutPath);
    Read(build, "buildAssetBundle", settings.buildAssetBundle);
    Read(build, "assetBundleOutputPath", settings.assetBundleOutputPath);
    Read(build, "assetBundleStreamingPath", settings.assetBundleStreamingPath);
    Read(build, "useQdtFromResources", settings.useQdtFromResources);
    Read(build, "usePatch", settings.usePatch);
    Read(build, "useBinaryQDT", settings.useBinaryQDT);
}

void BS_QPatch::Load(const NDataReader& reader) {
    if (const NDataSection patch = reader["QPatch"]) {
        Read(patch, "Type", type);
        Read(patch, "RootPath", rootPath);
    }
    downloadPath = type + "://" + rootPath;
}

void BS_ExcludeAtDataPath::Load(const NDataReader& reader) {
    // Cleared first so that a second load doesn't double the list. Each row is taken whole, and
    // copied because it is only a view into the reader's text.
    excludeAtDataPath.clear();
    for (const NDataRow& row : reader["ExcludeAtDataPath"]) excludeAtDataPath.emplace_back(row.ToDataString());
}

// Runs only for this target, so texts for other targets may leave out the required Android keys.
// ReadIOS fills the same iconsFolder with another default.
static void ReadAndroid(const NDataSection& section, BS_PlayerSettings& player) {
    ReadOptional<std::string>(section, "iconsFolder", player.iconsFolder, "AOS_DEV");
    Read(section, "Android.bundleVersionCode", player.android.bundleVersionCode);
    Read(section, "Android.keystoreName", player.android.keystoreName);
    Read(section, "Android.keystorePass", player.android.keystorePass);
    Read(section, "Android.keyaliasName", player.android.keyaliasName);
    Read(section, "Android.keyaliasPass", player.android.keyaliasPass);
    Read(section, "Android.SDKLevel", player.android.SDKLevel);
    Read(section, "Android.TargetSDK", player.android.TargetSDK);
    Read(section, "Android.nativeBackend", player.android.nativeBackend);
    ReadOptional(section, "Android.ARMv7", player.android.ARMv7);
    ReadOptional(section, "Android.ARM64", player.android.ARM64);
    ReadOptional(section, "Android.BuildAppBundle", player.android.BuildAppBundle);
    Read(section, "Android.obbBuild", player.android.obbBuild);
}
static void ReadIOS(const NDataSection& section, BS_PlayerSettings& player) {
    ReadOptional<std::string>(section, "iconsFolder", player.iconsFolder, "IOS_DEV");
    Read(section, "IOS.serverURL", player.ios.serverURL);
    Read(section, "IOS.certification", player.ios.certification);
    Read(section, "IOS.provision", player.ios.provision);
    Read(section, "IOS.developmentTeam", player.ios.developmentTeam);
    Read(section, "IOS.networkFolder", player.ios.networkFolder);
    ReadOptional(section, "IOS.bundleVersionCode", player.ios.bundleVersionCode);
}
void BS_PlayerSettings::Load(const NDataReader& reader) {
    const NDataSection section = reader["PlayerSettings"];
    if (!section) return;
    Read(section, "productName", productName);
    Read(section, "companyName", companyName);
    Read(section, "UIOrientation", _UIOrientation);
    ReadOptional<std::string>(section, "majorVersion", majorVersion, "1");
    Read(section, "bundleIdentifier", bundleIdentifier);
    Read(section, "bundleVersion", bundleVersion);
    ReadOptional<std::string>(section, "splashFolder", splashFolder, "Default");
    // BS_Build has set this already. Lower case lets "Android" and "android" both match; for any
    // other target neither branch runs and iconsFolder keeps its value.
    const std::string target = ToLower(NBuildSettings::Instance().buildTarget);
    if (target == "android") ReadAndroid(section, *this);
    if (target == "ios") ReadIOS(section, *this);
    Read(section, "defineSymbols", defineSymbols);
    Read(section, "excludeDefineSymbols", excludeDefineSymbols);
}
int BS_PlayerSettings::GetBundleVersion() const {
    return ParseData<int>(bundleVersion).value_or(0);
}

void BS_ProjectZQ::Load(const NDataReader& reader) {
    const NDataSection project = reader["Project:ZQ"];
    if (!project) return;
    Read(project, "ServerName", ServerName);
    Read(project, "FTPPath", FTPPath);
}

void BS_WasURL::Load(const NDataReader& reader) {
    const NDataSection was = reader["WasURL"];
    if (!was) return;
    Read(was, "URLPath", URLPath);
    // The key must be there but may be empty, and then NBuildSettings keeps the WasURL it had.
    if (!URLPath.empty()) NBuildSettings::Instance().WasURL = URLPath;
}

// Decodes one Base64 value and demands exactly `size` bytes. 24 bytes take 32 characters; 8 bytes
// take 12, the last a padding "=", which survives because a line is split at its first "=" only.
static std::string ReadCipherPart(const NDataSection& section, std::string_view key, std::size_t size) {
    const Result<std::string> part = FromBase64(section[key].str);
    if (!part || part->size() != size)
        throw std::invalid_argument(Error("[LocalData] ", key, " takes ", size, " bytes").why);
    return *part;
}
void BS_LocalData::Load(const NDataReader& reader) {
    const NDataSection section = reader["LocalData"];
    if (!section) return;
    // The present value sets the length to demand: 24 bytes here and 8 for cipherIV, from the
    // defaults in the header. A default of another length would change what the text must hold.
    cipherKey = ReadCipherPart(section, "cipherKey", cipherKey.size());
    cipherIV = ReadCipherPart(section, "cipherIV", cipherIV.size());
}

void BS_ServerRecord::Load(const NDataReader& reader) {
    const NDataSection section = reader["ServerRecord"];
    if (!section) return;
    Read(section, "passPhrase", passPhrase);
    Read(section, "qdtPass", qdtPass);
    ReadOptional(section, "contentRoot", contentRoot);
}

void BS_Corvane::Load(const NDataReader& reader) {
    const NDataSection section = reader["Corvane"];
    if (!section) return;
    // All keys are optional, so a text may name just the services it uses; a key left out makes
    // its field empty or false.
    ReadOptional(section, "clientSecret", clientSecret);
    ReadOptional(section, "googleServerID", googleServerID);
    ReadOptional(section, "facebookAppID", facebookAppID);
    ReadOptional(section, "pushSenderID", pushSenderID);
    ReadOptional(section, "logProjectKey", logProjectKey);
    ReadOptional(section, "attributionKey", attributionKey);
    ReadOptional(section, "advertUnit", advertUnit);
    ReadOptional(section, "admobUnit", admobUnit);
    ReadOptional(section, "gatewayURL", gatewayURL);
    ReadOptional(section, "webURL", webURL);
    ReadOptional(section, "trackerURL", trackerURL);
    ReadOptional(section, "trackerQAURL", trackerQAURL);
    ReadOptional(section, "translationURL", translationURL);
    ReadOptional(section, "translationKey", translationKey);
    ReadOptional(section, "developerLogin", developerLogin);
}

bool NBuildSettings::LoadAtResources() {
    if (m_isLoadAtResources) return true;
    NDataReader reader;
    // Not Load, which picks its source by usePatch: that value comes from this very text. On
    // failure the flag stays unset, so each later GetApplier tries and logs again.
    if (!reader.LoadFromResources("BuildSettings")) {
        QDebug::LogError("Failed BuildSettings! in Resources/BuildSettings.txt");
        return false;
    }
    LoadContext(reader);
    // Set last, so that after a section has thrown the next call reads everything again.
    return m_isLoadAtResources = true;
}
void NBuildSettings::LoadContext(const NDataReader& reader) {
    // The comma fold calls Load from left to right, in the order of the tuple.
    std::apply([&](auto&... sections) { (sections.Load(reader), ...); }, m_items);
}

}  // namespace game
