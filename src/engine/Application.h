// The running program as the phone sees it: its name and version, its folders, and the events that the phone sends.
#pragma once
#include <string>

#include "engine/Callable.h"

namespace engine {

struct Application {
    std::string identifier = "client";
    std::string version = "1.0.0";
    bool paused = false;
    bool focused = true;
    bool quitting = false;

    Event<void(bool)> onPause;  // true when the player switches to another app, false on return
    Event<void(bool)> onFocus;
    Event<void()> onLowMemory;
    Event<void()> onQuit;
};
Application& application();

// What the phone does to the program. Each function notifies the listeners if it changes anything.
void pauseApplication(bool paused = true);
void focusApplication(bool focused = true);
void quitApplication();  // the frame loop ends when it sees `quitting`

// Paths of folders, without a slash at the end. Any thread may ask for them.
std::string dataFolder();  // for the game's own files; until it is set, a temporary folder that is deleted at exit
void setDataFolder(std::string path);
std::string assetsFolder();  // for the files that come with the program
void setAssetsFolder(std::string path);

}  // namespace engine
