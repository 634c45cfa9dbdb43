#include "world/sound/AudioManager.h"

#include <algorithm>

#include "core/events/GameEventHandler.h"
#include "engine/Audio.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "world/SoundManager.h"

namespace game {

static const Named<AudioManager> s_manager;
static const Named<AudioTimeController> s_timeOuts;

void AudioManager::describe(Class<AudioManager>& c) {
    c.message<&AudioManager::PlaySound>("PlaySound").message<&AudioManager::PlaySFX>("PlaySFX");
    c.message<&AudioManager::PlayEffectSound>("PlayEffectSound").message<&AudioManager::StopSFX>("StopSFX");
    c.message<&AudioManager::PlayBGM_FadeIn>("PlayBGM_FadeIn");
}

void AudioManager::Play(const std::string& name, ePlayType type, float volume, bool loop) {
    if (type == ePlayType::NONE && !m_last.empty() && SoundManager::CountPlaying(m_last) > 0) return;
    if (type == ePlayType::FORCE) StopSFX(name);
    SoundManager::Play_SFX(name, {.at = &object(), .volume = volume, .loop = loop});
    m_last = name;
}
void AudioManager::PlaySFX(std::int64_t kind) {
    SoundManager::Play_SFX(kind);
}
void AudioManager::PlayEffectSound(std::int64_t kind) {
    SoundManager::Play_SFX(kind, &object());
}
void AudioManager::StopSFX(const std::string& name) {
    SoundManager::Stop_SFX(name, object());
}
void AudioManager::PlayBGM_FadeIn(const std::string& name) {
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::BGM_PLAY,
                                                       USE_BGM_EVENT{BGMSound(name, 1, 1, 0.5f, true)});
}

void AudioTimeController::AddTimeOut(double seconds, Callable<void(const std::string&)> call, std::string name) {
    m_timeOuts.push_back({frame().time + seconds, std::move(call), std::move(name)});
}
void AudioTimeController::update() {
    const auto isLater = [](const TimeOut& timeOut) { return timeOut.due > frame().time; };
    const auto due = std::ranges::stable_partition(m_timeOuts, isLater);
    const std::vector<TimeOut> over(due.begin(), due.end());
    m_timeOuts.erase(due.begin(), due.end());
    for (const TimeOut& timeOut : over) timeOut.call(timeOut.name);
}
void AudioTimeController::onDestroy() {
    for (const TimeOut& timeOut : std::exchange(m_timeOuts, {})) timeOut.call(timeOut.name);
}

}  // namespace game
