// Screens that block the player's touches while something runs. Each stays open as long as any caller needs it:
//     Util::ShowWaitingBlockScreen("Portrait");
//     Util::HideWaitingBlockScreen("Portrait");  // closes it, unless others wait too
#pragma once
#include <set>
#include <string>
#include <string_view>

namespace game::Util {

// `displayID` picks the screen, one of the PATH_ constants below, and `blockedID` names the caller
// that needs it. HideBlockScreen needs the same pair, since a different `blockedID` stands for
// another caller.
void ShowBlockScreen(std::string_view displayID, std::string_view blockedID);
void HideBlockScreen(std::string_view displayID, std::string_view blockedID);
void ClearBlockScreen(std::string_view displayID);  // closes it for all callers
// The set's std::less<> lets callers search it with a string_view, without building a std::string
// first.
const std::set<std::string, std::less<>>& GetIDsOfBlockScreen(std::string_view displayID);

inline constexpr std::string_view PATH_LOADINGBLOCKSCREEN = "GUI_LoadingBlockScreen";
inline constexpr std::string_view PATH_NETWORKBLOCKSCREEN = "GUI_NetworkBlockScreen";
inline constexpr std::string_view PATH_WAITINGBLOCKSCREEN = "GUI_WaitingBlockScreen";
inline constexpr std::string_view PATH_SHELLBLOCKSCREEN = "GUI_ShellBlockScreen";
inline constexpr std::string_view PATH_ADBLOCKSCREEN = "GUI_AdvertisingBlock";
inline constexpr std::string_view PATH_ADLOADINGBLOCKSCREEN = "GUI_ADLoadingBlockScreen";

// Shown while a stage loads, and while the client connects.
inline void ShowLoadingScreen() {
    // The screen's own name doubles as the `blockedID`, so users of this function can't be told
    // apart. Code that must hold a screen independently of others needs one of the functions that
    // take a `blockedID`.
    ShowBlockScreen(PATH_LOADINGBLOCKSCREEN, PATH_LOADINGBLOCKSCREEN);
}
inline void HideLoadingScreen() {
    HideBlockScreen(PATH_LOADINGBLOCKSCREEN, PATH_LOADINGBLOCKSCREEN);
}
inline void ClearLoadingScreen() {
    ClearBlockScreen(PATH_LOADINGBLOCKSCREEN);
}
inline void ShowNetworkScreen() {
    ShowBlockScreen(PATH_NETWORKBLOCKSCREEN, PATH_NETWORKBLOCKSCREEN);
}
inline void HideNetworkScreen() {
    HideBlockScreen(PATH_NETWORKBLOCKSCREEN, PATH_NETWORKBLOCKSCREEN);
}
inline void ClearNetworkScreen() {
    ClearBlockScreen(PATH_NETWORKBLOCKSCREEN);
}

// Shown while the game waits for an answer.
inline void ShowWaitingBlockScreen(std::string_view blockedID) {
    ShowBlockScreen(PATH_WAITINGBLOCKSCREEN, blockedID);
}
inline void HideWaitingBlockScreen(std::string_view blockedID) {
    HideBlockScreen(PATH_WAITINGBLOCKSCREEN, blockedID);
}
inline void ClearWaitingBlockScreen() {
    ClearBlockScreen(PATH_WAITINGBLOCKSCREEN);
}
// Passes the set on by reference. A caller who stores it in a plain `auto` gets a copy, which
// doesn't follow later changes.
inline const auto& GetIDsOfWaitingBlockScreen() {
    return GetIDsOfBlockScreen(PATH_WAITINGBLOCKSCREEN);
}

// Shown during purchases, and while adverts load and play.
inline void ShowShellBlockScreen(std::string_view blockedID) {
    ShowBlockScreen(PATH_SHELLBLOCKSCREEN, blockedID);
}
// This screen has no Clear function of its own; to close it for all callers, pass
// PATH_SHELLBLOCKSCREEN to ClearBlockScreen.
inline void HideShellBlockScreen(std::string_view blockedID) {
    HideBlockScreen(PATH_SHELLBLOCKSCREEN, blockedID);
}
inline const auto& GetIDsOfShellBlockScreen() {
    return GetIDsOfBlockScreen(PATH_SHELLBLOCKSCREEN);
}
inline void ShowADBlockScreen(std::string_view blockedID) {
    ShowBlockScreen(PATH_ADBLOCKSCREEN, blockedID);
}
// The counterpart of ShowADBlockScreen: both use PATH_ADBLOCKSCREEN, so the `blockedID` must be
// the one given there.
inline void HidePATH_ADBLOCKSCREENBlockScreen(std::string_view blockedID) {
    HideBlockScreen(PATH_ADBLOCKSCREEN, blockedID);
}
inline const auto& GetIDsOfADBlockScreen() {
    return GetIDsOfBlockScreen(PATH_ADBLOCKSCREEN);
}
// Uses another screen than ShowADBlockScreen, so a caller who shows both must hide each with its
// own function, even under the same `blockedID`.
inline void ShowADLoadingBlockScreen(std::string_view blockedID) {
    ShowBlockScreen(PATH_ADLOADINGBLOCKSCREEN, blockedID);
}
inline void HideADLoadingBlockScreen(std::string_view blockedID) {
    HideBlockScreen(PATH_ADLOADINGBLOCKSCREEN, blockedID);
}
inline const auto& GetIDsOfADLoadingBlockScreen() {
    return GetIDsOfBlockScreen(PATH_ADLOADINGBLOCKSCREEN);
}

}  // namespace game::Util
