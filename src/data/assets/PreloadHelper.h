// Creates the pools of objects that a stage will need soon, spread over several frames. Each stage keeps one helper:
//     PreloadHelper s_preload([](auto& list) { list.push_back({eAssetType::TERRITORY, "territory_farm", 1}); });
//     co_await s_preload.Load();
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "data/settings/GamePath.h"
#include "engine/Routine.h"

namespace game {

struct PreloadData {
    GamePath::eAssetType assetType = GamePath::eAssetType::NONE;
    std::string filename;
    int initCount = 0;
    int limitCount = 0;  // for code that makes its own pools; those made here have no limit
    bool operator==(const PreloadData& other) const {  // whether both mean the same template
        return assetType == other.assetType && filename == other.filename;
    }
};

class PreloadHelper {
public:
    using LoadPreloadList = std::function<void(std::vector<PreloadData>&)>;

    explicit PreloadHelper(LoadPreloadList fnLoadPreloadList) : OnLoadPreloadList(std::move(fnLoadPreloadList)) {}

    bool IsPreloaded = false;  // pools that were dropped since are made again when they are needed
    engine::Routine Load();

private:
    static engine::Routine ProcessPreLoad(std::vector<PreloadData> preloadList);

    LoadPreloadList OnLoadPreloadList;  // called once
    std::vector<PreloadData> PreloadList;
    bool hasPreloadList = false;
};

}  // namespace game
