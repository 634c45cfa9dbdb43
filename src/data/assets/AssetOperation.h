// A load that takes several frames. It can be waited for, tells its progress, and then holds the result.
//     const auto loading = ResourcesEx::LoadAsync("ui", "GUI_MailWindow");
//     co_await loading->WaitUntilDone();
//     if (auto* window = loading->GetAsset<engine::SceneObject>()) window->clone();
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "core/Ptr.h"
#include "data/assets/AssetData.h"
#include "engine/Assets.h"
#include "engine/Callable.h"

namespace game {

class Operation : public std::enable_shared_from_this<Operation> {
public:
    virtual ~Operation() = default;
    std::string error;                            // empty unless it failed
    std::optional<engine::AssetRequest> request;  // the engine's request that it waits for

    virtual bool IsDone() const = 0;
    virtual float progress() const {  // below 1 until the storage has taken the result
        if (IsDone()) return 1;
        return request ? std::min(request->progress(), 0.999f) : 0;
    }
    engine::Wait WaitUntilDone() const {
        return engine::until([self = shared_from_this()] { return self->IsDone(); });
    }
};

class AssetOperation : public Operation {
public:
    using Callback = engine::Callable<void(AssetOperation&)>;  // also called when the load failed

    AssetOperation(AssetType type, std::string_view bundleOrPath, std::string_view name, Callback onCompleted = {})
        : assetType(type), assetBundleOrPathName(bundleOrPath), assetName(name), fnCompleted(std::move(onCompleted)) {}

    const AssetType assetType;
    const std::string assetBundleOrPathName, assetName;
    const Callback fnCompleted;
    Ptr<AssetData> assetData;  // null until the asset is loaded

    bool IsDone() const override { return !error.empty() || assetData; }
    template <class T>
    T* GetAsset() const {
        return assetData ? assetData->template GetAsset<T>() : nullptr;
    }
};

// Done as soon as the engine has loaded the asset, even if the storage hasn't taken it yet.
class AssetBundleOperation : public AssetOperation {
public:
    using AssetOperation::AssetOperation;
    bool IsDone() const override { return !error.empty() || (request && request->done()); }
};

// Many loads in one operation.
class AssetBundleAllSimulationOperaion : public AssetOperation {
public:
    using AssetOperation::AssetOperation;
    void IncreaseCountWaiting() { ++m_waitingFor; }
    void IncreaseCountCompleted() { ++m_completed; }
    bool IsDone() const override { return m_completed == m_waitingFor; }
    float progress() const override {
        if (!error.empty()) return 1;
        return m_waitingFor > 0 ? static_cast<float>(m_completed) / static_cast<float>(m_waitingFor) : 0;
    }

private:
    int m_waitingFor = 0, m_completed = 0;
};

// Loads a scene from a bundle.
class LevelOperation : public Operation {
public:
    LevelOperation(std::string_view bundle, std::string_view level, engine::SceneMode mode)
        : assetBundleName(bundle), levelName(level), sceneMode(mode) {}

    const std::string assetBundleName, levelName;
    const engine::SceneMode sceneMode;
    bool isDone = false;

    bool IsDone() const override { return !error.empty() || isDone; }
};

}  // namespace game
