/*
 * Sets up one player for each film and clears it afterwards. Play() checks the setting, fills the
 * player, opens the windows that go with it and starts the timers. The end of a film only calls
 * onEndReached; the film counts as playing until Stop() is called, which finishes in
 * OnFadeOutDone(), either directly or when the fade covers the screen. GameFlow's film functions
 * lead here too.
 */
#include "ui/video/VideoManager.h"

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/settings/GamePath.h"
#include "events/ClientEvents.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/video/GUI_VideoBack.h"
#include "ui/video/GUI_VideoFade.h"
#include "ui/video/GUI_VideoTalk.h"

namespace game {

// Leaves the callbacks empty, for the caller to fill in before Play().
VideoPlaySetting VideoPlaySetting::OfStory(std::string filename) {
    return {.Filename = std::move(filename),
            .Layer = Defines::LAYER_UICAM_Video,
            .TurnOnBackBoard = true,
            .TurnOnFadeOut = true,
            .TurnOffBGM = true,
            .TurnOnTalkText = true};
}

void VideoManager::awake() {
    if (!PreAwake()) return;
    m_player = object().getOrAdd<VideoPlayer>();
    m_player->onEnd.add({this, &VideoManager::OnEndReached});
}

bool VideoManager::Play(VideoPlaySetting setting) {
    // A camera is needed only when no texture takes the picture. This and the file are checked
    // before anything changes, so a failed call leaves a running film alone.
    Camera* camera = nullptr;
    if (!setting.TargetTexture) {
        const GUIScene* const scene = GUIScene::Instance();
        camera = scene && scene->Workspace() ? scene->Workspace()->GetUICameraByRenderLayer(setting.Layer) : nullptr;
        if (!camera) return QDebug::LogError("Can't find a layer {0}", setting.Layer), false;
    }
    const std::string file = setting.IsFullPath ? setting.Filename : GamePath::GetStreamUrl(setting.Filename);
    if (file.empty()) return QDebug::LogError("url is empty"), false;

    // Must come before m_setting is replaced: closing the fade calls a middleCB that is still due,
    // and OnFadeOutDone() then clears m_setting and stops the player. Done later, it would wipe
    // out the new film.
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_VideoFade>();  // ends the previous film
    m_setting = std::move(setting);
    m_player->file = file;
    m_player->loop = m_setting.Loop;
    m_player->skipsFrames = m_setting.TurnOnSkipDrop;
    m_player->target = m_setting.TargetTexture ? VideoTarget::Texture : VideoTarget::NearPlane;
    m_player->aspect = m_setting.AspectRatio;
    m_player->camera = camera;
    m_player->texture = m_setting.TargetTexture;
    // The texts are looked up by the film's name, so a film given by its full path has none. The
    // name comes from m_setting, because setting has been moved from.
    if (m_setting.TurnOnTalkText && !m_setting.IsFullPath) Open<GUI_VideoTalk>({.m_Name = m_setting.Filename});
    if (m_setting.TurnOnBackBoard) Open<GUI_VideoBack>();
    m_player->play();
    m_isPlayVideo = true;
    m_beginning.stop();
    m_beginning = run(WatchBeginning());
    // Stopped even if the new film starts no delay of its own, or else the timer of the previous
    // film would call the new onAction.
    m_actionDelay.stop();
    if (m_setting.TurnOffBGM) {
        Raise(GameEvent::ID::BGM_STOP);
        m_actionDelay = run(ActionDelay());
    }
    return true;
}
// Reports the end of a film that can't be played. Otherwise its callers would wait for ever.
Routine VideoManager::WatchBeginning() {
    co_await realSeconds(kPatience);
    if (IsPrepared()) co_return;
    QDebug::LogError("The film can't be played: {0}", m_player->file);
    // Takes the same way as a real end. The film still has to be stopped by someone.
    OnEndReached();
}
Routine VideoManager::ActionDelay() {
    co_await seconds(m_setting.ActionDelayTime);
    if (m_setting.onAction) m_setting.onAction();
}
void VideoManager::OnEndReached() {
    // Calls a copy, because the callback may stop the film, which clears m_setting.
    if (const auto onEndReached = m_setting.onEndReached) onEndReached();
}

void VideoManager::Stop(bool CloseButtonEvent) {
    if (!m_isPlayVideo) return;
    m_actionDelay.stop();  // the film may still be on the screen while that fades
    // Looks the manager up again instead of holding this, because the fade may call it when the
    // manager no longer exists.
    const auto finish = [CloseButtonEvent] {
        if (ValidInstance()) Instance().OnFadeOutDone(CloseButtonEvent);
    };
    // Finishes at once if no fade is wanted or if it can't be opened, so that onExitAction is
    // called in either case.
    if (!m_setting.TurnOnFadeOut || !Open<GUI_VideoFade>({.middleCB = finish, .LoopDurationMax = 3})) finish();
}
void VideoManager::OnFadeOutDone(bool CloseButtonEvent) {
    m_beginning.stop();
    // Takes the setting out first, so m_setting is already empty when onExitAction runs, while
    // m_isPlayVideo is still true.
    const VideoPlaySetting ended = std::exchange(m_setting, {});
    if (ended.onExitAction) ended.onExitAction(CloseButtonEvent);
    m_player->stop();
    m_player->texture = nullptr;
    m_player->camera = nullptr;
    if (ended.TurnOffBGM) {
        Raise(GameEvent::ID::BGM_PREV_PLAY, USE_BGM_EVENT{BGMSound("", 1, 1, 0.5f, true)});
    }
    m_isPlayVideo = false;
    if (GUIScene* const scene = GUIScene::Instance()) {
        scene->CloseDisplay<GUI_VideoBack>();
        scene->CloseDisplay<GUI_VideoTalk>();
    }
}

bool GameFlow::IsInFilm() {
    // Stays true after the film's last frame and while the screen is being covered, until
    // OnFadeOutDone() has run.
    return VideoManager::IsPlayVideo();
}
void GameFlow::StopFilm(bool isByPlayer) {
    VideoManager::Instance().Stop(isByPlayer);
}

}  // namespace game
