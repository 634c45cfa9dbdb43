/*
 * Downloads a text into memory or a file to disk and watches once a frame whether the transfer
 * takes too long. Both coroutines set ErrorLevel to RUNNING, start the request without awaiting it
 * and poll it until it is done or Patience runs out. The result is left in ErrorLevel, ErrorString
 * and Text, which later downloads with the same object overwrite, so one object should run one
 * download at a time.
 */
#include "platform/patch/DownloderAsyncMK2.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "engine/Frame.h"
#include "engine/WebRequest.h"
#include "platform/patch/Logger.h"
#include "platform/patch/PatchServerInfo.h"

namespace game::QPatch {

// A limit of 30 with a retry term of 6 gives 30 / 5 = 6. With a term of 1 or less the limit is
// divided by itself, giving 1, and a limit of 0 gives 0 instead of a division by zero.
static int ReconnectCount(int limitSec, int retryTerm) {
    const int term = retryTerm > 1 ? retryTerm - 1 : limitSec;
    return term == 0 ? 0 : limitSec / term;
}

DownloderAsyncMK2::DownloderAsyncMK2(const SystemInfo& server)
    : ErrorLevel(ERRORLEVEL::UNKNOWN),
      m_timeoutLimitSec(server.timeoutLimitSec),
      m_retryTerm(server.retryTerm),
      m_reconnectCountMax(ReconnectCount(server.timeoutLimitSec, server.retryTerm)) {}

// A download with fewer bytes than this per time limit would take days, so it counts as stalled.
static constexpr std::uint64_t kLeastBytes = 4096;

// The seconds that a transfer has taken, without those that the phone slept.
class Patience {
public:
    void Restart() { m_seconds = 0; }
    bool IsOver(int limitSec) {  // to be called once a frame; whole seconds count, so a limit of 10 is passed at 11
        // A frame counts for one second at most, so the first frame after ten minutes of sleep
        // adds 1 and not 600.
        m_seconds += std::min(engine::frame().realDelta, 1.0);
        return static_cast<int>(m_seconds) > limitSec;
    }

private:
    double m_seconds = 0;
};

// The patience is never restarted here, so m_retryTerm limits the whole transfer, however steadily
// bytes arrive. An empty url fails without a request.
engine::Routine DownloderAsyncMK2::DownloadString(std::string url) {
    if (url.empty()) {
        ErrorLevel = ERRORLEVEL::ERR_URLFILE;
        ErrorString = "Download Cancelled";
        co_return;
    }
    ErrorLevel = ERRORLEVEL::RUNNING;
    engine::WebRequest request(std::move(url));
    request.maxSize = kMaxTextSize;
    request.send();
    for (Patience patience; !request.isDone(); co_await engine::nextFrame()) {
        if (patience.IsOver(m_retryTerm)) {
            ErrorLevel = ERRORLEVEL::ERR_TIMEOUT;
            ErrorString = "TimeOut";
            co_return;
        }
    }
    ErrorLevel = request.ok() ? ERRORLEVEL::SUCCESS : ERRORLEVEL::ERR_NEEDRETRY;
    ErrorString = request.error();
    Text = request.text();
    if (!request.ok()) {
        Logger::WriteLog(*Format("Error DownloadAsync exception message : {0}", ErrorString),
                         ERRORLEVEL::ERR_DOWNLOAD_ASYNC_FAILED);
    }
}

// Here the limit applies to a stall and not to the whole transfer, so a big file may take as long
// as it needs while bytes keep coming. onReceived must not be empty, as it is called unchecked.
engine::Routine DownloderAsyncMK2::DownloadFile(std::string url, std::string filename, std::size_t maxSize,
                                                std::function<void(std::int64_t)> onReceived) {
    ErrorLevel = ERRORLEVEL::RUNNING;
    engine::WebRequest request(std::move(url));
    request.file = std::move(filename);
    request.maxSize = maxSize;
    request.send();
    Patience patience;
    std::uint64_t received = 0, before = 0;  // bytes now, and when the patience began
    while (!request.isDone()) {
        const std::uint64_t now = request.receivedBytes();
        // Reports the total so far, not the increase, and only in frames where it has changed.
        if (std::exchange(received, now) != now) onReceived(static_cast<std::int64_t>(now));
        // With before at 10000, the clock restarts once 14096 bytes are there. Smaller gains add
        // up until then but don't reset the time, so a trickle still runs into the limit.
        if (received >= before + kLeastBytes) {
            before = received;
            patience.Restart();
        } else if (patience.IsOver(m_timeoutLimitSec)) {
            ErrorLevel = ERRORLEVEL::ERR_TIMEOUT;
            co_return;
        }
        co_await engine::nextFrame();
    }
    ErrorLevel = request.ok() ? ERRORLEVEL::SUCCESS : ERRORLEVEL::ERR_NEEDRETRY;
    ErrorString = request.error();
    if (!request.ok()) {
        Logger::WriteLog(*Format("Error DownloadAsync exception : {0}", ErrorString),
                         ERRORLEVEL::ERR_DOWNLOAD_ASYNC_FAILED);
    }
}

}  // namespace game::QPatch
