// Makes room for a map that covers the stage for a while, as the globe does: the stage's plates, main screen and view
// are hidden, and come back afterwards. The view is then at the player's base, or where it starts at home.
//     StageCover::Open("EarthMap");   // before the map turns its own view on
//     StageCover::Close("EarthMap");  // which turns the stage's view on again
#pragma once
#include <string_view>

namespace game::StageCover {

void Open(std::string_view map);
void Close(std::string_view map);
bool IsOpen();  // whether any map covers the stage

}  // namespace game::StageCover
