/*
 * Downloads one file, checks its MD5 digest and fetches it again if it is broken. Run holds the
 * outer loop over broken files, while Download holds the inner loop over lost connections, and
 * both stop once the task has failed. Bytes are reported to the shared progress as they arrive,
 * and the remainder is booked after the digest has matched.
 */
#include "platform/patch/Task_DownloadFileMK2.h"

#include <filesystem>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "platform/patch/DownloderAsyncMK2.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Logger.h"
#include "platform/patch/Util.h"
#include "platform/patch/WaitFor.h"

namespace game::QPatch {

// 64 MiB, the limit Download sets for a file whose size is not given.
constexpr std::int64_t kMaxUnknownSize = 64 << 20;

Task_DownloadFileMK2::Task_DownloadFileMK2(Launcher& owner, std::string srcUrl, std::string destPath, std::string md5,
                                           std::int64_t size, int count, int index)
    : Task(owner),
      m_srcUrl(std::move(srcUrl)),
      m_destPath(std::move(destPath)),
      m_fileName(std::filesystem::path(m_destPath).filename()),
      m_chksum(std::move(md5)),
      m_fileSize(size),
      m_downloadCount(count),
      m_downloadOrder(index + 1) {}

std::string Task_DownloadFileMK2::Text(std::string_view end) const {
    return *Format("[{0}/{1}] Download {2}...{3}", m_downloadOrder, m_downloadCount, m_fileName, end);
}

engine::Routine Task_DownloadFileMK2::Run() {
    if (m_fileName.empty()) co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE, "Error! Not Exists File!");
    LauncherHandler& handler = m_owner.Handler();
    Logger::WriteLog("Download Start : " + m_srcUrl);
    handler.OnStartDownloadPack(m_fileName, m_downloadOrder);
    m_owner.progress.SetTaskSize(m_fileSize, TASKTYPE::DOWNLOAD);
    for (int broken = 0; !IsFailed();) {
        co_await Download();
        if (IsFailed()) break;
        // The digest is computed on another thread while this routine awaits it.
        auto reading = std::async(std::launch::async, Util::GetMD5, m_destPath);
        co_await WaitFor(reading);
        const Result<std::string> md5 = reading.get();
        // Without an expected digest, any file that can be read passes. A file that can't be read
        // counts as broken.
        if (md5 && (m_chksum.empty() || m_chksum == *md5)) {
            m_owner.progress.EndTaskProgress(TASKTYPE::DOWNLOAD);
            break;
        }
        Logger::WriteLog(*Format("[MD5] info_File : {0} | local_File : {1}", m_chksum, md5 ? *md5 : md5.Why()));
        std::error_code failure;
        std::filesystem::remove(m_destPath, failure);
        // With a reDownloadMax of 3, the fourth broken copy fails the task.
        if (++broken > reDownloadMax) OccurTaskError(ERRORLEVEL::ERR_FILEBROKEN, Text("File is Broken!"));
    }
    Logger::WriteLog("Download End : " + m_srcUrl);
    // Also reached after a failure, so each start reported to the handler gets its end.
    handler.OnEndDownloadPack(m_fileName, m_downloadOrder);
}

bool Task_DownloadFileMK2::MakeFolder() {
    const std::string folder = std::filesystem::path(m_destPath).parent_path();
    std::error_code failure;
    // A folder that already exists is no error here.
    std::filesystem::create_directories(folder, failure);
    if (!failure) return true;
    // The error code is not passed on; a look at the storage root decides which error the task
    // reports.
    switch (WhyNotWritable(m_owner.local.root)) {
        case StorageFault::NoFolder:
            OccurTaskError(ERRORLEVEL::ERR_NOTFOUND_LOCALPATH, "Not found path");
            break;
        case StorageFault::NoAccess:
            OccurTaskError(ERRORLEVEL::ERR_ACCESS_DENIED, "Storage access denied");
            break;
        case StorageFault::NoSpace:
            OccurTaskError(ERRORLEVEL::ERR_IOEXCEPTION, "Disk Full");
            break;
    }
    return false;
}

// Tries again until all attempts are used up.
engine::Routine Task_DownloadFileMK2::Download() {
    const auto count = [this](std::int64_t received) {
        // Skips bytes that an earlier attempt has counted: after 600 of 1000, a new attempt at 200
        // adds nothing, and at 700 it adds 100. The full size is left to EndTaskProgress, so the
        // file does not show as complete before its digest is checked.
        if (received <= m_countedSize || received >= m_fileSize) return;
        m_owner.progress.AddProgressSize(received - m_countedSize, TASKTYPE::DOWNLOAD);
        m_owner.progress.PrintTaskProgress(m_fileName, TASKTYPE::DOWNLOAD);
        m_countedSize = received;
    };
    if (!MakeFolder()) co_return;
    const std::int64_t maxSize = m_fileSize > 0 ? m_fileSize : kMaxUnknownSize;
    while (!IsFailed()) {
        DownloderAsyncMK2 downloder(m_owner.systemInfo);
        co_await downloder.DownloadFile(m_srcUrl, m_destPath, static_cast<std::size_t>(maxSize), count);
        if (downloder.ErrorLevel == ERRORLEVEL::SUCCESS) co_return;
        // ERR_NEEDRETRY alone leads to another attempt; other errors fail the task at once.
        if (downloder.ErrorLevel != ERRORLEVEL::ERR_NEEDRETRY)
            co_return OccurTaskError(ERRORLEVEL::ERR_NETWORKEXCEPTION, Text("Failed!"));
        co_await Reconnect(downloder, m_fileName);
    }
}

}  // namespace game::QPatch
