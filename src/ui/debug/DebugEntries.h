// The entries of the developers' menu. A new one takes a line in the table of the .cpp file.
#pragma once
#include <span>
#include <string_view>

namespace game {

class GUI_DebugPopup;

struct DebugEntry {
    std::string_view text, textWhileOff = {};              // textWhileOff: only for a switch
    void (*run)(GUI_DebugPopup& menu, bool on) = nullptr;  // `on`: the new state of a switch
    bool (*isOn)() = nullptr;
    bool isMarkedWhileOff = true;
};
std::span<const DebugEntry> DebugEntries();

struct DebugWindowEntry {  // further tools, opened by their names
    std::string_view text, window;
};
std::span<const DebugWindowEntry> DebugWindowEntries();

}  // namespace game
