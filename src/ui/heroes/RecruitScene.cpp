/*
 * Replays a hero's recruit scene along one of two paths that the hero's row selects: a cutscene,
 * or a story video with a window for closing it laid on top. Either way the extra window is closed
 * from an exit callback, which looks GUIScene up again because it may no longer exist by then.
 */
#include "ui/heroes/RecruitScene.h"

#include "data/tables/COMMON_HERO_INFO.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/guides/GUI_StoryCutScene.h"
#include "ui/system/GUIScene.h"
#include "ui/video/GUI_VideoClose.h"
#include "ui/video/VideoManager.h"

namespace game {

template <class D>
static void CloseDisplay() {
    if (auto* const scene = GUIScene::Instance()) scene->CloseDisplay<D>();
}

void PlayRecruitScene(const HeroRow& hero) {
    const std::string scene(hero.RecruitCutScene);
    if (scene.empty()) return;
    if (!hero.PlayVideo) {
        return CutSceneManager::Request_Play_Addtive_CutScene(scene, {.onExit = CloseDisplay<GUI_StoryCutScene>});
    }
    VideoPlaySetting film = VideoPlaySetting::OfStory(scene);
    film.TurnOnSkipDrop = true;
    film.onAction = [] { Open<GUI_VideoClose>(); };
    film.ActionDelayTime = 2;
    film.onEndReached = [] { VideoManager::Instance().Stop(false); };
    film.onExitAction = [](bool) { CloseDisplay<GUI_VideoClose>(); };
    VideoManager::Instance().Play(std::move(film));
}

}  // namespace game
