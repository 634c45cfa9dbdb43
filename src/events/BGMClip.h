// Plays music from a clip, which needn't be found by its name. Raised as BGM_PLAY, in place of a USE_BGM_EVENT.
#pragma once
#include "engine/Audio.h"
#include "events/BGMSound.h"

namespace game {

struct USE_BGM_CLIP_EVENT {
    USE_BGM_CLIP_EVENT() = default;
    USE_BGM_CLIP_EVENT(engine::AudioClip& clip, float fadeInSeconds, float fadeOutSeconds, float volume)
        : clip(clip), displayBGMData(clip.name, fadeInSeconds, fadeOutSeconds, volume, true) {}

    engine::Ref<engine::AudioClip> clip;
    BGMSound displayBGMData;
};

}  // namespace game
