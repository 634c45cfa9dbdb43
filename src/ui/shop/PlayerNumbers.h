// The numbers by which those who sell things elsewhere know the player.
#pragma once
#include <string>

namespace game::PlayerNumbers {

std::string MemberText(), CommanderText();  // "Member 1001"
void CopyMember();                          // for him to hand on, as he is told
void CopyCommander();

}  // namespace game::PlayerNumbers
