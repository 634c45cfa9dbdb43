// Notices that come at their time: a siege begins, a reward is near. A source names its next alarm; when that has rung,
// it is asked for the one after. One without any is asked again every ten seconds.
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
    std::function<void(TimeSpan late)> ring;  // late: the player was elsewhere, or his device slept
};

class AlarmManager final : public TSingleton<AlarmManager> {
public:
    using Source = std::function<std::optional<Alarm>()>;

    void Add(std::string_view name, Source next);  // in the place of the one of that name
    void Remove(std::string_view name);
    void Reset();   // those of the game alone, once the player is in his base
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
