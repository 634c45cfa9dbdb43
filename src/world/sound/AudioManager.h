// Plays the sounds that a template's own events ask for: an animation or a button sends a message with the sound's name
// to an object that has this component. Code plays its sounds by SoundManager.
#pragma once
#include <string>
#include <vector>

#include "engine/Bound.h"
#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

enum class ePlayType {
    NONE,     // only when the last sound from here is heard nowhere
    OVERLAP,  // beside other sounds
    FORCE     // replaces the same sound if it still plays
};

class AudioManager final : public Component {
public:
    static void describe(Class<AudioManager>& c);
    Setting<float> volumeSFX{"volumeSFX", 1};
    void PlaySound(const std::string& name) { Play(name, ePlayType::OVERLAP); }
    void Play(const std::string& name, ePlayType type, float volume = 1, bool loop = false);
    void PlaySFX(std::int64_t kind);
    void PlayEffectSound(std::int64_t kind);  // heard from this object if the table says so
    void PlayCV(std::int64_t hero);           // the hero's voice in the hero camp
    void PlayBGM_FadeIn(const std::string& name);
    void StopSFX(const std::string& name);
    void StopBGM();
    void StopCV();
    void ClearAudioClip();                                   // stops all sounds
    void SetMuteSFX(const bool& mute) { m_isMuted = mute; }  // no further sounds from here
    void SetMuteBGM(const bool& mute);

private:
    std::string m_last;
    bool m_isMuted = false;
};

// The sounds of an animation. The animation's events name them by number.
class AniEventSound final : public Component {
public:
    static void describe(Class<AniEventSound>& c);
    Setting<std::vector<std::string>> arr_audioClips{"arr_audioClips"};
    Setting<std::vector<int>> arr_soundVolum{"arr_soundVolum", {10}};  // in tenths
    void AniSoundPlaySFX(int number);
};

// Makes calls after a delay. Calls that are left when it is destroyed are made at once.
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
