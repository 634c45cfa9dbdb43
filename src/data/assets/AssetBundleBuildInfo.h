// Lists the asset bundles of the build and tells which of them holds an asset. It is the file "buildInfo" beside the
// bundles; tools/write_bundles.py writes both.
#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "core/text/JsonRecord.h"

namespace game {

namespace ABInfo {
inline constexpr std::string_view OUTPUT_FOLDER = "AssetBundles";
inline constexpr std::string_view MANIFEST_LOAD_ASSET_NAME = "AssetBundleManifest";  // name of both bundle and asset
inline constexpr std::string_view BUILD_INFO = "buildInfo";
inline constexpr std::string_view STREAMING_PATH = "StreamingAssets";
}  // namespace ABInfo

struct AssetBundleBuildInfo {
    using Hash = std::array<std::uint64_t, 2>;
    struct GFileInfo {
        std::int64_t m_Size = 0;
        std::string m_Hash;  // 32 hexadecimal digits
        Hash GetHash() const;
        JSON_RECORD(m_Size, m_Hash)
    };
    std::map<std::string, GFileInfo, std::less<>> m_Resources, m_Scenes;  // by the bundle's name
    std::map<std::string, std::string, std::less<>> m_PackName;           // bundle by key: "territory/territory_farm"
    JSON_RECORD(m_Resources, m_Scenes, m_PackName)

    const GFileInfo* GetFileInfo(std::string_view assetBundleName) const;
    std::string_view GetAssetBundleName(std::string_view assetKey) const;  // empty when no bundle holds it
    Hash GetHash(std::string_view assetBundleName) const;                  // zeros for an unknown one
    void Clear() { *this = {}; }
    bool IsContains(std::string_view assetBundleName) const { return GetFileInfo(assetBundleName) != nullptr; }
};

}  // namespace game
