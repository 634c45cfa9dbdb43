// Loads the data tables while the title screen shows, and finds rows by category for those who don't know their table.
//     run(QdtManager::Instance().LoadAllPatchedAsync([&](int total, int done, std::string_view label) { ... }));
//     if (const auto* unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(unitID)) Show(unit->GetPortraitSpriteKey());
#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/TSingleton.h"
#include "engine/Routine.h"

namespace game {

class Table;

class QdtManager final : public TSingleton<QdtManager> {
public:
    enum class LoadStatus { None, Done, Loading, Failed };
    using Progress = std::function<void(int total, int done, std::string_view label)>;

    LoadStatus Status() const { return m_status; }

    // What the title screen needs before the first patch: fixed texts and error codes, from the built-in resources.
    void LoadFixedFiles(bool reset);
    engine::Routine LoadFixedFilesAsync(bool reset);

    // The text list, the texts that it names, and all tables. A failure asks the player to restart.
    engine::Routine LoadAllPatchedAsync(Progress progress = {});

    // Drops all tables and texts. Waits for the jobs of a load that is still running, which then ends.
    void Reset();

private:
    friend TSingleton;
    struct Load;

    QdtManager() = default;
    engine::Routine RunJobs(std::shared_ptr<Load> load, std::string_view label, double firstSlice,
                            std::function<void(Table&)> work);
    void Fail(std::string_view why);

    LoadStatus m_status = LoadStatus::None;
    std::shared_ptr<Load> m_load;
};

}  // namespace game
