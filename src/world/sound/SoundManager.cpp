/*
 * Starts, tracks and stops the game's sounds, voices and music. The SoundManager functions work on
 * one SoundRoot, which owns a child object with an AudioSource for each sound. Effects and voices
 * are listed in `playing`, where lateUpdate clears ended ones and moves hosted ones; Play applies
 * limits and Begin skips them. Music is kept apart: events reach OnDispatchBGMEvent, which picks a
 * track, and PlayBGM loads it and swaps it in. Volumes are stored without the player's setting, so
 * that a changed setting can be applied to what is already playing.
 */
#include "world/sound/SoundManager.h"

#include <algorithm>
#include <map>

#include "core/GameFlow.h"
#include "core/TMonoSingleton.h"
#include "core/content/Defines.h"
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/assets/AssetOperation.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_SOUND_HERO_INFO.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/Tween.h"
#include "events/BGMClip.h"
#include "events/ClientEvents.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"
#include "world/sound/StageMusic.h"

namespace game {
using namespace engine;

static constexpr double kSoonest = 0.05;  // least seconds between two starts of the same sound
static constexpr int kAtOnce = 5;         // limit where the table has none

// The group also selects rules: kMusic follows the music mute, kWorld skips the least delay
// between starts and keeps each request's own volume, and kVoices is left alone by
// UpdateSFXOption.
enum MixerGroup { kMusic = 1, kEffects, kVoices, kWorld };

struct Playing {  // removed with its source when the sound has ended
    Ref<AudioSource> source;
    std::string name;
    float volume = 1;  // without the player's volume setting
    // Tells a sound that never had a host from one whose host is gone; `host` is null in both
    // cases.
    bool isHosted = false;
    Ref<SceneObject> host;      // the sound ends with this object; in the world it is heard from there
    std::optional<Vec3> place;  // heard from here instead, if set
};
struct Voice {
    EnumHeroVoice type = EnumHeroVoice::None;
    std::int64_t hero = 0;
    Ref<AudioSource> source;
    // The type stays set after a voice ends, so the source has to be asked as well.
    bool Plays(EnumHeroVoice wanted) const { return type == wanted && source && source->isPlaying(); }
    void Stop() const {
        if (source) source->stop();
    }
};

class SoundRoot final : public TMonoSingleton<SoundRoot> {
public:
    struct Sound {  // `limit` and `volume` are those of the first request
        int limit = kAtOnce;
        float volume = 1;
        // Negative until the first start, which is therefore never too soon.
        double lastStart = -1;
    };
    std::map<std::string, Sound, std::less<>> sounds;
    std::vector<Playing> playing;

    Voice battleVoice, voice;
    std::map<std::int64_t, Voice> heroVoices;  // the last voice of each hero in battle
    std::map<std::string, DateTime, std::less<>> intervals;

    Ref<AudioSource> music;
    // `current` keeps its value when the music stops, so read it through PlayingBGM, which checks
    // `music` first. `previous` is what BGM_PREV_PLAY brings back.
    BGMSound current, previous;
    Ref<AudioListener> listener;
    bool listenerFollows = false;
    bool isInScene = false;  // a story scene has music of its own
    std::string snapshot{Defines::SNAPSHOT_DEFAULT};

    void awake() override;
    void onEnable() override;
    void lateUpdate() override;

