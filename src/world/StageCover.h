// For a map that lies over the stage for a while, as the globe does: the stage's plates, its main screen and its view
// make way, and come back as they were.
//     StageCover::Open("EarthMap");   // before the map turns its own view on
//     StageCover::Close("EarthMap");  // which turns the stage's view on again
#pragma once
#include <string_view>

namespace game::StageCover {

void Open(std::string_view map);
void Close(std::string_view map);
bool IsOpen();  // any

}  // namespace game::StageCover
