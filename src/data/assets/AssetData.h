// What Storage keeps about a loaded asset and about an open bundle.
#pragma once
#include <string>

#include "engine/Assets.h"
#include "engine/Frame.h"

namespace game {

enum class AssetType { Resources, AssetBundle };  // from the program's own resources, or from an asset bundle

struct AssetData {
    AssetType assetType = AssetType::Resources;
    std::string key;                    // see Storage::MakeKey
    engine::Ref<engine::Object> asset;  // empty when its bundle doesn't have it
    double LastAccessTime = engine::frame().time;

    double TimeSinceAccess() const { return engine::frame().time - LastAccessTime; }
    template <class T = engine::Object>
    T* GetAsset() {  // null when the asset isn't a T
        LastAccessTime = engine::frame().time;
        return dynamic_cast<T*>(asset.get());
    }
};

struct AssetBundleData {
    engine::Ref<engine::AssetBundle> assetBundle;  // empty when it could not be opened
    std::string error;
    int refCount = 1;
};

}  // namespace game
