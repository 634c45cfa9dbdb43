// Questions to a patch server outside of a patch run. Each sends one request and calls one of its two callbacks.
//     co_await IsNeedBundlePatch(root, "1.0.5", [this](bool isNeeded) { ... }, [](const std::string& why) { ... });
#pragma once
#include <functional>
#include <string>

#include "engine/Routine.h"

namespace game::QPatch {

enum class IPAMode { DEFAULT, REVIEW, LIVE };
struct URLInfo {
    std::string portrait, replay, web;
};
template <class T>
using OnSuccess = std::function<void(T)>;
using OnError = std::function<void(const std::string& why)>;

engine::Routine IsNeedBundlePatch(std::string root, std::string version, OnSuccess<bool> onSuccess, OnError onError);
engine::Routine CheckIPAMode(std::string root, std::string bundleVersion, OnSuccess<IPAMode> onSuccess,
                             OnError onError);
engine::Routine LoadURLInfo(std::string location, OnSuccess<URLInfo> onSuccess, OnError onError);
engine::Routine GetContentLengthURL(std::string url, OnSuccess<int> onSuccess, OnError onError);  // bytes; -1 unknown

}  // namespace game::QPatch
