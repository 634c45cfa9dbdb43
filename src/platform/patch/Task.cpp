/*
 * Holds what the steps of a patch run have in common: the error state, the wait between attempts
 * and the download of small texts. DownloadText loops until it succeeds or Reconnect fails the
 * task, so callers check IsFailed after awaiting it.
 */
#include "platform/patch/Task.h"

#include "core/Enums.h"
#include "core/QDebug.h"
#include "platform/patch/DownloderAsyncMK2.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/Logger.h"

namespace game::QPatch {

Task::Task(Launcher& owner) : PatchErrorLevel(ERRORLEVEL::SUCCESS), m_owner(owner) {}

bool Task::IsFailed() const {
    return PatchErrorLevel != ERRORLEVEL::SUCCESS;
}

// Just records the error. The calling routine goes on unless it returns, hence the usual co_return
// in front of the call.
void Task::OccurTaskError(ERRORLEVEL level, std::string text) {
    PatchErrorLevel = level;
    ErrorString = std::move(text);
    QDebug::LogError("@@ QPATCH @@ {0}", ErrorString);
    Logger::WriteLog(ErrorString, level);
}

engine::Routine Task::Reconnect(const DownloderAsyncMK2& downloder, std::string fileName) {
    Status& status = m_owner.progress.status;
    status.taskReconnectCountMax = downloder.m_reconnectCountMax;
    // The count lives in the shared status until EndTaskProgress clears it. With a maximum of 3,
    // starting from 0, three calls allow another attempt and the fourth fails the task.
    if (status.taskReconnectCount >= status.taskReconnectCountMax)
        co_return OccurTaskError(ERRORLEVEL::ERR_TIMEOUT, "Download File Timeout!!");
    ++status.taskReconnectCount;
    Logger::WriteLog(*Format("Disconnected to Server. Retry... [ {0} / {1} ]", status.taskReconnectCount,
                             status.taskReconnectCountMax),
                     ERRORLEVEL::ERR_NEEDRETRY);
    m_owner.progress.PrintTaskProgress(fileName, TASKTYPE::RETRY);
    // A timeout has already taken long enough, so the next attempt follows at once.
    if (downloder.ErrorLevel != ERRORLEVEL::ERR_TIMEOUT) co_await engine::realSeconds(downloder.m_retryTerm + 1);
}

// The text is written on success alone, and the caller's string must live until the routine ends.
engine::Routine Task::DownloadText(std::string url, std::string fileName, std::string& text) {
    while (!IsFailed()) {
        DownloderAsyncMK2 downloder(m_owner.systemInfo);
        co_await downloder.DownloadString(url);
        if (downloder.ErrorLevel == ERRORLEVEL::SUCCESS) {
            text = std::move(downloder.Text);
            co_return;
        }
        co_await Reconnect(downloder, fileName);
    }
}

}  // namespace game::QPatch
