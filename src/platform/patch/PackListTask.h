// What the checks of data packs and of language packs share: they follow the steps from the installed version to the
// final one, look at what has been downloaded already, queue the rest, and ask the player.
#pragma once
#include <functional>
#include <vector>

#include "platform/patch/PackInfo.h"
#include "platform/patch/Task.h"

namespace game::QPatch {

class PackListTask : public Task {
protected:
    struct Texts {
        ERRORLEVEL level;  // of a list that makes no sense
        const char *unreadable, *timeout;
    };
    PackListTask(Launcher& owner, const Texts& texts) : Task(owner), m_texts(texts) {}

    engine::Routine FetchSteps(float from, float to, std::function<std::string(float)> url);
    engine::Routine QueuePacks(PACKTYPE type);
    engine::Routine AskPlayer();

    std::vector<PackInfo> m_steps;
    std::string m_patchListMD5;  // as the last step tells it
    bool m_isNeededPatch = false;

private:
    const Texts m_texts;
};

}  // namespace game::QPatch
