// Small components for test scenes, such as a unit whose states can be played, a box that is drawn, and a map of gem
// mines.
#pragma once
#include <array>

#include "engine/Animator.h"
#include "engine/Bound.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

// Controls a unit from the pool by keys: 1 gives it back, 2 takes it, 3 moves, 4 attacks; + and - change the game's
// speed, < and > change it more, * resets it.
class PoolTester final : public Component {
public:
    static void describe(Class<PoolTester>& c) { c.message<&PoolTester::Press>("Press"); }
    void Press(const char& key);
    void start() override { Press('2'); }
    Ref<SceneObject> goUnit;

    struct Entity {  // a gun or a vehicle with a head that turns
        Ref<SceneObject> object, head;
        void ApplyHeadRotation(const Quat& inWorld) const;
    };
};

// Draws the edges of a box while LocalData::ShowBattleMapOBBBox is set.
class BoxDrawer final : public Component {
public:
    Setting<Vec3> center{"center"}, extents{"extents"};
    Color color{1, 127 / 255.0f, 39 / 255.0f, 1};
    void SetBound(Vec3 newCenter, Vec3 newExtents);  // draws it at once, whatever the setting
    void update() override;

private:
    void Draw();
};

// Shows an effect and its parent in the sizes that a developer tries out.
class ParticleScalarWithMode final : public Component {
public:
    Setting<float> sliderValue{"sliderValue", 1}, parentSliderValue{"parentSliderValue", 1};
    void update() override;
};

// The animations of objects, by name. Only designers' tools fill and read these.
struct NAnimationClipData {
    bool showFoldout = true;
    Ref<SceneObject> objGame;
    Animator::Clip clip;
    std::string clipName;
};
class NAnimatorConverter final : public Component {
public:
    std::vector<Animator::Clip> AnimationClip{1};
};

// Plays a cutscene in a scene that has nothing else.
class TestStoryMainGameStarter final : public Component {
public:
    static inline bool IsTestCutscenePlay = false;  // a developer only tries out a cutscene
    Setting<bool> useAssetBundle{"useAssetBundle"};
    Setting<std::string> _cutScene{"_cutScene"};  // the cutscene's file
    // Templates of the windows that show the cutscene's texts. The copy of directorgui goes with this component.
    Link<SceneObject> uiScene{"uiScene"}, directorgui{"directorgui"};
    Ref<SceneObject> initdirectorgui;
    void awake() override;
    void start() override;
    void onDisable() override;
};

// Test scenes name these, and they do nothing.
class TestMainGameStarter final : public Component {};
class iPhoneXSimulator final : public Component {};
class QDTLoaderTest final : public Component {};

// Stands for a gem mine's icon in a scene. SavePixelInfo turns all icons that there have been into points of a picture.
class GenerateGemsMineDistribution final : public Component {
public:
    Setting<int> IconIndex{"IconIndex", -1};  // 9, 10 and 11 are the mines
    void onEnable() override;
    static bool SavePixelInfo(const std::string& path);  // red, green and blue on black; false: can't write
};

}  // namespace game
