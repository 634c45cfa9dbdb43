// The numbers that identify the player when he buys things outside the game.
#pragma once
#include <string>

namespace game::PlayerNumbers {

std::string MemberText(), CommanderText();  // "Member 1001"
void CopyMember();                          // to the clipboard; a toast says so
void CopyCommander();

}  // namespace game::PlayerNumbers