    AudioSource& Start(std::string_view name, AudioClip& clip, MixerGroup group, float volume, bool loop);
    Playing* Play(std::string_view name, const SoundPlay& play, int limit, MixerGroup group = kEffects);
    Ref<AudioSource> Begin(std::string_view name, float volume, MixerGroup group = kVoices, bool loop = false);
    void Listen(SceneObject& object);
    Routine PlayBGM(BGMSound wish, Ref<AudioClip> clip);
    void StopBGM();

private:
    void OnDispatchBGMEvent(std::string_view eventID, const EventParam& param);
    void FollowView();
    // Set while a PlayBGM routine loads its clip; other requests wait until it is cleared.
    bool m_loading = false;
};

static SoundRoot* Root() {  // null if there is none; asking doesn't create one
    return SoundRoot::ValidInstance() ? &SoundRoot::Instance() : nullptr;
}
void SoundManager::CreateInstance() {
    SoundRoot::CreateInstance();
}

void SoundRoot::awake() {
    if (!PreAwake()) return;
    object().name = "SoundManager";
    // The root itself hears until another object is given the listener.
    Listen(object());
}

// Sources

static AudioClip* LoadClip(std::string_view name) {
    return ResourcesEx::Load<AudioClip>(GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::SOUND, name), name);
}
static void FadeTo(AudioSource& source, float volume, double duration, bool ends) {
    // An earlier fade would go on writing the volume, so it is cancelled and the new one starts
    // from the volume reached so far. Fading from 0.8 to 0.2 passes 0.5 at half time. The
    // real-time clock keeps fades independent of game time.
    cancelTweens(source.object());
    const float from = source.volume;
    tween(
        duration, [&source, from, volume](float part) { source.volume = lerp(from, volume, part); }, &source.object())
        .clock(TimeKind::Real)
        .onComplete({source, [&source, ends] {
                         if (ends) destroyNow(source.object());
                     }});
}
static void End(AudioSource* source, double fadeSeconds) {
    // With a fade, the source lives on until the fade completes, so callers can drop their
    // reference at once.
    if (source) fadeSeconds > 0 ? FadeTo(*source, 0, fadeSeconds, true) : destroyNow(source->object());
}

// `volume` is final: callers have already multiplied it by the player's setting. The mute settings
// are read here, once, and later changes reach the source through the Update...Option functions.
AudioSource& SoundRoot::Start(std::string_view name, AudioClip& clip, MixerGroup group, float volume, bool loop) {
    auto& source = (new SceneObject(name, &object()))->add<AudioSource>();
    source.clip = clip;
    source.group = group;
    source.volume = volume;
    source.loop = loop;
    source.mute = group == kMusic ? LocalData::Sound_MuteBGM : LocalData::Sound_MuteSFX;
    source.play();
    return source;
}

void SoundRoot::lateUpdate() {
    std::erase_if(playing, [](Playing& sound) {
        if (!sound.source) return true;
        // Voice::Stop only stops its source; this is where the object is then destroyed.
        if (!sound.source->isPlaying()) {
            destroyNow(sound.source->object());
            return true;
        }
        if (!sound.isHosted) return false;
        // A single sound in the world is heard to its end where it was, even if its object is gone sooner.
        if (!sound.host && sound.source->inWorld && !sound.source->loop) return false;
        // A flat sound is cut at once when its host is hidden, but fades for 0.3 seconds when the
        // host is destroyed. A world sound goes on while its host is merely hidden.
        const bool isHidden = !sound.source->inWorld && sound.host && !sound.host->active();
        if (!sound.host || isHidden) {
            End(sound.source, isHidden ? 0 : 0.3);
            return true;
        }
        // A place set by SetTargetPos wins over the host's own position.
        if (sound.source->inWorld) sound.source->object().setPosition(sound.place.value_or(sound.host->position()));
        return false;
    });
    if (listenerFollows) FollowView();
}

// Sounds

Playing* SoundRoot::Play(std::string_view name, const SoundPlay& play, int limit, MixerGroup group) {
    // An inactive host is refused before anything is recorded, so the request doesn't fix the
    // limit or volume for later ones.
    if (name.empty() || (play.at && !play.at->active())) return nullptr;
    // Later requests find the existing entry and keep its limit and volume, until Clear_AllSFX
    // forgets it.
    const auto [known, isNew] = sounds.try_emplace(std::string(name));
    Sound& sound = known->second;
    if (isNew) {
        sound.limit = limit > 0 ? limit : kAtOnce;
        sound.volume = play.volume;
    }
    const double now = frame().realTime;
    // A sound started at 10.00 is refused until 10.05, which stops identical starts from piling
    // up. World sounds are exempt, since several objects may make the same one together.
    const bool tooSoon = group != kWorld && sound.lastStart >= 0 && now < sound.lastStart + kSoonest;
    if (tooSoon || SoundManager::CountPlaying(name) >= sound.limit) return nullptr;
    AudioClip* const clip = LoadClip(name);
    if (!clip) return nullptr;
    // Set only once the clip is there, so a failed load doesn't delay the next try.
    sound.lastStart = now;
    const float volume = group == kWorld ? play.volume : sound.volume;
    AudioSource& source = Start(name, *clip, group, volume * LocalData::Sound_SFXVolume, play.loop);
    source.inWorld = group == kWorld;
    // The pointer leads into the vector and is valid only until `playing` next changes; use it at
    // once and don't keep it. The volume is stored without the setting: 0.8 here with a setting of
    // 0.5 plays at 0.4.
    return &playing.emplace_back(Playing{source, std::string(name), volume, play.at != nullptr, play.at, {}});
}

