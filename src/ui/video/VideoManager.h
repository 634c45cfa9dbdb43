// Plays one film at a time, over the whole screen or into the texture of a window.
//     VideoManager::Instance().Play({.Filename = "cutscene_recruit_Intro", .onEndReached = [] { … }});
#pragma once
#include <functional>
#include <string>

#include "core/TMonoSingleton.h"
#include "engine/VideoPlayer.h"

namespace game {

struct VideoPlaySetting {
    bool IsFullPath = false;  // false: Filename is the name of one of the game's own films
    std::string Filename;
    bool Loop = false;
    int Layer = 0;  // the camera of this layer shows the film, unless there is a texture
    Ref<Texture> TargetTexture = {};
    VideoAspect AspectRatio = VideoAspect::FitInside;
    bool TurnOnBackBoard = false;  // a dark background with a button that ends the film
    bool TurnOnFadeOut = false;
    bool TurnOffBGM = false;
    bool TurnOnSkipDrop = false;  // frames may be skipped to keep time
    bool TurnOnTalkText = false;
    std::function<void()> onEndReached = {};
    std::function<void()> onAction = {};  // called ActionDelayTime seconds after the start, if TurnOffBGM is set
    float ActionDelayTime = 0;
    std::function<void(bool closedByPlayer)> onExitAction = {};  // called when the film is stopped

    static VideoPlaySetting OfStory(std::string filename);  // over the whole screen, with texts and a button to end it
};

class VideoManager final : public TMonoSingleton<VideoManager> {
public:
    static constexpr double kPatience = 5;  // seconds until a film counts as one that can't be played

    void awake() override;

    bool Play(VideoPlaySetting setting);  // false, with an error in the log: nothing can show it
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
