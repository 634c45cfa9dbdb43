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
bool CheckReload();   // true: the rifle is being loaded, or has no bullets left, so that some are offered
void AskForReview();  // asks for a review of the game, once

}  // namespace game::SniperScreen
