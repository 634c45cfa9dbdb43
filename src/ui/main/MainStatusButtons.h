// The small buttons of the main screen's bottom bar: features of the current place, and what needs the player's
// attention. The table in the .cpp has a line for each kind, in the order of the buttons.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace game {

struct StatusButton {
    int kind = 0;  // index in the table
    std::string_view spriteKey, effectKey;
    std::int64_t noticeCount = 0;
    std::string time;             // time left; empty: none
    std::optional<float> dimmed;  // dimmed part of the button, from 0 to 1
    bool isLocked = false;
    bool showUnLock = false;  // just unlocked: the first touch opens the lock
    bool operator==(const StatusButton&) const = default;
};

class MainStatusButtons {
public:
    void Refresh();   // updates all buttons
    void PassTime();  // updates only those that change with time
    const std::vector<StatusButton>& Shown() const { return m_shown; }

    static void Open(int kind, engine::Vec3 at);  // opens what the button leads to; `at`: for a tool tip
    static void Unlock();                         // remembers that the player has opened the lock
    static void OpenRegionToolTip(engine::Vec3 at);
    static bool IsRegion(int kind);

private:
    template <class Wanted>
    void Ask(const Wanted& wanted);  // the other buttons stay as they were
    std::vector<StatusButton> m_shown;
};

namespace Util {
bool OpenGlobalPvpWindow(bool ShowMessage);  // false: the player can't go there now
}

}  // namespace game
