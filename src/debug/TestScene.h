// Small components for test scenes: a unit whose states can be played, a box that is drawn, and a map of gem mines.
#pragma once
#include <array>

#include "engine/Bound.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

// One unit out of the pool, on keys: 1 gives it back, 2 takes it, 3 moves, 4 attacks; + and - change the game's speed,
// < and > by more, * is the usual one.
class PoolTester final : public Component {
public:
    static void describe(Class<PoolTester>& c) { c.message<&PoolTester::Press>("Press"); }
    void Press(const char& key);
    void start() override { Press('2'); }
    Ref<SceneObject> goUnit;
};

// The edges of a box, while LocalData::ShowBattleMapOBBBox says so.
class BoxDrawer final : public Component {
public:
    Setting<Vec3> center{"center"}, extents{"extents"};
    Color color{1, 127 / 255.0f, 39 / 255.0f, 1};
    void SetBound(Vec3 newCenter, Vec3 newExtents);  // is drawn at once, whatever the setting
    void update() override;

private:
    void Draw();
};

// In a scene that shows a cutscene alone.
class TestStoryMainGameStarter final : public Component {
public:
    Setting<std::string> _cutScene{"_cutScene"};  // its file
    // Templates of the windows that show its texts. The second ones go with it.
    Link<SceneObject> uiScene{"uiScene"}, directorgui{"directorgui"};
    Ref<SceneObject> initdirectorgui;
    void awake() override;
    void start() override;
    void onDisable() override;
};

// Each stands for a gem mine's icon in a scene. All that there have been become the points of a picture.
class GenerateGemsMineDistribution final : public Component {
public:
    Setting<int> IconIndex{"IconIndex", -1};  // 9, 10 and 11 are the mines
    void onEnable() override;
    static bool SavePixelInfo(const std::string& path);  // red, green and blue on black; false: it can't be written
};

}  // namespace game
