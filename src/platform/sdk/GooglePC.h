// The store's app that runs the game on a computer. It shows the player what the game's keys and mouse buttons do.
#pragma once
#include <string>
#include <vector>

namespace game::Corvane {

struct GoogleInputAction {
    std::string mActionLabel;
    int mUniqueId = 0;
    std::vector<int> mKeyEvents, mMouseEvents;  // codes
};
struct GoogleInputGroup {
    std::string mGroupLabel;
    std::vector<GoogleInputAction> mGoogleInputActions;
};

class GooglePC {
public:
    static bool IsGooglePC();
    static void SetInputKeyMapping(const std::vector<GoogleInputGroup>& groups);
};

}  // namespace game::Corvane