void SoundManager::Play_SFX(std::string_view name, const SoundPlay& play) {
    SoundRoot::Instance().Play(name, play, kAtOnce);
}
void SoundManager::Play_SFX(std::int64_t kind, SceneObject* object) {
    const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(kind);
    if (!row) return;
    SoundRoot& root = SoundRoot::Instance();
    const std::string_view name = row->GetRandomAssetName();
    // A flat sound gets no host, so it doesn't end with `object`.
    if (!row->Use3DSound) {
        root.Play(name, {.volume = row->Volume, .loop = row->UseLoop}, row->MaxCount);
        return;
    }
    // An object doesn't repeat a world sound that it is still making, so repeated requests for a
    // loop leave one copy running.
    const bool isHeard = std::ranges::any_of(
        root.playing, [&](const Playing& sound) { return sound.host.get() == object && sound.name == name; });
    if (!object || isHeard) return;
    const SoundPlay play{.at = object, .volume = row->Volume, .loop = row->UseLoop};
    if (const Playing* const sound = root.Play(name, play, row->MaxCount, kWorld)) {
        sound->source->minDistance = row->MinDistance;
        sound->source->maxDistance = row->MaxDistance;
        sound->source->spread = row->Spread;
        // Places the source right away; otherwise it would stay where it was created until the
        // next lateUpdate.
        sound->source->object().setPosition(object->position());
    }
}
void SoundManager::PlayFading_SFX(std::int64_t kind, float seconds, float fromVolume, float toVolume) {
    const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(kind);
    if (!row) return;
    // Begin records the final volume, so a later UpdateSFXVolume works from that one. Only then is
    // the source lowered to the starting volume. From 0 to 1 with a setting of 0.5, the sound
    // rises from 0 to 0.5.
    const auto source = SoundRoot::Instance().Begin(row->GetRandomAssetName(), toVolume, kEffects, row->UseLoop);
    if (!source) return;
    source->volume = fromVolume * LocalData::Sound_SFXVolume;
    FadeTo(*source, toVolume * LocalData::Sound_SFXVolume, seconds, false);
}

