// Fetches a text or a file of the patch server, and gives up when nothing comes any more.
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

    // How it ended: SUCCESS; ERR_NEEDRETRY when the network or the server failed; ERR_TIMEOUT when nothing came.
    ERRORLEVEL ErrorLevel;
    std::string ErrorString;
    std::string Text;

    const int m_timeoutLimitSec;    // without a noteworthy part of a file
    const int m_retryTerm;          // for a whole text, and between two attempts
    const int m_reconnectCountMax;  // attempts after the first

    engine::Routine DownloadString(std::string url);
    // The file is whole or not there at all.
    engine::Routine DownloadFile(std::string url, std::string filename, std::size_t maxSize,
                                 std::function<void(std::int64_t)> onReceived);  // hears of all bytes so far
};

}  // namespace game::QPatch
