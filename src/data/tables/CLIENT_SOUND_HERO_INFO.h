// What heroes say, by hero and EnumHeroVoice.
#pragma once
#include "data/rows/SoundRow.h"
#include "data/tables/base/CLIENT_SOUND_HERO_INFO.h"

namespace game {

class CLIENT_SOUND_HERO_INFO final : public gen::CLIENT_SOUND_HERO_INFO<SoundRow<gen::CLIENT_SOUND_HERO_INFO_TABLE>> {};

}  // namespace game
