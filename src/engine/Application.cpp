/*
 * Keeps the one Application and the program's folders, and passes the phone's events on to
 * listeners. Pausing, focusing and quitting set their flag before they notify, so listeners see
 * the new state. Pausing and quitting save the preferences last, which includes what listeners
 * have just changed in them. The folders are shared between threads under a mutex, but the
 * Application has no lock.
 */
#include "engine/Application.h"

#include <filesystem>
#include <memory>
#include <mutex>
#include <random>

#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/FrameSteps.h"
#include "engine/Preferences.h"
#include "engine/Screen.h"

namespace engine {

// Forget and UseTemporary don't lock the mutex themselves; the functions that call them hold it.
// It isn't recursive, so nothing called under it may ask for a folder.
struct Folders {
    std::mutex mutex;
    std::string data, assets;
    std::string temporary;  // the data folder until one is set; keeps its name, so that it can be deleted at exit

    ~Folders() { Forget(); }
    void Forget() {
        std::error_code failure;
        // Passing `failure` keeps an error in deleting from throwing, which would end the program
        // when this runs in the destructor.
        if (!temporary.empty()) std::filesystem::remove_all(temporary, failure);
        data = assets = "";
    }
    void UseTemporary() {
        // The name is chosen once. After Forget has deleted the folder, the same path is created
        // again.
        if (temporary.empty()) {
            std::random_device random;
            const std::string name = "client-" + std::to_string(random()) + std::to_string(random());
            temporary = std::filesystem::temp_directory_path() / name;
        }
        std::filesystem::create_directories(temporary);
        // Leaves access to the owner alone, since users share the system's temporary directory.
        std::filesystem::permissions(temporary, std::filesystem::perms::owner_all);
        data = temporary;
    }
};

static Folders& TheFolders() {
    static Folders folders;
    return folders;
}

Application& application() {
    static Application running;
    return running;
}

void pauseApplication(bool paused) {
    if (std::exchange(application().paused, paused) == paused) return;
    application().onPause(paused);
    if (paused) preferences().save();  // the phone may kill a paused program without notice
}

void focusApplication(bool focused) {
    if (std::exchange(application().focused, focused) != focused) application().onFocus(focused);
}

void quitApplication() {
    // The flag is set before onQuit, so a listener that calls this again returns here and the
    // event isn't sent twice.
    if (std::exchange(application().quitting, true)) return;
    application().onQuit();
    preferences().save();
}

// "/data//" becomes "/data", but "/" stays, since one character is kept.
static std::string Plain(std::string path) {
    while (path.size() > 1 && path.back() == '/') path.pop_back();
    return path;
}

std::string dataFolder() {
    Folders& folders = TheFolders();
    const std::lock_guard lock(folders.mutex);
    if (folders.data.empty()) folders.UseTemporary();
    return folders.data;
}

void setDataFolder(std::string path) {
    // Preferences are closed while the old folder is still set. If the new folder can't be
    // created, the next line throws and the old path remains.
    closePreferences();
    std::filesystem::create_directories(path);
    Folders& folders = TheFolders();
    const std::lock_guard lock(folders.mutex);
    folders.data = Plain(std::move(path));
}

// Finds the nearest folder "assets" beside the program or above it.
static std::string FindAssetsFolder() {
    std::error_code failure;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", failure);
    // For /opt/game/bin/run this tries assets in /opt/game/bin, /opt/game and /opt. It stops at
    // the root, which is its own parent, and doesn't look there. If the link can't be read, the
    // path is empty and the loop is skipped.
    for (auto at = program.parent_path(); at != at.parent_path(); at = at.parent_path()) {
        if (std::filesystem::is_directory(at / "assets", failure)) return (at / "assets").string();
    }
    // A relative path, so it depends on the working directory.
    return "assets";
}

std::string assetsFolder() {
    Folders& folders = TheFolders();
    const std::lock_guard lock(folders.mutex);
    // The search runs once; its result is kept until the folder is set or resetDevice forgets it.
    if (folders.assets.empty()) folders.assets = FindAssetsFolder();
    return folders.assets;
}

void setAssetsFolder(std::string path) {
    Folders& folders = TheFolders();
    const std::lock_guard lock(folders.mutex);
    folders.assets = Plain(std::move(path));
}

void resetDevice() {
    device() = {};
    screen() = {};
    // Must follow the reset of screen(), whose default sizes it reads.
    setScreenSize({static_cast<float>(screen().displayWidth), static_cast<float>(screen().displayHeight)});
    std::destroy_at(&application());  // an assignment would keep the listeners
    std::construct_at(&application());
    // Preferences are closed before Forget deletes the temporary folder.
    closePreferences();
    Folders& folders = TheFolders();
    const std::lock_guard lock(folders.mutex);
    folders.Forget();
}

}  // namespace engine
