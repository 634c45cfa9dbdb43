// Reads the bars of the main screen, and the title bar above large windows.
#pragma once
#include <string>

#include "terminal/Draft.h"

namespace game {

class GUIDisplayBase;

bool IsOfMainScreen(const GUIDisplayBase& window);
// Adds what can be touched on the bar, and notes in `seen` whether something still moves there.
void AddMainBar(const GUIDisplayBase& bar, Seen& seen);
void SortMainBars(Seen& seen);

struct TitleBar {  // of the window below it
    std::string title, purse;
    std::vector<Thing> things;
};
TitleBar ReadTitleBar(const GUIDisplayBase& bar);
std::string Possessions();

}  // namespace game
