// Guides the player through something new: shows one text at a time, until the player has done each step.
//     ModeGuide::Begin({Util::Text("COMMON_NANO_CONTROL_GUIDE_01")});
#pragma once
#include <string>
#include <vector>

namespace game::ModeGuide {

void Begin(std::vector<std::string> texts);
void Next();
void Back();
void End();

}  // namespace game::ModeGuide
