/*
 * Looks up bundles by name and assets by key in the maps of the build info. The results of
 * GetFileInfo and GetAssetBundleName point into these maps, so they must not be used after Clear.
 */
#include "data/assets/AssetBundleBuildInfo.h"

#include <algorithm>
#include <charconv>

namespace game {

AssetBundleBuildInfo::Hash AssetBundleBuildInfo::GFileInfo::GetHash() const {
    Hash hash{};
    const char* digits = m_Hash.data();
    for (std::uint64_t& half : hash) {
        const char* const end = std::min(digits + 16, m_Hash.data() + m_Hash.size());
        // Continues where the last half ended. Without digits left, the half stays zero: "ff"
        // gives 255 and 0.
        digits = std::from_chars(digits, end, half, 16).ptr;
    }
    return hash;
}
AssetBundleBuildInfo::Hash AssetBundleBuildInfo::GetHash(std::string_view assetBundleName) const {
    const GFileInfo* const file = GetFileInfo(assetBundleName);
    return file ? file->GetHash() : Hash();
}

const AssetBundleBuildInfo::GFileInfo* AssetBundleBuildInfo::GetFileInfo(std::string_view assetBundleName) const {
    // Resources come first, so they win if a scene bundle has the same name.
    for (const auto* bundles : {&m_Resources, &m_Scenes}) {
        if (const auto found = bundles->find(assetBundleName); found != bundles->end()) return &found->second;
    }
    return nullptr;
}

std::string_view AssetBundleBuildInfo::GetAssetBundleName(std::string_view assetKey) const {
    const auto found = m_PackName.find(assetKey);
    return found == m_PackName.end() ? std::string_view() : found->second;
}

}  // namespace game
