// How strong the player is altogether.
#pragma once

namespace game {

class CUserBattlePower {
public:
    static void ResetDynamicUpdateFlag();  // something changed that it depends on
};

}  // namespace game
