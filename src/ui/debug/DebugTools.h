// The ways to developers' windows, and their commands. In a live build none of the windows opens.
#pragma once
#include <string>
#include <string_view>

namespace game::DebugTools {

void OpenAtStart();                    // what was open the last time
void ReopenMenu();                     // in a debug build it is there until "/DebugOff"
bool HearChat(std::string_view line);  // "/DebugOn", "/StatusOff" and the like; false: it's for the chat
void ShowStatus(bool show);            // and at the next start

void Send(std::string_view command);  // to the server, unless the client answers it itself
void Run(std::string_view line);      // as a developer typed it: some do something here, too

std::string ScreenText();  // its resolution, and how fine it is

}  // namespace game::DebugTools
