#include "pending/NotBuilt.h"
#include "platform/FirebaseAnalyticsManager.h"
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
void FirebaseAnalyticsManager::LogEvent(std::string_view) {
    NotBuilt("FirebaseAnalyticsManager::LogEvent");
}

}  // namespace game
