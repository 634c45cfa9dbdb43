// A scene with its cameras and workspace, in which displays open as in the game.
#pragma once
#include <gtest/gtest.h>

#include "core/GameEventHandler.h"
#include "engine/Test.h"
#include "ui/GUIMain.h"
#include "ui/GUIScene.h"
#include "ui/GUIWorkspace.h"

namespace game {

struct GuiFixture : testing::Test {
    GuiFixture() {
        reset();
        GameEventHandler::Instance().Reset();
        GUIMain::ResetShutdown();
        auto& root = *new SceneObject("@GUIROOT");
        auto& workspace = *new SceneObject("workspace", &root);
        workspace.setActive(false);
        auto& camera = (new SceneObject("UI", &workspace))->add<Camera>();
        camera.orthographic = true;
        camera.object().add<UiCamera>();
        auto& place = workspace.add<GUIWorkspace>();
        place.m_mainCamera = Ref<Camera>(camera);
        place.m_screenUIRootPanel = Ref<Panel>((new SceneObject("screen", &workspace))->add<Panel>());
        workspace.setActive(true);
        scene = root.add<GUIScene>();
        step();
        takeLog();
    }
    ~GuiFixture() override { reset(); }

    Ref<GUIScene> scene;
};

}  // namespace game
