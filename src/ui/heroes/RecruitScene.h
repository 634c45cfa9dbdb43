// The scene in which a hero joins the player, seen again.
//     PlayRecruitScene(*hero->GetQDTDEFAULT());
#pragma once

namespace game {
struct HeroRow;

void PlayRecruitScene(const HeroRow& hero);  // nothing for one who has none

}  // namespace game
