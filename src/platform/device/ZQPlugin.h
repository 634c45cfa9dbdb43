// Calls the game's own plugins on the phone. When a plugin fails, the failure is logged and the game goes on.
#pragma once
#include <string>
#include <string_view>

#include "engine/Callable.h"

namespace game {

class ZQPlugin {
public:
    using OnPicture = engine::Callable<void(const std::string& path)>;

    static void SetCopyBufferString(std::string_view text);  // throws when the plugin fails
    static void CopyStringToClipboard(std::string_view text);
    static bool IsEmulator();
    static void ShowAlertDialog(std::string_view title, std::string_view msg, std::string_view positiveButtonName,
                                std::string_view negativeButtonName, bool oneButton);
    static void ShowOBBFileAlertDialog();
    static bool IsNetworkReachable();             // also true when the plugin doesn't answer
    static float GetAvailableStorageSpace();      // megabytes
    static void SetLogEnable(bool bEnable);       // the plugin's own log
    static void OpenGallery(OnPicture callback);  // only the last caller gets the picture
    static void OpenCamera(OnPicture callback);
    // Called once, with the player's answer when the phone next asks for a permission.
    static void SetPermissionCallback(engine::Callable<void(const std::string& answer)> callback);
    static void SetIOSPermissionCallback(engine::Callable<void()> onSuccess, engine::Callable<void()> onFail);
    static std::string GetDeviceVendor();
    static std::string GetDevicePLMNCode();  // identifies the mobile network

    static float GetMemory();  // memory that the program uses, in whole mebibytes
    static void SetKeepScreenOn();
};

class ZQPushPlugin {
public:
    static void InitPushPlugin(bool bLogEnable);
    static bool IsInitPushPlguin();
    static std::string GetPushToken();
    static std::string GetPushJson();  // the push message that the player has opened the game with
};

// Measures how long something takes, on players' phones.
class NPerformancePlugin {
public:
    static void AddTrace(std::string_view Key);
    static void StopTrace(std::string_view Key);
};

namespace ForceTouchExtensions {
constexpr bool IsForceTouch(int /*nTouchIndex*/, float /*fForceRate*/) {
    return false;  // these phones don't measure the pressure of a touch
}
}  // namespace ForceTouchExtensions

}  // namespace game
