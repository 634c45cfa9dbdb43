// One step of a patch run. The launcher runs its tasks one after the other; a task may add others at the end.
//     engine::Routine Task_X::Run() {
//         co_await Prepare();
//         if (IsFailed()) co_return;
//         ...                                                    // reaching the end is success
//         co_return OccurTaskError(ERRORLEVEL::ERR_PACKLIST, "no packs");  // ends the whole run
//     }
#pragma once
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"
#include "engine/Routine.h"

namespace game::QPatch {

class DownloderAsyncMK2;
class Launcher;

class Task {
public:
    explicit Task(Launcher& owner);
    virtual ~Task() = default;
    virtual Launcher_TaskUnique Unique() const = 0;
    virtual engine::Routine Run() = 0;

    ERRORLEVEL PatchErrorLevel;
    std::string ErrorString;
    bool IsDone = false;  // the run ends here without an error
    bool IsFailed() const;
    void OccurTaskError(ERRORLEVEL level, std::string text);

protected:
    // Waits for the next attempt, or fails the task after the last one.
    engine::Routine Reconnect(const DownloderAsyncMK2& downloder, std::string fileName);
    engine::Routine DownloadText(std::string url, std::string fileName, std::string& text);  // retries, too

    Launcher& m_owner;
};

}  // namespace game::QPatch
