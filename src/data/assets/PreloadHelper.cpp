/*
 * Registers the pools of a stage over several frames: the list is collected once, and the routine
 * goes on in the next frame when its 25 ms slice is used up.
 */
#include "data/assets/PreloadHelper.h"

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/scene/GameObjectPool.h"
#include "core/time/IntervalChecker.h"
#include "data/assets/ResourcesEx.h"

namespace game {

engine::Routine PreloadHelper::Load() {
    if (IsPreloaded) co_return;
    if (!OnLoadPreloadList) co_return QDebug::LogError("OnLoadPreloadList == null");
    // The flag is set before the callback runs, so a second Load reuses the list instead of
    // appending to it.
    if (!std::exchange(hasPreloadList, true)) OnLoadPreloadList(PreloadList);
    co_await ProcessPreLoad(PreloadList);
    // Set only at the end: a Load that was cut off goes through the whole list again.
    IsPreloaded = true;
}

engine::Routine PreloadHelper::ProcessPreLoad(std::vector<PreloadData> preloadList) {
    IntervalChecker slice(25ms);
    for (const PreloadData& wanted : preloadList) {
        ResourcesEx::RegistPool(
            {.Group = std::string(Defines::PoolGroup::FIELD),  // the same for every stage
             .AssetBundleOrPath = std::string(GamePath::GetPathOrAssetBundleName(wanted.assetType, wanted.filename)),
             .AssetName = wanted.filename,
             .InitialCount = wanted.initCount,
             .IncrementCount = 2,
             .LifeTime = ResourcesEx::LifeTimeOfPool});
        if (slice.IsTimed()) co_await engine::nextFrame();
    }
}

}  // namespace game
