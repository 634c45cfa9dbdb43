#include "platform/device/ZQPlugin.h"

#include <utility>

#include "core/QDebug.h"
#include "engine/Device.h"
#include "engine/Plugin.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"

namespace game {

static constexpr std::string_view kDevice = "NAndroidPlugin", kPush = "NPushPlugin", kTraces = "NPerformancePlugin";

// Some plugins are called in every frame, so a failure is logged only when it differs from the last one.
static void LogFailure(const std::exception& failure) {
    static std::string s_told;
    if (std::exchange(s_told, failure.what()) != failure.what()) QDebug::LogError(failure);
}
template <class... A>
static void Tell(std::string_view plugin, std::string_view method, const A&... arguments) {
    try {
        engine::callPlugin(plugin, method, arguments...);
    } catch (const std::exception& failure) {
        LogFailure(failure);
    }
}
template <class R>
static R AskOr(R otherwise, std::string_view plugin, std::string_view method) {
    try {
        return engine::callPlugin<R>(plugin, method);
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return otherwise;
    }
}

// Receives the plugins' answers. The plugins address it by its name.
class ZQPluginReciver final : public engine::Component {
public:
    static void describe(engine::Class<ZQPluginReciver>& c) {
        c.message<&ZQPluginReciver::CallUpdateProfilepathChange>("CallUpdateProfilepathChange");
        c.message<&ZQPluginReciver::CallUpdatePermissionChange>("CallUpdatePermissionChange");
        c.message<&ZQPluginReciver::CallUpdateiOSPermissionChange>("CallUpdateiOSPermissionChange");
    }
    static ZQPluginReciver& Instance() {
        if (auto* const found = engine::findFirst<ZQPluginReciver>()) return *found;
        auto& object = *new engine::SceneObject("ZQPluginReciver");
        object.keepOnLoad = true;
        return object.add<ZQPluginReciver>();
    }

    ZQPlugin::OnPicture profileDelegate;
    engine::Callable<void(const std::string&)> permissionDelegate;
    engine::Callable<void()> onIOSPermission, onIOSRefusal;

    void CallUpdateProfilepathChange(std::string path) { std::exchange(profileDelegate, {})(path); }
    void CallUpdatePermissionChange(std::string answer) { std::exchange(permissionDelegate, {})(answer); }
    void CallUpdateiOSPermissionChange(std::string answer) {
        const auto onSuccess = std::exchange(onIOSPermission, {}), onFail = std::exchange(onIOSRefusal, {});
        (answer == "1" ? onSuccess : onFail)();
    }
};

void ZQPlugin::SetCopyBufferString(std::string_view text) {
    engine::callPlugin(kDevice, "setCopyBufferString", text);
}
void ZQPlugin::CopyStringToClipboard(std::string_view text) {
    Tell(kDevice, "CopyStringToClipboard", text);
}
bool ZQPlugin::IsEmulator() {
    return AskOr(false, kDevice, "isEmulator");
}
void ZQPlugin::ShowAlertDialog(std::string_view title, std::string_view msg, std::string_view positiveButtonName,
                               std::string_view negativeButtonName, bool oneButton) {
    Tell(kDevice, "showAlertDialog", title, msg, positiveButtonName, negativeButtonName, "AndroidAlertDialogCallback",
         oneButton);
}
void ZQPlugin::ShowOBBFileAlertDialog() {
    Tell(kDevice, "showOBBFileAlertDialog");
}
bool ZQPlugin::IsNetworkReachable() {
    return AskOr(true, kDevice, "isNetworkReachable");
}
float ZQPlugin::GetAvailableStorageSpace() {
    return AskOr(0.f, kDevice, "getAvailableStorageSpace");
}
void ZQPlugin::SetLogEnable(bool bEnable) {
    Tell(kDevice, "SetLogEnable", bEnable);
}
void ZQPlugin::OpenGallery(OnPicture callback) {
    ZQPluginReciver::Instance().profileDelegate = std::move(callback);
    Tell(kDevice, "openGallery");
}
void ZQPlugin::OpenCamera(OnPicture callback) {
    ZQPluginReciver::Instance().profileDelegate = std::move(callback);
    Tell(kDevice, "openCamera");
}
void ZQPlugin::SetPermissionCallback(engine::Callable<void(const std::string&)> callback) {
    ZQPluginReciver::Instance().permissionDelegate = std::move(callback);
}
void ZQPlugin::SetIOSPermissionCallback(engine::Callable<void()> onSuccess, engine::Callable<void()> onFail) {
    ZQPluginReciver::Instance().onIOSPermission = std::move(onSuccess);
    ZQPluginReciver::Instance().onIOSRefusal = std::move(onFail);
}
std::string ZQPlugin::GetDeviceVendor() {
    return AskOr(std::string(), kDevice, "GetDeviceVendor");
}
std::string ZQPlugin::GetDevicePLMNCode() {
    return AskOr(std::string(), kDevice, "GetDevicePLMNCode");
}

float ZQPlugin::GetMemory() {
    return static_cast<float>(engine::usedMemory() >> 20);
}
void ZQPlugin::SetKeepScreenOn() {
    engine::screen().sleepTimeout = -1;
}

void ZQPushPlugin::InitPushPlugin(bool bLogEnable) {
    Tell(kPush, "SetLogEnable", bLogEnable);
    Tell(kPush, "InitPlugin");
}
bool ZQPushPlugin::IsInitPushPlguin() {
    return AskOr(true, kPush, "IsInitPlugin");
}
std::string ZQPushPlugin::GetPushToken() {
    return AskOr(std::string(), kPush, "GetPushToken");
}
std::string ZQPushPlugin::GetPushJson() {
    return AskOr(std::string(), kPush, "getPushJson");
}

void NPerformancePlugin::AddTrace(std::string_view Key) {
    Tell(kTraces, "AddTrace", Key);
}
void NPerformancePlugin::StopTrace(std::string_view Key) {
    Tell(kTraces, "StopTrace", Key);
}

}  // namespace game
