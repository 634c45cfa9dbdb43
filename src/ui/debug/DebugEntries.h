// What the list of the developers' menu offers; one more is a line in the table of the .cpp.
#pragma once
#include <span>
#include <string_view>

namespace game {

class GUI_DebugPopup;

struct DebugEntry {
    std::string_view text, textWhileOff = {};              // the second for what has two states
    void (*run)(GUI_DebugPopup& menu, bool on) = nullptr;  // what a switch is to become
    bool (*isOn)() = nullptr;
    bool isMarkedWhileOff = true;
};
std::span<const DebugEntry> DebugEntries();

struct DebugWindowEntry {  // further tools, opened by their names
    std::string_view text, window;
};
std::span<const DebugWindowEntry> DebugWindowEntries();

}  // namespace game
