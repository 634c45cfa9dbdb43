// Asks the player for what the phone lets the game do only with his leave, and explains why. CorvaneLoginManager runs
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
    bool isOptional = false;  // the game can go on without it; else the player is asked again
    std::function<void()> onSuccess = {}, onFail = {};
    std::string_view title = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_POPUP_TITLE",  // text keys
        text = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_POPUP_CONTENT";
};

struct Corvane_ShowPermissionSnack {  // explains first: begin here
    static void Execute(const PermissionRequest& request);
};
struct Corvane_RequestPermission {  // the phone's own question
    static void Execute(const PermissionRequest& request);
};
struct Corvane_ShowPermissionSnack_RECORD_AUDIO {
    static void Execute(std::function<void()> onSuccess, std::function<void()> onFail);
};
struct Corvane_RequestShowApplicationDetailSetting {  // the phone's settings of the game
    static void Execute(std::string_view permission, std::function<void()> onSuccess, std::function<void()> onFail);
};
struct Corvane_ShowPermissionSnack_WRITE_EXTERNAL_STORAGE {  // until it is given, or refused for good
    static engine::Routine ExecuteCO();
};

}  // namespace game
