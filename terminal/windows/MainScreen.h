// The bars of the main screen, and the one above large windows.
#pragma once
#include <string>

#include "terminal/Draft.h"

namespace game {

class GUIDisplayBase;

bool IsOfMainScreen(const GUIDisplayBase& window);
// What moves there is told in `seen`.
void AddMainBar(const GUIDisplayBase& bar, Seen& seen);
void SortMainBars(Seen& seen);

struct TitleBar {  // of the window below it
    std::string title, purse;
    std::vector<Thing> things;
};
TitleBar ReadTitleBar(const GUIDisplayBase& bar);
std::string Possessions();

}  // namespace game
