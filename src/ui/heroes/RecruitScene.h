// Plays again the scene in which a hero joined the player.
//     PlayRecruitScene(*hero->GetQDTDEFAULT());
#pragma once

namespace game {
struct HeroRow;

void PlayRecruitScene(const HeroRow& hero);  // does nothing for a hero without a scene

}  // namespace game
