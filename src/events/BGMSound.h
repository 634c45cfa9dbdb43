// A request for background music.
#pragma once
#include <string>
#include <string_view>

namespace game {

struct BGMSound {
    BGMSound() = default;
    BGMSound(std::string_view name, float fadeInSeconds, float fadeOutSeconds, float volume,
             bool isNeedOffCurBGM = false)
        : isUsed(true),
          m_bgmSoundName(name),
          m_fOriginalFadeInTime(fadeInSeconds),
          m_fOriginalFadeOutTime(fadeOutSeconds),
          m_fOriginalVolume(volume),
          isNeedOffCurBGM(isNeedOffCurBGM) {}

    bool isUsed = false;
    std::string m_bgmSoundName;  // empty: the stage's own music
    float m_fOriginalFadeInTime = 0;
    float m_fOriginalFadeOutTime = 0;
    float m_fOriginalVolume = 0;
    bool isNeedOffCurBGM = false;  // stops the current music first
};

}  // namespace game
