#include "platform/sdk/AndroidPermission.h"

#include "core/text/JsonRecord.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "PermissionPlugin";

const EnumNames& NamesOf(AndroidPermission::CorvanePermissionStatus) {
    static const EnumNames names("CorvanePermissionStatus", {{"NONE", 0},
                                                             {"NOT_OPEND", 1},
                                                             {"USER_ALLOWED", 2},
                                                             {"USER_DENIED", 3},
                                                             {"USER_DENIED_DONT_ASK", 4},
                                                             {"DETAIL_NOT_OPEN", 5},
                                                             {"DETAIL_VIEW_CLOSE", 6},
                                                             {"PERMISSION_VIEW_CLOSE", 7},
                                                             {"PERMISSION_NOT_EXIST", 8},
                                                             {"SNACKBAR_DETAIL", 9},
                                                             {"SNACKBAR_NOT_OPEN", 10},
                                                             {"SNACKBAR_DISMISSED", 11}});
    return names;
}

void AndroidPermission::SetAutoOpenPermissionView(bool enabled) {
    engine::callPlugin(kPlugin, "SetAutoOpenPermissionView", enabled);
}
bool AndroidPermission::IsAutoOpenPermissionView() {
    return engine::callPlugin<bool>(kPlugin, "IsAutoOpenPermissionView");
}
bool AndroidPermission::IsPermissionGranted(std::string_view permission) {
    return engine::callPlugin<bool>(kPlugin, "IsPermissionGranted", permission);
}
bool AndroidPermission::ShouldShowRequestPermissionRationale(std::string_view permission) {
    return engine::callPlugin<bool>(kPlugin, "ShouldShowRequestPermissionRationale", permission);
}

// An unknown status from a newer platform counts as NONE: the caller must get an answer in any case.
static AndroidPermission::CorvanePermissionStatus ReadStatus(const Json& status) {
    AndroidPermission::CorvanePermissionStatus read{};
    static_cast<void>(ReadJson(status, read));
    return read;
}
static CorvaneDelegate ForPermission(AndroidPermission::Callback callback) {
    return [callback = std::move(callback)](const BaseResult& answer) {
        AndroidPermission::CorvanePermissionResult result{.PermissionStatus =
                                                              ReadStatus(answer.Data.At("permisison_status"))};
        if (const auto* const permissions = answer.Data.At("permissions").If<Json::Object>()) {
            for (const auto& [name, status] : *permissions) result.Permissions.push_back({name, ReadStatus(status)});
        }
        callback(answer.CorvaneResult, result);
    };
}
void AndroidPermission::RequestPermission(std::string_view permission, bool enableChoiceStr, Callback callback) {
    Ask(kPlugin, "RequestPermission", ForPermission(std::move(callback)), permission, enableChoiceStr);
}
void AndroidPermission::ShowDetailPermissionViewByUI(const std::vector<std::string>& permissions, bool enableChoiceStr,
                                                     Callback callback) {
    const Json::Object asked = {{"permissions", Json::Array(permissions.begin(), permissions.end())},
                                {"permission_enable_choice", enableChoiceStr}};
    Ask(kPlugin, "ShowDetailPermissionView", ForPermission(std::move(callback)), Json(asked).Write());
}
void AndroidPermission::ShowPermissionSnack(std::string_view permission, bool enableChoiceStr, Callback callback,
                                            std::int64_t milliseconds) {
    Ask(kPlugin, "ShowPermissionSnack", ForPermission(std::move(callback)), permission, enableChoiceStr, milliseconds);
}
void AndroidPermission::ShowApplicationDetailSetting(std::string_view permission, Callback callback) {
    Ask(kPlugin, "ShowApplicationDetailSetting", ForPermission(std::move(callback)), permission);
}

}  // namespace game::Corvane
