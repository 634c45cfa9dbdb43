#include "data/assets/AssetBundleBuildInfo.h"

namespace game {

const AssetBundleBuildInfo::GFileInfo* AssetBundleBuildInfo::GetFileInfo(std::string_view assetBundleName) const {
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
