// Opens and closes the sniper's window, and tells it about the shots. A closed window ignores them.
#pragma once

namespace game {
struct SniperHit;
}

namespace game::SniperScreen {

void Open();
void Close();
void ShowHit(const SniperHit& hit, bool isLast);  // isLast: no target is left
void ShowHunt();                                  // the player has shot an animal
void ShowEmptyGun();
bool CheckReload();   // true: the rifle has to be loaded first, or the player is offered bullets
void AskForReview();  // asks for a review of the game, once

}  // namespace game::SniperScreen
