// Settings of the build: platform, version, and where data comes from. They are a text inside the application, which is
// read when a section is first asked for; a missing key throws an exception.
//     const int version = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().GetBundleVersion();
#pragma once
#include <cstdint>
#include <string>
#include <tuple>
#include <vector>

#include "core/TSingleton.h"

namespace game {

class NDataReader;

struct BS_Build {  // fills NBuildSettings itself
    void Load(const NDataReader& reader);
};
struct BS_QPatch {
    std::string type, rootPath, downloadPath;
    void Load(const NDataReader& reader);
};
struct BS_ExcludeAtDataPath {
    std::vector<std::string> excludeAtDataPath;
    void Load(const NDataReader& reader);
};
struct BS_PlayerSettings {
    std::string productName, companyName, _UIOrientation, bundleIdentifier, bundleVersion;
    std::string majorVersion = "0";
    std::string defineSymbols, excludeDefineSymbols, iconsFolder, splashFolder;
    struct Android {
        int bundleVersionCode = 0;
        std::string keystoreName, keystorePass, keyaliasName, keyaliasPass, SDKLevel, TargetSDK;
        bool nativeBackend = false, ARMv7 = true, ARM64 = true, BuildAppBundle = false, obbBuild = false;
    } android;
    struct IOS {
        std::string serverURL, certification, provision, developmentTeam, networkFolder;
        int bundleVersionCode = 0;
    } ios;

    int GetBundleVersion() const;  // 0 if bundleVersion isn't a number
    void Load(const NDataReader& reader);
};
struct BS_ProjectZQ {
    std::string ServerName, FTPPath;
    void Load(const NDataReader& reader);
};
struct BS_WasURL {
    std::string URLPath;
    void Load(const NDataReader& reader);
};
struct BS_LocalData {  // key that encrypts the player's settings; Base64 in the text
    std::string cipherKey = "dCFOHGmJqVlLBf9Ojgx4gzh8", cipherIV = "tYCD8hNy";
    void Load(const NDataReader& reader);  // throws if a value has the wrong length
};
struct BS_ServerRecord {  // passwords of the record of all servers, and of the tables that it names
    std::string passPhrase = "tundraPk%&^~", qdtPass = "%^&*mumu5678";
    std::string contentRoot;  // where that record is; ends with a slash
    void Load(const NDataReader& reader);
};
struct BS_Corvane {  // the client's ids and keys for the platform and other services; empty: it has none
    std::string clientSecret, googleServerID, facebookAppID, pushSenderID, logProjectKey, attributionKey;
    std::string advertUnit, admobUnit;  // of the two services with adverts
    std::string gatewayURL, webURL, trackerURL, trackerQAURL;
    std::string translationURL, translationKey;  // of a service that translates texts
    bool developerLogin = false;                 // testers choose server and account by hand, without the platform
    void Load(const NDataReader& reader);
};

class NBuildSettings final : public TSingleton<NBuildSettings> {
public:
    std::string buildTarget;
    std::string binaryName = "noname";
    std::string OutPath;
    std::string assetBundleOutputPath = "AssetBundles";
    std::string assetBundleStreamingPath = "Assets/StreamingAssets/AssetBundles";
    std::string WasURL;
    bool buildAssetBundle = false, useQdtFromResources = false;

    // The server's version check replaces these before any table loads.
    bool usePatch = false;      // true: the patcher keeps data files up to date; false: they are built in
    bool useBruteLoad = false;  // isn't in the settings text
    bool useBinaryQDT = false;
    std::int64_t maxPatchVersion = -1;

    template <class Section>
    Section& GetApplier() {
        LoadAtResources();
        return std::get<Section>(m_items);
    }
    bool LoadAtResources();  // reads the text once; without a text, all values keep their defaults
    void LoadContext(const NDataReader& reader);

private:
    friend class TSingleton<NBuildSettings>;
    NBuildSettings() = default;

    // They are read in this order: the player settings depend on the build's target.
    std::tuple<BS_Build, BS_QPatch, BS_ExcludeAtDataPath, BS_PlayerSettings, BS_ProjectZQ, BS_WasURL, BS_LocalData,
               BS_ServerRecord, BS_Corvane>
        m_items;
    bool m_isLoadAtResources = false;
};

}  // namespace game
