// Downloads one file and checks its digest. A damaged file is fetched again, a few times.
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
    std::string m_chksum;                  // empty: any content is accepted
    std::int64_t m_fileSize;               // 0: not known
    int m_downloadCount, m_downloadOrder;  // how many files belong together, and the number of this one, from 1

private:
    engine::Routine Download();
    bool MakeFolder();
    std::string Text(std::string_view end) const;

    std::int64_t m_countedSize = 0;  // bytes that the progress already includes, also from earlier attempts
};

}  // namespace game::QPatch
