/*
 * Lets stage changes go on without a fade: the request is recorded and its middle callback, if
 * there is one, runs at once. Questions about running changes or open screens are answered with
 * false.
 */
#include "app/SceneChangeManager.h"

#include "pending/NotBuilt.h"

namespace game {

SceneChangeManager::FADEPARAM SceneChangeManager::FadeParam() {
    NotBuilt("SceneChangeManager::FadeParam");
    return {};
}
// Nothing covers the screen, so nobody has to wait until it is covered.
void SceneChangeManager::PlayScreenChange(ChangeMode, const PARAM& param) {
    NotBuilt("SceneChangeManager::PlayScreenChange");
    // Runs inside the call itself, so the caller must have its state ready before asking for the
    // change.
    if (param.m_MiddleCB) param.m_MiddleCB();
}
void SceneChangeManager::PlayScreenFadeInOut(const PARAM& param) {
    NotBuilt("SceneChangeManager::PlayScreenFadeInOut");
    if (param.m_MiddleCB) param.m_MiddleCB();
}
bool SceneChangeManager::IsRunningSceneChanege(StageType) {
    NotBuilt("SceneChangeManager::IsRunningSceneChanege");
    return false;
}
bool SceneChangeManager::IsChangeScreenOpen(ChangeMode) {
    NotBuilt("SceneChangeManager::IsChangeScreenOpen");
    return false;
}
void SceneChangeManager::CloseAll_ScreenChange() {
    NotBuilt("SceneChangeManager::CloseAll_ScreenChange");
}

}  // namespace game
