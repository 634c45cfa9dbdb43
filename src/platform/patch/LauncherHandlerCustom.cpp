#include "platform/patch/LauncherHandlerCustom.h"

#include <cmath>

#include "core/Enums.h"
#include "core/PlayerMessage.h"
#include "core/text/Number.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "engine/Application.h"
#include "engine/Device.h"
#include "platform/patch/Launcher.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"

namespace game::QPatch {

static bool IsNetworkReachable() {
    return engine::device().reachability != engine::Reachability::None;
}

void LauncherHandlerCustom::OnStart() {
    LauncherHandler::OnStart();
    m_bShowMsgBox = false;
}

void LauncherHandlerCustom::OnCheckStart() {
    if (m_bShowMsgBox || taskResult != Consent::Awaited) return;
    if (!IsNetworkReachable()) return Show_PatchFail();
    const auto bytes = static_cast<float>(Launcher::Instance().progress.status.totalDownloadSize);
    f_PatchData_Size = bytes / 1024 / 1024;
    f_NeedStorageSize = 1.5f * f_PatchData_Size;
    if (!IsDiskSizeAvailable()) return Show_NotEnoughDiskSpace();
    f_PatchData_Size > F_SHOWPOPUP_LIMIT_SIZE ? Show_PatchStart() : CheckDownloadStart();
}
bool LauncherHandlerCustom::IsDiskSizeAvailable() const {
    return f_NeedStorageSize < engine::freeDiskMB();
}
void LauncherHandlerCustom::CheckDownloadStart() {
    taskResult = Consent::Given;
    CorvaneTrackerManager::TrackerEventFunnelDownloadStart();
}

// Every other answer quits the application: without its data the game can't start.
void LauncherHandlerCustom::Show(const char* title, const std::string& message, const char* button,
                                 std::function<void()> accept) {
    m_bShowMsgBox = true;
    PlayerMessage::Withdraw(m_question);  // only the latest one counts
    m_question =
        PlayerMessage::Insist(Util::Text(title), message, Util::Text(button), Util::Text("UI_COMMON_CONFIRM_CLOSE"),
                              [self = engine::Ref<LauncherHandlerCustom>(*this), accept](bool yes) {
                                  if (!yes) return engine::quitApplication();
                                  if (!self) return;
                                  self->m_bShowMsgBox = false;
                                  accept();
                              });
}
void LauncherHandlerCustom::Show_PatchStart() {
    Show("UI_COMMON_NOTICE", Util::TextFormat("ERROR_SYSTEM_EXTRA_DOWNLOAD_NETWORK", f_PatchData_Size),
         "UI_LOGIN_SYSTEM_PATCH_BUTTON_DOWN", [this] { CheckDownloadStart(); });
}
void LauncherHandlerCustom::Show_NotEnoughDiskSpace() {
    // Rounded so that the needed space always looks larger than the free space.
    const double needed = std::ceil(f_NeedStorageSize * 10) / 10, free = std::floor(engine::freeDiskMB());
    Show("UI_COMMON_NOTICE", Util::TextFormat("ERROR_SYSTEM_CAPACITY_SHORTAGE", needed, free),
         "UI_ACCESS_ERROR_RETRY_BUTTON",
         [this] { IsDiskSizeAvailable() ? Show_PatchStart() : Show_NotEnoughDiskSpace(); });
}
void LauncherHandlerCustom::Show_PatchFail() {
    taskResult = Consent::Refused;
    Show("UI_LOGIN_SYSTEM_PATCH_BUTTON_DOWN", Util::Text("UI_LOGIN_SYSTEM_PATCH_INFO"), "UI_ACCESS_ERROR_RETRY_BUTTON",
         [this] {
             if (CALLBACK_PatchRetry) CALLBACK_PatchRetry();
         });
}

void LauncherHandlerCustom::OnProcessAtMainThread(const Status& status) {
    if (CALLBACK_OnUpdateDownloading) CALLBACK_OnUpdateDownloading(status);
    if (!IsNetworkReachable() && !m_bShowMsgBox) m_watch = run(coShowFailMessage());
}

engine::Routine LauncherHandlerCustom::coShowFailMessage() {
    m_bShowMsgBox = true;
    for (int waits = 0; !IsNetworkReachable(); ++waits) {
        if (waits == 3) co_return Show_PatchFail();
        co_await engine::seconds(1);
    }
    m_bShowMsgBox = false;
}

void LauncherHandlerCustom::RetryPatch() {
    m_bShowMsgBox = false;
    if (!IsNetworkReachable()) return void(run(coShowFailMessage()));
    taskResult = Consent::Given;
    if (CALLBACK_PatchRetry) CALLBACK_PatchRetry();
}

bool LauncherHandlerCustom::OnCheckFinalClientVersion(const ClientInfo&) {
    const VersionCheckInfo* const server = S3URL::CurrentServer.get();
    const auto own = ParseNumber<int>(NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion);
    const auto wanted = server ? ParseNumber<int>(server->clientversion) : std::nullopt;
    return !own || !wanted || *own >= *wanted;  // versions that can't be read never stop a run
}

void LauncherHandlerCustom::OnFinish(ERRORLEVEL errorLevel, const std::string& errorString, Launcher_TaskUnique task) {
    if (errorLevel == ERRORLEVEL::SUCCESS) {  // the network came back by itself, or isn't needed any more
        m_watch.stop();
        PlayerMessage::Withdraw(m_question);
    }
    // The player has been told already, and asked whether to try again.
    if (taskResult == Consent::Refused && errorLevel != ERRORLEVEL::SUCCESS) errorLevel = ERRORLEVEL::ERR_NEEDRETRY;
    if (CALLBACK_OnDownloadFinished) CALLBACK_OnDownloadFinished(errorLevel, errorString, task);
}

}  // namespace game::QPatch
