// Sounds that a template's own events ask for: an animation's or a button's message names them, at any object that has
// this. Code plays its sounds by SoundManager.
#pragma once
#include <string>
#include <vector>

#include "engine/Bound.h"
#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

enum class ePlayType {
    NONE,     // only while nothing else that was asked for so is heard
    OVERLAP,  // beside the others
    FORCE     // in place of the same one
};

class AudioManager final : public Component {
public:
    static void describe(Class<AudioManager>& c);
    Setting<float> volumeSFX{"volumeSFX", 1};
    void PlaySound(const std::string& name) { Play(name, ePlayType::OVERLAP); }
    void Play(const std::string& name, ePlayType type, float volume = 1, bool loop = false);
    void PlaySFX(std::int64_t kind);
    void PlayEffectSound(std::int64_t kind);  // from here, if the table says so
    void PlayCV(std::int64_t hero);           // as in his camp
    void PlayBGM_FadeIn(const std::string& name);
    void StopSFX(const std::string& name);
    void StopBGM();
    void StopCV();
    void ClearAudioClip();                                   // all sounds
    void SetMuteSFX(const bool& mute) { m_isMuted = mute; }  // no further ones from here
    void SetMuteBGM(const bool& mute);

private:
    std::string m_last;
    bool m_isMuted = false;
};

// The sounds of an animation, whose events name them by their number.
class AniEventSound final : public Component {
public:
    static void describe(Class<AniEventSound>& c);
    Setting<std::vector<std::string>> arr_audioClips{"arr_audioClips"};
    Setting<std::vector<int>> arr_soundVolum{"arr_soundVolum", {10}};  // tenths
    void AniSoundPlaySFX(int number);
};

// Calls that are due later. What is left when it goes is called at once.
class AudioTimeController final : public Component {
public:
    void AddTimeOut(double seconds, Callable<void(const std::string& name)> call, std::string name);
    void update() override;
    void onDestroy() override;

private:
    struct TimeOut {
        double due;
        Callable<void(const std::string&)> call;
        std::string name;
    };
    std::vector<TimeOut> m_timeOuts;
};

}  // namespace game
