// Base class of the checks for data packs and language packs. It follows the steps from the installed version to the
// final one, checks what has already been downloaded, queues the rest, and asks the player.
#pragma once
#include <functional>
#include <vector>

#include "platform/patch/PackInfo.h"
#include "platform/patch/Task.h"

namespace game::QPatch {

class PackListTask : public Task {
protected:
    struct Texts {
        ERRORLEVEL level;  // error level for a list without packs
        const char *unreadable, *timeout;
    };
    PackListTask(Launcher& owner, const Texts& texts) : Task(owner), m_texts(texts) {}

    engine::Routine FetchSteps(float from, float to, std::function<std::string(float)> url);
    engine::Routine QueuePacks(PACKTYPE type);
    engine::Routine AskPlayer();

    std::vector<PackInfo> m_steps;
    std::string m_patchListMD5;  // of the last step that has one
    bool m_isNeededPatch = false;

private:
    const Texts m_texts;
};

}  // namespace game::QPatch
