// Opens the windows that tell what happened while the player was away, one after the other.
#pragma once

namespace game {

class ReportManager {
public:
    static void Open_Report();
    static void Next_Open_Report();  // called by each window when it closes
};

}  // namespace game
