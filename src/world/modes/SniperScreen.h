// What the sniper's window is told of his shots. It shows that while it is open.
#pragma once

namespace game {
struct SniperHit;
}

namespace game::SniperScreen {

void Open();
void Close();
void ShowHit(const SniperHit& hit, bool isLast);  // nobody is left
void ShowHunt();                                  // he has shot an animal
void ShowEmptyGun();
bool CheckReload();   // whether he has to: it loads, or offers bullets
void AskForReview();  // of the game, once

}  // namespace game::SniperScreen
