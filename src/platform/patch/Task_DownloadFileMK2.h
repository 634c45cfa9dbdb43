// Downloads one file and checks its digest. What comes broken is fetched again, a few times.
#pragma once
#include <cstdint>

#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_DownloadFileMK2 : public Task {
public:
    static constexpr int reDownloadMax = 5;

    Task_DownloadFileMK2(Launcher& owner, std::string srcUrl, std::string destPath, std::string md5, std::int64_t size,
                         int count, int index);
    engine::Routine Run() override;

protected:
    std::string m_srcUrl, m_destPath, m_fileName;
    std::string m_chksum;                  // empty: whatever comes is taken
    std::int64_t m_fileSize;               // 0: not known
    int m_downloadCount, m_downloadOrder;  // of several that belong together, the first is 1

private:
    engine::Routine Download();
    bool MakeFolder();
    std::string Text(std::string_view end) const;

    std::int64_t m_countedSize = 0;  // also of earlier attempts
};

}  // namespace game::QPatch
