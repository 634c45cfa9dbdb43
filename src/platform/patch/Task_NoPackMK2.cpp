/*
 * Turns the list of broken files into download tasks. A first pass keeps the rows that can be
 * fetched and logs the others; a second one queues a task for each kept row and raises the
 * launcher's totals. Two passes are needed because each task is told how many files there are.
 */
#include "platform/patch/Task_NoPackMK2.h"

#include "core/Enums.h"
#include "core/QDebug.h"
#include "data/settings/GamePath.h"
#include "data/settings/NDataReader.h"
#include "platform/patch/FileVerifier.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/Task_DownloadNoPackMK2.h"

namespace game::QPatch {

Launcher_TaskUnique Task_NoPackMK2::Unique() const {
    return Launcher_TaskUnique::CHECK_NO_PACK_LIST;
}

engine::Routine Task_NoPackMK2::Run() {
    NDataReader reader;
    reader.LoadFromFile(m_owner.local.root + kBrokenFileList);
    // These pointers refer to rows of the reader, which has to stay unchanged until the second
    // loop ends.
    std::vector<const NDataRow*> rows;
    for (const NDataRow& row : reader["List"]) {
        if (row.GetColumn<int>(1) && row.GetColumn<int>(2) && GamePath::IsForDownloads(row[0].str)) {
            rows.push_back(&row);
        } else {
            QDebug::LogError("@@ QPATCH @@ no file to be fetched: {0}", row.ToDataString());
        }
    }
    for (int index = 0; const NDataRow* row : rows) {
        const int version = (*row)[1], size = (*row)[2];
        const std::string name = (*row)[0];
        m_owner.AddTask(std::make_unique<Task_DownloadNoPackMK2>(
            m_owner, *Format("{0}/{1}/{2}", m_owner.packURLRoot, version, name), m_owner.local.root + name,
            (*row)[3].str, size, static_cast<int>(rows.size()), index++));
        m_owner.progress.AddZipSize(size);
        ++m_owner.progress.status.totalTaskCount;
    }
    co_return;
}

}  // namespace game::QPatch
