// Sizes, safe areas and orientation of the screen, as the windows use them.
#pragma once
#include "core/scene/ScreenSize.h"
#include "engine/Math.h"
#include "engine/Screen.h"

namespace game {

struct GUIScreenInfo {
    static inline ScreenSize FactoryResolution, DisplayResolution, ScreenResolution;
    static inline ScreenSize LogicalScreenSize;    // what the windows are laid out for
    static inline ScreenSize WorkspaceScreenSize;  // the part of it that the windows use
    static inline engine::Rect ScreenSafeArea, LogicalSafeArea;
    static inline bool GuessIOSStaticHomeBar = false;
    static inline int HomeBarMargin = -1;  // -1: none set
    static inline engine::ScreenOrientation screenOrientation = engine::ScreenOrientation::LandscapeLeft;
    static inline engine::DeviceOrientation deviceOrientation = engine::DeviceOrientation::LandscapeLeft;

    static bool LandscapeFactory() { return FactoryResolution.width > FactoryResolution.height; }
    static bool LandscapeDisplay() { return DisplayResolution.width > DisplayResolution.height; }
    static bool LandscapeScreen() { return ScreenResolution.width > ScreenResolution.height; }
    static bool HaveSafeArea() {
        return ScreenSize::FromLengths(LogicalSafeArea.width, LogicalSafeArea.height) != LogicalScreenSize;
    }
};

}  // namespace game
