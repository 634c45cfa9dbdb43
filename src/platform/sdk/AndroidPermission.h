// Asks for the phone's permissions, by their names there, such as "CAMERA". The commands in
// platform/login/PermissionCommands.h also explain them to the player.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumNames.h"
#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class AndroidPermission {
public:
    enum class CorvanePermissionStatus {
        NONE,
        NOT_OPEND,
        USER_ALLOWED,
        USER_DENIED,
        USER_DENIED_DONT_ASK,
        DETAIL_NOT_OPEN,
        DETAIL_VIEW_CLOSE,
        PERMISSION_VIEW_CLOSE,
        PERMISSION_NOT_EXIST,
        SNACKBAR_DETAIL,
        SNACKBAR_NOT_OPEN,
        SNACKBAR_DISMISSED
    };
    struct CorvanePermission {
        std::string PermissionName;
        CorvanePermissionStatus Status{};
        std::string ToString() const;
    };
    struct CorvanePermissionResult {
        CorvanePermissionStatus PermissionStatus{};  // may be a refusal even if the call succeeded
        std::vector<CorvanePermission> Permissions;
        std::string ToString() const;
    };
    using Callback = engine::Callable<void(const Result&, const CorvanePermissionResult&)>;

    static void SetAutoOpenPermissionView(bool enabled);
    static bool IsAutoOpenPermissionView();
    static bool IsPermissionGranted(std::string_view permission);
    static bool ShouldShowRequestPermissionRationale(std::string_view permission);  // false: the phone won't ask again

    // With `enableChoiceStr`, the player may refuse.
    static void RequestPermission(std::string_view permission, bool enableChoiceStr, Callback callback);
    static void ShowDetailPermissionViewByUI(const std::vector<std::string>& permissions, bool enableChoiceStr,
                                             Callback callback);
    static void ShowPermissionSnack(std::string_view permission, bool enableChoiceStr, Callback callback,
                                    std::int64_t milliseconds = 2000);
    static void ShowApplicationDetailSetting(std::string_view permission, Callback callback);  // the phone's settings
};
const EnumNames& NamesOf(AndroidPermission::CorvanePermissionStatus);

}  // namespace game::Corvane
