// Plays one film at a time: over the whole screen, with its sound alone, or into the texture of a window.
//     VideoManager::Instance().Play({.Filename = "cutscene_recruit_Intro", .onEndReached = [] { … }});
#pragma once
#include <functional>
#include <string>

#include "core/TMonoSingleton.h"
#include "engine/VideoPlayer.h"

namespace game {

struct VideoPlaySetting {
    bool IsFullPath = false;  // else the file name is that of a movie of the game
    std::string Filename;
    bool Loop = false;
    int Layer = 0;  // whose camera shows it, without a texture
    Ref<Texture> TargetTexture = {};
    VideoAspect AspectRatio = VideoAspect::FitInside;
    bool TurnOnBackBoard = false;  // a dark ground with a button that ends it
    bool TurnOnFadeOut = false;
    bool TurnOffBGM = false;
    bool TurnOnSkipDrop = false;  // frames may be skipped to keep time
    bool TurnOnTalkText = false;
    std::function<void()> onEndReached = {};
    std::function<void()> onAction = {};  // while the music is off: so many seconds after the start
    float ActionDelayTime = 0;
    std::function<void(bool closedByPlayer)> onExitAction = {};  // it was stopped

    static VideoPlaySetting OfStory(std::string filename);  // alone on the screen, with texts and a way to end it
};

class VideoManager final : public TMonoSingleton<VideoManager> {
public:
    static constexpr double kPatience = 5;  // seconds until a film counts as one that can't be played

    void awake() override;

    bool Play(VideoPlaySetting setting);  // false, and a line in the log, when nothing can show it
    void Stop(bool CloseButtonEvent);
    bool IsPrepared() const { return m_player && m_player->isPrepared(); }
    static bool IsPlayVideo() { return ValidInstance() && Instance().m_isPlayVideo; }
    VideoPlayer* CurrentVideo() const { return m_player; }

private:
    void OnEndReached();
    void OnFadeOutDone(bool CloseButtonEvent);
    Routine ActionDelay();
    Routine WatchBeginning();

    bool m_isPlayVideo = false;
    Ref<VideoPlayer> m_player;
    VideoPlaySetting m_setting;
    RoutineHandle m_actionDelay, m_beginning;
};

}  // namespace game