template <class Test>
static void StopSounds(const Test& isMeant, double fadeSeconds = 0) {
    if (!Root()) return;
    // Entries leave the list at once, even when they fade. A fading sound therefore no longer
    // counts towards its limit and can't be stopped a second time.
    std::erase_if(Root()->playing, [&](const Playing& sound) {
        if (!isMeant(sound)) return false;
        End(sound.source, fadeSeconds);
        return true;
    });
}
void SoundManager::Stop_SFX(std::int64_t kind, float fadeSeconds) {
    const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(kind);
    if (!row) return;
    // The start picked one of the row's names at random, so all of them have to be matched.
    StopSounds([&](const Playing& sound) { return std::ranges::count(row->AssetNames, sound.name) > 0; }, fadeSeconds);
}
void SoundManager::Stop_SFX(std::string_view name, const SceneObject& at) {
    StopSounds([&](const Playing& sound) { return sound.name == name && sound.host.get() == &at; });
}
void SoundManager::Stop_3DSFX(const SceneObject& object, float fadeSeconds) {
    StopSounds(
        [&](const Playing& sound) { return sound.source && sound.source->inWorld && sound.host.get() == &object; },
        fadeSeconds);
}
void SoundManager::SetTargetPos(const SceneObject& object, Vec3 place) {
    if (!Root()) return;
    for (Playing& sound : Root()->playing) {
        // Affects the sounds this object has now; one started later follows the object again.
        // lateUpdate does the actual move.
        if (sound.host.get() == &object) sound.place = place;
    }
}
void SoundManager::Set_SlateSFXOption(std::string_view name, const SceneObject& at, float volume, float pitch,
                                      float pan) {
    if (!Root()) return;
    for (Playing& sound : Root()->playing) {
        if (!sound.source || sound.name != name || sound.host.get() != &at) continue;
        // Stored too, or the next change of the volume setting would bring back the old volume.
        sound.volume = volume;
        sound.source->volume = volume * LocalData::Sound_SFXVolume;
        sound.source->pitch = pitch;
        sound.source->pan = pan;
    }
}
void SoundManager::Set_Mute3DSFX(bool mute) {
    if (!Root()) return;
    // Also makes OnDispatchBGMEvent ignore BGM_STAGE_PLAY while the scene runs.
    Root()->isInScene = mute;
    for (const Playing& sound : Root()->playing) {
        // Ending the scene's mute must not override the player's own mute setting.
        if (sound.source && sound.source->inWorld) sound.source->mute = mute || LocalData::Sound_MuteSFX;
    }
}
void SoundManager::Clear_AllSFX() {
    static constexpr std::string_view kStatic[] = {Defines::SFX_UI_STATIC_WHOOSH, Defines::SFX_UI_BUTTON_CHANGE,
                                                   Defines::SFX_UI_BUTTON_ATTACK};
    const auto isStatic = [](std::string_view name) { return std::ranges::count(kStatic, name) > 0; };
    const AudioSource* const voice = Root() ? Root()->voice.source.get() : nullptr;  // a story's voice, say, goes on
    StopSounds([&](const Playing& sound) { return !isStatic(sound.name) && (!voice || sound.source.get() != voice); });
    // Forgetting a name lets its next request set a new limit and volume. The static interface
    // sounds keep theirs, as they also keep playing.
    if (Root()) std::erase_if(Root()->sounds, [&](const auto& sound) { return !isStatic(sound.first); });
}
void SoundManager::Reset() {
    Clear_AllSFX();
    ChangeSnapshot(Defines::SNAPSHOT_DEFAULT);
    // Needed as well, because Clear_AllSFX spares the voice held in `voice`.
    Stop_AllCV();
}
int SoundManager::CountPlaying(std::string_view name) {
    if (!Root()) return 0;
    return static_cast<int>(std::ranges::count_if(Root()->playing, [&](const Playing& sound) {
        return sound.name == name && sound.source && sound.source->isPlaying();
    }));
}

// Voices

// Starts a sound without the limits on how many play at once and how soon they follow each other.
Ref<AudioSource> SoundRoot::Begin(std::string_view name, float volume, MixerGroup group, bool loop) {
    AudioClip* const clip = name.empty() ? nullptr : LoadClip(name);
    if (!clip) return {};
    AudioSource& source = Start(name, *clip, group, volume * LocalData::Sound_SFXVolume, loop);
    // Listed without a host, so lateUpdate removes it only when it has ended, and the volume
    // setting still reaches it.
    playing.emplace_back(Playing{source, std::string(name), volume, false, {}, {}});
    return source;
}

