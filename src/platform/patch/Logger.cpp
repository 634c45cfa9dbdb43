#include "platform/patch/Logger.h"

#include <filesystem>
#include <fstream>
#include <mutex>

#include "core/EnumNames.h"
#include "core/time/Time.h"

namespace game::QPatch::Logger {

static constexpr std::uintmax_t kMaxSize = 0x4FFFFF;
static std::mutex s_mutex;
static std::filesystem::path s_folder;

void Open(const std::string& folder) {
    const std::lock_guard lock(s_mutex);
    s_folder = folder;
    std::error_code failure;
    std::filesystem::create_directories(s_folder, failure);
    const auto size = std::filesystem::file_size(s_folder / "PatchLog.txt", failure);
    if (failure || size <= kMaxSize) return;
    const std::string now = FormatTime(ToLocalTime(DeviceNow()), "yyyyMMdd_HHmmss");
    std::filesystem::rename(s_folder / "PatchLog.txt", s_folder / ("(~" + now + ")PatchLog.txt"), failure);
}

static void Write(std::string_view text, std::string_view tag) {
    const LocalTime now = ToLocalTime(DeviceNow());
    std::string hour = FormatTime(now, "HH");
    if (hour.starts_with('0')) hour.erase(0, 1);
    const std::lock_guard lock(s_mutex);
    if (s_folder.empty()) return;
    std::ofstream(s_folder / "PatchLog.txt", std::ios::binary | std::ios::app)
        << FormatTime(now, "yyyy/MM/dd ") << hour << FormatTime(now, ":mm:ss") << '\t' << tag << '\t' << text << "\r\n";
}
void WriteLog(std::string_view text) {
    Write(text, "INFO");
}
void WriteLog(std::string_view text, ERRORLEVEL level) {
    Write(text, EnumName(level));
}

}  // namespace game::QPatch::Logger
