// Sound effects and how they are played.
#pragma once
#include "data/rows/SoundRow.h"
#include "data/tables/base/CLIENT_SOUND_INFO.h"

namespace game {

class CLIENT_SOUND_INFO final : public gen::CLIENT_SOUND_INFO<SoundRow<gen::CLIENT_SOUND_INFO_TABLE>> {};

}  // namespace game
