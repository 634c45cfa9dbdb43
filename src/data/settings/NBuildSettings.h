// What the build was made for: platform, version, and where data comes from. The build writes it as a text into the
// application; the client reads it when it first asks for a section, and fails when a key is missing there.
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

    int GetBundleVersion() const;  // 0 when it is no number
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
struct BS_LocalData {  // what the player's settings are enciphered with; in the text as Base64
    std::string cipherKey = "dCFOHGmJqVlLBf9Ojgx4gzh8", cipherIV = "tYCD8hNy";
    void Load(const NDataReader& reader);  // throws for another length than the cipher's
};
struct BS_ServerRecord {  // what the record of all servers, and the tables that it speaks of, are enciphered with
    std::string passPhrase = "tundraPk%&^~", qdtPass = "%^&*mumu5678";
    std::string contentRoot;  // where that record lies; ends with a slash
    void Load(const NDataReader& reader);
};
struct BS_Corvane {  // this client's names and keys at the platform and other services; empty where it has none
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
    bool usePatch = false;      // the patcher keeps data files up to date, else they are built in
    bool useBruteLoad = false;  // never in the text
    bool useBinaryQDT = false;
    std::int64_t maxPatchVersion = -1;

    template <class Section>
    Section& GetApplier() {
        LoadAtResources();
        return std::get<Section>(m_items);
    }
    bool LoadAtResources();  // once; without the text everything keeps its default
    void LoadContext(const NDataReader& reader);

private:
    friend class TSingleton<NBuildSettings>;
    NBuildSettings() = default;

    // In the order in which they are read: the player settings need the target of the build.
    std::tuple<BS_Build, BS_QPatch, BS_ExcludeAtDataPath, BS_PlayerSettings, BS_ProjectZQ, BS_WasURL, BS_LocalData,
               BS_ServerRecord, BS_Corvane>
        m_items;
    bool m_isLoadAtResources = false;
};

}  // namespace game
