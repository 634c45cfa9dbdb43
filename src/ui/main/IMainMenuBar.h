// One of the main screen's three bars that slide away together while the player moves the camera.
#pragma once

namespace game {

class IMainMenuBar {
public:
    virtual ~IMainMenuBar() = default;
    virtual void OnAppearMenu() = 0;
    virtual void OnDisappearMenu() = 0;
};

}  // namespace game
