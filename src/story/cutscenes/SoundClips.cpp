// Clips for the sounds of cutscenes: music, single effects, and effects that loop.
#include "core/events/Raise.h"
#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/Curve.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "world/sound/SoundManager.h"

namespace game {
using namespace engine;

struct SoundClip : Clip {
    Setting<std::string> audioClip{"audioClip"};
    // Curves over the seconds since the clip's start.
    Setting<Curve> volume{"volume", 1.0f}, pitch{"pitch", 1.0f}, stereoPan{"stereoPan", 0.0f};
};

static void Play(std::string_view event, const BGMSound& music) {
    Raise(event, USE_BGM_EVENT{music});
}

// When the cutscene ends, the stage's own music comes back.
struct BGMTrack final : Track {
    void onPlay() override { SoundManager::Set_Mute3DSFX(true); }
    void onStopped() override {
        SoundManager::Set_Mute3DSFX(false);
        Play(GameEvent::ID::BGM_STAGE_PLAY, BGMSound("", 0.3f, 0.3f, 0.5f, true));
    }
};
static const Named<BGMTrack> s_bgmTrack;

struct PlayBGMClip final : SoundClip {  // the music goes on after the clip, until other music starts
    void enter() override { Play(GameEvent::ID::BGM_PLAY, BGMSound(audioClip.value, 0, 0, 0.5f, true)); }
    void play(float time) override {
        SoundManager::Set_SlateBGMOption(audioClip.value, volume->at(time), pitch->at(time), stereoPan->at(time));
    }
};
static const Named<PlayBGMClip> s_playBGM;

struct PlaySFXClip final : SoundClip {
    void enter() override { SoundManager::Play_SFX(audioClip.value, {.volume = volume->at(0)}); }
};
static const Named<PlaySFXClip> s_playSFX;

// The effect sounds at the cutscene's camera; without a camera it isn't played.
struct PlayLoop_SFXClip final : SoundClip {
    void enter() override {
        m_camera = cutscene().camera() ? &cutscene().camera()->object() : nullptr;
        if (m_camera) SoundManager::Play_SFX(audioClip.value, {.at = m_camera, .volume = volume->at(0), .loop = true});
    }
    void play(float time) override {
        if (!m_camera) return;
        SoundManager::Set_SlateSFXOption(audioClip.value, *m_camera, volume->at(time), pitch->at(time),
                                         stereoPan->at(time));
    }
    void leave() override {
        if (m_camera) SoundManager::Stop_SFX(audioClip.value, *m_camera);
    }
    Ref<SceneObject> m_camera;
};
static const Named<PlayLoop_SFXClip> s_playLoop;

}  // namespace game
