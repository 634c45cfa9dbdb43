// Opens the developers' windows and runs their commands. In a live build none of the windows opens.
#pragma once
#include <string>
#include <string_view>

namespace game::DebugTools {

void OpenAtStart();                    // opens the menu if it was open the last time, and then also the status
void ReopenMenu();                     // a debug build keeps the menu open until "/DebugOff"
bool HearChat(std::string_view line);  // "/DebugOn", "/StatusOff" and the like; false: it's for the chat
void ShowStatus(bool show);            // also remembered for the next start with the menu

void Send(std::string_view command);  // to the server, unless the client answers it itself
void Run(std::string_view line);      // a line that a developer typed: the client handles some itself

std::string ScreenText();  // the screen's quality, resolution and density

}  // namespace game::DebugTools
