// Downloads a text or a file from the patch server, and gives up when no more data comes.
//     DownloderAsyncMK2 downloder(systemInfo);
//     co_await downloder.DownloadString(url);
//     if (downloder.ErrorLevel == ERRORLEVEL::SUCCESS) Read(downloder.Text);
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "core/EnumsFwd.h"
#include "engine/Routine.h"

namespace game::QPatch {

struct SystemInfo;

class DownloderAsyncMK2 {
public:
    static constexpr std::size_t kMaxTextSize = 16 << 20;

    explicit DownloderAsyncMK2(const SystemInfo& server);

    // How the download ended: SUCCESS; ERR_NEEDRETRY if the network or the server failed; ERR_TIMEOUT if it took long.
    ERRORLEVEL ErrorLevel;
    std::string ErrorString;
    std::string Text;

    const int m_timeoutLimitSec;    // how long the download of a file may stall
    const int m_retryTerm;          // for a whole text, and between two attempts
    const int m_reconnectCountMax;  // attempts after the first

    engine::Routine DownloadString(std::string url);
    // The file appears complete or not at all.
    engine::Routine DownloadFile(std::string url, std::string filename, std::size_t maxSize,
                                 std::function<void(std::int64_t)> onReceived);  // gets the number of bytes so far
};

}  // namespace game::QPatch
