// Rings alarms at their time, for example when a siege begins or a reward is near. Each source names its next alarm. It
// is asked again once that has rung, or every ten seconds while it has none.
//     AlarmManager::Instance().Add("ItemBuff", [] { return std::optional(Alarm{endOfBuff, [](TimeSpan) { … }}); });
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "core/TSingleton.h"
#include "core/time/Time.h"

namespace game {

struct Alarm {
    DateTime time;
    std::function<void(TimeSpan late)> ring;  // late: by how much, for example because the device slept
};

class AlarmManager final : public TSingleton<AlarmManager> {
public:
    using Source = std::function<std::optional<Alarm>()>;

    void Add(std::string_view name, Source next);  // replaces a source of the same name
    void Remove(std::string_view name);
    void Reset();   // keeps only the game's own sources; called when the player enters his base
    void Update();  // once a frame

private:
    friend TSingleton;
    AlarmManager() = default;

    struct State {
        Source next;
        std::optional<Alarm> alarm;
        DateTime askAgain;
        void Ask();
    };
    std::map<std::string, State, std::less<>> m_sources;
};

}  // namespace game