void SoundManager::Play_BattleCV(std::int64_t hero, EnumHeroVoice type, bool isAllSelect, float volume) {
    const auto* const row = CLIENT_SOUND_HERO_INFO::Instance().GetTABLE(hero, static_cast<std::int64_t>(type));
    if (!row || row->AssetNames.empty()) return;
    SoundRoot& root = SoundRoot::Instance();
    const Voice& now = root.battleVoice;
    // A skill voice is broken off only by another skill voice.
    if (type != EnumHeroVoice::Skill && now.Plays(EnumHeroVoice::Skill)) return;
    if (isAllSelect) {
        // One voice speaks for the whole selection. The same type isn't restarted while it plays,
        // except BattleSelect, which begins anew with each selection.
        if (type != EnumHeroVoice::BattleSelect && now.Plays(type)) return;
        now.Stop();
    } else if (now.hero == hero) {
        // Reached only if this hero also spoke last. If hero 1 spoke last and hero 2 starts,
        // nothing is stopped and both are heard.
        const Voice& last = root.heroVoices[hero];
        if (last.Plays(type)) return;
        last.Stop();
    }
    const Voice said{type, hero, root.Begin(row->GetRandomAssetName(), volume)};
    // Recorded only when a source has started, so a failed load doesn't replace the entries with
    // an empty voice.
    if (said.source) root.battleVoice = root.heroVoices[hero] = said;
}
void SoundManager::Play_CV(std::int64_t hero, float volume) {
    const auto type = EnumHeroVoice::HeroCamp;
    const auto* const row = CLIENT_SOUND_HERO_INFO::Instance().GetTABLE(hero, static_cast<std::int64_t>(type));
    if (!row || row->AssetNames.empty()) return;
    SoundRoot& root = SoundRoot::Instance();
    // Camp and scenario voices share this one slot, so starting either ends the other.
    root.voice.Stop();
    root.voice = {type, hero, root.Begin(row->GetRandomAssetName(), volume)};
}
void SoundManager::Play_ScenarioCV(std::int64_t sound, float volume) {
    const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(sound);
    if (!row || row->AssetNames.empty()) return;
    SoundRoot& root = SoundRoot::Instance();
    root.voice.Stop();
    root.voice = {EnumHeroVoice::Scenario, 0, root.Begin(row->GetAssetName(), volume)};
}

void SoundManager::Stop_CV(EnumHeroVoice type, bool isDirect) {
    using enum EnumHeroVoice;
    if (!Root()) return;
    if (type == BattleSelect || type == Move || type == Attack || type == Die) {
        Voice& now = Root()->battleVoice;
        if (isDirect) return now.Stop();
        // Without isDirect the voice is heard to its end, but clearing its type means that Plays
        // no longer matches it, so it can't hold back the next voice.
        now.type = Root()->heroVoices[now.hero].type = None;
    } else if ((type == HeroCamp || type == Scenario) && isDirect && Root()->voice.type == type) {
        Root()->voice.Stop();
    }
}
void SoundManager::Stop_CV(EnumHeroVoice type, std::int64_t sound) {
    const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(sound);
    if (!row || !Root() || !Root()->voice.Plays(type)) return;
    // Stops the voice only if its clip belongs to this row. Plays has already made sure that the
    // source exists.
    if (std::ranges::count(row->AssetNames, Root()->voice.source->clip->name)) Root()->voice.Stop();
}
void SoundManager::Stop_AllCV() {
    if (!Root()) return;
    std::exchange(Root()->voice, {}).Stop();
    std::exchange(Root()->battleVoice, {}).Stop();
}

bool SoundManager::CanPlayIntervalSound(std::string_view name, int seconds) {
    const auto& intervals = SoundRoot::Instance().intervals;
    const auto last = intervals.find(name);
    // A name that was never refreshed may play. This only asks; the caller has to record the play
    // with RefreshIntervalSound, or the interval never begins.
    return last == intervals.end() || RealTimer::UtcNow() - last->second > std::chrono::seconds(seconds);
}
void SoundManager::RefreshIntervalSound(std::string_view name) {
    SoundRoot::Instance().intervals.insert_or_assign(std::string(name), RealTimer::UtcNow());
}

// Music

void SoundRoot::onEnable() {
    using namespace GameEvent;
    // Music requests made through AudioManager arrive here as events too.
    GameEventHandler::Instance().Dispatcher().AttachListener(
        {this, &SoundRoot::OnDispatchBGMEvent}, eEventPriority::Lowest,
        {ID::GUI_OPEN, ID::GUI_CLOSE, ID::BGM_PLAY, ID::BGM_PREV_PLAY, ID::BGM_STAGE_PLAY, ID::BGM_STOP, ID::BGM_PAUSE,
         ID::BGM_UNPAUSE});
}

static bool DoesWindowKeepItsMusic() {
    // Without a GUI scene no window can claim the music.
    if (!GUIScene::Instance()) return false;
    return std::ranges::any_of(GUIScene::Instance()->Displays(),
                               [](const auto* display) { return display->IsOpened() && display->BlockOtherBGM(); });
}

static StageType CurrentStage() {
    return GameFlow::Stage();
}

