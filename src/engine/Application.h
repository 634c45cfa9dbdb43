// The running program as the phone treats it: what it is called, where its files lie, and what it is told.
#pragma once
#include <string>

#include "engine/Callable.h"

namespace engine {

struct Application {
    std::string identifier = "client";
    std::string version = "1.0.0";
    bool runsInBackground = false;
    bool paused = false;
    bool focused = true;
    bool quitting = false;

    Event<void(bool)> onPause;  // true when the player turns to something else, false when he is back
    Event<void(bool)> onFocus;
    Event<void()> onLowMemory;
    Event<void()> onQuit;
};
Application& application();

// What the phone does. Each tells the listeners when it changes something.
void pauseApplication(bool paused = true);
void focusApplication(bool focused = true);
void quitApplication();  // the frame loop ends when it sees `quitting`

// Folders, without a slash at the end. Any thread may ask.
std::string dataFolder();  // what the game writes and keeps. Until it is set, one that goes with the process
void setDataFolder(std::string path);
std::string assetsFolder();  // what comes with the program
void setAssetsFolder(std::string path);

}  // namespace engine
