// Commands that ask the player for the phone's permissions and explain what they are for. CorvaneLoginManager runs
// them:
//     CorvaneLoginManager::Execute<Corvane_ShowPermissionSnack>(PermissionRequest{
//         .permission = "CAMERA", .isOptional = true, .onSuccess = [] { … }, .onFail = [] { … }});
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/Routine.h"

namespace game {

struct PermissionRequest {
    std::string permission;
    bool isOptional = false;  // the game can go on without the permission; otherwise it asks again
    std::function<void()> onSuccess = {}, onFail = {};
    std::string_view title = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_POPUP_TITLE",  // text keys
        text = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_POPUP_CONTENT";
};

struct Corvane_ShowPermissionSnack {  // explains first, then asks: begin here
    static void Execute(const PermissionRequest& request);
};
struct Corvane_RequestPermission {  // shows the phone's own question
    static void Execute(const PermissionRequest& request);
};
struct Corvane_ShowPermissionSnack_RECORD_AUDIO {
    static void Execute(std::function<void()> onSuccess, std::function<void()> onFail);
};
struct Corvane_RequestShowApplicationDetailSetting {  // opens the phone's settings for the game
    static void Execute(std::string_view permission, std::function<void()> onSuccess, std::function<void()> onFail);
};
struct Corvane_ShowPermissionSnack_WRITE_EXTERNAL_STORAGE {  // asks until the permission is granted or refused for good
    static engine::Routine ExecuteCO();
};

}  // namespace game
