// A scene with its cameras and workspace, in which displays open as in the game.
#pragma once
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "core/time/TimerBase.h"
#include "engine/Test.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

struct GuiPlace {
    struct Clocks : Component {  // move timers and events on in each frame, as the game does
        void update() override {
            RealTimer::Instance().Update();
            GameTimer::Instance().Update();
            TimerBase::Updater::Instance().Update(GameTimer::Now());
            GameEventHandler::Instance().Updater().InvokeEvents();
        }
    };

    GuiPlace() {
        (new SceneObject("clocks"))->add<Clocks>();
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
    ~GuiPlace() { reset(); }

    // Opens a window as the game does, and lets the frame pass in which its rows appear.
    template <class D, std::same_as<Param> P = Param>
    static D* Open(const P& param = {}) {
        const Ref<D> display = game::Open<D>(param);
        step();
        return display && display->IsOpened() ? display.get() : nullptr;
    }
    template <class D>
    static D* Open(typename D::PARAM param) {
        return Open<D>(Param(std::move(param)));
    }
    // Lets a frame pass, and tells whether the window is open then.
    bool LedTo(std::string_view window) {
        step();
        return scene->IsDisplayOpened(window);
    }

    Ref<GUIScene> scene;
};
struct GuiFixture : testing::Test, GuiPlace {};

}  // namespace game
