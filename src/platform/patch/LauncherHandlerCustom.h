// The game's side of a patch run: asks before a large download, watches storage and network, and informs the start-up.
#pragma once
#include <functional>

#include "platform/patch/LauncherHandler.h"

namespace game::QPatch {

class LauncherHandlerCustom final : public LauncherHandler {
public:
    static constexpr float F_SHOWPOPUP_LIMIT_SIZE = 2;  // MB that are downloaded without a question

    std::function<void()> CALLBACK_PatchRetry;  // the player wants to try again: restarts the game
    std::function<void(const Status&)> CALLBACK_OnUpdateDownloading;
    std::function<void(ERRORLEVEL, const std::string&, Launcher_TaskUnique)> CALLBACK_OnDownloadFinished;

    void OnStart() override;
    void OnProcessAtMainThread(const Status& status) override;
    void OnCheckStart() override;
    bool OnCheckFinalClientVersion(const ClientInfo& info) override;
    void OnFinish(ERRORLEVEL errorLevel, const std::string& errorString, Launcher_TaskUnique task) override;
    void RetryPatch();  // as soon as there is a network

private:
    bool IsDiskSizeAvailable() const;
    void CheckDownloadStart();
    void Show_PatchStart();
    void Show_NotEnoughDiskSpace();
    void Show_PatchFail();
    void Show(const char* title, const std::string& message, const char* button, std::function<void()> accept);
    engine::Routine coShowFailMessage();

    bool m_bShowMsgBox = false;  // a question is open, or the network is being watched
    int m_question = 0;
    engine::RoutineHandle m_watch;
    float f_PatchData_Size = 0;  // MB
    float f_NeedStorageSize = 0;
};

}  // namespace game::QPatch