void SoundRoot::OnDispatchBGMEvent(std::string_view eventID, const EventParam& param) {
    using namespace GameEvent;
    if (eventID == ID::BGM_STOP) return StopBGM();
    if (eventID == ID::BGM_PAUSE || eventID == ID::BGM_UNPAUSE) {
        // Remembered so that BGM_PREV_PLAY can return to it. The paused track is only muted and
        // runs on in silence.
        if (eventID == ID::BGM_PAUSE) previous = SoundManager::PlayingBGM();
        if (music) music->mute = eventID == ID::BGM_PAUSE || LocalData::Sound_MuteBGM;
        return;
    }
    // An event that brings its own clip skips the choice of a name below, but still gives way to a
    // window that keeps its music.
    if (const auto* const own = param.As<USE_BGM_CLIP_EVENT>(); own && own->clip) {
        if (!DoesWindowKeepItsMusic()) run(PlayBGM(own->displayBGMData, own->clip));
        return;
    }
    const auto* const event = param.As<USE_BGM_EVENT>();
    if (!event || !event->displayBGMData.isUsed) return;
    const bool isAfterFilm = eventID == ID::BGM_PREV_PLAY;  // which has silenced the window's own music, too
    // GUI_OPEN has to pass, since the opening window may itself be the one that keeps its music.
    if (eventID != ID::GUI_OPEN && !isAfterFilm && DoesWindowKeepItsMusic()) return;
    if (eventID == ID::BGM_STAGE_PLAY && isInScene) return;  // the scene itself asks for it at its end
    BGMSound wish = event->displayBGMData;
    if (isAfterFilm) {
        // Only the name comes from the earlier track; volume and fade times are those of the
        // event.
        wish.m_bgmSoundName = previous.m_bgmSoundName;
    } else if (eventID == ID::GUI_CLOSE || eventID == ID::BGM_STAGE_PLAY) {
        // An event without a valid stage means the stage the player is in now.
        const bool isNamed = event->stageType != StageType::Invalid;
        wish.m_bgmSoundName = StageMusic(isNamed ? event->stageType : CurrentStage());
        if (wish.m_bgmSoundName.empty()) return;  // such as the field's, while the player is at home
        if (!music && GameFlow::IsInFilm()) return SoundManager::SetPrevBGM(wish);  // it plays after the film
    }
    if (!wish.m_bgmSoundName.empty()) run(PlayBGM(std::move(wish), nullptr));
}

// Requests are served one after the other, in their order, however long each clip takes to load.
Routine SoundRoot::PlayBGM(BGMSound wish, Ref<AudioClip> clip) {
    while (m_loading) co_await nextFrame();
    const float volume = wish.m_fOriginalVolume * LocalData::Sound_BGMVolume;
    // Checked after the wait, so a second request for a track that was still loading finds it
    // playing and merely fades its volume. A true result also means that `music` isn't null.
    if (SoundManager::IsPlayingBGM(wish.m_bgmSoundName)) {
        const bool isLouder = volume > music->volume;
        current.m_fOriginalVolume = wish.m_fOriginalVolume;
        FadeTo(*music, volume, isLouder ? wish.m_fOriginalFadeInTime : wish.m_fOriginalFadeOutTime, false);
        co_return;
    }
    const std::string name = wish.m_bgmSoundName;
    if (!clip) {
        m_loading = true;
        const auto loading =
            ResourcesEx::LoadAsync(GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::SOUND, name), name);
        while (!loading->IsDone()) co_await nextFrame();
        // Nothing suspends between here and the end, so the next waiting request sees the new
        // track already in place.
        m_loading = false;
        clip = loading->GetAsset<AudioClip>();
    }
    // If the load fails, the old music simply goes on.
    if (!clip) co_return;
    // Has to come before the old source is ended and `current` replaced, as PlayingBGM reads both.
    previous = SoundManager::PlayingBGM();
    End(music, wish.m_fOriginalFadeOutTime);
    // The volume is worked out again because the player may have changed the setting during the
    // load.
    music = Start(name, *clip, kMusic, wish.m_fOriginalVolume * LocalData::Sound_BGMVolume, true);
    current = std::move(wish);
}
void SoundRoot::StopBGM() {
    previous = SoundManager::PlayingBGM();
    // Clearing `music` makes PlayingBGM report nothing from now on.
    End(std::exchange(music, nullptr), 0);
}

