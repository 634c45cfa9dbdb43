// The small buttons of the main screen's bottom bar: ways to what the place offers, and what needs the player now. Each
// kind has a line in the table of the .cpp, in the order in which they stand.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace game {

struct StatusButton {  // as it is shown
    int kind = 0;      // its place in the table
    std::string_view spriteKey, effectKey;
    std::int64_t noticeCount = 0;
    std::string time;             // left; empty for none
    std::optional<float> dimmed;  // this part of it, from 0 to 1
    bool isLocked = false;
    bool showUnLock = false;  // it has just become free: the first touch opens its lock
    bool operator==(const StatusButton&) const = default;
};

class MainStatusButtons {
public:
    void Refresh();   // what the model says
    void PassTime();  // only what changes by itself
    const std::vector<StatusButton>& Shown() const { return m_shown; }

    static void Open(int kind, engine::Vec3 at);  // what lies behind it; a tool tip stands there
    static void Unlock();                         // he has seen that it is free
    static void OpenRegionToolTip(engine::Vec3 at);
    static bool IsRegion(int kind);

private:
    template <class Wanted>
    void Ask(const Wanted& wanted);  // the others stay as they were
    std::vector<StatusButton> m_shown;
};

namespace Util {
bool OpenGlobalPvpWindow(bool ShowMessage);  // false: he may not go there now
}

}  // namespace game
