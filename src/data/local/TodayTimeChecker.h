// Remembers what the player doesn't want to see again today: ids that are forgotten after 24 hours.
//     const auto checker = TodayTimeChecker::ForNotices(User::UserID());
//     if (!checker.Contains(banner.Idx)) Show(banner);
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace game {

class TodayTimeChecker {
public:
    explicit TodayTimeChecker(std::string className);  // reads what was saved under that name
    static TodayTimeChecker ForNotices(std::int64_t userID);

    bool Contains(std::int64_t idx) const;
    void AddTodayTime(std::int64_t idx);
    void RemoveTimeCheck(std::int64_t idx);
    void Save() const;

private:
    struct Event {
        std::int64_t Idx = 0;
        std::int64_t Tick = 0;  // when it was added: in the device's time zone, in units of 100 ns since the year 1
    };
    struct TodayEvents;

    std::string m_className;
    std::vector<Event> m_events;
};

}  // namespace game
