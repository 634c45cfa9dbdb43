/*
 * Records sounds to play and changed sound options by name; nothing is played or adjusted here.
 */
#include "pending/NotBuilt.h"
#include "world/SoundManager.h"

namespace game {

void SoundManager::Play_SFX(std::string_view) {
    NotBuilt("SoundManager::Play_SFX");
}
void SoundManager::UpdateBGMOption() {
    NotBuilt("SoundManager::UpdateBGMOption");
}
void SoundManager::UpdateSFXOption() {
    NotBuilt("SoundManager::UpdateSFXOption");
}

}  // namespace game
