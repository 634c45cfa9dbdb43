// Plays all sounds, voices and music. Music is requested by events (USE_BGM_EVENT in ClientEvents.h), everything else
// here, by the name of a recording or by a kind in CLIENT_SOUND_INFO:
//     SoundManager::Play_SFX(Defines::SFX_UI_GET_ITEM);
//     SoundManager::Play_SFX(CLIENT_SOUND_INFO::FIELD_CONSTRUCTION, &building);
// A sound is dropped if it has only just been started, or plays too often at once already. Times are in seconds,
// volumes from 0 to 1.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "engine/Math.h"

namespace engine {
class SceneObject;
}

namespace game {

struct BGMSound;

struct SoundPlay {
    engine::SceneObject* at = nullptr;  // the sound ends with this object
    float volume = 1;
    bool loop = false;
};

class SoundManager {
public:
    static void CreateInstance();  // needed before events can play music

    // Sounds
    static void Play_SFX(std::string_view name, const SoundPlay& play = {});
    static void Play_SFX(std::int64_t kind,
                         engine::SceneObject* object = nullptr);  // at the object if the table says so
    static void PlayFading_SFX(std::int64_t kind, float seconds, float fromVolume, float toVolume);
    static void Stop_SFX(std::int64_t kind, float fadeSeconds = 0);
    static void Stop_SFX(std::string_view name, const engine::SceneObject& at);
    static void Stop_3DSFX(const engine::SceneObject& object, float fadeSeconds = 0.3f);
    static void SetTargetPos(const engine::SceneObject& object, engine::Vec3 place);  // its sounds are heard from there
    static void Set_Mute3DSFX(
        bool mute);  // what plays in the world, not what begins later, such as a scene's own shots
    static void Clear_AllSFX();
    static void Reset();  // voices, too
    static int CountPlaying(std::string_view name);

    // Voices. A hero's skill isn't interrupted by other battle voices.
    static void Play_BattleCV(std::int64_t hero, EnumHeroVoice voice, bool isAllSelect = false, float volume = 1);
    static void Play_CV(std::int64_t hero, float volume = 1);           // in the hero camp
    static void Play_ScenarioCV(std::int64_t sound, float volume = 1);  // in a story
    static void Stop_CV(EnumHeroVoice voice, bool isDirect = true);  // false: plays on, but the next may interrupt it
    static void Stop_CV(EnumHeroVoice voice, std::int64_t sound);
    static void Stop_AllCV();

    // For alarms that would otherwise repeat again and again.
    static bool CanPlayIntervalSound(std::string_view name, int seconds);
    static void RefreshIntervalSound(std::string_view name);

    // Music
    static BGMSound PlayingBGM();  // a request for the same music; isUsed is false when none plays
    static bool IsPlayingBGM(std::string_view name);
    static void SetPrevBGM(const BGMSound& music);  // the music that BGM_PREV_PLAY returns to
    static std::string BGM_Territory();             // the usual music, whatever the season
    // For cutscenes, which control their music and sounds.
    static void Set_SlateBGMOption(std::string_view name, float volume, float pitch, float pan);
    static void Set_SlateSFXOption(std::string_view name, const engine::SceneObject& at, float volume, float pitch,
                                   float pan);

    // The player's settings.
    static void UpdateBGMVolume(float volume);
    static void UpdateSFXVolume(float volume);
    static void UpdateBGMOption();  // muted or not, as LocalData says
    static void UpdateSFXOption();

    // The listener: where the view is, or at an object.
    static void Add_AudioListener(engine::SceneObject* object);
    static void DefaultAudioListener();
    static void UpdateListenerPos(bool follows);
    static void ChangeSnapshot(std::string_view name);  // a snapshot of the mixer: "Snapshots", "Sniper_Snapshots", …
    static std::string_view Snapshot();
};

}  // namespace game
