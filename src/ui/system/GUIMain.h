// Runs the windows of the current scene, once each frame, and quits the application when asked to.
#pragma once
#include "core/TMonoSingleton.h"

namespace game {

class GUISceneBase;

class GUIMain final : public TMonoSingleton<GUIMain> {
public:
    static void describe(Class<GUIMain>& c) { c.order(30); }  // runs after the game's own steps
    static void DoShutdown() { s_requestShutdown = true; }
    static bool IsDoingShutdown() { return s_requestShutdown; }
    static bool IsShutdownDone() { return s_shutdownOk || IsReservedQuit(); }

    bool EnterScene(GUISceneBase* scene);
    bool ExitScene(GUISceneBase* scene = nullptr);
    GUISceneBase* CurrentScene() const;
    void update() override;
    void onDestroy() override;

private:
    static inline bool s_requestShutdown = false, s_shutdownOk = false;
    Ref<GUISceneBase> m_currentScene;
};

}  // namespace game