BGMSound SoundManager::PlayingBGM() {
    return Root() && Root()->music ? Root()->current : BGMSound();
}
bool SoundManager::IsPlayingBGM(std::string_view name) {
    // An unused entry is no match, so an empty name isn't taken for playing when there is no
    // music.
    return PlayingBGM().isUsed && PlayingBGM().m_bgmSoundName == name;
}
void SoundManager::SetPrevBGM(const BGMSound& music) {
    // An unused entry is ignored and leaves the remembered track as it was.
    if (music.isUsed) SoundRoot::Instance().previous = music;
}
std::string SoundManager::BGM_Territory() {
    return DefaultTerritoryMusic();
}
void SoundManager::Set_SlateBGMOption(std::string_view name, float volume, float pitch, float pan) {
    if (!IsPlayingBGM(name)) return;
    AudioSource& music = *Root()->music;
    // A running fade would overwrite the new volume.
    cancelTweens(music.object());
    music.volume = volume;
    music.pitch = pitch;
    music.pan = pan;
}

// Settings

void SoundManager::UpdateBGMVolume(float volume) {
    LocalData::Sound_BGMVolume = volume;
    if (!Root() || !Root()->music) return;
    // A running fade aims at a volume based on the old setting and would undo this one.
    cancelTweens(Root()->music->object());
    Root()->music->volume = Root()->current.m_fOriginalVolume * volume;
}
void SoundManager::UpdateSFXVolume(float volume) {
    LocalData::Sound_SFXVolume = volume;
    if (!Root()) return;
    for (const Playing& sound : Root()->playing) {
        // Worked out from the stored volume and not from the source's present one, so a sound
        // turned down to 0 can come back: 0.8 gives 0, then 0.4 at a setting of 0.5.
        if (sound.source) sound.source->volume = sound.volume * volume;
    }
}
void SoundManager::UpdateBGMOption() {
    if (Root() && Root()->music) Root()->music->mute = LocalData::Sound_MuteBGM;
}
void SoundManager::UpdateSFXOption() {
    if (!Root()) return;
    for (const Playing& sound : Root()->playing) {  // voices that have begun go on
        if (sound.source && sound.source->group != kVoices) sound.source->mute = LocalData::Sound_MuteSFX;
    }
}

// The listener

void SoundRoot::Listen(SceneObject& object) {
    // The old listener goes off before the new one goes on, so two are not enabled together. If
    // both are the same object, it ends up enabled.
    if (listener) listener->setEnabled(false);
    listener = object.getOrAdd<AudioListener>();
    listener->setEnabled(true);
}
void SoundManager::Add_AudioListener(SceneObject* object) {
    if (object) SoundRoot::Instance().Listen(*object);
}
void SoundManager::DefaultAudioListener() {
    SoundRoot::Instance().Listen(SoundRoot::Instance().object());
}
void SoundManager::UpdateListenerPos(bool follows) {
    SoundRoot::Instance().listenerFollows = follows;
}
void SoundRoot::FollowView() {
    constexpr float kTerritoryHeight = 55;
    const Camera* const camera = GameCameraController::GetCurrentCamera();
    // Without a camera the root stays where it was last.
    if (!camera) return;
    Vec3 place = GameCameraController::CamGroundPosition();
    if (GameFlow::IsAt(StageType::StageTerritory)) {
        // Lifts the point from the ground towards the camera. With the ground point at the origin
        // and the camera at (0, 60, 80), the direction is (0, 0.6, 0.8) and the place (0, 33, 44).
        place += normalize(camera->object().position() - place) * kTerritoryHeight;
    }
    // This moves the root, so it changes what is heard from where only while the root is the
    // listener.
    object().setPosition(place);
}

void SoundManager::ChangeSnapshot(std::string_view name) {
    if (!name.empty()) SoundRoot::Instance().snapshot = name;
}
std::string_view SoundManager::Snapshot() {
    // The view points into the root's string; copy it if it must outlast the next ChangeSnapshot.
    return Root() ? std::string_view(Root()->snapshot) : Defines::SNAPSHOT_DEFAULT;
}

}  // namespace game
