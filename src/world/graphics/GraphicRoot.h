// Keeps the state of GraphicSetting, and adapts it to the stage in each frame.
#pragma once
#include <vector>

#include "core/TMonoSingleton.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

class GraphicRoot final : public TMonoSingleton<GraphicRoot> {
public:
    GraphicSetting::sceneState state = GraphicSetting::sceneState::START;
    float time = 0;  // seconds of game time
    engine::Ref<engine::Camera> groundCamera;
    std::vector<engine::Ref<engine::SceneObject>> actors;  // of a cutscene
    double nextCount = 0;                                  // when the objects on the field are counted next

    void start() override { run(WatchFrameRate()); }
    void update() override;

private:
    engine::Routine WatchFrameRate();
};

}  // namespace game
