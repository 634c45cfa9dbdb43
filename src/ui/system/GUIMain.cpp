/*
 * Keeps at most one scene entered and drives its main loop from the per-frame update, until a
 * shutdown request puts quitting in its place.
 */
#include "ui/system/GUIMain.h"

#include "engine/Application.h"
#include "ui/system/GUISceneBase.h"

namespace game {

GUISceneBase* GUIMain::CurrentScene() const {
    return m_currentScene;
}

bool GUIMain::EnterScene(GUISceneBase* scene) {
    if (!scene) return false;
    if (m_currentScene && m_currentScene.get() != scene) ExitScene();
    m_currentScene = scene;
    scene->OnEnterScene();
    return true;
}
bool GUIMain::ExitScene(GUISceneBase* scene) {
    if (!m_currentScene) return false;
    if (!scene || scene == m_currentScene.get()) m_currentScene->OnExitScene();
    m_currentScene = nullptr;
    return true;
}

void GUIMain::update() {
    if (!IsSingleton(this) || s_shutdownOk) return;
    // The flag set here makes later updates return at once, so the request to quit goes out one
    // time and the scene's loop no longer runs.
    if (s_requestShutdown) {
        s_shutdownOk = true;
        quitApplication();
    } else if (m_currentScene) {
        m_currentScene->MainLoop();
    }
}
void GUIMain::onDestroy() {
    if (!PreOnDestroy()) return;
    ExitScene();
    PostOnDestroy();
}

}  // namespace game
