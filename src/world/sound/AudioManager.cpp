/*
 * Connects messages and events of scene objects to the sound system. AudioManager registers its
 * methods under message names and passes sounds and voices to SoundManager, while music requests
 * are raised as game events. AniEventSound plays numbered clips of an animation, and
 * AudioTimeController keeps a list of delayed calls that it checks on each update.
 */
#include "world/sound/AudioManager.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "engine/Audio.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "world/sound/SoundManager.h"

namespace game {

static const Named<AudioManager> s_manager;
static const Named<AniEventSound> s_animation;
static const Named<AudioTimeController> s_timeOuts;

void AudioManager::describe(Class<AudioManager>& c) {
    // Both message names lead to the same method, so templates may use either.
    c.message<&AudioManager::PlaySound>("PlaySound").message<&AudioManager::PlaySound>("PlayUISound");
    c.message<&AudioManager::PlaySFX>("PlaySFX");
    c.message<&AudioManager::PlayEffectSound>("PlayEffectSound").message<&AudioManager::StopSFX>("StopSFX");
    c.message<&AudioManager::PlayBGM_FadeIn>("PlayBGM_FadeIn").message<&AudioManager::StopBGM>("StopBGM");
    c.message<&AudioManager::PlayCV>("PlayCV").message<&AudioManager::StopCV>("StopCV");
    c.message<&AudioManager::ClearAudioClip>("ClearAudioClip");
    c.message<&AudioManager::SetMuteSFX>("SetMuteSFX").message<&AudioManager::SetMuteBGM>("SetMuteBGM");
}

void AudioManager::Play(const std::string& name, ePlayType type, float volume, bool loop) {
    if (m_isMuted) return;
    // The last sound is counted wherever it plays, not just from this object, and any new name is
    // held back while it is heard.
    if (type == ePlayType::NONE && !m_last.empty() && SoundManager::CountPlaying(m_last) > 0) return;
    // Stops only the copies hosted by this object; the same sound from other objects goes on.
    if (type == ePlayType::FORCE) StopSFX(name);
    SoundManager::Play_SFX(name, {.at = &object(), .volume = std::min(volume * volumeSFX, 1.0f), .loop = loop});
    m_last = name;
}
void AudioManager::PlaySFX(std::int64_t kind) {
    const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(kind);
    const std::string name(row ? row->GetRandomAssetName() : "");
    if (!name.empty()) Play(name, ePlayType::OVERLAP);  // never placed in the world, whatever the table says
}
void AudioManager::PlayEffectSound(std::int64_t kind) {
    if (!m_isMuted) SoundManager::Play_SFX(kind, &object());
}
void AudioManager::StopSFX(const std::string& name) {
    SoundManager::Stop_SFX(name, object());
}
void AudioManager::PlayBGM_FadeIn(const std::string& name) {
    Raise(GameEvent::ID::BGM_PLAY, USE_BGM_EVENT{BGMSound(name, 1, 1, 0.5f, true)});
}
void AudioManager::StopBGM() {
    Raise(GameEvent::ID::BGM_STOP);
}
void AudioManager::SetMuteBGM(const bool& mute) {
    using namespace GameEvent;
    Raise(mute ? ID::BGM_PAUSE : ID::BGM_UNPAUSE);
}
void AudioManager::PlayCV(std::int64_t hero) {
    SoundManager::Play_CV(hero, volumeSFX);
}
void AudioManager::StopCV() {
    SoundManager::Stop_AllCV();
}
void AudioManager::ClearAudioClip() {
    SoundManager::Clear_AllSFX();
}

void AniEventSound::describe(Class<AniEventSound>& c) {
    c.message<&AniEventSound::AniSoundPlaySFX>("AniSoundPlaySFX");
}
void AniEventSound::AniSoundPlaySFX(int number) {
    // A negative number turns into a huge index here and fails the range check below.
    const auto place = static_cast<std::size_t>(number);
    if (place >= arr_audioClips->size() || place >= arr_soundVolum->size()) return;
    // A stored volume of 10 gives 1.0 and 5 gives 0.5. Each clip needs a volume at the same place,
    // or it isn't played.
    SoundManager::Play_SFX(arr_audioClips.value[place],
                           {.volume = static_cast<float>(arr_soundVolum.value[place]) * 0.1f});
}

void AudioTimeController::AddTimeOut(double seconds, Callable<void(const std::string&)> call, std::string name) {
    m_timeOuts.push_back({frame().time + seconds, std::move(call), std::move(name)});
}
void AudioTimeController::update() {
    const auto isLater = [](const TimeOut& timeOut) { return timeOut.due > frame().time; };
    // Waiting calls move to the front and due ones to the back, both in the order they were added.
    const auto due = std::ranges::stable_partition(m_timeOuts, isLater);
    const std::vector<TimeOut> over(due.begin(), due.end());
    // Due calls were copied out and are removed before they run, so a call can add a new timeout
    // without disturbing the loop.
    m_timeOuts.erase(due.begin(), due.end());
    for (const TimeOut& timeOut : over) timeOut.call(timeOut.name);
}
void AudioTimeController::onDestroy() {
    // The list is emptied first, so calls that add timeouts don't change the range being walked.
    for (const TimeOut& timeOut : std::exchange(m_timeOuts, {})) timeOut.call(timeOut.name);
}

}  // namespace game
